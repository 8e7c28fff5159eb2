import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { ControlModel } from '@bank/forms/model/control-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { OperationModelBase } from '@bank/operations/operation-model';
import { TransferFormModelBase } from '@bank/operations/transfer-form-model-base';
import { TransferType } from '@bank/operations/transfer-type';

/** What the bank is to ask before it carries the trial out. */
export interface Trial {
  steps?: string;
  /** Seconds for which the code is good. */
  lifetime?: number;
  transferType?: TransferType;
  inOlderDialog?: boolean;
  /** The bank asks nothing: the screen requests and checks a code by calls of its own. */
  byOwnCode?: boolean;
}

const trials: Record<string, Trial> = {
  Код: { steps: 'code' },
  'Код на пять секунд': { steps: 'code', lifetime: 5 },
  'Сводка и код': { steps: 'summary,code', transferType: TransferType.FastPaymentSystem },
  'Адрес и код': { steps: 'address,code' },
  'Свой код': { byOwnCode: true },
  'Прежнее окно': { steps: 'consent,code', inOlderDialog: true },
};

export class TrialRequest extends OperationModelBase {
  TargetAccount?: string;
}

/** A transfer between the client's own accounts, with a choice of how it is confirmed. */
export class TrialForm extends TransferFormModelBase<TrialRequest> {
  private readonly _trial = new RadioButtonControlModel<Trial>(
    'Trial',
    trials['Код'],
    Object.entries(trials).map(([label, trial]) => new RadioButtonItemModel(label, trial)),
    { label: 'Подтверждение', type: RadioButtonType.Column },
  );

  constructor() {
    super(new TrialRequest());
    this._trial.ValueChanges.subscribe((trial) => (this.TransferType = trial?.transferType));
  }

  get trial(): Trial {
    return this._trial.CurrentValue ?? trials['Код'];
  }

  override getControls(): ControlModel[] {
    const source = this.SrcControl?.CurrentValue;
    const target = new SelectProductControlModel(
      Name.TgtProduct,
      this.SrcProducts.find((one) => one !== source && one.Currency === source?.Currency),
      this.SrcProducts,
      { label: 'Счет зачисления', required: true },
    );
    return [this.SrcControl, target, this.AmountControl, this._trial].filter((one) => !!one);
  }

  override updateModel(request: TrialRequest): void {
    super.updateModel(request);
    request.TargetAccount = this.getFormValue<AccountModel>(Name.TgtProduct)?.Number;
  }
}

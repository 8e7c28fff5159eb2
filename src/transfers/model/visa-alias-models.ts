import { Validators } from '@angular/forms';
import { CardModel } from '@bank/cards/model/card-model';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { russianPhoneOptions } from './recipient-controls';

export const VISA_RULES_PATH = 'resources/Documents/visa_oferta.pdf';

/** A phone that is registered in the card network, with the card that receives its money. */
export interface VisaAliasRecord {
  Pid: { Id: string };
  Properties?: { MaskedPAN?: string; PAN?: string; MBR?: string };
}

export class VisaBoundAliasModel {
  private constructor(
    readonly alias: string,
    readonly maskedPAN?: string,
    readonly pan?: string,
    readonly mbr?: string,
  ) {}

  static prepareData({ Pid, Properties = {} }: VisaAliasRecord): VisaBoundAliasModel {
    return new VisaBoundAliasModel(Pid.Id, Properties.MaskedPAN, Properties.PAN, Properties.MBR);
  }

  /** "+7 (950) 111-22-33", however many digits there are. */
  get correctAlias(): string {
    const before: Partial<Record<number, string>> = { 0: '+', 1: ' (', 4: ') ', 7: '-', 9: '-' };
    return [...this.alias].map((digit, place) => (before[place] ?? '') + digit).join('');
  }

  toDto() {
    return { alias: this.alias, aliasType: 'phone', pan: this.pan, mbr: this.mbr };
  }
}

/** A registration that is to be made. */
export class VisaBindingModel {
  selectedBankAccount?: CardModel;

  constructor(
    /** The client's phone, as the bank has given it. */
    readonly alias: string,
    readonly bankAccounts: CardModel[],
  ) {}

  toDto() {
    const card = this.selectedBankAccount;
    return {
      alias: this.alias,
      aliasType: 'phone',
      pan: card?.PAN,
      mbr: card?.MBR,
      account: card?.PrimaryAccountNumber,
    };
  }
}

export class VisaBindingFormModel extends FormModel<VisaBindingModel> {
  constructor(readonly data: VisaBindingModel) {
    super(() => new VisaBindingModel(data.alias, data.bankAccounts));
    this.initialize();
  }

  override updateModel(model: VisaBindingModel): void {
    model.selectedBankAccount = this.getFormValue('bankAccounts');
  }

  protected override getControls(): ControlModel[] {
    const { alias, bankAccounts } = this.data;
    return [
      new PhoneControlModel('alias', readPhone(alias), {
        ...russianPhoneOptions(),
        readonly: true,
        label: 'Номер телефона, по которому Вам могут совершить перевод через Visa',
        placeholder: alias,
      }),
      new SelectProductControlModel('bankAccounts', null, bankAccounts, {
        required: true,
        label: 'Карта для зачисления средств',
        placeholder: 'Выберите карту для зачисления средств',
        hint: bankAccounts.length ? undefined : 'Нет карт для зачисления',
      }),
      new CheckboxControlModel('accept', true, {
        required: true,
        customValidators: [Validators.requiredTrue],
        label: 'Я принимаю',
        showLabel: false,
        isCaptionLink: true,
        captionLink: bankAddress(VISA_RULES_PATH),
        captionLinkText: 'Правила и условия использования сервиса',
      }),
    ];
  }
}

import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { CreditDirection } from '@bank/loans/model/credit-program-model';
import { CreditCaseModel } from './credit-case-model';

const PAPERS = 'resources/Documents/';
const CONSUMER = 'obch_uslovia_consumer.pdf';
const conditions: Partial<Record<string, string>> = {
  [CreditDirection.Car]: 'obch_uslovia_auto.pdf',
  [CreditDirection.Card]: 'obch_uslovia_credit_card.pdf',
  [CreditDirection.Hypothec]: 'obch_uslovia_mortgage.pdf',
};

/** What a client agrees to with a contract. */
export class CreditCaseAgreementsFormModel extends FormModel {
  /** The bank may pass its claims under the contract on. */
  readonly AssignmentRights = new CheckboxControlModel('AssignmentRights', false, {
    hasNoContent: true,
  });
  readonly AgreeGeneralRules = new CheckboxControlModel('AgreeGeneralRules', false);
  readonly AgreeDocumentRules = new CheckboxControlModel('AgreeDocumentRules', false);
  /** The first box once more, as a choice between yes and no. */
  readonly AssignmentRightsConfirm = new RadioButtonControlModel(
    'AssignmentRightsConfirm',
    '0',
    [new RadioButtonItemModel('Да', '1'), new RadioButtonItemModel('Нет', '0')],
    { showLabel: false, type: RadioButtonType.Row },
  );
  @tracked accessor isError = false;
  @tracked accessor errorText = '';

  readonly AgreeDocumentRulesLink = bankAddress(`${PAPERS}DKBO.pdf`);
  readonly AgreeGeneralRulesLink: string;

  constructor(readonly creditCase: CreditCaseModel) {
    super();
    this.AgreeGeneralRulesLink = this.setAgreeDocumentRulesLink(creditCase);
    this.initialize();
    this.checkAssignmentRightsConfirmation();
  }

  get isAgreeRules(): boolean {
    return this.AgreeGeneralRules.CurrentValue && this.AgreeDocumentRules.CurrentValue;
  }

  /** The general conditions of the loan's kind; those of a consumer loan where it names none. */
  setAgreeDocumentRulesLink({ CreditProgram }: CreditCaseModel): string {
    return bankAddress(PAPERS + (conditions[CreditProgram?.directionId ?? ''] ?? CONSUMER));
  }

  /** Keeps the box and the choice in step, without an echo. */
  checkAssignmentRightsConfirmation(): void {
    const { AssignmentRights: box, AssignmentRightsConfirm: choice } = this;
    box.ValueChanges.subscribe((isTicked) => choice.setValue(isTicked ? '1' : '0', false, false));
    choice.ValueChanges.subscribe((answer) => box.setValue(answer === '1', false, false));
  }

  protected override getControls(): ControlModel[] {
    return [
      this.AssignmentRights,
      this.AgreeGeneralRules,
      this.AgreeDocumentRules,
      this.AssignmentRightsConfirm,
    ];
  }
}

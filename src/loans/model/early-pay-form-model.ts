import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { findById } from '@bank/products/model/same-id';
import { CreditAnketa, CreditAnketaField, CreditPrefill } from './credit-anketa';
import { describedControl } from './described-controls';
import { DescribedFormModel } from './described-form-model';

export type EarlyPayDto = Partial<Record<'PAYACCOUNTNO' | 'PAYSUM' | 'PAYTYPE', unknown>>;

export const EarlyPayFailedText =
  'Не удалось подготовить форму досрочного гашения. Пожалуйста попробуйте позже';

/** Whether a kind of repayment settles the whole loan. */
export function isFullRepayment(kind: unknown): boolean {
  return String(kind) === '3';
}

/** The bank's notices about an early repayment and, where it allows one, the form. */
export class EarlyPayFormModel extends DescribedFormModel {
  errorTextMessage = EarlyPayFailedText;
  showLoadInfoError = false;
  messagesType: 'default' | 'error' = 'default';
  messages: string[] = [];
  /** A call is under way, and no dialog shows it. */
  @tracked accessor loading = false;

  protected readonly targets = ['EDIT', 'MANDATORY', 'PREFILL'];
  protected readonly isSumBound = true;

  /** While the bank's own total `SUMALL` is shown, optional fields may stay empty. */
  get isComplete(): boolean {
    return (
      this.Valid &&
      (!!this.conditionOfPresenceMap.get('SUMALL') ||
        this.shownControls.every(({ Name }) => this.isFilled(Name)))
    );
  }

  override initialize({ creditProgram }: CreditAnketa, prefill?: CreditPrefill): void {
    this.prefillList = prefill;
    this.controls = this.mapFormControls(creditProgram);
    super.initialize();
    if (!prefill?.size) {
      for (const control of this.controls) {
        if (!(control instanceof CheckboxControlModel)) control.setReadonly(false);
      }
    }
    this.prefillForm();
    this.formChangeHandler(creditProgram);
  }

  /** Takes the names from the client's own accounts: the bank's prefill knows but the kind of each. */
  nameAccounts(named: readonly ProductModel[]): void {
    const select = this.ControlsMap.get('ACCOUNT');
    if (!(select instanceof SelectProductControlModel)) return;
    for (const account of select.ListItems as ProductModel[]) {
      account.Title = findById(named, account.Id)?.Title || account.Title;
    }
  }

  /** Takes over the balances, and the amounts that only the bank can write, as it names them now. */
  renewFigures(info: CreditPrefill): void {
    for (const [name, value] of info) {
      const control = this.ControlsMap.get(name);
      if (control instanceof SelectProductControlModel) {
        this.renewBalances(control, value);
      } else if (control instanceof AmountControlModel && control.Readonly) {
        control.setValue(value as number, true, false);
      }
    }
  }

  toDto(): EarlyPayDto {
    const sources = {
      PAYACCOUNTNO: 'ACCOUNT',
      PAYSUM: isFullRepayment(this.sentValue('ERALYPAYTYPE')) ? 'SUMPAY' : 'SUM',
      PAYTYPE: 'ERALYPAYTYPE',
    };
    return Object.fromEntries(
      Object.entries(sources)
        .filter(([, name]) => this.isFilled(name))
        .map(([key, name]) => [key, this.sentValue(name)]),
    );
  }

  protected controlOf(field: CreditAnketaField): ControlModel | undefined {
    return describedControl(field);
  }
}

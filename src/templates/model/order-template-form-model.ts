import { ReplaySubject } from 'rxjs';
import { PaymentOrderNewFormModel } from '@bank/payment-orders/model/payment-order-new-form-model';
import { BankRecord } from '@bank/payment-orders/model/payment-order-records';

/**
 * The template of a payment by bank details. Its fields come in several sets, and the bank's name and
 * account after them: none of that is a change of the client's.
 */
export class OrderTemplateFormModel extends PaymentOrderNewFormModel {
  /** A saved order stands in its fields, or the bank has not told which it has. */
  readonly settled$ = new ReplaySubject<void>(1);

  constructor(isNew: boolean) {
    super(isNew);
    this.answered$.subscribe(() => this.compare());
  }

  /** Without the name and the account of its bank, a save would lose both. */
  override get isSettled(): boolean {
    return super.isSettled && this._isBankKnown;
  }

  override get isBeingChecked(): boolean {
    return super.isBeingChecked && this._isBankKnown;
  }

  override setBank(bank: BankRecord | undefined): void {
    super.setBank(bank);
    this.compare();
  }

  /** At once: a change is noticed a moment after it was made. */
  compare(): void {
    this.differentFromTemplate = !!this.DefModel && this.differsFrom(this.DefModel);
    if (this.isSettled || (this.isFieldSetMissing && !this.loading)) this.settled$.next();
  }

  private get _isBankKnown(): boolean {
    return this.bik === this.getFormValue<string | null>('Bik');
  }
}

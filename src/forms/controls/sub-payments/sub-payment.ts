import { Component, effect, input, output, ViewEncapsulation } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SubPaymentControlModel } from '../../model/sub-payment-control-model';
import { AmountControl } from '../amount-control/amount-control';
import { CheckboxControl } from '../checkbox-control/checkbox-control';
import { acceptBox } from './sub-payment-group';

/** One bill: its amount and, for a debt, the box that keeps it in the payment. */
@Component({
  selector: 'sub-payment',
  imports: [AmountControl, CheckboxControl],
  template: `
    @let bill = model();
    @if (bill.SubPaymentType === 'PRE_PAY') {
      <div class="sub-payment__prepay-label">{{ bill.SubPaymentName }}</div>
      <div class="sub-payment__prepay-balance">Баланс: {{ bill.Balance }} ₽</div>
      <amount-control class="sub-payment__prepay-amount" [model]="bill" [form]="form()" />
    } @else {
      <amount-control [model]="bill" [form]="form()">
        @if (displayDeleted()) {
          <checkbox-control
            disable-margin
            [model]="acceptSubPaymentModel"
            [boxName]="bill.FullName"
          />
        }
      </amount-control>
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { '[class.sub-payment_deleted]': 'deleted()' },
})
export class SubPayment {
  readonly model = input.required<SubPaymentControlModel>();
  readonly form = input<FormGroup>();
  readonly deleted = input<boolean>();
  readonly displayDeleted = input(true);
  /** The client has unticked the box. */
  readonly delete = output<void>();
  /** The client has ticked it again. */
  readonly undo = output<void>();

  protected readonly acceptSubPaymentModel = acceptBox(true);

  constructor() {
    const box = this.acceptSubPaymentModel;
    effect(() => box.setValue(!this.deleted(), false, false));
    box.ValueChanges.subscribe((isTicked) => (isTicked ? this.undo : this.delete).emit());
  }
}

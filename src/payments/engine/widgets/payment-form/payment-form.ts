/*
 * Holds the model of one payment step and serves the template from it: the getters derive what to
 * show at each reading, and `setAmount` writes back into that same model.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { SubPayments } from '@bank/forms/controls/sub-payments/sub-payments';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { PaymentFormModel } from '../../model/payment-form-model';
import { asTemplateForm } from '../../model/template-form';

/** The fields of a payment's present step. */
@Component({
  selector: 'tv-payment-form',
  imports: [AmountControl, GenericControl, SelectProductControl, SubPayments, TextareaControl],
  templateUrl: './payment-form.html',
  styles: `
    tv-payment-form {
      display: block;

      .textarea-control__symbol-count {
        display: none;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentFormComponent {
  readonly model = input(new PaymentFormModel());

  /** A saved autopayment keeps the bills that it was made for. */
  protected get offersLeftOutBills(): boolean {
    // Both conditions must hold to give false: a form with `TemplateId` "7" whose
    // `isAutoPaymentDef` is set gives false, while the same form without an id gives true.
    const form = this.model();
    return !(form.TemplateId && asTemplateForm(form)?.isAutoPaymentDef);
  }

  protected get billsHeader() {
    const header = this.model().paymentHeaderModel;
    // The cast changes the type alone; a header without a title passes through as it is.
    return header as typeof header & { title: string };
  }

  setAmount(value: number): void {
    // A form without an amount control ignores the value silently.
    this.model().AmountControl?.setValue(value);
  }
}

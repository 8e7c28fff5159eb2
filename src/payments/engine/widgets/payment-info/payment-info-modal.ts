/*
 * Puts the vendor's details of a payment form into a modal, which hands the form over through
 * `initialize`.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { PaymentFormModel } from '../../model/payment-form-model';
import { PaymentCreateInfoComponent } from './payment-create-info';

/** The sheet behind the information sign of a payment's header. */
@Component({
  selector: 'payment-info-modal',
  imports: [PaymentCreateInfoComponent],
  template: `
    @if (model) {
      <tv-payment-create-info [model]="model" />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentInfoModalComponent extends ModalComponentBase {
  /**
   * Undefined until `initialize` has run; the template waits for it, because the inner component
   * requires a model.
   */
  @tracked accessor model: PaymentFormModel | undefined;

  override initialize(model: PaymentFormModel): void {
    this.model = model;
  }
}

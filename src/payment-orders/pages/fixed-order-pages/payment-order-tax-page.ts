/*
 * Shows the form of a payment to the budget once the flow has prepared it, in the layout of fixed
 * orders. The page itself only picks the form model, its manager and the rule for sending.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { PaymentOrderTaxFormModel } from '../../model/payment-order-tax-form-model';
import { PaymentOrderTaxFormManagerService } from '../../payment-order-tax-form-manager.service';
import { PaymentOrderTaxComponent } from '../../widgets/fixed-forms/payment-order-tax';
import { OrderFlow } from '../order-flow';
import { FixedOrderLayoutComponent } from './fixed-order-layout';

/** A payment to the budget: a tax, a customs duty, or another payment. */
@Component({
  selector: 'payment-order-tax-page',
  imports: [FixedOrderLayoutComponent, PaymentOrderTaxComponent],
  template: `
    <fixed-order-layout kind="tax" [flow]="flow">
      @if (flow.form; as form) {
        <payment-order-tax [model]="form" />
      }
    </fixed-order-layout>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class PaymentOrderTaxPageComponent {
  /**
   * Made in a field initializer, since `inject` and `effect`, which `OrderFlow` also calls, throw
   * outside an injection context.
   */
  protected readonly flow = new OrderFlow({
    manager: inject(PaymentOrderTaxFormManagerService),
    newForm: () => new PaymentOrderTaxFormModel(true),
    canSend: ({ Valid }) => Valid,
  });
}

/*
 * Puts the form of a payment to an account into the layout of fixed orders and leaves its whole
 * course to one `OrderFlow`. The flow makes the form on page entry; until `flow.form` exists, the
 * layout holds no form.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { PaymentOrderSelfFormModel } from '../../model/payment-order-self-form-model';
import { PaymentOrderSelfFormManagerService } from '../../payment-order-self-form-manager.service';
import { PaymentOrderSelfComponent } from '../../widgets/fixed-forms/payment-order-self';
import { OrderFlow } from '../order-flow';
import { FixedOrderLayoutComponent } from './fixed-order-layout';

/** A payment to an account by its full requisites. */
@Component({
  selector: 'payment-order-self-page',
  imports: [FixedOrderLayoutComponent, PaymentOrderSelfComponent],
  template: `
    <fixed-order-layout kind="self" [flow]="flow">
      @if (flow.form; as form) {
        <payment-order-self [model]="form" />
      }
    </fixed-order-layout>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class PaymentOrderSelfPageComponent {
  protected readonly flow = new OrderFlow({
    manager: inject(PaymentOrderSelfFormManagerService),
    // A function and not a ready form, because each entry and each retry must start from a form of
    // its own.
    newForm: () => new PaymentOrderSelfFormModel(true),
    canSend: ({ Valid }) => Valid,
  });
}

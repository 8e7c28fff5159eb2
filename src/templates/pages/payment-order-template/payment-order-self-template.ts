import { Component, inject, ViewEncapsulation } from '@angular/core';
import { PaymentOrderSelfMobileFormModel } from '@bank/payment-orders/model/payment-order-mobile-form-models';
import { PaymentOrderSelfFormManagerService } from '@bank/payment-orders/payment-order-self-form-manager.service';
import { PaymentOrderSelfComponent } from '@bank/payment-orders/widgets/fixed-forms/payment-order-self';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FixedOrderTemplate } from './fixed-order-template';
import { OrderTemplateLayoutComponent } from './order-template-layout';

/** The template of a payment to an account by its full requisites. */
@Component({
  selector: 'payment-order-self-template',
  imports: [OrderTemplateLayoutComponent, PaymentOrderSelfComponent, UiButtonComponent],
  template: `
    <order-template-layout [flow]="screen.flow" [hasSchedule]="screen.hasSchedule">
      @if (screen.flow.form; as form) {
        <payment-order-self [model]="form" />
      }
      <tv-ui-button order-buttons [enabled]="screen.canPress" (onClick)="screen.press()">{{
        screen.buttonName
      }}</tv-ui-button>
    </order-template-layout>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class PaymentOrderSelfTemplateComponent {
  protected readonly screen = new FixedOrderTemplate({
    manager: inject(PaymentOrderSelfFormManagerService),
    newForm: () => new PaymentOrderSelfMobileFormModel(true),
    isChanged: ({ IsChange }) => IsChange,
    startEditing: (form) => form.formChangesSubscribe(),
    checksPayments: true,
  });
}

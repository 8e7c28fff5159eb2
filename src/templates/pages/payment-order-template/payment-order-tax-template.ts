import { Component, inject, ViewEncapsulation } from '@angular/core';
import { PaymentOrderTaxMobileFormModel } from '@bank/payment-orders/model/payment-order-mobile-form-models';
import { PaymentOrderTaxFormManagerService } from '@bank/payment-orders/payment-order-tax-form-manager.service';
import { PaymentOrderTaxComponent } from '@bank/payment-orders/widgets/fixed-forms/payment-order-tax';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FixedOrderTemplate } from './fixed-order-template';
import { OrderTemplateLayoutComponent } from './order-template-layout';

/** The template of a payment to the budget. */
@Component({
  selector: 'payment-order-tax-template',
  imports: [OrderTemplateLayoutComponent, PaymentOrderTaxComponent, UiButtonComponent],
  template: `
    <order-template-layout [flow]="screen.flow" [hasSchedule]="screen.hasSchedule">
      @if (screen.flow.form; as form) {
        <payment-order-tax [model]="form" />
      }
      <tv-ui-button order-buttons [enabled]="screen.canPress" (onClick)="screen.press()">{{
        screen.buttonName
      }}</tv-ui-button>
    </order-template-layout>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class PaymentOrderTaxTemplateComponent {
  protected readonly screen = new FixedOrderTemplate({
    manager: inject(PaymentOrderTaxFormManagerService),
    newForm: () => new PaymentOrderTaxMobileFormModel(true),
    // This form does not follow its changes.
    isChanged: () => true,
    checksPayments: false,
  });
}

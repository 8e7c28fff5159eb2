import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ControlModel } from '@bank/forms/model/control-model';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { AutoPaymentPeriod } from '../../model/auto-payment-info-model';
import { AutopaymentFormModel } from '../../model/autopayment-form-model';

const SHORTEST_MONTH = 28;

/** When, how much and until when a vendor's template pays by itself. */
@Component({
  selector: 'payment-template-plan',
  imports: [AlertComponent, GenericControl],
  template: `
    @if (model(); as plan) {
      @if (plan.canChangePaymentType) {
        <generic-control [model]="control('PaymentType')" [form]="plan.Form" />
      }
      <generic-control [model]="control('MaxAmount')" [form]="plan.Form" />
      <generic-control [model]="control('PaymentPeriod')" [form]="plan.Form" />
      <generic-control [model]="control('PaymentDay')" [form]="plan.Form" />
      @if (isMissingInSomeMonths()) {
        <tv-alert withIcon withMarginBottom [disabledParts]="['Header', 'Aside']">
          Если в месяце нет выбранной даты, платеж будет выполнен в последний день месяца
        </tv-alert>
      }
      <generic-control [model]="control('Indefinitely')" [form]="plan.Form" />
      @if (!control('Indefinitely')?.CurrentValue) {
        <generic-control [model]="control('ExpireDate')" [form]="plan.Form" />
      }
    }
  `,
  styles: `
    payment-template-plan {
      display: block;
      margin-top: 14px;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentTemplatePlanComponent {
  readonly model = input<AutopaymentFormModel>();

  protected readonly isMissingInSomeMonths = computed(
    () =>
      this.control('PaymentPeriod')?.CurrentValue !== AutoPaymentPeriod.Weekly &&
      this.control('PaymentDay')?.CurrentValue > SHORTEST_MONTH,
  );

  protected control(name: string): ControlModel | null {
    return this.model()?.getControl<ControlModel>(name) ?? null;
  }
}

import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { CheckFooterComponent } from '@bank/operations/check/check-footer';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { tariffAddress } from '@bank/products/model/product-resources';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { PaymentConfirmationData } from '../../model/payment-confirmation-data';
import { PaymentHeaderComponent } from '../payment-header/payment-header';

/** The last look before a payment or a template is sent. Its sums and its button never leave the screen. */
@Component({
  selector: 'payment-confirmation',
  imports: [
    AlertComponent,
    CheckFooterComponent,
    InAppBrowserDirective,
    OperationFactsComponent,
    PaymentHeaderComponent,
    UiButtonComponent,
  ],
  templateUrl: './payment-confirmation.html',
  styleUrl: './payment-confirmation.scss',
  host: { class: 'payment-confirmation' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentConfirmationComponent {
  readonly model = input<PaymentConfirmationData>();
  readonly apply = output();

  protected readonly tariffs = SettingsLoader.Instance.tariffsLink ?? tariffAddress();
  protected readonly bare = ['Header', 'Aside'];

  protected readonly rows = computed(() => {
    const { Data = [], OnInvoicing } = this.model() ?? {};
    return Data.flatMap(({ Name, Value, Sum, DontShow }) => {
      if (DontShow) return [];
      if (!Sum || !Value) return { Name, Value };
      return { Name, Value: OnInvoicing ? 'Сумма задолженности' : this.money(Value) };
    });
  });
  /** A template is saved, not paid. */
  protected readonly shortage = computed(() => {
    const { MoneyIsTight, ButtonName } = this.model() ?? {};
    if (!MoneyIsTight) return undefined;
    return ButtonName ? 'can wait' : 'stops';
  });

  protected money(amount: string): string {
    return formatMoneyText(parseAmount(amount), this.model()?.Currency);
  }
}

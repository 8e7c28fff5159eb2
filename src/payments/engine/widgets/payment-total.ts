/*
 * Shows the formatted sum of a payment with at most one alert below it, where a note takes
 * precedence over a fault of the sum.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { PaymentFormModel } from '../model/payment-form-model';

/** What several bills come to, and what is wrong with it. */
@Component({
  selector: 'payment-total',
  imports: [AlertComponent],
  template: `
    <p class="payment-total" [class.payment-total_wrong]="fault()">
      Итого <b>{{ total() }}</b>
    </p>
    @if (note(); as note) {
      <tv-alert withIcon [disabledParts]="['Header', 'Aside']">{{ note }}</tv-alert>
    } @else if (fault(); as fault) {
      <tv-alert type="error" withIcon [disabledParts]="['Header', 'Aside']">{{ fault }}</tv-alert>
    }
  `,
  styles: `
    payment-total {
      display: grid;
      gap: var(--gap-4);
    }

    .payment-total {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      margin: 0;
      color: var(--title);
      font: var(--type-h3);

      b {
        font: var(--type-h1);
        font-variant-numeric: tabular-nums;
      }

      &_wrong {
        color: var(--error);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentTotalComponent {
  readonly model = input.required<PaymentFormModel>();
  /** Why nothing is to be paid, in place of a fault of the total. */
  readonly note = input<string>();

  /**
   * Gives the text of the fault itself, which the template prints, or a falsy value. A note turns
   * it to false, so the sum is not marked red while the note explains it. An empty note counts as
   * none.
   */
  protected readonly fault = computed(
    () => !this.note() && this.model().InvalidMultiPaymentTotalSum,
  );
  /**
   * Sum and currency are read from the same model, so the two can't come from different payments.
   */
  protected readonly total = computed(() =>
    formatMoneyText(this.model().TotalSum, this.model().Currency),
  );
}

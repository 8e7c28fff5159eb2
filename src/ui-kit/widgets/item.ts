import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { formatMoneyText, printableCurrencySign } from '@bank/core/money/text-format-utils';

/** A label and its value, or its sum, on a confirmation page. */
@Component({
  selector: 'lyv-item',
  template: `
    <div class="label">{{ label() }}</div>
    @if (sum()) {
      <div class="value">
        {{ amount() }}
        @if (sign(); as sign) {
          <span class="currency">{{ sign }}</span>
        }
      </div>
    } @else {
      <div class="value">{{ value() }}</div>
    }
  `,
  styleUrl: './item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ItemComponent {
  readonly label = input<string>();
  readonly value = input<string | null>();
  readonly sum = input<number | string | null>();
  readonly currency = input('810');

  protected readonly amount = computed(() =>
    formatMoneyText(Number(this.sum()), null, true, true, false).trim(),
  );
  protected readonly sign = computed(() => printableCurrencySign(this.currency()));
}

/*
 * Writes one amount and its currency sign on a single line. The format picks the directive that
 * writes the figure, and the currency picks between a fixed rouble sign after a thin space and the
 * sign directive. Both choices are made anew when an input changes.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { isNil } from '@bank/core/utils/values';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { NumberFormatDirective } from '@bank/ui-kit/amounts/number-format.directive';

/** An amount with its currency's sign, as product pages write it; nothing without an amount. */
@Component({
  selector: 'product-sum',
  imports: [BalanceFormatDirective, CurrencySignDirective, NumberFormatDirective],
  template: `
    @if (!isNil(amount())) {
      @if (format() === 'number') {
        <span [numberFormat]="amount()"></span>
      } @else {
        <span [balanceFormat]="amount()" [showFractions]="format() === 'balance'"></span>
      }
      @if (isRouble()) {
        <span>&thinsp;₽</span>
      } @else {
        <span [currencySign]="currency()"></span>
      }
    }
  `,
  styles: `
    @layer kit {
      product-sum {
        white-space: nowrap;

        .currency,
        .balance_kopek {
          line-height: inherit;
        }
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ProductSumComponent {
  /**
   * Tested for nil rather than for falsiness, so 0 is still written out.
   */
  readonly amount = input<number | string | null>();
  readonly currency = input<number | string | null>();
  /** 12 345,00; or 12 345 and 12 345.50, as loans are written; or the whole units alone. */
  readonly format = input<'balance' | 'number' | 'whole'>('balance');

  /**
   * Compared as text because the code may come as a number or a string: 810 and '810' both give
   * true, while a missing currency gives false and goes to the sign directive.
   */
  protected readonly isRouble = computed(() => String(this.currency()) === '810');
  /**
   * A template reaches only the members of its class, so the imported function is held in a field.
   */
  protected readonly isNil = isNil;
}

import { Component, input, ViewEncapsulation } from '@angular/core';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { Balance } from '../product-facts';

/** A balance with its sign; a spinner while it is null, nothing when it is absent. */
@Component({
  selector: 'product-amount',
  imports: [BalanceFormatDirective, CurrencySignDirective],
  template: `
    @if (amount() === null) {
      <span class="product-amount__loader" role="img" aria-label="Загрузка баланса"></span>
    } @else if (amount() !== undefined) {
      <span [balanceFormat]="amount()"></span><span [currencySign]="currency()"></span>
    }
  `,
  styleUrl: './product-amount.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'product-amount' },
})
export class ProductAmount {
  readonly amount = input<Balance>();
  readonly currency = input<string>();
}

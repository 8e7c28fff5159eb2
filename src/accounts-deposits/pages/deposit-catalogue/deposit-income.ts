import { Component, input, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';

/** One figure of a product's income; a spinner while the bank calculates. */
@Component({
  selector: 'deposit-income',
  imports: [ProductSumComponent, SpinnerComponent],
  template: `
    @if (loading()) {
      <tv-spinner />
    } @else {
      {{ prefix() }}<product-sum [amount]="amount()" [currency]="currency()" />
    }
  `,
  styles: 'deposit-income tv-spinner { width: 20px; height: 20px; }',
  encapsulation: ViewEncapsulation.None,
})
export class DepositIncomeComponent {
  readonly amount = input<number>();
  readonly currency = input<number>();
  readonly loading = input(false);
  readonly prefix = input('');
}

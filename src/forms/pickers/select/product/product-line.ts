import { Component, input, ViewEncapsulation } from '@angular/core';
import { Balance } from '../product-facts';
import { ProductAmount } from './product-amount';

/** A chosen product in its field. Short of room, the number shows its last four digits and the balance takes a line of its own. */
@Component({
  selector: 'product-line',
  imports: [ProductAmount],
  template: `
    <span class="product-line__name">
      @if (name()) {
        <span class="choice-field__text">{{ name() }}</span>
      }
      @if (number(); as number) {
        <span class="product-line__number"
          ><span class="product-line__number-start">{{ number.slice(0, -4) }}</span
          >{{ number.slice(-4) }}</span
        >
      }
    </span>
    <product-amount [amount]="balance()" [currency]="currency()" />
  `,
  styleUrl: './product-line.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'product-line' },
})
export class ProductLine {
  readonly name = input('');
  readonly number = input<string>();
  readonly balance = input<Balance>();
  readonly currency = input<string>();
}

import { Component, input, ViewEncapsulation } from '@angular/core';
import { Balance } from '../product-facts';
import { ProductAmount } from './product-amount';

/** A chosen product in its field: the name, which is cut when it must, the whole number, and under them the balance. */
@Component({
  selector: 'product-line',
  imports: [ProductAmount],
  template: `
    <span class="product-line__name">
      @if (name()) {
        <span class="choice-field__text">{{ name() }}</span>
      }
      @if (number()) {
        <span class="product-line__number">{{ number() }}</span>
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

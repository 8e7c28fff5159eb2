/*
 * Draws a label with either a formatted sum and its currency sign or a plain value; the sum wins
 * whenever it is truthy.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { CurrencySignDirective } from '../amounts/currency-sign.directive';
import { CurrencySignLYVDirective } from '../amounts/currency-sign-lyv.directive';
import { NumberPipe } from '../amounts/number.pipe';

/** A label and its value, or its sum, on a confirmation page. */
@Component({
  selector: 'lyv-item',
  imports: [NumberPipe, CurrencySignDirective, CurrencySignLYVDirective],
  template: `
    <div class="label">{{ label() }}</div>
    @if (sum()) {
      <div class="value">
        <span>{{ sum() | number }}</span>
        <span [currencySign]="currency()" [currencySignLYV]="currency()"></span>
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
  /**
   * The number 0 counts as no sum, so the value is shown instead, such as a text saying that there
   * is no fee.
   */
  readonly sum = input<number | string | null>();
  readonly currency = input('810');
}

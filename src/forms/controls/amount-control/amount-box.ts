import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { AmountControlModel } from '../../model/amount-control-model';
import { amountSign } from './amount-sign';

/** Stands around the input of an amount: the prefix before the digits, the sign right after them. */
@Component({
  selector: 'amount-box',
  template: `
    <ng-content />
    <span class="amount-control__line" aria-hidden="true">
      @if (model().ValuePrefix) {
        <span class="amount-control__prefix">{{ model().ValuePrefix }}</span>
      }
      <span class="amount-control__digits">{{ text() || '0' }}</span>
      @if (sign()) {
        <span
          class="amount-control__currency currency"
          [class.amount-control__currency__readonly]="model().isLocked"
          >{{ sign() }}</span
        >
      }
    </span>
  `,
  styleUrl: './amount-box.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'amount-control__input-container',
    '[style.--amount-length]': 'length()',
    '[style.--prefix-length]': 'model().ValuePrefix.length',
  },
})
export class AmountBox {
  readonly model = input.required<AmountControlModel>();
  /** What stands in the input. */
  readonly text = input('');

  protected readonly sign = computed(() => {
    const { Currency } = this.model();
    return Currency === 'month' ? '' : amountSign(Currency);
  });
  /** In widths of a digit; blanks and the separator take half of one. */
  protected readonly length = computed(() => {
    const narrow = this.text().replace(/\d/g, '').length;
    return (
      this.text().length - narrow / 2 + this.model().ValuePrefix.length + this.sign().length + 1
    );
  });
}

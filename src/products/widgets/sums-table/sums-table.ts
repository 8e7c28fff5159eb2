/*
 * Lays out labelled amounts as a description list with a total row at the end, leaving the writing
 * of each figure to product-sum. The currency and format given to the table apply to the rows and
 * the total alike, save that a row may name its own currency.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '../sum/product-sum';

export interface SumRow {
  text?: string;
  /** A second line under the label. */
  note?: string;
  /**
   * Without a value the row keeps its label and its amount stays blank.
   */
  value?: number;
  /** Where it is not the table's. */
  currency?: number | string;
}

/** Named amounts and their total, as sheets show them. The total is the caller's figure. */
@Component({
  selector: 'sums-table',
  imports: [ProductSumComponent],
  template: `
    <dl>
      @for (row of rows(); track $index) {
        <div class="sums-table__row">
          <dt>
            {{ row.text }}
            @if (row.note) {
              <span class="sums-table__note">{{ row.note }}</span>
            }
          </dt>
          <dd>
            <product-sum
              [amount]="row.value"
              [currency]="row.currency ?? currency()"
              [format]="format()"
            />
          </dd>
        </div>
      }
      <div class="sums-table__row sums-table__row_total">
        <dt>{{ totalText() }}</dt>
        <dd><product-sum [amount]="total()" [currency]="currency()" [format]="format()" /></dd>
      </div>
    </dl>
  `,
  styleUrl: './sums-table.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'sums-table' },
})
export class SumsTableComponent {
  /**
   * Tracked by position, so rows with equal labels are allowed.
   */
  readonly rows = input.required<readonly SumRow[]>();
  readonly total = input<number>();
  readonly totalText = input(' Итого: ');
  /**
   * With '810' here, a row without a currency is written in roubles; the total ignores the rows'
   * own currencies.
   */
  readonly currency = input<number | string>();
  readonly format = input<'balance' | 'number'>('balance');
}

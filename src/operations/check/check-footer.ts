import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';

/** What an operation takes from its source. */
export interface CheckedSums {
  Sum: number | string | null | undefined;
  /** Absent when the bank names it later. */
  Fee?: number | string | null;
  Currency?: string;
  SumName?: string;
  TotalName?: string;
}

/**
 * The foot of every check before money leaves: sum, fee and total, a warning when the source holds
 * less, and the buttons, which are its content. It stays in view, however long the check is.
 */
@Component({
  selector: 'check-footer',
  imports: [AlertComponent],
  template: `
    @if (rows(); as rows) {
      <dl class="check-footer__sums">
        @for (row of rows; track row.name) {
          <div [class.check-footer__total]="$last">
            <dt>{{ row.name }}</dt>
            <dd>{{ row.value }}</dd>
          </div>
        }
      </dl>
    }
    @switch (shortage()) {
      @case ('stops') {
        <tv-alert type="error" withIcon [disabledParts]="bare"
          >Недостаточно средств для совершения платежа.</tv-alert
        >
      }
      @case ('can wait') {
        <tv-alert type="attention" withIcon [disabledParts]="bare">
          Для успешного выполнения платежа в установленный срок необходимо пополнить счет перед
          оплатой
        </tv-alert>
      }
    }
    <ng-content />
  `,
  styleUrl: './check-footer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CheckFooterComponent {
  /** None when it is the vendor who names the sum later. */
  readonly sums = input<CheckedSums>();
  /** The source does not cover the total: now, or for a payment that is due later. */
  readonly shortage = input<'stops' | 'can wait'>();

  protected readonly bare = ['Header', 'Aside'];
  protected readonly rows = computed(() => {
    const sums = this.sums();
    if (!sums) return undefined;
    const [sum, fee] = [parseAmount(sums.Sum), parseAmount(sums.Fee)];
    const money = (amount: number): string => formatMoneyText(amount, sums.Currency || '810');
    const sumRow = { name: sums.SumName ?? 'Сумма', value: money(sum) };
    if (sums.Fee === undefined) return [sumRow];
    return [
      sumRow,
      { name: 'Комиссия', value: fee ? money(fee) : '0 ₽' },
      { name: sums.TotalName ?? 'Итого', value: money(addAmounts(sum, fee)) },
    ];
  });
}

import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { startOfDay } from '@bank/core/dates/calendar';
import { formatTime } from '@bank/core/dates/date-format-utils';
import { CreditOperationViewModel } from '@bank/loans/model/credit-operation-models';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { HistoryItemCss, HistoryItemIconCss } from '@bank/ui-kit/shared-css/shared-css';

/** A loan's payout or one of its repayments, with the debt that it left. */
@Component({
  selector: 'credit-operation-history-item',
  imports: [
    BalanceFormatDirective,
    CurrencySignDirective,
    HistoryItemCss,
    HistoryItemIconCss,
    SvgComponent,
  ],
  templateUrl: './credit-operation-history-item.html',
  styleUrl: './credit-history.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditOperationHistoryItemComponent {
  readonly item = input<CreditOperationViewModel | null>();

  protected readonly parts = computed(() => [
    { label: 'Погашенная задолженность: ', amount: this.item()?.LoanPay },
    { label: 'Погашенные проценты: ', amount: this.item()?.PrcPay },
    { label: 'Остаток задолженности: ', amount: this.item()?.LoanRemain },
  ]);
  /** None where the bank names the day alone. */
  protected readonly time = computed(() => {
    const date = this.item()?.OpDate;
    return date && date > startOfDay(date) ? formatTime(date) : undefined;
  });

  get amount(): number {
    return Number(this.item()?.PaySum?.VALUE);
  }
}

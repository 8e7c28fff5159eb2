import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SumRow, SumsTableComponent } from '@bank/products/widgets/sums-table/sums-table';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { DepositPayout, totalOf } from '../../model/deposit-payout-account-model';

type Sum = DepositPayout['DepositSum'];

/** What closing pays, with the last word left to the client. */
@Component({
  imports: [SumsTableComponent, UiButtonComponent],
  template: `
    @if (shown(); as shown) {
      <h2 class="modal__title">{{ shown.title }}</h2>
      <sums-table
        class="modal__content"
        totalText="Итого"
        [rows]="shown.rows"
        [total]="shown.total"
        [currency]="shown.currency"
      />
      <tv-ui-button class="modal__controls" (onClick)="closeLayer()">Подтвердить</tv-ui-button>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositCloseDetailModalComponent extends ModalComponentBase<void> {
  protected readonly shown = signal<{
    title: string;
    rows: SumRow[];
    total: number;
    currency?: number;
  } | null>(null);

  override initialize(DepositSum: Sum, PrcSum: Sum, title: string): void {
    this.shown.set({
      title,
      rows: [
        { text: 'Сумма вклада', value: DepositSum.Value },
        {
          text: 'Начисленные проценты с даты последней капитализации',
          value: PrcSum.Value,
          currency: PrcSum.Currency,
        },
      ],
      total: totalOf({ DepositSum, PrcSum }),
      currency: DepositSum.Currency,
    });
  }

  closeLayer(): void {
    this.submit.next();
  }
}

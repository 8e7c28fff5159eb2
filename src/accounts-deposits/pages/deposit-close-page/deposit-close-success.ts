import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import {
  DepositPayout,
  DepositPayoutAccountModel,
  totalOf,
} from '../../model/deposit-payout-account-model';
import { DepositResultComponent } from '../deposit-success/deposit-result';

/** What a closed deposit pays, and where to. */
@Component({
  imports: [DepositResultComponent, OperationFactsComponent],
  template: `
    <deposit-result heading="Вклад успешно закрыт">
      @if (paid(); as paid) {
        <operation-facts
          [sums]="{ Sum: paid.total, Currency: paid.currency }"
          [rows]="[{ Name: 'Счет зачисления', Value: paid.account }]"
        />
      }
    </deposit-result>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositCloseSuccessComponent extends ModalComponentBase<void> {
  protected readonly paid = signal<{
    total: number;
    currency?: number;
    account: string;
  } | null>(null);

  override initialize(payout: DepositPayout, account: DepositPayoutAccountModel): void {
    const { Currency: currency } = payout.DepositSum;
    this.paid.set({ total: totalOf(payout), currency, account: account.Number });
  }
}

import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import {
  DepositPayout,
  DepositPayoutAccountModel,
  totalOf,
} from '../../model/deposit-payout-account-model';
import { DepositResultComponent } from '../deposit-success/deposit-result';

/** What a closed deposit pays, and where to. */
@Component({
  imports: [DepositResultComponent, ProductSumComponent],
  template: `
    <deposit-result heading="Вклад успешно закрыт">
      @if (paid(); as paid) {
        <product-sum
          class="operation-success__sum"
          [amount]="paid.total"
          [currency]="paid.currency"
        />
        <p class="operation-success__text-sub">
          {{ paid.account.Title }} {{ paid.account.SmallNumber }}
        </p>
      }
    </deposit-result>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositCloseSuccessComponent extends ModalComponentBase<void> {
  protected readonly paid = signal<{
    total: number;
    currency?: number;
    account: DepositPayoutAccountModel;
  } | null>(null);

  override initialize(payout: DepositPayout, account: DepositPayoutAccountModel): void {
    this.paid.set({ total: totalOf(payout), currency: payout.DepositSum.Currency, account });
  }
}

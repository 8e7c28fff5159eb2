import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { CreditCardFeeInfoModel } from '@bank/loans/model/credit-card-fee-info-model';
import { CreditDebtTableModel } from '@bank/loans/model/credit-debt-table-model';
import { CreditDetailModel } from '@bank/loans/model/credit-detail-model';
import { SumsTableComponent } from './sums-table';

/** What a debt, or the fees of a credit card, are made of. */
@Component({
  imports: [SumsTableComponent],
  template: `
    @if (table(); as table) {
      <sums-table
        format="number"
        [rows]="table.Items"
        [total]="table.Summary"
        [currency]="table.Currency"
      />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FeesTablePageComponent extends ModalComponentBase<void> {
  protected readonly table = signal<CreditDebtTableModel | CreditCardFeeInfoModel | null>(null);

  override initialize(detail: CreditDetailModel): void {
    this.table.set(new CreditDebtTableModel(detail));
  }

  initializeWithFee(detail: CreditDetailModel): void {
    this.table.set(new CreditCardFeeInfoModel(detail));
  }
}

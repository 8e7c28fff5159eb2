/*
 * Shows one table of sums in a modal, for either a debt or a card's fees. The opener calls one of
 * the two initializers, which builds the matching model from the same credit detail and sets the
 * heading; the template then reads Items, Summary and Currency, which both models share.
 */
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
      <h2 class="modal__title fees-table__title">{{ title() }}</h2>
      <sums-table
        format="number"
        [rows]="table.Items"
        [total]="table.Summary"
        [currency]="table.Currency"
      />
    }
  `,
  styles: '.fees-table__title { padding-inline: var(--gutter); }',
  encapsulation: ViewEncapsulation.None,
})
export class FeesTablePageComponent extends ModalComponentBase<void> {
  protected readonly title = signal('');
  /**
   * Stays null until an initializer has run, and until then neither heading nor table is drawn.
   */
  protected readonly table = signal<CreditDebtTableModel | CreditCardFeeInfoModel | null>(null);

  override initialize(detail: CreditDetailModel): void {
    this.title.set('Задолженность');
    this.table.set(new CreditDebtTableModel(detail));
  }

  /**
   * Another way in beside initialize(); whichever is called last replaces both title and table.
   */
  initializeWithFee(detail: CreditDetailModel): void {
    this.title.set('Комиссия');
    this.table.set(new CreditCardFeeInfoModel(detail));
  }
}

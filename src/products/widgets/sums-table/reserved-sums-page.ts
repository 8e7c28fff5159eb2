/*
 * Lists restrictions as rows of a sums table, under a heading in a modal. The data handed to
 * initialize() sits in one signal, from which the rows, the total and the currency are derived.
 */
import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ProductRestrictionItem } from '@bank/core/products/product-restrictions-model';
import { SumsTableComponent } from './sums-table';

export interface ReservedSums {
  restrictionsSum: number;
  restrictions: readonly ProductRestrictionItem[];
  /** The product's own. */
  currency: string;
}

/** The sums that the bank holds back on an account or a deposit. */
@Component({
  imports: [SumsTableComponent],
  template: `
    <h2 class="modal__title">Всего зарезервировано</h2>
    <sums-table [rows]="rows()" [total]="data()?.restrictionsSum" [currency]="data()?.currency" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ReservedSumsPageComponent extends ModalComponentBase<void> {
  protected readonly data = signal<ReservedSums | undefined>(undefined);
  /**
   * Gives an empty list before initialize() has run, so the table can draw without rows. The rows
   * carry no currency of their own and therefore take the product's.
   */
  protected readonly rows = computed(() =>
    (this.data()?.restrictions ?? []).map(({ Type, Desc, Value }) => ({
      text: Type,
      note: Desc,
      value: Value,
    })),
  );

  override initialize(data: ReservedSums): void {
    this.data.set(data);
  }
}

/*
 * Orders a statement of one account's balance and movements over a chosen period. The base class
 * loads the products on each entry to the page and puts them into the field that `picker` returns;
 * the period comes from the filter alone. The button is there only when at least one product has
 * loaded, and it works once the filter is valid.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { DateRangePickerControl } from '@bank/forms/pickers/date/date-range/date-range-picker-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { StatmentMovementsFilterModel } from '../../model/statment-account-filter-model';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentProductPageBase } from './statment-product-page-base';

/** What an account held, and what moved on it in a period. */
@Component({
  imports: [DateRangePickerControl, LoadComponent, SelectProductControl, StatmentFormComponent],
  template: `
    <statment-form
      label="Об остатке и движениях по счету"
      [enabled]="filter.Valid"
      [busy]="subLoad()"
      [hasButton]="!!products.items().length"
      (create)="getMovementsStatementPdf()"
    >
      <tv-load
        page
        shape="fields"
        failed="Не удалось загрузить счета"
        empty="Счетов пока нет"
        [count]="2"
        [of]="products"
      >
        <select-product-control [model]="filter.product" [form]="filter.Form" />
        <date-range-picker-control [model]="filter.period" [form]="filter.Form" />
      </tv-load>
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentMovementsPageComponent extends StatmentProductPageBase {
  protected readonly filter = new StatmentMovementsFilterModel();

  /**
   * A getter, because `filter` is created only after the base class's own fields; the base reads
   * the picker later, when products arrive.
   */
  protected get picker() {
    return this.filter.product;
  }

  protected getMovementsStatementPdf(): void {
    const { CurrentValue: product } = this.filter.product;
    const { CurrentValue: period } = this.filter.period;
    // Both values must be present: the request needs the product's id and the whole period.
    if (product && period) this.showFile(this.pdf.getMovementsStatement(product.Id, period));
  }
}

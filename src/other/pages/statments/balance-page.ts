import { Component, ViewEncapsulation } from '@angular/core';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { StatmentBalanceFilterModel } from '../../model/statment-balance-filter-model';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentProductPageBase } from './statment-product-page-base';

/** What an account held at the start of each day of a month. */
@Component({
  imports: [LoadComponent, SelectControl, SelectProductControl, StatmentFormComponent],
  template: `
    <statment-form
      label="Об остатках в течение месяца"
      [enabled]="filter.Valid"
      [busy]="subLoad()"
      [hasButton]="!!products.items().length"
      (create)="getBalanceStatementPdf()"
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
        <div class="statment-form__row">
          <select-control [model]="filter.month" [form]="filter.Form" />
          <select-control [model]="filter.year" [form]="filter.Form" />
        </div>
      </tv-load>
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentBalancePageComponent extends StatmentProductPageBase {
  protected readonly filter = new StatmentBalanceFilterModel();

  protected get picker() {
    return this.filter.product;
  }

  protected getBalanceStatementPdf(): void {
    const { product, period } = this.filter;
    if (!product.CurrentValue) return;
    const { from, till } = period;
    this.showFile(this.pdf.getBalanceStatement(product.CurrentValue.Id, from, till));
  }
}

/*
 * Orders the requisites of one account or deposit as a file. The base class loads the products on
 * entry, fills the picker and preselects one, preferably that from whose page the client has come.
 * A tap on the button sends the chosen product's account number.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { accountNumberOf, productControl } from '../../model/statment-product';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentProductPageBase } from './statment-product-page-base';

/** The requisites for transfers to an account, as the bank's own paper. */
@Component({
  imports: [LoadComponent, SelectProductControl, StatmentFormComponent],
  template: `
    <statment-form
      label="Реквизиты счета"
      [enabled]="!!picker.CurrentValue"
      [busy]="subLoad()"
      [hasButton]="!!products.items().length"
      (create)="getRequisites()"
    >
      <tv-load
        page
        shape="fields"
        failed="Не удалось загрузить счета"
        empty="Счетов пока нет"
        [count]="1"
        [of]="products"
      >
        <select-product-control [model]="picker" />
      </tv-load>
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentRequisitesPageComponent extends StatmentProductPageBase {
  /**
   * Starts without items. The base class takes an empty list as the sign of a first load and then
   * chooses a default product.
   */
  protected readonly picker = productControl();

  protected getRequisites(): void {
    const { CurrentValue: product } = this.picker;
    if (product) this.showFile(this.pdf.getPdfFile(accountNumberOf(product)));
  }
}

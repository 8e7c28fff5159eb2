import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import {
  Chip,
  ChipsSelectorCarousel,
} from '@bank/forms/controls/chips-selector-carousel/chips-selector-carousel';
import { DateRangePickerControl } from '@bank/forms/pickers/date/date-range/date-range-picker-control';
import { MultiselectProductControl } from '@bank/forms/pickers/select/product/multiselect-product-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import {
  StatmentAccountFilterModel,
  StatmentMovementsFilterModel,
} from '../../model/statment-account-filter-model';
import { accountNumberOf, StatmentProduct } from '../../model/statment-product';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentProductPageBase } from './statment-product-page-base';

/** The statement of a period, or the certificate of what is available on one account or several. */
@Component({
  imports: [
    ChipsSelectorCarousel,
    DateRangePickerControl,
    LoadComponent,
    MultiselectProductControl,
    SelectProductControl,
    StatmentFormComponent,
  ],
  template: `
    <statment-form
      [label]="label"
      [enabled]="isFull ? statement.Valid : certificate.Valid"
      [busy]="subLoad()"
      [hasButton]="!!products.items().length"
      (create)="getAccountStatementPdf()"
    >
      @if (!isFull) {
        <tv-chips-selector-carousel class="statment-form__chips" [carousel]="languages" />
      }
      <tv-load
        page
        shape="fields"
        failed="Не удалось загрузить счета"
        empty="Счетов пока нет"
        [count]="isFull ? 2 : 1"
        [of]="products"
      >
        @if (isFull) {
          <select-product-control [model]="statement.product" [form]="statement.Form" />
          <date-range-picker-control [model]="statement.period" [form]="statement.Form" />
        } @else {
          <multiselect-product-control [model]="certificate.products" [form]="certificate.Form" />
        }
      </tv-load>
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentAccountPageComponent extends StatmentProductPageBase {
  /** Whatever the address says but "full", it is the certificate. */
  protected readonly isFull = inject(ActivatedRoute).snapshot.params['stateType'] === 'full';
  protected readonly label = this.isFull ? 'Выписка по счету' : 'О доступном остатке';
  protected readonly languages: Chip[] = [
    { title: 'Русский', isSelected: true },
    { title: 'Английский', isSelected: false },
  ];
  protected readonly statement = new StatmentMovementsFilterModel();
  protected readonly certificate = new StatmentAccountFilterModel();

  protected get picker() {
    return this.statement.product;
  }

  protected getAccountStatementPdf(): void {
    const { product, period } = this.statement;
    if (!this.isFull) {
      const numbers = (this.certificate.products.CurrentValue ?? []).map(accountNumberOf);
      const language = this.languages[0].isSelected ? 'RU' : 'EN';
      this.showFile(this.pdf.getAvailableBalance(numbers, language));
    } else if (product.CurrentValue) {
      const DateRange = period.CurrentValue ?? undefined;
      this.showFile(
        this.pdf.getAccountStatementPdf(product.CurrentValue.Id, {
          StatementType: 'full',
          DateRange,
        }),
      );
    }
  }

  protected override setProducts(products: StatmentProduct[]): void {
    if (this.isFull) return super.setProducts(products);
    const control = this.certificate.products;
    const chosen = new Set(control.CurrentValue?.map(({ Id }) => Id));
    control.ListItems = products;
    control.setValue(
      products.length === 1 ? products : products.filter(({ Id }) => chosen.has(Id)),
      true,
      false,
    );
  }
}

import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { ProductModel } from '@bank/core/products/product-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ProductRestrictionSummaryModel } from '../../model/product-restriction-summary-model';
import { ProductCache } from '../../product-cache';
import { figuresOf, productLoad } from '../product-load';
import { ProductImageCss } from '../shared-css/product-css';
import { ProductSumComponent } from '../sum/product-sum';
import { PlateAmountComponent } from './plate-amount';
import { readBalance } from './plate-figures';
import { PlateSheets } from './plate-sheets';

/** What can be spent from an account, what is reserved on it, and what is owed. */
@Component({
  selector: 'account-plates-item',
  imports: [PlateAmountComponent, ProductImageCss, ProductSumComponent, SvgComponent],
  templateUrl: './account-plates-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class AccountPlatesItemComponent {
  readonly model = input.required<ProductModel>();

  protected readonly cache = inject(ProductCache);
  protected readonly sheets = inject(PlateSheets);
  protected readonly balance = figuresOf(this.model, ({ Number, Currency }) =>
    readBalance(this.cache, Number, Currency),
  );
  /** The cache keeps none: the former ones stay until the bank answers. */
  protected readonly restrictions = productLoad(() =>
    this.cache
      .getRestrictions(this.model())
      .pipe(map((source) => new ProductRestrictionSummaryModel(source))),
  );
}

import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { filter } from 'rxjs';
import { isNil } from '@bank/core/utils/values';
import { CreditService } from '@bank/loans/credit.service';
import { CreditModel } from '@bank/loans/model/credit-model';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { figuresOf } from '../product-load';
import { ProductImageCss } from '../shared-css/product-css';
import { ProductSumComponent } from '../sum/product-sum';
import { PlateAmountComponent } from './plate-amount';
import { viewOf } from './plate-figures';
import { PlateSheets } from './plate-sheets';

/** What is owed on a loan; of a credit card also what can be spent, and its fees. */
@Component({
  selector: 'credit-plates-item',
  imports: [PlateAmountComponent, ProductImageCss, ProductSumComponent, SvgComponent],
  templateUrl: './credit-plates-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditPlatesItemComponent {
  readonly model = input.required<CreditModel>();

  private readonly _credits = inject(CreditService);
  protected readonly sheets = inject(PlateSheets);
  protected readonly product = viewOf(this.model, CreditViewModel);
  protected readonly details = figuresOf(this.model, ({ Id }) =>
    this._credits.getKeptCreditInfo(Id).pipe(filter((detail) => !!detail)),
  );
  protected readonly isNil = isNil;
}

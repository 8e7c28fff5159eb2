import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { of } from 'rxjs';
import { CardModel } from '@bank/cards/model/card-model';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ProductActionType } from '@bank/core/products/product-enums';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { BalanceInfo } from '../../model/balance-info';
import { ProductActionHandler } from '../../product-action-handler';
import { ProductCache } from '../../product-cache';
import { figuresOf } from '../product-load';
import { ProductImageCss } from '../shared-css/product-css';
import { PlateAmountComponent } from './plate-amount';
import { readBalance, viewOf } from './plate-figures';

/** A card's picture with the balance of its account, or with when and where it will be ready. */
@Component({
  selector: 'card-plates-item',
  imports: [
    BalanceFormatDirective,
    CurrencySignDirective,
    ImageChangerDirective,
    PlateAmountComponent,
    ProductImageCss,
    SanitizeHtmlPipe,
    SvgComponent,
  ],
  templateUrl: './card-plates-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class CardPlatesItemComponent {
  readonly model = input.required<CardModel>();

  protected readonly cache = inject(ProductCache);
  private readonly _actions = inject(ProductActionHandler);
  protected readonly product = viewOf(this.model, CardViewModel);
  protected readonly balance = figuresOf(
    this.model,
    ({ PrimaryAccountNumber: account, Currency, Ordered }) =>
      account && !Ordered ? readBalance(this.cache, account, Currency) : of<BalanceInfo>({}),
  );

  protected rename(): void {
    this._actions.handleProductAction(this.model(), ProductActionType.rename);
  }
}

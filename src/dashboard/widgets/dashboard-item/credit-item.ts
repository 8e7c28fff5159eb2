import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { filter } from 'rxjs';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { ProductActionType } from '@bank/core/products/product-enums';
import { isNil } from '@bank/core/utils/values';
import { CreditService } from '@bank/loans/credit.service';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { figuresOf } from '@bank/products/widgets/product-load';
import { ProductDashboardItemCss } from './dashboard-item-css';
import { directionIcon } from './direction-icon';

/** A loan or a credit card: what is owed, and the next payment or the end of the contract. */
@Component({
  selector: 'credit-dashboard-item-new',
  imports: [BalanceViewComponent, ProductDashboardItemCss],
  templateUrl: './credit-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditDashboardItemComponent {
  readonly model = input.required<CreditViewModel>();

  private readonly _cache = inject(ProductCache);
  private readonly _credits = inject(CreditService);
  private readonly _actions = inject(ProductActionHandler);

  protected readonly details = figuresOf(this.model, ({ Id }) =>
    this._credits.getKeptCreditInfo(Id).pipe(filter(Boolean)),
  );
  protected readonly product = this.details.value;
  /** What stands in the place of an amount that will not come. */
  protected readonly noSum = computed(() => {
    const { IsClosed, IsCard } = this.model();
    if (IsClosed) return IsCard ? 'Карта закрыта' : 'Кредит погашен';
    return this.product() && isNil(this.product()?.Summary?.VALUE) ? '—' : '';
  });
  protected readonly icon = computed(() => directionIcon(this.model().DirectionId));
  protected readonly rate = computed(() => {
    const rate = this.product()?.InterestRate;
    return isNil(rate) ? '' : `${rate}%`;
  });
  protected readonly formatDate = formatDate;

  protected retry(): void {
    this._cache.removeCredit(this.model().Id);
    this.details.load();
  }

  protected open(): void {
    this._actions.handleProductAction(this.model().Model, ProductActionType.select);
  }
}

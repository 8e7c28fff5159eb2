import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { ProductActionType } from '@bank/core/products/product-enums';
import { isNil } from '@bank/core/utils/values';
import { CreditService } from '@bank/loans/credit.service';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { figuresOf } from '@bank/products/widgets/figures-of';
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

  private readonly _credits = inject(CreditService);
  private readonly _actions = inject(ProductActionHandler);

  protected readonly product = figuresOf(this.model, ({ Id }) =>
    this._credits.getKeptCreditInfo(Id),
  );
  protected readonly icon = computed(() => directionIcon(this.model().DirectionId));
  protected readonly rate = computed(() => {
    const rate = this.product()?.InterestRate;
    return isNil(rate) ? '' : `${rate}%`;
  });
  protected readonly formatDate = formatDate;

  protected open(): void {
    this._actions.handleProductAction(this.model().Model, ProductActionType.select);
  }
}

import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { DepositViewModel } from '@bank/accounts-deposits/model/deposit-view-model';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { balanceFigure } from '@bank/products/widgets/balance-figure';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { figuresOf } from '@bank/products/widgets/product-load';
import { ProductDashboardItemCss } from './dashboard-item-css';

/** A deposit: its balance, its rate and its last day. */
@Component({
  selector: 'deposit-dashboard-item-new',
  imports: [BalanceViewComponent, ProductDashboardItemCss],
  templateUrl: './deposit-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositDashboardItemComponent {
  readonly model = input.required<DepositViewModel>();

  private readonly _cache = inject(ProductCache);
  private readonly _deposits = inject(DepositService);
  private readonly _actions = inject(ProductActionHandler);
  private readonly _detailed = figuresOf(this.model, ({ Model }) =>
    this._deposits
      .getDepositCombinedInfo(Model)
      .pipe(map((deposit) => new DepositViewModel(deposit))),
  );

  /** Read beside the details, so that the balance shows also when they cannot be had. */
  protected readonly balance = figuresOf(this.model, ({ AccountNo, Currency }) =>
    this._cache.getBalanceInfo(AccountNo, Currency).pipe(balanceFigure('LedgerBalance')),
  );
  protected readonly deposit = computed(() => this._detailed.value() ?? this.model());
  protected readonly formatDate = formatDate;

  protected retry(): void {
    this._cache.removeBalance(this.model().AccountNo);
    this.balance.load();
  }

  protected open(): void {
    this._actions.handleProductAction(this.model().Model, ProductActionType.select);
  }
}

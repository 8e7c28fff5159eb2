import { Component, DestroyRef, inject, input, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { DepositViewModel } from '@bank/accounts-deposits/model/deposit-view-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { busy } from '@bank/core/reactive/busy';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ProductRestrictionSummaryModel } from '../../model/product-restriction-summary-model';
import { ProductCache } from '../../product-cache';
import { figuresOf } from '../product-load';
import { ProductImageCss } from '../shared-css/product-css';
import { ProductSumComponent } from '../sum/product-sum';
import { PlateAmountComponent } from './plate-amount';
import { readBalance, viewOf } from './plate-figures';
import { PlateSheets } from './plate-sheets';

/** The sum of a deposit and, where money can be taken from it, how much. Both come from its balance alone. */
@Component({
  selector: 'deposit-plates-item',
  imports: [PlateAmountComponent, ProductImageCss, ProductSumComponent, SvgComponent],
  templateUrl: './deposit-plates-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositPlatesItemComponent {
  readonly model = input.required<DepositModel>();

  protected readonly cache = inject(ProductCache);
  private readonly _sheets = inject(PlateSheets);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _isAsking = busy();

  protected readonly product = viewOf(this.model, DepositViewModel);
  protected readonly balance = figuresOf(this.model, ({ AccountNo, Currency }) =>
    readBalance(this.cache, AccountNo, Currency),
  );

  /** The balance goes by the deposit's short number, its reserved sums by the full one. */
  protected showReserved(): void {
    if (this._isAsking()) return;
    const deposit = this.model();
    this.cache
      .getRestrictions(deposit)
      .pipe(this._isAsking.during(), this._untilPageLeft(), takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: (source) => {
          const summary = new ProductRestrictionSummaryModel(source);
          if (summary.RestrictionsSum) this._sheets.showReserved(summary, deposit.Currency);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}

import { Component, computed, effect, inject, input, ViewEncapsulation } from '@angular/core';
import { filter, of, switchMap, tap, timer } from 'rxjs';
import { printableCurrencySign } from '@bank/core/money/text-format-utils';
import { isNil } from '@bank/core/utils/values';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { DepositService } from '../../deposit.service';
import { CALCULATION_DELAY } from '../../model/deposit-product-filter-model';
import { DepositProductModel } from '../../model/deposit-product-model';
import { DepositIncomeComponent } from '../deposit-catalogue/deposit-income';

/** What an amount would earn, as the bank calculates it. No figure of a former amount is ever shown. */
@Component({
  selector: 'deposit-forecast',
  imports: [DepositIncomeComponent, LoadFailureComponent, ProductSumComponent, SanitizeHtmlPipe],
  templateUrl: './deposit-forecast.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositForecastComponent {
  readonly deposit = input.required<DepositProductModel>();
  /** 0 while the form has no valid one. */
  readonly amount = input.required<number>();

  private readonly _deposits = inject(DepositService);
  private _isFirst = true;

  protected readonly sign = computed(
    () => printableCurrencySign(this.deposit().Currency ?? 810) ?? '',
  );
  readonly income = new Load(() => {
    const [deposit, amount] = [this.deposit(), this.amount()];
    deposit.split(amount);
    if (!amount) return of(undefined);
    return timer(this._isFirst ? 0 : CALCULATION_DELAY).pipe(
      switchMap(() => this._deposits.calculateIncome(deposit.Id, amount)),
      filter((income) => !isNil(income?.PRCSUM)),
      tap((income) => deposit.setIncome(income)),
    );
  });

  constructor() {
    effect(() => {
      this.amount();
      this.income.loadAnew();
      this._isFirst = false;
    });
  }
}

import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { ProductCache } from '@bank/products/product-cache';
import { readBalance } from '@bank/products/widgets/plates/plate-figures';
import { figuresOf } from '@bank/products/widgets/product-load';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { AccountInfoItemsModel, AccountInfoRow } from '../../model/account-info-items-model';
import { AccountInfoViewModel } from '../../model/account-info-view-model';
import { CopyButtonComponent } from '../../widgets/copy-button/copy-button';

@Component({
  selector: 'account-info',
  imports: [
    CopyButtonComponent,
    LoadFailureComponent,
    ProductInfoCss,
    ProductSumComponent,
    SpinnerComponent,
  ],
  template: `
    <div class="product-info" product-info-shared-css>
      @for (row of rows(); track row.title) {
        <div class="product-info__item product-info__wrapper">
          <div class="product-info__info-block">
            <h2 class="product-info__title">{{ row.text }}</h2>
            <p class="product-info__data">
              @if (!row.currency) {
                {{ row.value }}
              } @else if (balance.needsPlaceholder) {
                <tv-spinner />
              } @else {
                <product-sum [amount]="amountOf(row)" [currency]="account().Currency" />
              }
            </p>
          </div>
          @if (row.copyString) {
            <button aria-label="Скопировать номер счета" [copyText]="row.copyString"></button>
          }
        </div>
      }
      @if (balance.hasFailed) {
        <tv-load-failure text="Не удалось загрузить остаток" (retry)="askAgain()" />
      }
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountInfoComponent {
  readonly account = input.required<AccountInfoViewModel>();

  private readonly _cache = inject(ProductCache);
  protected readonly rows = computed(() => new AccountInfoItemsModel(this.account()).Items);
  protected readonly balance = figuresOf(
    computed(() => this.account().Model),
    ({ Id, Currency }) => readBalance(this._cache, Id, Currency),
  );

  protected amountOf({ title }: AccountInfoRow): number | undefined {
    return this.balance.value()?.[title === 'LedgerBalance' ? title : 'AvailableBalance'];
  }

  protected askAgain(): void {
    this._cache.removeBalance(this.account().Id);
    this.balance.load();
  }
}

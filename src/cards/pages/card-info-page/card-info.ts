import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { of } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { BalanceInfo } from '@bank/products/model/balance-info';
import { ProductCache } from '@bank/products/product-cache';
import { readBalance } from '@bank/products/widgets/plates/plate-figures';
import { figuresOf } from '@bank/products/widgets/product-load';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { CardInfoItemsModel } from '../../model/card-info-items-model';
import { CardInfoViewModel } from '../../model/card-info-view-model';
import { SecretDetailsModalComponent } from './secret-details-modal';

@Component({
  selector: 'card-info',
  imports: [
    LoadFailureComponent,
    LoadPlaceholderComponent,
    NgTemplateOutlet,
    ProductInfoCss,
    ProductSumComponent,
    RouterLink,
    SvgComponent,
  ],
  template: `
    <div class="product-info" product-info-shared-css>
      @if (balance.needsPlaceholder) {
        <tv-load-placeholder shape="facts" [count]="2" />
      } @else if (balance.hasFailed) {
        <tv-load-failure text="Не удалось загрузить баланс" (retry)="askAgain()" />
      }
      @for (row of rows(); track row.title) {
        <ng-template #fact>
          <span class="product-info__info-block card-info__fact">
            <span class="product-info__title">{{ row.text }}</span>
            <span class="product-info__data">
              @if (row.currency) {
                <product-sum [amount]="row.value" [currency]="card().Currency" />
              } @else {
                {{ row.value }}
              }
            </span>
          </span>
        </ng-template>
        @if (row.link) {
          <a
            class="product-info__item product-info__wrapper product-info__item_with-link"
            [routerLink]="row.link"
          >
            <ng-container [ngTemplateOutlet]="fact" />
            <tv-svg class="product-info__svg" iconPath="sprite.svg#arrow_right" />
          </a>
        } @else {
          <div class="product-info__item product-info__wrapper">
            <ng-container [ngTemplateOutlet]="fact" />
            @if (row.isDetails) {
              <button
                type="button"
                class="product-info__copy-image"
                aria-label="Показать номер и CVV2"
                (click)="clickDetails()"
              >
                <tv-svg iconPath="sprite.svg#show" />
              </button>
            }
          </div>
        }
      }
    </div>
  `,
  styles: '.card-info__fact { display: grid; }',
  encapsulation: ViewEncapsulation.None,
})
export class CardInfoComponent {
  readonly card = input.required<CardInfoViewModel>();

  private readonly _cache = inject(ProductCache);
  private readonly _modals = inject(ModalService);

  /** No card carries a balance: it is its account's. */
  protected readonly balance = figuresOf(
    computed(() => this.card().Model),
    ({ PrimaryAccountNumber: account, Currency }) =>
      account ? readBalance(this._cache, account, Currency) : of<BalanceInfo>({}),
  );
  protected readonly rows = computed(
    () => new CardInfoItemsModel(this.card(), this.balance.value()).items,
  );

  protected clickDetails(): void {
    const modal = openModal(
      this._modals,
      SecretDetailsModalComponent,
      [this.card().Model],
      AsSheet,
    );
    modal?.content.submit.subscribe(modal.close);
  }

  protected askAgain(): void {
    this._cache.removeBalance(this.card().PrimaryAccountNumber ?? '');
    this.balance.load();
  }
}

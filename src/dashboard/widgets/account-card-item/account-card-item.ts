import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { Router } from '@angular/router';
import { filter, of } from 'rxjs';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { LinkedCardsViewModel } from '@bank/accounts-deposits/model/linked-cards-view-model';
import { CardCreatePrefillService } from '@bank/card-issue/card-create-prefill.service';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ProductActionType } from '@bank/core/products/product-enums';
import {
  AnalyticsEventCategory,
  MainPageProductAction,
} from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { isNil } from '@bank/core/utils/values';
import { CreditService } from '@bank/loans/credit.service';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { balanceFigure } from '@bank/products/widgets/balance-figure';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { figuresOf } from '@bank/products/widgets/product-load';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadState } from '@bank/ui-kit/load/load';
import { ProductDashboardItemCss } from '../dashboard-item/dashboard-item-css';
import { CardThumbnailComponent } from './card-thumbnail';

export enum AccountCardItemType {
  Account = 'account',
  Card = 'card',
}

/** From this width on, in px, a tile has room for a third card. */
const WIDE_TILE = 300;

/** One tile: an account with its cards, or a credit card with its debt. */
@Component({
  selector: 'account-card-item',
  imports: [
    BalanceViewComponent,
    CardThumbnailComponent,
    ImageChangerDirective,
    ProductDashboardItemCss,
    SvgComponent,
  ],
  templateUrl: './account-card-item.html',
  styleUrl: './account-card-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountCardItemComponent {
  readonly account = input<AccountViewModel>();
  readonly card = input<CardViewModel>();
  /** Whether the list that the account's cards come from is there. */
  readonly cardsState = input<LoadState>('ready');

  private readonly _router = inject(Router);
  private readonly _actions = inject(ProductActionHandler);
  private readonly _cache = inject(ProductCache);
  private readonly _credits = inject(CreditService);
  private readonly _newCard = inject(CardCreatePrefillService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _isNarrow = signal(false);

  protected readonly credit = figuresOf(this.card, (card) =>
    card?.Contract
      ? this._credits.getKeptCreditInfo(card.Contract).pipe(filter(Boolean))
      : of(null),
  );
  protected readonly model = computed(() => this.account() ?? this.card());
  protected readonly balance = figuresOf(this.model, (model) =>
    model?.PrimaryAccountNumber
      ? this._cache
          .getBalanceInfo(model.PrimaryAccountNumber, model.Currency)
          .pipe(balanceFigure('AvailableBalance'))
      : of(null),
  );
  protected readonly lacksCards = computed(
    () => this.cardsState() !== 'ready' && !!this.account()?.Model.LinkedCardsId?.length,
  );
  protected readonly componentType = computed(() =>
    this.card() ? AccountCardItemType.Card : AccountCardItemType.Account,
  );
  /** What the bank says is owed; the credit's `Balance` may be its unused limit instead. */
  protected readonly CreditDebtBalance = computed(() => this.credit.value()?.Summary?.VALUE);
  protected readonly isDebtUntold = computed(
    () => this.credit.state() === 'ready' && isNil(this.CreditDebtBalance()),
  );
  protected readonly cardsViewModel = computed(() => {
    const account = this.account();
    const shown = this._isNarrow() ? 2 : 3;
    return untracked(() => {
      const cards = account && new LinkedCardsViewModel(account);
      cards?.setMaxCountViewedCards(shown);
      return cards;
    });
  });

  constructor() {
    const sizes = new ResizeObserver(([{ contentRect }]) => {
      // A page that lies under another one has no width.
      if (contentRect.width) this._isNarrow.set(contentRect.width < WIDE_TILE);
    });
    sizes.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  protected openItemProduct(): void {
    const model = this.model();
    if (!model) return;
    this._track(
      this.card()
        ? MainPageProductAction.cardButtonAction
        : MainPageProductAction.accountButtonAction,
    );
    this._actions.handleProductAction(model.Model, ProductActionType.select);
  }

  protected retryBalance(): void {
    this._cache.removeBalance(this.model()?.PrimaryAccountNumber ?? '');
    this.balance.load();
  }

  protected retryDebt(): void {
    this._cache.removeCredit(this.card()?.Contract ?? '');
    this.credit.load();
  }

  protected toCard(card: CardViewModel): void {
    this._actions.handleProductAction(card.Model, ProductActionType.select);
    this._track(MainPageProductAction.thumbnailCardButtonAction);
  }

  protected toNewCard(): void {
    this._track(MainPageProductAction.createNewCardButtonAction);
    this._newCard.prefillAccNo = this.account()?.Number ?? '';
    void this._router.navigateByUrl('/cabinet/main/card/create');
  }

  protected digitsOf(card: CardViewModel): string {
    return card.Number.slice(-4);
  }

  protected nameOf(card: CardViewModel): string {
    return `${card.Title} ${this.digitsOf(card)}${card.Blocked ? ', заблокирована' : ''}`;
  }

  private _track(action: MainPageProductAction): void {
    this._tracker.trackEvent(AnalyticsEventCategory.mainPageActions, action);
  }
}

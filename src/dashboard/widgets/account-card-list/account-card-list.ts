import {
  Component,
  computed,
  DestroyRef,
  inject,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { Router } from '@angular/router';
import { delay, filter, startWith, Subscription, take, tap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { CardService } from '@bank/cards/card.service';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { CardCategoryType } from '@bank/core/products/product-enums';
import { DashboardRefreshService } from '@bank/products/dashboard-refresh.service';
import { productLoad } from '@bank/products/widgets/product-load';
import { Load } from '@bank/ui-kit/load/load';
import { AccountOpeningService } from '../../account-opening.service';
import { AccountCardItemComponent } from '../account-card-item/account-card-item';
import { AccountMissingModalComponent, AccountModalBase } from '../account-modals/account-modals';
import { ProductDashboardItemErrorComponent } from '../dashboard-item/item-error';
import { AccountCardOpenNewComponent } from '../dashboard-item/open-new';
import { SkeletonProductDashboardItemComponent } from '../dashboard-item/skeleton-item';

/** The tiles of the client's accounts and credit cards; its host lays them out as a row or a column. */
@Component({
  selector: 'account-card-list',
  imports: [
    AccountCardItemComponent,
    AccountCardOpenNewComponent,
    ProductDashboardItemErrorComponent,
    SkeletonProductDashboardItemComponent,
  ],
  templateUrl: './account-card-list.html',
  encapsulation: ViewEncapsulation.None,
})
export class AccountCardListComponent {
  private readonly _accounts = inject(AccountService);
  private readonly _cards = inject(CardService);
  private readonly _modals = inject(ModalService);
  private readonly _opening = inject(AccountOpeningService);
  private readonly _refresh = inject(DashboardRefreshService);
  /** Tells once that the client is at this page: at once, or when a swipe has brought her back to it. */
  private readonly _atPage$ = inject(Router).events.pipe(
    startWith(null),
    // The router settles a moment after it has told.
    delay(0),
    filter(onDisplay()),
    take(1),
  );
  private _offer?: Subscription;

  /** Each is read on its own, so that either is shown when the other is late or fails. */
  protected readonly accountList = productLoad(() => {
    this._offer?.unsubscribe();
    return this._accounts.getAccountsWithoutCards().pipe(
      tap((accounts) => {
        if (!accounts.length) this._offer = this._atPage$.subscribe(() => this._offerAccount());
      }),
    );
  });
  protected readonly cardList = productLoad(() => this._cards.getCards(true));
  private readonly _lists = [this.accountList, this.cardList];

  protected readonly accounts = computed(() => {
    const [accounts, cards] = [answered(this.accountList), answered(this.cardList)];
    return untracked(() =>
      accounts.map((account) => {
        account.linkCards(cards);
        return new AccountViewModel(account);
      }),
    );
  });
  protected readonly creditCards = computed(() => {
    const cards = answered(this.cardList).filter(({ Type }) => Type === CardCategoryType.credit);
    return untracked(() => CardViewModel.prepareData(cards));
  });

  readonly loading = computed(() => this._lists.some((list) => list.state() === 'loading'));
  readonly countAllAccountsAndCards = computed(
    () => this.accounts().length + this.creditCards().length,
  );
  protected readonly isLate = computed(() => this._lists.some((list) => list.isAwaited));
  protected readonly errorLoad = computed(() => this._lists.some((list) => list.hasFailed));
  protected readonly errorMessage = 'Не удалось получить информацию по счетам, попробуйте позже';

  constructor() {
    inject(DestroyRef).onDestroy(() => this._offer?.unsubscribe());
  }

  protected retry(): void {
    this._refresh.askBankAgain();
  }

  protected openCreateAccountModal(): void {
    openModal(this._modals, AccountMissingModalComponent);
  }

  /** The offer that nobody asked for never covers another modal or an order under way. */
  private _offerAccount(): void {
    const modal = this._modals.InnerComponentInstanse;
    const isFree = !modal || (modal instanceof AccountModalBase && !modal.visiblePopup());
    if (isFree && !this._opening.isOpening()) this.openCreateAccountModal();
  }
}

/** What an earlier answer held is not shown while the next one is awaited. */
function answered<Item>(list: Load<Item[]>): readonly Item[] {
  return list.isAwaited ? [] : list.items();
}

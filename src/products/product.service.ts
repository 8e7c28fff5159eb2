import { inject, Injector, Service } from '@angular/core';
import {
  combineLatest,
  filter,
  forkJoin,
  from,
  map,
  merge,
  Observable,
  of,
  share,
  shareReplay,
  Subject,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { UserService } from '@bank/auth/user.service';
import { CardService } from '@bank/cards/card.service';
import { ProductModel } from '@bank/core/products/product-model';
import { orElse } from '@bank/core/reactive/or-else';
import { tracked } from '@bank/core/reactive/tracked';
import { CreditService } from '@bank/loans/credit.service';
import { ProductListModel } from './model/product-list-model';

/** So many ms a form waits for more than the accounts. The rest joins it later. */
const PATIENCE = 1_000;

type Groups = Partial<Pick<ProductListModel, 'Accounts' | 'Cards' | 'Deposits'>>;

/** The client's products of several groups at once. `Credits` is empty in every list from here. */
@Service()
export class ProductService {
  private readonly _accounts = inject(AccountService);
  private readonly _cards = inject(CardService);
  private readonly _deposits = inject(DepositService);
  private readonly _credits = inject(CreditService);
  private readonly _user = inject(UserService);
  private readonly _injector = inject(Injector);
  private _runningList?: Observable<ProductListModel>;

  @tracked accessor ShowAllBalance = true;
  readonly productsRefreshed = new Subject<void>();

  /** Builds all models anew; the bank is asked for the lists that an order has removed. */
  refreshProducts(): Observable<void> {
    return forkJoin([
      this._accounts.getAccounts(true),
      this._deposits.getDepositFullInfo(true),
      this._cards.getStorage(true),
      this._credits.getStorage(true),
      // By `import()`, so that the main page comes without the templates' code.
      from(import('@bank/templates/template.service')).pipe(
        switchMap(({ TemplateService }) => this._injector.get(TemplateService).getStorage(true)),
      ),
      this._user.getClientBaseInfo(),
    ]).pipe(map(() => undefined));
  }

  /** The same for what the main page shows. */
  refreshProductsMainRoot(): Observable<void> {
    return forkJoin([
      this._accounts.getAccounts(true),
      this._cards.getStorage(true),
      this._user.getClientBaseInfo(),
    ]).pipe(map(() => undefined));
  }

  /**
   * What money can be sent from: accounts, open cards, and deposits with their balances and details.
   * The accounts are enough to pay from: cards or deposits that don't come, or not soon, are named
   * as `missing`.
   */
  getListForOperation(force = false): Observable<ProductListModel> {
    return this._gather({}, force);
  }

  /** The same for those who can't take up later what is slow to come. */
  getWholeListForOperation(): Observable<ProductListModel> {
    return this.getListForOperation().pipe(
      switchMap((list) => (list.missing?.isComing ? list.missing.retry$ : of(list))),
    );
  }

  /** One of `getListForOperation`, in whatever case its identifier is written. */
  getProductById(id: string): Observable<ProductModel | undefined> {
    const wanted = id.toLowerCase();
    return this.getWholeListForOperation().pipe(
      map((list) =>
        list.AllProducts.find((product) => String(product.Id).toLowerCase() === wanted),
      ),
    );
  }

  /** Accounts, all cards and deposits without balances. Who asks while it is being read gets the same list. */
  getList(force = false): Observable<ProductListModel> {
    const atRest = (): void => (this._runningList = undefined);
    return (this._runningList ??= forkJoin({
      Accounts: this._accounts.getAccounts(force),
      Cards: this._cards.getCards(force),
      Deposits: this._deposits.getDeposits(force),
    }).pipe(tap({ next: atRest, error: atRest, finalize: atRest }), map(listOf), share()));
  }

  /** A new list whenever the cards or the deposits change. */
  getProductsStorageSubscriber(): Observable<ProductListModel> {
    return combineLatest({
      Accounts: this._accounts.getAccounts(),
      Cards: this._cards.getStorage().pipe(switchMap((store) => store.Storage)),
      Deposits: this._deposits.getStorage().pipe(switchMap((store) => store.Storage)),
    }).pipe(map(listOf), shareReplay({ bufferSize: 1, refCount: true }));
  }

  /** Accounts and deposits, anew whenever the deposits change. */
  getProductsQuickBalanceStorageSubscriber(force = false): Observable<ProductListModel> {
    return combineLatest({
      Accounts: this._accounts.getAccounts(force),
      Deposits: this._deposits.getStorage(force).pipe(switchMap((store) => store.Storage)),
    }).pipe(map(listOf), shareReplay({ bufferSize: 1, refCount: true }));
  }

  /** Adds to the lists that are here those that are not. */
  private _gather(here: Groups, force = false): Observable<ProductListModel> {
    // Both lists hold the same accounts: a form that has chosen one of the early list finds it in the other.
    const Accounts = here.Accounts
      ? of(here.Accounts)
      : this._accounts.getAccountsWithoutCards().pipe(shareReplay(1));
    const cards$ = this._cards.getCards(force).pipe(
      map((cards) => cards.filter((card) => card.Status?.includes('open'))),
      orElse(undefined),
    );
    const deposits$ = this._deposits.getDeposits().pipe(
      orElse(undefined),
      switchMap((deposits) =>
        deposits ? this._deposits.getDepositFullInfo(force) : of(undefined),
      ),
    );
    const whole$ = forkJoin({
      Accounts,
      Cards: here.Cards ? of(here.Cards) : cards$,
      Deposits: here.Deposits ? of(here.Deposits) : deposits$,
    }).pipe(
      map((groups) => {
        const { Accounts, Cards, Deposits } = groups;
        const list = listOf({ Accounts, Cards: Cards ?? [], Deposits: Deposits ?? [] });
        if (!Cards || !Deposits) {
          // A card is no source of its own: nobody misses it in a choice.
          list.missing = { names: Deposits ? '' : 'вклады', retry$: this._gather(groups) };
        }
        return list;
      }),
      shareReplay(1),
    );
    const early$ = forkJoin([Accounts, timer(PATIENCE)]).pipe(
      filter(([Accounts]) => Accounts.length > 0),
      map(([Accounts]) =>
        Object.assign(listOf({ ...here, Accounts }), {
          missing: { names: '', retry$: whole$, isComing: true },
        }),
      ),
    );
    // No race: without accounts, the early one would end it empty-handed.
    return merge(whole$, early$).pipe(take(1));
  }
}

function listOf(groups: Groups): ProductListModel {
  return Object.assign(new ProductListModel(), groups);
}

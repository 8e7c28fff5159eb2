import { inject, Injector, runInInjectionContext, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, debounceTime, defaultIfEmpty, defer, filter, first, map } from 'rxjs';
import { merge, Observable, of, repeat, retry, Subject, switchMap, takeUntil, tap } from 'rxjs';
import { throwError, throwIfEmpty, timer } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { onMoneyMoved } from '@bank/core/events/money-moved';
import { ORDERS_UNDER_WAY } from '@bank/core/events/orders-under-way';
import { ProductType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import {
  ProductRestrictionsModel,
  ProductRestrictionsRecord,
} from '@bank/core/products/product-restrictions-model';
import { FetchOnce, fetchOnce } from '@bank/core/reactive/fetch-once';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCallOptions, BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { approvedValue } from '@bank/core/requests/judge-order';
import { isUnanswered } from '@bank/core/requests/lost-answer';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';
import { AppLife } from '@bank/device/app-life';
import { PushMessages } from '@bank/device/push-messages';
import { OtpCodeService } from '@bank/operations/confirmation/otp-code.service';
import {
  BalanceAnswer,
  BalanceInfo,
  BalanceUnavailable,
  BalanceUnknown,
} from './model/balance-info';
import { KeyMarks, ListKeys, ShortcutsMarker, StoredReplies } from './stored-replies';

type BalanceReply = ActionReply<{ AccountBalanceInfo?: BalanceInfo }>;
type StoredBalance = BalanceReply | typeof BalanceUnavailable;
type Fetch<Reply> = (options?: BankCallOptions) => Observable<Reply>;

/** Balances that come within so many ms of each other reach the screen together; messages ask for them together. */
const TOGETHER = 1000;
/** The longest wait before a balance is asked for once more, in seconds. */
const LONGEST_PAUSE = 30;

interface RowWithAccount {
  ACCOUNTNO?: string;
  ACCOUNT?: Rows<{ ACCOUNTNO?: string }>;
}

/**
 * What the bank has told of the client's products in this session: the four lists, balances and
 * details. Each is asked for once, however many screens want it, and stays until it is removed:
 * by an order that changes it, by pull-to-refresh, or with the session. Whoever waits for an entry
 * while it is removed gets the answer to a new request.
 */
@Service()
export class ProductCache {
  static readonly CARDS_RESPONSE_KEY = ListKeys.cards;
  static readonly ACCOUNTS_RESPONSE_KEY = ListKeys.accounts;
  static readonly DEBITS_RESPONSE_KEY = ListKeys.deposits;
  static readonly CREDITS_RESPONSE_KEY = ListKeys.credits;
  static readonly CARDS_RESPONSE_EVENT = 'CARDS_RESPONSE_EVENT';
  static readonly ACCOUNTS_RESPONSE_EVENT = 'ACCOUNTS_RESPONSE_EVENT';
  static readonly DEBITS_RESPONSE_EVENT = 'DEBITS_RESPONSE_EVENT';
  static readonly CREDITS_RESPONSE_EVENT = 'CREDITS_RESPONSE_EVENT';
  static readonly ERROR_PRODUCT_BALANCE = BalanceUnavailable;
  static readonly SHORTCUTS_MODEL_INIT = ShortcutsMarker;

  private readonly _bank = inject(BankCalls);
  private readonly _stored = inject(StoredReplies);
  private readonly _injector = inject(Injector);
  private readonly _ordersUnderWay = inject(ORDERS_UNDER_WAY);
  private readonly _shared = new Map<string, FetchOnce<unknown>>();
  /** How each entry is asked for, as its latest reader said. */
  private readonly _fetches = new Map<string, Fetch<unknown>>();
  private readonly _reload = new Subject<void>();
  private readonly _renewed = new Subject<void>();
  private readonly _balancesCleared = new Subject<void>();
  private readonly _revision = signal(0);

  /** Rises when something kept has gone or was renewed: lists and figures follow it (`productLoad`, `figuresOf`). */
  readonly revision = this._revision.asReadonly();
  /** Money has moved or products have changed, for whoever must hear of it beneath another page, too. */
  readonly OnReloadStorage$ = this._reload.asObservable();
  /**
   * The client has come back to the application or got a message, and the bank has told her balances
   * anew. An order on its way is waited for: its form would say that too little is left for it. Whoever
   * began to listen meanwhile belongs to another page, and hears at once.
   */
  readonly balancesRenewed$ = defer(() => {
    const others = this._ordersUnderWay.value;
    const isOver$ = this._ordersUnderWay.pipe(
      first((count) => count <= others),
      takeUntil(this._balancesCleared),
    );
    return this._renewed.pipe(switchMap(() => isOver$));
  });

  constructor() {
    onSessionEnd(() => {
      this.clearProductInfo();
      this._fetches.clear();
    });
    onMoneyMoved(() => {
      this.clearBalances();
      this.clearDepositVolatiles();
      this.clearCredits();
      // A payment may have closed a loan or a deposit.
      this.clearCreditsResponse();
      this.clearDeposits();
      this.reloadStorage();
    });
    // At each showing the main page asks again for what has failed, and applications are not kept here.
    const events = inject(GlobalEventService);
    merge(events.onResetStorage(), events.listenEvent(GlobalEventType.RefreshCreditAndDeposit))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._change());
    // Money also comes and goes while the client is in another bank's application, or looks on: a
    // message tells of that.
    const { pause$, resume$ } = inject(AppLife);
    const codes = inject(OtpCodeService);
    const news$ = inject(PushMessages).message$.pipe(
      filter(({ message, additionalData }) => !additionalData.tap && !codes.isAwaited(message)),
      debounceTime(TOGETHER),
      // Without figures it renews nothing, and would only have a first account offered once more.
      filter(() => this._figures.length > 0),
      takeUntil(pause$),
      repeat({ delay: () => resume$ }),
    );
    // In her pocket the application asks nothing, which would prolong the session.
    const stop$ = merge(pause$, this._balancesCleared);
    merge(resume$, news$)
      .pipe(
        // Behind the PIN or before the sign-in there is nobody to ask for.
        filter(() => this._fetches.size > 0),
        switchMap(() => this._renewFigures().pipe(takeUntil(stop$))),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.reloadStorage();
        this._renewed.next();
      });
  }

  /**
   * The entry, from the bank when none is stored; `force` asks the bank in any case, but joins a
   * request that is under way. Until the entry is removed, every reader gets the same object.
   */
  read<Reply>(key: string, fetch: Fetch<Reply>, force = false): Observable<Reply> {
    return defer(() => {
      this._fetches.set(key, fetch);
      const shared = this._shared.get(key) ?? this._share(key);
      if (force) {
        this._stored.remove(key);
        shared.expire();
      }
      // An answer without a value is not worth keeping.
      return (shared.read() as Observable<Reply>).pipe(tap((reply) => reply ?? shared.expire()));
    });
  }

  /** Unless it is silent, the write is announced on the document. */
  setItem(key: string, value: unknown, silent = false): void {
    this._stored.set(key, value);
    this._shared.get(key)?.forget();
    if (!silent) announce(key, value);
  }

  getItem<Value>(key: string): Observable<Value | null> {
    return defer(() => of(this._stored.get<Value>(key)));
  }

  deleteItem(key: string): void {
    this._forget(key);
    this._change();
  }

  /** Never fails: a balance that can't be had comes as one of two texts. */
  getBalanceInfo(accountNumber: string, currency: string): Observable<BalanceAnswer> {
    const fetch: Fetch<StoredBalance> = (options) =>
      this.doGetBalanceInfo(accountNumber, currency, options).pipe(
        tap((reply) => {
          // Without amounts it is a failure, and so is not kept.
          if (answerOf(reply) === BalanceUnknown) throw HttpError.create(BalanceUnknown);
        }),
        throwIfEmpty(),
        catchError((error: unknown) =>
          error instanceof HttpError && error.ErrorCode === BalanceUnavailable
            ? of<StoredBalance>(BalanceUnavailable)
            : throwError(() => error),
        ),
      );
    return this.read(KeyMarks.balance + accountNumber, fetch).pipe(
      catchError(() => of(null)),
      map(answerOf),
    );
  }

  /** The request itself, past the stored balance. */
  doGetBalanceInfo(
    accountNumber: string,
    currency: string,
    options?: BankCallOptions,
  ): Observable<BalanceReply> {
    const fields = { accountNumber, currency, isResetSessionCache: 'true' };
    return this._bank.action(ApiModule.Accounts, ApiAction.GetBalanceInfo, fields, options);
  }

  /** The stored balance, without asking or waiting. */
  getBalance(accountNumber: string): BalanceAnswer {
    return answerOf(this._stored.get<StoredBalance>(KeyMarks.balance + accountNumber));
  }

  /** The rows without those whose balance the bank has said it can't give. */
  getFilteredProducts<Row extends RowWithAccount>(rows: readonly Row[], type: ProductType): Row[] {
    return rows.filter((row) => {
      const holder = type === ProductType.card ? rowsOf(row.ACCOUNT).at(0) : row;
      return !!holder && this.getBalance(holder.ACCOUNTNO ?? '') !== BalanceUnavailable;
    });
  }

  /** The sums reserved on an account; never kept. */
  getRestrictions(product: ProductModel): Observable<ProductRestrictionsModel> {
    return this._bank
      .callWithResult<ProductRestrictionsRecord>(
        'CB_GETACCOUNTRESTRICT',
        {
          ACCOUNTNO: product.Id,
          SERVICE: 'CB_GETACCOUNTRESTRICT',
          IDCLIENT: this._bank.CustomerId,
          LANG: 'RU',
        },
        { envelope: { dataType: undefined } },
      )
      .pipe(map((reply) => new ProductRestrictionsModel(approvedValue(reply))));
  }

  removeBalance(accountNumber: string): void {
    this.deleteItem(KeyMarks.balance + accountNumber);
  }

  removeCredit(contractId: string): void {
    this.deleteItem(KeyMarks.credit + contractId);
  }

  clearBalances(): void {
    this._balancesCleared.next();
    this._deleteMarked(KeyMarks.balance);
  }

  /** The details of all loans; their list stays. */
  clearCredits(): void {
    this._deleteMarked(KeyMarks.credit);
  }

  clearDepositVolatiles(): void {
    this._deleteMarked(KeyMarks.deposit);
  }

  clearCards(): void {
    this.deleteItem(ListKeys.cards);
  }

  clearAccounts(): void {
    this.deleteItem(ListKeys.accounts);
  }

  clearDeposits(): void {
    this.deleteItem(ListKeys.deposits);
  }

  clearCreditsResponse(): void {
    this.deleteItem(ListKeys.credits);
  }

  /** Forgets everything, answers still on their way included. Runs by itself when a session ends. */
  clearProductInfo(): void {
    this._balancesCleared.next();
    this._stored.clear();
    for (const shared of this._shared.values()) shared.drop();
  }

  hasCards(): boolean {
    return this._stored.get(ListKeys.cards) !== null;
  }

  reloadStorage(): void {
    this._change();
    this._reload.next();
  }

  private get _figures(): [string, Fetch<unknown>][] {
    const marks = [KeyMarks.balance, KeyMarks.credit];
    return [...this._fetches].filter(([key]) => marks.some((mark) => key.startsWith(mark)));
  }

  /**
   * Asks for every balance and every loan anew, and tells when some have come: a purchase changes both
   * figures of a credit card. A phone that wakes up has no connection yet: the client is asked nothing,
   * and the former figures stay until the bank answers.
   */
  private _renewFigures(): Observable<unknown> {
    return merge(...this._figures.map(([key, fetch]) => this._renew(key, fetch))).pipe(
      debounceTime(TOGETHER),
      // Without any, the products themselves may have failed to come: their screens ask again.
      defaultIfEmpty(null),
    );
  }

  private _renew(key: string, fetch: Fetch<unknown>): Observable<unknown> {
    return defer(() => fetch({ isOptional: true })).pipe(
      retry({
        delay: (error, tries) => {
          if (error instanceof HttpError && !isUnanswered(error)) throw error;
          return timer(Math.min(2 ** tries, LONGEST_PAUSE) * 1000);
        },
      }),
      catchError(() => of(null)),
      tap((reply) => {
        if (reply) this.setItem(key, reply);
        // A loan's pages need its details: the former ones stay when the bank refuses new ones.
        else if (!key.startsWith(KeyMarks.credit)) this._forget(key);
      }),
    );
  }

  private _share(key: string): FetchOnce<unknown> {
    const storedOrFetched = (): Observable<unknown> => {
      const stored = this._stored.get(key);
      const fetch = this._fetches.get(key);
      if (stored !== null || !fetch) return of(stored);
      return fetch().pipe(
        tap((reply) => {
          this._stored.set(key, reply);
          announce(key, reply);
        }),
      );
    };
    const shared = runInInjectionContext(this._injector, () => fetchOnce(storedOrFetched));
    this._shared.set(key, shared);
    return shared;
  }

  private _forget(key: string): void {
    this._stored.remove(key);
    this._shared.get(key)?.forget();
  }

  private _change(): void {
    this._revision.update((revision) => revision + 1);
  }

  private _deleteMarked(mark: string): void {
    for (const key of new Set([...this._stored.keys(), ...this._shared.keys()])) {
      if (key.includes(mark)) this.deleteItem(key);
    }
  }
}

function answerOf(stored: StoredBalance | null | undefined): BalanceAnswer {
  if (stored === BalanceUnavailable) return stored;
  const info = stored?.mcp?.Body?.ActionRs?.ActionResult?.AccountBalanceInfo;
  return info && !isNil(info.AvailableBalance ?? info.LedgerBalance) ? info : BalanceUnknown;
}

/** Lists have an event of their own, balances and deposits' details one named like their key, the rest none. */
function announce(key: string, detail: unknown): void {
  const isList = Object.values<string>(ListKeys).includes(key);
  if (!isList && !/^b_\d*$/.test(key) && !key.startsWith(KeyMarks.deposit)) return;
  document.dispatchEvent(new CustomEvent(isList ? `${key}_EVENT` : key, { detail }));
}

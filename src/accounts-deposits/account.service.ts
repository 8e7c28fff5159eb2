import { inject, Service } from '@angular/core';
import {
  catchError,
  EMPTY,
  forkJoin,
  map,
  Observable,
  of,
  Subject,
  take,
  tap,
  throwError,
} from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { BankAmount } from '@bank/core/money/bank-amount';
import { OnboardingPopupModel } from '@bank/core/onboarding/onboarding-popup-model';
import { readOnboarding } from '@bank/core/onboarding/read-onboarding';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { afterOrder } from '@bank/core/requests/after-order';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { ApiModule } from '@bank/core/requests/api-names';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ServiceValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { DataService } from '@bank/core/storage/data.service';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductCache } from '@bank/products/product-cache';
import { ProductRequestBase, WithoutDataType } from '@bank/products/product-request-base';
import { AccountStorage } from './account-storage';
import { AccountInfoModel } from './model/account-info-model';
import { AccountModel, AccountRecord, CodeTitles } from './model/account-model';
import { AccountRequisitesModel, AccountRequisitesRecord } from './model/account-requisites-model';
import {
  DepositPayout,
  DepositPayoutAccountModel,
  DepositPayoutAccountRecord,
} from './model/deposit-payout-account-model';

interface AccountListReply {
  ACCOUNTLIST?: Rows<AccountRecord>;
}

interface PayoutReply extends ServiceValue {
  DEPOSITSUM?: BankAmount;
  PRCSUM?: BankAmount;
  CLIENTFIELDS?: { ACCOUNTS?: Rows<DepositPayoutAccountRecord> };
}

type DictionaryEntries = Rows<{ '@Code': string; '@Title': string }>;

interface Dictionaries {
  globalDictionaries?: Partial<Record<string, Partial<Record<string, DictionaryEntries>>[]>>[][];
}

export interface LimitsC2B {
  MinAmount?: number;
  MaxAmount?: number;
}

/** The bank has no account to pay a deposit into. */
const NO_PAYOUT_ACCOUNT = '-20707';
const UNAVAILABLE = 'Сервис временно недоступен. Пожалуйста попробуйте позже или обратитесь в Банк';

/** The client's current accounts, one list a session. */
@Service()
export class AccountService extends ProductRequestBase {
  static readonly ACCOUNT_LIST_KEY = 'ACCOUNT_LIST_KEY';

  private readonly _cards = inject(CardService);
  private readonly _actions = inject(ProductAvailableActionsService);
  private readonly _data = inject(DataService);
  private readonly _resources = inject(AnonymousRequestService);
  private readonly _reply$ = this.cache.read(ProductCache.ACCOUNTS_RESPONSE_KEY, () =>
    this.doGetAccounts(),
  );

  AccountStorage = new AccountStorage(this._actions);
  /** For screens: an account was given a new name. */
  readonly changeAccountEvent = new Subject<void>();
  /** For screens: an attempt to open an account has ended, well or not. */
  readonly createAccountEvent = new Subject<void>();
  /** The list was read with `force`. */
  readonly accountRefreshed = new Subject<void>();

  constructor() {
    super();
    onSessionEnd(() => this.init());
  }

  /** Puts an empty store in place. */
  init(): void {
    this.AccountStorage = new AccountStorage(this._actions);
  }

  /** New models of the list kept for this session, each with its cards. `force` tells the listeners, it doesn't ask the bank. */
  getAccounts(force = false): Observable<AccountModel[]> {
    if (force) {
      this._data.dataChange(AccountService.ACCOUNT_LIST_KEY);
      this.accountRefreshed.next();
    }
    return forkJoin([this._reply$, this._cards.getCards()]).pipe(
      map(([reply, cards]) => {
        const accounts = AccountModel.prepareData(reply.ACCOUNTLIST);
        for (const account of accounts) account.linkCards(cards);
        this.AccountStorage.initAccount(accounts);
        return accounts;
      }),
      catchError((error: unknown) => throwError(() => HttpError.safeCast(error))),
    );
  }

  /** The same list for a screen that must show accounts also when the cards are late or fail. */
  getAccountsWithoutCards(): Observable<AccountModel[]> {
    return this._reply$.pipe(map((reply) => AccountModel.prepareData(reply.ACCOUNTLIST)));
  }

  /** The request itself. */
  doGetAccounts(): Observable<AccountListReply> {
    return this.callList<AccountListReply>('CB_GETCHECKINGACCOUNT');
  }

  getStorage(): Observable<AccountStorage> {
    return this.getAccounts().pipe(map(() => this.AccountStorage));
  }

  getAccountInfo(accountNumber: string): Observable<AccountInfoModel> {
    return this._reply$.pipe(
      map(({ ACCOUNTLIST }) => rowsOf(ACCOUNTLIST).find((row) => row.ACCOUNTNO === accountNumber)),
      map((row) => new AccountInfoModel(row)),
    );
  }

  accountTypeDictionaryRequest(): Observable<CodeTitles> {
    return this._dictionary('accountType', 'Type');
  }

  accountStatusDictionaryRequest(): Observable<CodeTitles> {
    return this._dictionary('accountStatus', 'Status');
  }

  /** The account with its details and the titles of types and statuses; fails when the client has no such account. */
  getAccountWithInfo(id: string): Observable<AccountModel> {
    return forkJoin([
      this.getAccountsWithoutCards(),
      this.accountTypeDictionaryRequest(),
      this.accountStatusDictionaryRequest(),
    ]).pipe(
      map(([accounts, types, statuses]) => {
        const account = accounts.find(({ Id }) => Id.toUpperCase() === id.toUpperCase());
        if (!account) throw HttpError.create('Счет не найден');
        this.AccountStorage.initAccount(accounts);
        const info = new AccountInfoModel({ ACCOUNTNO: account.Id });
        this.AccountStorage.initAccountInfo(info, account.Requisites, types, statuses);
        return account;
      }),
    );
  }

  setProductTitle(id: string, title: string): Observable<unknown> {
    const order = this.bank.order('CB_SETTITLE', {
      IDCLIENT: this.bank.CustomerId,
      LANG: CoreConstants.Localization,
      SERVICE: 'CB_SETTITLE',
      TOKENID: id,
      TOKENTYPE: 'acc',
      TOKENTITLE: title,
    });
    const shown = this.AccountStorage.StorageRaw.find((account) => account.Id === id);
    return afterOrder(order, () => this._forgetAccounts()).pipe(
      tap(() => shown && (shown.Title = title)),
    );
  }

  /** Opens a current account. However it ends, the bank may have done it: the next read asks for the list. */
  createAccount(): Observable<unknown> {
    const options = { ...WithoutDataType, payload: { token: undefined }, acceptsCodeOne: true };
    const order = this.bank.order('CB_GETCHECKINACCOUNTS', {}, options);
    const forget = (): void => this._forgetAccounts();
    order.pipe(take(1)).subscribe({ complete: forget, error: forget });
    return order;
  }

  /** What closing a deposit pays and where to, or the bank's words for why it can't be closed now. */
  getAccListForDeposit(
    depositAccountNumber: string,
  ): Observable<DepositPayout | { ErrorText?: string } | undefined> {
    return this.bank
      .call<PayoutReply | undefined>(
        'CB_ACCFORCLOSEDEPOSIT',
        { DEPOSITACC: depositAccountNumber },
        WithoutDataType,
      )
      .pipe(
        map((value) => (value?.ERRORCODE === 0 ? payoutOf(value) : undefined)),
        catchError((error: HttpError) =>
          error.ErrorCode === NO_PAYOUT_ACCOUNT || error.ErrorText === UNAVAILABLE
            ? of({ ErrorText: error.ErrorText })
            : throwError(() => error),
        ),
      );
  }

  createVirtualCard(
    description: string,
    expiryDate: Date,
    limitAmount: number | string,
    accountNumber: string,
  ): Observable<unknown> {
    const fields = {
      LANG: CoreConstants.Localization,
      IDCLIENT: this.bank.CustomerId,
      CARDDESC: description,
      EXPDATE: toIsoDateLocal(expiryDate),
      LIMITAMOUNT: limitAmount,
      ACCOUNT: accountNumber,
    };
    const order = this.bank.order<{ RESULT?: unknown } | undefined>(
      'CB_CREATEVIRTUALCARD',
      fields,
      WithoutDataType,
    );
    return afterOrder(order, () => {
      this._forgetAccounts();
      this.cache.clearCards();
    }).pipe(map((value) => value?.RESULT));
  }

  getAccountRequisites(accountNumber: string): Observable<AccountRequisitesModel> {
    return this.bank
      .call<AccountRequisitesRecord>(
        ...this.createUserRequestBody('CB_ACCOUNTREQUIS', { ACCOUNTNO: accountNumber }),
      )
      .pipe(map((record) => new AccountRequisitesModel(record)));
  }

  /** Never fails. */
  getOnboardingData(): Observable<OnboardingPopupModel[]> {
    return readOnboarding(this._resources);
  }

  /** The limits of a payment by QR code; ends without a value when they can't be read. */
  getLimitC2B(): Observable<LimitsC2B> {
    return this._resources.getLocked<LimitsC2B>(bankAddress('resources/Sbp/limitsC2B.json')).pipe(
      map(({ Data }) => Data),
      catchError(() => EMPTY),
    );
  }

  private _forgetAccounts(): void {
    this.AccountStorage.Initialized = false;
    this.cache.clearAccounts();
  }

  private _dictionary(name: string, list: string): Observable<CodeTitles> {
    return this.bank
      .resources<Dictionaries | undefined>(ApiModule.Accounts, {
        globalDictionaries: [`${name}List`],
      })
      .pipe(
        map((data) => {
          // An account without its type and status would pass for whole.
          if (!data?.globalDictionaries) throw HttpError.create(EmptyErrorText);
          return rowsOf(data.globalDictionaries[0]?.[0]?.[name]?.[0]?.[list]);
        }),
        map((entries) =>
          Object.fromEntries(entries.map((entry) => [entry['@Code'], entry['@Title']])),
        ),
      );
  }
}

function payoutOf({ DEPOSITSUM, PRCSUM, CLIENTFIELDS }: PayoutReply): DepositPayout {
  return {
    DepositSum: { Value: DEPOSITSUM?.VALUE, Currency: DEPOSITSUM?.CURRENCY },
    PrcSum: { Value: PRCSUM?.VALUE, Currency: PRCSUM?.CURRENCY },
    Accounts: DepositPayoutAccountModel.prepareData(CLIENTFIELDS?.ACCOUNTS),
  };
}

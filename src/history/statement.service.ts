import { inject, Service } from '@angular/core';
import { catchError, forkJoin, map, Observable, of, switchMap, tap } from 'rxjs';
import {
  AccountRequisitesModel,
  AccountRequisitesRecord,
} from '@bank/accounts-deposits/model/account-requisites-model';
import { endOfDay, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { formatIsoWithOffset } from '@bank/core/dates/iso-with-offset';
import { ProductModel } from '@bank/core/products/product-model';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { ApiAction, ApiModule, TokenType } from '@bank/core/requests/api-names';
import { approvedListing } from '@bank/core/requests/approved-listing';
import { bankAddress } from '@bank/core/requests/bank-address';
import { BankCallOptions, BankCalls, Fields, ReadReply } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { HttpError } from '@bank/core/requests/http-error';
import { approvedValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { AppOptions } from '@bank/core/settings/app-options';
import { isEmpty } from '@bank/core/utils/values';
import { MccModel, MccRecord } from './model/mcc-model';
import { StatementItemModel } from './model/statement-item-model';
import { isVendorServiceAccount } from './model/statement-kinds';
import {
  PlatformStatementRecord,
  StatementOperationModel,
} from './model/statement-operation-model';
import { isSet } from './model/statement-record';
import { StatementRequest } from './model/statement-request-model';
import { StatementPage, StatementRow } from './model/statement-row';
import { VendorPaymentRecord, VendorRecord } from './model/vendor-records';
import { StatementStorage } from './statement-storage';

type Request = StatementRequest | null | undefined;

interface StatementValue {
  OPERATIONS?: Rows<StatementRow>;
  HASNEXT?: boolean | number | string;
}

/** The operations of the client's products: the bank's own statement, page by page, and the platform's. */
@Service()
export class StatementService {
  private readonly _bank = inject(BankCalls);
  private readonly _resources = inject(AnonymousRequestService);
  private _storage = new StatementStorage();

  constructor() {
    onSessionEnd(() => this.init());
  }

  /** Puts an empty store in place. */
  init(): void {
    this._storage = new StatementStorage();
  }

  getStatementsStorage(): StatementStorage {
    return this._storage;
  }

  /**
   * One page of the bank's statement, the newest operation first. A next page begins before
   * `pageTime`, the `VALUEDATE` text of the last row so far. `searchType` is flags joined by "+".
   */
  getStatementsCB(
    request: Request,
    next = false,
    pageTime?: string,
    searchText?: string,
    searchType?: string,
    isOptional = false,
  ): Observable<StatementPage> {
    if (!request || isEmpty(request)) return of({ operations: [], hasNext: false });
    const fields = {
      ...question(request, formatIsoWithOffset, searchText, searchType),
      ...ofCard(request),
      ...this._client,
      ...(next && { PAGETIME: pageTime ?? '' }),
    };
    const payload = { tokenType: tokenTypeOf(request), infoType: undefined };
    return this._read<StatementValue>('CB_GETSTATEMENT', fields, { payload, isOptional }).pipe(
      map((value) => ({ operations: rowsOf(value.OPERATIONS), hasNext: isSet(value.HASNEXT) })),
    );
  }

  /** The turnover of the period. Here a card is named by its hash alone. */
  getExpensesCB(
    request: Request,
    searchText?: string,
    searchType?: string,
  ): Observable<{ SPENT?: number | string } | undefined> {
    if (!request || isEmpty(request)) return of(undefined);
    const fields = { ...question(request, localTime, searchText, searchType), ...this._client };
    return this._read('CB_GETTURNOVER', fields, { payload: { tokenType: tokenTypeOf(request) } });
  }

  /** The statement as a PDF file built by the bank. */
  getOperHistoryFileCB(
    request: Request,
    searchText?: string,
    searchType?: string,
  ): Observable<{ BASE64?: string } | undefined> {
    if (!request || isEmpty(request)) return of(undefined);
    const fields = {
      STATEMENTTYPE: 'full',
      ...question(request, localTime, searchText, searchType),
      ...ofCard(request),
      ...this._client,
    };
    const options = { payload: { tokenType: tokenTypeOf(request) }, isDocument: true };
    return this._bank
      .callWithResult<{ BASE64?: string }>('CB_GETOPERHISTORYFILE', fields, options)
      .pipe(map(approvedValue));
  }

  getBankRequisites(accountNumber: string): Observable<AccountRequisitesRecord | undefined> {
    const payload = { infoType: undefined };
    return this._bank.call('CB_ACCOUNTREQUIS', { ACCOUNTNO: accountNumber }, { payload });
  }

  /** The platform's record of a vendor, asked for once a session. */
  getVendor(vendorAccount: string): Observable<VendorRecord | undefined> {
    const storage = this._storage;
    const known = storage.getVendor(vendorAccount);
    if (known) return of(known);
    return this._bank
      .action<ReadReply<VendorRecord> | undefined>(ApiModule.Vendors, ApiAction.GetVendorData, {
        VendorAccount: vendorAccount,
      })
      .pipe(
        map((reply) => reply?.mcp?.Body?.ReadRs?.Properties),
        tap((vendor) => vendor && storage.setVendor(vendor)),
      );
  }

  /** A payment as the vendor-payments service keeps it, by its identifier there; fails when it knows none. */
  getDataVX(anywayId: string): Observable<VendorPaymentRecord> {
    return this._vendorPayment({ ANYWAY_ID: anywayId });
  }

  /** The same by its identifier in the platform's history. */
  getDataVX1(id: string): Observable<VendorPaymentRecord> {
    return this._vendorPayment({ Id: id });
  }

  /** The platform's statement of one product, the oldest operation first. */
  getStatements(request: Request): Observable<StatementOperationModel[]> {
    if (!request) return of([]);
    const [from, to] = boundsOf(request.DateRange ?? DateRange.getLastMonth());
    const data = {
      tokenType: tokenTypeOf(request),
      tokenId: request.AccountId,
      date: { from: formatIsoWithOffset(from), to: formatIsoWithOffset(endOfDay(to)) },
    };
    return this._platformStatement(data, request.Currency).pipe(
      map((list) =>
        list.sort((first, second) => Number(first.DocDate) - Number(second.DocDate) || 0),
      ),
    );
  }

  /** The platform's statement of the accounts that the settings name, kept under the request's account. */
  getMultipleStatements(request: Request): Observable<StatementOperationModel[]> {
    if (!request) return of([]);
    const storage = this._storage;
    const key = request.Default ? request.AccountId : undefined;
    const known = key && storage.getStatements(key);
    if (known) return of(known);
    storage.DateRange = request.DateRange ?? DateRange.getCurrentDay();
    const [from, to] = boundsOf(storage.DateRange).map(formatIsoWithOffset);
    const tokens = AppOptions.Instance.statementAccounts.map((id) => ({
      type: TokenType.Account,
      id,
    }));
    if (!tokens.length) return of([]);
    return this._platformStatement({ tokens, date: { from, to } }, request.Currency).pipe(
      tap((list) => key && list.length && storage.addStatements(key, list)),
    );
  }

  /** One operation of the platform's statement with the bank's requisites and its vendor in its details. */
  getStatementWithInfo(
    request: Request,
    id: string,
    accountNumber: string,
  ): Observable<StatementItemModel> {
    return this.getStatements(request).pipe(
      switchMap((operations) => {
        const operation = operations.find(({ Id }) => Id === id);
        if (!operation) throw HttpError.create(NOT_FOUND);
        const account = operation.VendorAccount;
        const hasVendor = account && !isVendorServiceAccount(account);
        return forkJoin([
          this.getBankRequisites(accountNumber),
          hasVendor ? this.getVendor(account) : of(undefined),
        ]).pipe(
          map(([requisites, vendor]) => {
            const item = new StatementItemModel(operation);
            item.StatementDetails?.setRequisitesTable(new AccountRequisitesModel(requisites));
            if (vendor) item.StatementDetails?.setVendorData(vendor);
            return item;
          }),
        );
      }),
    );
  }

  /** Asks for each product's default statement. `Inited` rises at once, and again when all have answered. */
  fillStatementStorage(products: readonly ProductModel[]): void {
    const { Inited } = this._storage;
    const asked = products.map(({ Id, GroupName, Currency }) =>
      this.getStatements({ AccountId: Id, TokenType: GroupName, Currency, Default: true }).pipe(
        catchError(() => of([])),
      ),
    );
    forkJoin(asked).subscribe(() => Inited.next(true));
    Inited.next(true);
  }

  /** The categories of merchants; none when they can't be read. */
  getMCCTitle(): Observable<MccModel[]> {
    return this._resources
      .get<{ mcc?: MccRecord[] } | null>(bankAddress('resources/MCC.json'))
      .pipe(
        map(({ Data }) => rowsOf(Data?.mcc).map((record) => new MccModel(record))),
        // They are but captions: the statement does not wait for them long.
        orElse([], 1000),
      );
  }

  /** These services want client and language after their own fields. */
  private get _client(): Fields {
    return { IDCLIENT: this._bank.CustomerId, LANG: CoreConstants.Localization };
  }

  /** A declined or an empty reply fails: it must not read as "no operations" or as the list's end. */
  private _read<Value>(
    service: string,
    fields: Fields,
    options: BankCallOptions,
  ): Observable<Value> {
    return this._bank.callWithResult<Value>(service, fields, options).pipe(map(approvedListing));
  }

  private _vendorPayment(data: Fields): Observable<VendorPaymentRecord> {
    interface Reply {
      data?: { response?: { Properties?: VendorPaymentRecord } };
    }
    return this._bank
      .action<Reply | undefined>(ApiModule.LyvStateSrv, ApiAction.GetTransactionDataVX, data)
      .pipe(
        map((reply) => {
          const record = reply?.data?.response?.Properties;
          if (!record) throw HttpError.create(NOT_FOUND);
          return record;
        }),
      );
  }

  private _platformStatement(
    data: Fields,
    currency?: string,
  ): Observable<StatementOperationModel[]> {
    type Reply = ListReply<Record<string, Rows<PlatformStatementRecord>>>;
    return this._bank.action<Reply>(ApiModule.Statements, ApiAction.GetStatement, data).pipe(
      map((reply) => rowsOf(Object.values(selectedLists(reply) ?? {})[0])),
      switchMap((records) => {
        if (!records[0]?.Pid) return of([]);
        const filled = records.filter(({ Properties }) => Properties);
        return this.getMCCTitle().pipe(
          map(
            (dictionary) => StatementOperationModel.prepareData(filled, currency, dictionary) ?? [],
          ),
        );
      }),
    );
  }
}

const NOT_FOUND = 'Операция не найдена';

const localTime = (date: Date): string => formatDate(date, 'YYYY-MM-DD HH:mm:ss');

function tokenTypeOf(request: StatementRequest): string {
  return request.TokenType || TokenType.Account;
}

/** An end that a period leaves open is that of the last month. */
function boundsOf({ From, To }: DateRange): [Date, Date] {
  return [From ?? DateRange.getLastMonth().From ?? new Date(), To ?? new Date()];
}

/** The fields that statement, turnover and file share: whole days, by the phone's clock. */
function question(
  request: StatementRequest,
  write: (date: Date) => string,
  searchText = '',
  searchType = '',
): Fields {
  const [from, to] = boundsOf(request.DateRange ?? DateRange.getLastMonth());
  return {
    ACCOUNTNO: request.AccountId,
    DATEFROM: write(startOfDay(from)),
    DATETILL: write(endOfDay(to)),
    SEARCHNAME: searchText,
    SEARCHTYPE: searchType,
  };
}

/** A card's operations are those of its account, narrowed by its hash. */
function ofCard({ TokenType: kind, AccountId, PrimaryAccountNumber }: StatementRequest): Fields {
  return kind === TokenType.Card
    ? { ACCOUNTNO: PrimaryAccountNumber, SEARCHHASHPAN: AccountId }
    : { SEARCHHASHPAN: '' };
}

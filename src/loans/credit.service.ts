import { inject, Service } from '@angular/core';
import {
  catchError,
  EMPTY,
  forkJoin,
  map,
  mergeMap,
  Observable,
  of,
  switchMap,
  throwError,
} from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { CardService } from '@bank/cards/card.service';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { BankCallOptions } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ServiceValue, succeeded } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductCache } from '@bank/products/product-cache';
import { ProductRequestBase, WithoutDataType } from '@bank/products/product-request-base';
import { KeyMarks } from '@bank/products/stored-replies';
import { CreditStorage } from './credit-storage';
import { CreditCaseDto, CreditCaseRecord } from './model/credit-case-dto';
import { CreditDetailModel } from './model/credit-detail-model';
import { CreditModel } from './model/credit-model';
import { CreditOfferModel, CreditOfferRecord } from './model/credit-offer-model';
import { CreditOperationRecord, CreditOperationRow } from './model/credit-operation-models';
import { CreditDetailRecord, CreditRecord } from './model/credit-records';
import {
  CreditScheduleItem,
  CreditScheduleRecord,
  markSchedule,
} from './model/credit-schedule-models';

interface CreditListReply extends ServiceValue {
  CONTRACTS?: Rows<CreditRecord>;
}

/** A list of applications. The bank reports an empty one as an error, known by its code or its text. */
interface CaseList {
  key: string;
  service: string;
  rows: 'CREDITCASELIST' | 'CONTRACTLIST';
  none: { code: string; text: string };
}

type CaseListReply = ServiceValue & Record<CaseList['rows'], Rows<CreditCaseRecord>>;

/** The lists of loans want the name of their format in capitals. */
const ListEnvelope: BankCallOptions = { payload: { dataType: 'JSON' } };

/** The client's loans and credit cards, one list a session. */
@Service()
export class CreditService extends ProductRequestBase {
  static readonly CREDIT_PROGRAM_LIST = 'CREDIT_PROGRAM_LIST';
  static readonly CREDIT_CASE_LIST = 'CREDIT_CASE_LIST';
  static readonly CREDIT_CONTRACT_LIST = 'CREDIT_CONTRACT_LIST';
  /** Kinds of an application's documents: the notice of the debt load, and the form. */
  static readonly PDN_DOC_ID = 'UVED_O_PDN';
  static readonly CREDIT_CASE_ANKETA_ID = 'CREDITCASE_ANKETA';

  private readonly _data = inject(DataService);
  private readonly _accounts = inject(AccountService);
  private readonly _cards = inject(CardService);
  private readonly _actions = inject(ProductAvailableActionsService);
  private readonly _reply$ = this.cache.read(ProductCache.CREDITS_RESPONSE_KEY, () =>
    this.doGetCreditsBase(),
  );

  CreditStorage = new CreditStorage(this._actions);
  /** Which markup of a programme's rate information is the one for a phone. */
  readonly htmlOptionName = 'innerHtmlM';

  constructor() {
    super();
    onSessionEnd(() => this.init());
  }

  /** Puts an empty store in place. */
  init(): void {
    this.CreditStorage = new CreditStorage(this._actions);
  }

  /** The list kept for this session; `force` builds its models anew, without asking the bank. */
  getCredits(force = false): Observable<CreditModel[]> {
    return this.getStorage(force).pipe(map((store) => store.StorageRaw));
  }

  /** The same list for a screen that shows no cards, and must not wait for them or fail with them. */
  getCreditsWithoutCards(): Observable<CreditModel[]> {
    return this._reply$.pipe(map(creditsOf));
  }

  getStorage(force = false): Observable<CreditStorage> {
    return this._reply$.pipe(
      switchMap((reply) => {
        const store = this.CreditStorage;
        const isCurrent = (): boolean => !force && store.isBuiltFrom(reply);
        if (isCurrent()) return of(store);
        return this._withCards(reply).pipe(
          map((credits) => {
            // Readers who waited together share the models of the first one.
            if (!isCurrent()) store.initCredits(credits, reply);
            return store;
          }),
        );
      }),
    );
  }

  /** Ends without a value when the client has no such loan. */
  getCreditById(id: string): Observable<CreditModel> {
    return this.getCredits().pipe(mergeMap((credits) => credits.filter(({ Id }) => Id === id)));
  }

  /** The request itself. */
  doGetCreditsBase(): Observable<CreditListReply> {
    return this.callList<CreditListReply>('CB_GETCREDITINFO_BASE', ListEnvelope);
  }

  /** All loans with their details, as the bank writes them; so is the next one. */
  doGetCredits(): Observable<CreditListReply | undefined> {
    return this.bank.call('CB_GETCREDITINFO', {}, ListEnvelope);
  }

  getSchoolCreditLuv(): Observable<CreditListReply | undefined> {
    return this.bank.call(...this.createUserRequestBody('CB_GETCREDITINFO'));
  }

  /** A loan's details fresh from the bank; they are kept for `getKeptCreditInfo`. */
  getCreditInfo(contractId: string): Observable<CreditDetailModel | undefined> {
    return this._details(contractId, true);
  }

  /** The details kept for this session; the bank is asked only when there are none. */
  getKeptCreditInfo(contractId: string): Observable<CreditDetailModel | undefined> {
    return this._details(contractId, false);
  }

  getCreditWithSchedule(contractNo: string): Observable<CreditScheduleItem[]> {
    type Reply = ServiceValue & { SCHEDULE?: Rows<CreditScheduleRecord> };
    return this.bank
      .call<Reply | undefined>(
        ...this.createUserRequestBody('CB_GETCREDITSCHEDULE', { CONTRACTNO: contractNo }),
      )
      .pipe(map((value) => (hasRows(value) ? CreditScheduleItem.prepareData(value.SCHEDULE) : [])));
  }

  getCreditOperation(
    contractNo: string,
    period?: DateRange | null,
  ): Observable<CreditOperationRecord[]> {
    type Reply = ServiceValue & { OPERATION?: Rows<CreditOperationRow> };
    const { From, To } = period ?? DateRange.getLastMonth();
    const fields = {
      CONTRACTNO: contractNo,
      BEGINDATE: toIsoDateLocal(From),
      ENDDATE: toIsoDateLocal(To),
    };
    return this.bank
      .call<Reply | undefined>(...this.createUserRequestBody('CB_GETCREDITOPERATIONHIST', fields))
      .pipe(
        map((value) => (hasRows(value) ? CreditOperationRecord.prepareData(value.OPERATION) : [])),
      );
  }

  /**
   * The loan with its operations, its account, and its schedule marked by what has been paid.
   * Ends without a value when the client has no such loan.
   */
  getCreditWithDetail(contractNo: string): Observable<CreditModel> {
    return this.getCredits().pipe(
      switchMap((credits) => {
        const credit = credits.find(
          ({ ContractNo }) => ContractNo?.toLowerCase() === contractNo.toLowerCase(),
        );
        if (!credit) return EMPTY;
        // With the last month alone, every earlier payment would look unpaid.
        const term =
          credit.CreateDate && new DateRange({ from: credit.CreateDate, to: new Date() });
        return forkJoin([
          this.getCreditWithSchedule(contractNo),
          this.getCreditOperation(contractNo, term),
          this._accounts.getAccounts(),
        ]).pipe(
          map(([schedule, operations, accounts]) => {
            markSchedule(schedule, operations);
            credit.setSchedule(schedule);
            credit.setOperation(operations);
            credit.setAccount(accounts.find(({ Number }) => Number === credit.Number));
            return credit;
          }),
        );
      }),
    );
  }

  getCreditOffers(): Observable<CreditOfferModel[] | undefined> {
    return this.bank
      .getPath<CreditOfferRecord[] | null>(EndpointConfig.GetCreditOffers)
      .pipe(map((records) => CreditOfferModel.prepareData(records)));
  }

  /** The client's applications for loans, kept for the session; `force` asks the bank. */
  getCreditCaseList(force = false): Observable<CreditCaseDto[] | undefined> {
    return this._cases(force, {
      key: CreditService.CREDIT_CASE_LIST,
      service: 'CB_GETCREDITCASELIST',
      rows: 'CREDITCASELIST',
      none: { code: '-20685', text: 'Ошибка. Кредитные заявки не найдены' },
    });
  }

  /** The same of the contracts that wait to be concluded. */
  getConcludeContractList(force = false): Observable<CreditCaseDto[] | undefined> {
    return this._cases(force, {
      key: CreditService.CREDIT_CONTRACT_LIST,
      service: 'CB_GETCONCLUDECONTRACTLIST',
      rows: 'CONTRACTLIST',
      none: { code: '-20686', text: 'Ошибка. Кредитные договора не найдены' },
    });
  }

  private _cases(
    force: boolean,
    { key, service, rows, none }: CaseList,
  ): Observable<CreditCaseDto[] | undefined> {
    if (force) this._data.dataChange(key);
    return this._data.runCached({ type: CacheType.Personal, key }, () =>
      this.callList<CaseListReply>(service, WithoutDataType).pipe(
        map((value) =>
          value.ERRORCODE === 0 ? CreditCaseDto.prepareData(value[rows]) : undefined,
        ),
        catchError((error: HttpError) =>
          error.ErrorCode === none.code || error.ErrorText === none.text
            ? of([])
            : throwError(() => error),
        ),
      ),
    );
  }

  private _withCards(reply: CreditListReply): Observable<CreditModel[]> {
    const credits = creditsOf(reply);
    if (!credits.length) return of(credits);
    return this._cards.getCards().pipe(
      map((cards) => {
        for (const credit of credits) {
          credit.LinkedCards = credit.LinkedCardsId?.map((id) =>
            cards.find((card) => card.Id === id),
          );
        }
        return credits;
      }),
    );
  }

  private _details(contractId: string, force: boolean): Observable<CreditDetailModel | undefined> {
    const key = KeyMarks.credit + contractId;
    const fetch = (options?: BankCallOptions): Observable<CreditDetailRecord | undefined> =>
      this.bank
        .call<CreditDetailRecord | undefined>(
          'CB_GETDETAILEDCREDITINFO',
          { CONTRACTID: contractId },
          { ...WithoutDataType, ...options },
        )
        .pipe(map((value) => (value?.ERRORCODE === undefined ? undefined : succeeded(value))));
    return this.cache
      .read(key, fetch, force)
      .pipe(map((record) => record && new CreditDetailModel(record)));
  }
}

/** By the code 1 the bank says that there are none. A reply that says nothing is a failure. */
function hasRows<Value extends ServiceValue>(value: Value | undefined): value is Value {
  if (value?.ERRORCODE === undefined) throw HttpError.create(EmptyErrorText);
  return value.ERRORCODE === 0;
}

function creditsOf(reply: CreditListReply): CreditModel[] {
  const contracts = reply.ERRORCODE === 0 ? rowsOf(reply.CONTRACTS).filter(({ ID }) => ID) : [];
  return CreditModel.prepareData(contracts);
}

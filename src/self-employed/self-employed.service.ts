import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, throwError } from 'rxjs';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { unlessDeclined } from '@bank/core/requests/judge-order';
import { yesByField, yesByStatus } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { isEmpty } from '@bank/core/utils/values';
import { SelfEmployedPaymentDocumentRecord } from './model/payment-document-model';
import {
  SelfEmployedAccrualsAndDebtsRecord,
  SelfEmployedActivity,
  SelfEmployedAutopayment,
  SelfEmployedCancelReceiptRequest,
  SelfEmployedIncomeDto,
  SelfEmployedIncomeForPeriodRecord,
  SelfEmployedIncomeRequest,
  SelfEmployedReceiptRecord,
  SelfEmployedReference,
  SelfEmployedRegion,
  SelfEmployedRegistrationDto,
  SelfEmployedRejectionReasons,
  SelfEmployedRestrictions,
} from './model/records';
import {
  SelfEmployedUserBankStatusModel,
  SelfEmployedUserBankStatusRecord,
} from './model/user-bank-status-model';

/** The tax service as a vendor of the bank's autopayments. */
const TAX_VENDOR = '24808';

const withoutInfoType = { payload: { infoType: undefined } };

/**
 * The way to the self-employed service, and to the bank's autopayment of the tax. It keeps nothing.
 * The service knows a client by identifier and taxpayer number alone: call it signed in only.
 */
@Service()
export class SelfEmployedService {
  private readonly _bank = inject(BankCalls);

  /** Null for a client whom the service does not know. `sync` has it ask the tax service first. */
  getuserbankStatus(sync = false): Observable<SelfEmployedUserBankStatusModel | null> {
    return this._read<SelfEmployedUserBankStatusRecord | null>('account/get-user-bank-status', {
      ...this._customer,
      sync,
    }).pipe(
      map((record) =>
        record && !isEmpty(record) ? new SelfEmployedUserBankStatusModel(record) : null,
      ),
    );
  }

  postRegistration(request: SelfEmployedRegistrationDto): Observable<null> {
    return this._order('account/post-registration', request).pipe(map(() => null));
  }

  /** Succeeds for a taxpayer whom the tax service knows as this bank's; the failure's `ErrorCodeText` tells the others apart. */
  getTaxpayerStatus(inn: string): Observable<unknown> {
    return this._read('account/get-taxpayer-status', { inn, ...this._customer });
  }

  getTaxpayerRestrictions(inn: string): Observable<SelfEmployedRestrictions | null> {
    return this._read('account/get-taxpayer-restrictions', { inn });
  }

  bindPartnerWithInn(inn: string): Observable<unknown> {
    return this._order('account/post-bind-partner-with-inn', { inn, ...this._customer });
  }

  /** Succeeds once the client has confirmed the bank in the tax service's own cabinet. */
  checkStatusbindPartnerWithInn(): Observable<unknown> {
    return this._read('account/post-bind-partner-with-inn-check-status', this._customer);
  }

  bindPartnerWithPhone(): Observable<unknown> {
    return this._order('account/post-bind-partner-with-phone', {});
  }

  postUnbindPartner(): Observable<unknown> {
    return this._order('account/post-unbind-partner', this._customer);
  }

  postUnRegistration(): Observable<unknown> {
    return this._order('account/post-unregistration', this._customer);
  }

  getGrantedPermissions(inn: string): Observable<unknown> {
    return this._read('account/get-granted-permissions', { inn });
  }

  /** The receipts of a period, the oldest first. */
  getIncome(request: SelfEmployedIncomeRequest): Observable<SelfEmployedReceiptRecord[]> {
    return this._read<SelfEmployedReceiptRecord[] | null>('income/get-income', request).pipe(
      map((list) =>
        (Array.isArray(list) ? list : [])
          .map(receiptOf)
          .sort((first, second) => compareTexts(second.operationTime, first.operationTime))
          .reverse(),
      ),
    );
  }

  /** The one order here that is done only when its reply brings the receipt. */
  postIncome(request: SelfEmployedIncomeDto): Observable<SelfEmployedReceiptRecord> {
    return this._bank
      .orderPath<SelfEmployedReceiptRecord>(addressOf('income/post-income'), request, {
        anonymous: true,
        test: yesByField('receiptId'),
      })
      .pipe(map(receiptOf));
  }

  /** The reply may come without the receipt. */
  postCancelReceipt(
    request: SelfEmployedCancelReceiptRequest,
  ): Observable<Partial<SelfEmployedReceiptRecord>> {
    return this._order<SelfEmployedReceiptRecord | null>(
      'income/post-cancel-receipt',
      request,
    ).pipe(map((reply) => (reply ? receiptOf(reply) : {})));
  }

  /** Null when the service has nothing to tell. */
  getAccrualsAndDebts(inn: string): Observable<SelfEmployedAccrualsAndDebtsRecord | null> {
    return this._read<SelfEmployedAccrualsAndDebtsRecord | null>(
      'income/get-accruals-and-debts-for-user',
      { inn },
    ).pipe(
      map((record) => {
        if (!record || isEmpty(record)) return null;
        return {
          inn: record.inn,
          taxChargeList: [...listed(record.taxChargeList)],
          krsbList: [...listed(record.krsbList)],
        };
      }),
    );
  }

  getPaymentDocuments(inn: string): Observable<SelfEmployedPaymentDocumentRecord[]> {
    interface Reply {
      paymentDocumentsList?: Rows<{ documentList?: Rows<SelfEmployedPaymentDocumentRecord> }>;
    }
    return this._read<Reply | null>('income/get-payment-documents', { innList: [inn] }).pipe(
      map((reply) => {
        if (!reply) throw HttpError.create(EmptyErrorText);
        const { paymentDocumentsList: lists } = reply;
        return lists ? listed(rowsOf(lists).at(0)?.documentList) : [];
      }),
    );
  }

  /** `taxPeriodId` is the month as YYYYMM. */
  getIncomeForPeriod(
    inn: string,
    taxPeriodId: string,
  ): Observable<SelfEmployedIncomeForPeriodRecord> {
    return this._read<SelfEmployedIncomeForPeriodRecord | null>('income/get-income-for-period', {
      inn,
      taxPeriodId,
    }).pipe(
      map((record) => {
        // No figures are not a month without income. They may come as texts.
        if (!record || Number.isNaN(Number.parseFloat(String(record.totalAmount)))) {
          throw HttpError.create(EmptyErrorText);
        }
        return record;
      }),
    );
  }

  /**
   * Tells which transaction of the bank pays a charge, or with `payDebt` a debt or a penalty; `id` is
   * the document's `sourceId`. The money has moved by then, so these are sent again like a read.
   */
  payTaxCharge(id: string, statementId: string): Observable<unknown> {
    return this._read('income/pay-tax-charge', { ...this._customer, id, statementId });
  }

  payDebt(id: string, statementId: string): Observable<unknown> {
    return this._read('income/pay-debt', { ...this._customer, id, statementId });
  }

  getIncomeReference(inn: string, requestYear: string): Observable<SelfEmployedReference> {
    return this._reference('income', inn, requestYear);
  }

  getRegistrationReference(inn: string, requestYear: string): Observable<SelfEmployedReference> {
    return this._reference('registration', inn, requestYear);
  }

  getActivitiesList(): Observable<SelfEmployedActivity[]> {
    return this._read<{ activities?: SelfEmployedActivity[] } | null>(
      'dictionary/get-activities-list',
      {},
    ).pipe(map((reply) => listed(reply?.activities).map(({ name, id }) => ({ name, id }))));
  }

  getRegionList(): Observable<SelfEmployedRegion[]> {
    return this._read<{ regions?: SelfEmployedRegion[] } | null>(
      'dictionary/get-region-list',
      {},
    ).pipe(map((reply) => listed(reply?.regions).map(({ name, oktmo }) => ({ name, oktmo }))));
  }

  getRejectionReasonsList(): Observable<SelfEmployedRejectionReasons | null> {
    return this._read('dictionary/get-rejection-reasons-list', {});
  }

  /**
   * None when the bank itself says so: by a reply without the list, or with an error code of its own.
   * Any other failure says nothing, and a client who took it for "none" would make a second one.
   */
  getClientAutopaymentList(): Observable<SelfEmployedAutopayment[]> {
    interface Value {
      AUTOPAYMENT?: Rows<{ ACCOUNTNO: string; ID: string | number }>;
    }
    return this._bank.callWithResult<Value>('CB_GETAUTOPAYMENTLIST', {}, withoutInfoType).pipe(
      map((result) => {
        if (!result) throw HttpError.create(EmptyErrorText);
        return rowsOf(unlessDeclined(result).Value?.AUTOPAYMENT).map(({ ACCOUNTNO, ID }) => ({
          accountNumber: String(ACCOUNTNO),
          id: ID,
        }));
      }),
      catchError((error: HttpError) => (isBanksOwn(error) ? of([]) : throwError(() => error))),
    );
  }

  createClientAutopayment(
    accountNumber: string,
  ): Observable<Partial<Pick<SelfEmployedAutopayment, 'id'>>> {
    const fields = {
      ACCOUNTNO: accountNumber,
      VENDOR: TAX_VENDOR,
      TYPE: 'INFO',
      STARTDATE: toIsoDateLocal(new Date()),
      AUTOPFIELDS: { REPEAT: true },
    };
    return this._bank
      .order<{ ID?: string | number } | undefined>('CB_CREATEAUTOPAYMENT', fields, withoutInfoType)
      .pipe(map((value) => ({ id: value?.ID })));
  }

  stopClientAutopayment(id: SelfEmployedAutopayment['id']): Observable<unknown> {
    return this._bank.order('CB_STOPAUTOPAYMENT', { ID: id }, withoutInfoType);
  }

  private get _customer(): { customerId: string } {
    return { customerId: this._bank.CustomerId };
  }

  private _reference(
    kind: 'income' | 'registration',
    inn: string,
    requestYear: string,
  ): Observable<SelfEmployedReference> {
    type Reply = Partial<Record<`${typeof kind}ReferencePdf`, SelfEmployedReference>>;
    const question = { inn, requestYear };
    return this._read<Reply | null>(`reference/get-${kind}-reference`, question, true).pipe(
      map((reply) => {
        const reference = reply?.[`${kind}ReferencePdf`];
        if (!reference?.data) throw HttpError.create(EmptyErrorText);
        return reference;
      }),
    );
  }

  private _read<Body>(path: string, body: object, isDocument = false): Observable<Body> {
    return this._bank.readPath<Body>(addressOf(path), body, { anonymous: true, isDocument });
  }

  private _order<Body>(path: string, body: object): Observable<Body> {
    return this._bank.orderPath<Body>(addressOf(path), body, {
      anonymous: true,
      test: yesByStatus,
    });
  }
}

function addressOf(path: string): string {
  return EndpointConfig.SelfEmployedEndpoint + path;
}

function receiptOf(record: SelfEmployedReceiptRecord): SelfEmployedReceiptRecord {
  const { link, statementId, totalAmount, receiptId, operationTime, cancelationTime } = record;
  const { services } = record;
  return {
    link,
    statementId,
    totalAmount,
    receiptId,
    operationTime,
    cancelationTime,
    ...(services && {
      services: services.map(({ name, amount, quantity }) => ({ name, amount, quantity })),
    }),
  };
}

/** A list that the service always sends; a reply without it is no reply. */
function listed<Item extends object>(list: Rows<Item>): Item[] {
  if (!list) throw HttpError.create(EmptyErrorText);
  return rowsOf(list);
}

/** By character codes: moments in one format sort as texts. */
function compareTexts(first = '', second = ''): number {
  return first === second ? 0 : first > second ? 1 : -1;
}

/** Told by a service of the bank inside a good reply. */
function isBanksOwn({ OriginError: origin }: HttpError): boolean {
  return typeof origin === 'object' && origin !== null && 'ERRORCODE' in origin;
}

/*
 * Asks the bank for loan programmes, rates, monthly payments, a preliminary schedule and
 * application form data, and turns each reply into a model for the screens. The calls don't depend
 * on one another's order: a method takes what it needs as arguments, mostly a `CreditWish` or a
 * programme's identifier. The programme list alone goes through `DataService`, under a key that
 * `CreditService` defines; the other methods keep nothing here. Replies are judged differently
 * from method to method: some turn a missing value into null, others raise an error.
 */
import { inject, Service } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { Fields } from '@bank/core/requests/bank-calls';
import { EmptyErrorText } from '@bank/core/requests/http-error';
import { approvedValue, refusal, ServiceValue, succeeded } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import {
  ProductRequestBase,
  WithoutDataType,
  WithoutInfoType,
} from '@bank/products/product-request-base';
import { CreditService } from './credit.service';
import {
  CreditAnketa,
  CreditAnketaRecord,
  CreditPrefill,
  parseCreditAnketa,
  toPrefill,
} from './model/credit-anketa';
import { CreditFileRecord } from './model/credit-case-results';
import {
  CreditProgramModel,
  CreditProgramRecord,
  toCreditProgram,
} from './model/credit-program-model';
import {
  CreditMonthlyPaymentInfo,
  CreditMonthlyPaymentRecord,
  CreditProductRateInfo,
  CreditProductRateRecord,
  CreditWish,
  Figure,
} from './model/credit-rate-models';

/** The loans that the bank offers, their terms, and the form to apply with. */
@Service()
export class CreditProgramService extends ProductRequestBase {
  private readonly _data = inject(DataService);

  /** Kept for the session, once the bank has named any. */
  getCreditProgramList(): Observable<CreditProgramModel[]> {
    type Reply = ServiceValue & { CREDITPROGRAM?: Rows<CreditProgramRecord> };
    // A reply with a code other than 0 becomes an empty list, not an error. Records that
    // `toCreditProgram` can't convert are dropped: three records with one unusable give two
    // models.
    const kept = { type: CacheType.Personal, key: CreditService.CREDIT_PROGRAM_LIST };
    return this._data
      .runCached(kept, () =>
        this.callList<Reply>('CB_GETDETAILCREDITPROGRAM_BUS', WithoutInfoType).pipe(
          map(({ ERRORCODE, CREDITPROGRAM }) =>
            ERRORCODE === 0
              ? rowsOf(CREDITPROGRAM).flatMap((one) => toCreditProgram(one) ?? [])
              : [],
          ),
        ),
      )
      .pipe(
        tap((programs) => {
          // This runs outside `runCached`, so it sees the final list, whether it is empty because
          // of the code or because no record could be used. Without the reset an empty answer
          // would stay as the kept one.
          if (!programs.length) this._data.dataChangeReset(CreditService.CREDIT_PROGRAM_LIST);
        }),
      );
  }

  /** The tariffs of one optional service. */
  getCreditProductServiceInfo(
    wish: CreditWish,
    service: { product: Figure; productId: Figure; chosenRate?: string },
  ): Observable<CreditProductRateInfo | null> {
    const fields = {
      CREDITPROGRAM: wish.program,
      CREDITSUM: wish.sum,
      CREDITDURATION: wish.duration,
      INITSUM: wish.initialSum,
      REFSUM: wish.refinancingSum,
      CREDITOBJSUM: wish.objectCost,
      PRODUCT: service.product,
      PRODUCTID: service.productId,
      CHOOSE_RATE: service.chosenRate,
    };
    // Callers must handle null, which stands for a reply without a value.
    return this.bank
      .call<CreditProductRateRecord | undefined>('CB_GETCREDITPRODUCTRATE', fields, WithoutInfoType)
      .pipe(map((value) => (value ? new CreditProductRateInfo(value) : null)));
  }

  /** `additional`: the values of the form's choices of rate. */
  getMonthlyPayment(
    wish: CreditWish,
    additional?: Fields,
  ): Observable<CreditMonthlyPaymentInfo | null> {
    // `additional` is spread last, so a key it shares with the wish wins: `{ CREDITSUM: '500' }`
    // there would replace `wish.sum`.
    const fields = {
      CREDITPROGRAM: wish.program,
      CREDITSUM: wish.sum,
      CREDITDURATION: wish.duration,
      REFSUM: wish.refinancingSum,
      INITSUM: wish.initialSum,
      CREDITOBJSUM: wish.objectCost,
      ...additional,
    };
    // The missing value is sorted out first; `approvedValue` takes a whole reply, hence the
    // wrapping in `{ Value }`.
    return this.bank
      .call<CreditMonthlyPaymentRecord | undefined>('CB_GETMONTHLYPAYMENT', fields, WithoutInfoType)
      .pipe(
        map((Value) => (Value ? new CreditMonthlyPaymentInfo(approvedValue({ Value })) : null)),
      );
  }

  /** The preliminary schedule as a PDF file. */
  doGetCreditSchedule(
    program: string | number,
    { sum, term, rate }: { sum: string; term: string; rate?: string },
  ): Observable<{ filename?: string; base64?: string }> {
    const fields = { CREDITPROGRAM: program, CREDITSUM: sum, CREDITTERM: term, CREDITRATE: rate };
    // `callWithResult` delivers the verdict together with the value, so the verdict is judged
    // below.
    return this.bank
      .callWithResult<CreditFileRecord & ServiceValue>('CB_GETCREDITPRESCHEDULE', fields, {
        ...WithoutInfoType,
        isDocument: true,
      })
      .pipe(
        map((result) => {
          const value = result?.Value;
          // A missing result fails this test too. The throw inside `map` reaches subscribers as an
          // error of the observable, and an empty message falls back to `EmptyErrorText`.
          if (result?.Result !== 'Approved') {
            throw refusal(result, value?.ERRORMESSAGE || EmptyErrorText, value?.ERRORCODE);
          }
          return { filename: value?.FILENAME, base64: value?.BASE64 };
        }),
      );
  }

  getCreditAnketa(program: string | number): Observable<CreditAnketa> {
    type Reply = ServiceValue & { CREDITANKETA?: CreditAnketaRecord; ADJUSTED_RATE?: unknown };
    // `succeeded` comes first, so the parser gets only a value that passed it. The adjusted rate
    // counts only as the text "1"; a number 1 would give false.
    return this.bank
      .call<Reply>('CB_GETCREDITANKETAADJ', { CREDITPROGRAM: program }, WithoutDataType)
      .pipe(
        map(succeeded),
        map((value) => parseCreditAnketa(value.CREDITANKETA, value.ADJUSTED_RATE === '1')),
      );
  }

  getCreditCaseClientInfo(): Observable<CreditPrefill> {
    // A missing value becomes an empty object, so `toPrefill` never receives undefined.
    return this.bank
      .call<object | undefined>('CB_CREDITCASEGETCLIENTINFO', {}, WithoutDataType)
      .pipe(map((value) => toPrefill(value ?? {})));
  }
}

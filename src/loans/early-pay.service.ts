import { Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { Fields } from '@bank/core/requests/bank-calls';
import { ServiceValue, succeeded } from '@bank/core/requests/judge-order';
import { yesBy } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { SentCode } from '@bank/operations/signing/signing';
import { ProductRequestBase } from '@bank/products/product-request-base';
import {
  CreditAnketa,
  CreditAnketaRecord,
  CreditPrefill,
  parseCreditAnketa,
  toPrefill,
} from './model/credit-anketa';
import { CreditCodeTarget } from './model/credit-case-sms-code-form-model';
import { CreditViewModel } from './model/credit-view-model';
import { EarlyPayDto } from './model/early-pay-form-model';

export interface EarlyPayMessages {
  messages: string[];
  canEarlyPay: boolean;
}

/** The notice that forbids an early repayment. */
const FORBIDDING = 3;

/** The calls of an early repayment. A loan is named by its `Id`, and comes with its details. */
@Service()
export class EarlyPayService extends ProductRequestBase {
  getEarlyPayMessages(creditNo: string): Observable<EarlyPayMessages> {
    interface Reply {
      MESSAGES?: Rows<{ NO?: unknown; TEXT?: string }>;
    }
    return this._read<Reply>('CB_EARLYPAYMESSAGE', { CREDITNO: creditNo }).pipe(
      map(({ MESSAGES }) => ({
        messages: rowsOf(MESSAGES).flatMap(({ TEXT }) => TEXT ?? []),
        canEarlyPay: rowsOf(MESSAGES).every(({ NO }) => NO !== FORBIDDING),
      })),
    );
  }

  getEarlyPayAnketa(program: string | undefined): Observable<CreditAnketa> {
    return this._read<{ CREDITANKETA?: CreditAnketaRecord }>('CB_GETEARLYPAYANKETA', {
      CREDITPROGRAM: program,
    }).pipe(map(({ CREDITANKETA }) => parseCreditAnketa(CREDITANKETA)));
  }

  getEarlyPayInfo(creditNo: string): Observable<CreditPrefill> {
    return this._read('CB_EARLYPAYINFO', { CREDITNO: creditNo }).pipe(map(toPrefill));
  }

  /** The schedule that the repayment would give, as a file of the core system with its title. */
  getEarlyPaySchedule(
    credit: CreditViewModel,
    payment: EarlyPayDto,
  ): Observable<{ DESCR?: string; FILEUUID?: string }> {
    return this._read('CB_EARLYPAYGRAPH', paymentFields(credit, payment));
  }

  checkAvailableEarlyPaySign(
    credit: CreditViewModel,
    payment: EarlyPayDto,
  ): Observable<{ PHONE?: string }> {
    return this._read('CB_EARLYPAYCHECKAVAILABLESIGN', paymentFields(credit, payment));
  }

  /** The only service that takes `TRYING` as a number. */
  sendEarlyPaySMS({ caseId, phone }: CreditCodeTarget, trying: number): Observable<SentCode> {
    return this._order('CB_EARLYPAYSENDSMS', { CREDITNO: caseId, PHONE: phone, TRYING: trying });
  }

  checkEarlyPaySMS(
    { caseId, phone }: CreditCodeTarget,
    code: string,
    trying: number,
  ): Observable<ServiceValue> {
    const fields = { CREDITNO: caseId, PHONE: phone, TRYING: String(trying), CODE: code };
    return this._order('CB_EARLYPAYCHECKSMSCODE', fields);
  }

  /** Needs an accepted code. */
  earlyPay(credit: CreditViewModel, payment: EarlyPayDto): Observable<ServiceValue> {
    return this._order('CB_EARLYPAYMENT', paymentFields(credit, payment));
  }

  private _read<Value extends object>(service: string, fields: Fields): Observable<Value> {
    return this.bank
      .call<Value & ServiceValue>(...this.createUserRequestBody(service, fields))
      .pipe(map(succeeded));
  }

  private _order<Value>(service: string, own: Fields): Observable<Value> {
    const [, fields, envelope] = this.createUserRequestBody(service, own);
    return this.bank.order<Value>(service, fields, { ...envelope, test: yesBy('ERRORCODE', 0) });
  }
}

function paymentFields({ Model, CreditDetailedInfo }: CreditViewModel, payment: EarlyPayDto) {
  return { CREDITNO: Model.Id, CREDITTYPE: CreditDetailedInfo?.EarlyPay?.TYPE, ...payment };
}

import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { refusal, ServiceValue, succeeded } from '@bank/core/requests/judge-order';
import { yesBy } from '@bank/core/requests/order-tests';
import { Rows } from '@bank/core/requests/reply-rows';
import {
  CreditAnketa,
  CreditAnketaRecord,
  CreditPrefill,
  parseCreditAnketa,
  toPrefill,
} from './model/credit-anketa';
import { CreditDocumentRecord } from './model/credit-document-model';

export interface Borrower {
  name?: string;
  surname?: string;
  middleName?: string;
}

interface StatementReply {
  DOCUMENTS?: Rows<CreditDocumentRecord>;
}

interface SentReply extends ServiceValue {
  RESULT?: unknown;
}

/** The calls of an application to change a loan's terms. */
@Service()
export class RestructuringService {
  private readonly _bank = inject(BankCalls);

  getRestructuringAnketa(program: string): Observable<CreditAnketa> {
    type Reply = ServiceValue & { CREDITANKETA?: CreditAnketaRecord };
    return this._bank
      .call<Reply>('CB_GETRESTRUCTINGANKETA', { CREDITPROGRAM: program })
      .pipe(map((value) => parseCreditAnketa(succeeded(value).CREDITANKETA)));
  }

  /** `creditNo`: the loan's `Id` in capitals. */
  getRestructuringClientInfo(creditNo: string): Observable<CreditPrefill> {
    return this._bank
      .call<ServiceValue>('CB_RESTRUCTINGCLIENTINFO', { CREDITNO: creditNo })
      .pipe(map((value) => toPrefill(succeeded(value))));
  }

  /** Has the statement drawn up: it is the first of the documents. The form's fields go first. */
  creditRestructuring(form: Fields): Observable<StatementReply> {
    const SERVICE = 'CB_CREDITRESTRUCTING';
    return this._bank.order<StatementReply>(
      SERVICE,
      { ...form, SERVICE, IDCLIENT: this._bank.CustomerId, LANG: CoreConstants.Localization },
      { test: yesBy('ERRORCODE', 0) },
    );
  }

  /** `fileIds`: the scans, then the statement. */
  sendRestructuringDocuments(
    { name, surname, middleName }: Borrower,
    contractNo: string | undefined,
    fileIds: readonly string[],
  ): Observable<ServiceValue> {
    const fields = {
      SURNAME: surname,
      NAME: name,
      MIDDLENAME: middleName,
      CREDITNO: contractNo,
      FILEUUID: Object.fromEntries(fileIds.map((id, place) => [`fileUuid${place}`, id])),
    };
    return this._bank.order<SentReply>('CB_SENDMAILRESTRUCTDOCS', fields, {
      test: (value?: SentReply) => {
        if (value?.ERRORCODE !== 0) return 'unknown';
        return value.RESULT === 1 ? 'done' : refusal(value);
      },
    });
  }
}

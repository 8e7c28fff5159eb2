/*
 * Reads the list of authorisations from the bank once and keeps it in the payment state store,
 * where later readers and both searches find it. A revocation asks for the notice, has a code sent
 * and then checks that code. A successful check takes the entry out of the kept list without
 * another request. Failures that leave the list in doubt drop it, so that the next reader loads it
 * again.
 */
import { inject, Service } from '@angular/core';
import { defer, map, Observable, of, tap } from 'rxjs';
import { approvedListing } from '@bank/core/requests/approved-listing';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { isEmpty } from '@bank/core/utils/values';
import { PaymentStateKey, PaymentStateStore } from '@bank/payments/engine/payment-state-store';
import { NonAcceptModel, NonAcceptRecord } from './model/non-accept-model';

export interface NonAcceptCodeReply {
  /** The number of this sending. */
  TRYING?: number;
  LifeTime?: number;
  ATTEMPTLEFT?: number;
}

type Code = number | string;

const withoutInfoType = { payload: { infoType: undefined } };

/** The client's standing debit authorisations, and their revocation by a code. */
@Service()
export class NonAcceptService {
  private readonly _bank = inject(BankCalls);
  private readonly _state = inject(PaymentStateStore);

  /**
   * The kept list is looked up on subscription, not on the call, so an observable that is
   * subscribed to later sees the state of that moment.
   */
  getNonAccepts(refresh = false): Observable<NonAcceptModel[]> {
    return defer(() => {
      // Should the refresh fail, the next reader must not take the old list for the current one.
      if (refresh) this._kept = undefined;
      return this._kept ? of(this._kept) : this._load();
    });
  }

  getNonAccept(recipientCode: Code): Observable<NonAcceptModel | undefined> {
    // Compared as text, since a code may be a number on one side and a string on the other: 17
    // matches "17".
    return this._find(({ RECIPIENT_CODE }) => String(RECIPIENT_CODE) === String(recipientCode));
  }

  getNonAcceptBySpecifiedId(id: string): Observable<NonAcceptModel | undefined> {
    return this._find(({ Id }) => Id === id);
  }

  /** The application to revoke, as a PDF file. */
  getNonAcceptCancellationNoticeFile(
    personalAccount: string,
    recipientCode: Code,
  ): Observable<{ BASE64?: string; FILENAME?: string } | undefined> {
    const fields = named(personalAccount, recipientCode);
    const options = { ...withoutInfoType, isDocument: true };
    return this._bank
      .call<{ BASE64?: string; FILENAME?: string } | undefined>(
        'CB_PRINTCANCELPAYERAPP',
        fields,
        options,
      )
      .pipe(tap({ error: this._doubtList }));
  }

  /**
   * The `TRYING` of the reply belongs with the code: `checkNonAcceptSms` sends both back. A
   * failure here leaves the kept list alone.
   */
  sendNonAcceptSms(
    personalAccount: string,
    recipientCode: Code,
  ): Observable<NonAcceptCodeReply | undefined> {
    const fields = named(personalAccount, recipientCode);
    return this._bank.order('CB_PAYERSENDSMS', fields, withoutInfoType);
  }

  /** An order. Only a value says that the authorisation has ended: an empty one, like the error "-20759", is a wrong code. */
  checkNonAcceptSms<Answer extends object>(
    personalAccount: string,
    recipientCode: Code,
    trying: number,
    code: string,
  ): Observable<Answer | undefined> {
    const fields = { ...named(personalAccount, recipientCode), CODE: code, TRYING: trying };
    return this._bank
      .order<Answer | undefined>('CB_PAYERCHECKSMSCODE', fields, withoutInfoType)
      .pipe(
        tap({
          next: (answer) => {
            if (isEmpty(answer)) return;
            // If no list is kept, undefined is written back and the next reader loads one.
            this._kept = this._kept?.filter((entry) => !entry.is(personalAccount, recipientCode));
          },
          error: this._doubtList,
        }),
      );
  }

  /** After a lost answer nobody knows what the list holds, nor after a refusal: another device may have ended one. */
  private readonly _doubtList = ({ OutcomeUnknown, ErrorCode }: HttpError): void => {
    // An error with neither mark keeps the list. This is an arrow field because `tap` gets it as a
    // bare callback and `this` would be lost.
    if (OutcomeUnknown || ErrorCode) this._kept = undefined;
  };

  /**
   * Undefined means that the list has to be loaded. An empty list is a known answer and is not
   * asked for again.
   */
  private get _kept(): NonAcceptModel[] | undefined {
    return this._state.peek(PaymentStateKey.nonAccepts);
  }

  private set _kept(list: NonAcceptModel[] | undefined) {
    this._state.put(PaymentStateKey.nonAccepts, list);
  }

  private _load(): Observable<NonAcceptModel[]> {
    return this._bank
      .callWithResult<{ PAYERS_LIST?: Rows<NonAcceptRecord> }>(
        'CB_GETPAYERLIST',
        {},
        withoutInfoType,
      )
      .pipe(
        map((result) => {
          // An approved reply without a value means that the client has no authorisations. It is
          // recognised before `approvedListing`, which gets all other results.
          const hasNone = result?.Result === 'Approved' && !result.Value;
          const records = hasNone ? [] : rowsOf(approvedListing(result).PAYERS_LIST);
          // The assignment keeps the list and delivers it in one step. A failure before it leaves
          // nothing kept.
          return (this._kept = records.map((record) => new NonAcceptModel(record)));
        }),
      );
  }

  private _find(isIt: (entry: NonAcceptModel) => boolean): Observable<NonAcceptModel | undefined> {
    return this.getNonAccepts().pipe(map((list) => list.find(isIt)));
  }
}

/**
 * The parameters' names become the names of the request's fields, so renaming one changes what the
 * bank receives.
 */
function named(PERSONALACCOUNT: string, RECIPIENTCODE: Code): Fields {
  return { PERSONALACCOUNT, RECIPIENTCODE };
}

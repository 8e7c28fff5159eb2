/*
 * Reads and deletes the client's security keys through the bank's authn calls. The list is asked
 * for with the customer id and session that `RequestService` holds at the moment of the call, and
 * a deletion with the key's own id and the same session. Deleting everything builds on those two
 * methods: it reads the list, sends the deletions in turn and folds their outcomes into one
 * boolean.
 */
import { inject, Service } from '@angular/core';
import { catchError, concatMap, map, mergeAll, Observable, of, shareReplay, toArray } from 'rxjs';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { yesByStatus } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { RequestService } from '@bank/core/requests/request.service';
import { ContentType } from '@bank/core/requests/request-types';

export interface SecurityKey {
  keyId: string;
}

const asForm = { contentType: ContentType.FormUrlEncoded };
/**
 * No slash is put between the base and "authn", so the base has to bring its own.
 */
const address = (call: string): string => `${EndpointConfig.BasePathWithoutJson}authn/api/${call}`;

/** The security keys that the bank holds for the client's sign-in. The application registers none. */
@Service()
export class WebAuthnService {
  private readonly _bank = inject(BankCalls);
  private readonly _requests = inject(RequestService);
  private readonly _untilSessionEnds = untilSessionEnds();

  getIdClient(): string {
    return this._requests.CustomerId;
  }

  getKeys(): Observable<SecurityKey[]> {
    const fields = { id: this.getIdClient(), session: this._requests.SessionId };
    return this._bank
      .readPath<{ userKeys?: Rows<SecurityKey> } | null>(address('authenticators'), fields, asForm)
      .pipe(map((reply) => rowsOf(reply?.userKeys)));
  }

  /**
   * Here `id` is the key's id, while in `getKeys` the same field carries the client's.
   */
  deleteKeys(keyId: string): Observable<unknown> {
    const fields = { id: keyId, session: this._requests.SessionId };
    return this._bank.orderPath(address('delete-key'), fields, { ...asForm, test: yesByStatus });
  }

  /**
   * Deletes the keys one after another, whether or not anybody listens; one failure does not stop
   * the rest. Tells whether all of them are gone.
   */
  deleteAllKeys(): Observable<boolean> {
    // The error is caught per key, inside `concatMap`, so the queue goes on: three keys with the
    // second one failing give [true, false, true], and the answer is false.
    const deleted = (key: SecurityKey): Observable<boolean> =>
      this.deleteKeys(key.keyId).pipe(
        map(() => true),
        catchError(() => of(false)),
      );
    // An empty list gives true, because `every` holds for no outcomes; a list that could not be
    // read gives false through the outer `catchError`.
    const outcome$ = this.getKeys().pipe(
      mergeAll(),
      concatMap(deleted),
      toArray(),
      map((outcomes) => outcomes.every(Boolean)),
      catchError(() => of(false)),
      this._untilSessionEnds(),
      shareReplay(1),
    );
    // This subscription starts the work. `shareReplay(1)` lets the caller join the same run and
    // get its result even when late; without it the caller's own subscription would send the
    // deletions a second time.
    outcome$.subscribe();
    return outcome$;
  }
}

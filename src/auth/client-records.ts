import { inject } from '@angular/core';
import { BehaviorSubject, defer, filter, finalize, map, Observable, Subject } from 'rxjs';
import { takeUntil, tap, throwError } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { KEPT_BASE_INFO } from './kept-base-info';
import { ClientBaseInfoReply, ClientBaseRecord, readClientBaseInfo } from './model/client-replies';
import { ClientReclameInfoReply, readClientReclameInfo } from './model/client-replies';
import { NoInformationText } from './model/sign-in-texts';

/** Some of the bank's services want no `infoType`. */
export const withoutInfoType = { payload: { infoType: undefined } };

/** The side of `UserService` that keeps the client's base data and contacts for the session. */
export abstract class ClientRecords {
  /** Null until the first reply, an empty record after the end of a session. */
  readonly clientBaseInfo$ = inject(KEPT_BASE_INFO);
  readonly userClientBaseLoad$ = new BehaviorSubject(false);
  /** Ends every stream of base data that was handed out. */
  readonly unsubClientBaseInfo$ = new Subject<void>();
  readonly clientReclameInfo$ = new BehaviorSubject<ClientReclameInfoReply | null>(null);

  readonly _clientBaseInfo$ = this.clientBaseInfo$.pipe(takeUntil(this.unsubClientBaseInfo$));
  readonly _clientReclameInfo$ = this.clientReclameInfo$.asObservable();
  readonly _loadClientBaseInfo$ = this.userClientBaseLoad$.asObservable();

  protected readonly bank = inject(BankCalls);
  protected readonly untilSessionEnds = untilSessionEnds();

  constructor() {
    onSessionEnd(() => {
      // Listeners leave first, or the emptying would make them ask again.
      this.unsubClientBaseInfo$.next();
      this.clientBaseInfo$.next({});
      this.clientReclameInfo$.next(null);
    });
  }

  get loadClientBaseInfo(): boolean {
    return this.userClientBaseLoad$.value;
  }

  /** Asks the bank every time; callers at the same moment share the request. */
  getClientBaseInfo(isOptional = false): Observable<ClientBaseInfoReply> {
    return this.asCustomer(() => {
      this.userClientBaseLoad$.next(true);
      return this.bank
        .call<ClientBaseRecord | undefined>(
          'CB_GETCLIENT_BASE',
          {},
          { ...withoutInfoType, isOptional },
        )
        .pipe(
          map((record) => {
            // With the code 1 the bank may still have named the client.
            if (record && (record.PHONENO || !record.ERRORCODE)) return readClientBaseInfo(record);
            throw HttpError.create(NoInformationText);
          }),
          tap((info) => this.clientBaseInfo$.next(info)),
          this.untilSessionEnds(),
          finalize(() => this.userClientBaseLoad$.next(false)),
        );
    });
  }

  /** Follows the kept base data, and has them fetched when there are none. */
  getClientBaseInfoChange(): Observable<Partial<ClientBaseInfoReply>> {
    return this._clientBaseInfo$.pipe(
      tap((info) => {
        if (!info || !Object.keys(info).length) this.fetchClientBaseInfoState();
      }),
      filter((info) => info !== null),
    );
  }

  getClientBaseInfoState(): Partial<ClientBaseInfoReply> | null {
    return this.clientBaseInfo$.value;
  }

  /** Renews the kept base data; after a failure they stay as they were. */
  fetchClientBaseInfoState(): void {
    this.getClientBaseInfo(true).subscribe({ error: () => log('The base data could not be read') });
  }

  refreshInfo(): Observable<void> {
    return this.getClientBaseInfo().pipe(map(() => undefined));
  }

  getClientReclameInfoCB(): Observable<ClientReclameInfoReply | undefined> {
    return this.bank
      .call<object | undefined>('CB_GETCLIENTRECLAMEINFO', {}, { isOptional: true })
      .pipe(
        map((record) => record && readClientReclameInfo(record)),
        tap((info) => this.clientReclameInfo$.next(info ?? null)),
        this.untilSessionEnds(),
      );
  }

  /** Sends nothing while the session names no client. */
  protected asCustomer<T>(request: () => Observable<T>): Observable<T> {
    return defer(() =>
      this.bank.CustomerId ? request() : throwError(() => HttpError.create(NoInformationText)),
    );
  }
}

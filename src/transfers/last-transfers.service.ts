import { inject, Service } from '@angular/core';
import { BehaviorSubject, catchError, forkJoin, map, Observable, of, Subject } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import {
  LastTransferContact,
  recentContact,
  SelectedContact,
  selfContact,
} from './model/last-transfer-contact';

/** The client's recent recipients: read once a session, and not again after a transfer. */
@Service()
export class LastTransfersService {
  /** The list holds nobody but the client. */
  readonly selfPhoneOnly$ = new BehaviorSubject(false);
  /** A tap on a recipient. Several pages may be listening: only the one on display acts. */
  readonly lastTransferContactSelected$ = new Subject<SelectedContact>();

  private readonly _user = inject(UserService);
  private readonly _list = fetchOnce(() => this._load());

  /** Nothing for a client without an alias and without transfers. Never fails. */
  readonly lastTransfers$ = this._list.read();

  constructor() {
    onSessionEnd(() => this.selfPhoneOnly$.next(false));
  }

  getLastTransfer(): Observable<LastTransferContact[] | undefined> {
    return this.lastTransfers$;
  }

  selectContact({ self, fio, phone, accountNumber }: SelectedContact): void {
    this.lastTransferContactSelected$.next({ self, fio, phone, accountNumber });
  }

  private _load(): Observable<LastTransferContact[] | undefined> {
    return forkJoin([
      this._user.getAliasList().pipe(catchError(() => of(undefined))),
      this._user.getLastTransfer().pipe(catchError(() => of({ operations: [] }))),
    ]).pipe(
      map(([alias, { operations }]) => {
        this.selfPhoneOnly$.next(!operations.length);
        const own = alias?.Pid?.Id;
        const list = [...(own ? [selfContact(own)] : []), ...operations.map(recentContact)];
        return list.length ? list : undefined;
      }),
    );
  }
}

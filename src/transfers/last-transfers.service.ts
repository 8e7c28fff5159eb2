import { inject, Service } from '@angular/core';
import { BehaviorSubject, forkJoin, map, Observable, repeat, Subject } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { orElse } from '@bank/core/reactive/or-else';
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

  private readonly _again$ = new Subject<void>();
  private _isIncomplete = false;

  /**
   * Nothing for a client without an alias and without transfers. Never fails: what could not be read
   * is left out, and asked for again by the next reader or `retry`, whose answer follows here.
   */
  readonly lastTransfers$ = this._list.read().pipe(
    map((list) => {
      if (this._isIncomplete) this._list.expire();
      return list;
    }),
    repeat({ delay: () => this._again$ }),
  );

  constructor() {
    onSessionEnd(() => {
      this._isIncomplete = false;
      this.selfPhoneOnly$.next(false);
    });
  }

  /** Does nothing while the list is complete. */
  retry(): void {
    if (this._isIncomplete) this._again$.next();
  }

  getLastTransfer(): Observable<LastTransferContact[] | undefined> {
    return this.lastTransfers$;
  }

  selectContact({ self, fio, phone, accountNumber }: SelectedContact): void {
    this.lastTransferContactSelected$.next({ self, fio, phone, accountNumber });
  }

  private _load(): Observable<LastTransferContact[] | undefined> {
    this._isIncomplete = false;
    const readOr = <Part>(nothing: Part, part$: Observable<Part>) =>
      part$.pipe(
        orElse(null),
        map((part) => {
          this._isIncomplete ||= part === null;
          return part ?? nothing;
        }),
      );
    return forkJoin([
      readOr(undefined, this._user.getAliasList()),
      readOr({ operations: [] }, this._user.getLastTransfer()),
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

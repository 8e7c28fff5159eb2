import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, forkJoin, map, Observable, of } from 'rxjs';
import { ClientBaseInfoReply, ClientReclameInfoReply } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { orElse } from '@bank/core/reactive/or-else';
import { Load } from '@bank/ui-kit/load/load';

type BaseInfo = Partial<ClientBaseInfoReply>;
type RecordName = 'base' | 'mail';

/** After the end of a session the kept base data are an empty record. */
const isKnown = <Kept extends object>(kept: Kept | null | undefined): kept is Kept =>
  !!kept && Object.keys(kept).length > 0;

/**
 * The records that `UserService` keeps about the client, for a page that shows them: it follows
 * every new one, and asks for those of its `needs` that are missing. What it only `wants` may stay
 * out.
 */
export class ShownClientRecords {
  private readonly _user = inject(UserService);

  readonly clientInfo: Signal<BaseInfo | undefined> = toSignal(
    this._user.clientBaseInfo$.pipe(filter(isKnown)),
  );
  readonly clientReclameInfo: Signal<ClientReclameInfoReply | undefined> = toSignal(
    this._user._clientReclameInfo$.pipe(filter(isKnown)),
  );
  readonly load: Load<unknown>;

  constructor(needs: readonly RecordName[] = ['base', 'mail'], wants: readonly RecordName[] = []) {
    this.load = new Load<unknown>(() =>
      forkJoin([
        ...needs.map((name) => this._read(name)),
        ...wants.map((name) => this._read(name).pipe(orElse(null))),
      ]),
    );
    this.load.load();
  }

  /** The passport has expired, and no new one has been handed in. */
  get expiredPassport(): boolean {
    const { exppassport, exppassportstatus } = this.clientInfo() ?? {};
    return exppassport === 1 && exppassportstatus === 0;
  }

  get needsEmail(): boolean {
    const record = this.clientReclameInfo();
    return !!record && !(record.email && record.emailStatus);
  }

  private _read(name: RecordName): Observable<unknown> {
    if (name === 'base') return this.clientInfo() ? of(true) : this._user.getClientBaseInfo();
    if (this.clientReclameInfo()) return of(true);
    return this._user.getClientReclameInfoCB().pipe(
      filter(Boolean),
      map(() => true),
    );
  }
}

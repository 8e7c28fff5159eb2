import { inject, Service, signal } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { catchError, defer, EMPTY, filter, map, Observable, of, takeUntil } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { EmptyErrorText } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';
import { HouseRecord, HouseReply, HouseService } from './house.service';
import { HouseEntry, houseEntry } from './model/house-entry';

/** The client's houses, kept for the session, and the one way into "Мой дом". */
@Service()
export class HouseListService {
  private readonly _houses = inject(HouseService);
  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _list = signal<readonly HouseEntry[] | null>(null);

  /** Null while the bank has yet to be asked. */
  readonly houseListInfo = this._list.asReadonly();

  constructor() {
    onSessionEnd(() => this.forget());
  }

  /** The kept list; the bank's when there is none. */
  read(): Observable<readonly HouseEntry[]> {
    return defer(() => {
      const kept = this._list();
      return kept ? of(kept) : this._houses.checkHouse().pipe(map((reply) => this._keep(reply)));
    });
  }

  /**
   * Asks the bank, and opens the list, or the adding of the first house. It tells a failure by itself,
   * and is called off when the client has gone elsewhere meanwhile.
   */
  enter(): Observable<void> {
    return this._houses.checkHouse().pipe(
      takeUntil(this._router.events.pipe(filter((event) => event instanceof NavigationStart))),
      map((reply) => {
        const page = this._keep(reply).length ? 'my-house' : 'add-new-house';
        if (reply.data) void this._router.navigateByUrl(`/cabinet/template/${page}`);
      }),
      catchError((error: unknown) => {
        this._modals.showError(error);
        return EMPTY;
      }),
    );
  }

  /** Puts what has been saved at the end. A list that was never read stays for the bank to tell. */
  add(saved: readonly HouseRecord[]): void {
    this._list.update((list) => list && [...list, ...saved.map(houseEntry)]);
  }

  rename(id: string, houseName: string): void {
    this._list.update(
      (list) => list && list.map((house) => (house.id === id ? { ...house, houseName } : house)),
    );
  }

  forget(): void {
    this._list.set(null);
  }

  private _keep(reply: HouseReply<HouseRecord[]>): readonly HouseEntry[] {
    const { code, info, data = code === '1' ? [] : undefined } = reply;
    if (!data || !['0', '1'].includes(String(code))) {
      throw refusal(reply, info || EmptyErrorText, code);
    }
    const list = data.map(houseEntry);
    this._list.set(list);
    return list;
  }
}

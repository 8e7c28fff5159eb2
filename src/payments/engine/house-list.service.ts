import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, EMPTY, map, Observable } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { afterOrder } from '@bank/core/requests/after-order';
import { EmptyErrorText } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { GuardOptions } from '@bank/operations/order-guard';
import { HouseRecord, HouseReply, HouseService } from './house.service';
import { FoundHouse, HouseEntry, houseEntry } from './model/house-entry';

/** How the guard of an order about houses stands: the history of operations knows nothing of it. */
export const HouseOrder: GuardOptions = {
  movesMoney: false,
  unknownAdvice: 'Проверьте список домов, прежде чем повторить.',
};

/** The client's houses, kept for the session, the orders that change them, and the one way into "Мой дом". */
@Service()
export class HouseListService {
  private readonly _houses = inject(HouseService);
  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _list = fetchOnce(() => this._houses.checkHouse(), houseListInfo);

  read(): Observable<HouseEntry[]> {
    return this._list.read();
  }

  /**
   * Asks the bank, and opens the list, or the adding of the first house. It tells a failure by itself,
   * and is called off when the client has gone elsewhere meanwhile.
   */
  enter(): Observable<void> {
    return this._list.renew().pipe(
      this._untilPageLeft(),
      map(({ length }) => {
        const page = length ? 'my-house' : 'add-new-house';
        void this._router.navigateByUrl(`/cabinet/template/${page}`);
      }),
      catchError((error: unknown) => {
        this._modals.showError(error);
        return EMPTY;
      }),
    );
  }

  /** Saves homes of one account. */
  save(houses: readonly FoundHouse[]): Observable<HouseReply<Rows<HouseRecord>>> {
    const records = houses.map(({ houseName, fio }) => ({ HouseName: houseName, FIO: fio }));
    return this._changing(this._houses.saveHouse(houses[0].els, records));
  }

  delete(id: string): Observable<HouseReply> {
    return this._changing(this._houses.deleteHouse(id));
  }

  rename(id: string, houseName: string): Observable<HouseReply> {
    return this._changing(this._houses.editHouseName(id, houseName));
  }

  private _changing<Reply>(order: Observable<Reply>): Observable<Reply> {
    return afterOrder(order, () => this._list.forget());
  }
}

function houseListInfo(reply: HouseReply<Rows<HouseRecord>>): HouseEntry[] {
  const { code, info, data } = reply;
  // It says that there are none, whatever comes beside it.
  if (String(code) === '1') return [];
  if (!data || String(code) !== '0') throw refusal(reply, info || EmptyErrorText, code);
  return rowsOf(data).map(houseEntry);
}

import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { OrderTest, refusal } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';

/** How every housing call answers. */
export interface HouseReply<Content = unknown> {
  /** "0" is a success. */
  code?: string;
  error?: string | boolean;
  /** The text of a failure. */
  info?: string;
  data?: Content;
}

export interface HouseRecord {
  HouseID?: string;
  HouseName: string;
  /** The united personal account. */
  ELS: string;
  FIO: string;
}

export interface FoundHouses {
  HouseList?: Rows<HouseRecord>;
  Header?: string;
  MessageText?: string;
  WebMessageText?: string;
  textButton?: string;
}

/** One part of the bank's answer to readings: "Success", "NotSuccess" or "BannerPay". */
export interface ReadingResultItem {
  Type?: string;
  TextHead?: string;
  Text?: string;
  Picture?: string;
  NameHyperButton?: string;
}

export interface ReadingItem {
  account?: string;
  id?: string;
  val: number;
  action?: string;
}

export type ReadingReply = HouseReply<{ InterfaceSuccess?: Rows<ReadingResultItem> }>;

/** `error` decides, not the code, which may be missing. An empty reply names no outcome. */
const isDone: OrderTest<HouseReply> = (reply) => {
  const { code, error, info, data } = reply;
  if (error) return refusal(reply, info, code);
  return isNil(code ?? error ?? info ?? data) ? 'unknown' : 'done';
};

/** Only the saved houses say that they are saved. */
const isSaved: OrderTest<HouseReply<Rows<HouseRecord>>> = (reply) => {
  const verdict = isDone(reply);
  return verdict === 'done' && !rowsOf(reply.data).length ? 'unknown' : verdict;
};

/** Judged by its items. When the bank has refused any reading, the reply travels in the error. */
const areTaken: OrderTest<ReadingReply> = (reply) => {
  const items = rowsOf(reply.data?.InterfaceSuccess);
  const refused = items.find(({ Type }) => Type === 'NotSuccess');
  if (refused) return refusal(reply, refused.Text || refused.TextHead, reply.code);
  if (items.some(({ Type }) => Type === 'Success')) return 'done';
  return reply.error ? refusal(reply, reply.info, reply.code) : 'unknown';
};

/** The calls of "Мой дом". A read delivers its reply with `code` and `error`; an order delivers only a yes. */
@Service()
export class HouseService {
  private readonly _bank = inject(BankCalls);

  /** `code` "1": the client has no house. */
  checkHouse(): Observable<HouseReply<Rows<HouseRecord>>> {
    return this._read(ApiAction.LyvCheckHouse);
  }

  /** `error` "1": several recipients to choose from; "-1": the house is saved already; "-2": there is none. */
  checkELS(ELS: string, skipExisting = false): Observable<HouseReply<FoundHouses>> {
    return this._read(ApiAction.LyvCheckELS, { ELS, skipCheckExisting: skipExisting || undefined });
  }

  /** The meters of an account with one service. */
  checkLS<Counters>(account: string): Observable<HouseReply<Counters>> {
    return this._read(ApiAction.LyvLS, { EXTERNAL: account });
  }

  /** The house's profile: meters, picture and actions. */
  checkCounter<Profile>(HouseID: string): Observable<HouseReply<Profile>> {
    return this._read(ApiAction.LyvCheckCounter, { HouseID });
  }

  saveHouse(
    ELS: string,
    houses: readonly Pick<HouseRecord, 'HouseName' | 'FIO'>[],
  ): Observable<HouseReply<Rows<HouseRecord>>> {
    const HouseList = houses.map(({ HouseName, FIO }) => ({ HouseName, FIO }));
    return this._order(ApiAction.LyvSaveHouse, this._own({ ELS, HouseList }), isSaved);
  }

  deleteHouse(HouseID: string): Observable<HouseReply> {
    return this._order(ApiAction.LyvDeleteHouse, this._own({ HouseID }));
  }

  editHouseName(HouseID: string, HouseName: string): Observable<HouseReply<Partial<HouseRecord>>> {
    return this._order(ApiAction.LyvEditHouseName, this._own({ HouseID, HouseName }));
  }

  sendReading(counter: readonly ReadingItem[]): Observable<ReadingReply> {
    return this._order(ApiAction.LyvSendReading, { counter }, areTaken);
  }

  private _own(fields?: Fields): Fields {
    return { ClientID: this._bank.CustomerId, ...fields };
  }

  private _read<Content>(action: ApiAction, fields?: Fields): Observable<HouseReply<Content>> {
    return this._bank
      .action<HouseReply<Content> | undefined>(ApiModule.LyvMyHome, action, this._own(fields))
      .pipe(
        map((reply) => {
          if (!reply) throw HttpError.create(EmptyErrorText);
          return reply;
        }),
      );
  }

  private _order<Content>(
    action: ApiAction,
    data: Fields,
    test: OrderTest<HouseReply<Content>> = isDone,
  ): Observable<HouseReply<Content>> {
    return this._bank.orderAction(ApiModule.LyvMyHome, action, data, { test });
  }
}

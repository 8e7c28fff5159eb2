import { ErrorHandler, inject, Service } from '@angular/core';
import { catchError, map, Observable, of, switchMap, tap } from 'rxjs';
import { CardCategoryType } from '@bank/core/products/product-enums';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { afterOrder } from '@bank/core/requests/after-order';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { bankAddress } from '@bank/core/requests/bank-address';
import { ActionReply } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import type { FormModel } from '@bank/forms/model/form-model';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductCache } from '@bank/products/product-cache';
import { ProductRequestBase, WithoutDataType } from '@bank/products/product-request-base';
import { CardStorage } from './card-storage';
import { CardInfoModel } from './model/card-info-model';
import { CardModel } from './model/card-model';
import {
  CardReleaseTimeModel,
  CardReleaseTimeRecord,
  CardTypeItemModel,
  CardTypeRecord,
} from './model/card-order-models';
import { CardRecord } from './model/card-records';

interface CardListReply {
  CARDS?: Rows<CardRecord>;
}

/** The client's cards, one list a session. */
@Service()
export class CardService extends ProductRequestBase {
  static readonly VIRTUAL_CARD_CVV = 'VIRTUAL_CARD_CVV';
  static readonly LOCK_CARD_REASON_LIST = 'LOCK_CARD_REASON_LIST';
  static readonly CARD_STATUS_DICTIONARY = 'CARD_STATUS_DICTIONARY';

  private readonly _actions = inject(ProductAvailableActionsService);
  private readonly _data = inject(DataService);
  private readonly _resources = inject(AnonymousRequestService);
  private readonly _errors = inject(ErrorHandler);
  private readonly _reply$ = this.cache.read(ProductCache.CARDS_RESPONSE_KEY, () =>
    this.doGetCards(),
  );

  CardStorage = new CardStorage(this._actions);
  /** The filled form of a school card, with the child's documents, between two steps of its order. */
  schoolCardModel?: FormModel;

  constructor() {
    super();
    onSessionEnd(() => {
      this.init();
      this.schoolCardModel = undefined;
    });
  }

  /** Puts an empty store in place. */
  init(): void {
    this.CardStorage = new CardStorage(this._actions);
  }

  /** The list kept for this session; `force` builds its models anew, without asking the bank. */
  getCards(force = false): Observable<CardModel[]> {
    return this.getStorage(force).pipe(map((store) => store.FilteredStorageRaw));
  }

  getStorage(force = false): Observable<CardStorage> {
    return this._reply$.pipe(
      map((reply) => {
        const store = this.CardStorage;
        if (force || !store.isBuiltFrom(reply)) {
          store.initCards(CardModel.prepareData(reply.CARDS), reply);
        }
        return store;
      }),
    );
  }

  /** The request itself. A card without an account goes no further than here. */
  doGetCards(): Observable<CardListReply> {
    return this.callList<CardListReply>('CB_GETCLIENTCARDLIST_V2').pipe(
      map((reply) => ({
        ...reply,
        CARDS: rowsOf(reply.CARDS).filter((card) => rowsOf(card.ACCOUNT).length > 0),
      })),
    );
  }

  /** The card with its `CardInfo`; nothing when the client has no such card. */
  getCardWithInfo(id: string): Observable<CardModel | undefined> {
    return this.getStorage().pipe(
      switchMap((store) =>
        this.getCardInfo(id, store.find(id)).pipe(map((info) => store.find(info.PAN))),
      ),
    );
  }

  /** The details come from the list. The platform is only told which card the session works with. */
  getCardInfo(pan: string, card?: CardModel): Observable<CardInfoModel> {
    const wanted = pan.toUpperCase();
    if (card && !card.Ordered) {
      this.bank.action(ApiModule.Cards, ApiAction.GetInfo, { pan: wanted }).subscribe({
        error: (error: unknown) => {
          if (card.Type !== CardCategoryType.school) this._errors.handleError(error);
        },
      });
    }
    return this._reply$.pipe(
      map(({ CARDS }) => {
        // A card that is still being made may have no number yet.
        const record = rowsOf(CARDS).find(({ HASH_PAN }) => HASH_PAN?.toUpperCase() === wanted);
        const info = new CardInfoModel(record, card);
        this.CardStorage.initCardInfo(info);
        return info;
      }),
    );
  }

  setProductTitle(id: string, title: string): Observable<unknown> {
    const order = this.bank.order('CB_SETTITLE', {
      TOKENID: id,
      TOKENTYPE: 'card',
      TOKENTITLE: title,
    });
    const store = this.CardStorage;
    const shown = store.Initialized ? store.find(id) : undefined;
    return afterOrder(order, () => this.forgetCards()).pipe(
      tap(() => {
        if (!shown) return;
        shown.Title = title;
        store.filterCards();
      }),
    );
  }

  /** Kept in memory for the session, under the key of its own card. */
  getVirtualCardCvv(pan: string, expDate: string): Observable<string | undefined> {
    type Reply = ActionReply<{ VirtualCardParams?: { CVV2?: string } } | undefined>;
    const key = `${CardService.VIRTUAL_CARD_CVV} ${pan} ${expDate}`;
    return this._data.runCached({ type: CacheType.Public, key }, () =>
      this.bank
        .action<Reply>(ApiModule.Cards, ApiAction.CalculateVirtualCardCvv2, { pan, expDate })
        .pipe(map((reply) => reply.mcp.Body.ActionRs.ActionResult?.VirtualCardParams?.CVV2)),
    );
  }

  /**
   * Has the platform build its own list of the session's cards anew, as after a card was ordered. A
   * refusal is told to nobody: it would read as that of the order.
   */
  updateCards(): void {
    this.bank
      .action(ApiModule.Cards, ApiAction.GetList, { isResetSessionCache: 'true' }, WithoutDataType)
      .subscribe({ error: () => undefined });
  }

  /** Never fails; neither does the next one. */
  getCardTypes(): Observable<CardTypeItemModel[] | undefined> {
    return this._orderResource('CardType.json', (file: { cardtype?: CardTypeRecord[] }) =>
      CardTypeItemModel.prepareData(file.cardtype),
    );
  }

  getCardReleaseTime(): Observable<CardReleaseTimeModel[] | undefined> {
    return this._orderResource(
      'ReleaseTime.json',
      (file: { ReleaseTime?: CardReleaseTimeRecord[] }) =>
        CardReleaseTimeModel.prepareData(file.ReleaseTime),
    );
  }

  /** The bank's file of card statuses, unread. */
  getCardDictionary(): Observable<unknown> {
    const key = { type: CacheType.Personal, key: CardService.CARD_STATUS_DICTIONARY };
    return this._data.runCached(key, () =>
      this.bank.getPath(EndpointConfig.GetCreditStatusDictionary).pipe(map((file) => file ?? null)),
    );
  }

  /** For an order that has changed a card: the next reader asks the bank. */
  forgetCards(): void {
    this.CardStorage.Initialized = false;
    this.cache.clearCards();
  }

  private _orderResource<File, Item>(
    name: string,
    build: (file: File) => Item[] | undefined,
  ): Observable<Item[] | undefined> {
    return this._resources.getLocked<File>(bankAddress(`resources/NewProduct/${name}`)).pipe(
      map(({ Data }) => build(Data)),
      catchError(() => of([])),
    );
  }
}

import { inject, Service } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { onMoneyMoved } from '@bank/core/events/money-moved';
import { afterOrder } from '@bank/core/requests/after-order';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { yesByAnswer } from '@bank/core/requests/order-tests';
import { Rows } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { CardService } from './card.service';
import {
  CardLimitChange,
  CardLimitListModel,
  CardLimitRecord,
  CardLimitSaveModel,
  LimitTokenType,
} from './model/card-limit-models';

type LimitsReply = ListReply<{ Limit?: Rows<CardLimitRecord> }>;

/** The spending limits of cards, kept in the card store. */
@Service()
export class CardLimitService {
  private readonly _bank = inject(BankCalls);
  private readonly _cards = inject(CardService);

  constructor() {
    // A limit tells how much of it is spent.
    onMoneyMoved(() => this._cards.CardStorage.dropCardLimit());
  }

  /** A kept list comes at once, and its stream does not end. */
  getListLimit(
    id: string,
    tokenType: LimitTokenType,
    force = false,
  ): Observable<CardLimitListModel> {
    const store = this._cards.CardStorage;
    const kept = force ? undefined : store.getCardLimit().find(({ Id }) => Id === id);
    if (kept) return store.initCardLimit(kept).asObservable();
    return this._bank
      .action<LimitsReply>(ApiModule.Limits, ApiAction.GetLimitList, {
        tokenType,
        pan: id,
      })
      .pipe(
        map((reply) => new CardLimitListModel(id, selectedLists(reply)?.Limit)),
        tap((limits) => store.initCardLimit(limits)),
      );
  }

  saveLimit(change: CardLimitChange): Observable<unknown> {
    const data = new CardLimitSaveModel(change).toDto();
    // The platform may answer without a verdict; what it refuses, it refuses in its usual forms.
    const order = this._bank.orderAction(ApiModule.Limits, ApiAction.SaveLimit, data, {
      test: yesByAnswer,
    });
    return afterOrder(order, () => this._cards.CardStorage.dropCardLimit(change.TokenId));
  }
}

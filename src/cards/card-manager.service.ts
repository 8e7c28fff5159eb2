import { inject, Service } from '@angular/core';
import { BehaviorSubject, catchError, map, Observable, of, Subject, switchMap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { CardCategoryType } from '@bank/core/products/product-enums';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { CreditService } from '@bank/loans/credit.service';
import { CreditModel } from '@bank/loans/model/credit-model';
import { findById, sameId } from '@bank/products/model/same-id';
import { NotificationService } from '@bank/settings-profile/notification.service';
import { WAIT_TOGETHER } from '@bank/ui-kit/load/load';
import { CardService } from './card.service';
import { CardInfoViewModel } from './model/card-info-view-model';
import { CardModel } from './model/card-model';

export const CardNotFoundText = 'Карта не найдена';

/** What the pages of a card share: one way to get the card, and the word that it has changed. */
@Service()
export class CardManagerService {
  private readonly _cards = inject(CardService);
  private readonly _credits = inject(CreditService);
  private readonly _notifications = inject(NotificationService);
  private readonly _modals = inject(ModalService);

  /** True after a page has changed the card; the card's page reloads and sets it back. */
  readonly reinitializeCard = new BehaviorSubject(false);
  /** True once a limit has been saved in this session. */
  readonly reinitilizeCardLimits = new BehaviorSubject(false);

  private readonly _notified = new Subject<{ Id: string }>();

  constructor() {
    onSessionEnd(() => {
      this.reinitializeCard.next(false);
      this.reinitilizeCardLimits.next(false);
    });
  }

  /** The card without its loan, and without its details when they can't be had. Fails with `CardNotFoundText` when the client has no such card. */
  getProduct(id: string): Observable<CardInfoViewModel> {
    return this._cards.getStorage().pipe(
      switchMap(({ StorageRaw }) => {
        const card = findById(StorageRaw, id);
        if (!card) throw HttpError.create(CardNotFoundText);
        return this._cards.getCardWithInfo(card.Id).pipe(
          orElse(undefined),
          map((detailed) => new CardInfoViewModel(detailed ?? card)),
        );
      }),
    );
  }

  /** A credit card comes with its loan and a virtual one with its CVV2, or without when these can't be had. */
  initCardData(card: CardModel): Observable<CardInfoViewModel> {
    if (card.Type === CardCategoryType.credit) {
      return this._credits.getCredits().pipe(
        orElse([]),
        map((credits) => new CardInfoViewModel(card, loanOf(card, credits))),
      );
    }
    if (card.HostDataType !== 'virtual' || !card.CardInfo) return of(new CardInfoViewModel(card));
    return this._cards.getVirtualCardCvv(card.PAN, card.CardInfo.ExpDateText ?? '').pipe(
      orElse(undefined, WAIT_TOGETHER),
      map((cvv) => {
        card.VirtualCardCvv = cvv;
        return new CardInfoViewModel(card);
      }),
    );
  }

  updateNotificationStatus(card: { Id: string }): void {
    this._notified.next(card);
  }

  /** For the card given to `updateNotificationStatus` last: whether anybody gets its notices, or null after a failure. */
  changeNotificationStatus(): Observable<boolean | null> {
    return this._notified.pipe(
      switchMap(({ Id }) =>
        this._notifications.getAbonentList('card', Id).pipe(
          map((recipients) => recipients.length > 0),
          catchError((error: unknown) => {
            this._modals.showError(error);
            return of(null);
          }),
        ),
      ),
    );
  }
}

function loanOf({ Contract }: CardModel, credits: readonly CreditModel[]): CreditModel | undefined {
  if (!Contract) return undefined;
  return (
    credits.find(({ CreditId }) => sameId(CreditId, Contract)) ??
    credits.find(({ CreditId }) => CreditId.toUpperCase().includes(Contract.toUpperCase()))
  );
}

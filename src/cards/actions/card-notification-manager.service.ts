import { inject, Service } from '@angular/core';
import { finalize, map, Observable, of, ReplaySubject, switchMap, takeUntil } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { HttpError } from '@bank/core/requests/http-error';
import { OrderConfirmationManagerService } from '@bank/operations/order-confirmation-manager.service';
import { orderGuard } from '@bank/operations/order-guard';
import { NotificationService } from '@bank/settings-profile/notification.service';
import { CardRequestsService } from '../card-requests.service';
import { CardModel } from '../model/card-model';
import { CardEnableNotificationModalComponent } from '../widgets/notification-modals/card-enable-notification-modal';
import { ProductSimpleInfoModalComponent } from '../widgets/product-simple-info-modal/product-simple-info-modal';

const TITLE = 'Оповещения об операциях';
const FeeText =
  'При отключении оповещений, комиссия за текущий месяц будет списана в полном объеме';
const unknownAdvice = 'Проверьте, кто получает оповещения по карте, прежде чем повторить.';
const NoPhoneText =
  'В банке нет номера телефона, на который можно отправлять оповещения. Добавить его можно, позвонив в контакт-центр';

/** Switches a card's notices on by making the client's phone their recipient, and off by removing all recipients. */
@Service()
export class CardNotificationService {
  private readonly _requests = inject(CardRequestsService);
  private readonly _recipients = inject(NotificationService);
  private readonly _user = inject(UserService);
  private readonly _confirmation = inject(OrderConfirmationManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _guard = orderGuard();

  /** Whether the last switching went through. */
  readonly initGetProduct = new ReplaySubject<boolean>(1);

  toggleNotification({ PAN }: Pick<CardModel, 'PAN'>, enable: boolean): void {
    const sheet = enable
      ? openModal(
          this._modals,
          CardEnableNotificationModalComponent,
          [TITLE, 'Подключить'],
          AsSheet,
        )
      : openModal(
          this._modals,
          ProductSimpleInfoModalComponent,
          [TITLE, FeeText, 'Отключить'],
          AsSheet,
        );
    sheet?.content.submit.subscribe(() => {
      sheet.content.loading.set(true);
      const order = () =>
        enable ? this._enable(PAN, sheet.onClose) : this._disable(PAN, sheet.onClose);
      this._guard
        .send(order, { movesMoney: false, unknownAdvice })
        .pipe(finalize(sheet.close))
        .subscribe({
          next: () => this.initGetProduct.next(true),
          error: (error: unknown) => {
            this.initGetProduct.next(false);
            this._modals.showError(error);
          },
        });
    });
  }

  private _enable(pan: string, calledOff: Observable<void>): Observable<unknown> {
    const kept = this._user.getClientBaseInfoState()?.phoneno;
    const phone$ = kept
      ? of(kept)
      : this._user.getClientBaseInfo().pipe(map((info) => info.phoneno));
    return phone$.pipe(
      takeUntil(calledOff),
      switchMap((phone) => {
        if (!phone) throw HttpError.create(NoPhoneText);
        const order$ = this._requests.enableCardNotifications(pan, phone);
        return this._confirmation.follow(order$, { unknownAdvice });
      }),
    );
  }

  /** One after another, since each may ask for a code; one that stays ends the row. */
  private _disable(pan: string, calledOff: Observable<void>): Observable<unknown> {
    const remove = (id = '') =>
      this._confirmation.follow(this._requests.disableCardNotifications(pan, id), {
        unknownAdvice,
      });
    return this._recipients.getAbonentList('card', pan).pipe(
      takeUntil(calledOff),
      switchMap((recipients) =>
        recipients.reduce<Observable<unknown>>(
          (before, { Id }) => before.pipe(switchMap(() => remove(Id))),
          of(true),
        ),
      ),
    );
  }
}

import { DestroyRef, inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  AsyncSubject,
  BehaviorSubject,
  defer,
  finalize,
  forkJoin,
  map,
  Observable,
  of,
  switchMap,
} from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { log } from '@bank/core/diagnostics/log';
import { loadBeforeOrder } from '@bank/core/errors/missing-code.service';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { ProductType } from '@bank/core/products/product-enums';
import { HttpError } from '@bank/core/requests/http-error';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { NotSentText } from '@bank/operations/otp/otp-confirmation-texts';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { SentCode } from '@bank/operations/signing/signing';
import { ProductNotificationService } from './product-notification.service';
import { TOGGLE_NOTIFICATION_MODAL } from './toggle-notification-modal';

export interface NotificationSwitching {
  /** True until the dialog has opened or could not. */
  isLoading: Observable<boolean>;
  /** Tells once whether the package is known to be switched. */
  isSuccess: Observable<boolean>;
}

interface Switching {
  productType: `${ProductType}`;
  isOn: boolean;
  accountNumber: string;
  /** The account's number or the card's `HASHPAN`. */
  productId: string;
}

/**
 * Leads the switching of one account's or card's SMS notices: fee, explanation, code and order.
 * A screen provides its own. Failures are told here, and whenever the package has changed or may
 * have, the list is read anew: a screen that follows `smsPacketInfo$` is always right.
 */
@Injectable()
export class NotificationsManagerService {
  private readonly _packets = inject(ProductNotificationService);
  private readonly _signing = inject(CodeSigning);
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  private readonly _screen = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _guards = inject(OrderGuards);
  private readonly _isOnDisplay = onDisplay();

  /** `isNotificationEnabled` is the present state; for a card `accountNumber` is its account's. */
  openModal(
    productType: `${ProductType}`,
    isNotificationEnabled: boolean,
    accountNumber: string,
    cardId = '',
  ): NotificationSwitching {
    const productId = productType === 'card' ? cardId : accountNumber;
    const switching = { productType, isOn: isNotificationEnabled, accountNumber, productId };
    const isLoading = new BehaviorSubject(true);
    const isSuccess = new AsyncSubject<boolean>();
    const loaded = (): void => {
      isLoading.next(false);
      isLoading.complete();
    };
    isSuccess.next(false);
    // An account and its cards share one package.
    const guard = this._guards.of('notices', accountNumber);

    guard
      .send(
        () =>
          this._explain(switching, loaded).pipe(
            takeUntilDestroyed(this._screen),
            switchMap((firstCode) => this._sign(switching, firstCode)),
          ),
        {
          stale: () => this._readAnew(),
          unknownAdvice: 'Проверьте, подключены ли уведомления, прежде чем повторить.',
        },
      )
      .pipe(
        finalize(() => {
          // A page that is opened anew meanwhile waits for the order of the former one.
          guard.idle$.subscribe(loaded);
          isSuccess.complete();
        }),
      )
      .subscribe({
        next: () => {
          isSuccess.next(true);
          if (this._isOnDisplay()) return;
          this._modals.showSuccess(`Уведомления ${switching.isOn ? 'отключены' : 'подключены'}`);
        },
        error: (error: unknown) => this._modals.showError(error),
      });

    return {
      // A subject that has ended no longer repeats its last value.
      isLoading: defer(() => (isLoading.value ? isLoading : of(false))),
      isSuccess: isSuccess.pipe(takeUntilDestroyed(this._screen)),
    };
  }

  /**
   * Delivers the first code once the client has agreed. One who has gone elsewhere before the terms
   * have come is asked nothing.
   */
  private _explain(switching: Switching, onOpen: () => void): Observable<SentCode> {
    const dialog$ = loadBeforeOrder(() =>
      this._injector.get(TOGGLE_NOTIFICATION_MODAL).component(),
    );
    return forkJoin([dialog$, this._terms(switching)]).pipe(
      this._untilPageLeft(),
      switchMap(([dialog, { fee, isOnlyCard }]) => {
        onOpen();
        const data = [switching.productType, switching.isOn, fee, isOnlyCard];
        return askInModal(this._modals, dialog, data);
      }),
      map((sent) => {
        if (sent instanceof HttpError && !sent.OutcomeUnknown) throw sent;
        // A code changes nothing: a lost request for one is no unknown outcome.
        if (!sent || sent instanceof HttpError || sent instanceof Error) {
          throw HttpError.create(NotSentText);
        }
        return sent;
      }),
    );
  }

  private _terms(switching: Switching): Observable<{ fee?: number; isOnlyCard?: boolean }> {
    const { productType, isOn, accountNumber } = switching;
    if (!isOn) {
      return this._packets.getSmsPacketFee(accountNumber).pipe(map(({ FEE }) => ({ fee: FEE })));
    }
    if (productType !== 'card') return of({});
    return this._packets.getSmsPacketInfo().pipe(
      map((list) => list.find(({ ACCOUNTNO }) => ACCOUNTNO === accountNumber)),
      map((packet) => ({ isOnlyCard: packet?.SMS_CARD_COUNT === 1 })),
    );
  }

  private _sign(
    { productType, isOn, productId }: Switching,
    firstCode: SentCode,
  ): Observable<object> {
    return this._signing.sign({
      firstCode,
      send: () => this._packets.requestSign(),
      check: (code, { guid }) => this._packets.checkSmsCode(guid, code).pipe(map(() => true)),
      order: ({ guid }) =>
        isOn
          ? this._packets.closeSmsPacket(productType, productId, guid)
          : this._packets.createSmsPacket(productType, productId, guid),
      wrongCodes: [-20679],
      triesByAttemptNo: true,
      // Only the tries limit new codes.
      lastTrying: Infinity,
    });
  }

  private _readAnew(): void {
    this._user.fetchClientBaseInfoState();
    this._packets
      .getSmsPacketInfo()
      .subscribe({ error: () => log('The SMS packages could not be read') });
  }
}

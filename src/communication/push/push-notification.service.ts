import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { BehaviorSubject, catchError, defaultIfEmpty, defer, delay, EMPTY, filter } from 'rxjs';
import { finalize, map, Observable, of, Subject, switchMap, take, tap, timer } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCallOptions, BankCalls } from '@bank/core/requests/bank-calls';
import { Environment } from '@bank/core/settings/environment';
import { AppLife } from '@bank/device/app-life';
import { DeviceFacts } from '@bank/device/device-facts';
import { SystemSettings } from '@bank/device/system-settings';
import { AdLinkService } from '../links/ad-link.service';
import { askForPermission, settingsButton } from './ask-for-permission';
import { PushHistory, PushHistoryMessage, readPushHistory } from './push-history';
import { FORCE_PUSH_ENABLED_V1360, PUSH_ENABLED, PUSH_REQUESTED } from './push-keys';
import { PushRegistration } from './push-registration';

const PERMISSION_REQUESTED = 'pushPermissionRequested';
/** The time that the bank and the phone are given to catch up with a message. */
const SETTLING = 1000;

/** Push messages: whether they are on, those not read yet, their feeds, and where their links lead. */
@Service()
export class PushNotificationService extends PushRegistration {
  /** Around the opening of an ad link. */
  readonly loadingStart = new Subject<void>();
  readonly loadingFinished = new Subject<void>();
  readonly activeNotifications = toObservable(this.shown.ids);
  /** The last history of all feeds. */
  readonly chatsNotifications = new BehaviorSubject<PushHistory | null>(null);

  private readonly _bank = inject(BankCalls);
  private readonly _device = inject(DeviceFacts);
  private readonly _life = inject(AppLife);
  private readonly _settings = inject(SystemSettings);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _adLinks = inject(AdLinkService);
  private readonly _destroyed = inject(DestroyRef);
  /** The bank and the provider have been told in this session. */
  private _isDecided = false;

  constructor() {
    super();
    onSessionEnd(() => {
      this.chatsNotifications.next(null);
      this._isDecided = false;
    });
    this.updateActiveNotifications();
    // What arrives in the background is told to nobody.
    this._life.resume$.pipe(takeUntilDestroyed()).subscribe(() => this.updateActiveNotifications());
    this.phone.message$
      .pipe(
        tap(() => this.updateActiveNotifications()),
        delay(SETTLING),
        // An iPhone lists a message only after it has told of it.
        tap(() => this.updateActiveNotifications()),
        filter(() => isInCabinet(this._router.url)),
        // The message may have brought the code for which a dialog is open.
        switchMap(() =>
          this.getChatsListHistory({ isOptional: true }).pipe(catchError(() => EMPTY)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * Decides once a session whether push is on, and signals once, on every path, that the screen is
   * free. The registration runs on.
   */
  enablePushMessagesOnLaunch(): Observable<void> {
    if (!this._device.isPhone) return timer(500).pipe(map(() => undefined));
    if (this._isDecided) return of(undefined);
    return defer(() => this.settled).pipe(
      switchMap(() => this._decide(this.wish)),
      take(1),
      this.untilSessionEnds(),
      catchError((error: unknown) => of(log(error))),
      defaultIfEmpty(undefined),
    );
  }

  /** Shows the permission dialog once a session; signals when it has gone. */
  confirmPushPermission(okButton: ButtonModel): Observable<void> {
    return new Observable((done) => {
      const finish = (): void => {
        done.next();
        done.complete();
      };
      this.initSessionFlagConfirmPush();
      if (sessionStorage.getItem(PERMISSION_REQUESTED) === 'true') return finish();
      sessionStorage.setItem(PERMISSION_REQUESTED, 'true');
      const dialog = askForPermission(this._modals, okButton, 'modal__permission-request');
      if (dialog) dialog.onDestroy(finish);
      else finish();
    });
  }

  initSessionFlagConfirmPush(): void {
    if (!sessionStorage.getItem(PERMISSION_REQUESTED)) {
      sessionStorage.setItem(PERMISSION_REQUESTED, 'false');
    }
  }

  handleAdLink(path: string): void {
    this.loadingStart.next();
    localStorage.removeItem('adPath');
    this._adLinks
      .openPath(path)
      .pipe(
        this.untilSessionEnds(),
        finalize(() => this.loadingFinished.next()),
      )
      .subscribe({ error: log });
  }

  getActiveNotifications(): Observable<readonly string[]> {
    return this.activeNotifications;
  }

  updateActiveNotifications(): void {
    this.shown.update();
  }

  deleteActiveNotification(id: string): void {
    void this.shown.remove([id]);
  }

  /** The client has seen these: they leave the notification area. */
  deleteNotification(messages: readonly PushHistoryMessage[], active = this.shown.ids()): void {
    const ids = messages.map(({ ID }) => String(ID)).filter((id) => active.includes(id));
    for (const id of ids) this.deleteActiveNotification(id);
    this.updateActiveNotificationsSoon();
  }

  updateActiveNotificationsSoon(): void {
    timer(SETTLING)
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe(() => this.updateActiveNotifications());
  }

  getChatsNotifications(): Observable<PushHistory | null> {
    return this.chatsNotifications.asObservable();
  }

  getChatsListHistory(options?: BankCallOptions): Observable<PushHistory> {
    return this.getChatsItemHistory('', '', options).pipe(
      tap((history) => this.chatsNotifications.next(history)),
    );
  }

  /** The page of a feed that follows the message `set`. */
  getChatsItemHistory(
    set: string,
    group: string,
    options?: BankCallOptions,
  ): Observable<PushHistory> {
    const data = { set, group };
    return this._bank
      .action<PushHistory | undefined>(
        ApiModule.LyvFcmService,
        ApiAction.GetPushHistoryGroup,
        data,
        options,
      )
      .pipe(map(readPushHistory));
  }

  private _decide(wish: unknown): Observable<void> {
    return this.readPhoneNumber().pipe(
      switchMap(() => this._readDecision()),
      // The client may have used the switch meanwhile.
      filter(() => wish === this.wish),
      switchMap(({ isAllowed, isEnabled, isDecided }) => {
        if (!isAllowed && !isDecided) return this._askPhone();
        return of(this._switch(isAllowed && (isEnabled || !isDecided)));
      }),
    );
  }

  private async _readDecision() {
    let isEnabled = (await this.getValue(PUSH_ENABLED)) === true;
    if (String(Environment.appVersion) === '1.3.60') {
      isEnabled ||= (await this.getValue(FORCE_PUSH_ENABLED_V1360)) === null;
      await this.setValue(FORCE_PUSH_ENABLED_V1360, 'enabled');
    }
    const isDecided = (await this.getValue(PUSH_REQUESTED)) === true;
    return { isEnabled, isDecided, isAllowed: await this.phone.isAllowed() };
  }

  /** Nobody has decided yet: the phone asks first. */
  private _askPhone(): Observable<void> {
    return this.initToken().pipe(
      catchError(() => of('')),
      switchMap(() => this.checkPermission()),
      switchMap((isAllowed) => {
        if (isAllowed) return of(this._switch(true));
        if (this._device.platform === 'ios') return of(this._tell(this.disablePushMessages()));
        // Whoever has something open by now is asked at the main page's next showing.
        if (this._modals.IsOpenModal) return of(undefined);
        return this.confirmPushPermission(settingsButton(() => this._visitSettings()));
      }),
    );
  }

  private _visitSettings(): void {
    const back = this._life.resume$
      .pipe(
        take(1),
        switchMap(() => this.checkPermission()),
        this.untilSessionEnds(),
      )
      .subscribe({ next: (isAllowed) => this._switch(isAllowed), error: log });
    this._settings.open('notification_id').catch(() => back.unsubscribe());
  }

  private _switch(isOn: boolean): void {
    this.savePushParams(isOn);
    this._tell(isOn ? this.enablePushMessages() : this.disablePushMessages());
  }

  /** A failure opens no dialog over the main page: its next showing tries again. */
  private _tell(change$: Observable<unknown>): void {
    this._isDecided = true;
    change$.subscribe({
      error: () => {
        this._isDecided = false;
        log('The push registration has failed');
      },
    });
  }
}

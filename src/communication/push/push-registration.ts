import { inject } from '@angular/core';
import { AsyncSubject, defer, finalize, firstValueFrom, map, Observable } from 'rxjs';
import { of, ReplaySubject, switchMap, takeUntil, tap, throwError, timeout } from 'rxjs';
import type { PushAuthDataReply } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { log } from '@bank/core/diagnostics/log';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { RequestService } from '@bank/core/requests/request.service';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { PushMessages } from '@bank/device/push-messages';
import { FormerRegistrations, Registration } from './former-registrations';
import * as keys from './push-keys';
import { SdpSmsTrafficService, SdpTokenResult } from './sdp-sms-traffic.service';
import { ShownMessages } from './shown-messages';

/** Without a connection an iPhone may never answer, and the next client's registration waits for the sign-out. */
const REGISTERING_AGAIN = 5000;

/**
 * The phone's registration with the bank and the provider, and what its store keeps of it. Every
 * change waits in one queue, so a removal reaches the provider after the registration that it undoes,
 * and the next client's registration after that.
 */
export abstract class PushRegistration {
  protected readonly phone = inject(PushMessages);
  protected readonly shown = inject(ShownMessages);
  protected readonly untilSessionEnds = untilSessionEnds();
  /** The queue: resolves once no change is under way. */
  settled: Promise<unknown> = Promise.resolve();
  /** The latest wish for the registration; it emits once another has taken its place. */
  protected wish = new ReplaySubject<void>(1);
  private readonly _store = inject(PhonePreferences);
  private readonly _user = inject(UserService);
  private readonly _requests = inject(RequestService);
  private readonly _provider = inject(SdpSmsTrafficService);
  private readonly _former = inject(FormerRegistrations);
  private _token = '';
  private _number = '';
  private _isRemovalWaiting = false;

  constructor() {
    onSessionEnd(() => (this._number = ''));
  }

  /** The identifier from the last initialisation in this run. */
  get pushToken(): string {
    return this._token;
  }

  get correctPushUserPhone(): string {
    return this._number && `7${this._number}`;
  }

  checkPermission(): Observable<boolean> {
    return defer(() => this.phone.isAllowed());
  }

  /** An undecided phone asks the client first. Fails without the permission. */
  initToken(): Observable<string> {
    return defer(() => this.phone.register()).pipe(
      tap((token) => {
        this._token = token;
        // An iPhone names the messages that it still shows only to a registered application.
        this.shown.update();
      }),
    );
  }

  initializeToken(): void {
    this.initToken().subscribe({ error: log });
  }

  /** Registers the phone with the bank, and then with the provider. */
  enablePushMessages(): Observable<SdpTokenResult> {
    return this.inTurn((replaced$) =>
      defer(() => this._former.remove()).pipe(
        switchMap(() =>
          this.readPhoneNumber().pipe(
            switchMap(() => this.initToken()),
            switchMap((token) => this._keep({ [keys.PUSH_TOKEN]: token }).then(() => token)),
            switchMap((token) => this.tellBank(token)),
            takeUntil(replaced$),
          ),
        ),
        // What is on its way to the provider has to arrive before it can be removed.
        switchMap((reply) => this._former.remove(reply).then(() => this._keepAnswer(reply))),
        switchMap(() => this.sendTokenToSd(this._token)),
        // A phone is registered for one client alone.
        switchMap((result) => this._former.forget().then(() => result)),
      ),
    ).pipe(this.untilSessionEnds());
  }

  /** Tells the bank that push is off, and initialises the phone unless it may get a former client's messages. */
  disablePushMessages(): Observable<unknown> {
    return this.inTurn(() =>
      this.tellBank().pipe(
        switchMap((reply) => this._former.remove(reply)),
        switchMap(() => Promise.all([this.phone.isAllowed(), this._former.areLeft()])),
        tap(([isAllowed, areLeft]) => isAllowed && !areLeft && this.initializeToken()),
      ),
    );
  }

  sendTokenToSd(token: string): Observable<SdpTokenResult> {
    return this._provider.sdpsetToken(token, this.correctPushUserPhone);
  }

  /** Removes the registration. When the provider refuses, everything stays as it was. */
  sdpPushDelete(): Observable<void> {
    return this.inTurn(() =>
      defer(() => this._readRegistration()).pipe(
        switchMap((registration) => {
          if (!registration) return of(true);
          this._provider.setSdpAuthorizedData(registration);
          return this._provider.sdpDeleteToken(registration.token, registration.phone);
        }),
        switchMap(() => this.clearPushNotificationsData()),
        switchMap(() => this.phone.unregister()),
      ),
    );
  }

  /** The phone stops receiving the client's messages, whatever the provider answers. Nobody has to wait for it. */
  signOut(): Promise<unknown> {
    this._replaceWish();
    // Not in turn: while the provider is slow, the next client would read the former one's messages,
    // and find them switched on.
    void Promise.all([
      this._silence(),
      this.shown.removeAll(),
      this._store.remove(keys.PUSH_ENABLED),
    ]).catch(log);
    return this._queue(() => this._forget());
  }

  /** Asks the provider again to drop what clients who have left were registered with. */
  removeFormer(): void {
    // Nor does the sign-in page show their messages until the provider has answered. Once somebody is
    // in, the phone may be registering for them.
    if (!this._requests.SessionId) void this._silenceFormer().catch(log);
    // One that waits is enough: each may take half a minute, and the next client's registration waits for all.
    if (this._isRemovalWaiting) return;
    this._isRemovalWaiting = true;
    void this._queue(() => {
      this._isRemovalWaiting = false;
      return this._former.remove();
    });
  }

  clearPushNotificationsData(): Promise<unknown> {
    return Promise.all(keys.REGISTRATION_KEYS.map((key) => this._store.remove(key)));
  }

  savePushParams(enabled: boolean): void {
    void this._keep({ [keys.PUSH_ENABLED]: enabled, [keys.PUSH_REQUESTED]: true });
  }

  /** The stored text, the two flags as true or false, and null for what was never written. */
  async getValue(key: string): Promise<string | boolean | null> {
    const text = await this._store.get(key);
    const isFlag = key === keys.PUSH_ENABLED || key === keys.PUSH_REQUESTED;
    return isFlag && text !== null ? text === 'true' : text;
  }

  setValue(key: string, value: string | boolean): Promise<void> {
    return this._store.set(key, String(value));
  }

  /**
   * Makes the change once those before it have ended; it just ends when another is wished by then. It
   * is followed to its end, whether or not anybody listens.
   */
  protected inTurn<T>(change: (replaced$: Observable<void>) => Observable<T>): Observable<T> {
    return defer(() => {
      const replaced$ = this._replaceWish();
      const outcome = new AsyncSubject<T>();
      const make = (next: () => void) =>
        of(null)
          .pipe(
            takeUntil(replaced$),
            switchMap(() => change(replaced$)),
            timeout({ each: GIVE_UP_AFTER, with: () => throwError(() => new HttpError()) }),
            finalize(next),
          )
          .subscribe(outcome);
      void this._queue(() => new Promise<void>((next) => void make(next)));
      return outcome;
    });
  }

  protected readPhoneNumber(): Observable<unknown> {
    if (this._number) return of(this._number);
    const kept = this._user.getClientBaseInfoState();
    const info$: Observable<{ phoneno?: string | null }> = kept?.phoneno
      ? of(kept)
      : this._user.getClientBaseInfo();
    return info$.pipe(
      map(({ phoneno }) => {
        this._number = phoneno ?? '';
        if (phoneno) void this._keep({ [keys.USER_CORRECT_PHONE]: this.correctPushUserPhone });
      }),
    );
  }

  /** Without a token the bank learns that push is off. */
  protected tellBank(token = '') {
    return this._user.initPushToken(token, this.correctPushUserPhone, !!token, this._provider.type);
  }

  private _replaceWish(): Observable<void> {
    this.wish.next();
    return (this.wish = new ReplaySubject<void>(1));
  }

  private async _forget(): Promise<void> {
    const registration = await this._readRegistration();
    // Kept until it has been removed: the connection may be lost, or the application end.
    if (registration) await this._former.add(registration);
    // What was under way at the sign-out may have registered the phone since.
    const silenced = this._silence();
    this._token = '';
    await Promise.allSettled([
      // What greets the next client waits for it.
      this._former.remove().finally(() => this._provider.setSdpAuthorizedData({})),
      silenced,
      this.clearPushNotificationsData(),
      this._store.remove(keys.USER_CORRECT_PHONE),
      this.shown.removeAll().catch(() => this._removeShownAfterRestart()),
    ]);
  }

  private async _silence(): Promise<void> {
    if (await this._store.get(keys.PUSH_TOKEN)) await this.phone.unregister();
  }

  /** The provider may still send a former client's messages to this phone. */
  private async _silenceFormer(): Promise<void> {
    if (!(await this._former.areLeft())) return;
    await this.phone.unregister();
    await this.shown.removeAll();
  }

  private _queue(change: () => Promise<void>): Promise<unknown> {
    const silence = () => this._silenceFormer();
    return (this.settled = this.settled.then(change).catch(log).then(silence).catch(log));
  }

  private _keepAnswer(reply: PushAuthDataReply): Promise<unknown> {
    const { BasePath, SdpSmsTraffic } = EndpointConfig;
    this._provider.setSdpAuthorizedData(reply);
    return this._keep({
      // Only the extension on iOS reads it.
      ...(this._provider.type === 'ios' && { [keys.SESSION_ID]: this._requests.SessionId }),
      [keys.BEARER]: reply.tokenSD ?? '',
      [keys.APP_ID_SD]: reply.appIdSD ?? '',
      [keys.BANK_REST_URL]: BasePath,
      [keys.BANK_HOST]: BasePath.split('/')[2] ?? '',
      [keys.SDP_URL]: `${SdpSmsTraffic}push/delivered`,
    });
  }

  /** By the stored keys, which outlast a restart. Nothing when the provider has never heard of the phone. */
  private async _readRegistration(): Promise<Registration | undefined> {
    const [token, phone, tokenSD, appIdSD] = await Promise.all(
      [keys.PUSH_TOKEN, keys.USER_CORRECT_PHONE, keys.BEARER, keys.APP_ID_SD].map((key) =>
        this._store.get(key),
      ),
    );
    return token && tokenSD && appIdSD
      ? { token, phone: phone ?? '', tokenSD, appIdSD }
      : undefined;
  }

  /** An iPhone gives them only to an application that has registered since its start. */
  private async _removeShownAfterRestart(): Promise<void> {
    // A phone that shows no notifications would ask the client now.
    if (!(await this.phone.isAllowed())) return;
    try {
      await firstValueFrom(defer(() => this.phone.register()).pipe(timeout(REGISTERING_AGAIN)));
      await this.shown.removeAll();
    } finally {
      await this.phone.unregister();
    }
  }

  private _keep(values: Record<string, string | boolean>): Promise<unknown> {
    const kept = Object.entries(values).map(([key, value]) => this.setValue(key, value));
    return Promise.all(kept).catch(log);
  }
}

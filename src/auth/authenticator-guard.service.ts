import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, NavigationEnd } from '@angular/router';
import {
  NavigationCancel,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
} from '@angular/router';
import { RedirectCommand, Router, RouterStateSnapshot } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, defaultIfEmpty, forkJoin, map, Observable, of } from 'rxjs';
import { shareReplay, switchMap, tap, throwError } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { isMissingCode } from '@bank/core/errors/missing-code.service';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { AppBackgroundService } from '@bank/core/platform/app-background.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { injectLater } from '@bank/core/utils/inject-later';
import { AppLife } from '@bank/device/app-life';
import { DeviceFacts } from '@bank/device/device-facts';
import { UnknownCustomerError } from './model/unknown-customer-error';
import { NativeStorageService } from './native-storage.service';
import { SignedInService } from './signed-in.service';
import { StoredSignIn } from './stored-sign-in.service';

const PASSWORD_SIGN_IN = '/account';
const PIN_SIGN_IN = '/pincode/login';
const PIN_PAGES = '/pincode';
const SET_PIN = '/account/pincode';
/** They stand there for whoever comes next, unlike the two on which a client chooses a PIN or a password. */
const SIGNED_OUT_PAGES = /^\/account\/(?!pincode|set-new-password)/;

const isUnder = (url: string, area: string): boolean =>
  `${url.split(/[?#]/)[0]}/`.startsWith(`${area}/`);

/**
 * Decides who may enter the cabinet, and where a client goes when the session has ended. It has to
 * exist before the first navigation.
 */
@Service()
export class AuthenticatorGuardService {
  private readonly _router = inject(Router);
  private readonly _navigation = inject(NavController);
  private readonly _history = inject(RoutingState);
  private readonly _events = inject(GlobalEventService);
  private readonly _session = inject(SessionIdStoreService);
  private readonly _device = inject(DeviceFacts);
  private readonly _stored = inject(StoredSignIn);
  private readonly _signedIn = inject(SignedInService);
  // A visitor without a session needs neither of these.
  private readonly _timer = injectLater(() =>
    import('./session-time-life.service').then((file) => file.SessionTimeLifeService),
  );
  private readonly _user = injectLater(() =>
    import('./user.service').then((file) => file.UserService),
  );

  /** An iPhone's secure store outlives the application: what an earlier installation left there goes first. */
  private readonly _storeIsOwn$: Observable<unknown> =
    this._device.platform === 'ios'
      ? inject(NativeStorageService)
          .checkReEnteringApp()
          .pipe(
            tap((wasEntered) => wasEntered || this._stored.clearStore()),
            shareReplay(1),
          )
      : of(true);

  /** The PIN page that the client is on the way to. */
  private _pinPage = PIN_SIGN_IN;

  constructor() {
    inject(AppBackgroundService);
    const preferences = inject(AppPreferencesService);
    // The next client has not agreed to the finger or face that the phone knows.
    onSessionEnd(() => (preferences.TouchIdEnabled = false), 'client');
    this.prepareInit();
    if (!this._device.isPhone) return;

    const dictionary = injectLater(() =>
      import('@bank/core/errors/error-dictionary.service').then(
        (file) => file.ErrorDictionaryService,
      ),
    );
    this.checkAuthorized().subscribe({
      next: () => void dictionary().then((texts) => texts.initialize(), log),
      error: () => void this._navigation.navigateRoot(PASSWORD_SIGN_IN),
    });
    // A sign-out on the PIN page has to name the session that the last run left open at the bank.
    this._storeIsOwn$.pipe(switchMap(() => this._session.getSession())).subscribe({ error: log });
    inject(AppLife).resume$.subscribe(() => this.initResume());
  }

  /** Turns a browser without any session away before the cabinet's routes are fetched. */
  canMatch(): Observable<GuardResult> {
    if (this._device.isPhone || this._signedIn.isSignedIn) return of(true);
    return this._session
      .isAnonymous(false)
      .pipe(map((hasSession) => hasSession || this._router.parseUrl(PASSWORD_SIGN_IN)));
  }

  canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): Observable<GuardResult> {
    return this._device.isPhone
      ? this.canActivateProdMode(route, state)
      : this.canActivateDebugMode();
  }

  /** Once the session has ended, no page of the cabinet leads to another. */
  canActivateChild(): boolean {
    return this._signedIn.isSignedIn;
  }

  /** A phone lets in whoever has a PIN and has signed in; the address asked for waits for that. */
  canActivateProdMode(
    _route: ActivatedRouteSnapshot,
    { url }: RouterStateSnapshot,
  ): Observable<GuardResult> {
    return this._hasStoredSignIn().pipe(
      map((hasPin) => {
        const { isSignedIn } = this._signedIn;
        if (hasPin && isSignedIn) return true;
        // Every start asks for the main page: that must not push a tapped message aside.
        if (!/^\/cabinet(\/main)?$/.test(url)) {
          // With the cabinet's frame, which alone follows the link that may have woken the application.
          this._signedIn.openLater(url.replace(/^\/cabinet\/mainpage\b/, '/cabinet/main'));
        }
        if (!hasPin) return this._router.parseUrl(isSignedIn ? SET_PIN : PASSWORD_SIGN_IN);
        if (isUnder(this._router.url, PIN_PAGES)) return false;
        return new RedirectCommand(this._router.parseUrl(PIN_SIGN_IN), { replaceUrl: true });
      }),
    );
  }

  /** A browser lets in whoever holds a living session that names a client, so a reload keeps them in. */
  canActivateDebugMode(): Observable<GuardResult> {
    return this._session.isAnonymous(false).pipe(
      switchMap((hasSession) => (hasSession ? this._resumeSession() : of(false))),
      // What has not been fetched says nothing about the session.
      catchError((error: unknown) => (isMissingCode(error) ? throwError(() => error) : of(false))),
      defaultIfEmpty(false),
      map((isIn) => isIn || this._router.parseUrl(PASSWORD_SIGN_IN)),
    );
  }

  /** Whether this installation holds a sign-in with a PIN; fails when the secure store won't open. */
  checkAuthorized(): Observable<boolean> {
    return this._storeIsOwn$.pipe(switchMap(() => this._stored.checkAuthorized()));
  }

  initResume(): void {
    this._hasStoredSignIn().subscribe((hasPin) =>
      this.updateTimer(hasPin && !isUnder(this._router.url, PASSWORD_SIGN_IN)),
    );
  }

  updateTimer(isDue: boolean): void {
    if (!isDue) return;
    void this._timer().then((timer) => timer.sessionTimeLifeInit && timer.updateTimer());
  }

  prepareInit(): void {
    this._history.loadRouting();
    this._router.events.subscribe((event) => {
      // From the first step on: a step back on the way must not call the locking off.
      if (event instanceof NavigationStart && isUnder(event.url, PIN_PAGES)) {
        this._pinPage = event.url;
        this._signedIn.lock();
      }
      if (event instanceof NavigationEnd) {
        this._pinPage = PIN_SIGN_IN;
        if (isUnder(event.urlAfterRedirects, PIN_PAGES)) this._signedIn.lock();
      }
      if (event instanceof NavigationEnd || event instanceof NavigationError) {
        if (SIGNED_OUT_PAGES.test(this._router.url)) this._endSession();
      }
      if (event instanceof NavigationCancel || event instanceof NavigationSkipped) {
        queueMicrotask(() => this._leaveShutCabinet());
      }
      if (event instanceof NavigationError && !isUnder(event.url, PASSWORD_SIGN_IN)) {
        queueMicrotask(() => this._leaveShutCabinet(!isUnder(event.url, PIN_PAGES)));
      }
    });
    this._events
      .onUnauthorization()
      .subscribe(() => void this._navigation.navigateRoot(PASSWORD_SIGN_IN));
    this._events
      .onUnknownSession()
      .pipe(switchMap(() => (this._device.isPhone ? this._hasStoredSignIn() : of(false))))
      .subscribe((hasPin) => {
        if (hasPin) this._navigation.navigateRoot(PIN_SIGN_IN).catch(log);
        else this._events.unauthorizationEvent();
      });
  }

  /**
   * Where the sign-in page stands, there is no session: whatever has led there, a bank's hiccup, a
   * typed address or a cabinet that would not open, the next one to come must not find one.
   */
  private _endSession(): void {
    this._signedIn.lock();
    if (this._device.isPhone) return;
    this._session.isAnonymous(false).subscribe((hasSession) => {
      if (!hasSession) return;
      this._user().then(
        (user) => user.logout(),
        () => this._events.unauthorizationEvent(),
      );
    });
  }

  /** The way out at a session's end is a navigation like any other: a tap may overtake it, and it may fail. */
  private _leaveShutCabinet(mayAskPin = true): void {
    const isLeftOpen = () =>
      isInCabinet(this._router.url) &&
      !this._signedIn.isSignedIn &&
      !this._router.currentNavigation();
    if (!isLeftOpen()) return;
    const asksPin$ = this._device.isPhone && mayAskPin ? this._hasStoredSignIn() : of(false);
    asksPin$.subscribe((asksPin) => {
      if (!isLeftOpen()) return;
      this._navigation.navigateRoot(asksPin ? this._pinPage : PASSWORD_SIGN_IN).catch(log);
    });
  }

  private _hasStoredSignIn(): Observable<boolean> {
    return this.checkAuthorized().pipe(catchError(() => of(false)));
  }

  private _resumeSession(): Observable<boolean> {
    return forkJoin([this._timer(), this._user()]).pipe(
      switchMap(([timer, user]) =>
        timer.checkAndResetSessionTimer().pipe(
          switchMap(() => user.getUserInfo()),
          tap({
            error: (error: unknown) => error instanceof UnknownCustomerError && user.logout(),
          }),
        ),
      ),
      map(() => {
        this._signedIn.complete();
        return true;
      }),
    );
  }
}

import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, RedirectCommand } from '@angular/router';
import { Router, RouterStateSnapshot } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, defaultIfEmpty, forkJoin, map, Observable, of } from 'rxjs';
import { switchMap, tap, throwError } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { isMissingCode } from '@bank/core/errors/missing-code.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { AppBackgroundService } from '@bank/core/platform/app-background.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { injectLater } from '@bank/core/utils/inject-later';
import { AppLife } from '@bank/device/app-life';
import { DeviceFacts } from '@bank/device/device-facts';
import { wasClosed } from './closed-tab';
import { UnknownCustomerError } from './model/unknown-customer-error';
import { SignedInService } from './signed-in.service';
import { StoredSignIn } from './stored-sign-in.service';
import { WayOut } from './way-out.service';

const PASSWORD_SIGN_IN = '/account';
const PIN_SIGN_IN = '/pincode/login';
const PIN_PAGES = '/pincode';
const SET_PIN = '/account/pincode';

const isUnder = (url: string, area: string): boolean =>
  `${url.split(/[?#]/)[0]}/`.startsWith(`${area}/`);

/** Decides who may enter the cabinet. It has to exist before the first navigation. */
@Service()
export class AuthenticatorGuardService {
  private readonly _router = inject(Router);
  private readonly _navigation = inject(NavController);
  private readonly _history = inject(RoutingState);
  private readonly _session = inject(SessionIdStoreService);
  private readonly _device = inject(DeviceFacts);
  private readonly _stored = inject(StoredSignIn);
  private readonly _signedIn = inject(SignedInService);
  private readonly _wayOut = inject(WayOut);
  private readonly _wasClosed = wasClosed();
  // A visitor without a session needs neither of these.
  private readonly _timer = injectLater(() =>
    import('./session-time-life.service').then((file) => file.SessionTimeLifeService),
  );
  private readonly _user = injectLater(() =>
    import('./user.service').then((file) => file.UserService),
  );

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
      next: () => {
        void dictionary().then((texts) => texts.initialize(), log);
        // A sign-out on the PIN page has to name the session that the last run left open at the bank.
        this._session.getSession().subscribe({ error: log });
      },
      error: () => void this._navigation.navigateRoot(PASSWORD_SIGN_IN),
    });
    inject(AppLife).resume$.subscribe(() => this.initResume());
  }

  /** Turns a browser without any session away before the cabinet's routes are fetched. */
  canMatch(): Observable<GuardResult> {
    if (this._device.isPhone || this._signedIn.isSignedIn) return of(true);
    if (this._wasClosed) return of(this._router.parseUrl(PASSWORD_SIGN_IN));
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
    return this._stored.asksPin().pipe(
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
    return this._stored.checkAuthorized();
  }

  initResume(): void {
    this._stored
      .asksPin()
      .subscribe((hasPin) =>
        this.updateTimer(hasPin && !isUnder(this._router.url, PASSWORD_SIGN_IN)),
      );
  }

  updateTimer(isDue: boolean): void {
    if (!isDue) return;
    void this._timer().then((timer) => timer.sessionTimeLifeInit && timer.updateTimer());
  }

  prepareInit(): void {
    this._history.loadRouting();
    this._wayOut.watch();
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

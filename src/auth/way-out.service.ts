import { inject, Service } from '@angular/core';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { switchMap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { injectLater } from '@bank/core/utils/inject-later';
import { DeviceFacts } from '@bank/device/device-facts';
import { SignedInService } from './signed-in.service';
import { StoredSignIn } from './stored-sign-in.service';

const SIGN_IN = '/account';
/** They stand there for whoever comes next, unlike the two on which a client chooses a PIN or a password. */
const SIGNED_OUT_PAGES = /^\/account\/(?!pincode|set-new-password)/;

/** Leads a client whose session has ended out of the cabinet. What has to be forgotten is forgotten by then. */
@Service()
export class WayOut {
  private readonly _router = inject(Router);
  private readonly _navigation = inject(NavController);
  private readonly _events = inject(GlobalEventService);
  private readonly _session = inject(SessionIdStoreService);
  private readonly _signedIn = inject(SignedInService);
  private readonly _stored = inject(StoredSignIn);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  private readonly _user = injectLater(() =>
    import('./user.service').then((file) => file.UserService),
  );

  /** To be called before the first navigation. */
  watch(): void {
    this._events.onUnauthorization().subscribe(() => void this._leadTo(SIGN_IN));
    this._events
      .onUnknownSession()
      .pipe(switchMap(() => this._stored.asksPin()))
      .subscribe((asksPin) => {
        if (asksPin) void this._leadTo('/pincode/login');
        else this._events.unauthorizationEvent();
      });
    this._router.events.subscribe((event) => {
      const { url } = this._router;
      const hasArrived = event instanceof NavigationEnd;
      if (hasArrived && url.startsWith('/pincode')) this._signedIn.lock();
      const isOver = hasArrived || event instanceof NavigationError;
      if (isOver && SIGNED_OUT_PAGES.test(url)) this._endSession();
    });
  }

  /** Shuts the cabinet at once; the client comes back with the PIN. */
  toLockScreen(): void {
    this._signedIn.lock();
    void this._leadTo('/pincode/exit');
  }

  /** The way out is a navigation like any other: a tap may overtake it, and its page may fail to open. */
  private async _leadTo(page: string): Promise<void> {
    let next = page;
    try {
      await this._navigation.navigateRoot(page);
    } catch (error) {
      log(error);
      // The same failure would follow at once.
      if (page === SIGN_IN) return;
      next = SIGN_IN;
    }
    // The page on its way counts: a later end may lead elsewhere.
    const place = this._router.currentNavigation()?.extractedUrl.toString() ?? this._router.url;
    if (isInCabinet(place) && !this._signedIn.isSignedIn) void this._leadTo(next);
  }

  /**
   * Where the sign-in page stands, there is no session: whatever has led there, a bank's hiccup, a
   * typed address or a cabinet that would not open, the next one to come must not find one.
   */
  private _endSession(): void {
    this._signedIn.lock();
    if (this._isPhone) return;
    this._session.isAnonymous(false).subscribe((hasSession) => {
      if (!hasSession) return;
      this._user().then(
        (user) => user.logout(),
        () => this._events.unauthorizationEvent(),
      );
    });
  }
}

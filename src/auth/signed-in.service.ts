import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { onSessionEnd, SessionEnds } from '@bank/core/reactive/session-end';

/**
 * Whether the client has proven who they are since the application started. Kept in memory only:
 * every end of a session and the lock screen take it away.
 */
@Service()
export class SignedInService {
  private _isSignedIn = false;
  private readonly _ends = inject(SessionEnds);
  private readonly _navigation = inject(NavController);
  private _waitingUrl?: string;

  constructor() {
    onSessionEnd(() => (this._isSignedIn = false));
    inject(GlobalEventService)
      .onUnauthorization()
      .subscribe(() => (this._waitingUrl = undefined));
  }

  get isSignedIn(): boolean {
    return this._isSignedIn;
  }

  complete(): void {
    this._isSignedIn = true;
  }

  /** Shuts the cabinet until the next sign-in; the stored credentials stay. */
  lock(): void {
    if (this.isSignedIn) this._ends.end('session');
  }

  /** An address of the cabinet that was asked for too early; the latest one counts. */
  openLater(url: string): void {
    this._waitingUrl = url;
  }

  /** The last step of every sign-in: the address that has waited for it, else the main page. */
  openCabinet(): Promise<boolean> {
    const url = this._waitingUrl;
    this._waitingUrl = undefined;
    const toMainPage = () => this._navigation.navigateRoot('/cabinet');
    // An address from outside may lead nowhere.
    return url ? this._navigation.navigateRoot(url).catch(toMainPage) : toMainPage();
  }
}

import { DOCUMENT, inject, Service } from '@angular/core';
import { fromEvent, Subscription } from 'rxjs';
import { BrowserService } from '../platform/browser.service';

/** How near to the window's side a touch belongs to the edge, in px. */
const EDGE = 20;
/** How far it has to travel to count as a swipe, in px. */
const SWIPE = 30;

/** Lets a page take Safari's swipe from the edge, which would leave the page without asking it. */
@Service()
export class EdgeSwipeBackService {
  private readonly _window = inject(DOCUMENT).defaultView as Window;
  private readonly _isSafari = inject(BrowserService).isSafari();
  private _listening?: Subscription;
  private _taken?: { identifier: number; x: number };

  /** From now until `stop()`, a swipe from either edge calls `back`. */
  start(back: () => void): void {
    this.stop();
    if (!this._isSafari) return;
    const touches = (name: string) => fromEvent<TouchEvent>(this._window, name, { passive: false });
    this._listening = touches('touchstart').subscribe((event) => this._take(event));
    this._listening.add(touches('touchend').subscribe((event) => this._release(event, back)));
  }

  stop(): void {
    this._listening?.unsubscribe();
    this._taken = undefined;
  }

  private _take(event: TouchEvent): void {
    const { identifier, clientX: x } = event.touches[0];
    if (x > EDGE && x < this._window.innerWidth - EDGE) return;
    this._taken = { identifier, x };
    event.preventDefault();
  }

  private _release(event: TouchEvent, back: () => void): void {
    const taken = this._taken;
    const touch = Array.from(event.changedTouches).find(
      ({ identifier }) => identifier === taken?.identifier,
    );
    if (!taken || !touch) return;
    this._taken = undefined;
    if (Math.abs(touch.clientX - taken.x) > SWIPE) back();
  }
}

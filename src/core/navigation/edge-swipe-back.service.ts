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
  /** The touch that began at an edge: taken over once it has set off inwards. */
  private _touch?: { identifier: number; x: number; y: number; isTaken: boolean };

  /** From now until `stop()`, a swipe from either edge calls `back`. */
  start(back: () => void): void {
    this.stop();
    if (!this._isSafari) return;
    const touches = (name: string) => fromEvent<TouchEvent>(this._window, name, { passive: false });
    this._listening = touches('touchstart').subscribe((event) => this._watch(event));
    this._listening.add(touches('touchmove').subscribe((event) => this._take(event)));
    this._listening.add(touches('touchend').subscribe((event) => this._release(event, back)));
  }

  stop(): void {
    this._listening?.unsubscribe();
    this._touch = undefined;
  }

  private _watch({ touches }: TouchEvent): void {
    const { identifier, clientX: x, clientY: y } = touches[0];
    const isAtEdge = x <= EDGE || x >= this._window.innerWidth - EDGE;
    this._touch = isAtEdge ? { identifier, x, y, isTaken: false } : undefined;
  }

  /** The first movement decides: along the edge it scrolls the page. */
  private _take(event: TouchEvent): void {
    const touch = this._touch;
    if (!touch) return;
    const { clientX, clientY } = event.touches[0];
    const inwards = touch.x <= EDGE ? clientX - touch.x : touch.x - clientX;
    touch.isTaken ||= inwards > Math.abs(clientY - touch.y);
    if (touch.isTaken) event.preventDefault();
    else this._touch = undefined;
  }

  private _release({ changedTouches }: TouchEvent, back: () => void): void {
    const touch = this._touch;
    const end = Array.from(changedTouches).find(
      ({ identifier }) => identifier === touch?.identifier,
    );
    if (!touch || !end) return;
    this._touch = undefined;
    if (touch.isTaken && Math.abs(end.clientX - touch.x) > SWIPE) back();
  }
}

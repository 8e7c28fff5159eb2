import { Directive, ElementRef, inject, input, signal } from '@angular/core';

interface Point {
  x: number;
  y: number;
}

/** There is no upper limit; what would be too small to find again becomes a tenth. */
export function zoomAfter(zoom: number, factor: number): number {
  const next = zoom * factor;
  return next < 0.05 ? 0.1 : next;
}

/**
 * Zooms the pages inside a scrolling element: by a pinch, or the wheel with Ctrl, which is also how
 * a touchpad tells its pinch. A mouse drags them about.
 */
@Directive({
  selector: '[pageZoom]',
  exportAs: 'pageZoom',
  host: {
    '(touchstart)': 'beginPinch($event)',
    '(touchend)': 'endPinch()',
    '(touchcancel)': 'endPinch()',
    '(pointermove)': 'drag($event)',
  },
})
export class PageZoomDirective {
  /** The element that holds the pages. */
  readonly pages = input.required<HTMLElement>({ alias: 'pageZoom' });
  /** 1 fits a page's width. */
  readonly zoom = signal(1);

  private readonly _scroller = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _pinch: { start: Point; distance: number; factor: number } | null = null;

  constructor() {
    // Both must be able to keep the browser from zooming the whole screen.
    const active = { passive: false };
    this._scroller.addEventListener('touchmove', (event) => this._movePinch(event), active);
    this._scroller.addEventListener('wheel', (event) => this._wheel(event), active);
  }

  /** What lies at the point stays there. */
  zoomBy(factor: number, at = this._pointOfInterest()): void {
    const scroller = this._scroller;
    const { scrollLeft, scrollTop } = scroller;
    const before = this.zoom();
    const after = zoomAfter(before, factor);
    this.zoom.set(after);
    // Set here and not by a binding: the scroll positions need the new size at once.
    this.pages().style.width = `${after * 100}%`;
    scroller.scrollLeft = (scrollLeft + at.x) * (after / before) - at.x;
    scroller.scrollTop = (scrollTop + at.y) * (after / before) - at.y;
  }

  reset(): void {
    this.zoomBy(1 / this.zoom());
    this._scroller.scrollLeft = this._scroller.scrollTop = 0;
  }

  protected beginPinch({ touches }: TouchEvent): void {
    this.endPinch();
    if (touches.length < 2) return;
    const [first, second] = [this._pointOf(touches[0]), this._pointOf(touches[1])];
    const start = { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 };
    const distance = between(touches);
    if (distance) this._pinch = { start, distance, factor: 1 };
  }

  protected endPinch(): void {
    if (!this._pinch) return;
    const { start, factor } = this._pinch;
    this._pinch = null;
    Object.assign(this.pages().style, { transform: 'none', transformOrigin: 'unset' });
    this.zoomBy(factor, start);
  }

  protected drag({ pointerType, buttons, movementX, movementY }: PointerEvent): void {
    if (pointerType === 'mouse' && buttons === 1) this._scroller.scrollBy(-movementX, -movementY);
  }

  /** While the fingers move, the pages are only stretched. */
  private _movePinch(event: TouchEvent & { scale?: number }): void {
    if (!this._pinch || event.touches.length < 2) return;
    if (event.scale !== 1 && event.cancelable) event.preventDefault();
    const { start, distance } = this._pinch;
    const { scrollLeft, scrollTop } = this._scroller;
    const pages = this.pages();
    this._pinch.factor = between(event.touches) / distance;
    pages.style.transformOrigin = `${start.x + scrollLeft - pages.offsetLeft}px ${start.y + scrollTop}px`;
    pages.style.transform = `scale(${this._pinch.factor})`;
  }

  private _wheel(event: WheelEvent): void {
    if (!event.ctrlKey) return;
    event.preventDefault();
    this.zoomBy(Math.exp(-event.deltaY / 300), this._pointOf(event));
  }

  /** The middle of what is seen; but lines are read from their beginning, where the labels stand. */
  private _pointOfInterest(): Point {
    const { scrollLeft, scrollTop, clientWidth, clientHeight } = this._scroller;
    return { x: scrollLeft && clientWidth / 2, y: scrollTop && clientHeight / 2 };
  }

  private _pointOf({ clientX, clientY }: Touch | MouseEvent): Point {
    const { left, top } = this._scroller.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  }
}

function between(touches: TouchList): number {
  const [first, second] = [touches[0], touches[1]];
  return Math.hypot(first.clientX - second.clientX, first.clientY - second.clientY);
}

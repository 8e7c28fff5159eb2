/*
 * Turns a rightward drag of one finger into a shift of the projected content, kept as a share of
 * the window's width. Pointer events go from start through move to release, or to cancel; release
 * hands over to _slide, which runs the content off the edge or back to its place. A null _from
 * means that no drag is in progress, and _isMoving shuts out gestures until a slide has ended.
 */
import { Component, ElementRef, inject, output, signal, ViewEncapsulation } from '@angular/core';

/** Frames that a way over the whole width takes. */
const FRAMES = 30;
/** A finger that went this far up or down before, in px, means the page and not the toast. */
const VERTICAL = 10;

/**
 * Fast at first and slow at the end: half of the frames already cover about 0.69 of the way.
 */
const easeOut = (part: number): number => 1 - (1 - part) ** 1.675;
const toHundredths = (share: number): number => Math.round(share * 100) / 100;

/** Lets the client push its content away to the right. */
@Component({
  selector: 'tv-toasts-swipe',
  template: `
    <div
      class="swipe-menu__container"
      [style.transform]="shift() ? 'translateX(' + shift() * 100 + '%)' : null"
      (pointerdown)="start($event)"
      (pointermove)="move($event)"
      (pointerup)="release($event)"
      (pointercancel)="cancel()"
    >
      <ng-content select="[swipe]" />
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ToastsSwipeComponent {
  readonly deleteToast = output<void>();
  /** How far it is pushed, as a share of its width. */
  protected readonly shift = signal(0);
  private readonly _width = window.innerWidth;
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _from: { x: number; y: number } | null = null;
  private _way: 'none' | 'horizontal' | 'vertical' = 'none';
  private _isMoving = false;

  protected start(event: PointerEvent): void {
    // A press on a button must stay a click, so it starts no drag.
    if (this._isMoving || !event.isPrimary || (event.target as Element).closest('button')) return;
    this._from = { x: event.clientX, y: event.clientY };
    this._way = 'none';
    // With the pointer captured, moves and the release still arrive after the finger has left the
    // element.
    this._element.firstElementChild?.setPointerCapture?.(event.pointerId);
  }

  protected move(event: PointerEvent): void {
    if (this._isMoving || !this._from) return;
    const way = event.clientX - this._from.x;
    if (way <= 0) {
      this.shift.set(0);
    } else if (this._way !== 'horizontal' && Math.abs(event.clientY - this._from.y) >= VERTICAL) {
      // Not final: a later move back within the limit makes the drag horizontal, which then holds
      // until the next start.
      this._way = 'vertical';
    } else {
      this._way = 'horizontal';
      this.shift.set(toHundredths(way / this._width));
    }
  }

  protected release(event: PointerEvent): void {
    if (this._isMoving || !this._from) return;
    const way = event.clientX - this._from.x;
    const share = toHundredths(Math.abs(way) / this._width);
    const isVertical = this._way === 'vertical';
    this._from = null;
    if (way <= 0) return;
    // The distance decides first, even for a vertical drag. At 180 of 360 px the share is 0.5,
    // which leaves 30 - 15 = 15 frames.
    if (way >= this._width / 2) {
      this._slide(share, 1, FRAMES - Math.round(FRAMES * share), () => this.deleteToast.emit());
    } else if (isVertical) {
      this.shift.set(0);
    } else {
      this._slide(share, 0, Math.round(FRAMES * share));
    }
  }

  /** The browser took the gesture over, to scroll. */
  protected cancel(): void {
    this._from = null;
    this.shift.set(0);
  }

  private _slide(from: number, to: number, frames: number, done?: () => void): void {
    this._isMoving = true;
    const step = (frame: number): void => {
      // With zero frames, as after a push of 0.99, the content jumps to its end without a division
      // by zero.
      this.shift.set(frames > 0 ? from + (to - from) * easeOut(frame / frames) : to);
      if (frame < frames) {
        requestAnimationFrame(() => step(frame + 1));
      } else {
        this._isMoving = false;
        done?.();
      }
    };
    step(0);
  }
}

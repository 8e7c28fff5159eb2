import {
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { debounceTime, fromEvent, merge, tap } from 'rxjs';

/** A row that has not moved for so many ms has come to rest, where the browser doesn't say so itself. */
const REST = 120;

/**
 * A row of slides that the browser scrolls and snaps, so that swiping costs no script. It tells
 * which slide has come to rest in its middle.
 */
@Directive({
  selector: '[plateRow]',
  exportAs: 'plateRow',
  host: {
    '(keydown.arrowLeft)': 'turn(-1, $event)',
    '(keydown.arrowRight)': 'turn(1, $event)',
  },
})
export class PlateRowDirective {
  readonly initialSlide = input(0);
  readonly settled = output<number>();
  /** The slide that came to rest last. */
  readonly activeIndex = signal(0);
  /** Till the row rests nobody can tell which slide a tap is meant for. */
  readonly isMoving = signal(false);

  private readonly _row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const moves = fromEvent(this._row, 'scroll', { passive: true }).pipe(
      tap(() => this.isMoving.set(true)),
    );
    const rests = merge(
      moves.pipe(debounceTime(REST)),
      fromEvent(this._row, 'scrollend'),
    ).subscribe(() => this._settle());

    // A page is built before it is shown, and a hidden row has neither width nor position.
    const showing =
      typeof ResizeObserver === 'undefined'
        ? undefined
        : new ResizeObserver(() => this._scrollTo(this.activeIndex()));
    afterNextRender(() => {
      this.activeIndex.set(this.initialSlide());
      this._scrollTo(this.initialSlide());
      showing?.observe(this._row);
    });
    inject(DestroyRef).onDestroy(() => {
      rests.unsubscribe();
      showing?.disconnect();
    });
  }

  /** The index of the slide nearest to the middle. */
  getActiveIndex(): number {
    const distances = this._slides.map((slide) =>
      Math.abs(this._offsetOf(slide) - this._row.scrollLeft),
    );
    return distances.indexOf(Math.min(...distances));
  }

  /** Moves the row at once and without a word: its caller knows. */
  slideTo(index: number): void {
    this.activeIndex.set(index);
    this._scrollTo(index);
  }

  /** At once: if the row glided, a quick Tab would lead into the slide before and bring it back. */
  protected turn(step: number, event: Event): void {
    event.preventDefault();
    this._scrollTo(Math.max(0, this.getActiveIndex() + step));
  }

  private get _slides(): HTMLElement[] {
    return [...this._row.children] as HTMLElement[];
  }

  private _scrollTo(index: number): void {
    const slide = this._slides.at(index);
    if (slide && this._row.clientWidth)
      this._row.scrollTo({ left: this._offsetOf(slide), behavior: 'instant' });
  }

  private _offsetOf(slide: HTMLElement): number {
    return slide.offsetLeft + (slide.offsetWidth - this._row.clientWidth) / 2;
  }

  private _settle(): void {
    if (!this.isMoving()) return;
    this.isMoving.set(false);
    if (!this._row.clientWidth) return;
    // A page that is still on its way takes no taps, so no client has moved its row.
    if (getComputedStyle(this._row).pointerEvents === 'none') {
      this._scrollTo(this.activeIndex());
      return;
    }
    const index = this.getActiveIndex();
    if (index === this.activeIndex()) return;
    // A slide out of reach would take the keyboard's focus with it.
    if (this._row.contains(document.activeElement)) this._row.focus({ preventScroll: true });
    this.activeIndex.set(index);
    this.settled.emit(index);
  }
}

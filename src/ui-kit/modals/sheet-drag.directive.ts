import { Directive, input, output } from '@angular/core';

/** Part of the sheet's height that a slow pull has to pass, and px per ms that close it at once. */
const FAR = 0.3;
const FAST = 0.5;

/** Lets the client pull a sheet down by its top. Frames as high as the screen stay where they are. */
@Directive({
  selector: '[sheetDrag]',
  host: {
    '(pointerdown)': 'start($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'end($event)',
    '(pointercancel)': 'end()',
  },
})
export class SheetDragDirective {
  readonly sheet = input.required<HTMLElement>({ alias: 'sheetDrag' });
  /** The sheet was pulled far or fast enough to close it. */
  readonly dragged = output();
  private _from: PointerEvent | null = null;

  protected start(event: PointerEvent): void {
    const isButton = (event.target as Element).closest('button');
    const isSheet = this.sheet().offsetHeight < window.innerHeight;
    if (isButton || !isSheet || !event.isPrimary) return;
    this._from = event;
    (event.currentTarget as Element).setPointerCapture(event.pointerId);
  }

  protected move(event: PointerEvent): void {
    if (!this._from) return;
    const way = Math.max(0, event.clientY - this._from.clientY);
    this.sheet().style.transition = 'none';
    this.sheet().style.translate = `0 ${way}px`;
  }

  protected end(event?: PointerEvent): void {
    const from = this._from;
    if (!from) return;
    this._from = null;
    // From here the sheet's own motion takes over: on to the edge, or back to its place.
    this.sheet().style.transition = this.sheet().style.translate = '';
    if (!event) return;
    const way = event.clientY - from.clientY;
    const isFast = way > 24 && way / (event.timeStamp - from.timeStamp) > FAST;
    if (isFast || way > this.sheet().offsetHeight * FAR) this.dragged.emit();
  }
}

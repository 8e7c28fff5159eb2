import { Directive, ElementRef, inject } from '@angular/core';
import { ResizableDirective } from './resizable.directive';

/** The handle comes no nearer to the top of the screen. */
const HIGHEST_TOP = 29;

/** The handle of the `resizable` panel around it: up to the top of the screen, and down to where it began. */
@Directive({
  selector: '[grabber]',
  host: {
    style: 'touch-action: none',
    '(pointerdown)': 'start($event)',
    '(pointermove)': 'move($event)',
    '(lostpointercapture)': 'end()',
  },
})
export class GrabberDirective {
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _panel = inject(ResizableDirective);
  /** How far the panel stands above its first place. */
  private _lift = 0;
  private _drag?: { startY: number; down: number; up: number };

  protected start({ clientY, pointerId }: PointerEvent): void {
    const up = Math.max(0, this._host.getBoundingClientRect().top - HIGHEST_TOP);
    this._drag = { startY: clientY, down: this._lift, up };
    this._host.setPointerCapture(pointerId);
    this._panel.dragStart();
  }

  protected move({ clientY }: PointerEvent): void {
    if (!this._drag) return;
    const { startY, down, up } = this._drag;
    const distance = Math.max(-down, Math.min(up, startY - clientY));
    this._lift = down + distance;
    this._panel.dragging(distance);
  }

  protected end(): void {
    this._drag = undefined;
    this._panel.dragEnd();
  }
}

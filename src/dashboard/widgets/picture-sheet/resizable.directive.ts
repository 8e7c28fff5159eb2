import { Directive, ElementRef, inject } from '@angular/core';

/** A panel that its `grabber` moves up and down by its top margin. */
@Directive({ selector: '[resizable]' })
export class ResizableDirective {
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _margin = 0;

  dragStart(): void {
    this._margin = parseInt(getComputedStyle(this._host).marginTop, 10) || 0;
  }

  /** In pixels upwards, from where the drag began. */
  dragging(distance: number): void {
    this._host.style.marginTop = `${this._margin - distance}px`;
  }

  dragEnd(): void {
    this._margin = 0;
  }
}

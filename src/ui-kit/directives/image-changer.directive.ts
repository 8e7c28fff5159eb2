import { Directive, ElementRef, inject, input, OnInit } from '@angular/core';

/** In place of the browser's own sign for a picture that it could not load. */
const EMPTY_PICTURE = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg'/%3E";

/**
 * Shows another picture when one fails to load, an empty one when there is no other, and, if asked,
 * a blinking placeholder until it has loaded.
 */
@Directive({
  selector: '[imageChanger]',
  host: { '(load)': 'removePlaceholder()', '(error)': 'changePicture()' },
})
export class ImageChangerDirective implements OnInit {
  readonly onErrorSrc = input<string | null>();
  readonly loaderAllow = input(false);
  private readonly _picture = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  private _placeholder?: HTMLElement;

  ngOnInit(): void {
    if (!this.loaderAllow() || (this._picture.complete && this._picture.naturalWidth)) return;
    const placeholder = document.createElement('div');
    for (const { name, value } of this._picture.attributes) placeholder.setAttribute(name, value);
    placeholder.removeAttribute('id');
    placeholder.style.animation = 'blinking 1.3s ease-in-out infinite';
    this._picture.after(placeholder);
    // A hidden picture that waits to be scrolled to would never load.
    this._picture.loading = 'eager';
    this._picture.style.display = 'none';
    this._placeholder = placeholder;
  }

  protected removePlaceholder(): void {
    if (!this._placeholder) return;
    this._placeholder.remove();
    this._placeholder = undefined;
    this._picture.style.display = '';
  }

  protected changePicture(): void {
    this.removePlaceholder();
    const other = this.onErrorSrc();
    const hasOther = other && this._picture.getAttribute('src') !== other;
    this._picture.src = hasOther ? other : EMPTY_PICTURE;
  }
}

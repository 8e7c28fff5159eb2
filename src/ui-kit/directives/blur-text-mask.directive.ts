import { Directive, ElementRef, inject, input, OnInit } from '@angular/core';
import { concealMiddle } from './conceal-middle';

const field = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value');

/**
 * Hides the middle of a field's text while the field has no focus; the form's value stays as it is.
 * Fields with `tvMaskNew` do the same by themselves.
 */
@Directive({
  selector: '[blurTextMask]:not([tvMaskNew])',
  exportAs: 'blurTextMask',
  host: { '(focusin)': 'show()', '(focusout)': 'hide()' },
})
export class BlurTextMaskDirective implements OnInit {
  readonly blurTextMask = input<{ enabled?: boolean } | null>();

  private readonly _host = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private _isEnabled = false;
  /** The real text while it is hidden. */
  private _text: string | null = null;

  ngOnInit(): void {
    this._isEnabled = this.blurTextMask()?.enabled ?? false;
    if (!this._isEnabled) return;
    // A form writes without an event, and its new text must not stand in the field in the clear.
    Object.defineProperty(this._host, 'value', {
      configurable: true,
      get: () => field?.get?.call(this._host),
      set: (text: string) => {
        this._write(text);
        this._text = null;
        if (document.activeElement !== this._host) this.hide();
      },
    });
    this.hide();
  }

  protected show(): void {
    if (this._text !== null) this._write(this._text);
    this._text = null;
  }

  protected hide(): void {
    if (!this._isEnabled || this._text !== null) return;
    this._text = this._host.value;
    this._write(concealMiddle(this._text));
  }

  private _write(text: string): void {
    field?.set?.call(this._host, text);
  }
}

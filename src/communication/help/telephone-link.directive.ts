import { DestroyRef, Directive, ElementRef, inject, input, OnInit, Renderer2 } from '@angular/core';
import { DeviceFacts } from '@bank/device/device-facts';

/** A Russian number, however it is written, as it is dialled. */
export function dialledForm(shown: string): string {
  const digits = shown.replace(/\D/g, '');
  return digits.length === 11 && !shown.startsWith('+')
    ? `+7${digits.slice(1)}`
    : shown.replace(/[^\d+]/g, '');
}

/** Makes a link dial a number. */
@Directive({ selector: '[telephoneLink]', host: { style: 'white-space: nowrap' } })
export class TelephoneLinkDirective implements OnInit {
  readonly telephoneLink = input.required<string>();
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  private readonly _renderer = inject(Renderer2);
  private readonly _destroyed = inject(DestroyRef);

  ngOnInit(): void {
    if (!(this._element instanceof HTMLAnchorElement)) return;
    // In a browser too: without an address a link takes no focus.
    const address = (this._element.href = `tel:${this.telephoneLink()}`);
    if (this._isPhone) return;
    this._destroyed.onDestroy(
      this._renderer.listen(this._element, 'click', (event: Event) => {
        event.preventDefault();
        window.open(address, '_self');
      }),
    );
  }
}

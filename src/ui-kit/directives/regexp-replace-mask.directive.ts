import { Directive, ElementRef, inject, input, linkedSignal } from '@angular/core';

/** Keeps the characters that a pattern matches out of a field, typed or pasted. */
@Directive({
  selector: '[regexpReplaceMask]',
  host: { '(paste)': 'refusePaste($event)', '(beforeinput)': 'refuseInput($event)' },
})
export class RegexpReplaceMaskDirective {
  readonly regexpReplaceMask = input<RegExp | null>();
  /** An empty pattern leaves the former one in force. */
  private readonly _forbidden = linkedSignal<RegExp | null | undefined, RegExp | null | undefined>({
    source: this.regexpReplaceMask,
    computation: (pattern, former) => pattern || former?.value,
  });
  private readonly _host = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  constructor() {
    // Before the form reads the field.
    this._host.addEventListener('input', (event) => this._takeOut(event as InputEvent), true);
  }

  protected refusePaste(event: ClipboardEvent): void {
    if (this._isForbidden(event.clipboardData?.getData('text'))) event.preventDefault();
  }

  protected refuseInput(event: InputEvent): void {
    if (this._isForbidden(event.data)) event.preventDefault();
  }

  /** On-screen keyboards that compose words let nobody refuse what they write. */
  private _takeOut({ data }: InputEvent): void {
    if (!data || !this._isForbidden(data)) return;
    const { value, selectionStart } = this._host;
    const end = selectionStart ?? value.length;
    const start = end - data.length;
    if (value.slice(start, end) !== data) return;
    const allowed = [...data].filter((character) => !this._isForbidden(character)).join('');
    this._host.value = value.slice(0, start) + allowed + value.slice(end);
    if (selectionStart !== null) {
      this._host.setSelectionRange(start + allowed.length, start + allowed.length);
    }
  }

  private _isForbidden(text: string | null | undefined): boolean {
    const forbidden = this._forbidden();
    // Not `test`: a global pattern would go on where its last match ended.
    return !!forbidden && !!text && text.search(forbidden) >= 0;
  }
}

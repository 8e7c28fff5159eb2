import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

const unseen = /[\u00ad\u200b\u200e\u200f\u202a-\u202e\u2060\u2066-\u2069\ufeff]/g;
const blanks = /[\u00a0\u2000-\u200a\u202f]/g;
/** Of a chosen file the field holds the name; and a password may have such a sign for good. */
const fields = 'textarea, input:not([type=file], [autocomplete$=password])';

/**
 * Address books, messengers and tables put marks into what is copied there that nobody sees: which
 * way a number runs, where it may be parted. No field gets them, or 150 000 would be read as 150.
 */
export function start(): void {
  fromEvent<InputEvent>(inject(DOCUMENT), 'input', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target, isComposing }) => {
      const field = target as HTMLInputElement;
      // A phone's keyboard composes each word, and writes letters twice into a field that changes.
      if (isComposing || !field.matches(fields)) return;
      const { value, selectionEnd } = field;
      const plain = plainText(value);
      if (plain === value) return;
      field.value = plain;
      if (selectionEnd === null) return;
      const caret = plainText(value.slice(0, selectionEnd)).length;
      field.setSelectionRange(caret, caret);
    });
}

function plainText(text: string): string {
  return text.replace(unseen, '').replace(blanks, ' ');
}

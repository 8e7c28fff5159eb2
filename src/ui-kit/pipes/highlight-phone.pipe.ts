import { Pipe, PipeTransform } from '@angular/core';
import { markStretch } from './mark-stretch';

/**
 * A formatted phone as markup, the typed digits inside a `mark` with the brackets, blanks and dashes
 * between them. In the country code 7 and 8 are the same.
 */
@Pipe({ name: 'highlightPhone' })
export class HighlightPhonePipe implements PipeTransform {
  transform(phone: string | null | undefined, query: string | number | null | undefined): string {
    if (!phone) return '';
    const typed = String(query ?? '').replace(/[()\s-]/g, '');
    const places = [...phone.matchAll(/[^()\s-]/g)].map(({ index }) => index);
    const first = places.findIndex(
      (_, from) =>
        typed && [...typed].every((character, at) => matches(phone, places[from + at], character)),
    );
    return first < 0
      ? markStretch(phone, -1, 0)
      : markStretch(phone, places[first], places[first + typed.length - 1] + 1);
  }
}

function matches(phone: string, place: number | undefined, typed: string): boolean {
  if (place === undefined) return false;
  const isCountryCode = place < 2 && /[78]/.test(phone[place]) && /[78]/.test(typed);
  return isCountryCode || phone[place] === typed;
}

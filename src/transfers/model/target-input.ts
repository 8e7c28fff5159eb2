import { passesLuhn } from '@bank/forms/validation/luhn';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { spacedCard } from './transfer-confirmation-model';

/** What stands in the one field that takes a phone, a card or a name. */
export interface TargetInput {
  /** `main`: neither a phone nor a card. */
  inputType: 'main' | 'phone' | 'card';
  /** A phone's digits after "+7", a card's digits, or the text itself. */
  query: string;
  shown: string;
  /** It looks like a phone, but like no Russian one. */
  isForeign?: boolean;
}

export const EMPTY_TARGET: TargetInput = { inputType: 'main', query: '', shown: '' };

const PHONE_DIGITS = 10;
const CARD_DIGITS = 16;
const SHORTEST_CARD = 13;
const TEXT_LENGTH = 20;

const digitsOf = (text: string): string => text.replace(/\D/g, '');

/** Reads the field after an edit. The first character says what is being entered. */
export function readTarget(edited: string, before: TargetInput = EMPTY_TARGET): TargetInput {
  const text = edited.trimStart();
  if (/^[2-6]/.test(text)) {
    const query = digitsOf(text).slice(0, CARD_DIGITS);
    return { inputType: 'card', query, shown: spacedCard(query) ?? '' };
  }
  if (!/^\(?[+789]/.test(text)) {
    const query = text.slice(0, TEXT_LENGTH);
    return { inputType: 'main', query, shown: query };
  }
  if (text === '+') return { inputType: 'phone', query: '', shown: text };

  const query = phoneDigits(text, before);
  if (query === null) return { inputType: 'main', query: text, shown: text, isForeign: true };
  const shown = query
    .replace(/^(\d{3})(\d)/, '$1 $2')
    .replace(/^(.{7})(\d)/, '$1-$2')
    .replace(/^(.{10})(\d)/, '$1-$2');
  return { inputType: 'phone', query, shown: `+7 ${shown}`.trimEnd() };
}

/** Null for a number that only cutting would make a Russian one. */
function phoneDigits(text: string, before: TargetInput): string | null {
  if (/^\+\s*[^7\s]/.test(text)) return null;
  const rest = text.replace(/^\+?\s*[78]/, '');
  const digits = digitsOf(rest);
  if (digits.length <= PHONE_DIGITS) return readPhone(text) ?? digits;
  const isOneKeyTooMany = before.inputType === 'phone' && text.length === before.shown.length + 1;
  if (isOneKeyTooMany) return before.query;
  // A whole number, pasted behind the "+7" that stood there.
  return before.shown === '+7' ? readPhone(rest) : null;
}

export function isCompleteTarget({ inputType, query }: TargetInput): boolean {
  if (inputType === 'phone') return query.length === PHONE_DIGITS;
  return inputType === 'card' && query.length >= SHORTEST_CARD && passesLuhn(query);
}

export function isMistypedCard({ inputType, query }: TargetInput): boolean {
  return inputType === 'card' && query.length === CARD_DIGITS && !passesLuhn(query);
}

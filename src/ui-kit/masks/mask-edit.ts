import { Mask } from './mask';

export interface FieldEdit {
  /** The field's text before the client's edit, as the mask left it. */
  before: string;
  /** The text and the caret as the browser left them. */
  after: string;
  caret: number;
}

export interface MaskedText {
  text: string;
  caret: number;
  isDeletion: boolean;
}

/** Brings a text that the client has just edited back into the form of its mask. */
export function editMasked(mask: Mask, edit: FieldEdit): MaskedText {
  const range = withRange(edit);
  return range.from === range.caret ? maskDeletion(mask, range) : maskInsertion(mask, range);
}

/**
 * What the client has put into the field at once, when it is long enough to be a whole phone
 * number: from the clipboard, the browser's memory or a keyboard's suggestion.
 */
export function findWholePhone(mask: Mask, edit: FieldEdit): string | null {
  const { before, after, caret, from } = withRange(edit);
  const inserted = after.slice(from < mask.start.length ? 0 : from, caret);
  if (inserted.replace(/\D/g, '').length >= 10) return inserted;
  // Many type the 8 of a mobile number by habit after the printed +7: the eleventh digit shows it.
  const typed = mask.unmaskValue(before) + after.slice(from, caret);
  const isAtEnd = caret === after.length;
  return isAtEnd && typed.length > mask.slots && /^[78]9\d{9}$/.test(typed) ? typed : null;
}

/** An edit with the range of the former text that it replaced; what it put there stands before the caret. */
interface RangeEdit extends FieldEdit {
  from: number;
  to: number;
}

function withRange(edit: FieldEdit): RangeEdit {
  const { before, after, caret } = edit;
  const to = before.length - (after.length - caret);
  if (to < 0 || before.slice(to) !== after.slice(caret)) {
    // The browser's memory fills a field without a caret: everything is new.
    return { before: '', after, caret: after.length, from: 0, to: 0 };
  }
  let from = 0;
  while (from < Math.min(caret, to) && before[from] === after[from]) from++;
  return { ...edit, from, to };
}

/** The length of the printed beginning that can't be edited away. */
function printedLength(mask: Mask, text: string): number {
  return mask.options.printMask && text.startsWith(mask.start) ? mask.start.length : 0;
}

function maskInsertion(mask: Mask, { before, after, caret, from, to }: RangeEdit): MaskedText {
  const printed = printedLength(mask, before);
  let begun = after.slice(0, caret);
  if (printed) {
    const isInside = from < printed;
    const inserted = isInside ? begun : after.slice(from, caret);
    begun =
      mask.start +
      (isInside ? '' : before.slice(printed, from)) +
      inserted.replace(mask.options.printMask ?? '', '');
  }
  // A point ends the day: "1." is the first, not the beginning of the tenth.
  if (mask.isForDates) begun = begun.replace(/(?<!\d)\d(?=[.,/юб\s-])/gi, '0$&');
  const text = mask.maskValue(begun + before.slice(Math.max(to, printed)));
  return {
    text,
    caret: Math.min(mask.placeAfter(mask.unmaskValue(begun).length), text.length),
    isDeletion: false,
  };
}

function maskDeletion(mask: Mask, { before, after, caret, from, to }: RangeEdit): MaskedText {
  const printed = printedLength(mask, before);
  if (from < printed) {
    const text = mask.maskValue(mask.start + before.slice(Math.max(to, printed)));
    return { text, caret: to > printed ? printed : caret, isDeletion: true };
  }
  if (!mask.unmaskValue(after)) {
    return { text: printed ? mask.start : '', caret, isDeletion: true };
  }
  // The form gets the bare characters wherever the fixed ones stand: the text behind the caret may
  // wait for the next character. A masked value must look as it is sent.
  if (mask.options.unMask) return { text: after, caret, isDeletion: true };
  const text = mask.maskValue(after);
  const left = mask.unmaskValue(after.slice(0, caret)).length;
  const place = left && mask.placeAfter(left - 1) + 1;
  return { text, caret: Math.min(place, text.length), isDeletion: true };
}

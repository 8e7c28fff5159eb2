import { TypedText } from '@bank/ui-kit/masks/typed-text';
import { AmountControlModel } from '../../model/amount-control-model';

/**
 * Brings the text of an amount into shape after an edit. The caret keeps its place among the
 * digits, whatever blanks come and go between them.
 */
export function shapeAmount(rules: AmountControlModel, { text, caret }: TypedText): TypedText {
  const separator = rules.DecimalSeparator;
  const cleared = rules.valueClear(text);
  const written = rules.IsIntegerOnly ? rules.setToInteger(cleared) : cleared;
  const padded = written.startsWith(separator) ? `0${written}` : written;
  const trimmed = padded.replace(/^0+(?=\d)/, '');
  const shaped = rules.valueSeparate(rules.valueToString(trimmed));

  const isAtEnd = caret >= text.length;
  const signsBefore =
    rules.valueClear(text.slice(0, caret)).length + trimmed.length - written.length;
  return { text: shaped, caret: isAtEnd ? shaped.length : placeAfter(shaped, signsBefore) };
}

/** The place right after so many characters that are no blanks. */
function placeAfter(text: string, count: number): number {
  let place = 0;
  for (let left = count; left > 0 && place < text.length; place++) {
    if (text[place] !== ' ') left--;
  }
  return place;
}

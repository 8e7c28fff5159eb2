import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';

const plainSigns: readonly [written: RegExp, plain: string][] = [
  [/[«»“”„]/g, '"'],
  [/[‘’]/g, "'"],
  [/[–—]/g, '-'],
  [/[\u00a0\u202f]/g, ' '],
];

/**
 * A message to the payee. An iPhone writes «» for a typed ", and copied texts bring dashes and blanks
 * of their own: other banks take the plain signs alone.
 */
export class MessageControlModel extends TextAreaControlModel {
  override cleanText(text: string): string {
    return super.cleanText(
      plainSigns.reduce((plain, [written, sign]) => plain.replace(written, sign), text),
    );
  }
}

import { ValidatorFn } from '@angular/forms';
import {
  TextAreaControlModel,
  TextAreaControlModelOptions,
} from '@bank/forms/model/text-area-control-model';
import { patternValidator } from '@bank/forms/model/text-control-model';

const plainSigns: readonly [written: RegExp, plain: string][] = [
  [/[«»“”„]/g, '"'],
  [/[‘’]/g, "'"],
  [/[–—]/g, '-'],
  [/[\u00a0\u202f]/g, ' '],
  [/…/g, '...'],
];

const message =
  'Можно использовать русские и латинские буквы, цифры и знаки . , : ; ! ? ( ) - + № %';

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

  /** A message in signs that are not taken is told which ones are. */
  protected override getValidators(options?: TextAreaControlModelOptions): ValidatorFn[] {
    const { regexp, ...others } = options ?? {};
    if (!regexp) return super.getValidators(options);
    const findFault = patternValidator(regexp);
    return [
      ...super.getValidators(others),
      (control) => findFault(control) && { pattern: { message } },
    ];
  }
}

/*
 * Models a multi-line text whose cleaning adapts to whether line breaks are accepted. That is
 * found by running the inherited `cleanText` on a sample, so there is no separate flag to keep in
 * step. Text on its way to the view passes through the same cleaning.
 */
import { ValidatorFn, Validators } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';
import { patternValidator } from './text-control-model';

export interface TextAreaControlModelOptions extends ControlModelOptions {
  regexp?: string | RegExp;
  maxLength?: number;
  maxRows?: number;
  minRows?: number;
  showSymbolsCount?: boolean;
}

export class TextAreaControlModel extends ControlModel<string | null> {
  declare ControlOptions: TextAreaControlModelOptions;
  @tracked accessor MaxLength: number | undefined;
  @tracked accessor MaxRows: number | undefined;
  @tracked accessor MinRows: number | undefined;
  @tracked accessor ShowSymbolsCount: boolean | undefined;

  constructor(name: string, value?: string | null, options?: TextAreaControlModelOptions) {
    super(name, ControlType.TextArea, value, options);
    this.start(value, options);
  }

  override setOptions(options?: TextAreaControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    // Omitted options keep the current limits, so a partial update doesn't clear the others.
    this.MaxLength = options?.maxLength ?? this.MaxLength;
    this.MaxRows = options?.maxRows ?? this.MaxRows;
    this.MinRows = options?.minRows ?? this.MinRows;
    this.ShowSymbolsCount = options?.showSymbolsCount ?? this.ShowSymbolsCount;
  }

  /** The field takes no line breaks. */
  get isOneLine(): boolean {
    // Calls the inherited method because the override below reads this getter and would recurse
    // without end. The dots keep the break inside the text, where trimming the ends can't remove
    // it.
    return !super.cleanText('.\n.').includes('\n');
  }

  /** Where the field takes no line breaks, the words of copied lines still stay apart. */
  override cleanText(text: string): string {
    // "a\nb" becomes "a b", and a run of breaks becomes one space. The lookahead leaves the next
    // character unconsumed, so the single-letter lines of "a\nb\nc" are all parted. A break beside
    // a space is left to the inherited cleaning.
    return super.cleanText(this.isOneLine ? text.replace(/(\S)[\r\n]+(?=\S)/g, '$1 ') : text);
  }

  protected override viewFormat(value: string | null | undefined): unknown {
    // Null, undefined and an empty text are returned as they are, without cleaning.
    return value && this.cleanText(value);
  }

  protected override getValidators(options?: TextAreaControlModelOptions): ValidatorFn[] {
    // Without options even the inherited validators are left out.
    if (!options) return [];
    return [
      ...super.getValidators(options),
      ...(options.regexp ? [patternValidator(options.regexp)] : []),
      ...(options.maxLength ? [Validators.maxLength(options.maxLength)] : []),
    ];
  }
}

/*
 * Prepares a text field for phone numbers by filling in telephone defaults before the text model
 * sees the options. The constructor and `setOptions` both send their options through `complete`,
 * which writes into the caller's record, so a record shared between fields carries these defaults
 * along.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { DEFAULT_PHONE_MASK } from '@bank/ui-kit/masks/mask-options';
import { validatePhone } from '../validation/phone-validator';
import { ChangeOptions } from './control-model-options';
import { ExtraControlType } from './control-type';
import { TextControlModel, TextControlModelOptions } from './text-control-model';

export interface PhoneControlModelOptions extends TextControlModelOptions {
  showLastTransfers?: boolean;
}

/** A phone number with its country code. */
export class PhoneControlModel extends TextControlModel {
  declare ControlOptions: PhoneControlModelOptions;
  @tracked accessor showLastTransfers = false;

  constructor(name: string, value?: string | null, options?: PhoneControlModelOptions) {
    super(name, value, complete(options));
    this.Type = ExtraControlType.Phone;
    this.start(value, options);
  }

  override setOptions(options?: PhoneControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(complete(options), change);
    // An omitted flag keeps its current state, while an explicit false switches it off.
    this.showLastTransfers = options?.showLastTransfers ?? this.showLastTransfers;
  }
}

/** Fills what the caller left out, in the caller's own record. */
function complete(options?: PhoneControlModelOptions): PhoneControlModelOptions | undefined {
  // Without options nothing is filled in and undefined is passed on. `inputType` is overwritten
  // even if given; the rest yield to the caller, so an empty `customValidators` list leaves out
  // the phone check.
  return (
    options &&
    Object.assign(options, {
      inputType: 'tel',
      tvMask: options.tvMask ?? { mask: DEFAULT_PHONE_MASK, unMask: true },
      placeholder: options.placeholder ?? '+X (XXX) XXX-XX-XX',
      customValidators: options.customValidators ?? [validatePhone()],
    })
  );
}

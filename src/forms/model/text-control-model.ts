import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { BehaviorSubject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { FormControlOptions } from '@bank/core/settings/form-control-options';
import { isNil } from '@bank/core/utils/values';
import { Mask } from '@bank/ui-kit/masks/mask';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType, PasswordShowMode } from './control-type';

/** Asks another object whether account and BIK go together. */
export interface AccountBikCheck {
  check(): boolean;
}

export interface TextControlModelOptions extends ControlModelOptions {
  autocapitalize?: string;
  /** Hides the middle of the value while the field has no focus. */
  blurTextMask?: { enabled?: boolean };
  tvMask?: MaskOptions | null;
  regexp?: string | RegExp;
  minLength?: number;
  maxLength?: number;
  /** `transparent`: for dark backgrounds. */
  styleType?: string;
  /** No eye button on a secret field. */
  hideIcon?: boolean;
  showContactsIcon?: boolean;
  /** Numbers of other countries are taken, too: an international mask says so by itself. */
  foreignContacts?: boolean;
  inputMode?: string;
  autocomplete?: string;
  id?: string;
  selectOnFocus?: boolean;
  carriageToEnd?: boolean;
  accbik?: AccountBikCheck;
}

/** Fields that take a phone number also without a mask. */
const phoneNames = ['Phone', 'PhoneNumber', 'PHONEOTHER', 'ActualPhone', 'MPHONE'];

export class TextControlModel extends ControlModel<string | null> {
  declare ControlOptions: TextControlModelOptions;
  @tracked accessor Autocapitalize = 'on';
  @tracked accessor BlurTextMask: TextControlModelOptions['blurTextMask'];
  @tracked accessor TvMask: MaskOptions | null = null;
  @tracked accessor MaxLength: number | undefined;
  @tracked accessor styleType: string | undefined;
  @tracked accessor hideIcon: boolean | undefined;
  @tracked accessor showContactsIcon: boolean | undefined;
  @tracked accessor InputMode: string | undefined;
  @tracked accessor Autocomplete: string | undefined;
  @tracked accessor Id: string | undefined;
  /** For a filter's search, set by its screen: a search is applied, so the filter shows its chip. */
  @tracked accessor ShowSearchBar = false;
  /** The text in the field is the applied one; otherwise `PrevValue` is. */
  @tracked accessor ActiveSearchBtn = false;
  @tracked accessor PrevValue = '';
  Regexp: RegExp | undefined;
  ViewPasswordType: PasswordShowMode =
    FormControlOptions.Instance.PasswordShowControlOptionsDefault;
  selectOnFocus: boolean | undefined;
  carriageToEnd: boolean | undefined;
  /** A screen asks the field to take the focus (true) or to give it up (false). */
  readonly OnRequireChangeFocus = new BehaviorSubject<boolean | null>(null);

  constructor(name: string, value?: string | null, options?: TextControlModelOptions) {
    super(name, ControlType.Text, value, options);
    this.InputType ??= 'text';
    this.start(value, options);
  }

  override get elementId(): string {
    return this.Id ?? super.elementId;
  }

  override setOptions(options?: TextControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    if (!options) return;
    this.Autocapitalize = options.autocapitalize || this.Autocapitalize;
    this.BlurTextMask = options.blurTextMask;
    if ('tvMask' in options) this.TvMask = options.tvMask ?? null;
    this.Regexp = options.regexp ? withoutMemory(options.regexp) : this.Regexp;
    this.MaxLength = options.maxLength ?? this.MaxLength;
    this.styleType = options.styleType ?? this.styleType;
    this.hideIcon = options.hideIcon ?? this.hideIcon;
    this.showContactsIcon = options.showContactsIcon ?? this.showContactsIcon;
    this.InputMode = options.inputMode ?? this.InputMode;
    if ('autocomplete' in options) this.Autocomplete = options.autocomplete;
    if ('id' in options) this.Id = options.id;
    this.selectOnFocus = options.selectOnFocus ?? this.selectOnFocus;
    this.carriageToEnd = options.carriageToEnd ?? this.carriageToEnd;
  }

  /** `TvMask`, told whether the field is for a phone number: its places alone may be an INN's as well. */
  get fieldMask(): MaskOptions | null {
    const isPhone = this.showContactsIcon || phoneNames.includes(this.Name);
    return this.TvMask && isPhone ? { isPhone, ...this.TvMask } : this.TvMask;
  }

  /** A phone field without a mask reads whole numbers by itself. */
  get isPhoneField(): boolean {
    return !this.TvMask && phoneNames.includes(this.Name);
  }

  /** In a phone field without a mask, a whole number also gets one form, whatever stands in front of it. */
  override cleanText(text: string): string {
    const phone = this.isPhoneField && text.replace(/\D/g, '').length > 10 ? readPhone(text) : null;
    return super.cleanText(phone ? this._phoneForm(phone, text) : text);
  }

  protected override getValidators(options?: TextControlModelOptions): ValidatorFn[] {
    if (!options) return [];
    const { minLength, regexp, accbik } = options;
    return [
      ...super.getValidators(options),
      ...(minLength ? [Validators.minLength(minLength)] : []),
      ...(regexp ? [patternValidator(regexp)] : []),
      ...(accbik ? [accountValidator(accbik)] : []),
    ];
  }

  /** In the form that the field will give it, so that form and field agree from the start. */
  protected override viewFormat(value: string | null | undefined): unknown {
    if (isNil(value)) return value;
    const isCut = this.isPhoneField || this.InputType === 'number';
    const text = this.cleanText(String(value)).slice(0, isCut ? this.MaxLength : undefined);
    const mask = Mask.of(this.fieldMask);
    return mask ? mask.formValue(mask.maskValue(mask.readValue(text))) : text;
  }

  /** The usual form, or the first other one that the field takes whole. */
  private _phoneForm(phone: string, text: string): string {
    const usual = this.Name === 'MPHONE' ? phone : `+7${phone}`;
    const isTaken = (form: string): boolean =>
      form.length <= (this.MaxLength ?? Infinity) &&
      !this.Control.validator?.(new FormControl(form));
    return [usual, text, `7${phone}`, `8${phone}`, phone].find(isTaken) ?? usual;
  }
}

export function accountValidator(accbik: AccountBikCheck): ValidatorFn {
  return () => (accbik.check() ? null : { bikacc: {} });
}

/** The whole value must match a text; a compiled expression may match anywhere. */
export function patternValidator(pattern: string | RegExp): ValidatorFn {
  return Validators.pattern(typeof pattern === 'string' ? pattern : withoutMemory(pattern));
}

/** A global expression remembers where it has stopped and would judge every second value only. */
function withoutMemory(pattern: string | RegExp): RegExp {
  const { source, flags } = new RegExp(pattern);
  return new RegExp(source, flags.replace(/[gy]/g, ''));
}

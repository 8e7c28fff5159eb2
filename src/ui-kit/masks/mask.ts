import { DEFAULT_PHONE_MASK, DefaultMaskRules, MaskOptions } from './mask-options';
import { readPhone } from './read-phone';

interface MaskPosition {
  char: string;
  /** What an editable position accepts; a fixed one has none. */
  rule?: RegExp | string;
}

interface Fitted {
  /** The masked text: up to the position after the last accepted character. */
  text: string;
  /** The accepted characters. */
  accepted: string;
}

/** Fits texts to a mask. */
export class Mask {
  readonly length: number;
  /** How many characters the client gives. */
  readonly slots: number;
  /** What a field shows before its first editable position. */
  readonly start: string;
  private readonly _positions: MaskPosition[];
  private readonly _firstEditable: number;
  private readonly _printed: string;

  constructor(readonly options: MaskOptions) {
    const rules = { ...DefaultMaskRules, ...options.rules };
    const mask = options.mask ?? '';
    this._printed = options.printMask ?? '';
    this._positions = [
      ...Array.from(this._printed, (char) => ({ char })),
      ...Array.from(mask.replace(this._printed, ''), (char) => ({ char, rule: rules[char] })),
    ];
    this.length = this._positions.length;
    this.slots = this._positions.filter(({ rule }) => rule).length;
    this._firstEditable = Math.max(
      0,
      this._positions.findIndex(({ rule }) => rule),
    );
    this.start = this._positions
      .slice(0, this._firstEditable)
      .map(({ char }) => char)
      .join('');
  }

  /** None when the options are missing or switch masking off. */
  static of(options: MaskOptions | null | undefined): Mask | null {
    return options?.mask && options.enabled !== false ? new Mask(options) : null;
  }

  /** Whether it takes Russian phone numbers and no others. */
  get isForPhones(): boolean {
    const { mask = '', isPhone = false } = this.options;
    if (this._hasPlus) return mask.startsWith('+7') || mask === DEFAULT_PHONE_MASK;
    return isPhone && this.slots === 10;
  }

  /** Whether it takes the phone numbers of any country. */
  get isInternational(): boolean {
    return this._hasPlus && !this.isForPhones;
  }

  get isForDates(): boolean {
    return this.options.mask === '99.99.9999';
  }

  private get _hasPlus(): boolean {
    return !!this.options.mask?.startsWith('+');
  }

  maskValue(text: string): string {
    return text || this._printed ? this._fit(text).text : '';
  }

  unmaskValue(text: string): string {
    return text ? this._fit(text).accepted : '';
  }

  /**
   * The masked text of a phone number given as a whole, with or without its country code; null for
   * one that no Russian phone has.
   */
  maskPhone(text: string): string | null {
    const number = readPhone(text);
    return number && this.maskValue((this._hasPlus ? '+7' : this.start) + number);
  }

  /**
   * A value as it may reach the field from outside: a phone number loses the country code that the
   * mask prints itself, one that no Russian phone has is not taken.
   */
  readValue(value: string): string {
    const digits = value.replace(/\D/g, '');
    // Where the client types the country code, too, ten digits may be a number still being typed.
    const isWhole =
      digits.length > 10 || (digits.length === 10 && (this.slots === 10 || digits[0] === '9'));
    return this.isForPhones && isWhole ? (this.maskPhone(value) ?? '') : value;
  }

  /** What the form gets for a masked text. */
  formValue(masked: string): string {
    return this.options.unMask ? this.unmaskValue(masked) : masked;
  }

  /** The place in a masked text where the next character after so many accepted ones goes. */
  placeAfter(accepted: number): number {
    let place = 0;
    for (let left = accepted; place < this.length; place++) {
      if (this._positions[place].rule && left-- === 0) break;
    }
    return place;
  }

  private _fit(text: string): Fitted {
    const values: string[] = [];
    let last = -1;
    const begun = this._skipPrinted(text);
    let index = begun ?? 0;
    let place = begun === null ? 0 : this._firstEditable;
    while (place < this.length && index < text.length) {
      const { char, rule } = this._positions[place];
      if (rule) {
        if (text[index].search(rule) === 0) {
          values[place] = text[index];
          last = Math.min(++place, this.length - 1);
        }
        index++;
      } else {
        // A character of the mask itself, typed or pasted along; after an unread printed start it is the client's.
        if (text[index] === char && (begun !== null || !this._printed)) index++;
        place++;
      }
    }
    if (last < 0) last = this._printed ? this._firstEditable - 1 : Math.min(3, this.length - 1);
    return {
      text: this._positions
        .slice(0, last + 1)
        .map(({ char, rule }, at) => (rule ? (values[at] ?? '') : char))
        .join(''),
      accepted: values.join(''),
    };
  }

  /** How much of the text is the mask's printed start; null when it doesn't begin with it. */
  private _skipPrinted(text: string): number | null {
    if (!this._printed || !text) return null;
    let index = 0;
    for (const char of this.start) {
      if (text[index] === char) index++;
    }
    return index >= this._printed.length ? index : null;
  }
}

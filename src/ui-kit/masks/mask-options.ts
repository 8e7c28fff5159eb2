export interface MaskOptions {
  /** Each character is either a rule's (an editable position) or fixed. Without it masking is off. */
  mask?: string;
  enabled?: boolean;
  /** The form gets the accepted characters alone; otherwise the masked text. */
  unMask?: boolean;
  /** While the client types, the form gets only complete or empty texts. */
  emitOnComplete?: boolean;
  /** A field without the focus shows the accepted characters alone. */
  clearOnBlur?: boolean;
  /** The beginning of the mask that is always shown, such as "+7". */
  printMask?: string;
  /** Further rule characters, each with the pattern of the one character that it accepts. */
  rules?: Record<string, RegExp | string>;
  charPlaceHolder?: string;
  /** Its ten places are those of a Russian phone number, though it prints no "+7". */
  isPhone?: boolean;
}

/** The mask of a phone field that names none: a Russian number, whose 7 the client types too. */
export const DEFAULT_PHONE_MASK = '+9 (999) 999-99-99';

export const DefaultMaskRules: Readonly<Record<string, RegExp>> = {
  z: /[a-zа-я]/,
  Z: /[A-ZА-Я]/,
  a: /[a-zа-яA-ZА-Я]/,
  '*': /[0-9a-zA-Z]/,
  '@': /[0-9a-zа-яA-ZА-Я]/,
  '9': /[0-9]/,
  '?': /9/,
};

/*
 * Builds input masks as plain data: a pattern, and rules telling which of its characters stand for
 * a digit.
 */
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';

/**
 * Shared by all the masks: without the global flag, the expression keeps no position between
 * tests.
 */
const digit = /[0-9]/;
/**
 * Only `0` gets a rule here; the 7 in '+7' has none.
 */
const digits = (mask: string): MaskOptions => ({ mask, rules: { '0': digit } });

/** Masks that several forms share. */
export const InputMaskOptions = {
  PhoneMaskOptions: { ...digits('+7 (000) 000-00-00'), unMask: true, printMask: '+7' },
  CardMaskOptions: digits('0000 0000 0000 0000'),
  DateMaskOptions: { mask: 'дд-мм-гггг', rules: { д: digit, м: digit, г: digit } },
  InnMaskOptions: digits('000000000000'),
  InnRecipientTaxMaskOptions: digits('000000000000'),
  InnRecipientSelfMaskOptions: digits('0000000000'),
  AccNumberMask: digits('00000000000000000000'),
  DocNumberMask: digits('000000000000000'),
  KppMaskMaskOptions: digits('000000000'),
  BikMaskMaskOptions: digits('000000000'),
  BeneficiaryAccNumberMaskOptions: digits('00000 000 0 0000 0000000'),
} satisfies Record<string, MaskOptions>;

import { BANK_SCHEME, checkLink } from '@bank/core/links/check-link';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { QrCodeInfo } from './model/payment-replies';

/**
 * What a scanned or opened text is. The last three lead to the operator of the Faster Payments
 * System: to the host of its subscriptions, to that of its payments, or elsewhere in its domain.
 */
export type CodeKind =
  | 'payment-data'
  | 'insecure-link'
  | 'outside-link'
  | 'subscription-link'
  | 'payment-link'
  | 'operator-link';

const linkStart = new RegExp(`^\\s*(http|${BANK_SCHEME})`, 'i');

export function kindOfCode(text: string): CodeKind {
  if (!linkStart.test(text)) return 'payment-data';
  const link = checkLink(text);
  if (!link?.isSecure) return 'insecure-link';
  const operator = SettingsLoader.Instance.fpsOperator;
  if (!link.isUnder(operator?.domain)) return 'outside-link';
  if (link.hasHost(operator?.subscriptionHost)) return 'subscription-link';
  return link.hasHost(operator?.paymentHost) ? 'payment-link' : 'operator-link';
}

/** The merchant's code asks for a payment, not only for the binding of an account. */
export function asksForPayment(info: QrCodeInfo | null | undefined): boolean {
  return [1, 2].includes(Number(info?.qrcType));
}

/** The header of a bill's code in windows-1251. */
const SINGLE_BYTE_HEADER = 'ST00011';
const readable = /^[A-Za-z\d ~`'";!@#№?$%^&*()_\-+\\=<>|/.,:[\]{}]*$/;

/** A scanner may take each byte of such a code for a Latin character: this reads the bytes again. */
export function fixDecodingIfNeeded(text: string, codePage: string): string {
  const [header, ...parts] = text.split('|');
  // Cyrillic letters show that it has been read rightly, whatever else it holds.
  if (header.trim() !== SINGLE_BYTE_HEADER || /[А-яЁё]/.test(text)) return text;
  const isMisread = parts
    .map((part) => part.trim().split('='))
    .some((pieces) => pieces.length === 2 && !readable.test(pieces[1]));
  if (!isMisread) return text;
  const bytes = Uint8Array.from(text.split(''), (character) => character.charCodeAt(0));
  return new TextDecoder(codePage).decode(bytes);
}

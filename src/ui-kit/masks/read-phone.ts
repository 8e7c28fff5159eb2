/**
 * The ten digits after "+7" of a Russian phone number, however it is written: with +7, 7, 8 or
 * neither in front. Null for anything else: money goes by phone number, and a foreign or broken one
 * must not turn into somebody's.
 */
export function readPhone(text: string | null | undefined): string | null {
  const digits = (text ?? '').replace(/\D/g, '');
  const isForeign = /^\s*\+\s*[^7\s]/.test(text ?? '');
  if (isForeign) return null;
  // After a plus the first digit is the country's: ten in all are one too few.
  if (digits.length === 10) return /^\s*\+/.test(text ?? '') ? null : digits;
  return /^[78]\d{10}$/.test(digits) ? digits.slice(1) : null;
}

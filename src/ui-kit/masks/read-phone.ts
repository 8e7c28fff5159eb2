/**
 * The ten digits after "+7" of a Russian phone number, however it is written: with +7, 7, 8 or
 * neither in front. Null for anything else: money goes by phone number, and a foreign or broken one
 * must not turn into somebody's.
 */
export function readPhone(text: string | null | undefined): string | null {
  // A bracket or an unseen mark may stand before the "+" of another country.
  const written = (text ?? '').replace(/[^\d+]/g, '');
  return /^(?:\+?7|8)?(\d{10})$/.exec(written)?.[1] ?? null;
}

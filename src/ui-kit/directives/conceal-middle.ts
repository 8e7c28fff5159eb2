/** Leaves the first two and the last two characters of a card's or account's number; a short text stays. */
export function concealMiddle(text: string): string {
  if (text.length <= 4) return text;
  return text.slice(0, 2) + '*'.repeat(text.length - 4) + text.slice(-2);
}

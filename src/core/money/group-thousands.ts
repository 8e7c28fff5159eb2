/** "1 234,50" of 1234.5 and "1 234" of a whole number. An empty value, and a text that is no number, stay as they are. */
export function groupThousands(value: number | string | null | undefined): string {
  const text = String(value ?? '');
  const [, whole, fraction] = /^(-?\d+)(?:[.,](\d+))?$/.exec(text) ?? [];
  if (!whole) return text;
  return whole.replace(/\B(?=(\d{3})+$)/g, ' ') + (fraction ? `,${fraction.padEnd(2, '0')}` : '');
}

/** "1 234,56" of 1234.56 and "1 234" of a whole number. An empty value, and a text that is no number, stay as they are. */
export function groupThousands(value: number | string | null | undefined): string {
  const text = String(value ?? '');
  const [, whole, fraction] = /^(-?\d+)(?:[.,](\d+))?$/.exec(text) ?? [];
  if (!whole) return text;
  return whole.replace(/\B(?=(\d{3})+$)/g, ' ') + (fraction ? `,${fraction}` : '');
}

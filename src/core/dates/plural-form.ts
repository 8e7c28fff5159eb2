/** The forms of a noun after 1, after 2 to 4, and after 5 and more: "день", "дня", "дней". */
export type NounForms = readonly [one: string, few: string, many: string];

/** The noun's form after a whole number. */
export function pluralForm(count: number, [one, few, many]: NounForms): string {
  const lastTwo = count % 100;
  const last = count % 10;
  if (lastTwo >= 5 && lastTwo <= 19) return many;
  if (last === 1) return one;
  return last >= 2 && last <= 4 ? few : many;
}

/** The number with its noun: "5 дней". */
export function countText(count: number, forms: NounForms): string {
  return `${count} ${pluralForm(count, forms)}`;
}

/**
 * The letters of a person's avatar: name and surname, in the order in which they stand. The bank and
 * the address book write one person with a patronymic and without it.
 */
export function initialsOf(name: string | null | undefined): string {
  const words = (name ?? '').trim().split(/\s+/);
  const isPatronymic = (word: string, place: number): boolean =>
    words.length > 2 && place > 0 && /(ич|вна|чна)$/i.test(word);
  return words
    .filter((word, place) => !isPatronymic(word, place))
    .slice(0, 2)
    .map((word) => word.charAt(0).toUpperCase())
    .join('');
}

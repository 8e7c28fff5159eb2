/**
 * What a search compares, in the searched text and in the query alike. Few people type "ё" where a
 * name has it.
 */
export function normalizeForSearch(text: string | null | undefined): string {
  return text?.toUpperCase().replaceAll('Ё', 'Е') ?? '';
}

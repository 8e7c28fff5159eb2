/**
 * What a search compares, in the searched text and in the query alike. Few people type "ё" or a hyphen
 * where a name has it. Each character keeps its place, by which views mark what was found.
 */
export function normalizeForSearch(text: string | null | undefined): string {
  return (
    text
      ?.toUpperCase()
      .replaceAll('Ё', 'Е')
      .replace(/\p{Pd}/gu, ' ') ?? ''
  );
}

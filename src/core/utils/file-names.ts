/** GOST 7.79-2000, system B. Longer sequences come first, so that the way back finds them whole. */
const letters = [
  ['щ', 'shh'],
  ['ш', 'sh'],
  ['ч', 'ch'],
  ['ц', 'cz'],
  ['ю', 'yu'],
  ['я', 'ya'],
  ['ё', 'yo'],
  ['ж', 'zh'],
  ['ъ', '``'],
  ['ы', "y'"],
  ['э', 'e`'],
  ['а', 'a'],
  ['б', 'b'],
  ['в', 'v'],
  ['г', 'g'],
  ['д', 'd'],
  ['е', 'e'],
  ['з', 'z'],
  ['и', 'i'],
  ['й', 'j'],
  ['к', 'k'],
  ['л', 'l'],
  ['м', 'm'],
  ['н', 'n'],
  ['о', 'o'],
  ['п', 'p'],
  ['р', 'r'],
  ['с', 's'],
  ['т', 't'],
  ['у', 'u'],
  ['ф', 'f'],
  ['х', 'x'],
  ['ь', '`'],
] as const;

/** Russian letters as Latin ones, for the names of saved documents; with `reverse` the other way round. */
export function transliterate(text: string, reverse?: boolean): string;
export function transliterate(
  text: string | null | undefined,
  reverse?: boolean,
): string | null | undefined;
export function transliterate(
  text: string | null | undefined,
  reverse = false,
): string | null | undefined {
  return (
    text &&
    letters.reduce((result, [russian, latin]) => {
      const [from, to] = reverse ? [latin, russian] : [russian, latin];
      return result.replaceAll(from, to).replaceAll(from.toUpperCase(), to.toUpperCase());
    }, text)
  );
}

/** Leaves out what a file system may refuse in a name. */
export function stripFileNameChars(text: string): string {
  return text.replace(/[#%&{}\\<>/*?$!'":`@+|=]/g, '');
}

/** The text after the last point of a file's name; empty for a name without one or with a leading one only. */
export function fileExtension(path: string | null | undefined): string {
  return /[^/\\]\.([^./\\]*)$/.exec(path ?? '')?.[1] ?? '';
}

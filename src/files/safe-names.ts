import { fileExtension, stripFileNameChars, transliterate } from '@bank/core/utils/file-names';

/** A name from outside, made into one that stays in its folder. */
function withinFolder(name: string): string {
  const kept = name.replace(/[/\\\p{Cc}]/gu, '');
  return /^\.*$/.test(kept) ? 'document' : kept;
}

/** The name under which a shown document is written. */
export function cleanFileName(name: string | null | undefined): string {
  return withinFolder(stripFileNameChars(name ?? ''));
}

/** The name under which a file fetched from an address is written: in Latin letters, without blanks. */
export function downloadName(name: string | null | undefined): string {
  return withinFolder(transliterate(name ?? '').replaceAll(' ', '_'));
}

/** "x_1700000000000.pdf", for when "x.pdf" is taken. */
export function nameWithTime(name: string, time = Date.now()): string {
  const extension = fileExtension(name);
  return extension
    ? `${name.slice(0, -extension.length - 1)}_${time}.${extension}`
    : `${name}_${time}`;
}

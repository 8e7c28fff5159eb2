import { fileExtension, stripFileNameChars, transliterate } from '@bank/core/utils/file-names';

/** Phones refuse a name of more than 255 bytes, and an extension or the time may still be added. */
const MOST_BYTES = 200;

/** A name from outside, made into one that stays in its folder and that a phone can write. */
function withinFolder(name: string): string {
  const kept = name.replace(/[/\\\p{Cc}]/gu, '');
  return /^\.*$/.test(kept) ? 'document' : shortened(kept);
}

/** A Russian letter takes two bytes. The extension stays. */
function shortened(name: string): string {
  const extension = /\.\w{1,5}$/.exec(name)?.[0] ?? '';
  const letters = [...name.slice(0, name.length - extension.length)];
  while (new TextEncoder().encode(letters.join('')).length > MOST_BYTES) letters.pop();
  return letters.join('') + extension;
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

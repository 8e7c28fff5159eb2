/*
 * Checks the transliteration both ways, the cleaning of file names and the reading of extensions.
 */
import { fileExtension, stripFileNameChars, transliterate } from './file-names';

it.each([
  ['Щука', 'SHHuka'],
  ['Объём выписки', "Ob``yom vy'piski"],
  ['Эхо, Мышь', "E`xo, My'sh`"],
  ['Счёт 408-17', 'Schyot 408-17'],
  ['', ''],
  [null, null],
])('transliterates %s', (text, latin) => {
  expect(transliterate(text)).toBe(latin);
});

// Sequences are matched wholly small or wholly capital, so "shh" and "SHH" each come back as one
// letter.
it('turns letters of one case back', () => {
  expect(transliterate('shhuka', true)).toBe('щука');
  expect(transliterate('SHHUKA', true)).toBe('ЩУКА');
});

it('leaves out what a file system refuses', () => {
  expect(stripFileNameChars('Счёт № 5/7: "Мой", 100% #%&{}\\<>*?$!\'`@+|=.pdf')).toBe(
    'Счёт № 57 Мой, 100 .pdf',
  );
});

// A point counts only after another character of the same path segment, so ".hidden" and
// "dir.old/file" have no extension.
it.each([
  ['archive.tar.gz', 'gz'],
  ['C:\\docs\\Справка.PDF', 'PDF'],
  ['.hidden', ''],
  ['dir/.hidden', ''],
  ['dir.old/file', ''],
  ['dir/', ''],
  [undefined, ''],
])('the extension of %s is "%s"', (path, extension) => {
  expect(fileExtension(path)).toBe(extension);
});

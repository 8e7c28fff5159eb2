/*
 * Pins down how names from outside become file names: what is removed, how long they may be and
 * where a time goes.
 */
import { cleanFileName, downloadName, nameWithTime } from './safe-names';

describe('names of files', () => {
  // Only the shown name loses its colon. "../" loses its slash, and the ".." left over consists of
  // dots alone, so "document" replaces it.
  it.each([
    ['Выписка по счёту.pdf', "Vy'piska_po_schyotu.pdf", 'Выписка по счёту.pdf'],
    ['Чек 14:05.png', 'CHek_14:05.png', 'Чек 1405.png'],
    ['../../shared\\keys.xml', '....sharedkeys.xml', '....sharedkeys.xml'],
    ['a\u0000b\n.pdf', 'ab.pdf', 'ab.pdf'],
    ['../', 'document', 'document'],
    ['', 'document', 'document'],
  ])('writes %j as %j when fetched, and as %j when shown', (name, fetched, shown) => {
    expect([downloadName(name), cleanFileName(name)]).toEqual([fetched, shown]);
  });

  it('cuts a long name to what a phone can write, and keeps its extension', () => {
    // 100 letters of two bytes make exactly the 200 allowed; ".png" comes on top.
    expect(cleanFileName(`${'Ж'.repeat(160)}.png`)).toBe(`${'Ж'.repeat(100)}.png`);
  });

  it.each([
    ['2500.50.pdf', '2500.50_1700000000000.pdf'],
    ['document', 'document_1700000000000'],
  ])('puts the time into %s before its extension', (name, timed) => {
    expect(nameWithTime(name, 1_700_000_000_000)).toBe(timed);
  });
});

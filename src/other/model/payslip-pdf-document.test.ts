/*
 * Checks what a payslip record prints as, from the raw reply through PayslipModel to the content
 * of the PDF definition. The helpers cells and rows build the numbered elements of a reply, and
 * read reduces the drawn content to bare texts so that whole documents can be compared. The cases
 * cover full tables, irregular elements and the fallback to plain text.
 */
import { PayslipModel, PayslipRecord } from './payslip-model';
import { payslipDefinition } from './payslip-pdf-document';

const cells = (...texts: unknown[]) =>
  Object.fromEntries(texts.map((VALUE, index) => [`COL${index + 1}`, { VALUE }]));
const rows = (...list: object[]) =>
  Object.fromEntries(list.map((row, index) => [`ROW${index + 1}`, row]));

interface Drawn {
  text?: string;
  table?: { widths: string[]; headerRows: number; body: (string | { text: string })[][] };
}

/** What a payslip says: paragraphs, and tables as rows of texts. */
function read(record: PayslipRecord) {
  const { content } = payslipDefinition(new PayslipModel(record));
  return (content as (Drawn | string)[]).map((part) => {
    // A bare string is a line of the plain text; an object without a table is the caption.
    if (typeof part === 'string' || !part.table) return typeof part === 'string' ? part : part.text;
    const { widths, body } = part.table;
    // Each row must have exactly one cell per column width, so padding is checked for every table
    // that is read.
    expect(body.every((row) => row.length === widths.length)).toBe(true);
    return body.map((row) => row.map((cell) => (typeof cell === 'string' ? cell : cell.text)));
  });
}

describe('the document of a payslip', () => {
  it('holds caption, header, tables and footer in the order of the reply', () => {
    const AUTOXML = {
      CAPTION: rows(cells('Листок'), cells(' за март')),
      HEADER: rows(cells('ООО &quot;Ветер&quot; &lt;b&gt;', 'два   пробела   тут'), cells('Один')),
      TABLES: {
        TABLE2: { HEAD: rows(cells('Начислено')), BODY: rows(cells('Оклад', 12.5, {}, 'руб.')) },
        TABLE1: { HEAD: rows(cells('Шире', 'тела')), BODY: rows({ VALUE: 'Ячейка' }) },
        TABLE3: { HEAD: {}, BODY: {} },
      },
      FOOTER: {},
    };
    // Short rows are filled up with empty texts: the head with one cell grows to the four of its
    // body, and the one-cell body to the two of its head.
    expect(read({ NAME: 'Листок', AUTOXML })).toEqual([
      'Листок за март',
      [
        ['ООО "Ветер" <b>', 'два пробела   тут'],
        ['Один', ''],
      ],
      [
        ['Начислено', '', '', ''],
        ['Оклад', '12.5', '', 'руб.'],
      ],
      [
        ['Шире', 'тела'],
        ['Ячейка', ''],
      ],
    ]);
  });

  it('reads elements that are empty, missing or bare', () => {
    const AUTOXML = {
      CAPTION: 'Листок',
      HEADER: { ROW1: null, ROW2: { COL1: 5, COL2: 'мая' } },
      TABLES: { TABLE1: null, TABLE2: { BODY: { VALUE: 'Ячейка' } } },
    };
    // The null row still counts as a row with one empty cell, widened to two, while the null table
    // disappears.
    expect(read({ AUTOXML })).toEqual([
      'Листок',
      [
        ['', ''],
        ['5', 'мая'],
      ],
      [['Ячейка']],
    ]);
    // A table may also lie directly in TABLES, without a numbered element around it.
    expect(read({ AUTOXML: { TABLES: { BODY: { VALUE: 'Ячейка' } } } })).toEqual([[['Ячейка']]]);
  });

  // Tables can be lacking in several ways: no AUTOXML, an empty or null one, or one whose blocks
  // are all empty.
  it.each<[PayslipRecord, string[]]>([
    [{ PLAINTEXT: { STR1: 'Раз', STR2: {}, STR3: 'Два' }, AUTOXML: {} }, ['Раз', '', 'Два']],
    [{ PLAINTEXT: 'Одна строка' }, ['Одна строка']],
    [{ PLAINTEXT: 12 }, ['12']],
    [{ PLAINTEXT: { STR1: 12.5 }, AUTOXML: { CAPTION: {}, TABLES: {} } }, ['12.5']],
    [{ PLAINTEXT: {}, AUTOXML: null }, []],
  ])('is the plain text where there are no tables: %j', (record, expected) => {
    expect(read(record)).toEqual(expected);
  });
});

import { createRequire } from 'node:module';
import type { Content, TableCell } from 'pdfmake/interfaces.js';
import { bank } from '../books/numbers.ts';

/** Labels with their values, one pair a line. */
interface Facts {
  facts: readonly (readonly [label: string, value: string])[];
}

/** Its head is repeated on every page. */
interface Table {
  head: readonly string[];
  rows: readonly (readonly string[])[];
  /** The column that takes the spare width; without it all share it. */
  wide?: number;
  /** The columns of sums, which stand at the right edge. */
  sums?: readonly number[];
}

/** A text is a paragraph. `stamp` is what the bank's stamp says under its name. */
export type Block = string | { heading: string } | Facts | Table | { stamp: string };

const INK = '#1d2831';
const SOFT = '#5d6b75';
const NAVY = '#1A3867';
const STAMP = '#2b5fb0';
const RULE = '#d9dfe3';

const MARK = `<svg viewBox="0 0 64 64"><rect width="64" height="64" rx="16" fill="#00adef"/><path d="M20 45c5 0 7-3 7-10V20h18v25h-7V26h-4v9c0 11-5 16-14 16z" fill="#fff"/></svg>`;

let library: typeof import('pdfmake') | undefined;

/** It takes a third of a second to load, which most banks started for a test never need to spend. */
function loadLibrary(): NonNullable<typeof library> {
  const require = createRequire(import.meta.url);
  const loaded = require('pdfmake') as NonNullable<typeof library>;
  const [normal, bold] = ['Regular', 'Medium'].map((weight) =>
    require.resolve(`pdfmake/fonts/Roboto/Roboto-${weight}.ttf`),
  );
  loaded.setFonts({ Roboto: { normal, bold } });
  loaded.setUrlAccessPolicy(() => false);
  loaded.setLocalAccessPolicy((path) => path === normal || path === bold);
  return loaded;
}

const letterhead = (): Content => ({
  columnGap: 10,
  marginBottom: 28,
  columns: [
    { svg: MARK, width: 34 },
    { text: bank.name, width: 'auto', bold: true, fontSize: 16, color: NAVY, marginTop: 7 },
    {
      text: `${bank.address}\nБИК ${bank.bic}, ИНН ${bank.inn}`,
      alignment: 'right',
      fontSize: 8,
      color: SOFT,
      marginTop: 6,
    },
  ],
});

const rules = {
  hLineWidth: (line: number) => (line ? 0.5 : 0),
  hLineColor: () => RULE,
  vLineWidth: () => 0,
  paddingTop: () => 5,
  paddingBottom: () => 4,
};

function drawFacts({ facts }: Facts): Content {
  if (!facts.length) return '';
  const body = facts.map(([label, value]): TableCell[] => [
    { text: label, color: SOFT },
    { text: value, bold: true },
  ]);
  return {
    table: { widths: [190, '*'], body, dontBreakRows: true },
    layout: { ...rules, paddingLeft: () => 0 },
    marginBottom: 14,
  };
}

function drawTable({ head, rows, wide, sums = [] }: Table): Content {
  const cells = (row: readonly string[], look = {}): TableCell[] =>
    head.map((_, column) => ({
      text: row[column] ?? '',
      ...(sums.includes(column) && { alignment: 'right', noWrap: true }),
      ...look,
    }));
  return {
    table: {
      headerRows: 1,
      dontBreakRows: true,
      widths: head.map((_, column) => ((wide ?? column) === column ? '*' : 'auto')),
      body: [cells(head, { bold: true, fillColor: '#ecf1f4' }), ...rows.map((row) => cells(row))],
    },
    layout: rules,
    fontSize: 9,
    marginBottom: 14,
  };
}

function drawStamp(text: string): Content {
  const line = { hLineColor: () => STAMP, vLineColor: () => STAMP };
  const stack = [{ text: bank.name, bold: true, fontSize: 11 }, text];
  return {
    table: { widths: [170], body: [[{ stack, margin: 6 }]], dontBreakRows: true },
    layout: line,
    alignment: 'center',
    color: STAMP,
    fontSize: 8,
    margin: [318, 12, 0, 0],
  };
}

function draw(block: Block): Content {
  if (typeof block === 'string') {
    // A sum stays on one line.
    const text = block.replace(/(?<=\d) (?=\d{3}|[₽%])/g, '\u00a0');
    return { text, marginBottom: 10 };
  }
  if ('heading' in block) return { text: block.heading, bold: true, fontSize: 12, margin: [0, 8] };
  if ('facts' in block) return drawFacts(block);
  return 'stamp' in block ? drawStamp(block.stamp) : drawTable(block);
}

/** A document on the bank's letterhead, over as many pages as it needs. */
export async function pdf(title: string, blocks: readonly Block[]): Promise<Buffer<ArrayBuffer>> {
  const document = (library ??= loadLibrary()).createPdf({
    info: { title, author: bank.name },
    language: 'ru',
    pageMargins: [48, 44, 48, 52],
    defaultStyle: { fontSize: 10, lineHeight: 1.15, color: INK },
    content: [
      letterhead(),
      { text: title, bold: true, fontSize: 18, marginBottom: 12 },
      ...blocks.map(draw),
    ],
    footer: (page, pages) => ({
      text: pages > 1 ? `${page} / ${pages}` : '',
      alignment: 'center',
      fontSize: 8,
      color: SOFT,
      marginTop: 16,
    }),
  });
  return Buffer.from(await document.getBuffer());
}

/** The same as the bank's services send it; `name` comes without its ".pdf". */
export async function bankFile(name: string, title: string, blocks: readonly Block[]) {
  return { BASE64: (await pdf(title, blocks)).toString('base64'), FILENAME: `${name}.pdf` };
}

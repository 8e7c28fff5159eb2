/*
 * Turns the tables of a payslip into a PDF definition: caption, header, the tables in turn, then
 * the footer. Each block passes through normalize, which makes rows of clean texts, and then
 * through table, which draws nothing for a block without rows. payslipDefinition is the entry that
 * also covers payslips without tables, by looking at whether the content came out empty.
 */
import { rowsOf } from '@bank/core/requests/reply-rows';
import { padArray } from '@bank/core/utils/lists';
import { toArray } from '@bank/core/utils/object-utils';
import {
  PdfContent,
  PdfDefinition,
  PdfStyles,
  PdfTableCell,
  PdfTableLayout,
} from '@bank/files/builder/pdf-definition';
import {
  elementText,
  PayslipBlock,
  PayslipCell,
  PayslipModel,
  PayslipTables,
} from './payslip-model';

/* Sizes are in points. */
const pageConfig = {
  width: 420,
  height: 595,
  marginLeft: 10,
  marginTop: 10,
  marginRight: 10,
  marginBottom: 10,
};
const tableConfig = { cellPaddingLeft: 5, cellPaddingRight: 5 };

const styles = {
  header: { fontSize: 8, bold: true, alignment: 'center' },
  table: { margin: [0, 5, 0, 5], fontSize: 8, lineHeight: 0.8 },
  tableHeader: { bold: true, fontSize: 8, color: 'black' },
} satisfies PdfStyles;

/** A payslip's tables as a document. */
export class PayslipPdfDocument {
  readonly PDFDocumentDefinition: PdfDefinition;

  /**
   * Without a default, a payslip that has no tables would fail here; with it the content is simply
   * empty, which payslipDefinition relies on.
   */
  constructor({ Autoxml = {} }: PayslipModel) {
    this.PDFDocumentDefinition = createPDFDocumentDefinition(Autoxml);
  }
}

/** The document of any payslip: one whose tables are missing or empty is printed line by line. */
export function payslipDefinition(payslip: PayslipModel): PdfDefinition {
  const { PDFDocumentDefinition: tables } = new PayslipPdfDocument(payslip);
  // The content may be one part or a list, so it is wrapped and flattened before it is counted.
  // Testing the result rather than Autoxml also catches tables that exist but hold nothing.
  return [tables.content].flat().length ? tables : { content: [...payslip.PlainText] };
}

function createPDFDocumentDefinition(source: PayslipTables): PdfDefinition {
  const { width, height, marginLeft, marginTop, marginRight, marginBottom } = pageConfig;
  // The rows are joined with nothing between them, so a space must come with the text: "Листок"
  // and " за март" give "Листок за март".
  const caption = normalize(source.CAPTION).join('');
  return {
    pageSize: { width, height },
    pageMargins: [marginLeft, marginTop, marginRight, marginBottom],
    styles,
    content: [
      ...(caption ? [{ text: caption, style: 'header' }] : []),
      ...table([], normalize(source.HEADER), 'noBorders'),
      ...rowsOf(source.TABLES).flatMap(({ HEAD, BODY }) =>
        table(normalize(HEAD), normalize(BODY), createLayout()),
      ),
      ...table([], normalize(source.FOOTER), createLayout()),
    ],
  };
}

/** Nothing for a table without rows, and rows of one width: the builder takes no others. */
function table(head: string[][], body: string[][], layout: PdfTableLayout | string): PdfContent[] {
  if (!head.length && !body.length) return [];
  // Head and body were each evened out on their own and may still differ: a head of one column
  // over a body of four makes four, and the head gets three empty cells.
  const columns = Math.max(...[...head, ...body].map((row) => row.length));
  const filled = (row: string[]): string[] => padArray(row, columns - row.length);
  const headCell = (text: string): PdfTableCell => ({
    text,
    style: 'tableHeader',
    fillColor: '#ECF1F4',
    border: [false, false, false, false],
  });
  return [
    {
      style: 'table',
      table: {
        widths: Array<string>(columns).fill('auto'),
        headerRows: head.length,
        body: [...head.map((row) => filled(row).map(headCell)), ...body.map(filled)],
      },
      layout,
    },
  ];
}

function createLayout(): PdfTableLayout {
  return {
    hLineWidth: () => 0.5,
    vLineWidth: () => 0.5,
    hLineColor: () => 'grey',
    vLineColor: () => 'grey',
    paddingLeft: () => tableConfig.cellPaddingLeft,
    paddingRight: () => tableConfig.cellPaddingRight,
  };
}

/** The texts of a block's rows, all as long as the longest. */
function normalize(block: PayslipBlock | undefined): string[][] {
  // A row may be a lone cell, so it is wrapped and flattened into a list first. A null row becomes
  // one empty text and is not dropped.
  const rows = toArray(block).map((row) => [row].flat().map(cellText));
  const columns = Math.max(0, ...rows.map((row) => row.length));
  return rows.map((row) => padArray(row, columns - row.length));
}

function cellText(cell: PayslipCell): string {
  // Null is an object to typeof too, hence the optional access, which makes it an empty text.
  const text = elementText(typeof cell === 'object' ? cell?.VALUE : cell);
  return decodeEntities(text).replace(/\s+/, ' ');
}

/** Only references become characters: a tag stays the text that it is. */
function decodeEntities(text: string): string {
  if (!text.includes('&')) return text;
  // The paragraph keeps a leading space, which an HTML parser would drop at the start of a
  // document. Escaping "<" first means that "<b>" comes back as "<b>" and is not read as an
  // element.
  const markup = `<p>${text.replaceAll('<', '&lt;')}</p>`;
  return new DOMParser().parseFromString(markup, 'text/html').body.textContent;
}

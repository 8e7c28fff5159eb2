/*
 * Turns labelled rows into a pdfmake definition. The constructor keeps the rows to be shown, and
 * each read of `pdfContent` builds the title and, when rows remain, a two-column table under it,
 * labels left and values right.
 */
import { PdfContent, PdfDefinition, PdfTableCell } from '../builder/pdf-definition';
import { PrintableRow, printedValue, shownRows } from './info-row';

/** An A4 sheet of requisites: a title and one table. */
export class RequisitesPdfDocument {
  private readonly _rows: PrintableRow[];

  constructor(
    rows: readonly PrintableRow[],
    private readonly _title = 'Реквизиты',
  ) {
    // A row whose `show` is left out is dropped just like one with false.
    this._rows = shownRows(rows);
  }

  get pdfContent(): PdfDefinition {
    const title = { text: `${this._title}\r\n`, bold: true, fontSize: 16 };
    return {
      // The builder takes no table without rows.
      content: [{ fontSize: 10, stack: this._rows.length ? [title, this._table()] : [title] }],
      styles: {
        infoRowTitle: { color: 'gray' },
        infoRowValue: { bold: true },
        tableRow: { margin: [0, 10, 0, 10] },
      },
    };
  }

  private _table(): PdfContent {
    const cell = (text: string, style: string): PdfTableCell => ({
      text,
      style: [style, 'tableRow'],
      border: [false, true, false, false],
    });
    return {
      margin: [0, 20, 0, 20],
      table: {
        widths: ['*', '*'],
        body: this._rows.map((row) => [
          cell(`${row.text}:`, 'infoRowTitle'),
          cell(printedValue(row), 'infoRowValue'),
        ]),
      },
      layout: { hLineWidth: (line) => (line ? 1 : 0), hLineColor: () => '#cccccc' },
    };
  }
}

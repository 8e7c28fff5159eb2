/*
 * Lays out a loan's operations as a pdfmake definition: a centred title with the period and the
 * contract number, a table of five columns and, when there are no operations, a line that says so.
 * Every read of `pdfContent` builds the definition anew from what the constructor was given. Cells
 * meet their headings by position alone, so the headings, the order of the cells in a row and the
 * column widths have to change together.
 */
import type { TableCell } from 'pdfmake/interfaces';
import { formatDate, formatDateDots } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { BankAmount } from '@bank/core/money/bank-amount';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { PdfContent, PdfDefinition, PdfStyles } from '@bank/files/builder/pdf-definition';
import { CreditOperationViewModel } from '@bank/loans/model/credit-operation-models';

const HEADINGS = [
  'Дата',
  'Описание операции',
  'Погашенная задолженность',
  'Погашенные проценты',
  'Остаток задолженности',
];
/** The columns from this one on hold amounts. */
const FIRST_AMOUNT = 2;

const styles = {
  header: { margin: [5, 30, 5, 10] },
  tableRow: { margin: [3, 3, 3, 3] },
  nowrap: { noWrap: true },
  infoRowTitle: { color: 'gray' },
  infoRowValue: { bold: true },
} satisfies PdfStyles;

/** All operations of a loan in a period, as a document built on the phone. */
export class CreditStatementPdfDocument {
  constructor(
    private readonly _operations: readonly CreditOperationViewModel[],
    private readonly _filter: { DateRange?: DateRange | null },
    private readonly _product: { ContractNo?: string },
  ) {}

  get pdfContent(): PdfDefinition {
    // Without a range both dates are undefined and reach `formatDateDots` as such.
    const { From, To } = this._filter.DateRange ?? {};
    const period = `с ${formatDateDots(From)} по ${formatDateDots(To)}`;
    const title = `Список операций за период ${period} по кредиту ${this._product.ContractNo} Банка "ЛЮВ" (АО)\n`;
    return {
      content: [
        { fontSize: 10, stack: [{ columns: [paragraph(title, 'center')] }, this._table()] },
        ...(this._operations.length ? [] : [paragraph('За указанный период нет данных', 'left')]),
      ],
      styles,
    };
  }

  private _table(): PdfContent {
    const alignment = (column: number) => (column < FIRST_AMOUNT ? 'left' : 'right');
    const head = HEADINGS.map((text, column): TableCell => ({
      text,
      bold: true,
      fontSize: 7,
      alignment: alignment(column),
      style: column ? 'header' : ['header', 'nowrap'],
      border: [false, false, false, true],
    }));
    // The index decides how a cell looks: columns 0 and 1, the date and the title, stand left and
    // may wrap, while the amounts from column 2 on stand right and stay on one line.
    const rows = this._operations.map((operation) =>
      [
        formatDate(operation.OpDate, 'DD.MM.YY'),
        operation.OperationTitle,
        ...[operation.LoanPay, operation.PrcPay, operation.LoanRemain].map(amountText),
      ].map((text, column): TableCell => ({
        text,
        fontSize: 7,
        alignment: alignment(column),
        noWrap: column >= FIRST_AMOUNT,
        style: 'tableRow',
        border: [false, true, false, false],
      })),
    );
    return {
      table: {
        widths: [60, 145, 70, 70, 70],
        headerRows: 1,
        dontBreakRows: true,
        body: [head, ...rows],
      },
      layout: {
        hLineWidth: (line: number) => (line === 1 ? 2 : 1),
        hLineColor: (line: number) => (line === 1 ? 'black' : '#cccccc'),
      },
    };
  }
}

function paragraph(text: string, alignment: 'left' | 'center'): PdfContent {
  return { text, alignment, bold: true, fontSize: 10.5, marginBottom: 20 };
}

/**
 * An amount without a value or a currency becomes an empty text, which keeps the row at five
 * cells.
 */
function amountText(amount: BankAmount | undefined): string {
  return amount?.VALUE && amount.CURRENCY ? formatMoneyText(amount.VALUE, amount.CURRENCY) : '';
}

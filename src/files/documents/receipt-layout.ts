import type { Column } from 'pdfmake/interfaces';
import { PdfContent, PdfDefinition, PdfStyles } from '../builder/pdf-definition';
import { PrintableRow, printedValue } from './info-row';

export const TOTAL_LABEL = 'Итого';
export const MOMENT_LABEL = 'Дата и время совершения операции';

/** As narrow as a till's receipt, and as long as its content. */
export const receiptPage = {
  pageSize: { width: 288, height: 'auto' },
  pageMargins: [16, 24, 16, 24],
} satisfies Partial<PdfDefinition>;

export const receiptStyles = {
  infoRowTitle: { color: '#8c8c8c', margin: [0, 0, 0, 4] },
  infoRowValue: { bold: true, margin: [0, 0, 0, 16] },
  tableRow: { margin: [0, 8, 0, 16] },
  total: { color: '#1A3867', fontSize: 18, margin: [0, 0, 0, 4] },
} satisfies PdfStyles;

/** They lie on white: a picture with transparency is unpacked and packed anew for every receipt. */
const receiptPictures = {
  header: { image: 'static/documents/receipt-header.png', width: 200, margin: [24, 0, 0, 24] },
  separator: { image: 'static/documents/receipt-separator.png', width: 256 },
  footer: { image: 'static/documents/receipt-footer.png', width: 180, margin: [34, 0, 0, 0] },
} satisfies Record<string, PdfContent>;

/** What a receipt prints. The rows of the three lists are printed as they are given. */
export interface ReceiptParts {
  title?: string;
  date: string;
  time: string;
  total: string;
  status?: string;
  operation: PdfContent[];
  acquirer: PdfContent[];
  vendor: PdfContent[];
}

/** The label, and the value under it. */
export function receiptRow(row: PrintableRow): PdfContent {
  return [
    { text: `${row.text}:`, style: 'infoRowTitle' },
    { text: printedValue(row), style: 'infoRowValue' },
  ];
}

/** The rows as they are printed, without the two that stand at the receipt's top. */
export function getTable(rows: readonly PrintableRow[] | null | undefined): PdfContent[] {
  return (rows ?? [])
    .filter(({ text }) => text !== MOMENT_LABEL && text !== TOTAL_LABEL)
    .map(receiptRow);
}

/** Everything on a receipt, from the bank's mark to its stamp. */
export function receiptContent(parts: ReceiptParts): PdfContent {
  const { title, date, time, total, status, operation, acquirer, vendor } = parts;
  const titled: PdfContent = { text: title ?? '', bold: true, fontSize: 15, marginBottom: 12 };
  return {
    fontSize: 13,
    stack: [
      receiptPictures.header,
      ...(title ? [titled] : []),
      ...line('Дата', date, 'infoRowTitle'),
      ...line('Время', time, 'infoRowTitle'),
      ...line('Статус', status, 'infoRowTitle'),
      { stack: line('ИТОГО', total, 'total'), marginBottom: 24 },
      receiptPictures.separator,
      ...section(operation),
      ...section(acquirer, 'Реквизиты платежа'),
      ...section(vendor, 'Реквизиты получателя'),
      receiptPictures.footer,
    ],
  };
}

/** None without a value. The value takes what the label leaves, so that a large sum stays on one line. */
function line(
  label: string,
  value: string | undefined,
  style: keyof typeof receiptStyles,
): PdfContent[] {
  if (!value) return [];
  const columns: Column[] = [
    { text: label, style, width: 'auto' },
    { text: value, style, width: '*', alignment: 'right' },
  ];
  return [{ columnGap: 8, columns }];
}

function section(rows: PdfContent[], heading?: string): PdfContent[] {
  if (!rows.length) return [];
  return [
    ...(heading ? [{ text: `${heading}\n`, bold: true }] : []),
    { stack: rows, margin: [0, 20, 0, 20] },
  ];
}

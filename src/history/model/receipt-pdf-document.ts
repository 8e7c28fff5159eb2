/*
 * Turns the tables of an operation's details model into the definition of a PDF receipt. The date,
 * time and total are looked up by label among the rows of `OperationTable`, and the three tables
 * are laid out below them. The content is built anew at each read of `pdfContent`, so it follows
 * the model as it is then.
 */
import { PdfContent, PdfDefinition, PdfStyles } from '@bank/files/builder/pdf-definition';
import { shownRows } from '@bank/files/documents/info-row';
import {
  getTable,
  MOMENT_LABEL,
  receiptContent,
  receiptPage,
  receiptStyles,
  TOTAL_LABEL,
} from '@bank/files/documents/receipt-layout';
import { DetailsTableRow } from './details-table-row';
import { OperationDetailsModel } from './operation-details-model';

/** The receipt of an operation of the platform's history; `setData` must have built its table. */
export class ReceiptPdfDocument {
  constructor(readonly model: OperationDetailsModel) {}

  get pdfContent(): PdfDefinition {
    return { ...receiptPage, content: [this.getContent()], styles: this.styles() };
  }

  getContent(): PdfContent {
    const { OperationTable, AcquirerRequisitesTable, VendorRequisites } = this.model;
    const valueOf = (label: string): string =>
      OperationTable.find(({ text }) => text === label)?.value[0] ?? '';
    // A moment such as "05.03.2024 09:07" splits at the space into date and time; without its row
    // both become empty.
    const [date = '', time = ''] = valueOf(MOMENT_LABEL).split(' ');
    return receiptContent({
      date,
      time,
      total: valueOf(TOTAL_LABEL),
      operation: getTable(OperationTable),
      acquirer: getTable(shownRows(AcquirerRequisitesTable)),
      vendor: getTable(shownRows(VendorRequisites)),
    });
  }

  getTable(rows: readonly DetailsTableRow[]): PdfContent[] {
    return getTable(rows);
  }

  styles(): PdfStyles {
    return receiptStyles;
  }
}

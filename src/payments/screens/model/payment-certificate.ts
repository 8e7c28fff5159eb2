/*
 * Turns a finished payment into a PDF definition and a file name. The history's details are passed
 * through the same models that the history uses, then completed in place with the summary's
 * requisites and the vendor's name, so the caller's `details` object is changed.
 */
import { PdfDefinition } from '@bank/files/builder/pdf-definition';
import { tableRow } from '@bank/history/model/details-table-row';
import { HistoryItemModel } from '@bank/history/model/history-item-model';
import { HistoryStatementItemModel } from '@bank/history/model/history-statement-item-model';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { fileNameSign, fileNameTime, receiptTitle } from '@bank/history/model/receipt-names';
import { ReceiptPdfDocument } from '@bank/history/model/receipt-pdf-document';
import { PaymentSummary } from './payment-summary';

/** The certificate of a payment. `details` were read with the summary's amount and fee. */
export function certificateOf(
  summary: PaymentSummary,
  details: OperationDetailsModel,
  now = new Date(),
): { name: string; content: PdfDefinition } {
  const { VendorRequisites, ParentTitle } = summary.event.model;
  const items = HistoryItemModel.prepareData([{ Pid: { Id: details.Id }, Properties: details }]);
  const [item] = HistoryStatementItemModel.prepareDtoTransaction(items);
  const vendorName = details.VendorAttributes?.find(({ Name }) => Name === 'VENDOR_NAME')?.Value;
  details.setData(item);
  details.setAcquirerRequisitesTable(summary.printedRows);
  // Puts the operation's name above the rows already there; the vendor's own name wins over
  // `ParentTitle`.
  details.OperationTable = [
    tableRow('Операция', vendorName || ParentTitle),
    ...details.OperationTable,
  ];
  details.VendorRequisites = VendorRequisites;

  const title = receiptTitle(details.TokenType);
  // The sign is dropped and two decimals are kept: -150.5 gives 150.50. Without a title the sum is
  // left out too, and the name starts with the underscore.
  const sum = Math.abs(details.Amount ?? 0).toFixed(2) + fileNameSign(details.Currency);
  return {
    name: `${title ? title + sum : ''}_${fileNameTime(now)}`,
    content: new ReceiptPdfDocument(details).pdfContent,
  };
}

/*
 * Builds a receipt, a PDF definition with a file name, from an operation's details or from a
 * transfer request. sberHubReceipt first recasts the request as operation details, so both ways
 * meet in documentOf, which gives the details their data and makes the PDF from them.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { parseAmount } from '@bank/core/money/kopecks';
import { PdfDefinition } from '@bank/files/builder/pdf-definition';
import { HistoryItemModel } from '@bank/history/model/history-item-model';
import { HistoryStatementItemModel } from '@bank/history/model/history-statement-item-model';
import { HistoryTokenType } from '@bank/history/model/history-token-type';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import {
  fileNameMoment,
  fileNameSign,
  fileNameTime,
  receiptTitle,
} from '@bank/history/model/receipt-names';
import { ReceiptPdfDocument } from '@bank/history/model/receipt-pdf-document';
import { TransferType } from '@bank/operations/transfer-type';
import { TransferTitleModel } from './transfer-title-model';

export interface Receipt {
  document: PdfDefinition;
  name: string;
}

export function operationReceipt(details: OperationDetailsModel): Receipt {
  const title = receiptTitle(details.TokenType);
  // The minus is dropped for the name: -150 gives 150 and the currency's sign. Without a title the
  // amount is left out too, and the name is an underscore and the current time.
  const amount = String(details.Amount).replaceAll('-', '') + fileNameSign(details.Currency);
  return {
    document: documentOf(details),
    name: `${title ? title + amount : ''}_${fileNameTime(new Date())}`,
  };
}

/** Of what was sent: the platform's history doesn't know these transfers. */
export function sberHubReceipt({
  TransferType: kind,
  RequestModel: request = {},
}: TransferTitleModel): Receipt {
  // Any other kind is treated as a card transfer below: the PAN fills MaskedPAN and the type
  // becomes ToCard.
  const isByPhone = kind === TransferType.FastPaymentSystem;
  // The status is set to approved here, not read from the request.
  const details = new OperationDetailsModel({
    Amount: parseAmount(request.Amount),
    IssuerFee: request.Fee,
    ExecutionDateTime: request.TermTime,
    Currency: request.Currency,
    PayeeName: request.customerName,
    SourceAccount: request.SourceAccount,
    PayeeBankTitle: request.PayeeBankTitle,
    ...(isByPhone
      ? { Alias: request.Alias }
      : { MaskedPAN: request.PAN, TransferType: TransferType.ToCard }),
    Comment: request.MessageToPayee ?? undefined,
    ExternalTranId: request.RequestId,
    TokenType: HistoryTokenType.transfersberhub,
    Status: 'approved',
  });
  const amount = request.Amount + fileNameSign(request.Currency);
  // The moment in the name is the transfer's TermTime, unlike operationReceipt, which takes the
  // time of the call.
  return {
    document: documentOf(details, isByPhone ? 'Перевод по номеру телефона' : 'Перевод по карте'),
    name: receiptTitle(details.TokenType) + amount + fileNameMoment(parseDate(request.TermTime)),
  };
}

function documentOf(details: OperationDetailsModel, title?: string): PdfDefinition {
  // prepareData takes a list, so the single record is wrapped and the first result is used.
  const items = HistoryItemModel.prepareData([{ Pid: { Id: details.Id }, Properties: details }]);
  // Has to run before the PDF document is created, which is built from these same details.
  details.setData(HistoryStatementItemModel.prepareDtoTransaction(items)[0], title);
  return new ReceiptPdfDocument(details).pdfContent;
}

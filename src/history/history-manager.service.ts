import { inject, Service } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AccountRequisitesModel } from '@bank/accounts-deposits/model/account-requisites-model';
import { parseDate } from '@bank/core/dates/read-date';
import { ModalService } from '@bank/core/modal/modal.service';
import { parseAmount } from '@bank/core/money/kopecks';
import { PdfService } from '@bank/files/pdf.service';
import { HistoryService } from './history.service';
import { HistoryTokenType } from './model/history-token-type';
import { OperationDetailsModel } from './model/operation-details-model';
import { OperationRow } from './model/operation-table';
import { fileNameMoment, fileNameSign, receiptTitle } from './model/receipt-names';
import { ReceiptPdfDocument } from './model/receipt-pdf-document';

/** Loads an operation for its receipt, and hands the receipt to a browser. */
@Service()
export class HistoryManagerService {
  private readonly _history = inject(HistoryService);
  private readonly _accounts = inject(AccountService);
  private readonly _pdf = inject(PdfService);
  private readonly _modals = inject(ModalService);

  /** The operation of a history row, with its tables built and the paying account's requisites. */
  getHistoryInfoById(
    item: OperationRow & { Id?: string },
    amount?: number,
    fee?: number,
  ): Observable<OperationDetailsModel> {
    return this._history.getById(item.Id ?? '', amount, fee).pipe(
      switchMap((model) => {
        const account = model.SourceAccount;
        const requisites$: Observable<AccountRequisitesModel | null> = account
          ? this._accounts.getAccountRequisites(account)
          : of(null);
        return requisites$.pipe(
          map((requisites) => {
            model.setRequisitesData(requisites);
            model.setData(item);
            return model;
          }),
        );
      }),
    );
  }

  /** A payment order's receipt is the bank's picture; any other is built here and downloaded. */
  savePdf(model: OperationDetailsModel, operationName?: string): void {
    model.setData(model, operationName);
    if (model.TokenType !== HistoryTokenType.paymentOrder) {
      return this._pdf.createPdf(new ReceiptPdfDocument(model).pdfContent, fileNameOf(model));
    }
    this._history.getReceipt(model.Id ?? '').subscribe({
      next: ({ base64 }) => this._history.openPrintReceipt(base64),
      error: (error: unknown) => this._modals.showError(error),
    });
  }
}

function fileNameOf({
  TokenType,
  Amount,
  Currency,
  ExecutionDateTime,
}: OperationDetailsModel): string {
  const title = receiptTitle(TokenType);
  if (!title) return '';
  const isSberHub = TokenType === HistoryTokenType.transfersberhub;
  const moment = isSberHub ? fileNameMoment(parseDate(ExecutionDateTime)) : '';
  return title + Math.abs(parseAmount(Amount)).toFixed(2) + fileNameSign(Currency) + moment;
}

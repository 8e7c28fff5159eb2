import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { catchError, EMPTY, filter, Observable, takeUntil, tap } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { OperationReceiptPdfDocument } from '@bank/files/documents/operation-receipt-pdf-document';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PngService } from '@bank/files/png.service';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { HistoryService } from './history.service';
import { ActionOperation } from './model/operation-routes';
import { fileNameSign, fileNameTime } from './model/receipt-names';
import { IBTransactionKind } from './model/statement-kinds';

/** Shows the receipt of a statement's operation: a payment order's is the bank's picture, the others are built. */
@Service()
export class OperationReceiptManagerService {
  private readonly _history = inject(HistoryService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _png = inject(PngService);
  private readonly _toasts = inject(ToastsService);
  private readonly _leaves$ = inject(Router).events.pipe(
    filter((event) => event instanceof NavigationStart),
  );

  /** Ends when the receipt is there. A picture that comes when nobody awaits it is not shown. */
  show(operation: ActionOperation, isAwaited: () => boolean): Observable<unknown> {
    if (operation.IBTransactionType === IBTransactionKind.paymentOrder)
      return this._showPicture(operation, isAwaited);
    const { StatementDetails, VendorRequisites, Amount = '', Currency } = operation;
    const receipt = new OperationReceiptPdfDocument(
      { ...StatementDetails, VendorRequisites },
      operation,
    );
    const name = `Справка по операции на сумму ${Amount}${fileNameSign(Currency)}_${fileNameTime(new Date())}`;
    this._pdf.showPdf(receipt.pdfContent, name, 'Информация об операции');
    return EMPTY;
  }

  private _showPicture(
    { Id = '', Title, DocDate }: ActionOperation,
    isAwaited: () => boolean,
  ): Observable<unknown> {
    const name = `${Title ? `${Title}_ ` : 'Платёжное поручение_'}${fileNameTime(DocDate)}.png`;
    return this._history.getReceipt(Id).pipe(
      takeUntil(this._leaves$),
      filter(isAwaited),
      tap(({ base64 }) => this._png.showPng(base64, name, Title)),
      catchError((error: HttpError) => {
        this._toasts.showAttentionToast(error.ErrorText || 'Что-то пошло не так. Попробуйте позже');
        return EMPTY;
      }),
    );
  }
}

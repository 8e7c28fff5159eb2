import { inject, Service } from '@angular/core';
import { forkJoin, map, MonoTypeOperatorFunction, Observable, tap } from 'rxjs';
import { addDays } from '@bank/core/dates/calendar';
import { formatIsoWithOffset } from '@bank/core/dates/iso-with-offset';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, ReadReply } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { Rows } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { downloadInBrowser } from '@bank/files/browser-documents';
import { base64toBlob, PDF_TYPE, PNG_TYPE } from '@bank/files/file-content';
import { TransferType } from '@bank/operations/transfer-type';
import { HistoryItemModel } from './model/history-item-model';
import { HistoryElement, OperationProperties } from './model/history-records';
import { HistoryTokenType } from './model/history-token-type';
import { OperationDetailsModel } from './model/operation-details-model';

const DEFAULT_DAYS = 100;

/**
 * The platform's history of what was done in this application. A list without a start covers the
 * last hundred days, one without an end reaches to now.
 */
@Service()
export class HistoryService {
  readonly SERVER_ERROR = 'SystemError3';

  private readonly _bank = inject(BankCalls);

  getHistoryTransfer(start?: Date, end?: Date): Observable<HistoryItemModel[]> {
    return this._list(HistoryTokenType.transfer, start, end);
  }

  getHistoryPaymentOrder(start?: Date, end?: Date): Observable<HistoryItemModel[]> {
    return this._list(HistoryTokenType.paymentOrder, start, end, TransferType.PaymentOrder);
  }

  getHistoryPayment(start?: Date, end?: Date): Observable<HistoryItemModel[]> {
    return this._list(HistoryTokenType.vendorPayment, start, end);
  }

  getHistoryNspk(start?: Date, end?: Date): Observable<HistoryItemModel[]> {
    return this._list(HistoryTokenType.transfernspk, start, end);
  }

  /** Transfers, payment orders and transfers by phone number; it fails when one of the three does. */
  getAllHistoryTransfers(start?: Date, end?: Date): Observable<HistoryItemModel[]> {
    return forkJoin([
      this.getHistoryTransfer(start, end),
      this.getHistoryPaymentOrder(start, end),
      this.getHistoryNspk(start, end),
    ]).pipe(map((lists) => lists.flat()));
  }

  /** An amount or a fee that is not zero takes the place of the operation's own. */
  getById(id: string, amount?: number, fee?: number): Observable<OperationDetailsModel> {
    return this._bank
      .action<ReadReply<OperationProperties> | undefined>(
        ApiModule.TransactionHistory,
        ApiAction.GetTransactionData,
        { Id: id },
        { envelope: { isRefinement: true } },
      )
      .pipe(
        this._leaveToCaller(),
        map((reply) => {
          const properties = reply?.mcp?.Body?.ReadRs?.Properties;
          if (!properties) throw HttpError.create('Операция не найдена');
          return new OperationDetailsModel(properties, amount, fee);
        }),
      );
  }

  /** A payment order's receipt as a PNG picture. A reply without one is a failure. */
  getReceipt(id: string): Observable<{ base64: string }> {
    type Reply = ReadReply<{ TransactionReceiptImage?: string } | undefined> | undefined;
    return this._bank
      .action<Reply>(ApiModule.TransactionHistory, ApiAction.GetReceiptImage, { Id: id })
      .pipe(
        map((reply) => {
          const base64 = reply?.mcp?.Body?.ReadRs?.Properties?.TransactionReceiptImage;
          if (!base64) throw HttpError.create('Что-то пошло не так. Попробуйте позже');
          return { base64 };
        }),
      );
  }

  /** Opens a picture in a new window. This and the two below serve a browser. */
  openPrintReceipt(base64: string): void {
    window.open(URL.createObjectURL(base64toBlob(base64, PNG_TYPE)), '_blank');
  }

  savePrintReceipt(base64: string, fileName: string): void {
    downloadInBrowser(base64toBlob(base64, PNG_TYPE), `${fileName}.png`);
  }

  savePdfFile(base64: string, fileName: string): void {
    downloadInBrowser(base64toBlob(base64, PDF_TYPE), `${fileName}.pdf`);
  }

  private _list(
    tokenType: HistoryTokenType,
    start?: Date,
    end?: Date,
    defaultTransferType?: TransferType,
  ): Observable<HistoryItemModel[]> {
    const now = new Date();
    const [from, to] = start ? [start, end ?? now] : [addDays(now, -DEFAULT_DAYS), now];
    type Reply = ListReply<{ TransactionHistoryElement?: Rows<HistoryElement> }>;
    return this._bank
      .action<Reply>(ApiModule.TransactionHistory, ApiAction.GetList, {
        tokenType,
        StartDateTime: formatIsoWithOffset(from),
        EndDateTime: formatIsoWithOffset(to),
      })
      .pipe(
        this._leaveToCaller(),
        map((reply) => selectedLists(reply)?.TransactionHistoryElement),
        map((elements) => HistoryItemModel.prepareData(elements, defaultTransferType)),
      );
  }

  /** The caller decides what to say of a fault of the server: no toast stands in for it. */
  private _leaveToCaller<T>(): MonoTypeOperatorFunction<T> {
    return tap({
      error: (error: unknown) => {
        if (error instanceof HttpError && error.ErrorCode === this.SERVER_ERROR)
          error.ShowToast = false;
      },
    });
  }
}

import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { yesBy } from '@bank/core/requests/order-tests';

export interface ReceiptReply {
  result?: boolean;
  /** A PDF file in Base64. */
  file?: string;
  /** Why there is none. */
  description?: string;
}

/** The electronic receipts of vendors that issue them. `account` is the payer's with the vendor. */
@Service()
export class VendorReceiptService {
  private readonly _bank = inject(BankCalls);

  /** Whether the client has given up paper receipts. */
  checkReject(vendorId: string, account: string): Observable<boolean> {
    return this._read(this._question('CheckReject', vendorId, account)).pipe(
      map(({ result }) => !!result),
    );
  }

  getReceipt(vendorId: string, account: string, date: Date): Observable<ReceiptReply> {
    return this._read({ ...this._question('GetKvit', vendorId, account), Date: formatDate(date) });
  }

  /** An order: gives up paper receipts. */
  setReject(vendorId: string, account: string): Observable<boolean> {
    return this._bank
      .orderAction<ReceiptReply>(
        ApiModule.LyvVendorConnect,
        ApiAction.ConnectVendor,
        this._question('SetReject', vendorId, account),
        { test: yesBy('result', true, { text: 'description' }) },
      )
      .pipe(map(() => true));
  }

  private _question(Service: string, IdVendor: string, LS: string): Fields {
    return { IdVendor, Service, IdClient: this._bank.CustomerId, LS };
  }

  private _read(question: Fields): Observable<ReceiptReply> {
    return this._bank
      .action<ReceiptReply | undefined>(
        ApiModule.LyvVendorConnect,
        ApiAction.ConnectVendor,
        question,
        { isDocument: question['Service'] === 'GetKvit' },
      )
      .pipe(
        map((reply) => {
          if (!reply) throw HttpError.create(EmptyErrorText);
          return reply;
        }),
      );
  }
}

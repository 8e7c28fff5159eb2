import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';
import { endOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { ProductOperationsInquiryFilterModel } from '@bank/core/products/product-operations-inquiry-filter-model';
import { BankCallOptions, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { AppOptions } from '@bank/core/settings/app-options';

/** A PDF that the bank has made. A reply may lack either member; showing it then tells the client so. */
export interface BankFile {
  BASE64?: string;
  /** With its extension. */
  FILENAME?: string;
}

const MOMENT = 'YYYY.MM.DD HH:mm:ss';
const LANG = CoreConstants.Localization;

/** The bank's ready-made files. Each request has its members in the order in which the bank wants them. */
export abstract class BankFileRequests {
  private readonly _bank = inject(BankCalls);

  /** An account's requisites. */
  getPdfFile(account: string): Observable<BankFile> {
    return this._ask('CB_GETPDFFILE', {
      LANG,
      IDCLIENT: this._bank.CustomerId,
      ACCOUNT: account,
      STATEMENTTYPE: 'requisites',
    });
  }

  /** The certificate of what is available on the accounts, in "RU" or "EN". */
  getAvailableBalance(accounts: readonly string[], language: string): Observable<BankFile> {
    return this._ask('CB_GETPDFFILE', {
      IDCLIENT: this._bank.CustomerId,
      STATEMENTTYPE: 'balance_of_score',
      ACCOUNTLIST: accounts,
      LANGUAGE: language,
      LANG,
    });
  }

  /** A filter without a period asks for the last month. */
  getAccountStatementPdf(
    account: string,
    filter: Pick<ProductOperationsInquiryFilterModel, 'DateRange' | 'StatementType'>,
  ): Observable<BankFile> {
    const fields = {
      STATEMENTTYPE: filter.StatementType,
      ...periodFields(filter.DateRange ?? DateRange.getLastMonth()),
      ACCOUNTNO: account,
      IDCLIENT: this._bank.CustomerId,
      LANG,
    };
    return this._ask('CB_GETSTATEMENTFILE', fields, this._namingCustomer());
  }

  /** Balances and turnovers of a period, without its operations. */
  getMovementsStatement(account: string, period: DateRange): Observable<BankFile> {
    const fields = {
      IDCLIENT: this._bank.CustomerId,
      STATEMENTTYPE: 'short',
      ...periodFields(period),
      ACCOUNTNO: account,
      LANG,
    };
    return this._ask('CB_GETSTATEMENTFILE', fields, this._namingCustomer());
  }

  /** Both moments come as "YYYY.MM.DD HH:mm:ss". */
  getBalanceStatement(account: string, from: string, till: string): Observable<BankFile> {
    return this._ask('CB_GETSTATEMENTFILE', {
      IDCLIENT: this._bank.CustomerId,
      STATEMENTTYPE: 'remains',
      DATEFROM: from,
      DATETILL: till,
      ACCOUNTNO: account,
      LANG,
    });
  }

  private _ask(service: string, fields: Fields, options?: BankCallOptions): Observable<BankFile> {
    return this._bank
      .call<BankFile | undefined>(service, fields, { ...options, isDocument: true })
      .pipe(map((file) => file ?? {}));
  }

  private _namingCustomer(): BankCallOptions {
    const { tbCustomerPan } = AppOptions.Instance;
    return { envelope: { token: this._bank.CustomerId, tbCustomerPan } };
  }
}

function periodFields({ From, To }: DateRange): Fields {
  return { DATEFROM: formatDate(From, MOMENT), DATETILL: formatDate(To && endOfDay(To), MOMENT) };
}

import { inject } from '@angular/core';
import { map, Observable, throwError } from 'rxjs';
import { BankCallOptions, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { HttpError } from '@bank/core/requests/http-error';
import { Environment } from '@bank/core/settings/environment';
import { ProductCache } from './product-cache';

export const NoClientText =
  'В данный момент не удалось получить информацию. Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в банк.';

/** The bank's services differ in which fields of the envelope they expect. */
export const WithoutDataType: BankCallOptions = { envelope: { dataType: undefined } };
export const WithoutInfoType: BankCallOptions = { payload: { infoType: undefined } };

/** What the services of accounts, cards, deposits and loans have in common. */
export abstract class ProductRequestBase {
  protected readonly bank = inject(BankCalls);
  protected readonly cache = inject(ProductCache);

  /** The arguments of a call or an order that names the application's version. */
  protected createUserRequestBody(
    service: string,
    fields?: Fields,
  ): [string, Fields, BankCallOptions] {
    const common = {
      IDCLIENT: this.bank.CustomerId,
      LANG: CoreConstants.Localization,
      VERSION: Environment.appVersion,
      SERVICE: service,
    };
    return [service, { ...common, ...fields }, WithoutInfoType];
  }

  /**
   * Asks for one of the client's lists. Without a client nothing is sent, and the failure is a plain
   * text. A reply without a value fails too: it must not pass for "you have none".
   */
  protected callList<Value>(
    service: string,
    options?: BankCallOptions,
  ): Observable<Partial<Value>> {
    if (!this.bank.CustomerId) return throwError(() => NoClientText);
    return this.bank.call<Value | undefined>(service, {}, options).pipe(
      map((value) => {
        if (!value || typeof value !== 'object') throw HttpError.create(NoClientText);
        return value;
      }),
    );
  }
}

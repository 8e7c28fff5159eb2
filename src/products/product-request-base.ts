import { inject } from '@angular/core';
import { map, Observable, take, throwError } from 'rxjs';
import { BankCallOptions, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { Environment } from '@bank/core/settings/environment';
import { ProductCache } from './product-cache';

export const NoClientText =
  'В данный момент не удалось получить информацию. Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в банк.';

/** The bank's services differ in which fields of the envelope they expect. */
export const WithoutDataType: BankCallOptions = { envelope: { dataType: undefined } };
export const WithoutInfoType: BankCallOptions = { payload: { infoType: undefined } };

/** The request layer turns every code but 0 and 1 into an error; only 0 says that the service did its work. */
export interface ServiceValue {
  ERRORCODE?: number;
  ERRORMESSAGE?: string;
}

/** The value of a service that did its work; any other becomes an error. */
export function succeeded<Value extends ServiceValue>(value: Value | undefined): Value {
  if (value?.ERRORCODE === 0) return value;
  throw HttpError.create(value?.ERRORMESSAGE || EmptyErrorText, value?.ERRORCODE);
}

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

  /** Asks for one of the client's lists. Without a client nothing is sent, and the failure is a plain text. */
  protected callList<Value>(
    service: string,
    options?: BankCallOptions,
  ): Observable<Partial<Value>> {
    return this.bank.CustomerId
      ? this.bank.call<Value | undefined>(service, {}, options).pipe(map((value) => value ?? {}))
      : throwError(() => NoClientText);
  }

  /**
   * Lets go of what an order has made stale, before its caller hears of the end and also when nobody
   * listens any more. Only a refusal shows that nothing has changed; a lost answer doesn't.
   */
  protected afterOrder<Value>(
    order: Observable<Value>,
    forgetStale: () => void,
  ): Observable<Value> {
    order.pipe(take(1)).subscribe({
      complete: forgetStale,
      error: (error: unknown) => {
        if (HttpError.safeCast(error).OutcomeUnknown) forgetStale();
      },
    });
    return order;
  }
}

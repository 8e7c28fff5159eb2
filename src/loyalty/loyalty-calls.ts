import { inject, Service } from '@angular/core';
import { catchError, map, MonoTypeOperatorFunction, Observable, of, throwError } from 'rxjs';
import { FetchOnce } from '@bank/core/reactive/fetch-once';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCallOptions, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';

export const LOYALTY_PROGRAM = 'tri_star';
export const LOYALTY_FAILURE =
  'В данный момент не удалось получить информацию. Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в банк.';

/** How a category choice and a conversion end. */
export enum CashbackResultStatus {
  SUCCESS = 'success',
  ERROR = 'error',
}

interface LoyaltyReply<Reply> {
  data?: Reply;
}

const withoutDataType: BankCallOptions = { envelope: { dataType: undefined } };

/** All loyalty calls share one outer module and action; the inner ones name the operation. */
@Service()
export class LoyaltyCalls {
  private readonly _bank = inject(BankCalls);

  /** A reply that holds nothing is a failure: it must not read as "there is none". */
  read<Reply>(module: string, action: string, payload?: Fields): Observable<Reply> {
    return this._bank
      .action<LoyaltyReply<Reply> | undefined>(
        ApiModule.LyvCashbackService,
        ApiAction.GetResponse,
        { module, action, payload },
        withoutDataType,
      )
      .pipe(
        map((response) => {
          if (!response?.data) throw new Error('The reply is empty');
          return response.data;
        }),
      );
  }

  /**
   * Sends a change. The bank's no, in whatever form, is a status. A reply that is lost or names no
   * result fails as an unknown outcome.
   */
  order(module: string, action: string, payload: Fields): Observable<CashbackResultStatus> {
    return this._bank
      .orderAction<LoyaltyReply<{ result?: string }>>(
        ApiModule.LyvCashbackService,
        ApiAction.GetResponse,
        { module, action, payload },
        {
          ...withoutDataType,
          test: ({ data }) => {
            if (!data?.result) return 'unknown';
            return data.result === CashbackResultStatus.SUCCESS ? 'done' : refusal(data);
          },
        },
      )
      .pipe(
        map(() => CashbackResultStatus.SUCCESS),
        catchError((error: unknown) => {
          if (HttpError.safeCast(error).OutcomeUnknown) throw error;
          return of(CashbackResultStatus.ERROR);
        }),
      );
  }
}

/** Every failure of a read is told in the same words. */
export function inPlainWords<Value>(): MonoTypeOperatorFunction<Value> {
  return catchError(() => throwError(() => LOYALTY_FAILURE));
}

/** What a store keeps; with `refresh` the bank is asked, and the store stays as it is when that fails. */
export function readKept<Model>(store: FetchOnce<Model>, refresh = false): Observable<Model> {
  return (refresh ? store.renew() : store.read()).pipe(inPlainWords());
}

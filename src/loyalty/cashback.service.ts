import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { formatIsoDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ServiceValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { WithoutInfoType } from '@bank/products/product-request-base';
import { CashbackPeriodModel, CashbackPeriodRecord } from './model/cashback-period-model';
import { CashbackProgramModel, CashbackProgramRecord } from './model/cashback-program-model';

type Summary = ServiceValue & { CASHBACKPROGRAMS?: Rows<CashbackProgramRecord> };
type History = ServiceValue & { CASHBACKOPERHIST?: Rows<CashbackPeriodRecord> };

/** The bank's way of saying that a period is empty. The same code with other words is a failure. */
const NO_OPERATIONS = {
  code: '-20618',
  text: 'Операции по cashback-программе не найдены',
};

/** The cashback that the bank's core system pays on cards. Nothing is kept. */
@Service()
export class CashbackService {
  private readonly _bank = inject(BankCalls);

  /** The client's first programme; a model without fields when there is none, and nothing when the bank has no summary. */
  getCashbackInfo(): Observable<CashbackProgramModel | undefined> {
    return this._bank.call<Summary | undefined>('CB_GETCASHBACKSUMMARY', {}, WithoutInfoType).pipe(
      map((value) => {
        if (!value) throw HttpError.create(EmptyErrorText);
        if (value.ERRORCODE !== 0) return undefined;
        return new CashbackProgramModel(rowsOf(value.CASHBACKPROGRAMS).at(0));
      }),
    );
  }

  /** A programme's operations by month, of the last month unless a period is given; nothing when the bank has no history. */
  getCashbackHistory(
    progId: string | number,
    period = DateRange.getLastMonth(),
  ): Observable<CashbackPeriodModel[] | undefined> {
    const fields = {
      PROGID: String(progId),
      BEGINDATE: formatIsoDate(period.From),
      ENDDATE: formatIsoDate(period.To),
    };
    return this._bank
      .call<History | undefined>('CB_GETCASHBACKOPERHIST', fields, WithoutInfoType)
      .pipe(
        map((value) => {
          if (!value) throw HttpError.create(EmptyErrorText);
          if (value.ERRORCODE !== 0) return undefined;
          return rowsOf(value.CASHBACKOPERHIST).map((month) => new CashbackPeriodModel(month));
        }),
        catchError((failure: unknown) => {
          const { ErrorCode, ErrorText } = HttpError.safeCast(failure);
          const isEmpty = ErrorCode === NO_OPERATIONS.code && ErrorText === NO_OPERATIONS.text;
          if (isEmpty) return of([]);
          throw failure;
        }),
      );
  }
}

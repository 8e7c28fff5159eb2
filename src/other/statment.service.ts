import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { BankCallOptions, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { ServiceValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { BankFile } from '@bank/files/bank-file-requests';
import {
  StatmentContractModel,
  StatmentContractRecord,
  StatmentCreditDirection,
} from './model/statment-contract-model';
import { NOT_MADE, StatmentFileModel } from './model/statment-file-model';

const { USER_CREDITS, AUTO, CREDIT_CARDS, HYPOTHEC } = StatmentCreditDirection;
/** The client has no loan of the directions asked about. */
const NO_CREDITS = '-20602';

export interface IncomePeriod {
  /** The reporting date. */
  date: Date;
  year: number;
}

export interface PercentPeriod {
  contract: StatmentContractModel;
  year: number;
}

/** The client's loans for the certificates about them, and the certificates that the bank makes of its own records. */
@Service()
export class StatmentService {
  private readonly _bank = inject(BankCalls);
  private readonly _contracts = fetchOnce(() =>
    this.getContracts([AUTO, HYPOTHEC, USER_CREDITS, CREDIT_CARDS]),
  );
  private readonly _mortgages = fetchOnce(() => this.getContracts([HYPOTHEC]));

  /** Whether the client has, or has had, a loan of any kind; kept for the session. */
  getHasContracts(): Observable<boolean> {
    return this._contracts.read().pipe(map((contracts) => contracts.length > 0));
  }

  /** The mortgages; kept for the session. */
  getCachedPercentContracts(): Observable<StatmentContractModel[]> {
    return this._mortgages.read();
  }

  getContracts(
    directions?: readonly StatmentCreditDirection[],
  ): Observable<StatmentContractModel[]> {
    return this.getData(
      'CB_GETALLCREDITSLIST',
      { DIRECTIONID: directions?.join(',') },
      (value: { CREDITS?: Rows<StatmentContractRecord> }) => {
        if (!value.CREDITS) throw new Error('The reply has no list of loans');
        return rowsOf(value.CREDITS).map((record) => new StatmentContractModel(record));
      },
      'Ошибка при получении данных',
    ).pipe(
      catchError((error: HttpError) => {
        if (String(error.ErrorCode) === NO_CREDITS) return of([]);
        throw error;
      }),
    );
  }

  /** That the client owes nothing, or what has been repaid. */
  getStatmentCredits(): Observable<StatmentFileModel | null> {
    return this.getStatment({ STATEMENTTYPE: 'credits_statement' });
  }

  /** For the declaration of a civil servant. */
  getStatmentIncome({ date, year }: IncomePeriod): Observable<StatmentFileModel | null> {
    return this.getStatment({
      STATEMENTTYPE: 'income_statement',
      REPDATE: formatDate(date, 'YYYY.MM.DD'),
      REPPER: String(year),
    });
  }

  /** The interest paid on a mortgage in a year, for the tax office. */
  getStatmentPercent({ contract, year }: PercentPeriod): Observable<StatmentFileModel | null> {
    return this.getStatment({
      STATEMENTTYPE: 'to_tax_statement',
      DOGNUM: contract.NO,
      BEGINDATE: `01.01.${year}`,
      ENDDATE: `31.12.${year}`,
    });
  }

  /** Arrests and recoveries: 2 for all, 1 for those in force, 0 for those that are over. */
  getStatmentArrests(restrictId: number): Observable<StatmentFileModel | null> {
    return this.getStatment({ STATEMENTTYPE: 'restrict', RESTRICT: restrictId });
  }

  getStatment(fields: Fields): Observable<StatmentFileModel | null> {
    return this.getData(
      'CB_GETPDFFILE',
      fields,
      (value: BankFile & ServiceValue) => {
        const file = StatmentFileModel.create(value);
        if (!file && value.ERRORMESSAGE) throw HttpError.create(value.ERRORMESSAGE, 0, NOT_MADE);
        return file;
      },
      'Ошибка формирования справки',
      { isDocument: true },
    );
  }

  /** What cannot be read, and a reply with the code 1, fail with `fallbackText`. */
  getData<Reply extends object, Value>(
    service: string,
    fields: Fields,
    convert: (reply: Reply) => Value,
    fallbackText: string,
    options?: BankCallOptions,
  ): Observable<Value> {
    return this._bank.call<Reply & ServiceValue>(service, fields, options).pipe(
      map((reply) => {
        if (Number(reply.ERRORCODE)) throw new Error(`The bank answers ${reply.ERRORCODE}`);
        return convert(reply);
      }),
      catchError((error: unknown) => {
        throw error instanceof HttpError ? error : HttpError.create(fallbackText);
      }),
    );
  }
}

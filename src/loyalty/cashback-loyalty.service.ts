import { inject, Service } from '@angular/core';
import { catchError, map, Observable, throwError } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { Rows } from '@bank/core/requests/reply-rows';
import { BonusOperationModel, BonusOperationRecord } from './model/bonus-operation-model';

export interface BonusStatementQuery {
  /** Of a card: its account. */
  accountNo?: string;
  /** Left out for an account. */
  hashPan?: string;
  /** YYYY-MM-DD */
  dateFrom: string;
  dateTo: string;
}

/** The cashback side of the loyalty service. Its calls fail with a plain text. */
@Service()
export class CashbackLoyaltyService {
  readonly ERROR_MESSAGE =
    'В данный момент не удалось получить информацию. Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в банк.';

  private readonly _bank = inject(BankCalls);

  /** The bonuses of one card's or account's operations in a period. */
  getBonusStatementHistory(query: BonusStatementQuery): Observable<BonusOperationModel[]> {
    const payload = {
      account_no: query.accountNo,
      card_hash_pan: query.hashPan,
      date_from: query.dateFrom,
      date_to: query.dateTo,
    };
    interface Reply { bonus_statement?: Rows<BonusOperationRecord> }
    return this._read<Reply>('operation', 'get_bonus_statement', payload).pipe(
      map((reply) => BonusOperationModel.prepareData(reply?.bonus_statement) ?? []),
      catchError(() => throwError(() => this.ERROR_MESSAGE)),
    );
  }

  /** All loyalty calls share one outer module and action; the inner ones name the operation. */
  private _read<Reply>(
    module: string,
    action: string,
    payload?: Fields,
  ): Observable<Reply | undefined> {
    return this._bank
      .action<{ data?: Reply } | undefined>(
        ApiModule.LyvCashbackService,
        ApiAction.GetResponse,
        { module, action, payload },
        { envelope: { dataType: undefined } },
      )
      .pipe(map((response) => response?.data));
  }
}

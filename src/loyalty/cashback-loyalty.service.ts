import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, throwError } from 'rxjs';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { Rows } from '@bank/core/requests/reply-rows';
import { Environment } from '@bank/core/settings/environment';
import { LOYALTY_FAILURE, LOYALTY_PROGRAM, LoyaltyCalls } from './loyalty-calls';
import { BonusOperationModel, BonusOperationRecord } from './model/bonus-operation-model';
import {
  CashbackClientInfoModel,
  CashbackClientInfoRecord,
  readStanding,
  UnavailableStanding,
} from './model/cashback-client-info-model';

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
  readonly ERROR_MESSAGE = LOYALTY_FAILURE;

  private readonly _calls = inject(LoyaltyCalls);
  private readonly _standing = fetchOnce(
    () =>
      this._calls.read<CashbackClientInfoRecord>('client', 'get_client_info', {
        program_id: LOYALTY_PROGRAM,
        app_version: Environment.appVersion,
      }),
    readStanding,
  );

  /** Whether the client takes part, kept for the session. Never fails: a failure is a no with its reason, and is not kept. */
  getCashbackClientInfo(refresh = false): Observable<CashbackClientInfoModel> {
    if (refresh) this._standing.expire();
    return this._standing.read().pipe(catchError(() => of(UnavailableStanding)));
  }

  /** The bonuses of one card's or account's operations in a period. */
  getBonusStatementHistory(query: BonusStatementQuery): Observable<BonusOperationModel[]> {
    const payload = {
      account_no: query.accountNo,
      card_hash_pan: query.hashPan,
      date_from: query.dateFrom,
      date_to: query.dateTo,
    };
    interface Reply {
      bonus_statement?: Rows<BonusOperationRecord>;
    }
    return this._calls.read<Reply>('operation', 'get_bonus_statement', payload).pipe(
      map((reply) => BonusOperationModel.prepareData(reply?.bonus_statement) ?? []),
      catchError(() => throwError(() => this.ERROR_MESSAGE)),
    );
  }
}

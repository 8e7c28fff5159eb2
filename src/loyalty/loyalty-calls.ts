import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';

export const LOYALTY_PROGRAM = 'tri_star';
export const LOYALTY_FAILURE =
  'В данный момент не удалось получить информацию. Пожалуйста, попробуйте позже. Если проблема повторяется, обратитесь в банк.';

/** All loyalty calls share one outer module and action; the inner ones name the operation. */
@Service()
export class LoyaltyCalls {
  private readonly _bank = inject(BankCalls);

  read<Reply>(module: string, action: string, payload?: Fields): Observable<Reply | undefined> {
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

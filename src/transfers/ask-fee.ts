import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';

export interface FeeAnswer {
  Result?: string;
  /** The order passes it on. */
  TransactionId?: string;
  IssuerFee?: number | string;
}

/** What an order will cost. An answer that refuses, or none, is a failure, never a fee of nothing. */
export function askFee(
  bank: BankCalls,
  module: ApiModule.Transfers | ApiModule.PaymentOrders,
  fields: Fields,
): Observable<FeeAnswer> {
  return bank.action<ActionReply<FeeAnswer> | undefined>(module, ApiAction.PreCalcFee, fields).pipe(
    map((reply) => {
      if (!reply) throw HttpError.create(EmptyErrorText);
      const answer = reply.mcp?.Body?.ActionRs?.ActionResult ?? {};
      if (answer.Result && answer.Result !== 'Approved') throw refusal(answer);
      return answer;
    }),
  );
}

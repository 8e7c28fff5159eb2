import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { OrderTest, refusal } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** The leave of the outside payment application to debit an account. */
export interface AccountToken {
  /** 2 while it holds. */
  Status?: number;
  Token?: string;
  TokenRequestorId?: string;
  /** "00", "7" and ten digits. */
  PhoneNumber?: string;
}

export interface NewConnection {
  Account: string;
  TokenIntentId: string;
}

export interface ConnectionEnd {
  Account: string;
  Token: string | undefined;
  TokenRequestorId: string | undefined;
  Status: '6';
  ChangeReason: 'передумал пользоваться';
}

interface Reply {
  success?: string;
  responseText?: string;
}

/** A good reply may say nothing more; the former connection is gone only when it says so. */
const isMade: OrderTest<Reply> = (reply) =>
  (reply.success ?? 'true') === 'true' ? 'done' : refusal(reply, reply.responseText);
const isEnded: OrderTest<Reply> = (reply) =>
  reply.success === 'true' ? 'done' : refusal(reply, reply.responseText);

/** The outside payment application SBPay, and the accounts that it may debit. */
@Service()
export class FastPaymentSystemConnectionService {
  private readonly _bank = inject(BankCalls);

  /** Null for an account that the bank says no about, as it may for one that SBPay can't debit. */
  getAcctTokensInfo(Account: string): Observable<AccountToken[] | null> {
    return this._bank
      .action<(Reply & { Tokens?: Rows<AccountToken> }) | undefined>(
        ApiModule.LyvSbpService,
        ApiAction.GetAcctTokensInfo,
        { Account },
      )
      .pipe(
        map((reply) => {
          if (!reply) throw HttpError.create('');
          return reply.success === 'false' && !reply.Tokens ? null : rowsOf(reply.Tokens);
        }),
      );
  }

  sendNewBinding(connection: NewConnection): Observable<unknown> {
    return this._order(ApiAction.CreateAcctToken, connection, isMade);
  }

  deleteBinding(end: ConnectionEnd): Observable<unknown> {
    return this._order(ApiAction.SetAcctTokenStatus, end, isEnded);
  }

  private _order(action: ApiAction, data: object, test: OrderTest<Reply>): Observable<Reply> {
    return this._bank.orderAction<Reply>(ApiModule.LyvSbpService, action, { ...data }, { test });
  }
}

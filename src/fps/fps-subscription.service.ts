import { inject, Service } from '@angular/core';
import { map, Observable, switchMap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import {
  AliasSubscription,
  MerchantCodeService,
} from '@bank/payments/engine/merchant-code.service';

/** An account that a shop may debit by itself. */
export interface ShopSubscription {
  RetailerName?: string;
  SubscriptionPurpose?: string;
  Alias?: string;
  /** Names the binding in every change of it. */
  SubscriptionToken?: string;
  /** The number of the account. */
  Account?: string;
  /** Above 0 while the shop may. */
  Status?: number;
}

/** The shops that may debit the client's accounts. */
@Service()
export class FpsSubscriptionService {
  private readonly _user = inject(UserService);
  private readonly _merchants = inject(MerchantCodeService);

  /** Null for a client whose phone is not connected. */
  getSubscriptions(): Observable<ShopSubscription[] | null> {
    return this._user.getAliasList().pipe(
      switchMap((alias) => {
        const phone = alias?.Pid?.Id;
        if (!phone) return [null];
        const account = alias.Properties?.AccountNumber ?? '';
        return this._merchants.GetAliasInfo<ShopSubscription>(`00${phone}`, account).pipe(
          map((reply) => {
            const list = reply?.AliasSubscriptions;
            // A list that has come is an answer, whatever is said beside it.
            if (!reply || (!list && (reply.responseText || 'success') !== 'success')) {
              throw HttpError.create(reply?.responseText ?? '');
            }
            return rowsOf(list).filter(({ Status }) => Number(Status) > 0);
          }),
        );
      }),
    );
  }

  /** An order: another account for a binding. */
  changeAccount(token: string, account: string): Observable<unknown> {
    return this._order({ action: '2', account, status: '1', tran_id: null, token });
  }

  /** An order: the shop may debit nothing any more. */
  cancel(token: string): Observable<unknown> {
    return this._order({ action: '3', account: null, status: null, tran_id: null, token });
  }

  private _order(change: Omit<AliasSubscription, 'alias'>): Observable<unknown> {
    return this._user.getAliasList().pipe(
      switchMap((alias) => {
        const phone = alias?.Pid?.Id;
        if (!phone) throw HttpError.create('Произошла ошибка. Попробуйте позже');
        return this._merchants.SetAliasSubscription({ alias: `00${phone}`, ...change });
      }),
    );
  }
}

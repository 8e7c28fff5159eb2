import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ServiceValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { WithoutInfoType } from '@bank/products/product-request-base';
import { CashbackProgramModel, CashbackProgramRecord } from './model/cashback-program-model';

type Summary = ServiceValue & { CASHBACKPROGRAMS?: Rows<CashbackProgramRecord> };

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
}

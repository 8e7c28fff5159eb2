import { inject, Service } from '@angular/core';
import { forkJoin, Observable } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { MerchantCodeService } from '@bank/payments/engine/merchant-code.service';
import { QrCodeInfo } from '@bank/payments/engine/model/payment-replies';

@Service()
export class SubscribeService {
  private readonly _merchants = inject(MerchantCodeService);
  private readonly _accounts = inject(AccountService);

  /** What the bank reads in a merchant's link, and the accounts that the client could answer it with. */
  test(link: string): Observable<{ res0: QrCodeInfo | undefined; res1: AccountModel[] }> {
    return forkJoin({
      res0: this._merchants.getQRCodeInfo(link),
      res1: this._accounts.getAccountsWithoutCards(),
    });
  }
}

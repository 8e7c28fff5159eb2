/*
 * Joins the phone's wallet to the bank for adding a card. The questions to the device go through
 * one private helper, which turns the wallet's promises into observables, while the registration
 * data is ordered from the bank and doesn't depend on a wallet being present.
 */
import { inject, Service } from '@angular/core';
import { defer, EMPTY, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { yesByAnswer } from '@bank/core/requests/order-tests';
import { Wallet } from '@bank/device/wallet';
import { WithoutDataType } from '@bank/products/product-request-base';

/** What it takes to put a card into the phone's wallet. Without a wallet, its four questions end unanswered. */
@Service()
export class GooglePayService {
  private readonly _wallet = inject(Wallet);
  private readonly _bank = inject(BankCalls);

  /** Fails when the phone's wallet can't be used. */
  isGooglePayAvailable(): Observable<void> {
    return this._ask(() => this._wallet.checkAvailability());
  }

  getGooglePayWalletId(): Observable<string> {
    return this._ask(() => this._wallet.activeWalletId());
  }

  getGooglePayHardwareId(): Observable<string> {
    return this._ask(() => this._wallet.hardwareId());
  }

  googlePayTokenize(): Observable<string> {
    return this._ask(() => this._wallet.tokenize());
  }

  generateWalletRegData(
    PAN: string,
    WalletType: string,
    ExpirationDate: string,
    CVV2: string,
    NameOnCard: string,
  ): Observable<unknown> {
    // The parameters' names are the field names of the request, so renaming one changes what is
    // sent.
    return this._bank.orderAction(
      ApiModule.Cards,
      ApiAction.GenerateWalletRegData,
      { PAN, WalletType, ExpirationDate, CVV2, NameOnCard },
      { ...WithoutDataType, test: yesByAnswer },
    );
  }

  private _ask<Answer>(question: () => Promise<Answer>): Observable<Answer> {
    // With defer the wallet is asked on subscription, and again for each new one; a rejected
    // promise arrives as an error. EMPTY completes without a value.
    return this._wallet.isPresent ? defer(question) : EMPTY;
  }
}

import { inject, Service } from '@angular/core';
import { BehaviorSubject, catchError, of } from 'rxjs';
import { bankAddress } from '@bank/core/requests/bank-address';
import { BankCalls } from '@bank/core/requests/bank-calls';

/** What a client is told before another bank's application opens. */
export interface SberPayInfo {
  /** "sber", "sber-adaptive" or "other". */
  id: string;
  title: string;
  /** "[link]" marks where the address goes. */
  text: string;
}

@Service()
export class SberPayBankListService {
  /** Null until it has been read; empty when it could not be. */
  readonly sberPayInfo$ = new BehaviorSubject<SberPayInfo[] | null>(null);

  private readonly _bank = inject(BankCalls);

  initialize(): void {
    const address = bankAddress('resources/SberPay/SberPay.json');
    this._bank
      .getPath<{ data?: SberPayInfo[] } | null>(address, undefined, {
        anonymous: true,
        isOptional: true,
      })
      .pipe(catchError(() => of(null)))
      .subscribe((file) => this.sberPayInfo$.next(file?.data ?? []));
  }
}

/** Runs at every entry into the cabinet. */
export function start(): void {
  inject(SberPayBankListService).initialize();
}

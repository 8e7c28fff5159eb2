import { inject, Provider, signal } from '@angular/core';
import { map, Observable, timer } from 'rxjs';
import { BankAmount } from '@bank/core/money/bank-amount';
import { ProductRestrictionsModel } from '@bank/core/products/product-restrictions-model';
import { CreditService } from '@bank/loans/credit.service';
import { CreditDetailModel } from '@bank/loans/model/credit-detail-model';
import { CreditDetailRecord } from '@bank/loans/model/credit-records';
import { BalanceAnswer, BalanceUnknown } from '@bank/products/model/balance-info';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';

const roubles = (VALUE: number): BankAmount => ({ VALUE, CURRENCY: 810 });

const details: Record<string, CreditDetailRecord> = {
  loan: {
    TYPE: 'Credit',
    SUMMARY: roubles(412870.14),
    CURDEBT: roubles(409000),
    CURPRC: roubles(3870.14),
  },
  card: {
    TYPE: 'Card',
    SUMMARY: roubles(53500),
    CURDEBT: roubles(53500),
    NOTUSECREDITLINE: roubles(96500),
    FEESUMMARY: roubles(489.5),
    SERVICEFEE: roubles(99),
    CASHFEE: roubles(390.5),
  },
};

const restrictions = new ProductRestrictionsModel({
  DEBT_SUM: 350,
  RESTRICTIONS: [
    { TYPE: 'Покупка по карте', DESC: 'Продукты у дома', VALUE: 1840.3 },
    { TYPE: 'Арест', VALUE: 500 },
  ],
});

const soon = <Value>(value: Value): Observable<Value> => timer(600).pipe(map(() => value));

/** What plates ask for, without a bank. The balance of the account "unknown" can't be read. */
export const sampleFigures: Provider[] = [
  {
    provide: ProductCache,
    useValue: {
      revision: signal(0),
      getBalanceInfo: (account) =>
        soon<BalanceAnswer>(
          account === 'unknown'
            ? BalanceUnknown
            : { AvailableBalance: 184320.57, LedgerBalance: 750000 },
        ),
      getRestrictions: () => soon(restrictions),
      removeBalance: () => undefined,
    } satisfies Partial<ProductCache>,
  },
  {
    provide: CreditService,
    useValue: {
      getKeptCreditInfo: (id) => soon(new CreditDetailModel(details[id])),
    } satisfies Partial<CreditService>,
  },
  {
    provide: ProductActionHandler,
    useFactory: () => {
      const toasts = inject(ToastsService);
      return {
        handleProductAction: (product, action) => toasts.showToast(`${product.Title}: ${action}`),
      } satisfies Partial<ProductActionHandler>;
    },
  },
];

import { Injectable, Provider } from '@angular/core';
import { map, Observable, of, tap, timer } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { CardModel } from '@bank/cards/model/card-model';
import { ProductBalance } from '@bank/core/products/product-balance';
import { ProductModel } from '@bank/core/products/product-model';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { ProductOption } from '@bank/forms/pickers/select/product-facts';
import { CreditModel } from '@bank/loans/model/credit-model';
import { CabinetProductOptions } from '@bank/products/cabinet-product-options';

/** Available and ledger balances by account; the lookup of any other fails. */
const balances: Partial<Record<string, [number, number]>> = {
  '40817810900000004417': [184320.57, 186160.87],
  '40817840200000000932': [1240.5, 1240.5],
  '42305810700000007781': [50000, 750000],
  '40817978100000005120': [1240000000.05, 1240000000.05],
};

/** The showcase asks no bank: its balances come after a moment, and from then on at once. */
@Injectable()
class SampleProductOptions extends CabinetProductOptions {
  private readonly _known = new Set<string>();

  override getBalanceInfo(account: string, Currency: string): Observable<ProductBalance> {
    const [Balance, LedgerBalance] = balances[account] ?? [];
    return (this._known.has(account) ? of(0) : timer(600)).pipe(
      tap(() => this._known.add(account)),
      map(() => ({ Currency, Balance, AvailableBalance: Balance, LedgerBalance })),
    );
  }
}

export const sampleProductOptions: Provider = {
  provide: ProductOptions,
  useClass: SampleProductOptions,
};

const account = (TITLE: string, ACCOUNTNO: string, CURRENCY = 810): AccountModel =>
  new AccountModel({ TITLE, ACCOUNTNO, CURRENCY });

function card(NAME: string, digits: string, balance: number): CardModel {
  const model = new CardModel({
    HASH_PAN: `card-${digits}`,
    PAN: `2200 **** **** ${digits}`,
    NAME,
    TYPE: 'Debit',
    PCSTATE: { STATUS: '1' },
  });
  model.Balance = balance;
  return model;
}

const deposit = (): DepositModel =>
  new DepositModel({
    ACCOUNTFULL: 'deposit',
    ACCOUNTNO: '42305810700000007781',
    CONTRACTID: '781',
    CONTRACTNO: 'ВК-2025/0781',
    TITLE: 'Вклад «Надёжный»',
    DEPOSITCURRENCY: 810,
  });

/** An account, a card, a deposit and a loan. */
export function sampleProducts(): ProductModel[] {
  return [
    account('Текущий счёт', '40817810900000004417'),
    card('Кредитная карта', '0932', 96500),
    deposit(),
    new CreditModel({
      ID: 'loan',
      TYPE: 'Credit',
      PROGRAMTITLE: 'Кредит наличными',
      CUSTACCOUNT: '40817810300000002258',
      SUMMARY: { VALUE: 412870.14, CURRENCY: 810 },
    }),
  ];
}

/** Accounts and a deposit; the last account's balance can't be read. */
export function sampleAccounts(): ProductModel[] {
  return [
    account('Текущий счёт', '40817810900000004417'),
    account('Счёт в долларах', '40817840200000000932', 840),
    deposit(),
    account('Накопительный счёт', '40817810500000006604'),
  ];
}

export function longTitleProducts(): ProductModel[] {
  const title = 'Продукт с очень длинным названием, которое не помещается в строку. '.repeat(2);
  return [
    card(title, '4417', 0),
    card(title, '7781', 0),
    card('', '5120', 0),
    account(title, '40817978100000005120', 978),
  ];
}

export function sampleBanks(): ProductOption[] {
  const names = ['Северный банк', 'Банк Поволжья', 'Уральский кредит', 'Первый городской'];
  return names.map((Title, index) => {
    const Id = `10000000000${index + 1}`;
    return {
      Id,
      Title,
      GroupName: 'bank',
      ImageSrc: `${EndpointConfig.BasePathWithoutJson}resources/BankPayerID/${Id}.png`,
      AccountNo: index ? undefined : 'Найден получатель: <b>Иван П.</b>',
    };
  });
}

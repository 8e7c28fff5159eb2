/*
 * Turns the flat list of rates into up to three tables: the bank's cash rates, its non-cash rates
 * and the Central Bank's. `CurrencyExchangesModel` picks the rates of a group first, and the table
 * models then make rows of them. Codes and group ids are turned into numbers before they are
 * compared, so they match as texts too. Everything is computed in the constructors, and new rates
 * need a new model.
 */
import { CurrencyCodeType } from '@bank/core/money/currency-code-type';
import { TitledModel } from '@bank/core/utils/titled-model';
import { CurrencyRateItem, IndividualRateItem, RateGroupType } from './currency-rates';
import { rateText } from './rate-arithmetic';

/** The members are those of `RateGroupType`. */
export enum RateTableTitle {
  LUV = 'Курс банка для обмена безналичной валюты',
  CashLUV = 'Курс банка для обмена наличной валюты',
  CentralBank = 'Курс Центрального Банка РФ',
}

const { RUR, USD, EUR } = CurrencyCodeType;
const usedCurrencies: readonly number[] = [RUR, USD, EUR];
/**
 * Stands where `rateText` gives nothing for a common or official rate. The client's own rates
 * don't get it and may stay undefined.
 */
const NO_RATE = '—';

type Rates = readonly CurrencyRateItem[];

/** A currency of the bank's table; all rates are texts with four decimals. */
export class BankRateItemModel {
  readonly currency: string;
  readonly commonBuy: string;
  readonly commonSale: string;
  /** The client's own rates, where there are any. */
  readonly individualBuy?: string;
  readonly individualSale?: string;

  /**
   * Buying and selling are seen from the bank. It buys by the rate from the currency to the
   * rouble, where `ToAmount` is the roubles paid out, and sells by the opposite one, where
   * `FromAmount` is the roubles taken. If a pair occurs twice, the first one counts.
   */
  constructor(code: CurrencyCodeType, rates: Rates, individual: readonly IndividualRateItem[]) {
    const between = (from: number, to: number) =>
      rates.find((rate) => +rate.FromCurrency === from && +rate.ToCurrency === to);
    const own = (operation: IndividualRateItem['OPERATION']) =>
      rateText(
        individual.find((rate) => +rate.CURRENCYCODE === code && rate.OPERATION === operation)?.VAL,
      );
    this.currency = CurrencyCodeType[code];
    this.commonBuy = rateText(between(code, RUR)?.ToAmount) ?? NO_RATE;
    this.commonSale = rateText(between(RUR, code)?.FromAmount) ?? NO_RATE;
    this.individualBuy = own('BUY');
    this.individualSale = own('SALE');
  }
}

export class BankRateTableModel extends TitledModel {
  readonly rates: readonly BankRateItemModel[];
  readonly isIndividual: boolean;

  constructor(title: string, rates: Rates, individual: readonly IndividualRateItem[]) {
    super(title);
    // Both rows are there in this order even if the group has rates for one currency only; the
    // other row then shows dashes.
    this.rates = [USD, EUR].map((code) => new BankRateItemModel(code, rates, individual));
    // Looks at the whole list, so a single rate of the client's own is enough, whatever its
    // currency.
    this.isIndividual = individual.length > 0;
  }
}

export class CentralBankRateTableModel extends TitledModel {
  readonly rates: readonly { currency: string; rate: string }[];

  constructor(title: string, rates: Rates) {
    super(title);
    // Only rates from the rouble make rows, in the order they came in; `FromAmount` is the price
    // in roubles.
    this.rates = rates
      .filter((rate) => +rate.FromCurrency === RUR && +rate.ToCurrency !== RUR)
      .map((rate) => ({
        currency: CurrencyCodeType[rate.ToCurrency],
        rate: rateText(rate.FromAmount) ?? NO_RATE,
      }));
  }
}

/** The tables of rates; there is none of a group without rates of the currencies used here. */
export class CurrencyExchangesModel {
  readonly cashLuvExchangeRate?: BankRateTableModel;
  readonly luvExchangeRate?: BankRateTableModel;
  readonly cbExchangeRate?: CentralBankRateTableModel;

  constructor(rates: Rates, individual: readonly IndividualRateItem[]) {
    // Both sides of a pair must be among the used currencies, so one with a fourth currency can't
    // bring a table into being.
    const of = (group: RateGroupType): Rates =>
      rates.filter(
        (rate) =>
          +rate.RateGroupId === group &&
          [rate.FromCurrency, rate.ToCurrency].every((code) => usedCurrencies.includes(+code)),
      );
    const bankTable = (group: RateGroupType, title: RateTableTitle) => {
      const own = of(group);
      return own.length ? new BankRateTableModel(title, own, individual) : undefined;
    };
    const official = of(RateGroupType.CentralBank);
    // Both bank tables get the same individual rates, which are not split by group.
    this.cashLuvExchangeRate = bankTable(RateGroupType.CashLUV, RateTableTitle.CashLUV);
    this.luvExchangeRate = bankTable(RateGroupType.LUV, RateTableTitle.LUV);
    this.cbExchangeRate = official.length
      ? new CentralBankRateTableModel(RateTableTitle.CentralBank, official)
      : undefined;
  }
}

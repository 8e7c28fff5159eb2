import { CurrencySign } from '@bank/core/requests/core-constants';

/** Markup of currency signs by letter code, which the start-up may replace. */
export const CurrencySignOptions: { Templates: Record<string, string> } = {
  Templates: {
    RUR: CurrencySign['810'],
    RUB: CurrencySign['643'],
    USD: CurrencySign['840'],
    EUR: CurrencySign['978'],
    UAH: "<span class='currency uah'>₴</span>",
    AirMiles: CurrencySign['AirMiles'],
    A98: CurrencySign['A98'],
    A99: CurrencySign['A99'],
    A76: CurrencySign['A76'],
    Other: CurrencySign['Other'],
  },
};

import type { CurrencyRateItem } from '@bank/other/model/currency-rates';
import type { Area } from '../calls/area.ts';
import { selectResult } from '../calls/replies.ts';

/** Roubles for a unit, when the client buys it and when the client sells it. */
interface Rate {
  costs: number;
  brings: number;
}

/** Between accounts. */
export const dollar: Rate = { costs: 91.4, brings: 88.2 };

/** The rates by the group that publishes them, then by currency. */
const groups: Record<string, Record<string, Rate>> = {
  // The central bank's.
  0: { 840: { costs: 89.6571, brings: 89.6571 }, 978: { costs: 97.1843, brings: 97.1843 } },
  // This bank's, between accounts.
  9: { 840: dollar, 978: { costs: 99.15, brings: 95.3 } },
  // This bank's, at its cash desks.
  17: { 840: { costs: 92.6, brings: 86.9 }, 978: { costs: 100.4, brings: 93.75 } },
};

const rows: CurrencyRateItem[] = Object.entries(groups).flatMap(([group, rates]) =>
  Object.entries(rates).flatMap(([code, { costs, brings }]) => {
    const RateGroupId = Number(group);
    const currency = Number(code);
    return [
      { RateGroupId, FromCurrency: 810, ToCurrency: currency, FromAmount: costs, ToAmount: 1 },
      { RateGroupId, FromCurrency: currency, ToCurrency: 810, FromAmount: 1, ToAmount: brings },
    ];
  }),
);

export const rates: Area = {
  services: {
    /** Who keeps much at the bank exchanges a little cheaper. */
    CB_GETINDIVIDUALEXCHRATE: ({ client }) => ({
      RATES:
        client.login === 'demo'
          ? [
              { CURRENCYCODE: 840, OPERATION: 'SALE', VAL: dollar.costs - 0.3 },
              { CURRENCYCODE: 840, OPERATION: 'BUY', VAL: dollar.brings + 0.3 },
            ]
          : [],
    }),
  },

  actions: {
    'models/Services server/getCurrencyRateList': (call) => {
      const asked = {
        RateGroupId: call.text('rateGroupId'),
        FromCurrency: call.text('fromCurrency'),
        ToCurrency: call.text('toCurrency'),
      };
      const found = rows.filter((row) =>
        Object.entries(asked).every(
          ([name, wanted]) => !wanted || String(row[name as keyof typeof row]) === wanted,
        ),
      );
      return selectResult({ CurrencyRateList: found.map((Properties) => ({ Properties })) });
    },
  },
};

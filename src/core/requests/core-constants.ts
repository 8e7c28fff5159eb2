type Texts = Readonly<Record<string, string>>;

export const CoreConstants = {
  /** The language of every request. */
  Localization: 'RU',
  DataType: 'json',
  /** From letter code to numeric code and back. The rouble has two of each. */
  BaseCode: {
    RUR: '810',
    RUB: '643',
    USD: '840',
    EUR: '978',
    643: 'RUB',
    810: 'RUB',
    840: 'USD',
    978: 'EUR',
  } as Texts,
  NameByCode: { 810: 'RUB', 643: 'RUB', 840: 'USD', 978: 'EUR' } as Texts,
  currencyFullName: {
    RUR: 'Российский рубль',
    RUB: 'Российский рубль',
    USD: 'Доллар США',
    EUR: 'Евро',
  } as Texts,
  /** Period codes of budget payments, in Cyrillic letters. */
  tax1Types: { NotSet: '0', Monthly: 'МС', Quarterly: 'КВ', Semiannual: 'ПЛ', Annual: 'ГД' },
} as const;

/** Markup of a currency's sign; the rouble's letter is drawn as the sign by its font. */
export const CurrencySign: Texts = {
  810: "<span class='currency rub'>a</span>",
  643: "<span class='currency rub'>a</span>",
  840: "<span class='currency usd'>$</span>",
  978: "<span class='currency eur'>€</span>",
  AirMiles: "<span class='currency airmiles'>✈</span>",
  A98: "<span class='currency gold'>Au</span>",
  A99: "<span class='currency silver'>Ag</span>",
  A76: "<span class='currency platinum'>Pt</span>",
  Other: "<span class='currency other'>ед.</span>",
};

/** A currency's sign in plain text, for documents. */
export const PrintableCurrencySign: Texts = {
  810: '₽',
  643: '₽',
  840: '$',
  978: '€',
  AirMiles: '✈',
  A98: 'Au',
  A99: 'Ag',
  A76: 'Pt',
  Other: 'ед.',
};

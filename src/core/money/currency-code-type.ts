/** The numeric codes of the currencies, with the names of the members back from the codes. */
export enum CurrencyCodeType {
  RUR = 810,
  USD = 840,
  EUR = 978,
}

const years = '(?:19|20|21)\\d\\d';
const leapYears = '(?:(?:19|20|21)(?:0[48]|[2468][048]|[13579][26])|2000)';
const days = [
  '(?:0[1-9]|1\\d|2[0-8])\\.(?:0[1-9]|1[0-2])',
  '(?:29|30)\\.(?:0[13-9]|1[0-2])',
  '31\\.(?:0[13578]|1[02])',
].join('|');
/** DD.MM.YYYY of a day that the calendar has, from 1900 to 2199. */
const date = `(?:${days})\\.${years}|29\\.02\\.${leapYears}`;

/** The requisites of payment orders, for the `regexp` of a text control. A lone "0" stands for "none". */
export class RequisiteRegExps {
  /** A person's taxpayer number. */
  static readonly innRegexpDefault = /^(?:0|(?!00)\d{12})$/;
  static readonly innRegexpWithoutZero = /^(?!00)\d{12}$/;
  /** The taxpayer number of an organisation or a person. */
  static readonly innRecipientTaxRegexpDefault = /^(?:0|(?!00)(?:\d{10}|\d{12}))$/;
  static readonly innRecipientSelfRegexpDefault = RequisiteRegExps.innRecipientTaxRegexpDefault;
  static readonly innRecipientPostIncome = /^(?!00)(?:\d{10}|\d{12})$/;
  /** The identifier of an accrual. */
  static readonly uinRegexpDefault = /^(?:0|\d{20}|\d{25})$/;
  static readonly uinRegexpWithoutZero = /^(?:\d{20}|\d{25})$/;
  /** The code of a territory. */
  static readonly oktmoRegexpDefault = /^(?!0+$)\d{0,11}$/;
  /** Number and date of the document that a budget payment is based on. */
  static readonly docNumberRegexpDefault = /^[\d;]{1,15}$/;
  static readonly docDateRegexpDefault = new RegExp(`^(?:0|${date})$`);
  static readonly docDateRegexpWithoutZero = new RegExp(`^(?:${date})$`);
}

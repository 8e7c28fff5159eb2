/*
 * Turns the bank's record of a loan programme into the object that the rest of the program reads.
 * `toCreditProgram` is the way in: it deals with an absent record and can fill an object that the
 * caller already holds, while `programOf` does the mapping. The model's type is derived from what
 * `programOf` returns, so a property added or renamed there changes the type with it.
 */
import { BankAmount } from '@bank/core/money/bank-amount';
import { bankAddress } from '@bank/core/requests/bank-address';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { OptionCheckboxRecord } from '@bank/forms/model/credit-create-option-checkbox-model';

/**
 * The values are strings, and `programOf` puts the direction through `String`, so a numeric 11
 * from the bank also equals `Consumer`.
 */
export enum CreditDirection {
  Empty = '',
  Consumer = '11',
  Car = '12',
  Card = '13',
  Hypothec = '14',
}

/** An end of a range with the bank's words about it. */
export interface CreditBound<Value = number> {
  VALUE?: Value;
  HINT?: string;
}

/** A fact about a programme. */
export interface CreditProgramParam {
  NAME?: string;
  VALUE?: string;
  HINT?: string;
  LINK?: string;
}

/** What a programme's calculator starts with. */
export type CreditCalcParams = Partial<
  Record<`CALC_${'CREDITSUM' | 'ADDSUM' | 'TERM' | 'COST' | 'DEPOSIT'}`, number | null>
>;

/** PSK is the full cost of a loan. */
export interface CreditProgramRecord
  extends
    Partial<Record<`${'MIN' | 'MAX'}_${'TERM' | 'RATE' | 'PSK'}`, CreditBound>>,
    Partial<Record<`${'MIN' | 'MAX'}_SUM`, CreditBound<BankAmount>>> {
  DIRECTIONID?: string | number;
  DIRECTIONTITLE?: string;
  PROGRAMID?: string | number;
  PROGRAMTITLE?: string;
  LOGO?: string;
  LOGO_S?: string;
  LOGO_S_BIG?: string;
  URL_DEFAULT?: string;
  URL_DEFAULT_S?: string;
  URL_DEFAULT_BIG?: string;
  DESCR?: string;
  FULL_DESCR?: string;
  ADDPARAMS?: Rows<CreditProgramParam>;
  DIRECTPARAMS?: Rows<CreditProgramParam>;
  TECHPARAMS?: Rows<CreditProgramParam>;
  CALC_RATES?: unknown;
  /** The options that lower the rate. */
  CALC_RATE_INFO?: Rows<OptionCheckboxRecord>;
  /**
   * Comes as a list, of which `programOf` reads the first row only.
   */
  CALC_PARAMS?: Rows<CreditCalcParams>;
}

/** A loan that the bank offers. */
export type CreditProgramModel = ReturnType<typeof programOf>;

/**
 * Without a record the result is undefined and `target` stays untouched. With one, `target` itself
 * is filled and returned, so whoever holds it sees the new values. Fields that the record lacks
 * overwrite the old ones with undefined or their defaults, so nothing of an earlier programme
 * remains among the mapped properties.
 */
export function toCreditProgram(
  record: CreditProgramRecord | null | undefined,
  target: Partial<CreditProgramModel> = {},
): CreditProgramModel | undefined {
  return record ? Object.assign(target, programOf(record)) : undefined;
}

function programOf(record: CreditProgramRecord) {
  // An address that can't be had becomes an empty string, so the picture fields are always
  // strings.
  const picture = (path?: string): string => bankAddress(path) ?? '';
  // An empty list gives an empty object, and the five figures are then undefined. Naming them
  // keeps other fields of the row out of the model.
  const { CALC_CREDITSUM, CALC_ADDSUM, CALC_TERM, CALC_COST, CALC_DEPOSIT } =
    rowsOf(record.CALC_PARAMS)[0] ?? {};
  // Sums are unwrapped to the amount itself, while terms, rates and PSK keep the whole bound: a
  // reader needs `minSum.VALUE` for a number just as `minTerm.VALUE`, but only the latter has a
  // `HINT` beside it.
  return {
    directionId: String(record.DIRECTIONID ?? CreditDirection.Empty),
    directionTitle: record.DIRECTIONTITLE,
    programId: record.PROGRAMID,
    programTitle: record.PROGRAMTITLE,
    logo: picture(record.LOGO),
    logo_s: picture(record.LOGO_S),
    logo_b: picture(record.LOGO_S_BIG),
    URL_DEFAULT: picture(record.URL_DEFAULT),
    URL_DEFAULT_S: picture(record.URL_DEFAULT_S),
    URL_DEFAULT_BIG: picture(record.URL_DEFAULT_BIG),
    descr: record.DESCR,
    fullDescr: record.FULL_DESCR,
    minSum: record.MIN_SUM?.VALUE,
    maxSum: record.MAX_SUM?.VALUE,
    minSumHint: record.MIN_SUM?.HINT,
    maxSumHint: record.MAX_SUM?.HINT,
    minTerm: record.MIN_TERM,
    maxTerm: record.MAX_TERM,
    minTermHint: record.MIN_TERM?.HINT,
    maxTermHint: record.MAX_TERM?.HINT,
    minRate: record.MIN_RATE,
    maxRate: record.MAX_RATE,
    minRateHint: record.MIN_RATE?.HINT,
    maxRateHint: record.MAX_RATE?.HINT,
    minPsk: record.MIN_PSK,
    maxPsk: record.MAX_PSK,
    minPskHint: record.MIN_PSK?.HINT,
    maxPskHint: record.MAX_PSK?.HINT,
    addParams: rowsOf(record.ADDPARAMS),
    directParams: rowsOf(record.DIRECTPARAMS),
    techParams: rowsOf(record.TECHPARAMS),
    calcRates: record.CALC_RATES,
    calcRateInfo: rowsOf(record.CALC_RATE_INFO),
    calcParam: { CALC_CREDITSUM, CALC_ADDSUM, CALC_TERM, CALC_COST, CALC_DEPOSIT },
  };
}

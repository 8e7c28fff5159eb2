/** The money on an account, as the bank's platform tells it. */
export interface BalanceInfo {
  /** What can be spent; a credit card's unused limit is part of it. */
  AvailableBalance?: number;
  /** With reserved sums. */
  LedgerBalance?: number;
  Currency?: string | number;
}

/** The bank can't give this account's balance; it is not asked again until the client asks for that. */
export const BalanceUnavailable = 'Account.BalanceInfo.Get.UndefinedAccountCurrency';
/** The balance is not known now; the next read asks again. */
export const BalanceUnknown = 'Error';

export type BalanceAnswer = BalanceInfo | typeof BalanceUnavailable | typeof BalanceUnknown;

/** The amounts of an answer; one that failed has none. */
export function balanceOf(answer: BalanceAnswer | undefined): BalanceInfo {
  return typeof answer === 'object' ? answer : {};
}

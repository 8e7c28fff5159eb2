import { createHash } from 'node:crypto';

/** The bank's own requisites. Nobody else has them: the numbers are made up, their check digits are right. */
export const bank = {
  name: 'Банк «ЛЮВ» (АО)',
  address: '115035, г. Москва, Овчинниковская наб., д. 14',
  bic: '044599901',
  swift: 'LYVBRUMM',
  inn: '9705120342',
  kpp: '970501001',
  correspondentAccount: '',
  foreignCorrespondents: ['Hudson Clearing Bank, New York, SWIFT HUDCUS33, acc. 400-117-905'],
};

const check = (digits: string, weights: readonly number[]) =>
  weights.reduce((sum, weight, index) => sum + Number(digits[index]) * weight, 0);

/** Sum by which a bank and an account number prove that they belong together. */
const accountSum = (text: string) =>
  [...text].reduce((sum, digit, index) => sum + Number(digit) * [7, 1, 3][index % 3], 0) % 10;

function withKey(bankPart: string, before: string, after: string): string {
  const key = [...'0123456789'].find((digit) => !accountSum(bankPart + before + digit + after));
  return before + key + after;
}

/** A 20-digit account number: balance account, currency, key, and the eleven digits of its own. */
export const accountNumber = (balanceAccount: string, currency: string, own: string) =>
  withKey(bank.bic.slice(-3), balanceAccount + currency, own);

/** What balances and orders call a deposit's account: the eleven digits of its own. */
export const shortNumber = (account: string) => account.slice(-11);

/** An account at another bank, in roubles. */
export const accountAt = (bic: string, balanceAccount: string, own: string) =>
  withKey(bic.slice(-3), `${balanceAccount}810`, own);

/** The correspondent account of the bank with this BIC. */
export const correspondentAccountOf = (bic: string) =>
  withKey(`0${bic.slice(4, 6)}`, '30101810', `00000000${bic.slice(-3)}`);

/** Whether an account's key fits the bank's BIC. The treasury's accounts have none. */
export const belongsTo = (bic: string, account: string) =>
  /^\d{20}$/.test(account) && (account.startsWith('03') || !accountSum(bic.slice(-3) + account));

export const isAccountNumber = (text: string) =>
  /^\d{20}$/.test(text) && accountSum(bank.bic.slice(-3) + text) === 0;

bank.correspondentAccount = correspondentAccountOf(bank.bic);

const luhn = (digits: string) =>
  [...digits].reverse().reduce((sum, digit, index) => {
    const value = Number(digit) * (index % 2 ? 2 : 1);
    return sum + (value > 9 ? value - 9 : value);
  }, 0) % 10;

export const isCardNumber = (text: string) => /^\d{16}$/.test(text) && luhn(text) === 0;

/** A card number of a test range that ends in the digits wanted. */
export function cardNumber(range: string, ending: string): string {
  const make = (digit: string) => range.padEnd(11, '4') + digit + ending;
  return make([...'0123456789'].find((digit) => luhn(make(digit)) === 0) ?? '0');
}

/** The name under which the bank's systems speak of a card. */
export const cardHash = (pan: string) => createHash('sha1').update(pan).digest('hex').toUpperCase();

export const maskedCard = (pan: string) =>
  `${pan.slice(0, 4)} ${pan.slice(4, 6)}** **** ${pan.slice(-4)}`;

/** A person's tax number made of its first ten digits. */
export function personInn(first: string): string {
  const eleventh = (check(first, [7, 2, 4, 10, 3, 5, 9, 4, 6, 8]) % 11) % 10;
  const twelfth = (check(first + eleventh, [3, 7, 2, 4, 10, 3, 5, 9, 4, 6, 8]) % 11) % 10;
  return `${first}${eleventh}${twelfth}`;
}

/** A company's tax number made of its first nine digits. */
export const companyInn = (first: string) =>
  `${first}${(check(first, [2, 4, 10, 3, 5, 9, 4, 6, 8]) % 11) % 10}`;

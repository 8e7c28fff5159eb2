/*
 * Holds plain constant tables that tie products to one another by key, not by number. A card's
 * `account`, a deposit's `paidFrom` and a loan's `repaidFrom` each hold a key of `accounts`, such
 * as 'current', so renaming a key there means changing it in the other tables too. Full numbers
 * are built as the module loads, and `as const` keeps every value as a literal, readonly type.
 */
import { accountNumber, cardNumber } from '../numbers.ts';

/*
 * What the demo clients have. Months count from today, so that nothing here grows old: -24 is two
 * years ago, 31 is in two and a half years. Sums are in whole roubles or dollars.
 */

const branch = '0017';

/**
 * Each of the two clients has exactly one account marked `primary`; the others leave the field out
 * instead of setting it to false.
 */
export const accounts = {
  current: {
    number: accountNumber('40817', '810', `${branch}4064417`),
    client: 'demo',
    title: 'Текущий счёт',
    currency: '810',
    opened: -24,
    primary: true,
  },
  holiday: {
    number: accountNumber('40817', '810', `${branch}4090518`),
    client: 'demo',
    title: 'На отпуск',
    currency: '810',
    opened: -19,
  },
  dollars: {
    number: accountNumber('40817', '840', `${branch}0212206`),
    client: 'demo',
    title: 'Долларовый счёт',
    currency: '840',
    opened: -22,
  },
  second: {
    number: accountNumber('40817', '810', `${branch}4078830`),
    client: 'second',
    title: 'Счёт для зарплаты',
    currency: '810',
    opened: -24,
    primary: true,
  },
} as const;

/**
 * A card names no client: its owner is the client of its account, so the card on 'second' belongs
 * to client 'second'.
 */
export const cards = [
  {
    pan: cardNumber('220000', '4417'),
    account: 'current',
    title: 'Дебетовая карта',
    form: 'plastic',
    opened: -24,
    expires: 33,
    picture: 'mir-blue',
  },
  {
    pan: cardNumber('220000', '0932'),
    account: 'current',
    title: 'Для интернета',
    form: 'virtual',
    opened: -11,
    expires: 13,
    picture: 'mir-violet',
  },
  {
    pan: cardNumber('220000', '3108'),
    account: 'second',
    title: 'Зарплатная карта',
    form: 'plastic',
    opened: -24,
    expires: 12,
    picture: 'mir-green',
  },
] as const;

/**
 * The term ends at `opened + months`: -17 + 24 and -5 + 12 both give 7, so both deposits are still
 * running, with seven months to go.
 */
export const deposits = [
  {
    account: accountNumber('42306', '810', `${branch}0058321`),
    client: 'demo',
    paidFrom: 'current',
    product: 'NAKOPI',
    title: 'Пополняемый',
    contractId: '7730418',
    contractNo: '17-4/58321',
    sum: 60_000,
    percent: 11.5,
    opened: -17,
    months: 24,
    canRefill: true,
    canWithdraw: false,
  },
  {
    account: accountNumber('42305', '810', `${branch}0061147`),
    client: 'demo',
    paidFrom: 'holiday',
    product: 'NADEZHNY',
    title: 'Надёжный процент',
    contractId: '7812265',
    contractNo: '17-4/61147',
    sum: 150_000,
    percent: 13.2,
    opened: -5,
    months: 12,
    newMoney: { sum: 90_000, percent: 15 },
    canRefill: false,
    canWithdraw: false,
  },
] as const;

/**
 * By the same sum the first loan has -22 + 240 = 218 months left and the second -13 + 36 = 23.
 */
export const loans = [
  {
    id: '1728413',
    no: '1728413',
    client: 'demo',
    title: 'Ипотека на готовое жильё',
    direction: '14',
    account: accountNumber('45507', '810', `${branch}0028413`),
    repaidFrom: 'current',
    paidOut: false,
    sum: 4_650_000,
    rate: 7.9,
    opened: -22,
    months: 240,
    payDay: 14,
  },
  {
    id: '1761190',
    no: '1761190',
    client: 'demo',
    title: 'Кредит на ремонт',
    direction: '11',
    account: accountNumber('45506', '810', `${branch}0061190`),
    repaidFrom: 'current',
    /** Paid out to the client's account. */
    paidOut: true,
    sum: 420_000,
    rate: 16.4,
    opened: -13,
    months: 36,
    payDay: 22,
  },
] as const;

/**
 * Carries its own account number, which is not among `accounts`; only `repaidFrom` points there.
 */
export const creditCard = {
  id: '1777781',
  no: '1777781',
  client: 'demo',
  title: '120 дней без процентов',
  account: accountNumber('40817', '810', `${branch}7077781`),
  repaidFrom: 'current',
  limit: 180_000,
  rate: 29.9,
  payDay: 15,
  pan: cardNumber('220000', '7781'),
  picture: 'mir-graphite',
  opened: -9,
  expires: 39,
} as const;

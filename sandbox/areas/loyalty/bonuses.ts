import type { Bank } from '../../bank.ts';
import { type Books, sumOf } from '../../books/books.ts';
import { addDays, addMonths, dayText } from '../../books/dates.ts';
import type { Account, Card, Operation } from '../../books/records.ts';

/*
 * Bonuses are what a client's purchases come to: statement, card page, showcase and history all
 * count here. An ordinary bonus comes once the shop has taken its money, an increased one by month.
 */

/** The most that a card earns in a month. */
export const MOST_BY_CARD = 3000;
/** A virtual card earns once its purchases of a month, in kopecks, have come to this. */
const VIRTUAL_FROM = 2_000_000;
/** Increased bonuses of a month come on this day of the next. */
const ACCRUAL_DAY = 28;
const MONTHS_TO_LIVE = 12;

/** What may be chosen, with its percentage: as many bonuses for every full hundred roubles. */
export const increasedCategories: Readonly<Record<string, number>> = {
  Рестораны: 5,
  Супермаркеты: 3,
  Транспорт: 5,
  Здоровье: 5,
  Развлечения: 10,
  Дом: 3,
  Одежда: 5,
};

/** A category chosen for a month, as 2026-03. */
export interface Choice {
  account: string;
  month: string;
  category: string;
}

const choicesOf = (_bank: Bank): Choice[] => [];
export const choices = (bank: Bank) => bank.state(choicesOf);

export const monthOf = (date: Date) => dayText(date).slice(0, 7);
export const startOfMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth(), 1);

/** The account for the salary comes with restaurants until its holder chooses otherwise. */
export function categoryOf(
  { number, primary }: Account,
  month: string,
  chosen: readonly Choice[] = [],
): string | undefined {
  const choice = chosen.find((one) => one.account === number && one.month === month);
  return choice?.category ?? (primary ? 'Рестораны' : undefined);
}

/** What one purchase has brought. */
export interface Earned {
  line: Operation;
  bonus: number;
  isIncreased: boolean;
  /** None while it is awaited. */
  credited?: Date;
}

const takesMoney = ({ kind, card }: Operation) => kind === 'purchase' && !!card;

/** How much is still to be bought with a card this month before it earns anything. */
export function missingBy(books: Books, { hash, account, form }: Card, month: string): number {
  const spent = books
    .operations(account)
    .filter((line) => takesMoney(line) && line.card === hash && monthOf(line.at) === month)
    .reduce((sum, line) => sum + sumOf(line), 0);
  return Math.max(0, (form === 'virtual' ? VIRTUAL_FROM : 10_000) - spent);
}

/** The bonuses of an account's purchases, the oldest first. */
export function earnedOn(
  books: Books,
  account: Account,
  now: Date,
  chosen?: readonly Choice[],
): Earned[] {
  const spent = new Map<string, number>();
  const earned = new Map<string, number>();
  return books
    .operations(account.number)
    .filter(takesMoney)
    .map((line) => {
      const month = monthOf(line.at);
      const key = `${line.card} ${month}`;
      const before = spent.get(key) ?? 0;
      spent.set(key, before + sumOf(line));
      const card = books.cards.find(({ hash }) => hash === line.card);
      const counts = card?.form !== 'virtual' || before >= VIRTUAL_FROM;
      const isIncreased = line.category === categoryOf(account, month, chosen);
      const rate = isIncreased ? increasedCategories[line.category] : 1;
      const left = MOST_BY_CARD - (earned.get(key) ?? 0);
      const bonus = counts ? Math.min(Math.floor(sumOf(line) / 10_000) * rate, left) : 0;
      earned.set(key, (earned.get(key) ?? 0) + bonus);

      const accrual = accrualAfter(line.at);
      const credited = isIncreased ? accrual : new Date(line.at.getTime() + 36 * 3_600_000);
      const hasCome = credited <= now && !line.held;
      return { line, bonus, isIncreased, ...(hasCome && { credited }) };
    });
}

const accrualAfter = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth() + 1, ACCRUAL_DAY, 9);

/** A movement of a client's bonuses. */
export interface Movement {
  at: Date;
  kind: 'income' | 'convert' | 'burn';
  title: string;
  bonus: number;
  account?: string;
  /** Its picture: a category, or none. */
  category?: string;
  comment?: string;
  kopecks?: number;
}

const CONVERSION = 'Перевод бонусов в рубли';

/** How many bonuses an operation has turned into money. */
const convertedBy = ({ document }: Operation) => Number(document?.['BONUSES'] ?? 0);

/** Credits roubles for bonuses. */
export function convert(books: Books, to: Account, bonuses: number, amount: number, at: Date) {
  return books.receive({
    to,
    amount,
    at,
    title: CONVERSION,
    category: 'Зачисления',
    document: { BONUSES: bonuses },
  });
}

/** Everything that has happened to a client's bonuses, the newest first. */
export function movements(
  books: Books,
  login: string,
  now: Date,
  chosen?: readonly Choice[],
): Movement[] {
  const accounts = books.accounts.filter(({ client }) => client === login);
  const incomes = accounts.flatMap((account) => incomesOf(books, account, now, chosen));
  const conversions = accounts.flatMap(({ number }) =>
    books
      .operations(number)
      .filter(convertedBy)
      .map((line): Movement => ({
        at: line.at,
        kind: 'convert',
        title: CONVERSION,
        bonus: convertedBy(line),
        account: number,
        kopecks: line.amount,
        comment: 'Деньги зачислены на счёт',
      })),
  );
  return [...incomes, ...conversions, ...burnt(incomes, conversions, now)].sort(
    (one, other) => other.at.getTime() - one.at.getTime(),
  );
}

function incomesOf(
  books: Books,
  account: Account,
  now: Date,
  chosen?: readonly Choice[],
): Movement[] {
  const increased = new Map<number, Movement>();
  const plain: Movement[] = [];
  for (const { line, bonus, isIncreased, credited } of earnedOn(books, account, now, chosen)) {
    if (!credited || !bonus) continue;
    const { title, category } = line;
    const income = { at: credited, kind: 'income', account: account.number, category } as const;
    if (!isIncreased) {
      const comment = `Покупка ${dayText(line.at).split('-').reverse().join('.')}`;
      plain.push({ ...income, title, bonus, comment });
      continue;
    }
    const sum = (increased.get(credited.getTime())?.bonus ?? 0) + bonus;
    increased.set(credited.getTime(), {
      ...income,
      title: `Повышенный кешбэк: ${category}`,
      bonus: sum,
      comment: 'За покупки прошлого месяца',
    });
  }
  return [...plain, ...increased.values()];
}

/** On the first of a month goes what has lain unused for a year. The oldest bonuses are spent first. */
function burnt(incomes: readonly Movement[], spent: readonly Movement[], now: Date): Movement[] {
  const burns: Movement[] = [];
  const total = (list: readonly Movement[], before: Date) =>
    list.filter(({ at }) => at < before).reduce((sum, { bonus }) => sum + bonus, 0);
  for (let months = 24 - MONTHS_TO_LIVE; months >= 0; months--) {
    const day = startOfMonth(addMonths(startOfMonth(now), -months));
    const old = total(incomes, addMonths(day, -MONTHS_TO_LIVE));
    const bonus = old - total(spent, day) - total(burns, day);
    if (bonus <= 0) continue;
    const at = new Date(day.getTime() + 3_600_000);
    if (at > now) continue;
    burns.push({
      at,
      kind: 'burn',
      title: 'Срок бонусов истёк',
      bonus,
      comment: 'Бонусы действуют год',
    });
  }
  return burns;
}

export const balanceOf = (list: readonly Movement[]) =>
  list.reduce((sum, { kind, bonus }) => sum + (kind === 'income' ? bonus : -bonus), 0);

/** What the next accrual will bring, and what has been gathered for the one after it. */
export function awaited(books: Books, login: string, now: Date, chosen?: readonly Choice[]) {
  const gathered = (month: string) =>
    books.accounts
      .filter(({ client }) => client === login)
      .flatMap((account) => earnedOn(books, account, now, chosen))
      .filter(({ line, isIncreased }) => isIncreased && monthOf(line.at) === month)
      .reduce((sum, { bonus }) => sum + bonus, 0);
  const lastMonth = addDays(startOfMonth(now), -1);
  const next = accrualAfter(lastMonth);
  return next > now
    ? { next: gathered(monthOf(lastMonth)), on: next, current: gathered(monthOf(now)) }
    : { next: gathered(monthOf(now)), on: accrualAfter(now), current: 0 };
}

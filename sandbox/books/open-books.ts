/*
 * Builds the demo bank in two passes. The first enters clients, accounts, cards, loans and
 * deposits, and queues what happens to them as dated callbacks; no money moves yet. The second
 * sorts the queue by time and runs what is not later than now, so a callback sees the balances of
 * its own moment. Random choices are drawn in the first pass, while decisions that depend on money
 * wait for the second. Bills and repayments bring in what is short, whereas purchases and savings
 * are skipped when the account can't bear them.
 */
import { Books, type Particulars, type Payment } from './books.ts';
import { Chance } from './chance.ts';
import { addDays, addMonths, daysBetween, startOfDay } from './dates.ts';
import { loanSchedule } from './loan-schedule.ts';
import { cardHash } from './numbers.ts';
import type { Account, Card, Kopecks, Loan, Operation } from './records.ts';
import { clients } from './seed/clients.ts';
import { type Duty, type Event, type Habit, type Life, lives } from './seed/habits.ts';
import * as seed from './seed/products.ts';

/**
 * Rounding matters because the books accept only whole sums: 19.99 * 100 is slightly below 1999 in
 * floating point.
 */
const kopecks = (sum: number): Kopecks => Math.round(sum * 100);

const broughtIn = 'Перевод с моего счёта в другом банке';

/** What an area's seed works with: the demo clients and their products stand, no money has moved. */
export interface Opening {
  readonly books: Books;
  /** Midnight of the bank's first day. */
  readonly today: Date;
  /** Lets something happen in its turn, `hours` into a day; what lies ahead of now never does. */
  at(day: Date, hours: number, happen: (at: Date) => void): void;
  /** Pays whatever the balance of that day: the client first brings in what is short. */
  pay(payment: Payment & { at: Date }): Operation;
}

/**
 * A seed runs while the past is still being planned and balances are zero, so whatever depends on
 * money belongs inside `at`.
 */
export type Seed = (opening: Opening) => void;

/** The books of a new bank: the demo clients, what they have, and how they came to it. */
export function openBooks(now: Date, seeds: readonly Seed[] = []): Books {
  return new Past(now).tell(seeds);
}

/**
 * Goes through the last two years in the order of time, so that nobody ever spends what has not
 * come in yet. The same day always gives the same past.
 */
class Past {
  private readonly _books = new Books();
  /**
   * `_now` decides what has already happened; `_today`, its midnight, is what the seed's month
   * offsets count from.
   */
  private readonly _now: Date;
  private readonly _today: Date;
  /**
   * Accounts by the key the seed files use for them, not by number. Loan debts are left out, since
   * they are reached through the loan.
   */
  private readonly _accounts = new Map<string, Account>();
  /**
   * Filled in any order while planning, and sorted once before it is run.
   */
  private readonly _happenings: { at: Date; happen: () => void }[] = [];

  constructor(now: Date) {
    this._now = now;
    this._today = startOfDay(now);
  }

  /**
   * Meant to run once for a `Past`, as a second call would enter the same products again. Accounts
   * come first because cards, loans and lives look them up by key at once.
   */
  tell(seeds: readonly Seed[]): Books {
    // Copies keep a change to a client in these books out of the seed data, which other openings
    // share.
    this._books.clients.push(...clients.map((client) => ({ ...client })));
    for (const [key, { opened, ...account }] of Object.entries(seed.accounts)) {
      const record: Account = { ...account, kind: 'current', opened: this._monthsFromNow(opened) };
      this._accounts.set(key, record);
      this._books.accounts.push(record);
    }
    seed.cards.forEach((card) => this._giveCard({ ...card, type: 'debit' }));
    seed.loans.forEach((loan) => this._lend(loan));
    this._giveCreditCard(seed.creditCard);
    seed.deposits.forEach((deposit) => this._openDeposit(deposit));
    // Each life has its own generator, so a change in one person's habits leaves the other's draws
    // alone. The seed comes from the position in `lives`, so reordering them changes their pasts.
    Object.values(lives).forEach((life, index) => this._live(life, new Chance(index + 17)));
    const opening: Opening = {
      books: this._books,
      today: this._today,
      at: (day, hours, happen) => this._at(day, hours, happen),
      pay: (payment) => this._pay(payment),
    };
    // Seeds go before the sort, so what they queue falls in among the bank's own events.
    for (const sow of seeds) sow(opening);

    // The sort is stable: events of the same moment run in the order they were queued.
    this._happenings.sort((one, other) => one.at.getTime() - other.at.getTime());
    for (const { at, happen } of this._happenings) if (at <= this._now) happen();
    return this._books;
  }

  private _at(day: Date, hours: number, happen: (at: Date) => void): void {
    // Hours may be fractional and are rounded to a whole second: 9.5 becomes 34200 seconds, half
    // past nine.
    const at = new Date(day.getTime() + Math.round(hours * 3600) * 1000);
    this._happenings.push({ at, happen: () => happen(at) });
  }

  private _monthsFromNow(months: number): Date {
    return addMonths(this._today, months);
  }

  private _account(key: string): Account {
    const account = this._accounts.get(key);
    if (!account) throw new Error(`No account ${key} in the seed files`);
    return account;
  }

  /** Takes a positive sum in, pays a negative one out. */
  private _book(account: Account, sum: Kopecks, particulars: Particulars & { at: Date }): void {
    // A zero sum falls through to payment and is refused there.
    if (sum > 0) this._books.receive({ ...particulars, to: account, amount: sum });
    else this._pay({ ...particulars, from: account, amount: -sum });
  }

  private _pay(payment: Payment & { at: Date }): Operation {
    this._cover(payment.from, payment.amount + (payment.fee ?? 0), payment.at);
    return this._books.pay(payment);
  }

  /** Dates count from today, so on some days a bill comes before the salary that would pay it. */
  private _cover(to: Account, sum: Kopecks, at: Date): void {
    const short = sum - this._books.available(to);
    if (short <= 0) return;
    // Brought in by steps of 5000 roubles, as a person would: when 6200 is missing, 10000 arrives.
    const amount = Math.ceil(short / kopecks(5000)) * kopecks(5000);
    this._books.receive({ to, amount, at, title: broughtIn });
  }

  private _giveCard(card: {
    pan: string;
    account: string;
    title: string;
    type: Card['type'];
    form: Card['form'];
    picture: string;
    opened: number;
    expires: number;
    loan?: string;
  }): void {
    // The card names its account by seed key; the record below replaces that with the number, and
    // the month offsets with dates, so those fields must follow the spread.
    const account = this._account(card.account);
    const client = clients.find(({ login }) => login === account.client);
    this._books.cards.push({
      ...card,
      hash: cardHash(card.pan),
      client: account.client,
      account: account.number,
      holder: client?.latinName ?? '',
      brand: 'MIR',
      state: '1',
      pin: card.pan.slice(-4),
      opened: this._monthsFromNow(card.opened),
      expires: this._monthsFromNow(card.expires),
    });
  }

  private _lend(terms: (typeof seed.loans)[number]): void {
    const opened = this._monthsFromNow(terms.opened);
    const sum = kopecks(terms.sum);
    // The whole schedule is fixed at the start, including instalments still to come, but only
    // those up to today are queued as repayments.
    const schedule = loanSchedule({ ...terms, sum, opened });
    const repaidFrom = this._account(terms.repaidFrom);
    const debt: Account = {
      number: terms.account,
      client: terms.client,
      kind: 'loan',
      currency: '810',
      title: terms.title,
      opened,
    };
    const loan: Loan = {
      ...terms,
      kind: 'credit',
      repaidFrom: repaidFrom.number,
      sum,
      opened,
      closes: schedule[schedule.length - 1].date,
      schedule,
    };
    // Debt and loan must both stand in the books before the queue runs, because `lend` and `repay`
    // find the debt by its number.
    this._books.accounts.push(debt);
    this._books.loans.push(loan);

    // A mortgage goes straight to the seller of the flat.
    const to = terms.paidOut ? repaidFrom : undefined;
    this._at(opened, 12, (at) => this._books.lend({ loan, to, at }));
    for (const { date, principal, interest } of schedule) {
      if (date > this._today) break;
      this._at(date, 7, (at) => {
        // Without this a short balance would make `repay` throw, and the opening would stop there.
        this._cover(repaidFrom, principal + interest, at);
        this._books.repay({ loan, from: repaidFrom, principal, interest, at });
      });
    }
  }

  private _giveCreditCard(terms: typeof seed.creditCard): void {
    const opened = this._monthsFromNow(terms.opened);
    const account: Account = {
      number: terms.account,
      client: terms.client,
      kind: 'credit-card',
      currency: '810',
      title: terms.title,
      opened,
      limit: kopecks(terms.limit),
    };
    const repaidFrom = this._account(terms.repaidFrom);
    // Has to precede `_giveCard`, which looks the account up under this key; `_buy` uses it too.
    this._accounts.set('credit', account);
    this._books.accounts.push(account);
    this._giveCard({
      ...terms,
      account: 'credit',
      type: 'credit',
      form: 'plastic',
      loan: terms.id,
    });
    // The limit serves as the loan's sum. The schedule stays empty because repayments depend on
    // what was bought.
    this._books.loans.push({
      ...terms,
      kind: 'card',
      direction: '13',
      repaidFrom: repaidFrom.number,
      sum: kopecks(terms.limit),
      opened,
      closes: this._monthsFromNow(terms.expires),
      schedule: [],
    });
    for (let month = 1; month <= -terms.opened; month++) {
      const day = addMonths(new Date(opened.getFullYear(), opened.getMonth(), terms.payDay), month);
      // Money that came in counts whatever its date, but purchases only from earlier months. With
      // 5000 spent in March and 2000 in early April, April's repayment is 5000.
      this._at(day, 10, (at) => {
        // Everything that was spent before the month began.
        const due = -this._books
          .operations(account.number)
          .filter(
            (line) => line.at < new Date(at.getFullYear(), at.getMonth(), 1) || line.amount > 0,
          )
          .reduce((sum, line) => sum + line.amount, 0);
        // An unaffordable repayment is skipped rather than covered; the sum is counted afresh from
        // all lines next month, so the debt carries over.
        if (due <= 0 || due > this._books.balance(repaidFrom.number)) return;
        this._books.move({
          from: repaidFrom,
          to: account,
          amount: due,
          at,
          title: 'Погашение кредитной карты',
          kind: 'loan',
          category: 'Кредиты',
        });
      });
    }
  }

  private _openDeposit(terms: (typeof seed.deposits)[number]): void {
    const opened = this._monthsFromNow(terms.opened);
    const account: Account = {
      number: terms.account,
      client: terms.client,
      kind: 'deposit',
      currency: '810',
      title: terms.title,
      opened,
    };
    const { client, contractId, contractNo, product, title, percent, canRefill, canWithdraw } =
      terms;
    this._books.deposits.push({
      account: account.number,
      client,
      contractId,
      contractNo,
      product,
      title,
      percent,
      canRefill,
      canWithdraw,
      opened,
      closes: addMonths(opened, terms.months),
      ...('newMoney' in terms && {
        newMoney: { sum: kopecks(terms.newMoney.sum), percent: terms.newMoney.percent },
      }),
    });
    this._accounts.set(terms.contractId, account);
    this._books.accounts.push(account);

    this._at(opened, 11, (at) => {
      const from = this._account(terms.paidFrom);
      this._cover(from, kopecks(terms.sum), at);
      this._books.move({
        from,
        to: account,
        amount: kopecks(terms.sum),
        at,
        title: `Открытие вклада «${title}»`,
        category: 'Вклады',
      });
    });
    for (let month = 1; month <= -terms.opened; month++) {
      // Counted from the opening day each time, so a short month doesn't shift later ones: from
      // January 31 come February 28 and then March 31.
      const day = addMonths(opened, month);
      const days = daysBetween(addMonths(opened, month - 1), day);
      this._at(day, 5, (at) => {
        // The balance at this moment earns for the whole month, rounded down: 10000000 kopecks at
        // 10% for 31 days give 84931.
        const amount = Math.floor(
          (this._books.balance(account.number) * terms.percent * days) / 36_500,
        );
        this._books.receive({
          to: account,
          at,
          amount,
          title: 'Проценты по вкладу',
          kind: 'interest',
          category: 'Вклады',
        });
      });
    }
  }

  private _live(life: Life, chance: Chance): void {
    const { opened } = this._account(life.account);
    this._at(opened, 10, (at) =>
      this._books.receive({
        to: this._account(life.account),
        at,
        amount: kopecks(life.brought),
        title: broughtIn,
      }),
    );
    // Starts the day after opening, since the first money arrives at ten on the opening day
    // itself. Today is planned in full, and its later hours are dropped when the queue runs.
    for (let day = addDays(opened, 1); day <= this._today; day = addDays(day, 1)) {
      for (const duty of life.duties)
        if (duty.day === day.getDate()) this._doDuty(life, duty, day, chance);
      for (const habit of life.habits) this._followHabit(life, habit, day, chance);
      if (life.savings?.day === day.getDate()) this._at(day, 20, (at) => this._save(life, at));
    }
    life.events?.forEach((event) => this._remember(life, event));
    life.exchange?.forEach(({ ago, dollars, rate }) =>
      this._at(this._ago(ago), 13, (at) => {
        // The two sides differ in currency, so `arrives` must be given: 100 dollars at 90.5 take
        // 905000 kopecks and bring 10000 cents.
        const from = this._account(life.account);
        const amount = kopecks(dollars * rate);
        this._cover(from, amount, at);
        this._books.move({
          from,
          to: this._account('dollars'),
          amount,
          arrives: kopecks(dollars),
          at,
          title: `Покупка долларов по ${String(rate).replace('.', ',')} ₽`,
          category: 'Обмен валюты',
        });
      }),
    );
  }

  private _ago([months, days]: readonly [number, number]): Date {
    // Months go first, then days: one month and three days before March 31 is February 25 in a
    // common year.
    return addDays(this._monthsFromNow(-months), -days);
  }

  private _doDuty(life: Life, duty: Duty, day: Date, chance: Chance): void {
    // Rounded to whole roubles. The sign of the range decides whether `_book` takes the sum in or
    // pays it out.
    const amount = Math.round(kopecks(chance.between(...duty.sum)) / 100) * 100;
    const { title, kind, category, party, vendor } = duty;
    // Salaries that fall on a weekend come on the Friday before.
    const early = kind === 'salary' ? Math.max(0, ((day.getDay() + 6) % 7) - 4) : 0;
    // Saturday moves back one day and Sunday two, unless that would reach the account's opening
    // day or earlier; then the salary keeps its date.
    const paid =
      addDays(day, -early) > this._account(life.account).opened ? addDays(day, -early) : day;
    this._at(paid, chance.between(9, 12), (at) =>
      this._book(this._account(life.account), amount, {
        at,
        title,
        kind,
        category,
        ...(party && { party }),
        ...(party?.phone && { way: 'phone' }),
        ...(vendor && { way: 'vendor', vendor: { ...vendor, paymentId: String(at.getTime()) } }),
      }),
    );
  }

  private _followHabit(life: Life, habit: Habit, day: Date, chance: Chance): void {
    const weekend = day.getDay() === 0 || day.getDay() === 6;
    // A weekly count is spread over the days that suit: 3 a week on workdays is 0.6 a day, so one
    // purchase on about three days in five.
    const days = { workdays: 5, weekends: 2, any: 7 }[habit.on ?? 'any'];
    // Chance is asked on every day alike, so that one habit doesn't change the luck of the next.
    const times = chance.times(habit.weekly / days);
    const suits = !habit.on || weekend === (habit.on === 'weekends');
    for (let time = 0; time < times; time++) {
      const [low, high] = habit.price;
      // The power pulls prices towards the low end: between 100 and 500, a draw of 0.5 gives about
      // 223 instead of 300.
      const price = low + (high - low) * chance.next() ** 1.7;
      const amount = chance.next() < 0.5 ? Math.round(price) * 100 : kopecks(price);
      const hours = chance.between(...habit.hours);
      // Checked only after the draws, so an unsuitable day uses up as many as a suitable one.
      if (suits) this._at(day, hours, (at) => this._buy(life, habit, amount, at));
    }
  }

  private _buy(life: Life, habit: Habit, amount: Kopecks, at: Date): void {
    // Runs in its turn, so the card and the balance are judged as of the purchase. Purchases less
    // than 36 hours old are still held.
    const account = this._account(habit.card === 'credit' ? 'credit' : life.account);
    const cards = this._books.cards.filter((card) => card.account === account.number);
    const online = cards.find(({ form }) => form === 'virtual');
    // An online habit prefers the virtual card and falls back to the account's first one, so the
    // account needs at least one card.
    const card = (habit.card === 'online' && online) || cards[0];
    const reserve = account.kind === 'current' ? kopecks(life.reserve) : 0;
    // Purchases never draw on the reserve of a current account; on credit only the limit counts.
    if (at < card.opened || this._books.available(account) - amount < reserve) return;
    this._books.pay({
      from: account,
      at,
      amount,
      title: habit.title,
      kind: 'purchase',
      category: habit.category,
      card: card.hash,
      ...(this._now.getTime() - at.getTime() < 36 * 3_600_000 && { held: true }),
    });
  }

  private _remember(life: Life, event: Event): void {
    const { title, category } = event;
    this._at(this._ago(event.ago), 15, (at) =>
      this._book(this._account(event.account ?? life.account), kopecks(event.sum), {
        at,
        title,
        kind: event.sum > 0 ? 'transfer' : 'payment',
        category,
      }),
    );
  }

  /** First the holidays, then whatever is left over goes to the deposit. */
  private _save(life: Life, at: Date): void {
    if (!life.savings) return;
    const { sum, keep } = life.savings;
    const from = this._account(life.account);
    // Skips quietly when the target is missing or not yet open, when nothing is left to move, or
    // when the reserve would be touched.
    const put = (to: Account | undefined, amount: Kopecks, title: string) => {
      if (!to || amount <= 0 || to.opened > at) return;
      if (this._books.balance(from.number) - amount < kopecks(life.reserve)) return;
      this._books.move({ from, to, amount, at, title, way: 'own' });
    };
    put(this._account(life.savings.to), kopecks(sum), 'Перевод на счёт «На отпуск»');
    // Read after the first transfer, in roubles, and cut to whole thousands: 87654 with 30000 to
    // keep leaves 57000 for the deposit. A negative result is ignored by `put`.
    const spare = Math.floor((this._books.balance(from.number) / 100 - keep) / 1000) * 1000;
    put(this._accounts.get(life.savings.deposit), kopecks(spare), 'Пополнение вклада');
  }
}

/*
 * Answers the services for deposits: the product catalogue, income estimates, the client's own
 * deposits, and opening and closing them. A deposit is a record beside an account of kind
 * 'deposit', and its sums are worked out from that account's operations instead of being stored.
 * Opening and closing run their checks first and move money afterwards. `payout` serves both the
 * announcement and the closing, so the two agree. Sums are kopecks inside and are divided by 100
 * on the way out.
 */
import type { DepositPayoutAccountRecord } from '@bank/accounts-deposits/model/deposit-payout-account-model';
import type { DepositProductRecord } from '@bank/accounts-deposits/model/deposit-product-description';
import type {
  DepositAllMoney,
  DepositCreated,
  DepositDetailRecord,
  DepositIncome,
  DepositOperationRecord,
  DepositRecord,
} from '@bank/accounts-deposits/model/deposit-records';
import { addDays, addMonths, daysBetween, dayText, momentText } from '../books/dates.ts';
import { accountNumber, shortNumber } from '../books/numbers.ts';
import type { Account, Deposit, Kopecks } from '../books/records.ts';
import { type DepositProduct, depositProducts } from '../books/seed/deposit-products.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { kopecksOf, money } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { pdf } from '../web/pdf.ts';
import { ownAccount } from './accounts.ts';

/**
 * Closing leaves the deposit record in place and marks its account, so this filter is what makes a
 * closed deposit disappear from the services.
 */
const ownDeposits = ({ bank, client }: Call) =>
  bank.books.deposits.filter(
    (deposit) => deposit.client === client.login && !bank.books.account(deposit.account)?.closed,
  );

/**
 * Searches among the client's own open deposits, so someone else's deposit gets the same refusal
 * as one that doesn't exist.
 */
function ownDeposit(call: Call, isWanted: (deposit: Deposit) => boolean): Deposit {
  const deposit = ownDeposits(call).find(isWanted);
  if (!deposit) throw new Refusal(-20701, 'Вклад не найден');
  return deposit;
}

const byShortNumber = (call: Call, wanted: string) =>
  ownDeposit(call, ({ account }) => shortNumber(account) === wanted);

/**
 * Existing deposits are looked up here as well as new ones, so dropping a product that a client
 * still holds makes their whole list refuse.
 */
function productOf(code: string): DepositProduct {
  const product = depositProducts.find((one) => one.code === code);
  if (!product) throw new Refusal(-20702, 'Такой вклад больше не открываем');
  return product;
}

/**
 * A product without rate steps becomes a single step from day 1 with no TO, which readers take as
 * lasting to the end of the term.
 */
const steps = ({ steps: rates, percent }: DepositProduct) =>
  (rates ?? [{ from: 1, percent }]).map(({ from, to, percent: value }) => ({
    FROM: from,
    ...(to && { TO: to }),
    VALUE: value,
    DESCRIPTION: '',
  }));

/**
 * A product that names no currency is in roubles, '810'.
 */
const currencyOf = (product: DepositProduct) => product.currency ?? '810';
const signOf = (product: DepositProduct) => (product.currency === '840' ? '$' : '₽');

const picture = (symbol = 'savings') => `resources/Artwork/green-${symbol}.svg`;

/**
 * Simple interest on a 365-day year; 36_500 is 365 times the 100 of the percent. For example,
 * 1_000_000 kopecks at 0.1 percent for 73 days give 200 kopecks.
 */
const income = (sum: Kopecks, percent: number, days: number) =>
  Math.round((sum * percent * days) / 36_500);

/** What closing a deposit pays: the interest shrinks when its term isn't over. */
function payout(deposit: Deposit, { bank }: Call) {
  const { account, product, closes, opened } = deposit;
  // Interest is credited to the deposit's own account, so it has to be told apart by kind to find
  // the principal.
  const earned = bank.books
    .operations(account)
    .reduce((sum, { kind, amount }) => sum + (kind === 'interest' ? amount : 0), 0);
  const principal = bank.books.balance(account) - earned;
  // Interest is kept in full from the closing moment on, or at any time if the product says so.
  const full = bank.now() >= closes || productOf(product).keepsInterest;
  // Otherwise it is counted anew at 0.1 percent from the opening day, whatever has been credited.
  const interest = full ? earned : income(principal, 0.1, daysBetween(opened, bank.now()));
  // `lost` may be negative: with a principal of 1_000_000, nothing credited yet and 73 days gone,
  // interest is 200 and lost is -200. Closing handles both signs.
  return { principal, interest, lost: earned - interest };
}

/** A deposit as the list and its own details show it. */
function depositRow(deposit: Deposit, { bank }: Call): DepositRecord {
  // The code below relies on these being in time order: `findLast` takes the latest interest and
  // `slice(1)` drops the earliest operation.
  const operations = bank.books.operations(deposit.account);
  const sum = (of: readonly { amount: Kopecks }[]) =>
    of.reduce((all, { amount }) => all + amount, 0);
  const product = productOf(deposit.product);
  const { newMoney } = deposit;
  // REPLENISHSUM skips the first operation, which for a deposit opened here is the transfer that
  // funded it. The new money is a sum fixed at opening, so after withdrawals the balance may fall
  // below it, and OLDMONEY stops at 0.
  return {
    ACCOUNTNO: shortNumber(deposit.account),
    ACCOUNTFULL: deposit.account,
    CONTRACTID: deposit.contractId,
    CONTRACTNO: deposit.contractNo,
    CONTRACTTYPE: product.name,
    STATUS: 'open',
    CREATEDATE: dayText(deposit.opened),
    CLOSEDATE: dayText(deposit.closes),
    REPLENISHENDDATE: dayText(
      operations.findLast(({ kind }) => kind === 'interest')?.at ?? deposit.opened,
    ),
    DURATION: daysBetween(deposit.opened, deposit.closes),
    PERCENT: deposit.percent,
    PERCENTSUM: money(
      sum(operations.filter(({ kind }) => kind === 'interest')),
      currencyOf(product),
    ),
    REPLENISHSUM: money(
      sum(operations.slice(1).filter(({ kind }) => kind === 'transfer')),
      currencyOf(product),
    ),
    PERCENTHISTORY: steps(product),
    TRANSACTONTYPE: {
      INCOMING: Number(deposit.canRefill),
      OUTGOING: Number(deposit.canWithdraw),
      PAYMENT: 0,
      INTRABANK: Number(deposit.canRefill),
    },
    ...(newMoney && {
      NEWMONEYS: {
        NEWMONEY: newMoney.sum / 100,
        OLDMONEY: Math.max(0, bank.books.balance(deposit.account) - newMoney.sum) / 100,
        BASEPERSENT: deposit.percent,
        NEWMONEYPERSENT: newMoney.percent,
      },
    }),
  };
}

/**
 * Only `false` switches the flag off. An empty description leaves it at 1 but shows the default
 * text.
 */
const flag = (name: string, description: string | false) => ({
  [name]: description === false ? 0 : 1,
  [`${name}DESCRIPTION`]: description || 'Не предусмотрено',
});

/**
 * PERCENTNEWMONEY is the addition to PERCENT, not the total rate. SALE and the new-money fields
 * are left out altogether when the product has no value for them.
 */
const productRow = (product: DepositProduct): DepositProductRecord => ({
  CONTRACTTYPE: product.code,
  DEPOSITNAME: product.name,
  DEPOSITSUBTITLE: product.subtitle,
  SHORTDESCRIPTION: product.subtitle,
  DESCRIPTION: `Проценты: ${product.interest.toLowerCase()}.\nОткрыть и закрыть вклад можно в приложении, без визита в офис.\nВклады застрахованы государством.`,
  DESCRIPTIONMOBILE: product.about,
  DESCRIPTIONINCOME: 'Расчёт предварительный: точная сумма зависит от дня открытия.',
  LOGO: picture(product.symbol),
  LOGO_S: picture(product.symbol),
  URL_DEFAULT: picture(),
  URL_DEFAULT_S: picture(),
  DURATION: product.days,
  MINREMAIN: product.least,
  MAXREMAIN: product.most,
  CURRENCY: Number(currencyOf(product)),
  PERCENT: product.percent,
  PERCENTHISTORY: steps(product),
  PERCENTPAYMENTDESCRIPTION: product.interest,
  CAPITALISE: 1,
  ...(product.label && { SALE: product.label }),
  URLOFFER: 'resources/Documents/Tariff.pdf',
  URLPRINTFORM: 'resources/Documents/Deposit.pdf',
  ...(product.forNewMoney && { OLDMONEY: 0, PERCENTNEWMONEY: product.forNewMoney }),
  PRCTYPE: product.forNewMoney ? 0 : 1,
  INCOMETYPE: 0,
  ...flag('REPLENISH', product.refill),
  ...flag('PARTIALCONSUMPTION', product.withdraw),
  ...flag('EARLYDISSOLUTION', product.closeEarly),
  ...flag('PROLONGATION', false),
  ...flag('INCRATE', product.steps ? 'Ставка растёт со сроком' : false),
  ...flag('CONVERSIONOPER', false),
  ...flag('DEPCAPITAL', product.interest),
});

/** All of the client's roubles, and how many of them were here a month ago already. */
function moneyInBank({ bank, client }: Call): { all: Kopecks; old: Kopecks } {
  const monthAgo = addMonths(bank.now(), -1);
  // Both current and deposit accounts count, so moving money between them doesn't make it new.
  // Closed accounts stay in, as their past operations are part of the balance a month ago.
  const lines = bank.books.accounts
    .filter(({ client: login, currency }) => login === client.login && currency === '810')
    .filter(({ kind }) => kind === 'current' || kind === 'deposit')
    .flatMap(({ number }) => bank.books.operations(number));
  // Adding up operations to a date gives the balance on that date.
  const sum = (until: Date) =>
    lines.filter(({ at }) => at <= until).reduce((total, { amount }) => total + amount, 0);
  const all = sum(bank.now());
  // Money that has left since can't count as old: with 100 a month ago and 80 now, old is 80 and
  // nothing is new. With 50 and 80, old is 50 and 30 is new.
  return { all, old: Math.max(0, Math.min(all, sum(monthAgo))) };
}

/** How much of a sum counts as new to the bank. */
function newPart(sum: Kopecks, call: Call): Kopecks {
  const { all, old } = moneyInBank(call);
  // With 80_000 in all and 50_000 of it old, a deposit of 40_000 has 30_000 of new money and one
  // of 20_000 is wholly new.
  return Math.min(sum, all - old);
}

export const deposits: Area = {
  services: {
    // Adds to the shared row what the list alone shows; the currency goes out as a number, so
    // '840' becomes 840.
    CB_GETDEPOSIT_BASE: (call) => ({
      DEPOSITS: ownDeposits(call).map((deposit): DepositRecord => ({
        ...depositRow(deposit, call),
        TITLE: deposit.title,
        DEPOSITCURRENCY: Number(currencyOf(productOf(deposit.product))),
        DEPOSITTYPE: deposit.product,
        URL_CONTRACT: `${call.incoming.origin}/api/resources/Documents/Deposit.pdf`,
      })),
    }),

    CB_GETDEPOSIT_DETAIL: (call) => {
      // Details are asked for by contract id, unlike the history and the closing, which go by the
      // short account number.
      const deposit = ownDeposit(call, ({ contractId }) => contractId === call.text('CONTRACTID'));
      return {
        ...depositRow(deposit, call),
        TYPE: deposit.product,
        IMAGE: picture(productOf(deposit.product).symbol),
        IMAGE_S: picture(productOf(deposit.product).symbol),
      } satisfies DepositDetailRecord;
    },

    CB_GETDEPOSITOPERATIONHIST: (call) => {
      const { account, product } = byShortNumber(call, call.text('ACCOUNTNO'));
      // The balance after each operation has to be built from the oldest one forward. Amounts of
      // 3_000_050 and 200 give 30000.50, then 30002.50.
      let remain = 0;
      const rows = call.bank.books.operations(account).map(({ title, at, amount }) => ({
        REMARK: title,
        VALUEDATE: momentText(at),
        VALUE: money(amount, currencyOf(productOf(product))),
        REMAIN: { VALUE: (remain += amount) / 100 },
      }));
      // Newest first for the client. `reverse` works in place, but on the array `map` has just
      // made, so the books keep their order.
      return { OPERATIONS: rows.reverse() satisfies DepositOperationRecord[] };
    },

    CB_GETDEPOSITLIST_V2: () => {
      return { DEPOSITS: depositProducts.map(productRow) };
    },

    CB_GETDEPOSITOPTIONS: (call) => {
      return productRow(productOf(call.text('DEPOSITTYPE')));
    },

    CB_GETDEPOSITALLMONEY: (call) => {
      const { all, old } = moneyInBank(call);
      return {
        ALLMONEY: all / 100,
        OLDMONEY: old / 100,
        DESCRIPTION: 'Новыми считаем деньги, которые пришли в банк за последний месяц.',
      } satisfies DepositAllMoney;
    },

    /** Income by periods of the term or, where new money earns more, on old and on new money. */
    CB_GETDEPOSITPROBABLEPERCENT: (call) => {
      const product = productOf(call.text('DEPOSITTYPE'));
      const sum = kopecksOf(call.fields['SUM']);
      // Written as a negation so that NaN is refused along with zero and negative sums.
      if (!(sum > 0)) throw new Refusal(-20703, 'Укажите сумму вклада');
      const parts: Kopecks[] = [];
      if (product.forNewMoney) {
        // The old part earns the base rate and the new part the base rate plus the addition, both
        // for the full term.
        const fresh = newPart(sum, call);
        parts.push(income(sum - fresh, product.percent, product.days));
        parts.push(income(fresh, product.percent + product.forNewMoney, product.days));
      } else {
        for (const { FROM, TO = product.days, VALUE } of steps(product)) {
          // Both ends of a step count, hence the 1: days 1 to 90 make 90 days. A step without TO
          // runs to the end of the product's term.
          parts.push(income(sum, VALUE, TO - FROM + 1));
        }
      }
      // The total adds the parts after rounding, so it matches the figures shown beside it.
      return {
        PRCRANGE: parts.map((part) => ({ SUM: part / 100 })),
        PRCSUM: parts.reduce((total, part) => total + part, 0) / 100,
      } satisfies DepositIncome;
    },

    /** The contract for a deposit that is about to be opened. */
    CB_GETDEPOSITFILE: async (call) => {
      const { surname, name, patronymic, passport } = call.client;
      const product = productOf(call.text('TYPE'));
      // The sum and the account are printed as the call sent them, since nothing has been opened
      // yet; their checks belong to CB_CREATEDEPOSIT.
      const file = await pdf(`Договор вклада «${product.name}»`, [
        `Вкладчик: ${surname} ${name} ${patronymic}, паспорт ${passport}.`,
        `Сумма вклада: ${call.text('REMAIN')} ${signOf(product)}. Срок в днях: ${product.days}. Ставка: ${product.percent}% годовых.`,
        `Деньги поступят со счёта ${call.text('DEBITACCOUNT')}.`,
        `Пополнение: ${product.refill || 'нет'}. Снятие: ${product.withdraw || 'нет'}.`,
        `Досрочное закрытие: ${product.closeEarly}.`,
      ]);
      return { BASE64: file.toString('base64'), FILENAME: 'Договор вклада.pdf' };
    },

    CB_CREATEDEPOSIT: (call) => {
      const { bank, client } = call;
      const product = productOf(call.text('TYPE'));
      const sum = kopecksOf(call.fields['REMAIN']);
      // Any value but '1' counts as no consent, and the call ends before the books are touched.
      if (call.text('CONTRACT') !== '1')
        throw new Refusal(-20704, 'Подтвердите согласие с условиями вклада');
      // The limits are in whole units, so they are multiplied by 100 to meet the kopecks. The
      // negated range also refuses NaN.
      if (!(sum >= product.least * 100 && sum <= product.most * 100)) {
        throw new Refusal(
          -20703,
          `Вклад открываем на сумму от ${product.least} до ${product.most} ${signOf(product)}`,
        );
      }
      const from = ownAccount(call, call.text('DEBITACCOUNT'));
      const currency = currencyOf(product);
      // No conversion happens on opening, so the paying account must already be in the product's
      // currency.
      if (from.currency !== currency) throw new Refusal(-20706, 'Выберите счёт в валюте вклада');
      if (bank.books.available(from) < sum)
        throw new Refusal(-20705, 'На счёте недостаточно средств');

      // Based on the number of accounts in the books, which grows with each opening and doesn't
      // shrink on closing. With 42 accounts it is 70042, and the contract id is 7970042. It must
      // be read before the new account is added.
      const own = String(70_000 + bank.books.accounts.length);
      const now = bank.now();
      const account: Account = {
        number: accountNumber('42305', currency, `001700${own}`),
        client: client.login,
        kind: 'deposit',
        currency,
        title: product.name,
        opened: now,
      };
      // Comes before both pushes, so that a refusal here leaves neither an account nor a deposit
      // behind.
      bank.books.check({ from, amount: sum, title: product.name });
      bank.books.accounts.push(account);
      // The rate and the permissions are copied from the product, so they stay as agreed if the
      // catalogue changes. `toFixed(2)` trims the float tail of the added rates: 0.1 + 0.2 becomes
      // 0.3.
      bank.books.deposits.push({
        account: account.number,
        client: client.login,
        contractId: `79${own}`,
        contractNo: `17-4/${own}`,
        product: product.code,
        title: product.name,
        percent: product.percent,
        opened: now,
        closes: addDays(now, product.days),
        ...(product.forNewMoney && {
          newMoney: {
            sum: newPart(sum, call),
            percent: Number((product.percent + product.forNewMoney).toFixed(2)),
          },
        }),
        canRefill: Boolean(product.refill),
        canWithdraw: Boolean(product.withdraw),
      });
      const title = `Открытие вклада «${product.name}»`;
      // The deposit gets its money here, as the first operation of its account; until then its
      // balance is zero.
      bank.books.move({ from, to: account, amount: sum, at: now, title, category: 'Вклады' });
      // ACCOUNTNO is the full number in this answer, while the rows of the list put the short one
      // under the same name.
      return {
        FIO: `${client.surname} ${client.name} ${client.patronymic}`,
        NAME: product.name,
        ACCOUNTNO: account.number,
        REMAIN: sum / 100,
      } satisfies DepositCreated['Value'];
    },

    /** Where the money of a deposit may go when it is closed. */
    CB_ACCFORCLOSEDEPOSIT: (call) => {
      const { books } = call.bank;
      // Matches the full account number, not the short one that closing asks for.
      const deposit = ownDeposit(call, ({ account }) => account === call.text('DEPOSITACC'));
      const { principal, interest } = payout(deposit, call);
      const paidIn = currencyOf(productOf(deposit.product));
      // Payout may go to the client's open current accounts in the deposit's currency.
      const own = books.accounts.filter(
        ({ client, kind, currency, closed }) =>
          client === call.client.login && kind === 'current' && currency === paidIn && !closed,
      );
      if (!own.length)
        throw new Refusal(-20707, 'Нет счёта, на который можно перевести деньги вклада');
      // The principal and the interest come from the same `payout` that closing uses, so at the
      // same moment the announced sum is the one paid.
      return {
        DEPOSITSUM: money(principal, paidIn),
        PRCSUM: money(interest, paidIn),
        CLIENTFIELDS: {
          ACCOUNTS: own.map((account): DepositPayoutAccountRecord => ({
            ACCNO: account.number,
            AMOUNT: money(books.balance(account.number), paidIn),
            STAT: account.primary ? 'open:primary' : 'open',
            DESCR: account.title,
          })),
        },
      };
    },

    CB_CLOSEDEPOSIT: (call) => {
      const { books } = call.bank;
      const now = call.bank.now();
      const deposit = byShortNumber(call, call.text('DEPOSITACCOUNTNO'));
      const from = ownAccount(call, deposit.account);
      const to = ownAccount(call, call.text('SELECTACCOUNT'));
      // Must be worked out before the recount below: that is booked as interest too and would
      // change what counts as earned.
      const { principal, interest, lost } = payout(deposit, call);
      const title = `Закрытие вклада «${deposit.title}»`;
      const closing = {
        from,
        to,
        amount: principal + interest,
        at: now,
        title,
        category: 'Вклады',
      };
      // When `lost` is negative the payout exceeds what the deposit holds until the recount adds
      // the difference, so the check is limited to the sum available. It stands before any posting
      // so that a refusal changes nothing.
      books.check({ ...closing, amount: Math.min(closing.amount, books.available(from)) });
      const recount = {
        at: now,
        title: 'Пересчёт процентов при досрочном закрытии',
        kind: 'interest',
        category: 'Вклады',
      } as const;
      // Brings the balance to exactly the payout. With a principal of 1_000_000, 5_000 earned and
      // 200 due, 4_800 is taken back and 1_000_200 remains for the move.
      if (lost > 0) books.pay({ ...recount, from, amount: lost });
      if (lost < 0) books.receive({ ...recount, to: from, amount: -lost });
      books.move(closing);
      // From here on `ownDeposits` leaves the deposit out, so a second closing is refused as not
      // found.
      from.closed = now;
      return { RESULT: 0 };
    },
  },
};

/*
 * Turns the client's order into a PDF: requisites, a certificate or an account statement. Two
 * services are the entry points; the kind in STATEMENTTYPE decides which paper is drawn. Figures
 * are computed from the books at each call, in kopecks, and become text only when the blocks for
 * bankFile are put together. Wrong orders end in a thrown Refusal, before any file is made.
 */
import { addDays, daysBetween, startOfDay } from '../books/dates.ts';
import { bank } from '../books/numbers.ts';
import type { Account, Client, Kopecks, Operation } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';
import { bankFile, type Block } from '../web/pdf.ts';
import { ownAccount, requisites } from './accounts.ts';
import { certificates } from './certificates.ts';
import { ownAccount as payableAccount } from './transfers/orders.ts';

const figure = (sum: Kopecks) =>
  (sum / 100).toLocaleString('ru-RU', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
/**
 * Takes kopecks: 150000 on a rouble account prints as 1 500,00 ₽. The no-break space keeps the
 * sign on the line of its sum. Every currency other than 810 is shown as dollars.
 */
const money = (sum: Kopecks, { currency }: Account) =>
  `${figure(sum)}\u00a0${currency === '810' ? '₽' : '$'}`;
const day = (date: Date) => date.toLocaleDateString('ru-RU');
/**
 * Amounts are signed, so this is the net change over the lines, and 0 for none.
 */
const total = (lines: readonly Operation[]) => lines.reduce((sum, { amount }) => sum + amount, 0);
const fullName = ({ surname, name, patronymic }: Client) => `${surname} ${name} ${patronymic}`;
const currencyName = ({ currency }: Account) =>
  currency === '810' ? 'Российский рубль' : 'Доллар США';

const stamp = (call: Call): Block => ({ stamp: `Документ сформирован ${day(call.bank.now())}` });

const UNKNOWN_KIND = new Refusal(-20401, 'Банк не выдаёт такой документ');

/** A moment as "2026.03.09 14:05:00". */
function momentOf(call: Call, field: string): Date {
  // Text of another form leaves no parts, which makes an invalid date below; month 13 does too, so
  // one check refuses both. A good one becomes "2026-03-09T14:05:00", read in local time because
  // it names no zone.
  const [, ...parts] = /^(\d{4})\.(\d\d)\.(\d\d) (\d\d:\d\d:\d\d)$/.exec(call.text(field)) ?? [];
  const moment = new Date(`${parts.slice(0, 3).join('-')}T${parts[3]}`);
  if (Number.isNaN(moment.getTime())) throw new Refusal(-20402, 'Период указан неверно');
  return moment;
}

function requisitesSheet(call: Call) {
  const account = payableAccount(call, call.text('ACCOUNT'));
  const { NAMEOFBENEFICIARY, CORRBANK } = requisites(account, call.client);
  // An account without correspondent banks adds no rows; several give one row each under the same
  // label.
  const abroad = (CORRBANK ?? []).map((one) => ['Банк-корреспондент', one] as const);
  return bankFile(`Реквизиты счёта ${account.number.slice(-4)}`, 'Реквизиты счёта', [
    { heading: 'Получатель' },
    {
      facts: [
        ['Получатель', NAMEOFBENEFICIARY],
        ['Номер счёта', account.number],
        ['Валюта счёта', currencyName(account)],
      ],
    },
    { heading: 'Банк получателя' },
    {
      facts: [
        ['Банк', bank.name],
        ['БИК', bank.bic],
        ['Корреспондентский счёт', bank.correspondentAccount],
        ['ИНН', bank.inn],
        ['КПП', bank.kpp],
        ['SWIFT', bank.swift],
        ...abroad,
      ],
    },
    stamp(call),
  ]);
}

/**
 * Reads the raw field, since the order carries a list of accounts. Each number is looked up for
 * this call, and one that is refused stops the whole certificate.
 */
function availableBalance(call: Call) {
  const numbers = call.fields['ACCOUNTLIST'];
  if (!Array.isArray(numbers) || !numbers.length) throw new Refusal(-20403, 'Выберите счета');
  const rows = numbers.map((number) => {
    const account = payableAccount(call, String(number));
    return [
      account.number,
      day(account.opened),
      money(call.bank.books.available(account), account),
    ];
  });
  const today = day(call.bank.now());
  if (call.text('LANGUAGE') === 'EN') {
    return bankFile('Balance certificate', 'Certificate of available balance', [
      `This is to certify that on ${today} ${call.client.latinName} holds these accounts with the bank.`,
      { head: ['Account', 'Opened', 'Available'], rows, sums: [2] },
      { stamp: `Issued on ${today}` },
    ]);
  }
  return bankFile('Справка о доступном остатке', 'Справка о доступном остатке', [
    `${bank.name} подтверждает, что на ${today} клиент ${fullName(call.client)} имеет следующие счета.`,
    { head: ['Счёт', 'Открыт', 'Доступно'], rows, sums: [2] },
    stamp(call),
  ]);
}

/**
 * Balances are not stored per day but summed from the account's operations, so everything up to
 * the period's end is needed, not only what lies within it.
 */
function statement(call: Call) {
  const account = ownAccount(call, call.text('ACCOUNTNO'));
  const [from, till] = [momentOf(call, 'DATEFROM'), momentOf(call, 'DATETILL')];
  if (from > till) throw new Refusal(-20402, 'Дата начала периода позже даты его окончания');
  // The period's last second belongs to it, whole.
  const untilEnd = call.bank.books
    .operations(account.number)
    .filter(({ at }) => at.getTime() < till.getTime() + 1000)
    .sort((one, other) => one.at.getTime() - other.at.getTime());
  // Keeps the order by time from above, so the printed table runs from oldest to newest.
  const lines = untilEnd.filter(({ at }) => at >= from);
  // With +1000 before the period and +500 and −200 within it, closing is 1300; the period's own
  // 300 taken off leaves 1000 as the opening balance.
  const closing = total(untilEnd);
  const holder = [
    ['Клиент', fullName(call.client)],
    ['Номер счёта', account.number],
    ['Валюта счёта', currencyName(account)],
  ] as const;
  const ending = account.number.slice(-4);
  const kind = call.text('STATEMENTTYPE');

  if (kind === 'remains') {
    // Both ends of the period get a row, hence the one added: a period within a single day has
    // one.
    const days = Array.from({ length: daysBetween(from, till) + 1 }, (_, index) =>
      addDays(startOfDay(from), index),
    );
    // Each row sums what came before that day's midnight. What happens during a day therefore
    // shows from the next row on, and the last day's operations show in none.
    const rows = days.map((start) => [
      day(start),
      money(total(untilEnd.filter(({ at }) => at < start)), account),
    ]);
    return bankFile(`Справка об остатках ${ending}`, 'Справка об остатках на счёте', [
      { facts: holder },
      { head: ['На начало дня', 'Остаток'], rows, sums: [1] },
      stamp(call),
    ]);
  }
  // Comes after the branch for remains, so that kind is not refused here.
  if (kind !== 'full' && kind !== 'short') throw UNKNOWN_KIND;
  // Full and short statements share the holder, the period and the turnovers; only the full one
  // lists operations. Outgoings are printed without a minus, as their label already tells the
  // direction.
  return bankFile(`Выписка по счёту ${ending}`, 'Выписка по счёту', [
    { facts: [...holder, ['Период', `${day(from)} – ${day(till)}`]] },
    { heading: 'Остатки и обороты' },
    {
      facts: [
        ['Входящий остаток', money(closing - total(lines), account)],
        ['Поступления', money(total(lines.filter(({ amount }) => amount > 0)), account)],
        ['Списания', money(Math.abs(total(lines.filter(({ amount }) => amount < 0))), account)],
        ['Исходящий остаток', money(closing, account)],
      ],
    },
    ...(kind === 'full' ? operations(lines, account) : []),
    stamp(call),
  ]);
}

function operations(lines: readonly Operation[], account: Account): Block[] {
  if (!lines.length) return [{ heading: 'Операции' }, 'За этот период операций не было.'];
  // The sign is written by hand before the absolute amount, so that no second one comes from the
  // number format. Operations still held are listed and counted like the rest, and only marked in
  // their title.
  const rows = lines.map(({ at, title, category, amount, held }) => [
    day(at),
    held ? `${title} (в обработке)` : title,
    category,
    `${amount > 0 ? '+' : '−'}${money(Math.abs(amount), account)}`,
  ]);
  // Columns are counted from zero: 1 is the description, 3 the sum. Both must follow if a column
  // is added or moved.
  return [
    { heading: 'Операции' },
    { head: ['Дата', 'Описание', 'Категория', 'Сумма'], rows, wide: 1, sums: [3] },
  ];
}

/** Requisites, certificates and statements, as PDF files made of the books. */
export const accountPapers: Area = {
  services: {
    CB_GETPDFFILE: (call) => {
      const kind = call.text('STATEMENTTYPE');
      if (kind === 'requisites') return requisitesSheet(call);
      if (kind === 'balance_of_score') return availableBalance(call);
      // Kinds without a branch here are looked up by name in the shared table; one that isn't
      // there is refused.
      const certificate = certificates[kind];
      if (certificate) return certificate(call);
      throw UNKNOWN_KIND;
    },

    CB_GETSTATEMENTFILE: statement,
  },
};

/*
 * Serves statements in two forms, the bank's rows and the platform's records, along with the
 * turnover, a file to download and the pictures and codes of categories. Both forms start from
 * linesOf, which finds the account or card and its lines, and from between, which checks and
 * applies the period. The three bank services go through asked, which adds the flags and the text
 * search, so the list, the turnover and the file agree on what was asked for. The platform's
 * action filters by period alone.
 */
import type { PlatformStatementRecord } from '@bank/history/model/statement-operation-model';
import { sumOf } from '../../books/books.ts';
import { momentText } from '../../books/dates.ts';
import { maskedCard } from '../../books/numbers.ts';
import type { Operation } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { json, Reply, selectResult } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { bankFile } from '../../web/pdf.ts';
import { ownAccount } from '../accounts.ts';
import { findVendor } from '../vendors/catalogue.ts';
import { requisitesOf } from '../vendors/records.ts';
import { categories, drawIcon } from './categories.ts';
import { seedHistory } from './seed.ts';
import { classOf, frontIdOf, statementRow, sumText } from './statement-row.ts';

/**
 * The least a page holds while more lines remain; it grows when operations share the second at its
 * end.
 */
const PAGE = 40;

/**
 * One object for each kind of flag. DEBET+PAYMENT+PURCHASE means money going out that is either a
 * payment or a purchase.
 */
const flagTests: Record<string, (line: Operation) => boolean>[] = [
  { DEBET: ({ amount }) => amount < 0, CREDIT: ({ amount }) => amount > 0 },
  {
    // Judged by the class as well as the kind, since a line of kind 'transfer' may have PAYMENT or
    // SBP_PAYMENT as its class; such a line belongs to the next flag.
    TRANSFER: (line) => line.kind === 'transfer' && !/PAYMENT/.test(classOf(line)[0]),
    PAYMENT: (line) => /PAYMENT/.test(classOf(line)[0]),
    PURCHASE: ({ kind }) => kind === 'purchase',
  },
];

/** The lines of an account, or of one card on it, the newest first. Either may be named by a card's hash. */
export function linesOf(call: Call, accountOrHash: string, hash = '') {
  const { books } = call.bank;
  // A hash given separately wins; otherwise the first argument is itself tried as a card's hash,
  // and if no card has it, it is taken for an account number.
  const card = books.cards.find((one) => one.hash === (hash || accountOrHash));
  const account = ownAccount(call, card && !hash ? card.account : accountOrHash);
  // With a separate hash the card must lie on the named account. An unknown hash is refused here
  // as well, because card is then undefined.
  if (hash && card?.account !== account.number) throw new Refusal(-20611, 'Карта не найдена');
  const lines = books.operations(account.number).filter((line) => !card || line.card === card.hash);
  // Gives the newest first only as long as the books list operations from the oldest. The paging
  // below depends on this order.
  return { account, card, lines: lines.toReversed() };
}

/** A period to the second; where no offset is written, by the one that the phone told at the sign-in. */
export function between(
  { session: { offset } }: Call,
  from: unknown,
  to: unknown,
): (line: Operation) => boolean {
  const [first, last] = [from, to].map((value) => {
    const text = String(value).replace(' ', 'T');
    // A moment without an offset has 19 characters, as in 2026-01-10T12:00:00. It is read as UTC
    // and then moved back by the session's offset in minutes: with 180, noon becomes 09:00 UTC. A
    // longer text is parsed as it stands, with its own offset.
    return text.length > 19 ? Date.parse(text) : Date.parse(`${text}Z`) - offset * 60_000;
  });
  // Written as a negation so that an unreadable or missing date is refused too: it parses to NaN,
  // and every comparison with NaN is false.
  if (!(first <= last)) throw new Refusal(-20612, 'Неверно указан период');
  // The last second counts whole: an end of 12:00:59 still takes in an operation at 12:00:59.999.
  return ({ at }) => at.getTime() >= first && at.getTime() < last + 1000;
}

/** What the search looks in. A payment's row is shown under its vendor's legal name. */
function namesOf({ title, category, party, message, vendor }: Operation) {
  const payee = findVendor(vendor?.id);
  return [title, category, party?.name, message, payee && requisitesOf(payee).Legal_SName];
}

/** What statement, turnover and file are asked about. Flags of one kind add up, the two kinds narrow each other. */
function asked(call: Call) {
  // The rest, product, is the account and the card, if there is one; it is handed on untouched for
  // the file's heading.
  const { lines, ...product } = linesOf(call, call.text('ACCOUNTNO'), call.text('SEARCHHASHPAN'));
  const text = call.text('SEARCHNAME').toLowerCase();
  const flags = call.text('SEARCHTYPE').split('+');
  // Gives a list of tests for each kind of flag. A flag unknown to a kind adds nothing, and a kind
  // left with an empty list lets every line through below.
  const tests = flagTests.map((kind) => flags.flatMap((flag) => kind[flag] ?? []));
  // The names are joined by line breaks so that a search can't match across the end of one and the
  // start of the next. Undefined names join as empty, and an empty search text matches every line.
  return {
    ...product,
    lines: lines
      .filter(between(call, call.text('DATEFROM'), call.text('DATETILL')))
      .filter((line) => tests.every((kind) => !kind.length || kind.some((test) => test(line))))
      .filter((line) => namesOf(line).join('\n').toLowerCase().includes(text)),
  };
}

/**
 * Turns 2026-01-10T12:00:00 into 10.01.2026.
 */
const dayInDots = (text: string) => text.slice(0, 10).split('-').reverse().join('.');
/**
 * Adds sizes without signs, in kopecks, so callers pick the direction beforehand.
 */
const total = (lines: readonly Operation[]) =>
  lines.reduce((sum, { amount }) => sum + Math.abs(amount), 0);

/** The code of an operation in the platform's statement. */
function operCode({ kind, way, amount }: Operation): number {
  // The way is looked at before the kind: a purchase by QR gets 106 and not the 31 of other
  // purchases.
  if (way === 'phone') return amount < 0 ? 101 : 102;
  if (way === 'qr') return amount < 0 ? 106 : 108;
  if (way === 'own') return 43;
  const codes: Partial<Record<string, number>> = { purchase: 31, salary: 80, cash: 6, fee: 9 };
  // Kinds outside the table are told apart by direction alone, 44 for money going out and 42
  // otherwise.
  return codes[kind] ?? (amount < 0 ? 44 : 42);
}

/** What is undefined among them doesn't travel. */
const attributes = (known: object) => ({ Properties: known as Record<string, string> });

function platformRecord(line: Operation, currency: string): PlatformStatementRecord {
  const { party, vendor } = line;
  const amount = (Math.sign(line.amount) * sumOf(line)) / 100;
  const [moment, mcc] = [momentText(line.at), categories[line.category]?.mcc];
  // Shared by phone and QR operations, which both describe the other side in C2cServiceData.
  const far = {
    PayeeName: party?.name,
    PayeeBankTitle: party?.bank,
    ExternalTranId: line.externalId,
  };
  // The line's own id stands in when there is neither an order nor a card to make a front id from.
  // A vendor payment is 'vendor-payment' here, though the bank's row calls the same class
  // 'payment-VX'. Without a vendor or a way the type stays undefined.
  return {
    Pid: { Id: frontIdOf(line) ?? line.id, BackId: line.id },
    Properties: {
      Amount: amount,
      TransactionAmount: amount,
      TransactionCurrency: currency,
      IssuerFee: (line.fee ?? 0) / 100,
      IssuerFeeCurrency: currency,
      Title: line.title,
      Description: line.message ?? '',
      ExecutionDateTime: moment,
      BusinessDateTime: moment,
      InitiatorDateTime: moment,
      OperCode: operCode(line),
      Status: line.held ? 'processing' : 'approved',
      SourceTokenType: 'account',
      SourceTokenId: line.account,
      MCC: mcc,
      MCCTitle: mcc ? line.category : 'empty',
      IBTransactionType: vendor ? 'vendor-payment' : line.way && classOf(line)[1],
      ...(vendor && {
        VendorAccount: '26727',
        VendorAttributes: attributes({
          ...vendor.attributes,
          ANYWAY_ID: vendor.paymentId,
          MCC: mcc,
        }),
      }),
      ...(line.way === 'phone' && {
        C2cServiceData: attributes({
          ...far,
          Alias: `7${party?.phone}`,
          MessageToPayee: line.message,
        }),
      }),
      ...(line.way === 'qr' && {
        C2cServiceData: attributes(far),
        QRData: {
          MerchantName: party?.name,
          MerchantMemberId: party?.bankId,
          PaymentInformation: line.message,
        },
      }),
    },
  };
}

/** The statements of accounts, cards and deposits: the bank's own and the platform's. */
export const statements: Area = {
  seed: seedHistory,

  services: {
    /** The next page is asked for by a time, so a page never ends between two operations of one second. */
    CB_GETSTATEMENT: (call) => {
      const before = call.text('PAGETIME');
      // Strictly before the given time, since the previous page already held every operation of
      // that second. The moments are compared as texts, so momentText must keep a form that sorts
      // by time.
      const lines = asked(call).lines.filter(({ at }) => !before || momentText(at) < before);
      const last = lines.at(PAGE - 1);
      // If the 40th and 41st lines share a second, the page has 41 lines. With fewer than 40 lines
      // left, last is undefined and the page takes them all.
      const page = last ? lines.filter(({ at }) => momentText(at) >= momentText(last.at)) : lines;
      return {
        OPERATIONS: page.map((line) => statementRow(call.bank.books, line)),
        HASNEXT: page.length < lines.length ? 1 : 0,
      };
    },

    /** What stays with the client, on another account of theirs, is not spent. */
    CB_GETTURNOVER: (call) => {
      const { books } = call.bank;
      // Compares the owner of the other side's account with the client's login, so a transfer to
      // the client's own deposit is left out of SPENT.
      const isOwn = ({ party }: Operation) =>
        books.account(party?.account ?? '')?.client === call.client.login;
      return {
        SPENT: total(asked(call).lines.filter((line) => line.amount < 0 && !isOwn(line))) / 100,
      };
    },

    CB_GETOPERHISTORYFILE: (call) => {
      const { account, card, lines } = asked(call);
      const { surname, name, patronymic } = call.client;
      const sign = account.currency === '810' ? '₽' : '$';
      // A card outranks the kind of its account: the heading speaks of the card whenever one was
      // asked about.
      const title = `Выписка по ${card ? 'карте' : account.kind === 'deposit' ? 'вкладу' : 'счету'}`;
      // Incoming and outgoing totals are both shown without a sign. In the table only '+' is added
      // by hand, because a negative sum brings its own minus. When no lines are left, a sentence
      // takes the table's place.
      return bankFile(title, title, [
        {
          facts: [
            ['Клиент', `${surname} ${name} ${patronymic}`],
            ['Счет', account.number],
            ...(card ? [['Карта', maskedCard(card.pan)] as const] : []),
            ['Период', `${dayInDots(call.text('DATEFROM'))} — ${dayInDots(call.text('DATETILL'))}`],
            ['Поступления', `${sumText(total(lines.filter(({ amount }) => amount > 0)))} ${sign}`],
            ['Списания', `${sumText(total(lines.filter(({ amount }) => amount < 0)))} ${sign}`],
          ],
        },
        lines.length
          ? {
              head: ['Дата', 'Операция', 'Категория', `Сумма, ${sign}`],
              rows: lines.map(({ at, title, category, amount }) => [
                dayInDots(momentText(at)),
                title,
                category,
                `${amount > 0 ? '+' : ''}${sumText(amount)}`,
              ]),
              wide: 1,
              sums: [3],
            }
          : 'За указанный период операций нет.',
      ]);
    },
  },

  actions: {
    'models/statements server/getStatement': (call) => {
      // The single tokenId is used only when no tokens field came; an empty list stays empty and
      // gives an empty statement.
      const { date, tokens = [{ id: call.text('tokenId') }] } = call.fields as {
        date?: { from?: string; to?: string };
        tokens?: { id: string }[];
      };
      // Each token may be an account number or a card's hash. Results follow the order of the
      // tokens, newest first within each and not merged by time, so an account asked for together
      // with its own card repeats that card's lines.
      const StatementElement = tokens.flatMap(({ id }) => {
        const { account, lines } = linesOf(call, id);
        return lines
          .filter(between(call, date?.from, date?.to))
          .map((line) => platformRecord(line, account.currency));
      });
      return selectResult({ StatementElement });
    },
  },

  paths: {
    'GET /api/resources/MCC.json': () =>
      json({
        mcc: Object.entries(categories).flatMap(([title, category], id) =>
          category?.mcc ? [{ id, code: category.mcc, title }] : [],
        ),
      }),

    'GET /api/resources/OperationIcons/*': ({ incoming }) => {
      // Cuts everything up to the last slash and the ending, so a path ending in
      // OperationIcons/wifi.svg asks for 'wifi'. That is the symbol iconOf wrote into the path;
      // one that no category uses gets no reply from here.
      const icon = drawIcon(incoming.path.replace(/^.*\/|\.svg$/g, ''));
      return icon ? new Reply(200, Buffer.from(icon), 'image/svg+xml') : undefined;
    },
  },
};

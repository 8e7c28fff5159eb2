/*
 * Answers calls about a client's accounts: it lists and opens current accounts, gives requisites,
 * restrictions and balances, and renames accounts and cards. Data come from the bank's shared
 * books, where sums are in kopecks, and replies divide them by 100. Requisites, restrictions and
 * account renaming reach an account through `ownAccount`, which refuses one that is not the
 * caller's; the balance call makes its own check because it compares the currency too. An opened
 * account goes straight into the books, so the next list includes it.
 */
import type { AccountRecord } from '@bank/accounts-deposits/model/account-model';
import type { AccountRequisitesRecord } from '@bank/accounts-deposits/model/account-requisites-model';
import type { ProductRestrictionsRecord } from '@bank/core/products/product-restrictions-model';
import { dayText } from '../books/dates.ts';
import { accountNumber, bank as requisitesOfBank } from '../books/numbers.ts';
import type { Account, Client, Kopecks } from '../books/records.ts';
import { depositProducts } from '../books/seed/deposit-products.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { actionResult, json } from '../calls/replies.ts';
import { Refusal } from '../refusals.ts';

/** An account's requisites as accounts, cards and receipts show them. */
export function requisites(account: Account, client: Client) {
  // This flag settles two things: a rouble account names its holder by the full name and has no
  // CORRBANK, while an account in another currency uses the Latin name and adds the foreign
  // correspondents.
  const roubles = account.currency === '810';
  const name = `${client.surname} ${client.name} ${client.patronymic}`;
  // The two correspondent fields are split off because they follow different rules: one goes into
  // every reply, the other only into replies for accounts not in roubles.
  const { correspondentAccount, foreignCorrespondents, ...bank } = requisitesOfBank;
  return {
    CURRENCY: account.currency,
    ACCOUNTNO: account.number,
    PERSONALACCOUNT: account.number,
    CREATEDATE: `${dayText(account.opened)} 00:00:00`,
    ...(account.closed && { CLOSEDATE: `${dayText(account.closed)} 00:00:00` }),
    BANK: bank.name,
    ADDRESS: bank.address,
    BIC: bank.bic,
    CORRACC: correspondentAccount,
    INN: bank.inn,
    KPP: bank.kpp,
    SWIFT: bank.swift,
    ACCOUNTOFBENEFICIARY: account.number,
    NAMEOFBENEFICIARY: roubles ? name : client.latinName,
    ...(!roubles && { CORRBANK: foreignCorrespondents }),
  } satisfies AccountRequisitesRecord;
}

/** One of the client's own accounts, or a refusal. */
export function ownAccount(call: Call, number: string): Account {
  const { client, bank } = call;
  const account = bank.books.account(number);
  // An unknown number leaves `account` undefined, which differs from every login, so a missing
  // account and somebody else's get the same refusal. Past this line the account is known to
  // exist.
  if (account?.client !== client.login) throw new Refusal('Transfer.Account');
  return account;
}

/** A deposit keeps its least sum until it is closed. */
function spendable({ bank: { books } }: Call, account: Account): Kopecks {
  // An account without a deposit, or with a product not in the list, has a least sum of 0. The
  // list gives that sum in roubles, hence the factor of 100 below: with a least sum of 10 000 and
  // 1 250 000 kopecks available, 250 000 kopecks are free.
  const deposit = books.deposits.find((one) => one.account === account.number);
  const least = depositProducts.find(({ code }) => code === deposit?.product)?.least ?? 0;
  const free = books.available(account) - least * 100;
  // Only a deposit is floored at zero, since its balance may be below the least sum. Another
  // account keeps its negative figure, which tells the client of a debt.
  return deposit ? Math.max(0, free) : free;
}

/**
 * Closed accounts are left out here, so they appear in no list and do not count when a new account
 * is tested for being the first.
 */
const currentAccounts = ({ bank, client }: Call) =>
  bank.books.accounts.filter(
    (account) => account.kind === 'current' && account.client === client.login && !account.closed,
  );

/** What may be done with an account; payments are made in roubles. */
const operations = ({ currency }: Account) => ({
  INCOMING: 1,
  OUTGOING: 1,
  PAYMENT: currency === '810' ? 1 : 0,
  INTRABANK: 1,
});

/** The client's current accounts as lists of products show them. */
export const accountRows = (call: Call): AccountRecord[] =>
  currentAccounts(call).map((account) => ({
    ACCOUNTNO: account.number,
    CURRENCY: account.currency,
    TYPE: 'Расчетный',
    TITLE: account.title,
    STATUS: account.primary ? 'Первичный открытый' : 'Открытый',
    TRANSACTONTYPE: operations(account),
    URL_TARIF: 'resources/Documents/Tariff.pdf',
    SMS_PACKAGE: 0,
    REQUSITS: requisites(account, call.client),
    CARD: call.bank.books.cards
      .filter((card) => card.account === account.number && !card.closed)
      .map(({ hash }) => ({ HASH_PAN: hash })),
  }));

/**
 * The keys are the names that `getResources` accepts, and an entry is returned whole, so its
 * nesting is part of the reply's format.
 */
const dictionaries: Record<string, object> = {
  accountTypeList: {
    accountType: [
      {
        Type: [
          { '@Code': 'checking', '@Title': 'Расчётный счёт' },
          { '@Code': 'Кредитный', '@Title': 'Кредитный счёт' },
        ],
      },
    ],
  },
  accountStatusList: {
    accountStatus: [
      {
        Status: [
          { '@Code': 'open', '@Title': 'Открыт' },
          { '@Code': 'open:primary', '@Title': 'Основной' },
          { '@Code': 'closed', '@Title': 'Закрыт' },
        ],
      },
    ],
  },
};

export const accounts: Area = {
  services: {
    CB_GETCHECKINGACCOUNT: (call) => ({ ACCOUNTLIST: accountRows(call) }),

    /** Opens a current account, whatever its name says. */
    CB_GETCHECKINACCOUNTS: (call) => {
      const { bank, client } = call;
      // The count covers the accounts of all clients, closed ones too, and the push below raises
      // it, so two openings in a row get different numbers. With 25 accounts in the books, `own`
      // is "4100025".
      const own = String(4_100_000 + bank.books.accounts.length);
      // `primary` is worked out before the account joins the books. After the push the client
      // would have at least one open current account, and no account would ever become primary.
      const account: Account = {
        number: accountNumber('40817', '810', `0017${own}`),
        client: client.login,
        kind: 'current',
        currency: '810',
        title: 'Текущий счёт',
        opened: bank.now(),
        primary: currentAccounts(call).length === 0,
      };
      bank.books.accounts.push(account);
      bank.sms(client, `Счёт *${account.number.slice(-4)} открыт`);
      return { ACCOUNTNO: account.number };
    },

    CB_ACCOUNTREQUIS: (call) => requisites(ownAccount(call, call.text('ACCOUNTNO')), call.client),

    CB_GETACCOUNTRESTRICT: (call) => {
      const account = ownAccount(call, call.text('ACCOUNTNO'));
      const held = call.bank.books.held(account.number);
      // DEBT_SUM is the shortfall as a positive number: -150 000 kopecks available gives 1500, and
      // anything from zero up gives 0. Held amounts are negated too, so a hold of -50 000 kopecks
      // shows as 500.
      return {
        CURRENCY: account.currency,
        DEBT_SUM: Math.max(0, -call.bank.books.available(account)) / 100,
        QUALITYRESULT: { STATE: 'OK' },
        RESTRICTIONS: held.map(({ title, amount }) => ({
          TYPE: 'Резерв по карте',
          DESC: title,
          VALUE: -amount / 100,
        })),
      } satisfies ProductRestrictionsRecord;
    },

    /** A new name for an account or a card. */
    CB_SETTITLE: (call) => {
      const id = call.text('TOKENID');
      const title = call.text('TOKENTITLE').trim();
      const { books } = call.bank;
      // TOKENID is a card's hash when TOKENTYPE is "card", and an account number for any other
      // type. `ownAccount` throws by itself, so the check below only ever fires for cards.
      const product =
        call.text('TOKENTYPE') === 'card'
          ? books.cards.find(({ hash, client }) => hash === id && client === call.client.login)
          : ownAccount(call, id);
      if (!product) throw new Refusal('CardNotFound');
      // The title has been trimmed, so one made of spaces is refused like an empty one.
      if (!title) throw new Refusal(-20310, 'Укажите название');
      product.title = title;
      return {};
    },
  },

  actions: {
    'models/accounts server/getBalanceInfo': (call) => {
      const account = call.bank.books.payable(call.text('accountNumber'));
      // The caller may give the rouble as 643 or as 810, but the books use 810. Without the
      // replacement, a request with 643 would be refused for a rouble account.
      const currency = call.text('currency').replace('643', '810');
      // A missing account, another client's account and a wrong currency all end in the same
      // refusal.
      if (account?.client !== call.client.login || account.currency !== currency) {
        throw new Refusal('Account.BalanceInfo.Get.UndefinedAccountCurrency');
      }
      const { books } = call.bank;
      // Held amounts are negative, so subtracting them gives a positive total, which is put back
      // on the balance for LedgerBalance. A balance of 900 000 kopecks with a hold of -100 000
      // gives a ledger figure of 10 000 roubles.
      const held = books.held(account.number).reduce((sum, { amount }) => sum - amount, 0);
      return actionResult({
        AccountBalanceInfo: {
          AvailableBalance: spendable(call, account) / 100,
          LedgerBalance: (books.balance(account.number) + held) / 100,
          Currency: account.currency,
        },
      });
    },

    'models/accounts server/getResources': ({ incoming }) => {
      // Only the first name in the list is answered. With an empty or absent list `name` is
      // undefined, which is no key of `dictionaries`, so the call is refused.
      const [name] = (incoming.envelope?.['globalDictionaries'] ?? []) as string[];
      if (!(name in dictionaries)) throw new Refusal('UnknownCall');
      return json({ code: '1', data: { globalDictionaries: [[dictionaries[name]]] } });
    },
  },
};

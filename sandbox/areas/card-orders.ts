/*
 * Offers card products and takes orders for them, opening an account and issuing a card in the
 * books. A client's path runs from the product list through the choice of an account to
 * CB_CREATECARD, which makes all its checks before it changes anything. Then it opens an account
 * if none was chosen, issues the card, takes the design fee and switches notices on. openAccount
 * and issueCard are exported, so other areas can use the same steps without the order's checks.
 */
import type { CardAccountsReply } from '@bank/card-issue/model/card-accounts';
import type { CardOrderProduct } from '@bank/card-issue/model/card-order-product';
import type { CardProductRecord } from '@bank/cards/model/card-product-model';
import type { BranchRecord } from '@bank/cards/model/card-records';
import type { Bank } from '../bank.ts';
import { accountNumber, cardHash, cardNumber } from '../books/numbers.ts';
import type { Account, Card, Client, Kopecks } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';
import { branches, deliver } from './card-reissue.ts';
import { noticesFee, switchNoticesOn } from './sms-packages.ts';

/**
 * A look the client can choose for a card. The fee is in kopecks and its absence means free, so
 * 15_000 is shown as 150 roubles.
 */
interface Design {
  id: number;
  name: string;
  /** As the books name card pictures. */
  picture: string;
  fee?: Kopecks;
}

interface Product {
  code: string;
  name: string;
  form: Card['form'];
  /**
   * Used for the logo in the lists, and for the card itself when the product has no designs.
   */
  picture: string;
  /**
   * When empty, an order needs no design; otherwise it is refused without a known one.
   */
  designs: readonly Design[];
  /** What the application shows of it, beside the names above. */
  terms: Partial<CardOrderProduct>;
}

const roubles = { CURRENCY: '810', PS: 'МИР', FEE_ISSUE: '0', FEE_SERVICE: '0' };
const limit = (PERIOD: string, TITLE: string, VALUE: number) => ({ PERIOD, TITLE, VALUE });

/** Issue and service are free, as the paper "Tariff" says; only a drawn card costs something. */
const products: readonly [Product, Product, Product] = [
  {
    code: 'MIR_DAILY',
    name: 'На каждый день',
    form: 'plastic',
    picture: 'mir-blue',
    designs: [
      { id: 1, name: 'Классика', picture: 'mir-blue' },
      { id: 2, name: 'Графит', picture: 'mir-graphite' },
      { id: 3, name: 'Северное сияние', picture: 'mir-green', fee: 15_000 },
    ],
    terms: {
      ...roubles,
      SHORTREMARK: 'Кешбэк в категориях, которые вы выбираете сами',
      CASHBACKCATEGORY: '5\u00a0%',
      CASHBACK: 'До 5\u00a0% в выбранных категориях, 1\u00a0% за остальные покупки',
      ADVANTAGES:
        'Снятие наличных без комиссии и бесплатные переводы до 100\u00a0000\u00a0₽ в месяц',
      RELEASE: '5 лет',
      LIMITS: [
        limit('DAY', 'Снятие наличных в день', 200_000),
        limit('DAY', 'Покупки в день', 500_000),
        limit('MONTH', 'Снятие наличных в месяц', 1_000_000),
      ],
      GRANT_PROG: 'Бонусы за покупки',
    },
  },
  {
    code: 'MIR_ONLINE',
    name: 'Виртуальная',
    form: 'virtual',
    picture: 'mir-violet',
    designs: [],
    terms: {
      ...roubles,
      SHORTREMARK: 'Для покупок в интернете, готова сразу',
      CASHBACKCATEGORY: '1\u00a0%',
      CASHBACK: '1\u00a0% за покупки в интернете',
      ADVANTAGES: 'Реквизиты всегда в приложении, а основная карта остаётся дома',
      RELEASE: '3 года',
      LIMITS: [limit('DAY', 'Покупки в день', 100_000), limit('MONTH', 'Покупки в месяц', 600_000)],
      GRANT_PROG: 'Бонусы за покупки',
    },
  },
  {
    code: 'MIR_SCHOOL',
    name: 'Школьная карта',
    form: 'plastic',
    picture: 'mir-green',
    designs: [
      { id: 11, name: 'Созвездия', picture: 'mir-violet' },
      { id: 12, name: 'Лесная тропа', picture: 'mir-green' },
    ],
    terms: {
      ...roubles,
      IS_SCHOOL_CARD: 'true',
      ADVANTAGES: 'Проход в школу, обеды в столовой и покупки по одной карте',
      RELEASE: '5 лет',
      LIMITS: [limit('DAY', 'Покупки в день', 3000)],
    },
  },
];

/**
 * Taken by position, as the older list takes the first two products, so the order of the table
 * matters. productOf compares with this very object.
 */
export const schoolProduct = products[2];

/** The kind that every account of ours has for a card. */
const CURRENT = 'CURRENT';

/** Logins of those who are ordered to a branch for a school card. */
const nonResidents = () => new Set<string>();

/**
 * Finds the product an order names. The school card is listed by CB_GETCARDPRODUCTLIST_NEW but
 * refused here with the same answer as an unknown code, so neither an account choice nor an
 * ordinary order goes through for it.
 */
function productOf(call: Call): Product {
  const found = products.find(({ code }) => code === call.text('CARDPRODUCT'));
  if (!found || found === schoolProduct) throw new Refusal(-20431, 'Выберите карту');
  return found;
}

/**
 * The accounts a card can be tied to: the client's own, current and not closed. Both the list
 * offered and the check of the chosen number use this, so they can't disagree.
 */
const currentAccounts = ({ bank, client }: Call) =>
  bank.books.accounts.filter(
    ({ client: login, kind, closed }) => login === client.login && kind === 'current' && !closed,
  );

/**
 * Opens an empty current rouble account and puts it in the books. It becomes the primary one only
 * if the client has no primary account yet.
 */
export function openAccount(bank: Bank, client: Client, title: string): Account {
  // The count of accounts serves as a counter: with 12 in the books the number is built from
  // 4200012. It stays unique only while accounts are never removed, and has to be read before the
  // push.
  const own = String(4_200_000 + bank.books.accounts.length);
  const account: Account = {
    number: accountNumber('40817', '810', `0017${own}`),
    client: client.login,
    kind: 'current',
    currency: '810',
    title,
    opened: bank.now(),
    primary: !bank.books.accounts.some(
      ({ client: login, primary }) => login === client.login && primary,
    ),
  };
  bank.books.accounts.push(account);
  return account;
}

/**
 * Makes a card for the account, adds it to the books and, if it is plastic, sends it to a branch.
 * The caller has to check beforehand that the client may have it and can pay, as nothing is
 * refused here.
 */
export function issueCard(
  { bank, client }: Pick<Call, 'bank' | 'client'>,
  account: Account,
  card: Pick<Card, 'title' | 'type' | 'form' | 'picture' | 'loan'>,
  branch: BranchRecord = branches[0],
): Card {
  // The count of cards is the counter, so 12 cards give 5012. Reissue and virtual cards number
  // theirs in the same way, which works while cards are only ever added.
  const pan = cardNumber('220000', String(5000 + bank.books.cards.length));
  const opened = bank.now();
  // The spread comes first so that the fields below win over the given ones. The PIN starts as the
  // last four digits of the number. Day 0 of the next month is the last day of this one, so a card
  // opened on 10 March 2025 expires on 31 March 2030.
  const issued: Card = {
    ...card,
    pan,
    hash: cardHash(pan),
    client: client.login,
    account: account.number,
    holder: client.latinName,
    pin: pan.slice(-4),
    brand: 'MIR',
    // A plastic card waits for its owner at the branch.
    state: card.form === 'virtual' ? '1' : 'C',
    opened,
    expires: new Date(opened.getFullYear() + 5, opened.getMonth() + 1, 0),
  };
  bank.books.cards.push(issued);
  // Recording the delivery is what lets the card's row name the branch while the state is "C".
  if (card.form === 'plastic') deliver(bank, issued, branch);
  return issued;
}

/** Ordering an ordinary card: what there is, and the order. */
export const cardOrders: Area = {
  services: {
    CB_GETCARDPRODUCTLIST_NEW: ({ bank, client, incoming }) => {
      const resources = `${incoming.origin}/api/resources`;
      // Residence goes out as the text "true" or "false". The terms are spread after the names and
      // links, so a term with the same key would replace them. Design fees are turned from kopecks
      // into roubles.
      return {
        IS_RESIDENT: String(!bank.state(nonResidents).has(client.login)),
        CARD_PRODUCTS: products.map(({ code, name, form, picture, designs, terms }) => ({
          CARD_PRODUCT_CODE: code,
          CARD_PRODUCT_NAME: name,
          CARD_TYPE: form,
          LOGO_URL: `${resources}/Cards/${picture}.svg`,
          TARIF_URL: `${resources}/Documents/Tariff.pdf`,
          LOAL_PROG: `${resources}/Documents/LoyaltyRules.pdf`,
          ...terms,
          DESIGNS: designs.map((design) => ({
            ID: design.id,
            NAME: design.name,
            FEE: (design.fee ?? 0) / 100,
            PICTURE: `resources/Cards/${design.picture}-small.svg`,
          })),
        })) satisfies CardOrderProduct[],
      };
    },

    /** The older list of the same products; it knows no school card. */
    CB_GETCARDPRODUCTLIST: ({ incoming }) => ({
      CARDPRODUCTS: products.slice(0, 2).map(({ code, name, picture, terms }) => ({
        CARDPRODUCT: code,
        NAME: name,
        DESCRIPTION: terms.SHORTREMARK,
        LOGO: `${incoming.origin}/api/resources/Cards/${picture}.svg`,
        TARIF: [
          { NAME: 'Выпуск', AMOUNT: 0 },
          { NAME: 'Обслуживание', AMOUNT: 0 },
        ],
        BRANCHPARTS: branches.map(({ ID, NAME }) => ({ CODE: String(ID), NAME })),
      })) satisfies CardProductRecord[],
    }),

    /** Credit cards are a matter of the loan programmes. */
    CB_GETCREDITCARDLIST: () => ({ CARDPRODUCTS: [] }),

    CB_SELECTACCOUNTCREATECARD: (call) => {
      // Called only for its refusal; the accounts offered don't depend on the product.
      productOf(call);
      // A new account is always on offer beside the existing ones. An order takes that choice as
      // an empty ACCOUNTNO.
      return {
        ISDKBOCONNECTED: true,
        CARD_ACCOUNTS: [{ CURRENCY: '810', ACCOUNT_TYPE: CURRENT, IS_NEW_ACC: 'true' }],
        CLIENT_ACCOUNTS: currentAccounts(call).map((account) => ({
          ACCOUNT_NO: account.number,
          NAME: `${account.title} •• ${account.number.slice(-4)}`,
          ACCOUNT_TYPE: CURRENT,
          CURRENCY: account.currency,
          REMAIN: (call.bank.books.available(account) / 100).toLocaleString('ru-RU', {
            minimumFractionDigits: 2,
          }),
        })),
      } satisfies CardAccountsReply;
    },

    // The order itself. Each refusal stands before the first change, so a refused order leaves no
    // account, card or payment behind.
    CB_CREATECARD: (call) => {
      const { bank, client } = call;
      const product = productOf(call);
      // Compared without conversion, so the field has to arrive as a number, such as 17.
      const branch = branches.find(({ ID }) => ID === call.fields['BRANCHPART']);
      const design = product.designs.find(({ id }) => String(id) === call.text('CARDDESIGN'));
      const chosen = currentAccounts(call).find(({ number }) => number === call.text('ACCOUNTNO'));
      // An empty number asks for a new account. One that matches none of the client's accounts is
      // refused, or it would silently open a new account too.
      if (call.text('ACCOUNTNO') && !chosen) throw new Refusal('Transfer.Account');
      if (call.text('ACCOUNTCURRENCY') !== '810') throw new Refusal(-20432, 'Нужен рублёвый счёт');
      if (product.designs.length && !design) throw new Refusal(-20433, 'Выберите дизайн карты');
      if (product.form === 'plastic' && !branch) throw new Refusal(-20434, 'Выберите отделение');

      const fee = design?.fee ?? 0;
      const withNotices = call.text('NOTIFICATION') === '1';
      // Both fees are added up so that one balance check covers them: money enough for each alone
      // may not be enough for the two together.
      const due = fee + (withNotices ? noticesFee(bank, chosen) : 0);
      // A new account is empty.
      const payer = chosen ?? currentAccounts(call).find(({ primary }) => primary);
      // With nothing due, a client without any account can still order. Otherwise there must be a
      // payer with at least the whole sum available.
      if (due && (!payer || bank.books.available(payer) < due)) {
        throw new Refusal(-20435, 'На счёте не хватает денег на комиссию');
      }
      // Stands after the checks so that a refused order doesn't use up the signature, and before
      // the changes so that a failure here leaves the books as they were.
      if (withNotices) bank.signings.spend(client, { type: 'SMSPACK' }, call.text('GUID'));

      // The payer was settled above, before this account exists, so the new empty account is never
      // asked for the fee.
      const account = chosen ?? openAccount(bank, client, 'Счёт карты');
      const ordered = {
        title: product.name,
        type: 'debit',
        form: product.form,
        picture: design?.picture ?? product.picture,
      } as const;
      const card = issueCard(call, account, ordered, branch);
      // A fee implies a payer by now, since the check above refuses otherwise; the second
      // condition satisfies the type checker.
      if (fee && payer) {
        bank.books.pay({
          from: payer,
          amount: fee,
          at: bank.now(),
          title: `Дизайн карты «${design?.name}»`,
          kind: 'fee',
          category: 'Комиссии',
        });
      }
      if (withNotices) switchNoticesOn(bank, account, [card], payer);
      return {
        TEXTCOMMENT: branch
          ? `Карта будет ждать вас через 2 рабочих дня в отделении: ${branch.NAME}. Возьмите с собой паспорт.`
          : 'Платите ею в интернете уже сейчас. Реквизиты на странице карты.',
      };
    },
  },

  controls: {
    /** As `{ login: 'demo', isResident: false }`. */
    residence: (bank, { login, isResident }) => {
      // Only non-residents are kept, so a login never mentioned counts as a resident. Setting the
      // same value twice changes nothing.
      if (isResident) bank.state(nonResidents).delete(String(login));
      else bank.state(nonResidents).add(String(login));
    },
  },
};

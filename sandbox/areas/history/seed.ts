/*
 * Adds operations to the demo client's current account so that different branches of the statement
 * have something to show: cash withdrawals, a transfer to a card, a vendor payment, a purchase by
 * QR and a payment order. All of them go through spend, which fixes the account, the sum and the
 * moment and hands the rest to pay. If the books lack that account, nothing is added.
 */
import type { Particulars } from '../../books/books.ts';
import { addDays } from '../../books/dates.ts';
import { accountNumber, bank, cardNumber } from '../../books/numbers.ts';
import type { Seed } from '../../books/open-books.ts';
import { accounts, cards } from '../../books/seed/products.ts';

/**
 * Shared by the payment order's party and its document fields, so that the requisites and the
 * FIELD_ values name the same recipient.
 */
const school = {
  name: 'ООО «Школа иностранных языков»',
  account: accountNumber('40702', '810', '00170003415'),
  inn: '7712345671',
  bank: bank.name,
  bic: bank.bic,
};
const lessons = 'Оплата занятий по договору № 48/26. НДС не облагается';

/** What the demo client's habits lack of the kinds of operations that a statement tells apart. */
export const seedHistory: Seed = ({ books, today, at, pay }) => {
  const from = books.account(accounts.current.number);
  // Operations refer to their card by hash, not by number; linesOf compares that hash when a
  // single card is asked about.
  const card = books.cards.find(({ pan }) => pan === cards[0].pan)?.hash;
  if (!from) return;
  // Takes whole roubles and stores kopecks, so 1500 becomes 150 000. The particulars are spread
  // first and can't replace the account, amount or moment.
  const spend = (daysAgo: number, hours: number, roubles: number, particulars: Particulars) =>
    at(addDays(today, -daysAgo), hours, (moment) =>
      pay({ ...particulars, from, amount: roubles * 100, at: moment }),
    );

  // The sums go round in threes: 5000 roubles 4 days ago, 3000 at 39, 7000 at 83, then 5000 again
  // at 131.
  for (const [index, daysAgo] of [4, 39, 83, 131, 204, 277].entries()) {
    spend(daysAgo, 18.3, [5000, 3000, 7000][index % 3], {
      title: 'Снятие наличных',
      kind: 'cash',
      category: 'Наличные',
      card,
      party: { name: bank.name },
      message: 'Москва, ул. Сущёвская, д. 27',
    });
  }
  // The fee bypasses the conversion in spend and is written in kopecks already: 3000 is 30
  // roubles.
  spend(6, 20.4, 1500, {
    title: 'Перевод на карту *5206',
    way: 'card',
    fee: 3000,
    card,
    party: {
      name: 'Дмитрий Олегович В.',
      card: cardNumber('220070', '5206'),
      bank: 'Северный банк',
    },
  });
  spend(75, 11.2, 450, {
    title: 'Интернет на даче',
    kind: 'payment',
    category: 'Связь',
    way: 'vendor',
    card,
    vendor: {
      id: 'Direct||pautinka',
      paymentId: '1700000450001',
      attributes: { CONTRACT: '40227315' },
    },
  });
  // Has no card, so it shows in the account's statement but not in a card's. Its way outranks its
  // kind in classOf, which makes it SBP_PAYMENT; the search therefore finds it under both the
  // PAYMENT and the PURCHASE flag.
  spend(3, 13.6, 640, {
    title: 'Пекарня «Колос»',
    kind: 'purchase',
    category: 'Рестораны',
    way: 'qr',
    party: { name: 'ООО «Колос»', bank: 'Банк «Берег»' },
    message: 'Заказ № 214',
    externalId: 'A6360103617420000004B10011',
  });
  spend(12, 10.7, 4800, {
    title: 'Школа иностранных языков',
    kind: 'payment',
    category: 'Образование',
    way: 'details',
    party: school,
    message: lessons,
    document: {
      IS_BUDGET_PAYMENT: false,
      FIELD_13: school.bank,
      FIELD_14: school.bic,
      FIELD_15: bank.correspondentAccount,
      FIELD_16: school.name,
      FIELD_17: school.account,
      FIELD_24: lessons,
      FIELD_61: school.inn,
      FIELD_103: '770701001',
    },
  });
};

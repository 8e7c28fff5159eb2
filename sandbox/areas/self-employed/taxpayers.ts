import type { Bank } from '../../bank.ts';
import { addDays, addMonths, momentText } from '../../books/dates.ts';
import type { Seed } from '../../books/open-books.ts';
import type { Client, Kopecks, Operation } from '../../books/records.ts';
import { accounts } from '../../books/seed/products.ts';

export interface Receipt {
  receiptId: string;
  /** The sale, to the millisecond in UTC: lists are sorted by this text. */
  operationTime: string;
  cancelationTime?: string;
  incomeType: string;
  customer?: string;
  statementId?: string;
  services: { name: string; amount: number; quantity: number }[];
  total: Kopecks;
}

/** Somebody whom the tax service knows as self-employed. */
export interface Taxpayer {
  inn: string;
  /** The client whose registration the bank keeps; none for a taxpayer who has not bound the bank. */
  customerId?: string;
  phone: string;
  /** OKTMO. */
  region: string;
  activities: string[];
  since: Date;
  /** How often the bank still has to ask before the taxpayer has confirmed it as a partner. */
  unconfirmed: number;
  receipts: Receipt[];
  /** Months, as YYYYMM, whose tax was paid before the bank came in. */
  settled: string[];
  /** Transactions of the bank that pay a charge, a debt or a penalty, by its identifier. */
  payments: Map<string, string>;
}

const LESSON = 'Занятие английским';

interface Pupil {
  name: string;
  phone: string;
  price: Kopecks;
  /** The last lesson was so many days ago, the one before a week or two earlier. */
  ago: number;
  every: number;
  hours: number;
}

const pupils: Pupil[] = [
  {
    name: 'Ольга Викторовна Н.',
    phone: '9165550182',
    price: 240_000,
    ago: 2,
    every: 7,
    hours: 18.4,
  },
  { name: 'Илья Романович К.', phone: '9035550647', price: 180_050, ago: 5, every: 7, hours: 12.2 },
  {
    name: 'Софья Павловна Д.',
    phone: '9265550391',
    price: 360_000,
    ago: 9,
    every: 14,
    hours: 16.7,
  },
];

/** The demo client teaches English, and is paid by phone number. */
export const seedLessons: Seed = ({ books, today, at }) => {
  const to = books.account(accounts.current.number);
  if (!to) return;
  for (const { name, phone, price, ago, every, hours } of pupils) {
    for (let days = ago; days < 365; days += every) {
      at(addDays(today, -days), hours, (moment) =>
        books.receive({
          to,
          amount: price,
          at: moment,
          title: name,
          way: 'phone',
          party: { name, phone, bank: 'Северный банк' },
          message: LESSON,
        }),
      );
    }
  }
};

let lastReceipt = 0;
/** As the tax service writes them. */
export const newReceiptId = () => `200${(++lastReceipt * 7919 + 31_415_926).toString(36)}`;

/** The key under which the application finds the operation of a receipt. */
const keyOf = ({ amount, at }: Operation) =>
  `${amount / 100}_${Date.parse(`${momentText(at)}+03:00`)}`;

const receiptOf = (
  at: Date,
  name: string,
  total: Kopecks,
  more: Partial<Receipt> = {},
): Receipt => ({
  receiptId: newReceiptId(),
  operationTime: at.toISOString(),
  incomeType: 'FROM_INDIVIDUAL',
  services: [{ name, amount: total / 100, quantity: 1 }],
  total,
  ...more,
});

/** A year of lessons, the newest of which still wait for their receipts; one cancelled, some for a company. */
function receiptsOf(bank: Bank, { login }: Client): Receipt[] {
  const now = bank.now();
  const waiting = addDays(now, -8);
  const lessons = bank.books
    .operationsOf(login)
    .filter(({ message, at }) => message === LESSON && at < waiting)
    .map((line) => receiptOf(line.at, LESSON, line.amount, { statementId: keyOf(line) }));
  const courses = [1, 3, 5, 8, 10].map((months) =>
    receiptOf(addDays(addMonths(now, -months), -2), 'Курс делового английского', 1_400_000, {
      incomeType: 'FROM_LEGAL_ENTITY',
      customer: 'ООО «Школа иностранных языков»',
    }),
  );
  const mistake = addDays(now, -12);
  const cancelled = receiptOf(mistake, 'Перевод текста', 250_000, {
    cancelationTime: new Date(mistake.getTime() + 600_000).toISOString(),
  });
  return [...lessons, ...courses, cancelled];
}

export const monthOf = (date: Date) =>
  `${date.getFullYear()}${String(date.getMonth() + 1).padStart(2, '0')}`;

/** How many months ago the demo client has left a tax unpaid. */
const FORGOTTEN = 4;

/** `demo` is registered through the bank; `second` is registered, and has not bound the bank yet. */
export function taxpayers(bank: Bank): Taxpayer[] {
  const [demo, second] = ['demo', 'second'].map((login) => {
    const client = bank.books.clients.find((one) => one.login === login);
    if (!client) throw new Error(`The client ${login} is not in the books`);
    return client;
  });
  const now = bank.now();
  const known = ({ inn, phone }: Client, region: string, activities: string[]): Taxpayer => ({
    inn,
    phone,
    region,
    activities,
    since: addMonths(now, -12),
    unconfirmed: 0,
    receipts: [],
    settled: [],
    payments: new Map(),
  });
  const months = Array.from({ length: 14 }, (_, ago) => ago);
  return [
    {
      ...known(demo, '45000000', ['25', '31']),
      customerId: demo.customerId,
      receipts: receiptsOf(bank, demo),
      settled: months
        .filter((ago) => ago > 1 && ago !== FORGOTTEN)
        .map((ago) => monthOf(addMonths(now, -ago))),
    },
    known(second, '40000000', ['8']),
  ];
}

/*
 * How the demo clients live: from these lines the bank makes up two years of their accounts.
 * Sums are in roubles. `price` is what a purchase costs, from the smallest to the largest.
 */

import type { Party, VendorPayment } from '../records.ts';

/**
 * A purchase that recurs by frequency, where a `Duty` has its day of the month. `weekly` may be a
 * fraction: 0.23 a week is about 12 a year, which makes the music subscription roughly monthly.
 * Prices are positive whole roubles, while an `Operation` holds signed kopecks, so a metro ride of
 * 62 corresponds to an amount of -6_200.
 */
export interface Habit {
  title: string;
  category: string;
  /**
   * Equal ends make a fixed price, as [299, 299] for the subscription. The smaller number comes
   * first.
   */
  price: readonly [number, number];
  /** Times a week, on the average. */
  weekly: number;
  /** Between which hours. */
  hours: readonly [number, number];
  /** Only on working days, or only at weekends. */
  on?: 'workdays' | 'weekends';
  /** Which card pays; the debit card by default. */
  card?: 'online' | 'credit';
}

/**
 * Money that moves once a month, in or out. The lower number of `sum` comes first, which for
 * payments puts the largest one in front: [-8_900, -6_100] is a bill between 6,100 and 8,900
 * roubles. Equal ends again mean a fixed sum.
 */
export interface Duty {
  /**
   * Day of the month. The days in use run from 3 to 25, so each of them exists in February too; 29
   * to 31 would be missing from some months.
   */
  day: number;
  title: string;
  category: string;
  /** Negative is paid, positive is received. */
  sum: readonly [number, number];
  /**
   * Each value is also an `OperationKind`. The kind doesn't settle the direction, the sign of
   * `sum` does: the transfer from Иван П. is positive, the other transfers are negative.
   */
  kind: 'salary' | 'payment' | 'transfer';
  /** With a phone, the transfer went by that number. */
  party?: Party;
  /** Makes a payment one to a vendor of the catalogue, which can be repeated. */
  vendor?: Omit<VendorPayment, 'paymentId'>;
}

/** Something that happened once; `ago` counts months and days back from today. */
export interface Event {
  /**
   * Days may be negative, which brings the date nearer to today: [13, -3] is three days short of
   * thirteen months ago. Being relative, events keep their distance from today whenever the books
   * are made up. The history covers two years, so months should stay below 24.
   */
  ago: readonly [months: number, days: number];
  title: string;
  category: string;
  /**
   * One exact number instead of a range, signed as in `Duty`: -396_500 is spent, 52_000 is
   * received.
   */
  sum: number;
  /**
   * A short key such as 'dollars', in the manner of `Life.account`, and not an account's number.
   * Only the two events of -49 set it.
   */
  account?: string;
}

/**
 * Everything that moves one client's money. The parts have to balance: `second` receives 103,000 a
 * month and owes 65,180 to 75,380 in duties, which leaves 27,620 to 37,820. His habits at middling
 * prices come to about 37,000 a month, so `reserve` is what holds them back in a tight month.
 * Check this sum again after changing a price, a frequency or a duty.
 */
export interface Life {
  account: string;
  /** What the client brought along from another bank. */
  brought: number;
  /** Below this, the client buys nothing that can wait. */
  reserve: number;
  habits: readonly Habit[];
  /**
   * Not sorted by day, and a day may occur twice: `second` has two duties on the 13th.
   */
  duties: readonly Duty[];
  /**
   * This and the two fields below are absent for `second`, so readers must allow for undefined.
   */
  events?: readonly Event[];
  /** Put aside every month; `keep` stays on the account, the rest goes to the deposit. */
  savings?: { day: number; sum: number; to: string; keep: number; deposit: string };
  /** Dollars bought, and what a dollar cost. */
  exchange?: readonly { ago: readonly [number, number]; dollars: number; rate: number }[];
}

/**
 * Eight rides a week on working days only make 1.6 a day. The declared return type matters:
 * without it `price` would widen to number[] and `on` to string, and the result would no longer
 * fit `Habit`. `second` writes out a metro habit of his own, with another price and other hours.
 */
const metro = (weekly: number): Habit => ({
  title: 'Московский метрополитен',
  category: 'Транспорт',
  price: [62, 62],
  weekly,
  hours: [8, 19],
  on: 'workdays',
});

/**
 * Keyed by the logins of clients.ts; `novice` has no entry, so looking her up gives undefined.
 * Some figures depend on each other. In `demo`, the repair of 396,500 exceeds the 210,000 brought
 * along, so the eleven months or so before it must leave at least 186,500 over, about 17,000 a
 * month, besides what the dollars cost. Those purchases add up to 1,340.50 dollars, and 1,250 of
 * them come before the first school payment, so both payments of 49 are covered.
 */
export const lives: Record<string, Life> = {
  demo: {
    account: 'current',
    brought: 210_000,
    reserve: 45_000,
    habits: [
      metro(8),
      {
        title: 'Продукты у дома',
        category: 'Супермаркеты',
        price: [240, 2_350],
        weekly: 3,
        hours: [18, 21],
      },
      {
        title: 'Рынок на Сущёвском',
        category: 'Супермаркеты',
        price: [900, 3_800],
        weekly: 0.8,
        hours: [10, 13],
        on: 'weekends',
      },
      {
        title: 'Кофейня «Полдень»',
        category: 'Рестораны',
        price: [190, 460],
        weekly: 2.6,
        hours: [8, 10],
        on: 'workdays',
      },
      {
        title: 'Столовая № 6',
        category: 'Рестораны',
        price: [340, 620],
        weekly: 2.2,
        hours: [12, 14],
        on: 'workdays',
      },
      {
        title: 'Пельменная «Две ложки»',
        category: 'Рестораны',
        price: [1_100, 3_400],
        weekly: 0.5,
        hours: [18, 21],
      },
      {
        title: 'Аптека «Ромашка»',
        category: 'Здоровье',
        price: [180, 2_100],
        weekly: 0.5,
        hours: [10, 20],
      },
      {
        title: 'Такси «Попутный»',
        category: 'Транспорт',
        price: [280, 940],
        weekly: 0.8,
        hours: [20, 23],
      },
      {
        title: 'Книжный на Лесной',
        category: 'Книги',
        price: [450, 1_900],
        weekly: 0.25,
        hours: [12, 19],
        on: 'weekends',
      },
      {
        title: 'Кинотеатр «Заря»',
        category: 'Развлечения',
        price: [700, 1_500],
        weekly: 0.25,
        hours: [18, 21],
        on: 'weekends',
      },
      {
        title: 'Парикмахерская «Чёлка»',
        category: 'Красота',
        price: [1_800, 3_600],
        weekly: 0.2,
        hours: [11, 18],
      },
      {
        title: 'Ярмарка.Онлайн',
        category: 'Маркетплейсы',
        price: [390, 4_700],
        weekly: 1,
        hours: [9, 23],
        card: 'online',
      },
      {
        title: 'Музыка по подписке',
        category: 'Подписки',
        price: [299, 299],
        weekly: 0.23,
        hours: [6, 7],
        card: 'online',
      },
      {
        title: 'Дом и ремонт',
        category: 'Дом',
        price: [900, 7_800],
        weekly: 0.4,
        hours: [11, 19],
        card: 'credit',
      },
      {
        title: 'Авиабилеты «Крыло»',
        category: 'Путешествия',
        price: [6_400, 14_800],
        weekly: 0.05,
        hours: [19, 23],
        card: 'credit',
      },
      {
        title: 'Одежда «Льняная улица»',
        category: 'Одежда',
        price: [1_900, 8_200],
        weekly: 0.25,
        hours: [13, 20],
        card: 'credit',
      },
    ],
    duties: [
      { day: 5, title: 'Зарплата', category: 'Зачисления', sum: [96_500, 96_500], kind: 'salary' },
      { day: 20, title: 'Аванс', category: 'Зачисления', sum: [68_000, 68_000], kind: 'salary' },
      {
        day: 10,
        title: 'Квартплата',
        category: 'Дом и ЖКУ',
        sum: [-8_900, -6_100],
        kind: 'payment',
        vendor: { id: 'Direct||uyut', attributes: { ACCOUNT_NO: '2300841157' } },
      },
      {
        day: 11,
        title: 'Электроэнергия',
        category: 'Дом и ЖКУ',
        sum: [-1_650, -870],
        kind: 'payment',
        vendor: { id: 'Direct||svetoch', attributes: { ACCOUNT_NO: '5104428817' } },
      },
      {
        day: 3,
        title: 'Домашний интернет',
        category: 'Связь',
        sum: [-690, -690],
        kind: 'payment',
        vendor: { id: 'Direct||pautinka', attributes: { CONTRACT: '40118826' } },
      },
      {
        day: 7,
        title: 'Мобильная связь',
        category: 'Связь',
        sum: [-550, -550],
        kind: 'payment',
        vendor: { id: 'Direct||raduga', attributes: { MPHONE: '9135551234' } },
      },
      {
        day: 6,
        title: 'Перевод маме',
        category: 'Переводы',
        sum: [-7_000, -7_000],
        kind: 'transfer',
        party: {
          name: 'Елена Викторовна С.',
          phone: '9135557081',
          bank: 'Северный банк',
          bankId: '100000000004',
        },
      },
      {
        day: 8,
        title: 'Перевод Андрею С.',
        category: 'Переводы',
        sum: [-14_000, -9_000],
        kind: 'transfer',
        party: {
          name: 'Андрей Николаевич С.',
          phone: '9165552940',
          bank: 'Банк «Берег»',
          bankId: '100000000008',
        },
      },
      {
        day: 9,
        title: 'Секция плавания «Дельфин»',
        category: 'Дети',
        sum: [-6_200, -6_200],
        kind: 'payment',
        vendor: {
          id: 'Direct||delfin',
          attributes: { CONTRACT: '20260417', PUPIL: 'Соколова Алиса' },
        },
      },
      {
        day: 24,
        title: 'Перевод от Ивана П.',
        category: 'Переводы',
        sum: [1_200, 3_800],
        kind: 'transfer',
        party: {
          name: 'Иван Алексеевич П.',
          phone: '9215553307',
          bank: 'Северный банк',
          bankId: '100000000004',
        },
      },
      {
        day: 17,
        title: 'Перевод Ольге К.',
        category: 'Переводы',
        sum: [-2_600, -900],
        kind: 'transfer',
        party: {
          name: 'Ольга Дмитриевна К.',
          phone: '9265550316',
          bank: 'Банк «Берег»',
          bankId: '100000000008',
        },
      },
    ],
    events: [
      {
        ago: [13, -3],
        title: 'Ремонтная компания «Отвес»',
        category: 'Дом',
        sum: -396_500,
      },
      {
        ago: [7, 4],
        title: 'Онлайн-школа Lingua Nova',
        category: 'Образование',
        sum: -49,
        account: 'dollars',
      },
      {
        ago: [1, 9],
        title: 'Онлайн-школа Lingua Nova',
        category: 'Образование',
        sum: -49,
        account: 'dollars',
      },
      { ago: [4, 2], title: 'Возврат налога', category: 'Зачисления', sum: 52_000 },
    ],
    savings: { day: 21, sum: 12_000, to: 'holiday', keep: 185_000, deposit: '7730418' },
    exchange: [
      { ago: [21, 6], dollars: 400, rate: 91.35 },
      { ago: [15, 12], dollars: 350, rate: 88.9 },
      { ago: [8, 3], dollars: 500, rate: 93.2 },
      { ago: [2, 15], dollars: 90.5, rate: 90.75 },
    ],
  },
  second: {
    account: 'second',
    brought: 38_000,
    reserve: 4_000,
    habits: [
      {
        title: 'Метро Санкт-Петербурга',
        category: 'Транспорт',
        price: [68, 68],
        weekly: 6,
        hours: [7, 19],
        on: 'workdays',
      },
      {
        title: 'Гастроном на Заставской',
        category: 'Супермаркеты',
        price: [310, 2_900],
        weekly: 3,
        hours: [17, 21],
      },
      { title: 'Пышечная', category: 'Рестораны', price: [160, 420], weekly: 1.4, hours: [9, 15] },
      {
        title: 'Автозаправка «Трасса»',
        category: 'Автомобиль',
        price: [1_500, 3_200],
        weekly: 0.9,
        hours: [8, 20],
      },
      {
        title: 'Рыболов',
        category: 'Хобби',
        price: [400, 5_200],
        weekly: 0.3,
        hours: [11, 18],
        on: 'weekends',
      },
    ],
    duties: [
      { day: 10, title: 'Зарплата', category: 'Зачисления', sum: [61_800, 61_800], kind: 'salary' },
      { day: 25, title: 'Аванс', category: 'Зачисления', sum: [41_200, 41_200], kind: 'salary' },
      {
        day: 12,
        title: 'Квартплата',
        category: 'Дом и ЖКУ',
        sum: [-7_400, -5_200],
        kind: 'payment',
      },
      {
        day: 13,
        title: 'Перевод Анне И.',
        category: 'Переводы',
        sum: [-34_000, -26_000],
        kind: 'transfer',
        party: {
          name: 'Анна Романовна И.',
          phone: '9215550962',
          bank: 'Северный банк',
          bankId: '100000000004',
        },
      },
      {
        day: 11,
        title: 'Аренда квартиры',
        category: 'Дом и ЖКУ',
        sum: [-27_000, -27_000],
        kind: 'payment',
      },
      {
        day: 13,
        title: 'Аренда гаража',
        category: 'Автомобиль',
        sum: [-6_500, -6_500],
        kind: 'payment',
      },
      {
        day: 8,
        title: 'Мобильная связь',
        category: 'Связь',
        sum: [-480, -480],
        kind: 'payment',
        vendor: { id: 'Direct||kometa', attributes: { MPHONE: '9215554418' } },
      },
    ],
  },
};

/*
 * Holds the bank's catalogue of loans and turns its entries into the records that the list and
 * each application show. A request names a programme by its id, `programOf` finds it or refuses,
 * and `programRow` renders it with the rates from `ratesOf` and the heading from `directions`. The
 * catalogue is constant data, with sums in whole roubles and rates in per cent a year. The checks
 * and prices in `terms.ts` read the same entries, so changing a limit, an option or a rate here
 * moves both what is shown and what is accepted.
 */
import type { CreditProgramRecord } from '@bank/loans/model/credit-program-model';
import type { Loan } from '../../books/records.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';

/** What lowers the rate of a loan when the client takes it. */
export interface RateOption {
  /**
   * Doubles as the name of an application field: `wishOf` keeps the options whose id has a truthy
   * value among the fields.
   */
  id: string;
  title: string;
  /** In per cent a year. */
  off: number;
  /** What the bank takes for it, as a share of the loan. */
  price: number;
  hint: string;
}

/**
 * On a loan of 300,000 roubles `priceOf` makes this 300,000 × 0.024 = 7,200 roubles, and the rate
 * of programme 1101 falls from 22.4 to 19.4.
 */
export const safeguard: RateOption = {
  id: 'SAFEGUARD',
  title: 'Финансовая защита',
  off: 3,
  price: 0.024,
  hint: 'Страховка вернёт долг банку, если заёмщик потеряет работу или здоровье',
};

export const lawyer: RateOption = {
  id: 'LAWYER',
  title: 'Юрист на связи',
  off: 1.5,
  price: 0.009,
  hint: 'Консультации юриста по телефону весь срок кредита',
};

/** A loan that the bank offers. Sums are in roubles. */
export interface Program {
  /**
   * Must be unique, because `programOf` takes the first match. A running loan names its programme
   * as its direction followed by `01` (see `programOf` in `loans.ts`), so ids of that form have to
   * stay in step with it.
   */
  id: string;
  direction: Loan['direction'];
  title: string;
  descr: string;
  /** A colour and a symbol of the drawn pictures. */
  picture: string;
  /**
   * Both ends are allowed. They bound the loan itself and not the price of what is bought: a car
   * for 1,800,000 with 600,000 paid down is checked as 1,200,000.
   */
  sum: readonly [min: number, max: number];
  /**
   * Both ends are allowed. For direction 13 `wishOf` takes the lower one whatever term was asked
   * for, so the two are equal there.
   */
  months: readonly [min: number, max: number];
  /** Without any option. */
  rate: number;
  /**
   * When empty, the lowest rate is simply `rate`, and the row carries neither a hint nor a list of
   * options.
   */
  options: readonly RateOption[];
  /** The client chooses between whole sets of options. */
  isAdjustable?: boolean;
  /** The least share that the client pays, and the one for those whose salary comes to the bank. */
  ownShare?: readonly [usual: number, salaried: number];
  /**
   * The values that a calculator opens with. A programme for a purchase gives a cost and a deposit
   * in place of a sum, and whatever is absent goes out as null.
   */
  start: { sum?: number; months?: number; cost?: number; deposit?: number };
  badge?: string;
  isImportant?: boolean;
  facts: readonly { NAME: string; VALUE: string; HINT?: string; LINK?: string }[];
}

const withoutVisit = { NAME: 'Оформление', VALUE: 'В приложении, без визита в отделение' };

export const programs: readonly Program[] = [
  {
    id: '1101',
    direction: '11',
    title: 'Кредит наличными',
    descr: 'Деньги на любые цели без залога и поручителей',
    picture: 'blue-payments',
    sum: [50_000, 3_000_000],
    months: [12, 60],
    rate: 22.4,
    options: [safeguard, lawyer],
    start: { sum: 300_000, months: 36 },
    badge: 'Решение за 5 минут',
    isImportant: true,
    facts: [withoutVisit, { NAME: 'Досрочное погашение', VALUE: 'В любой день, без комиссии' }],
  },
  {
    id: '1102',
    direction: '11',
    title: 'Кредит «Своя ставка»',
    descr: 'Выберите услуги, которые снизят ставку',
    picture: 'violet-tune',
    sum: [100_000, 2_000_000],
    months: [6, 60],
    rate: 23.9,
    options: [safeguard, lawyer],
    isAdjustable: true,
    start: { sum: 500_000, months: 24 },
    facts: [withoutVisit],
  },
  {
    id: '1103',
    direction: '11',
    title: 'Рефинансирование',
    descr: 'Один платёж вместо нескольких',
    picture: 'green-sync',
    sum: [100_000, 3_000_000],
    months: [12, 84],
    rate: 19.8,
    options: [],
    ownShare: [0.1, 0.1],
    start: { sum: 600_000, months: 48, deposit: 100_000 },
    facts: [{ NAME: 'Кредиты', VALUE: 'До пяти, из любых банков' }],
  },
  {
    id: '1201',
    direction: '12',
    title: 'Новый автомобиль',
    descr: 'Первый взнос от 20\u00a0%',
    picture: 'orange-directions_car',
    sum: [200_000, 5_000_000],
    months: [12, 84],
    rate: 18.5,
    options: [safeguard],
    ownShare: [0.2, 0.1],
    start: { cost: 1_800_000, months: 60, deposit: 600_000 },
    isImportant: true,
    facts: [{ NAME: 'Залог', VALUE: 'Покупаемый автомобиль' }],
  },
  {
    id: '1301',
    direction: '13',
    title: '120 дней без процентов',
    descr: 'Кредитная карта с бесплатным обслуживанием',
    picture: 'blue-credit_card',
    sum: [30_000, 500_000],
    months: [36, 36],
    rate: 29.9,
    options: [],
    start: { sum: 100_000, months: 36 },
    isImportant: true,
    facts: [{ NAME: 'Обслуживание', VALUE: 'Бесплатно' }],
  },
  {
    id: '1401',
    direction: '14',
    title: 'Готовое жильё',
    descr: 'Квартира или дом на вторичном рынке',
    picture: 'green-home',
    sum: [500_000, 15_000_000],
    months: [36, 360],
    rate: 17.2,
    options: [safeguard],
    ownShare: [0.2, 0.2],
    start: { cost: 6_500_000, months: 240, deposit: 2_000_000 },
    isImportant: true,
    facts: [
      { NAME: 'Залог', VALUE: 'Покупаемое жильё', HINT: 'До полной выплаты продать его нельзя' },
    ],
  },
];

/**
 * Keyed by every direction of a loan, so a direction added to `Loan` does not compile until it has
 * a heading and a priority here.
 */
const directions: Record<Loan['direction'], readonly [title: string, priority: string]> = {
  '11': ['Потребительские кредиты', '10'],
  '12': ['Деньги на авто', '20'],
  '13': ['Кредитные карты', '30'],
  '14': ['Ипотека', '40'],
};

/**
 * An id that matches no entry ends in a refusal, so callers never have to handle an undefined
 * programme.
 */
export function programOf(call: Call): Program {
  const program = programs.find(({ id }) => id === call.text('CREDITPROGRAM'));
  if (!program) throw new Refusal(-20611, 'Кредитная программа не найдена');
  return program;
}

/** The lowest rate, with all options, and the full cost that the law has the bank name. */
export function ratesOf({ rate, options }: Program) {
  // All options count together: programme 1101 comes to 22.4 − (3 + 1.5) = 17.9, while 1103 has
  // none and stays at 19.8.
  const least = round(rate - options.reduce((sum, { off }) => sum + off, 0));
  // The range runs from the lowest rate plus 0.4 to the rate without options plus 5.1, which for
  // 1101 is 18.3 to 27.5.
  return { least, fullCost: [round(least + 0.4), round(rate + 5.1)] as const };
}

/**
 * Keeps two decimals and drops the noise of binary fractions, so 17.8999999 becomes 17.9. `rateOf`
 * rounds with it too, which keeps the rate of an application with all options equal to `least`.
 */
export const round = (rate: number) => Math.round(rate * 100) / 100;

/** A programme as the list, and each application, shows it. */
export function programRow(program: Program, { incoming }: Call): CreditProgramRecord {
  const [directionTitle, priority] = directions[program.direction];
  const { least, fullCost } = ratesOf(program);
  // The parameter is named after the key it fills. The amount stays in whole roubles, unlike the
  // kopecks that the books keep for running loans.
  const rub = (VALUE: number) => ({ VALUE: { VALUE, CURRENCY: 810 } });
  const picture = (shape: string) => `resources/CreditPrograms/${program.picture}-${shape}.svg`;
  const { sum, months, rate, options, start } = program;
  // Where a condition before `&&` fails, false or 0 is spread, which adds no key. A programme
  // without options thus lacks `CALC_RATE_INFO` altogether, and an adjustable one lacks it too but
  // keeps the hint beside its lowest rate.
  return {
    DIRECTIONID: program.direction,
    DIRECTIONTITLE: directionTitle,
    PROGRAMID: program.id,
    PROGRAMTITLE: program.title,
    DESCR: program.descr,
    ...{ LOGO: picture('page'), LOGO_S: picture('small'), LOGO_S_BIG: picture('big') },
    ...{ URL_DEFAULT: picture('page'), URL_DEFAULT_S: picture('small') },
    URL_DEFAULT_BIG: picture('big'),
    ...{ MIN_SUM: rub(sum[0]), MAX_SUM: rub(sum[1]) },
    ...{ MIN_TERM: { VALUE: months[0] }, MAX_TERM: { VALUE: months[1] } },
    MIN_RATE: {
      VALUE: least,
      ...(options.length && { HINT: 'Со всеми услугами, снижающими ставку' }),
    },
    MAX_RATE: { VALUE: rate },
    ...{ MIN_PSK: { VALUE: fullCost[0] }, MAX_PSK: { VALUE: fullCost[1] } },
    ADDPARAMS: program.facts,
    DIRECTPARAMS: [
      {
        NAME: 'Тарифы',
        VALUE: 'Тарифы для частных клиентов',
        LINK: `${incoming.origin}/api/resources/Documents/Tariff.pdf`,
      },
    ],
    TECHPARAMS: [
      { NAME: 'PRIORITY', VALUE: priority },
      { NAME: 'IMPORTANCE', VALUE: program.isImportant ? '1' : '0' },
      { NAME: 'DBO_SALE', VALUE: program.badge ?? '' },
    ],
    CALC_PARAMS: {
      CALC_CREDITSUM: start.sum ?? null,
      CALC_ADDSUM: null,
      CALC_TERM: start.months ?? null,
      CALC_COST: start.cost ?? null,
      CALC_DEPOSIT: start.deposit ?? null,
    },
    ...(!program.isAdjustable &&
      options.length && {
        CALC_RATE_INFO: options.map(({ id, title, off, hint }) => ({
          NAME: id,
          TITLE: title,
          VALUE: off,
          PLACEHOLDER: 'к ставке',
          HINT: hint,
        })),
      }),
  };
}

/** What the bank offers to those who want to save. Sums are in whole units of the currency, terms in days. */
export interface DepositProduct {
  code: string;
  name: string;
  subtitle: string;
  about: string;
  /** Roubles unless said. */
  currency?: '840';
  days: number;
  least: number;
  most: number;
  percent: number;
  /** Percent by periods of the term; the last period runs to its end. */
  steps?: readonly { from: number; to?: number; percent: number }[];
  /** Percent on top for money that is new to the bank. */
  forNewMoney?: number;
  refill: string | false;
  withdraw: string | false;
  closeEarly: string;
  /** Closing before the end costs no interest. */
  keepsInterest?: boolean;
  /** Symbol of the icon set. */
  symbol: string;
  interest: string;
  label?: string;
}

const lowRate = 'Да, проценты пересчитаем по ставке 0,1\u00a0% годовых';

export const depositProducts: readonly DepositProduct[] = [
  {
    code: 'NAKOPI',
    symbol: 'savings',
    name: 'Пополняемый',
    subtitle: 'Откладывайте понемногу',
    about: 'Пополняйте вклад, когда удобно: ставка не изменится до конца срока.',
    days: 730,
    least: 10_000,
    most: 5_000_000,
    percent: 11.5,
    refill: 'Без ограничений, не позднее 30 дней до конца срока',
    withdraw: false,
    closeEarly: lowRate,
    interest: 'Каждый месяц прибавляем к сумме вклада',
  },
  {
    code: 'NADEZHNY',
    symbol: 'shield',
    name: 'Надёжный процент',
    subtitle: 'Больше за новые деньги',
    about: 'Ставка выше для денег, которых в последний месяц не было на счетах в нашем банке.',
    days: 365,
    least: 50_000,
    most: 10_000_000,
    percent: 13.2,
    forNewMoney: 1.8,
    refill: false,
    withdraw: false,
    closeEarly: lowRate,
    interest: 'Каждый месяц прибавляем к сумме вклада',
    label: 'Популярный',
  },
  {
    code: 'LESENKA',
    symbol: 'stairs',
    name: 'Лесенка',
    subtitle: 'Ставка растёт',
    about: 'Чем дольше лежат деньги, тем выше ставка.',
    days: 270,
    least: 30_000,
    most: 3_000_000,
    percent: 14.5,
    steps: [
      { from: 1, to: 90, percent: 12 },
      { from: 91, to: 180, percent: 13 },
      { from: 181, percent: 14.5 },
    ],
    refill: false,
    withdraw: false,
    closeEarly: 'Да, без потери процентов за прошедшие периоды',
    keepsInterest: true,
    interest: 'В конце каждого периода',
  },
  {
    code: 'SVOBODNY',
    symbol: 'lock_open',
    name: 'Свободный',
    subtitle: 'Деньги всегда под рукой',
    about: 'Пополняйте и снимайте до неснижаемого остатка.',
    days: 181,
    least: 10_000,
    most: 1_500_000,
    percent: 9.8,
    refill: 'Без ограничений',
    withdraw: 'До остатка 10\u00a0000\u00a0₽',
    closeEarly: lowRate,
    interest: 'Каждый месяц прибавляем к сумме вклада',
  },
  {
    code: 'VALUTNY',
    symbol: 'savings',
    name: 'Валютный',
    subtitle: 'Сбережения в долларах',
    about: 'Храните доллары под процент. Вклад открываем со счёта в долларах.',
    currency: '840',
    days: 365,
    least: 500,
    most: 100_000,
    percent: 2.5,
    refill: false,
    withdraw: false,
    closeEarly: lowRate,
    interest: 'В конце срока',
  },
];

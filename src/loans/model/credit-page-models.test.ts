/*
 * Checks the loan models from the bank's raw records to what a screen gets: years of a schedule,
 * grace periods, contract facts, detail rows and links. Records are written short through `sum`
 * and `detail`, and drawn markup is compared through `plain`. The clock stands at 10 March 2024 in
 * every test, and the expected years and grace period shares hold for that day only.
 */
import { CreditContractInfoModel } from './credit-contract-info-model';
import { CreditDetailItems } from './credit-detail-items';
import { CreditDetailModel } from './credit-detail-model';
import { aboutLinksOf } from './credit-links';
import { CreditDetailRecord } from './credit-records';
import { CreditScheduleGroups } from './credit-schedule-groups';
import { CreditScheduleItem, CreditScheduleRowViewModel } from './credit-schedule-models';
import { gracePeriodsOf } from './grace-periods';

/**
 * The default currency 810 is expected below as ₽, 840 as $ and 978 as €.
 */
const sum = (VALUE: number, CURRENCY = 810) => ({ VALUE, CURRENCY });
const detail = (record: CreditDetailRecord) => new CreditDetailModel({ ID: 'CR42', ...record });
/**
 * Parsing drops tags and decodes entities; then all whitespace goes, non-breaking spaces too, so
 * "62 дня" compares as "62дня". The default lets a row that wasn't found fail as an empty text
 * instead of throwing.
 */
const plain = (markup = '') =>
  new DOMParser().parseFromString(markup, 'text/html').body.textContent.replace(/\s/g, '');

// Months count from 0, so 2 is March. Without fake timers switched on, Vitest replaces only the
// date here, and real timers go on running.
beforeEach(() => vi.setSystemTime(new Date(2024, 2, 10, 12)));
afterEach(() => vi.useRealTimers());

// The dates are out of order on purpose. The second case shows that a group without years has an
// empty title and that a single year isn't written as a range.
it.each([
  [
    ['2027-01-05', '2022-12-05', '2024-06-05', '2023-01-05', '2025-01-05'],
    ['2022-2023', '2024', '2025-2027'],
  ],
  [['2025-01-05'], ['', '', '2025']],
])('splits the payments of %j at the current year', (dates, titles) => {
  const rows = CreditScheduleItem.prepareData(dates.map((DATE) => ({ DATE })));
  const { Past, Current, Future } = new CreditScheduleGroups(
    CreditScheduleRowViewModel.prepareData(rows),
  );
  expect([Past.Title, Current.Title, Future.Title]).toEqual(titles);
});

// The second period runs 40 days from 1 January, and its fixing day is 10 days in, hence 25. The
// fourth is fixed after its own end, which is held at 100, and hasn't begun, hence 0.
it('keeps what it draws of a grace period on its line', () => {
  const periods = gracePeriodsOf(
    detail({
      GP2STARTDATE: '2024-01-01',
      GP2FIXDATE: '2024-01-11',
      GP2ENDDATE: '2024-02-10',
      GP2AMOUNT: sum(5),
      GP4STARTDATE: '2024-04-01',
      GP4FIXDATE: '2024-05-05',
      GP4ENDDATE: '2024-05-01',
      GP4AMOUNT: sum(0),
    }),
  );
  // Extra properties are ignored, but the array's length must match, so periods 1 and 3, which the
  // record lacks, may not appear.
  expect(periods).toMatchObject([
    {
      title: 'Второй льготный период',
      isFirst: false,
      elapsed: 100,
      fixedAt: 25,
      hint: 'Определение задолженности: 11.01.2024',
    },
    { title: 'Четвёртый льготный период', elapsed: 0, fixedAt: 100 },
  ]);
});

// A `RATECHANGE` of 0 is a fact and is listed as "0%"; an absent one gives no line.
it.each<[CreditDetailRecord, string[]]>([
  [
    { TYPE: 'credit', TOTALSUM: sum(900.5, 840), RATE: 7.9, CREATEDATE: '2024-03-05' },
    ['cr42', '05.03.2024г.', '900.50$', '7.9%'],
  ],
  [
    { TYPE: 'card', CREDITLIMIT: sum(5000), GRACEPERIOD: 62, RATE: 30, RATECHANGE: 0 },
    ['cr42', '5000₽', '62дня', '0%', '30%'],
  ],
  [{ TYPE: 'card', CREDITLIMIT: sum(5000) }, ['cr42', '5000₽']],
])('lists the facts that %j has', (record, values) => {
  expect(
    new CreditContractInfoModel(detail(record)).Items.map(({ value }) => plain(value)),
  ).toEqual(values);
});

// In the second case the amount has no currency, so it takes 978 from `SUMMARY`.
it.each([
  ['CurPerrcent', { CURPRC: sum(12, 840) }, '12,00$'],
  ['CurPerrcent', { CURPRC: { VALUE: 12 } }, '12,00€'],
  ['NextPaymentAmount', { PAYSUM: sum(12) }, '12,00₽'],
  ['CurrentDebt', { CURDEBT: sum(12, 840) }, '12,00$'],
])('shows the row %s of %j in its own currency, else in that of the debt', (row, record, text) => {
  const { Items } = new CreditDetailItems(
    detail({ SUMMARY: sum(100, 978), ...(record as CreditDetailRecord) }),
  );
  expect(plain(Items.find(({ title }) => title === row)?.value[0])).toBe(text);
});

// An absent debt still offers repayment and restructuring, while a debt of 0 removes both.
it.each<[CreditDetailRecord, string]>([
  [{ TYPE: 'credit' }, 'Выписки и справки, График платежей, Погасить досрочно, Реструктуризация'],
  [
    { TYPE: 'credit', SUMMARY: sum(0), DOCUMENTS: [{}] },
    'Выписки и справки, График платежей, Документы',
  ],
  [{ TYPE: 'card' }, 'Пополнить, Сборник тарифов'],
])('offers for %j what can be done', (record, links) => {
  expect(
    aboutLinksOf(detail(record))
      .map(({ text }) => text)
      .join(', '),
  ).toBe(`Дополнительная информация, ${links}`);
});

/*
 * Checks the loan models by feeding them records shaped like the bank's and comparing what the
 * view models show. The clock is fixed, because the remaining term, the grace period percentage
 * and the next payment depend on today. `shown` takes a record as far as the list's view model,
 * and `joined` adds the details to it. The later tests cover the schedule, the operations and an
 * application.
 */
import { CreditCaseDto } from './credit-case-dto';
import { CreditDetailModel } from './credit-detail-model';
import { CreditModel } from './credit-model';
import { CreditOperationRecord, CreditOperationViewModel } from './credit-operation-models';
import { CreditDetailRecord, CreditRecord } from './credit-records';
import {
  CreditScheduleItem,
  CreditScheduleRowViewModel,
  markSchedule,
} from './credit-schedule-models';
import { CreditViewModel } from './credit-view-model';

const rub = (VALUE: number) => ({ VALUE, CURRENCY: 810 });
/**
 * The spread comes last, so a test can replace the default identifier.
 */
const shown = (record: CreditRecord) =>
  new CreditViewModel(new CreditModel({ ID: 'CR42', ...record }));

// Months count from zero, so this is noon on 10 March 2024, local time.
beforeEach(() => vi.setSystemTime(new Date(2024, 2, 10, 12)));
// Gives back the real clock, so that the fixed date doesn't leak into other tests.
afterEach(() => vi.useRealTimers());

// A loan whose name already contains the word for credit, in any letter case, gets no prefix,
// while a card gets its own even then. A card without a name stays untitled, but another type
// without one gets a placeholder.
it.each([
  ['CREDIT', 'Ипотека', 'Кредит Ипотека'],
  ['credit', 'АВТОКРЕДИТ', 'АВТОКРЕДИТ'],
  ['card', 'Кредит 120', 'Кредитная карта Кредит 120'],
  ['card', '', ''],
  ['other', '', 'Без названия'],
])('a %s named "%s" is titled "%s"', (TYPE, PROGRAMTITLE, Title) => {
  expect(shown({ TYPE, PROGRAMTITLE })).toMatchObject({ Title, InterestRate: '', RateChange: '' });
});

// `RestPercent` is the share of the term that has passed: from 10 January to 10 March is 60 days,
// which is 12% of 500. An expired or negative term gives 100 and a term of 0 gives nothing. Only
// the status `close` is reported as repaid; `closed` leaves the title empty.
it.each<[string, number, string, string | undefined, string | undefined]>([
  ['2024-01-10', 500, 'open', '1 год 2 месяца 13 дней', '12'],
  ['2024-03-10 12:00:00', 396, 'open', '1 год 1 месяц ', '0'],
  ['2024-03-01', 40, 'open', '30 дней', '23'],
  ['2023-01-10', 100, 'CLOSE', 'Кредит погашен', '100'],
  ['2023-01-10', 100, 'closed', '', '100'],
  ['2024-01-10', -1, 'close', 'Кредит погашен', '100'],
  ['2024-01-10', 0, 'open', undefined, undefined],
])(
  'a loan of %s for %i days, %s, has "%s" left',
  (CREATEDATE, TERMDAY, STATUS, RemainsTimeTitle, RestPercent) => {
    expect(shown({ CREATEDATE, TERMDAY, STATUS })).toMatchObject({ RemainsTimeTitle, RestPercent });
  },
);

describe('a loan with its details', () => {
  // Joins the list entry and the details as the application has them, made from one record. The
  // available 70.5 comes only from the host data. The rows are reduced to those with `show` set,
  // and tags are stripped from the first element of `value`, so the tests compare plain text by
  // key.
  function joined(record: CreditDetailRecord, phoneRows = true) {
    const credit = shown({ ...record, __HostData__: { Properties: { AvailableBalance: '70.5' } } });
    credit.setCreditInfo(new CreditDetailModel({ ID: 'CR42', ...record }), phoneRows);
    const rows = (credit.Table?.Items ?? []).filter(({ show }) => show);
    const text = (markup: string) => markup.replace(/<[^>]+>/g, '');
    return {
      credit,
      rows: Object.fromEntries(rows.map(({ title, value }) => [title, text(value[0])])),
    };
  }
  // The unused limit of 1 differs from the available 70.5, so the result tells which of the two
  // was used.
  const card = { TYPE: 'card', RATE: 29.9, CREDITLIMIT: rub(100), NOTUSECREDITLINE: rub(1) };

  it('lists what the bank has told, and names as text', () => {
    const record = {
      TYPE: 'credit',
      PROGRAMTITLE: '<b>',
      RATE: 16.4,
      SUMMARY: rub(1500.5),
      PAYDATE: '2024-03-22',
    };
    const { credit, rows } = joined(record);
    // The total and the next payment are not in the record but default to 0, so they have rows.
    // The principal has no default and therefore no row.
    expect(rows).toEqual({
      Title: '&lt;b&gt;',
      ContractNo: '№ 42',
      TotalSum: '0,00 ₽',
      NextPaymentAmount: '0,00 ₽',
      InterestRate: '16.4%',
      Summary: '1 500,50 ₽',
    });
    expect(credit).toMatchObject({
      HasEarlyPay: true,
      IsShowPayment: true,
      IsShowRemainsTime: false,
    });
    // The wide-screen set leaves out the title and the rate, and keeps `CreateDate` although the
    // record has no date.
    expect(Object.keys(joined(record, false).rows)).toEqual([
      'ContractNo',
      'CreateDate',
      'NextPaymentAmount',
      'Summary',
    ]);
  });

  it('never calls the unused limit a debt', () => {
    const { credit, rows } = joined({ ...card, PAYDATE: '2024-03-22' });
    // The record has no `SUMMARY`, so there is no total row, even though the unused limit of 1
    // serves as the balance. The rate is `0%` because no grace rate is given; 29.9 goes to the
    // hint.
    expect(rows).toEqual({
      ContractNo: '№ cr42',
      AvailableBalance: '70,50 ₽',
      NextPaymentAmount: '0,00 ₽',
      InterestRate: '0%',
    });
    expect(credit).toMatchObject({ HasEarlyPay: undefined, IsShowAbout: false });
  });

  // The boundary: a debt equal to the limit is not yet overdrawn, one kopeck more is.
  it.each([
    [100, '70,50 ₽'],
    [100.01, '1,00 ₽'],
  ])('owing %d of a limit of 100 can spend %s', (owed, available) => {
    expect(joined({ ...card, SUMMARY: rub(owed) }).rows['AvailableBalance']).toBe(available);
  });

  it('counts a grace period only when it is complete', () => {
    // The late UTC hour checks that the start stays on 1 March in any time zone. At noon on the
    // 10th, 9.5 of the 19 days up to 20 March have passed, which gives the 50 expected below.
    const dates = {
      GP2STARTDATE: '2024-03-01T23:00:00Z',
      GP2ENDDATE: '2024-03-20',
      GP2FIXDATE: '2024-03-15',
    };
    expect(new CreditDetailModel(dates).isGpAnyInfo).toBe(false);
    // An amount of 0 completes the period; the same dates without an amount did not.
    expect(new CreditDetailModel({ ...dates, GP2AMOUNT: rub(0) })).toMatchObject({
      isGp1Info: false,
      isGp2Info: true,
      isGpAnyInfo: true,
      Gp2Percent: '50',
    });
  });
});

it('a schedule knows its made payments by day and amount, and the next one', () => {
  // The defaults make 0.1 and 0.2, which add up to 0.30000000000000004 as floating-point numbers,
  // so the sums only match if they are added exactly.
  const row = (DATE: string, principal: number, interest = 0.2) =>
    new CreditScheduleItem({ DATE, DECRSUM: rub(principal), PRCSUM: rub(interest) });
  const rows = [
    row('2023-12-22', 0, 0),
    row('2024-01-22', 0.1),
    row('2024-02-22', 0.1),
    row('2024-03-22', 5),
    row('2024-04-22', 5),
  ];
  // Builds the view rows anew at each call, so it reflects the latest marking of `rows`.
  const kinds = () =>
    CreditScheduleRowViewModel.prepareData(rows)
      .map(({ Type }) => Type)
      .join(' ');
  // Without operations no past row counts as paid; the next payment is the first after 10 March.
  markSchedule(rows, []);
  expect(kinds()).toBe('plan plan plan next plan');
  // The time of day must not prevent the match with 22 January. The February row has the same
  // amount but another day, so it stays planned, while the empty December row now counts as made.
  markSchedule(rows, [
    new CreditOperationRecord({ OPDATE: '2024-01-22 14:30:00', LOANPAY: rub(0.1) }),
  ]);
  expect(kinds()).toBe('fact fact plan next plan');
  expect(new CreditScheduleRowViewModel(rows[1]).Paysum).toEqual(rub(0.3));
});

// Exact addition again gives 0.3. A negative principal means that the loan was paid out. Sums in
// different currencies can't be added, so `PaySum` is undefined there.
it.each([
  [rub(0.1), rub(0.2), rub(0.3), 'Погашение кредита', 'incoming-operation'],
  [rub(-500), rub(0), rub(-500), 'Получение кредита', 'expense-operation'],
  [rub(1), { VALUE: 1, CURRENCY: 840 }, undefined, 'Погашение кредита', 'expense-operation'],
])('an operation of %j and %j', (LOANPAY, PRCPAY, PaySum, OperationTitle, ImageType) => {
  expect(
    new CreditOperationViewModel(new CreditOperationRecord({ LOANPAY, PRCPAY })),
  ).toMatchObject({ PaySum, OperationTitle, ImageType });
});

it('an application carries its programme and its documents', () => {
  const bound = { VALUE: 3, HINT: 'от трёх' };
  // The minimum sum is split into an amount and a hint, whereas the minimum term is kept whole.
  // The numeric direction becomes a string, and the single entry of `CALC_PARAMS` is taken out of
  // its list.
  const CREDITPROGRAM = {
    DIRECTIONID: 12,
    MIN_SUM: { VALUE: rub(3), HINT: 'от трёх' },
    MIN_TERM: bound,
    CALC_PARAMS: [{ CALC_TERM: 1 }],
  };
  // The text `1` must not count as a signature; `as never` lets the test pass a value that the
  // type forbids. A lone document still becomes a list.
  expect(
    new CreditCaseDto({
      CONTRACTSIGNED: '1' as never,
      CREDITPROGRAM,
      DOCUMENTS: { DOCEXTID: 'A' },
    }),
  ).toMatchObject({
    ContractSigned: false,
    Documents: [{ docExtId: 'A' }],
    CreditProgram: {
      directionId: '12',
      minSum: rub(3),
      minSumHint: 'от трёх',
      minTerm: bound,
      logo: '',
      calcParam: { CALC_TERM: 1 },
    },
  });
});

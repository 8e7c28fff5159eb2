/*
 * Tests the filter forms for certificates, and the names of the files that come back, against a
 * fixed date. Most expectations compare the lists that a select offers, because these depend on
 * today and on the dates of the account or contract. Each test therefore sets the clock through
 * today before it builds a form.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { StatmentBalanceFilterModel } from './statment-balance-filter-model';
import { StatmentContractModel } from './statment-contract-model';
import { StatmentFileModel } from './statment-file-model';
import { StatmentIncomeFilterModel } from './statment-income-filter-model';
import { StatmentPercentFilterModel } from './statment-percent-filter-model';

const names = (control: SelectControlModel) => control.ListItems.map(({ Name }) => Name);
/**
 * The first and last names are enough where a list has no gaps.
 */
const ends = (control: SelectControlModel) => [names(control)[0], names(control).at(-1)];

function today(date: string) {
  // A time without a zone is read as local, so noon falls on the given day wherever the test runs.
  // The real clock returns when the test ends, even if it fails.
  vi.useFakeTimers({ now: new Date(`${date}T12:00:00`) });
  onTestFinished(() => void vi.useRealTimers());
}

describe('the balances of a month', () => {
  const account = (CREATEDATE?: string) =>
    new AccountModel({ ACCOUNTNO: '1', REQUSITS: CREATEDATE ? { CREATEDATE } : undefined });

  // The columns are today, the opening date, the ends of the years, the ends of the months and the
  // period. In the last row the account is younger than the preselected February, so the month
  // moves to March and the period ends today.
  it.each([
    ['2026-03-09', undefined, ['2024', '2026'], ['Январь', 'Март'], ['2026.02.01', '2026.02.28']],
    [
      '2026-01-09',
      undefined,
      ['2024', '2026'],
      ['Январь', 'Декабрь'],
      ['2025.12.01', '2025.12.31'],
    ],
    [
      '2026-03-09',
      '2021-05-17',
      ['2021', '2026'],
      ['Январь', 'Март'],
      ['2026.02.01', '2026.02.28'],
    ],
    ['2026-03-09', '2026-03-02', ['2026', '2026'], ['Март', 'Март'], ['2026.03.01', '2026.03.09']],
  ])('on %s, of an account opened %s', (now, opened, years, months, period) => {
    today(now);
    const filter = new StatmentBalanceFilterModel();
    filter.product.setValue(account(opened));
    expect([ends(filter.year), ends(filter.month)]).toEqual([years, months]);
    expect(Object.values(filter.period)).toEqual(period.map((day) => `${day} 00:00:00`));
  });

  it('offers no month before the account was opened', () => {
    today('2026-03-09');
    const filter = new StatmentBalanceFilterModel();
    filter.product.setValue(account('2024-05-17'));
    filter.year.setValue(2024);
    // January, chosen at the start, lies before the opening in May 2024, so the month becomes 4,
    // which is May.
    expect([ends(filter.month), filter.month.CurrentValue]).toEqual([['Май', 'Декабрь'], 4]);
    filter.year.setValue(2025);
    expect(ends(filter.month)).toEqual(['Январь', 'Декабрь']);
  });
});

describe("a civil servant's certificate", () => {
  it('reports on days that have come, and clears the date with the year', () => {
    today('2024-03-09');
    const filter = new StatmentIncomeFilterModel();
    expect(filter.periods.map(({ title }) => title)).toEqual(['2021', '2022', '2023']);
    // Thirteen dates: the last day of 2021 and the first days of the twelve months of 2022, all of
    // which have passed.
    expect([filter.year, names(filter.date).length, ends(filter.date)]).toEqual([
      2021,
      13,
      ['31.12.2021', '01.12.2022'],
    ]);
    filter.date.Control.setValue(filter.date.ListItems[0]);
    expect(filter.Valid).toBe(true);

    // The chips are changed directly, which the form does not notice, so updateYear has to follow.
    filter.periods.forEach((period, index) => (period.isSelected = index === 2));
    filter.updateYear();
    expect(filter.Valid).toBe(false);
    // On 9 March 2024 the first of April has not come yet, so the list stops at March.
    expect(names(filter.date)).toEqual(['31.12.2023', '01.01.2024', '01.02.2024', '01.03.2024']);
  });
});

describe('the certificate of interest', () => {
  const contract = (NO: string, CREATE_DATE = '', CLOSE_DATE = '') =>
    new StatmentContractModel({ NO, CREATE_DATE, CLOSE_DATE });

  it('offers the years of the contract, and keeps a chosen one only where the next has it', () => {
    today('2026-03-09');
    const contracts = [
      contract('12-345/ИП', '15.06.2019', '10.02.2022'),
      contract('№ 77', '01.02.2021'),
      contract('БЕЗ НОМЕРА', '01.02.2026'),
      contract('8'),
    ];
    const { contract: field, year } = new StatmentPercentFilterModel(contracts);
    // Only the first run of digits is shown, so "12-345/ИП" becomes 12. A number without digits is
    // shown whole, and a contract without a date has no date in its title.
    expect(names(field)).toEqual([
      '12 от 15.06.2019',
      '77 от 01.02.2021',
      'БЕЗ НОМЕРА от 01.02.2026',
      '8',
    ]);
    const choose = (index: number) => {
      field.Control.setValue(field.ListItems[index]);
      return [names(year).join(), year.CurrentValue];
    };
    expect(choose(0)).toEqual(['2019,2020,2021,2022', null]);
    year.setValue(2021);
    // An open contract ends at last year, 2025. The chosen 2021 is on this list as well and stays.
    expect(choose(1)).toEqual(['2021,2022,2023,2024,2025', 2021]);
    year.setValue(2025);
    // 2025 is later than the closing year 2022, so the choice is cleared.
    expect(choose(0)).toEqual(['2019,2020,2021,2022', null]);
    // The contract opened this year has no finished year yet, and the one without an opening date
    // has none to count from.
    expect([choose(2), choose(3)]).toEqual([
      ['', null],
      ['', null],
    ]);
  });
});

// The name is cut at its first ".pdf" and gets one back, so doubled endings shrink to one. The
// match is case-sensitive, so ".PDF" counts as part of the name.
it.each([
  [undefined, 'справка.pdf'],
  ['Справка', 'Справка.pdf'],
  ['a.pdf.pdf', 'a.pdf'],
  ['Справка.PDF', 'Справка.PDF.pdf'],
])('a certificate called %s is saved as %s', (FILENAME, filename) => {
  expect(StatmentFileModel.create({ FILENAME, BASE64: 'JVBERg==' })?.filename).toBe(filename);
  expect(StatmentFileModel.create({ FILENAME })).toBeNull();
});

/*
 * Checks what a client reads about a deposit already opened: its rate, the time left, the account
 * proposed for the payout and the rows of its page. Most cases start from a minimal record,
 * overridden where the case needs it, and pass it through the deposit and view models. The clock
 * is pinned because the time left depends on the current moment.
 */
import { DepositCloseAccountFormModel } from './deposit-close-account-form-model';
import { DepositInfoTableModel } from './deposit-info-table-model';
import { DepositModel } from './deposit-model';
import { DepositPayoutAccountModel } from './deposit-payout-account-model';
import { mapDepositProduct } from './deposit-product-description';
import { DepositRecord, NewMoneyTerms } from './deposit-records';
import { DepositViewModel } from './deposit-view-model';

const deposit = (record: Partial<DepositRecord>) =>
  new DepositModel({
    ACCOUNTFULL: '42305',
    ACCOUNTNO: '5',
    CONTRACTID: '1',
    DEPOSITCURRENCY: 810,
    ...record,
  });

// Months count from 0, so this is 11 January 2024, 15:00 local time.
beforeEach(() => vi.setSystemTime(new Date(2024, 0, 11, 15)));
afterEach(() => vi.useRealTimers());

// Once new-money terms exist, the deposit's own `PERCENT` of 1 is ignored. Both sums give a
// weighted rate: (100,000 × 8 + 300,000 × 5) / 400,000 = 5.75. The next case comes to 5.125 and
// must read 5.12, not 5.13; with both sums 0 the base rate stands.
it.each<[NewMoneyTerms | undefined, number | undefined, string]>([
  [undefined, 6.5, '6.5%'],
  [undefined, undefined, ''],
  [{ BASEPERSENT: 0, NEWMONEYPERSENT: 7 }, 1, '7%'],
  [{ BASEPERSENT: 5 }, 1, '5%'],
  [{ NEWMONEY: 100_000, OLDMONEY: 300_000, BASEPERSENT: 5, NEWMONEYPERSENT: 8 }, 1, '5.75%'],
  [{ NEWMONEY: 50_000, OLDMONEY: 150_000, BASEPERSENT: 4.5, NEWMONEYPERSENT: 7 }, 1, '5.12%'],
  [{ NEWMONEY: 0, OLDMONEY: 0, BASEPERSENT: 4.5, NEWMONEYPERSENT: 7 }, 1, '4.5%'],
])('the rate of %j beside %s reads "%s"', (NEWMONEYS, PERCENT, rate) => {
  expect(new DepositViewModel(deposit({ NEWMONEYS, PERCENT })).getRate()).toBe(rate);
});

// `RestPercent` is the share of the term gone by, and it is not capped: about 10.6 days of 11 give
// 97, of 5 give 213.
it.each([
  ['2025-02-14 16:00:00', '1 год 1 месяц 4 дня', '3'],
  ['2024-01-12', '0 дней', '97'],
  ['2024-01-06', '0 дней', '213'],
  [undefined, '', 'NaN'],
])('a deposit that closes on %s has "%s" left', (CLOSEDATE, LeftToCloseDate, RestPercent) => {
  expect(new DepositViewModel(deposit({ CREATEDATE: '2024-01-01', CLOSEDATE }))).toMatchObject({
    LeftToCloseDate,
    RestPercent,
  });
});

it('a deposit is paid out to the main account, but not in the place of a chosen one that has gone', () => {
  const [main, gone] = ['open:primary', 'open'].map(
    (STAT) => new DepositPayoutAccountModel({ ACCNO: STAT, STAT }),
  );
  // The list holds just the main account both times, so the second form looks for an id that is
  // not there.
  const offered = [undefined, gone].map(
    (chosen) => new DepositCloseAccountFormModel([main], chosen).account?.Id,
  );
  expect(offered).toEqual(['open:primary', undefined]);
});

describe('the page about a deposit', () => {
  function rows(record: Partial<DepositRecord>) {
    const model = deposit({ PERCENT: 6.5, DURATION: 21, ...record });
    // The balance names no currency, so the deposit keeps its own, turned into the string "810".
    model.setBalance({ LedgerBalance: 100.5, AvailableBalance: 40 });
    const shown = new DepositViewModel(model);
    shown.addData(mapDepositProduct({ PERCENTPAYMENTDESCRIPTION: 'Каждый месяц' }));
    return Object.fromEntries(
      new DepositInfoTableModel(shown, true).Items.map(({ text, value }) => [text, value]),
    );
  }

  it('leaves out what is empty, zero or not allowed', () => {
    // `toEqual` also proves absences: the available 40 is missing here, and shows in the next
    // test, where `OUTGOING` is 1.
    expect(rows({ REPLENISHSUM: { VALUE: 0, CURRENCY: 810 } })).toEqual({
      'Срок вклада': ['21 день'],
      'Выплата процентов': ['Каждый месяц'],
      'Текущая ставка': ['6.5%'],
      'Сумма вклада': [{ value: 100.5, currency: '810' }],
      'Полный номер счета': ['42305'],
    });
  });

  it('tells the rate step by step where new money earns more', () => {
    const PERCENTHISTORY = [
      { FROM: 1, TO: 90, VALUE: 12 },
      { FROM: 91, VALUE: 14.5 },
    ];
    // An empty terms object is enough to switch to the stepped rate.
    const shown = rows({ NEWMONEYS: {}, PERCENTHISTORY, TRANSACTONTYPE: { OUTGOING: 1 } });
    expect(shown).toMatchObject({
      Ставка: ['От 1  до 90 дней - 12%', 'От 91  дня до окончания - 14.5%'],
      'Доступная сумма': [{ value: 40 }],
    });
    expect(shown).not.toHaveProperty('Текущая ставка');
  });
});

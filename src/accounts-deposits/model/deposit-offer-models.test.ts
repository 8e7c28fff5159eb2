/*
 * Covers the way from a deposit on offer to an order: the estimated income, the split into old and
 * new money, the filter over several offers, and the form that opens one. Offers come from one
 * base record that each case overrides. The bank's answers are played by observables, and the
 * filter's delay runs on fake timers, so order and timing are exact.
 */
import { NEVER, of, Subject, throwError } from 'rxjs';
import { AccountModel } from './account-model';
import { defaultAmount, DepositOpenFormModel } from './deposit-open-form-model';
import { DepositProductRecord, mapDepositProduct } from './deposit-product-description';
import { DepositProductFilterModel } from './deposit-product-filter-model';
import { DepositProductModel } from './deposit-product-model';
import { DepositProductParametersModel } from './deposit-product-parameters-model';
import { DepositIncome } from './deposit-records';

/**
 * The base offer takes at least 10,000 for 365 days at 12%; the expected sums below rest on these
 * numbers.
 */
const product = (record: DepositProductRecord = {}): DepositProductModel =>
  new DepositProductModel(
    mapDepositProduct({
      CONTRACTTYPE: 'A',
      CURRENCY: 810,
      DURATION: 365,
      MINREMAIN: 10_000,
      PERCENT: 12,
      PERCENTHISTORY: [{ FROM: 1, VALUE: 12 }],
      ...record,
    }),
  );

describe('the income of an offer', () => {
  const steps = [
    { FROM: 1, TO: 90, VALUE: 10 },
    { FROM: 91, TO: 180, VALUE: 11 },
    { FROM: 181, VALUE: 12 },
  ];

  // On 100,000, monthly capitalisation gives 1.01^12, hence 12,682.5. The steps last 90, 90 and
  // 185 days: 100,000 × (90 × 10 + 90 × 11 + 185 × 12) / 36,500 = 11,260.27. New money earns 12 +
  // 1.4 = 13.4%, and without that addition its estimate is 0.
  it.each<[DepositProductRecord, boolean, number]>([
    [{ DEPCAPITAL: 1 }, false, 12_682.5],
    [{ PERCENTHISTORY: steps }, false, 11_260.27],
    [{ PERCENTNEWMONEY: 1.4 }, true, 13_400],
    [{}, true, 0],
    [{ PERCENTHISTORY: [] }, false, 0],
  ])('is estimated for %j', (record, isNew, income) => {
    expect(
      DepositProductFilterModel.calculateDepositTotalIncome(product(record), 100_000, isNew),
    ).toBe(income);
  });

  // New money is what the client holds above the old 100,000, never below 0, and it is used up
  // first. With 300,000 held, 200,000 is new, so 250,000.1 leaves 50,000.1 as old.
  it.each([
    [300_000, 150_000, 0, 150_000],
    [300_000, 250_000.1, 50_000.1, 200_000],
    [80_000, 50_000, 50_000, 0],
  ])('with %d at the bank, parts %d into %d old and %d new', (ALLMONEY, amount, old, fresh) => {
    const offer = product({ OLDMONEY: 0 });
    offer.setClientMoney({ ALLMONEY, OLDMONEY: 100_000 });
    offer.split(amount);
    expect([offer.OldMoneyAmount, offer.NewMoney]).toEqual([old, fresh]);
  });

  // The exact parts are 90,240.5 and 9,759.5. Rounding both up would make 100,001, so one takes
  // the rounding and the other the remainder.
  it('writes parts without kopecks that add up to the amount', () => {
    const offer = product({ OLDMONEY: 0 });
    offer.setClientMoney({ ALLMONEY: 109_759.5, OLDMONEY: 100_000 });
    offer.split(100_000);
    expect(offer.moneyParts.map(({ whole }) => whole)).toEqual([90_241, 9759]);
  });

  it('counts what the bank leaves out as 0, and adds rates without binary noise', () => {
    const offer = product({ PERCENTHISTORY: steps });
    // The answer covers one of three steps; the list must still have an entry for each.
    offer.setIncome({ PRCRANGE: [{ SUM: 5 }], PRCSUM: 5 });
    expect(offer.Income).toEqual([5, 0, 0]);
    expect(offer.NewMoneyPercent).toBe(12);
    expect(product({ PERCENT: 0.1, PERCENTNEWMONEY: 0.2 }).NewMoneyPercent).toBe(0.3);
  });

  it('lists its rate by periods', () => {
    expect(
      new DepositProductParametersModel(product({ PERCENTHISTORY: steps })).Items[0].value,
    ).toEqual([
      'От 1 до 90 дней - 10%',
      'От 91 до 180 дней - 11%',
      'От 181 дня до окончания - 12%',
    ]);
  });
});

describe('the filter of offers', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // Built anew for each case, since the filter works on the models it is given.
  const offers = (): DepositProductModel[] => [
    product({ CONTRACTTYPE: 'short', DURATION: 91 }),
    product({ CONTRACTTYPE: 'small', MAXREMAIN: 20_000, REPLENISH: 1 }),
    product({ CONTRACTTYPE: 'large', MINREMAIN: 600_000, PARTIALCONSUMPTION: 1 }),
    product({ CONTRACTTYPE: 'dollars', MINREMAIN: 100, CURRENCY: 840 }),
  ];

  // The starting amount is 500,000, below the minimum of "large". An offer's maximum does not
  // exclude it: "small" takes up to 20,000 and still stays at 600,000. Term bounds are inclusive,
  // and a cleared amount leaves nothing.
  it.each<[object, string[]]>([
    [{}, ['small']],
    [{ Amount: 600_000 }, ['small', 'large']],
    [{ Amount: 600_000, Partialconsumption: true }, ['large']],
    [{ Amount: 600_000, Replenish: true }, ['small']],
    [{ TermFrom: 91, TermTo: 91 }, ['short']],
    [{ Amount: null }, []],
  ])('with %j leaves %j', (values, codes) => {
    const model = new DepositProductFilterModel(offers());
    for (const [name, value] of Object.entries(values)) model.Filter.setFormValue(name, value);
    // The filter reacts after a delay, so the clock must move before the result is read.
    vi.advanceTimersByTime(500);
    expect(model.FilteredItems.map(({ Id }) => Id)).toEqual(codes);
  });

  it('takes its smallest amount from its own currency', () => {
    expect(new DepositProductFilterModel(offers(), () => NEVER).minRemainMinVal).toEqual({
      value: 10_000,
      currency: 810,
    });
  });

  // The request for the starting 500,000 stays open while 20,000 is asked and answered with 7. The
  // older answer then arrives last and must change nothing.
  it("never lets the bank's answer for a former amount stand", () => {
    const late = new Subject<DepositIncome>();
    const model = new DepositProductFilterModel([product()], (amount) =>
      amount === 500_000 ? late : of({ PRCSUM: 7 }),
    );
    model.Filter.setFormValue('Amount', 20_000);
    vi.advanceTimersByTime(500);
    late.next({ PRCSUM: 60_000 });
    expect(model.AllItems[0].TotalIncome).toBe(7);
  });

  it('keeps the estimate when the bank fails to calculate', () => {
    const [offer] = new DepositProductFilterModel([product()], () => throwError(() => 'down'))
      .AllItems;
    // 12% of the starting 500,000 for a year is 60,000. The failure must also end the loading
    // state.
    expect([offer.loading, offer.TotalIncome]).toEqual([false, 60_000]);
  });
});

describe('the opening form', () => {
  // An undefined balance means not known yet, which the form treats differently from 0.
  function account(ACCOUNTNO: string, balance: number | undefined, CURRENCY = 810): AccountModel {
    const model = new AccountModel({ ACCOUNTNO, CURRENCY });
    model.Balance = model.AvailableBalance = balance;
    return model;
  }
  const accounts = [
    account('poor', 30_000),
    account('rich', 387_650.9),
    account('dollars', 900, 840),
    account('unknown', undefined),
    account('empty', 0),
  ];

  // 387,650.9 loses its fraction and keeps its first digit, giving 300,000. 987 would give 900, so
  // the minimum wins; negative and missing balances count as 0.
  it.each([
    [387_650.9, 300_000],
    [50_000, 50_000],
    [987, 10_000],
    [-5, 10_000],
    [undefined, 10_000],
  ])('proposes for a balance of %d the amount %d', (balance, amount) => {
    expect(defaultAmount(balance, 10_000)).toBe(amount);
  });

  it('starts on a phone with the richest account in the currency of the deposit, and elsewhere empty', () => {
    const start = (onPhone: boolean, record?: DepositProductRecord) => {
      const { order } = new DepositOpenFormModel(product(record), accounts, { onPhone });
      return order && [order.account.Id, order.amountVal];
    };
    expect(start(true)).toEqual(['rich', 300_000]);
    expect(start(true, { CURRENCY: 840, MINREMAIN: 100 })).toEqual(['dollars', 900]);
    expect(start(false)).toBeNull();
  });

  // Both limits are inclusive, and the lower of balance and `MAXREMAIN` applies. An unknown
  // balance sets no limit, while a known 0 blocks any amount.
  it.each([
    ['poor', 30_000, true],
    ['poor', 30_000.01, false],
    ['rich', 100_000, true],
    ['rich', 100_000.01, false],
    ['rich', 9_999.99, false],
    ['unknown', 100_000, true],
    ['empty', 10_000, false],
    ['dollars', 100_000, false],
  ])('from "%s" takes %d: %s', (id, amount, isTaken) => {
    const form = new DepositOpenFormModel(product({ MAXREMAIN: 100_000 }), accounts, {
      onPhone: true,
      amount,
    });
    // Chosen after the amount is in place, so the form has to bound that amount again for the new
    // account.
    form.setFormValue('AccId', id);
    expect(!!form.order).toBe(isTaken);
  });

  it('bounds the amount also by a balance that the bank tells only once the form is drawn', () => {
    const late = account('late', undefined);
    const form = new DepositOpenFormModel(product(), [late], { onPhone: true, amount: 40_000 });
    expect(form.validAmount).toBe(40_000);
    // Must precede the next line: the form reads this field when the lookup reports.
    late.AvailableBalance = 30_000;
    late.BalanceInfo$ = of({ Currency: '810', AvailableBalance: 30_000 });
    expect(form.validAmount).toBe(0);
  });
});

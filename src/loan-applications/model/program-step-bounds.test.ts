/*
 * Checks how the program step of a loan application starts, limits and computes its sums, for a
 * plain loan, a car purchase and a refinancing. The tests build a form from described fields
 * through stepOf, set values as a client would, and read back values and bounds. The last ones
 * hand the step an answer with rates by takeAnswer and look at the figures it then shows and
 * passes on. Unless a test overrides it, the programme lends 100,000 to 3,000,000 over 6 to 60
 * months.
 */
import { CreditAnketaRecord } from '@bank/loans/model/credit-anketa';
import { CreditProgramRecord } from '@bank/loans/model/credit-program-model';
import { CreditRateOption } from '@bank/loans/model/credit-rate-models';
import { Application, applicationOf, field } from '../testing/described';
import { CreditCreateProgramStepModel } from './credit-create-program-step-model';

const rub = (VALUE: number) => ({ VALUE: { VALUE, CURRENCY: 810 } });
const program: CreditProgramRecord = {
  MIN_SUM: rub(100_000),
  MAX_SUM: rub(3_000_000),
  MIN_TERM: { VALUE: 6 },
  MAX_TERM: { VALUE: 60 },
};
/** The key begins with a Cyrillic letter. */
const limits = (more: object) => ({ СONDITIONS: [{ programid: 5, ...more }] as never });
/**
 * A down payment of 20 per cent in general and of 10 for the category SALARY, for the programme
 * with the id 5 alone.
 */
const share = limits({ MINVALUE: 0.2, value: [{ type: 'SALARY', MINVALUE: 0.1 }] });

const fields = {
  loan: [field('CREDITSUM', 'Slider'), field('CREDITPERIOD', 'Slider')],
  car: [
    field('CARCOST', 'Slider'),
    field('DEPOSIT', 'Slider', share),
    field('CASHCHECK', 'Switch'),
    field('ADDSUM', 'Slider'),
  ],
  refinancing: [
    field('REFSUM', 'Slider', limits({ MINVALUE: 500_000, MAXVALUE: 2_000_000 })),
    field('PAID', 'Slider'),
    field('CASHCHECK', 'Switch'),
    field('ADDSUM', 'Slider'),
  ],
} satisfies Record<string, CreditAnketaRecord['CREDITPROGRAM']>;

/**
 * The programme is merged last and key by key, so a case that names only CALC_PARAMS keeps the
 * sums and terms above; groups given in more replace the fields of the kind.
 */
function stepOf(kind: keyof typeof fields, more: Partial<Application> = {}) {
  const form = applicationOf({
    groups: { CREDITPROGRAM: fields[kind] },
    ...more,
    program: { ...program, ...more.program },
  });
  const step = form.step(CreditCreateProgramStepModel);
  if (!step) throw new Error('No conditions');
  const control = (name: string) =>
    step.getControl(name) as { minValue?: number; maxValue?: number; CurrentValue: number };
  return {
    step,
    set: (name: string, value: unknown) => step.setFormValue(name, value),
    /** Value and bounds. */
    of: (name: string) => {
      const { CurrentValue, minValue, maxValue } = control(name);
      return [CurrentValue, minValue, maxValue];
    },
  };
}

// An offer counts only within the bounds: its 50,000 and 61 months are dropped, and the start is
// 100,000 and 6. The programme's own start is moved to the nearest bound instead, so 9,000,000 and
// 99 become 3,000,000 and 60.
it.each<[string, Partial<Application>, number, number]>([
  [
    'of the programme',
    { program: { CALC_PARAMS: { CALC_CREDITSUM: 400_000, CALC_TERM: 24 } } },
    400_000,
    24,
  ],
  ['at the minimum where it names none', {}, 100_000, 6],
  [
    'no lower than the minimum',
    { program: { CALC_PARAMS: { CALC_CREDITSUM: 1, CALC_TERM: 1 } } },
    100_000,
    6,
  ],
  [
    'no higher than the maximum',
    { program: { CALC_PARAMS: { CALC_CREDITSUM: 9e6, CALC_TERM: 99 } } },
    3_000_000,
    60,
  ],
  ['of an offer', { start: { CALC_CREDITSUM: 150_000, CALC_TERM: 60 } }, 150_000, 60],
  [
    'not of an offer beyond the bounds',
    { start: { CALC_CREDITSUM: 50_000, CALC_TERM: 61 } },
    100_000,
    6,
  ],
  [
    'not of an offer that names no number',
    { start: { CALC_CREDITSUM: NaN, CALC_TERM: NaN } },
    100_000,
    6,
  ],
])('sum and term start with those %s', (_, more, sum, term) => {
  const { of, step } = stepOf('loan', more);
  expect([of('CREDITSUM'), of('CREDITPERIOD')]).toEqual([
    [sum, 100_000, 3_000_000],
    [term, 6, 60],
  ]);
  expect(step.isValid).toBe(true);
});

it('the only possible sum is locked', () => {
  const { step } = stepOf('loan', { program: { MIN_SUM: rub(500_000), MAX_SUM: rub(500_000) } });
  expect(step.getControl('CREDITSUM')?.isLocked).toBe(true);
  expect(step.calcSum()).toBe(500_000);
});

// The upper bound is the price less the least loan, 1,000,000 less 100,000. The lower is a fifth
// of the price, or a tenth for SALARY; a category without an entry gets the general share. The
// 50,000 entered must end at the minimum.
it.each([
  [{}, [200_000, 200_000, 900_000]],
  [{ CLIENTCATEGORY: 'SALARY' }, [100_000, 100_000, 900_000]],
  [{ CLIENTCATEGORY: 'OTHER' }, [200_000, 200_000, 900_000]],
])('a purchase of a million wants a down payment by the category of %j', (known, expected) => {
  const { set, of } = stepOf('car', { known });
  set('CARCOST', 1_000_000);
  set('DEPOSIT', 50_000);
  expect(of('DEPOSIT')).toEqual(expected);
});

it('cash on top of a purchase raises the down payment, and stays within what is lent', () => {
  const { set, of, step } = stepOf('car');
  // At most four fifths of the price are lent, so the programme's sums are divided by 0.8.
  expect(of('CARCOST')).toEqual([125_000, 125_000, 3_750_000]);
  set('CARCOST', 3_600_000);
  set('DEPOSIT', 800_000);
  expect(step.getControl('ADDSUM')?.Visible).toBe(false);
  set('CASHCHECK', true);
  set('ADDSUM', 900_000);
  // 3,600,000 less 800,000 paid is 2,800,000 lent, which leaves 200,000 up to the maximum. The
  // price then counts as 3,800,000 and wants 760,000 down, so the 800,000 still suffices.
  expect(of('ADDSUM')).toEqual([200_000, 0, 200_000]);
  expect(step.calcSum()).toBe(3_000_000);
  set('CASHCHECK', false);
  expect([step.getControl('ADDSUM')?.Visible, step.calcSum()]).toEqual([false, 2_800_000]);
});

// In row one, 900,000 may be lent and 800,000 is, which leaves 100,000. In row two 950,000 is lent
// already, so nothing is left. In row three the debt is cut to its limit of 2,000,000, and
// 1,800,000 less 200,000 gives 1,600,000.
it.each([
  // The bank lends nine tenths of what is owed elsewhere.
  [1_000_000, 200_000, 150_000, [100_000, 0, 100_000]],
  [1_000_000, 50_000, 150_000, [0, 0, 0]],
  [5_000_000, 1_800_000, 900_000, [900_000, 0, 1_600_000]],
])('of %i owed with %i paid, %i on top becomes %j', (debts, paid, cash, expected) => {
  const { set, of } = stepOf('refinancing');
  expect(of('REFSUM')).toEqual([500_000, 500_000, 2_000_000]);
  set('REFSUM', debts);
  set('PAID', paid);
  set('CASHCHECK', true);
  set('ADDSUM', cash);
  expect(of('ADDSUM')).toEqual(expected);
});

it('a refinancing starts with the parts of the programme', () => {
  const CALC_PARAMS = { CALC_CREDITSUM: 900_000, CALC_DEPOSIT: 250_000 };
  const { of, step } = stepOf('refinancing', { program: { CALC_PARAMS } });
  expect([of('REFSUM')[0], of('PAID')[0], step.calcSum()]).toEqual([900_000, 250_000, 650_000]);
});

it('a salary that comes to the bank is known, and a card has nothing to compute', () => {
  const groups = {
    CREDITPROGRAM: [field('INCOME', 'Switch'), field('PAYMENT', 'Info', { ORDER: 100, EDIT: 0 })],
  };
  const income = stepOf('loan', { groups, known: { SALARYBANK: '1' } }).step.getControl('INCOME');
  expect([income?.CurrentValue, income?.Readonly]).toEqual([true, true]);
  // PAYMENT gets its number validator except in the direction of cards, so without an answer 11 is
  // invalid and 13 is valid.
  const isValid = (DIRECTIONID: string) =>
    stepOf('loan', { groups, program: { DIRECTIONID } }).step.isValid;
  expect([isValid('11'), isValid('13')]).toEqual([false, true]);
});

describe('the figures of the bank', () => {
  const groups = {
    CREDITPROGRAM: [
      ...fields.loan,
      ...['PAYMENT', 'SUM', 'RATE', 'TERM', 'TAX'].map((name, place) =>
        field(name, 'Info', { ORDER: 100 + place, EDIT: 0 }),
      ),
    ],
  };
  const option = (commonRate: number, more: CreditRateOption = {}): CreditRateOption => ({
    commonRate,
    sum: 100_000,
    monthlyPayment: 9_876.54,
    ...more,
  });
  const figures = ({ step }: ReturnType<typeof stepOf>) =>
    ['PAYMENT', 'SUM', 'RATE', 'TERM', 'TAX'].map(
      (name) => step.getControl(name)?.CurrentValue as unknown,
    );

  it('are those of the only rate, and the buttons move the term by a month', () => {
    const stage = stepOf('loan', { groups });
    const { step } = stage;
    step.takeAnswer({ payList: [option(12)] });
    expect(figures(stage)).toEqual([9_876.54, 100_000, 12, 6, 13_780]);
    expect(step.incrementButtonDisable).toBe(true);
    // At the least term, 6, incrementButtonDisable is already true, and the two calls together end
    // on 7 instead of cancelling out.
    step.onIncrement();
    step.onDecrement();
    expect(step.getCreditPeriod()).toBe(7);
    step.loading = true;
    step.onDecrement();
    expect(step.getCreditPeriod()).toBe(7);
  });

  it('follow the chosen one of several rates, which must be chosen anew after each answer', () => {
    const stage = stepOf('loan', { groups, isAdjustable: true });
    const { step } = stage;
    const service = [
      { id: 'A', rate: 3, status: true },
      { id: 'B', rate: 1.5, status: false },
    ];
    const [first, second] = [option(20), option(17, { service })];
    step.takeAnswer({ payList: [first, second] });
    // With two rates the first one's figures are shown, yet the step stays invalid until one is
    // chosen.
    expect([step.isValid, figures(stage)[2]]).toEqual([false, 20]);
    step.setSelectedRateItem(second);
    expect([step.isValid, figures(stage)[2]]).toEqual([true, 17]);
    expect(step.toInfoStepDto()).toMatchObject({ A: 3, RATE: 17, TERM: 6, CLIENT_SUM: 100_000 });
    // Only a service whose status is true goes into the result, as its id with its rate.
    expect(step.toInfoStepDto()).not.toHaveProperty('B');
    // The new answer has a rate of 17 again, but the earlier choice must not carry over.
    step.takeAnswer({ payList: [option(20), option(17)] });
    expect(step.isValid).toBe(false);
  });
});

/*
 * Exercises the models behind a card's own pages: limits and their form, the rules for a new PIN,
 * the cashback gauge and two text helpers. Typed values go in through the form controls, so that
 * validators and subscriptions run before the results are read. Models are built inside the test
 * that uses them, so no state passes from one case to the next.
 */
import { CashbackProgramModel } from '@bank/loyalty/model/cashback-program-model';
import { CardCashbackInfoModel } from './card-cashback-info-model';
import { nameOnCard } from './card-info-items-model';
import { CardLimitFormModel, CardLimitViewModel } from './card-limit-form-model';
import { CardLimitItemModel, CardLimitRecord, CardLimitSaveModel } from './card-limit-models';
import { CardPinRulesModel } from './card-pin-rules-model';
import { maskedPhoneOf } from './card-secret-info-model';

/**
 * Goes the whole way from the platform's nested record through the item model to the view model.
 * The 7 given here comes back as `LimitId` when a limit is saved.
 */
const limitOf = (Properties: CardLimitRecord['Properties']) =>
  CardLimitViewModel.prepareData(new CardLimitItemModel({ Pid: { Id: 7 }, Properties }));

describe('a limit', () => {
  // `RestPercent` is the share already spent: 2500 of 10 000 gives "25". Overspending stops at 0
  // left and 100 percent, and a limit of zero counts as used up. In floating point 0.3 - 0.1 is
  // 0.19999999999999998, so the expected 0.2 holds only if the remainder is rounded.
  it.each([
    [10_000, 2500, 7500, '25'],
    [10_000, 0, 10_000, '0'],
    [10_000, 12_000, 0, '100'],
    [0, 5, 0, '100'],
    [0.3, 0.1, 0.2, '33'],
  ])('of %d with %d spent leaves %d', (Max, Current, Remain, RestPercent) => {
    expect(limitOf({ Current, Permanent: { Properties: { Max } } })).toMatchObject({
      Remain,
      RestPercent,
    });
  });

  // The upper bound itself is accepted and so is zero, but an empty entry isn't. A bound of 0
  // still rejects "1", whereas an undefined bound lets 9 000 000 through.
  it.each<[number | undefined, string, boolean]>([
    [5000, '5 000', true],
    [5000, '5 001', false],
    [5000, '0', true],
    [5000, '', false],
    [0, '1', false],
    [undefined, '9 000 000', true],
  ])('with a most of %s takes "%s": %s', (MaxUpperBound, typed, isValid) => {
    const form = new CardLimitFormModel(limitOf({ MaxUpperBound }));
    form.getControl('ChangeLimit').setInputValue(typed);
    expect(form.Valid).toBe(isValid);
  });

  // The record has a monthly period, yet "day" is saved. The typed spaces disappear, and "0" must
  // survive as a value instead of being taken for an empty one.
  it.each([
    ['12 000', '12000'],
    ['0', '0'],
  ])('of "%s" is saved as a daily one, in the keys of the platform', (typed, Max) => {
    const form = new CardLimitFormModel(
      limitOf({ Permanent: { Properties: { Max: 5000, PeriodType: 'month' } } }),
    );
    form.getControl('ChangeLimit').setInputValue(typed);
    expect(new CardLimitSaveModel(form.data.toDto('AB', 'plastic_card', form)).toDto()).toEqual({
      tokenType: 'plastic_card',
      tokenId: 'AB',
      LimitId: 7,
      LimitType: 'permanent',
      Max,
      PeriodType: 'day',
      DayOfPeriod: '1',
      ResetDateTime: '2035-11-06T00:00:00+05:00',
      Unlimited: false,
    });
  });
});

describe('a new PIN', () => {
  // "8901" and "1098" are accepted because 9 and 0 don't count as neighbours. "12345" is cut to
  // "1234" and so is a run, while "123" is too short for any verdict.
  it.each([
    ['3456', 'run'],
    ['6543', 'run'],
    ['12345', 'run'],
    ['7777', 'equal'],
    ['8901', 'taken'],
    ['1098', 'taken'],
    ['1112', 'taken'],
    ['2468', 'taken'],
    ['123', ''],
  ])('%s: %s', (typed, verdict) => {
    const model = new CardPinRulesModel();
    model.Form.controls.Pin.setValue(typed);
    const verdicts = {
      run: model.IsConsecutiveNumbersError,
      equal: model.IsEqualsNumbersError,
      taken: model.Pin.Complete,
    };
    // Joins the names of all verdicts that hold, so two at once would show up as "run,taken" and
    // fail.
    expect(
      Object.entries(verdicts)
        .flatMap(([name, holds]) => (holds ? name : []))
        .join(),
    ).toBe(verdict);
  });

  // The fifth digit of "25809" is cut off, which leaves a match. "258" is neither ready nor wrong,
  // as a repetition is judged only when whole.
  it.each([
    ['2580', true, false],
    ['25809', true, false],
    ['2581', false, true],
    ['258', false, false],
  ])('2580 repeated as %s', (typed, isReady, isError) => {
    const model = new CardPinRulesModel();
    model.Form.setValue({ Pin: '2580', RepeatPin: typed });
    expect([model.submitReady, model.IsError]).toEqual([isReady, isError]);
  });
});

// A share above the whole stops at 100. With a whole of 0, any bonus fills the gauge and none
// leaves it empty.
it.each([
  [150, 600, 25],
  [12_000, 10_000, 100],
  [5, 0, 100],
  [0, 0, 0],
])('a cashback of %d out of %d fills %d percent', (part, whole, percent) => {
  const program = new CashbackProgramModel({
    BONUSREMAIN: { VALUE: part, CURRENCY: 810 },
    MAXBONUSAMOUNT: { VALUE: whole, CURRENCY: 810 },
  });
  expect(new CardCashbackInfoModel(program).BonusRemainPercent).toBe(percent);
});

it("cuts the holder's last word, and masks the phone of a code", () => {
  // The cut is made at the last space. After a trailing space there is only an empty word to lose,
  // so both names stay; a single word leaves nothing.
  expect(
    ['IVAN PETROV ', 'IVAN PETROV', 'IVAN'].map((NameOnCard) => nameOnCard({ NameOnCard })),
  ).toEqual(['IVAN PETROV', 'IVAN', '']);
  expect(['Отправлено на 79135551234', 'Отправлено', undefined].map(maskedPhoneOf)).toEqual([
    '+7******1234',
    '',
    '',
  ]);
});

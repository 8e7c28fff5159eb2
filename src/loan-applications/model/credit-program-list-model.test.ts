import { CreditProgramRecord, toCreditProgram } from '@bank/loans/model/credit-program-model';
import { CreditProgramListModel } from './credit-program-list-model';
import { CreditProgramViewModel } from './credit-program-view-model';
import { directionTabs } from './direction-tab';

const rub = (VALUE: number) => ({ VALUE: { VALUE, CURRENCY: 810 } });
const record = (
  PROGRAMTITLE: string,
  DIRECTIONTITLE: string,
  sums: [number, number],
  PRIORITY?: string,
): CreditProgramRecord => ({
  PROGRAMTITLE,
  DIRECTIONTITLE,
  DIRECTIONID: DIRECTIONTITLE,
  MIN_SUM: rub(sums[0]),
  MAX_SUM: rub(sums[1]),
  MIN_TERM: { VALUE: 12 },
  MAX_TERM: { VALUE: 60 },
  TECHPARAMS: PRIORITY === undefined ? [] : { NAME: 'PRIORITY', VALUE: PRIORITY },
});
const records = [
  record('Наличные', 'Потребительские кредиты', [50_000, 3_000_000], '20'),
  record('Авто', 'Деньги на авто', [200_000, 5_000_000], '5'),
  record('Ремонт', 'Потребительские кредиты', [100_000, 1_000_000]),
  record('Дача', 'Ипотека', [1, 2], 'скоро'),
].flatMap((one) => toCreditProgram(one) ?? []);

it('lists each direction once, by its first programme, after "Все"', () => {
  const tabs = directionTabs(CreditProgramViewModel.prepareData(records), 'Ипотека');
  expect(tabs.map(({ title, priority, isSelected }) => [title, priority, isSelected])).toEqual([
    ['Все', 0, false],
    ['Деньги на авто', 5, false],
    ['Потребительские кредиты', 20, false],
    ['Ипотека', 100, true],
  ]);
  const unknown = directionTabs(CreditProgramViewModel.prepareData(records), 'Кредитные карты');
  expect(unknown.findIndex(({ isSelected }) => isSelected)).toBe(0);
});

it('tells a range of terms from a single one', () => {
  const programs = [12, 36].flatMap(
    (VALUE) => toCreditProgram({ MIN_TERM: { VALUE }, MAX_TERM: { VALUE: 36 } }) ?? [],
  );
  const terms = CreditProgramViewModel.prepareData(programs).map((one) => one.formatedMaxTermValue);
  expect(terms).toEqual(['3 лет', '3 года']);
});

describe('the filter of loans', () => {
  let list: CreditProgramListModel;
  beforeEach(() => void (list = new CreditProgramListModel(records)));
  const shown = () => list.itemsActive.map(({ programTitle }) => programTitle);
  const apply = (name: string, value: unknown) => {
    list.filter.setFormValue(name, value);
    list.filter.apply();
    return shown();
  };

  it('shows one direction, and its bounds as soon as it is chosen', () => {
    expect(shown()).toEqual(['Наличные', 'Ремонт']);
    expect(list.filter.toModel()).toMatchObject({
      minSum: 50_000,
      maxSum: 3_000_000,
      minTerm: 12,
      maxTerm: 60,
    });
    list.filter.setFormValue('Direction', 'Деньги на авто');
    expect([shown(), list.filter.toModel().maxSum]).toEqual([['Авто'], 5_000_000]);
  });

  it('narrows range by range, and an empty one bounds nothing', () => {
    expect(apply('MaxSum', 2_000_000)).toEqual(['Ремонт']);
    expect(apply('MinSum', 200_000)).toEqual([]);
    expect(apply('MinSum', null)).toEqual(['Ремонт']);
    list.resetFilterControl('Amount');
    expect(shown()).toEqual(['Наличные', 'Ремонт']);
  });

  it('applies the same bound again after it has been cleared', () => {
    apply('MaxSum', 2_000_000);
    list.filter.reset();
    expect(shown()).toEqual(['Наличные', 'Ремонт']);
    expect(apply('MaxSum', 2_000_000)).toEqual(['Ремонт']);
  });
});

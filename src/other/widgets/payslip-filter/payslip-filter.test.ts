import { Component, input } from '@angular/core';
import { MonthNames } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { TestScreen } from '@bank/forms/testing/test-screen';
import { MonthPeriodFormModel } from '../../model/month-period-form-model';
import { PayslipFilterComponent } from './payslip-filter';

@Component({
  imports: [PayslipFilterComponent],
  template: '<payslip-filter [model]="model()" (changeDate)="asked().push($event)" />',
})
class Host {
  readonly model = input<MonthPeriodFormModel>();
  readonly asked = input<DateRange[]>([]);
}

function formOn(today: string, withCurrentMonth: boolean) {
  vi.useFakeTimers({ now: new Date(`${today}T12:00:00`) });
  onTestFinished(() => void vi.useRealTimers());
  const form = new MonthPeriodFormModel(undefined, withCurrentMonth);
  const [month, year] = form.Controls as SelectControlModel<number>[];
  return {
    form,
    month,
    year,
    /** What is offered and chosen: the last month, the last year, the choice. */
    look: () => [
      month.ListItems.at(-1)?.Name,
      year.ListItems.at(-1)?.Value,
      `${MonthNames[month.CurrentValue ?? -1]} ${year.CurrentValue}`,
    ],
  };
}

describe('the choice of a month', () => {
  it.each([
    ['2024-03-15', true, ['Март', 2024, 'Февраль 2024']],
    ['2024-03-15', false, ['Февраль', 2024, 'Февраль 2024']],
    ['2025-01-10', true, ['Декабрь', 2025, 'Декабрь 2024']],
    ['2025-01-10', false, ['Декабрь', 2024, 'Декабрь 2024']],
    ['2025-02-20', false, ['Январь', 2025, 'Январь 2025']],
  ])('starts on %s, the current month allowed: %s', (today, withCurrentMonth, expected) => {
    const { year, look } = formOn(today, withCurrentMonth);
    expect(look()).toEqual(expected);
    expect(year.ListItems[0].Value).toBe(2019);
  });

  it.each([
    [true, 'Март'],
    [false, 'Февраль'],
  ])('never leaves a month chosen that has not begun (%s)', (withCurrentMonth, last) => {
    const { month, year, look } = formOn('2024-03-15', withCurrentMonth);
    year.setValue(2023);
    month.setValue(10);
    expect(look()).toEqual(['Декабрь', 2024, 'Ноябрь 2023']);
    year.setValue(2024);
    expect(look()).toEqual([last, 2024, 'Январь 2024']);
  });
});

describe('the month filter', () => {
  it('gives the whole month, once until the choice changes or its host lets it', async () => {
    const { form, month } = formOn('2024-03-15', true);
    const asked: DateRange[] = [];
    const screen = await TestScreen.draw(Host, { model: form, asked });
    const isFree = () => !screen.button('Сформировать')?.disabled;

    await screen.tap('Сформировать');
    expect(asked).toEqual([
      { From: new Date(2024, 1, 1), To: new Date(2024, 1, 29, 23, 59, 59, 999) },
    ]);
    expect(isFree()).toBe(false);

    form.enableButton();
    await screen.pass();
    expect(isFree()).toBe(true);

    await screen.tap('Сформировать');
    month.setValue(0);
    month.setValue(1);
    await screen.pass();
    await screen.tap('Сформировать');
    expect(asked).toHaveLength(3);
  });
});

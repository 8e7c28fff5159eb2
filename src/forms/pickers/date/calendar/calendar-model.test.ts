/*
 * Drives a calendar through paging, changing views, picking and hovering, and checks what it then
 * shows and offers. `open` builds it on a given day, and `daysWith` reads the day numbers back
 * from the cells of the current month. The steps of a test build on each other, because view,
 * position and picks stay in the model.
 */
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { CalendarView } from '../../../model/control-type';
import { SelectedDatesModel } from '../../../model/selected-dates-model';
import { CalendarDayModel } from './calendar-cells';
import { CalendarModel } from './calendar-model';
import { CalendarOptions } from './calendar-options';

/**
 * Without an offset the time is read as local; a bare date would be taken as UTC and could fall on
 * the day before.
 */
const day = (text: string): Date => new Date(`${text}T00:00`);

/**
 * The limits are wide, so a test narrows only those it is about. `count` is how many dates can be
 * picked.
 */
function open(at: string, options: Partial<CalendarOptions> = {}, count = 1): CalendarModel {
  return new CalendarModel(new SelectedDatesModel([], count), day(at), {
    minDate: day('1935-01-01'),
    maxDate: day('2100-01-01'),
    initialView: CalendarView.Days,
    ...options,
  });
}

/**
 * Padding cells must be dropped here: they have the value 0 and are not disabled.
 */
const daysWith = (model: CalendarModel, holds: (cell: CalendarDayModel) => boolean): number[] =>
  (model.currentMonth?.weeks ?? [])
    .flatMap(({ days }) => days)
    .filter((cell) => cell.date && holds(cell))
    .map(({ value }) => value);

describe('CalendarModel', () => {
  // Years come in pages of ten. The last page reaches to 2104, but the limit leaves only 2095 to
  // 2100, six years, and no way forward.
  it.each([
    ['1935-06-01', '1935 - 1944', false, true, 10],
    ['2024-06-01', '2015 - 2024', true, true, 10],
    ['2025-06-01', '2025 - 2034', true, true, 10],
    ['2100-01-01', '2095 - 2104', true, false, 6],
  ])('opens the years on %s at %s, where that year can be tapped', (at, title, back, on, count) => {
    const model = open(at, { initialView: CalendarView.Years });
    const live = model.gridYears[model.indexActiveGridY].filter(({ isDisabled }) => !isDisabled);
    expect([model.title, model.canPrev, model.canNext]).toEqual([title, back, on]);
    expect(live).toHaveLength(count);
    expect(live.map(({ title }) => title)).toContain(at.slice(0, 4));
  });

  it('skips no month when it pages or descends from the end of a long one', () => {
    // Adding a month to 31 January by `setMonth` alone would land on 2 March and skip February.
    const model = open('2024-01-31');
    model.change(1);
    expect(model.title).toBe('февраль 2024');
    model.changeView();
    // In the view of months a step is a whole year, so this leads to 2025.
    model.change(1);
    model.selectDate(model.currentYear?.months[1] ?? expect.unreachable());
    expect(model.title).toBe('февраль 2025');
    model.change(-1);
    model.change(-1);
    expect(model.title).toBe('декабрь 2024');
  });

  it('offers the whole days of its limits, and no weekends when told so', () => {
    // The hours of the limits must not matter: 28 February and 5 March are offered whole. The 2nd
    // and 3rd of March are a weekend.
    const model = open('2024-02-28', {
      minDate: new Date('2024-02-28T18:00'),
      maxDate: new Date('2024-03-05T06:00'),
      disableWeekends: true,
    });
    const offered = () => [
      daysWith(model, (cell) => !cell.isDisabled),
      model.canPrev,
      model.canNext,
    ];
    expect(offered()).toEqual([[28, 29], false, true]);
    model.change(1);
    expect(offered()).toEqual([[1, 4, 5], true, false]);
    model.changeView();
    const months = model.currentYear?.months.filter(({ isDisabled }) => !isDisabled);
    expect(months?.map(({ title }) => title)).toEqual(['фев', 'мар']);
  });

  it('picks a month by a day within the limits', () => {
    const { Months } = CalendarView;
    const minDate = new Date('2024-03-20T18:00');
    const model = open('2024-05-05', { minDate, initialView: Months, maxView: Months });
    // March begins before the minimum, so the month stands for its first allowed day, the 20th, at
    // midnight.
    model.selectDate(model.currentYear?.months[2] ?? expect.unreachable());
    expect(model.currentDates.dates).toEqual([day('2024-03-20')]);
  });

  it('marks a range by the order of picking, previews it in the order of time, and begins anew', () => {
    const model = open('2024-03-01', {}, 2);
    const previews: string[][] = [];
    // Subscribed before the first pick, so no preview is missed. The hover over 1 March comes when
    // the range is complete and must add none.
    model.changeHoverDates.subscribe(({ dates }) => previews.push(dates.map(toIsoDateLocal)));
    model.selectDayInCalendar(day('2024-03-10'));
    model.hoverDay(day('2024-03-07'));
    model.selectDayInCalendar(day('2024-03-07'));
    model.hoverDay(day('2024-03-01'));
    expect(previews).toEqual([['2024-03-07', '2024-03-10']]);
    const marks = (['isStart', 'isRange', 'isEnd'] as const).map((mark) =>
      daysWith(model, (cell) => cell[mark]),
    );
    // The later day was picked first, so 10 is the start and 7 the end, with 8 and 9 between.
    expect(marks).toEqual([[10], [8, 9], [7]]);
    // A third pick drops the finished range and leaves the 20th alone. Picking by itself does not
    // fill `selectDates`.
    model.selectDayInCalendar(day('2024-03-20'));
    expect(daysWith(model, (cell) => cell.isActive || cell.isRange)).toEqual([20]);
    expect(model.selectDates.dates).toEqual([]);
  });
});

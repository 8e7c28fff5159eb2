import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { Layers } from '@bank/core/navigation/layers';
import { DateDialog } from '@bank/device/date-dialog';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { DatePickerOptions } from '../../model/date-picker-options';
import { DateControlModel } from './date-control-model';
import { DatePickerControl } from './date-picker/date-picker-control';
import { DateRangePickerControl } from './date-range/date-range-picker-control';
import { DateRangeControlModel } from './date-range-control-model';
import { DateRangeOptions } from './date-range-options';

@Component({
  imports: [DatePickerControl, DateRangePickerControl, ModalPlacesComponent],
  template: `
    <tv-date-picker-control [model]="date()" />
    <date-range-picker-control
      [model]="period()"
      (closeCalendar)="events.push('close')"
      (resetCalendar)="events.push('reset')"
      (cancel)="events.push('cancel')"
    />
    <modal-places />
  `,
})
class Host {
  readonly date = signal<DateControlModel | null>(null);
  readonly period = signal<DateRangeControlModel | null>(null);
  readonly events: string[] = [];
}

let host: Host;

/** Lets a sheet come or go and the views follow. */
async function settle(): Promise<void> {
  for (let turn = 0; turn < 2; turn++) {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(400);
  }
  TestBed.tick();
}

const all = (selector: string): HTMLInputElement[] => [
  ...document.querySelectorAll<HTMLInputElement>(selector),
];
const field = (): HTMLInputElement => all('[role="combobox"]')[0];
const isOpen = (): boolean => all('[role="dialog"]').length > 0;
const day = (text: string): Date => new Date(`${text}T00:00`);

/** The last button of this text or name, or the cell of this day. */
function button(name: string): HTMLInputElement {
  const found = all('button, [data-day]').findLast((element) =>
    [element.textContent?.trim(), element.ariaLabel, element.dataset['day']].includes(name),
  );
  return found ?? expect.unreachable(`There is no button "${name}"`);
}

async function tap(...targets: (string | HTMLElement)[]): Promise<void> {
  for (const target of targets) {
    (typeof target === 'string' ? button(target) : target).click();
    await settle();
  }
}

async function goBack(): Promise<void> {
  TestBed.inject(Layers).goBack();
  await settle();
}

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2024-03-15T12:00') });
  TestBed.configureTestingModule({ providers: [provideUiKit(), provideRouter([])] });
  host = TestBed.createComponent(Host).componentInstance;
  await settle();
});

afterEach(() => void vi.useRealTimers());

describe('a date field', () => {
  async function draw(value: Date | string | null, options: Partial<DatePickerOptions> = {}) {
    const model = new DateControlModel('Day', value, options);
    host.date.set(model);
    await settle();
    return model;
  }
  const title = (): string | undefined => all('.calendar__title')[0].textContent?.trim();

  it('shows a day that it is given as a text, and sends none that it cannot show', async () => {
    const model = await draw('2024-03-01', { format: 'DD.MM.YYYY' });
    expect([field().value, model.CurrentValue]).toEqual(['01.03.2024', day('2024-03-01')]);
    model.setValue('вчера');
    await settle();
    expect([field().value, model.CurrentValue]).toEqual(['', null]);
  });

  it('keeps the century of a day that it shows with two digits of the year', async () => {
    const model = await draw(null, { format: 'DD-MM-YY', initValue: day('1900-01-01') });
    await tap(field());
    expect(title()).toBe('январь 1935');
    await tap('Предыдущий месяц', '1935-01-05');
    expect([field().value, model.CurrentValue]).toEqual(['05-01-35', day('1935-01-05')]);
    expect(isOpen()).toBe(false);
  });

  it('flags a day beyond its limits at once, also after its options have changed', async () => {
    const model = await draw(day('2024-05-16'), { maxDate: new Date(), minDate: undefined });
    const message = 'Дата не может быть позднее, чем 15.03.2024';
    expect(document.body.textContent).toContain(message);
    model.setReadonly(true);
    await settle();
    await tap(field());
    expect([isOpen(), all('[aria-label="Очистить дату"]')]).toEqual([false, []]);
    model.setReadonly(false);
    await settle();
    await tap(field());
    expect(document.body.textContent).toContain(message);
    expect([title(), all('[aria-selected="true"]')]).toEqual(['март 2024', []]);
    await tap('2024-03-16', '2024-03-15');
    expect([model.CurrentValue, model.Control.valid]).toEqual([day('2024-03-15'), true]);
  });

  it('opens anew on its value after a dismissal, and follows the form while open', async () => {
    const model = await draw(day('2023-12-31'));
    await tap(field(), 'Следующий месяц');
    await goBack();
    await tap(field());
    expect([title(), all('[aria-selected="true"]')[0].textContent]).toEqual(['декабрь 2023', '31']);
    model.setValue(null, false);
    await settle();
    expect([field().value, all('[aria-selected="true"]')]).toEqual(['', []]);
  });

  it('takes its calendar along when it leaves the page', async () => {
    await draw(null);
    await tap(field());
    expect(isOpen()).toBe(true);
    host.date.set(null);
    await settle();
    expect(isOpen()).toBe(false);
  });

  it('takes nothing but the line under it from later options', async () => {
    const model = await draw(null, { label: 'Дата окончания' });
    model.setOptions({ label: 'Другая', additionalLabel: 'Платеж будет совершен 3 раз(а)' });
    await settle();
    expect(field().labels?.[0].textContent).toContain('Дата окончания');
    expect(document.body.textContent).toContain('Платеж будет совершен 3 раз(а)');
  });
});

describe('a period field', () => {
  let model: DateRangeControlModel;
  const march = (): DateRange => new DateRange({ from: '2024-03-01', to: '2024-03-10' });

  async function open(value: DateRange | null, options: DateRangeOptions = {}): Promise<void> {
    model = new DateRangeControlModel('Period', value, { format: 'DD.MM.YY', ...options });
    host.period.set(model);
    await settle();
    if (!options.alwaysShow) await tap(field());
  }

  const typed = (): string[] => all('range-inputs input').map(({ value }) => value);

  async function type(end: 0 | 1, text: string, leaves = true): Promise<void> {
    const input = all('range-inputs input')[end];
    input.focus();
    input.value = text;
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    if (leaves) input.blur();
    await settle();
  }

  /** The form holds these whole days, and the field says so. */
  function expectHeld(from: string, to = from): void {
    const { From, To } = model.CurrentValue ?? {};
    expect([From, To].map((date) => formatDate(date, 'DD.MM.YY HH:mm'))).toEqual([
      `${from} 00:00`,
      `${to} 23:59`,
    ]);
    expect(field().textContent?.trim()).toBe(from === to ? `Только ${from}` : `${from} — ${to}`);
  }

  it.each([
    [['2024-02-29', '2024-03-05'], '29.02.24', '05.03.24'],
    [['2024-03-10', '2024-01-31'], '31.01.24', '10.03.24'],
    [['2024-03-10', '2024-03-10'], '10.03.24', '10.03.24'],
    [['2024-03-10'], '10.03.24', '10.03.24'],
    [['2024-03-04', '2024-03-06', '2024-03-12', '2024-03-11'], '11.03.24', '12.03.24'],
    [['2024-03-12', '2024-03-16'], '12.03.24', '12.03.24'],
    [['февраль 2024'], '01.02.24', '29.02.24'],
    [['декабрь 2023', 'март 2024'], '01.03.24', '15.03.24'],
  ])('taps on %j give %s to %s', async (taps, from, to) => {
    await open(march(), { maxDate: new Date() });
    await tap(...taps);
    expect(all('calendar-month')).toHaveLength(120);
    expectHeld('01.03.24', '10.03.24');
    await tap('Выбрать');
    expectHeld(from, to);
    expect([isOpen(), model.isTouched, host.events]).toEqual([false, true, ['close']]);
  });

  it.each<[0 | 1, string, string, string]>([
    [0, '290224', '29.02.24', '10.03.24'],
    [0, '290223', '01.03.24', '10.03.24'],
    [0, '110324', '01.03.24', '10.03.24'],
    [0, '010120', '15.01.24', '10.03.24'],
    [1, '280224', '01.03.24', '10.03.24'],
    [1, '', '01.03.24', '10.03.24'],
    [1, '12', '01.03.24', '12.03.24'],
    [1, '12032024', '01.03.24', '12.03.24'],
    [1, '311299', '01.03.24', '10.03.24'],
    [1, '311230', '01.03.24', '15.03.24'],
  ])('input %i typed as "%s" gives %s to %s', async (end, text, from, to) => {
    await open(march(), { minDate: '15.01.24', maxDate: new Date() });
    await type(end, text);
    expect(typed()).toEqual([from, to]);
    await tap('Выбрать');
    expectHeld(from, to);
  });

  it('takes a typed start while the end is open, and a date that still has the focus', async () => {
    await open(null);
    expect(button('Выбрать').disabled).toBe(true);
    await type(0, '010224');
    await type(1, '050224', false);
    await tap('Выбрать');
    expectHeld('01.02.24', '05.02.24');
  });

  it.each<[0 | 1, string, string]>([
    [0, '110324', 'Начало периода не может быть позже его конца'],
    [1, '280224', 'Конец периода не может быть раньше его начала'],
    [1, '320324', 'Недопустимый формат даты'],
  ])('stays open to say why input %i has not taken "%s"', async (end, text, reason) => {
    await open(march());
    await type(end, text, false);
    await tap('Выбрать');
    const refusal = () => all('.range-inputs__refusal')[0].textContent;
    expect([isOpen(), typed(), refusal()]).toEqual([true, ['01.03.24', '10.03.24'], reason]);
    await tap('2024-03-04');
    expect(refusal()).toBe('');
    expectHeld('01.03.24', '10.03.24');
  });

  it.each<[(0 | 1)[], string[]]>([
    [
      [0, 1],
      ['120324', '140324'],
    ],
    [
      [1, 0],
      ['120224', '100224'],
    ],
  ])('takes both ends of another period, typed in the order %j', async (ends, texts) => {
    await open(march(), { maxDate: new Date() });
    for (const [index, end] of ends.entries()) await type(end, texts[index]);
    await tap('Выбрать');
    const [from, to] = ends[0] ? texts.toReversed() : texts;
    expectHeld(from.replace(/..(?=.)/g, '$&.'), to.replace(/..(?=.)/g, '$&.'));
  });

  it('takes a later start that stands alone in the sheet, not the former period', async () => {
    await open(march(), { maxDate: new Date() });
    await type(0, '120324');
    await type(1, '', false);
    expect(typed()).toEqual(['12.03.24', '']);
    await tap('Выбрать');
    expectHeld('12.03.24');
  });

  it('completes a typed end by a tap on a later day', async () => {
    await open(null);
    await type(1, '050224');
    await tap('2024-02-07', 'Выбрать');
    expectHeld('05.02.24', '07.02.24');
  });

  it('never turns a period over: not by the former end, not by a limit', async () => {
    await open(march(), { maxDate: new Date('2024-03-14T12:00') });
    await tap('2024-03-12');
    await type(0, '200324');
    expect(typed()).toEqual(['14.03.24', '']);
    await tap('Выбрать');
    expectHeld('14.03.24');
  });

  it('shows what is applied after a dismissal, and the default after a reset', async () => {
    await open(march());
    await tap('Неделя', field(), '2024-02-02');
    await goBack();
    expectHeld('09.03.24', '15.03.24');
    expect(button('Неделя').getAttribute('aria-pressed')).toBe('true');
    await tap(field());
    expect(typed()).toEqual(['09.03.24', '15.03.24']);
    await tap('Сбросить');
    expectHeld('01.03.24', '10.03.24');
    expect([isOpen(), host.events]).toEqual([false, ['close', 'cancel', 'reset']]);
  });

  it('counts presets and months from the day on which they are used', async () => {
    await open(null, { maxDate: new Date() });
    await goBack();
    vi.setSystemTime(new Date('2024-04-01T00:01'));
    await tap(field(), 'апрель 2024', 'Неделя');
    expectHeld('26.03.24', '01.04.24');
  });

  it('applies without buttons: by the second tap, or by leaving after the first', async () => {
    await open(null, { autoApply: true });
    expect(document.body.textContent).not.toContain('Выбрать');
    await tap('2024-03-10', '2024-03-05');
    expectHeld('05.03.24', '10.03.24');
    await tap(field(), '2024-03-01');
    await goBack();
    expectHeld('01.03.24');
  });

  it('leaves the presets alone to choose by when input is not allowed', async () => {
    await open(march(), { allowInput: false });
    await tap('2024-03-15', 'март 2024');
    expect(typed()).toEqual(['01.03.24', '10.03.24']);
    expect(all('range-inputs input:disabled')).toHaveLength(2);
    await tap('1 мес');
    expectHeld('14.02.24', '15.03.24');
  });

  it('changes by nothing while it is read-only', async () => {
    await open(march(), { readonly: true });
    expect(isOpen()).toBe(false);
    await tap('Неделя');
    expectHeld('01.03.24', '10.03.24');
  });

  it('in the page, marks its own period or the tab of the preset that the form sets', async () => {
    await open(march(), { alwaysShow: true });
    const marked = () =>
      all('.range-picker__tabs .is-active').map((element) => element.textContent?.trim());
    expect(marked()).toEqual(['Неделя', 'Свой']);
    model.setValue(new DateRange({ from: '2023-12-14', to: '2024-03-15' }));
    await settle();
    expect(marked()).toEqual(['3 мес']);
    await tap(all('[role="tab"]')[1], 'Предыдущий месяц');
    expect(typed()).toEqual(['14.02.24', '15.03.24']);
    expect(all('.range-month__title').at(-1)?.textContent?.trim()).toBe('февраль 2024');
  });
});

describe("a period whose ends the phone's own calendar changes", () => {
  const march = new DateRange({ from: '2024-03-01', to: '2024-03-10' });

  it.each([
    {
      first: true,
      shown: ['Первая дата', '2024-03-01', '2021-03-15', '2024-03-10'],
      changed: new DateRange({ from: '2024-03-05', to: '2024-03-10' }),
    },
    {
      first: false,
      shown: ['Вторая дата', '2024-03-10', '2024-03-01', '2024-03-14'],
      changed: new DateRange({ from: '2024-03-01', to: '2024-03-05' }),
    },
  ])('asks within its bounds: $shown', async ({ first, shown, changed }) => {
    const model = new DateRangeControlModel('Period', march, { maxDate: '14.03.2024' });
    const view = TestBed.createComponent(DateRangePickerControl);
    view.componentRef.setInput('model', model);
    const open = vi.spyOn(TestBed.inject(DateDialog), 'open');

    open.mockResolvedValueOnce('');
    await view.componentInstance.openDatePicker(first);
    expect(model.CurrentValue).toBe(march);
    const { titleText, date, minDate, maxDate } = open.mock.calls[0][0];
    expect([titleText, date, minDate, maxDate]).toEqual(shown);

    open.mockResolvedValueOnce('2024-03-05');
    await view.componentInstance.openDatePicker(first);
    expect(model.CurrentValue).toEqual(changed);

    open.mockRejectedValueOnce(new Error('No calendar'));
    await view.componentInstance.openDatePicker(first);
    expect(model.CurrentValue).toEqual(changed);
    expect(TestBed.inject(Layers).top()).toBeNull();
  });

  it('closes that calendar by a step back, and with its page', async () => {
    const view = TestBed.createComponent(DateRangePickerControl);
    const dialog = TestBed.inject(DateDialog);
    let answer = (_day: string): void => {};
    vi.spyOn(dialog, 'open').mockImplementation(() => new Promise((resolve) => (answer = resolve)));
    const close = vi.spyOn(dialog, 'close').mockImplementation(() => answer(''));

    const first = view.componentInstance.openDatePicker(true);
    expect(TestBed.inject(Layers).goBack()).toBe(true);
    await first;
    const second = view.componentInstance.openDatePicker(true);
    view.destroy();
    await second;
    expect(close).toHaveBeenCalledTimes(2);
  });
});

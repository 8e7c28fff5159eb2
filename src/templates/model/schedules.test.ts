/*
 * Checks the payment count, the autopayment form and the plan of a transfer by running the models
 * on loaded or typed values. A stored template or info model is loaded with fromModel or
 * fromTemplate, setFormValue plays the client, and toModel, toDto or toCheckModel gives what would
 * be sent or shown. Dates that matter relative to today come from inDays, while countPayments gets
 * its present moment as an argument.
 */
import { addDays, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { formatIsoWithOffset } from '@bank/core/dates/iso-with-offset';
import { AutoPaymentInfoModel, AutoPaymentPeriod as Period } from './auto-payment-info-model';
import { AutopaymentFormModel } from './autopayment-form-model';
import { countPayments } from './payment-count';
import { TemplateModel } from './template-model';
import { TemplatePlanFormModel } from './template-plan-form-model';
import { PlanPriority, TemplatePlanModel, TriggerPeriod } from './template-plan-model';
import { TemplateTriggerFormModel } from './template-trigger-form-model';

/**
 * Midnight of a day counted from today; a fixed date would drift into the past and change what the
 * forms count.
 */
const inDays = (count: number) => startOfDay(addDays(new Date(), count));

// Neither the day of now nor the end day counts: the 10th from 10 January to 10 March pays once,
// on 10 February. A day that a month lacks moves to its last one, so 31 from 1 February to 1 March
// pays on 28 February. In the last row both ends are Sundays, which leaves 0.
it.each([
  [Period.Monthly, 10, '2026-01-15T12:00', '2026-03-05', 1],
  [Period.Monthly, 10, '2026-01-05T12:00', '2026-03-20', 3],
  [Period.Monthly, 10, '2026-01-10T00:00', '2026-03-10', 1],
  [Period.Monthly, 10, '2026-01-20T12:00', '2026-01-25', 0],
  [Period.Monthly, 31, '2026-02-01T12:00', '2026-03-01', 1],
  [Period.Monthly, 31, '2026-02-28T12:00', '2026-04-30', 1],
  [Period.Monthly, 1, '2026-12-31T23:59', '2028-01-02', 13],
  // The 5th of January 2026 is a Monday.
  [Period.Weekly, 1, '2026-01-05T00:00', '2026-02-02', 3],
  [Period.Weekly, 7, '2026-01-05T08:00', '2026-02-02', 4],
  [Period.Weekly, 2, '2026-01-05T23:59', '2026-01-07', 1],
  [Period.Weekly, 7, '2026-01-04T12:00', '2026-01-11', 0],
])('period %s on day %s from %s to %s pays %s times', (period, day, now, end, count) =>
  expect(countPayments(period, day, new Date(`${end}T00:00`), new Date(now))).toBe(count),
);

describe('an autopayment', () => {
  const newForm = (onType = vi.fn()) => new AutopaymentFormModel(true, onType, 10, 5000);

  it('needs a day and an end, and its count follows the form at once', () => {
    const form = newForm();
    const count = () => [form.Valid, form.payNumber, form.getControl('ExpireDate').AdditionalLabel];
    expect(count()).toEqual([false, null, undefined]);
    form.setFormValue('PaymentPeriod', Period.Weekly);
    form.setFormValue('PaymentDay', 3);
    // Strictly between today and the 15th day from now lie 14 days, so a Wednesday falls there
    // exactly twice on whatever weekday the test runs.
    form.setFormValue('ExpireDate', inDays(15));
    expect(count()).toEqual([true, 2, 'Платеж будет совершен 2 раз(а)']);
    // Without an end there is nothing to count: payNumber goes back to null, not to 0, and the
    // label goes.
    form.setFormValue('Indefinitely', true);
    expect(count()).toEqual([true, null, undefined]);
    expect([form.getPeriod(), form.toModel().ExpireDate]).toEqual(['Каждую среду', null]);
    expect(form.toCheckModel()).toEqual([
      { Name: 'Периодичность', Value: 'Раз в неделю' },
      { Name: 'День недели', Value: 'Среда' },
    ]);
  });

  it('of the debt has no day until it is monthly, and 0 as its maximum is no limit', () => {
    const onType = vi.fn();
    const form = newForm(onType);
    form.setFormValue('PaymentDay', 5);
    form.setFormValue('Indefinitely', true);
    form.setFormValue('PaymentType', 2);
    expect(onType).toHaveBeenCalledWith(2);
    expect(form.toModel()).toMatchObject({ PaymentPeriod: 3, PaymentDay: null });
    // Each validity is read right after its value is set: 5 is below the limit of 10 and 5001
    // above that of 5000, yet 0 passes.
    expect(
      [5, 0, 10, 5001].map((most) => (form.setFormValue('MaxAmount', most), form.Valid)),
    ).toEqual([false, true, true, false]);
    form.setFormValue('PaymentPeriod', Period.Monthly);
    expect(form.getControl('PaymentDay')).toMatchObject({ Label: 'Дата платежа с', Visible: true });
  });

  it.each([
    new AutoPaymentInfoModel(1, Period.Weekly, 7, null, null, 0),
    new AutoPaymentInfoModel(2, Period.Monthly, 31, inDays(400), null, 1500),
  ])('gives back what it has loaded, whatever it held before (%#)', (info) => {
    const form = newForm();
    // A first load with other values in the same form: a 77 or a period left over from it would
    // break the equality.
    form.fromModel(new AutoPaymentInfoModel(2, Period.OnDebt, null, null, null, 77));
    form.fromModel(info);
    expect([form.toModel(), form.Valid]).toEqual([info, true]);
  });

  // No day lies strictly between today and tomorrow, and an end five days ago leaves none either,
  // so both count 0 while the form stays valid.
  it.each([
    new AutoPaymentInfoModel(1, Period.Weekly, 3, inDays(1), null, 0),
    new AutoPaymentInfoModel(2, Period.OnDebt, null, inDays(-5), null, 0),
  ])('that ends tomorrow, or is over, leaves paying by hand, but no save (%#)', (info) => {
    const form = newForm();
    form.fromModel(info);
    expect([form.Valid, form.payNumber]).toEqual([true, 0]);
  });
});

describe('the schedule of a transfer', () => {
  // A function, so that a test which edits a form starts from a template of its own.
  const stored = () =>
    new TemplateModel({
      ScheduleAttributes: {
        Properties: {
          Period: TriggerPeriod.quarter,
          Priority: PlanPriority.middle,
          NextExecutionDate: formatIsoWithOffset(inDays(5)),
          Postpone: true,
          LeftToExecuteCount: 5,
          RefinedAmounts: [{ Properties: { OperationNo: 3, Amount: 500 } }],
        },
      },
    });

  it('goes out at nine with its offset, three tries, and the corrections as an object', () => {
    const plan = Object.assign(new TemplatePlanModel(), stored().PlanModel, {
      ExecutionTriesCount: 9,
    });
    plan.NextExecutionDate = new Date(2027, 5, 1, 23, 30);
    // getTimezoneOffset counts minutes behind UTC: 210 is 3 hours 30, written -03:30. The mock is
    // restored before the expectation, so a mismatch cannot leave it to later tests.
    const offset = vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(210);
    const sent = plan.toDto();
    offset.mockRestore();
    expect(sent).toMatchObject({
      NextExecutionDate: '2027-06-01T09:00:00-03:30',
      ExecutionTriesCount: 3,
      RefinedAmounts: { 3: 500 },
    });
  });

  it('begins on the day that the bank keeps, wherever its client is by now', () => {
    // This is 12:30 UTC on 31 May, so a plain conversion to local time would give the day before
    // in a zone such as UTC.
    const NextExecutionDate = '2027-06-01T00:30:00+12:00';
    const plan = new TemplatePlanModel().fromDto({ Properties: { NextExecutionDate } });
    expect(plan.NextExecutionDate).toEqual(new Date(2027, 5, 1));
  });

  it('shows each correction once, and starts its count anew after it was endless', () => {
    const form = new TemplateTriggerFormModel();
    form.fromModel(stored().PlanModel!);
    // The second load has to replace the correction of the first, or there would be two.
    form.fromModel(stored().PlanModel!);
    expect([form.TriggerValues.length, form.toModel().LeftToExecuteCount, form.Valid]).toEqual([
      1,
      5,
      true,
    ]);
    expect(form.toCheckModel()).toEqual([
      { Name: 'Период', Value: 'Eжеквартально' },
      { Name: 'Следующая дата выполнения', Value: formatDate(inDays(5)) },
      { Name: 'Количество повторов операций', Value: '5' },
    ]);
    form.setFormValue('IsInfinitely', true);
    form.setFormValue('IsInfinitely', false);
    expect(form.toModel().LeftToExecuteCount).toBe(1);
    form.setFormValue('TriggerType', TriggerPeriod.single_operation);
    expect(form.toModel()).toMatchObject({ LeftToExecuteCount: undefined, RefinedAmounts: {} });
    expect(form.getControl('IsInfinitely').isLocked).toBe(true);
  });

  // inDays(5) makes a new Date object, so the first row passes just when dates are compared by
  // their time and not by identity. The others change one stored value: the day, the count of 5 or
  // the correction of 500.
  it.each<[string, (form: TemplateTriggerFormModel) => void, boolean]>([
    [
      'the same day chosen again',
      (form) => form.setFormValue('NextExecutionDate', inDays(5)),
      false,
    ],
    ['another day', (form) => form.setFormValue('NextExecutionDate', inDays(6)), true],
    ['another count', (form) => form.setFormValue('LeftToExecuteCount', '4'), true],
    ['a changed correction', (form) => form.TriggerValues[0].setFormValue('Amount', 500.01), true],
    ['a removed correction', (form) => form.rmRefinedAmounts(0), true],
  ])('%s is a change: %#', (_, edit, isChange) => {
    const form = new TemplatePlanFormModel('1_');
    form.fromTemplate(stored());
    expect(form.IsChange).toBe(false);
    edit(form.PlanForm!);
    expect(form.IsChange).toBe(isChange);
    // Emitting true drops the edit: the plan form matches DefPlan again.
    form.changeEditMode.next(true);
    expect([
      form.IsChange,
      form.PlanForm?.differsFrom(form.DefPlan!),
      form.editModeFormValid,
    ]).toEqual([false, false, true]);
  });

  it('is not changed by being shown, whatever the bank keeps that the form does not show', () => {
    // The bank keeps a count of 1 here, while the form gives undefined for a single operation, as
    // tested above; that gap must not pass for a change.
    const Properties = {
      Period: TriggerPeriod.single_operation,
      Priority: PlanPriority.high,
      NextExecutionDate: formatIsoWithOffset(inDays(5)),
      PartialExecution: true,
      LeftToExecuteCount: 1,
    };
    const form = new TemplatePlanFormModel('1_');
    form.fromTemplate(new TemplateModel({ ScheduleAttributes: { Properties } }));
    // When it is drawn, the list of periods announces its choice once more.
    form.PlanForm?.setFormValue('TriggerType', TriggerPeriod.single_operation);
    expect(form.IsChange).toBe(false);
  });

  // Switched off, a stored plan asks for deletion, while a template without one asks for nothing
  // and counts as unchanged. Switched on without a stored plan, the request carries a new one that
  // starts with the period 'month'.
  it.each([
    [stored(), false, { IsDeletePlanned: true, ScheduleAttributes: undefined }, true],
    [
      new TemplateModel({}),
      false,
      { IsDeletePlanned: false, ScheduleAttributes: undefined },
      false,
    ],
    [
      new TemplateModel({}),
      true,
      { IsDeletePlanned: undefined, ScheduleAttributes: { Period: 'month' } },
      true,
    ],
  ])(
    'its switch decides between saving and cancelling (%#)',
    (template, isPlanned, request, isChange) => {
      const form = new TemplatePlanFormModel('1_');
      form.fromTemplate(template);
      form.setFormValue('IsPlanned', isPlanned);
      expect(form.toModel()).toMatchObject({ TemplateId: '1_', ...request });
      expect(form.IsChange).toBe(isChange);
    },
  );
});

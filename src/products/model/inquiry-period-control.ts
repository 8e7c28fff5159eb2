import { DateRange } from '@bank/core/dates/date-range';
import { ControlModelOptions } from '@bank/forms/model/control-model-options';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { DateRangePresetName, presetOf } from '@bank/forms/pickers/date/date-range-presets';

/** The period of a statement that the bank makes. It starts as its first preset does: a month and a day. */
export function inquiryPeriodControl(options?: ControlModelOptions): DateRangeControlModel {
  const { month, quarter, half_year, year } = DateRangePresetName;
  const { start, end } = presetOf(month).value;
  const control = new DateRangeControlModel('DateRange', new DateRange({ from: start, to: end }), {
    label: 'Период',
    format: 'DD.MM.YY',
    maxDate: new Date(),
    ...options,
  });
  control.setRanges([month, quarter, half_year, year]);
  return control;
}

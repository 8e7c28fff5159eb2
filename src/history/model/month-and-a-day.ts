import { DateRange } from '@bank/core/dates/date-range';
import { DateRangePresetName, presetOf } from '@bank/forms/pickers/date/date-range-presets';

/** From one month and one day back to the end of today: the days of the preset "1 мес". */
export function monthAndADay(): DateRange {
  const { start, end } = presetOf(DateRangePresetName.month).value;
  return new DateRange({ from: start, to: end });
}

import { Directive } from '@angular/core';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { ControlComponentBase } from '../../../registry/control-component-base';
import { DateRangeControlModel } from '../date-range-control-model';
import { DateRangePreset, DateRangePresetName, presetOf } from '../date-range-presets';

/** What a period control offers the screens that hold it: the period and its texts. */
@Directive()
export abstract class DateRangePickerControlBase extends ControlComponentBase<DateRangeControlModel> {
  readonly DefaultRanges: readonly DateRangePreset[] = [
    presetOf(DateRangePresetName.two_days),
    presetOf(DateRangePresetName.week),
    presetOf(DateRangePresetName.month, 'Месяц'),
    presetOf(DateRangePresetName.quarter, 'Квартал'),
  ];

  get Data(): DateRange | null {
    return this.model()?.CurrentValue ?? null;
  }

  /** Goes straight into the reactive control, so the model's `UpdateCalendar` stays silent. */
  set Data(range: DateRange | null) {
    if (range) this.model()?.Control.setValue(range);
  }

  get FirstDate(): string {
    return formatDate(this.Data?.From);
  }

  get SecondDate(): string {
    return formatDate(this.Data?.To);
  }

  get TitleDate(): string {
    return this.Data?.toTitleString() ?? '... - ...';
  }

  get TitleDateWithoutAlias(): string {
    return this.Data?.toTitleString(false) ?? '... - ...';
  }

  setPredefinedRange({ value: { start, end } }: DateRangePreset): void {
    this.Data = new DateRange({ from: start, to: end });
  }
}

import { MaskOptions } from '@bank/ui-kit/masks/mask-options';
import { ControlModelOptions } from './control-model-options';
import { CalendarView } from './control-type';

export interface DatePickerOptions extends ControlModelOptions {
  /** How the date is written, such as "DD.MM.YYYY". */
  format: string;
  minDate: Date;
  maxDate: Date;
  /** The day that the calendar opens at. */
  initValue: Date;
  initialView: CalendarView;
  /** With `Months`, a tap on a month picks it instead of opening its days. */
  maxView?: CalendarView;
  disableWeekends?: boolean;
  /** A line under the field. */
  additionalLabel?: string;
  withtimezone: boolean;
  tvMask: MaskOptions;
}

export function defaultDatePickerOptions(): DatePickerOptions {
  return {
    placeholder: 'дд. мм. гггг',
    format: 'DD.MM.YYYY',
    minDate: new Date(1935, 0, 1),
    maxDate: new Date(2100, 0, 1),
    initValue: new Date(),
    initialView: CalendarView.Days,
    withtimezone: true,
    tvMask: { mask: '99.99.9999', emitOnComplete: true },
  };
}

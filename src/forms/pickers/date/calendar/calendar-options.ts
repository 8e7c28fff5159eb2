import { CalendarView } from '../../../model/control-type';

export interface CalendarOptions {
  /** The first day that can be picked. */
  minDate: Date;
  /** The last day that can be picked. */
  maxDate: Date;
  initialView: CalendarView;
  /** With `Months`, a tap on a month picks it instead of opening its days. */
  maxView?: CalendarView;
  disableWeekends?: boolean;
}

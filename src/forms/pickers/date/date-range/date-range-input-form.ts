import { FormControl, FormGroup } from '@angular/forms';
import { Subject } from 'rxjs';
import { daysBetween } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { parseTypedDate } from '@bank/core/dates/read-date';

export enum MissingEnd {
  To = 0,
  From = 1,
}

/** The two inputs in which a period is typed. */
export class DateRangeInputForm {
  readonly Form = new FormGroup({
    from: new FormControl('', { nonNullable: true }),
    to: new FormControl('', { nonNullable: true }),
  });
  /** The period after each edit. */
  readonly OnChange = new Subject<DateRange>();
  /** Follows `OnChange` when the edit has left the period without an end. */
  readonly OnBlur = new Subject<MissingEnd>();
  dateRange = new DateRange();

  constructor(readonly format: string) {}

  get FromDate(): string {
    return formatDate(this.dateRange.From, this.format);
  }

  get ToDate(): string {
    return formatDate(this.dateRange.To, this.format);
  }

  setData(range: DateRange, emit = true): void {
    this.dateRange = range;
    this.Form.setValue({ from: this.FromDate, to: this.ToDate }, { emitEvent: emit });
  }

  handleFocusFrom(): void {
    this.setData(new DateRange({ to: this.dateRange.To }));
  }

  handleFocusTo(): void {
    this.setData(new DateRange({ from: this.dateRange.From }));
  }

  /** Reads what was typed. A text that is no date, or would turn the period over, is dropped. */
  onBlur(): void {
    const texts = this.Form.getRawValue();
    let { From: from, To: to } = this.dateRange;
    const typedFrom = texts.from !== this.FromDate && parseTypedDate(texts.from, this.format);
    if (typedFrom && isInOrder(typedFrom, to)) from = typedFrom;
    const typedTo = texts.to !== this.ToDate && parseTypedDate(texts.to, this.format);
    if (typedTo && isInOrder(from, typedTo)) to = typedTo;

    this.setData(new DateRange({ from, to }));
    this.OnChange.next(this.dateRange);
    if (!from || !to) this.OnBlur.next(from ? MissingEnd.To : MissingEnd.From);
  }

  setReadonly(readonly: boolean): void {
    if (readonly) this.Form.disable({ emitEvent: false });
    else this.Form.enable({ emitEvent: false });
  }
}

/** True also while an end is missing. */
export function isInOrder(from: Date | undefined, to: Date | undefined): boolean {
  return !from || !to || daysBetween(from, to) >= 0;
}

import { FormControl, FormGroup } from '@angular/forms';
import { Subject } from 'rxjs';
import { daysBetween } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange, DateRangeOptions } from '@bank/core/dates/date-range';
import { parseTypedDate } from '@bank/core/dates/read-date';
import { tracked } from '@bank/core/reactive/tracked';

export enum MissingEnd {
  To = 0,
  From = 1,
}

const noDate = 'Недопустимый формат даты';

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
  /** Why the last typed date was dropped, until the period changes. */
  @tracked accessor refusal = '';
  /** The date that was dropped for the other end's sake. Whoever moves a period on types that one next. */
  private _dropped: DateRangeOptions = {};

  constructor(readonly format: string) {}

  get FromDate(): string {
    return formatDate(this.dateRange.From, this.format);
  }

  get ToDate(): string {
    return formatDate(this.dateRange.To, this.format);
  }

  setData(range: DateRange, emit = true): void {
    this.dateRange = range;
    this.refusal = '';
    this._dropped = {};
    this.Form.setValue({ from: this.FromDate, to: this.ToDate }, { emitEvent: emit });
  }

  handleFocusFrom(): void {
    const { to } = this._dropped;
    this._startTyping({ to: to ?? this.dateRange.To }, !!to);
  }

  handleFocusTo(): void {
    const { from } = this._dropped;
    this._startTyping({ from: from ?? this.dateRange.From }, !!from);
  }

  /** Reads what was typed. A text that is no date, or would turn the period over, is dropped. */
  onBlur(): void {
    const texts = this.Form.getRawValue();
    let { From: from, To: to } = this.dateRange;
    let refusal = '';
    let dropped = this._dropped;
    if (texts.from && texts.from !== this.FromDate) {
      const typed = parseTypedDate(texts.from, this.format);
      if (typed && isInOrder(typed, to)) from = typed;
      else refusal = typed ? 'Начало периода не может быть позже его конца' : noDate;
      dropped = refusal ? { from: typed } : {};
    }
    if (texts.to && texts.to !== this.ToDate) {
      const typed = parseTypedDate(texts.to, this.format);
      if (typed && isInOrder(from, typed)) to = typed;
      else refusal = typed ? 'Конец периода не может быть раньше его начала' : noDate;
      dropped = refusal ? { to: typed } : {};
    }

    this.setData(new DateRange({ from, to }));
    this.OnChange.next(this.dateRange);
    if (!from || !to) this.OnBlur.next(from ? MissingEnd.To : MissingEnd.From);
    this.refusal = refusal;
    this._dropped = dropped;
  }

  setReadonly(readonly: boolean): void {
    if (readonly) this.Form.disable({ emitEvent: false });
    else this.Form.enable({ emitEvent: false });
  }

  /** The step from one input to the other must not take a refusal away unread that still holds. */
  private _startTyping(range: DateRangeOptions, takesDropped: boolean): void {
    const refusal = takesDropped ? '' : this.refusal;
    this.setData(new DateRange(range));
    this.refusal = refusal;
  }
}

/** True also while an end is missing. */
export function isInOrder(from: Date | undefined, to: Date | undefined): boolean {
  return !from || !to || daysBetween(from, to) >= 0;
}

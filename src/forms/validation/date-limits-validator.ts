/*
 * Builds form validators that hold a date, or both ends of a period, between two days, the limits
 * themselves included. The constructor prepares the messages once; both public methods return
 * functions that go through the same private check, which yields an error or null.
 */
import { ValidationErrors, ValidatorFn } from '@angular/forms';
import { isValidDate, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseByPattern } from '@bank/core/dates/read-date';

/** Checks dates and periods against the first and the last day that may be chosen. */
export class DateLimitsValidator {
  private readonly _minText: string;
  private readonly _maxText: string;
  private readonly _formatText = 'Недопустимый формат даты';
  private readonly _rangeFormatText = 'Недопустимый формат промежутка дат';

  constructor(
    private readonly _minDate: Date,
    private readonly _maxDate: Date,
    private readonly _format: string,
  ) {
    this._minText = `Дата не может быть ранее, чем ${formatDate(_minDate, _format)}`;
    this._maxText = `Дата не может быть позднее, чем ${formatDate(_maxDate, _format)}`;
  }

  isValidMinMaxDate(): ValidatorFn {
    return ({ value }) => (value ? this._check(value, this._formatText) : null);
  }

  /** For a period with `From` and `To`; a period that is still open at one end is checked at the other. */
  isValidMinMaxDateRange(): ValidatorFn {
    return ({ value }) => {
      if (!value) return null;
      // Drops a missing end. With both missing, as in an object without From and To, the value
      // counts as a wrong format instead of passing.
      const ends = [value.From, value.To].filter(Boolean);
      if (!ends.length) return this._error(this._rangeFormatText);
      // If both ends are at fault, the error of From is the one reported.
      return (
        ends.map((end) => this._check(end, this._rangeFormatText)).find((error) => error) ?? null
      );
    };
  }

  private _check(value: unknown, formatText: string): ValidationErrors | null {
    const date = value instanceof Date ? value : parseByPattern(String(value), this._format);
    if (!isValidDate(date)) return this._error(formatText);
    // Cutting off the time makes the last day count in full: with a limit of 31.03 at 12:00, 31.03
    // at 18:00 still passes.
    const day = startOfDay(date);
    if (day > startOfDay(this._maxDate)) return this._error(this._maxText);
    return day < startOfDay(this._minDate) ? this._error(this._minText) : null;
  }

  private _error(message: string): ValidationErrors {
    return { fileFormat: { message } };
  }
}

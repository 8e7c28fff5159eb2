import { ValidatorFn } from '@angular/forms';
import { parseDate, parseDateMulti } from '@bank/core/dates/read-date';
import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import { ControlModel } from '../../model/control-model';
import { ChangeOptions } from '../../model/control-model-options';
import { ControlType } from '../../model/control-type';
import { DatePickerOptions, defaultDatePickerOptions } from '../../model/date-picker-options';
import { DateLimitsValidator } from '../../validation/date-limits-validator';

/** One calendar day between two limits. A picked day is its local midnight. */
export class DateControlModel extends ControlModel<Date | null> {
  declare ControlOptions: DatePickerOptions;
  /** A line under the field. */
  @tracked accessor AdditionalLabel: string | undefined;
  /** The field's text while it names no date. */
  invalidValue = '';

  constructor(
    name: string,
    given: Date | string | null | undefined,
    options: Partial<DatePickerOptions>,
  ) {
    const value = dayOf(given);
    const present = Object.entries(options).filter(([, option]) => !isNil(option));
    super(name, ControlType.Date, value, {
      ...defaultDatePickerOptions(),
      ...Object.fromEntries(present),
    });
    this.start(value, this.ControlOptions);
    // A given day outside the limits shows its message at once.
    if (value) this.Control.markAsTouched();
  }

  /** A text is read as a date; one that names none empties the field. */
  override setValue(value: Date | string | null | undefined, emit = true, touch = true): void {
    super.setValue(dayOf(value), emit, touch);
  }

  /** Takes `additionalLabel` alone; other options are changed with `replaceOptions`. */
  override setOptions(options?: Partial<DatePickerOptions>, change?: ChangeOptions): void {
    const own = this.ControlOptions;
    own.additionalLabel = options?.additionalLabel ?? own.additionalLabel;
    super.setOptions(own, change);
    this.AdditionalLabel = own.additionalLabel;
  }

  protected override getValidators(options?: Partial<DatePickerOptions>): ValidatorFn[] {
    const { minDate, maxDate, format } = this.ControlOptions;
    const limits = new DateLimitsValidator(minDate, maxDate, format);
    return [...super.getValidators(options), limits.isValidMinMaxDate()];
  }
}

function dayOf(value: Date | string | null | undefined): Date | null | undefined {
  return typeof value === 'string' ? (parseDateMulti(value) ?? parseDate(value)) : value;
}

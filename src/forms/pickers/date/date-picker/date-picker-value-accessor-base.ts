import { Directive, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlValueAccessor } from '@angular/forms';
import { clampDay, isValidDate, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseByPattern } from '@bank/core/dates/read-date';
import { ControlModel } from '../../../model/control-model';
import { ControlType } from '../../../model/control-type';
import { SelectedDatesModel } from '../../../model/selected-dates-model';
import { ControlSize } from '../../../registry/control-component-base';
import { CalendarModel } from '../calendar/calendar-model';
import { CalendarOptions } from '../calendar/calendar-options';
import { DateControlModel } from '../date-control-model';

/** What a date field does: it shows the form's day, and gives the form the day picked in its calendar. */
@Directive()
export abstract class DatePickerValueAccessorBase implements ControlValueAccessor {
  readonly model = input.required<DateControlModel>();
  readonly size = input<ControlSize>('m');

  /** The text in the field. */
  readonly datepickerInput = new ControlModel<string>('Date', ControlType.Text, '');
  readonly showDatepicker = signal(false);
  /** The calendar of the last opening. */
  calendar: CalendarModel | undefined;

  private _onChange?: (date: Date | null) => void;
  private _onTouched?: () => void;

  constructor() {
    this.datepickerInput.ValueChanges.pipe(takeUntilDestroyed()).subscribe((text) =>
      this._readText(text),
    );
  }

  get optionsCalendar(): CalendarOptions {
    const { minDate, maxDate, initialView, maxView, disableWeekends } = this.model().ControlOptions;
    return { minDate, maxDate, initialView, maxView, disableWeekends };
  }

  writeValue(date: Date | null): void {
    this.printValueInInput(date);
    if (!this.calendar) return;
    this.calendar.selectDates = selectionOf(date);
    this.calendar.currentDates = selectionOf(date);
    this.calendar.updateCalendar(this.calendar.currentDates);
  }

  registerOnChange(onChange: (date: Date | null) => void): void {
    this._onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this._onTouched = onTouched;
  }

  /** The client turns to the field: a new calendar opens. */
  onFocus(): void {
    const model = this.model();
    if (model.isLocked || this.showDatepicker()) return;
    const calendar = this.initCalendar(model);
    model.Focus.next();
    this.showDatepicker.set(true);
    this.showCalendar(calendar);
  }

  onBlur(): void {
    const model = this.model();
    if (!model.Readonly || !model.Disabled) model.OnBlur.next(undefined);
    this.printValueInInput(model.CurrentValue);
  }

  /** The client leaves the field, with or without a pick. */
  onCancel(): void {
    this.showDatepicker.set(false);
    this.hideCalendar();
    this.onBlur();
    this._onTouched?.();
  }

  initCalendar(model: DateControlModel): CalendarModel {
    const selection = selectionOf(model.Control.valid ? model.CurrentValue : null);
    const first = selection.dates[0] ?? model.ControlOptions.initValue;
    const shown = this.setInitDefaultDateCalendar(first);
    return (this.calendar = new CalendarModel(selection, shown, this.optionsCalendar));
  }

  /** The date, brought inside the limits. */
  setInitDefaultDateCalendar(date: Date): Date {
    const { minDate, maxDate } = this.model().ControlOptions;
    return clampDay(date, minDate, maxDate);
  }

  /** The day goes to the form as it is: through the field's text, a two-digit year would lose its century. */
  setValueFromCalendar(selection: SelectedDatesModel): void {
    if (this.model().isLocked) this.onCancel();
    else this.setValue(selection);
  }

  setValue(selection: SelectedDatesModel): void {
    const date = selection.toResult()?.[0];
    this.model().invalidValue = '';
    this._onChange?.(date ? startOfDay(date) : null);
    this.onCancel();
  }

  removeValue(): void {
    if (!this.model().isLocked) this.setValue(selectionOf(null));
  }

  printValueInInput(date: Date | null): void {
    const { invalidValue, ControlOptions } = this.model();
    const text = invalidValue || formatDate(date, ControlOptions.format);
    this.datepickerInput.setValue(text, false, false);
  }

  protected abstract showCalendar(calendar: CalendarModel): void;

  protected abstract hideCalendar(): void;

  private _readText(text: string): void {
    const model = this.model();
    const date = parseByPattern(text, model.ControlOptions.format);
    if (date || !text) {
      this.setValue(selectionOf(date));
    } else {
      model.invalidValue = text;
      model.Control.setErrors({ ...model.Control.errors, pattern: true });
    }
  }
}

function selectionOf(date: Date | null): SelectedDatesModel {
  return new SelectedDatesModel(isValidDate(date) ? [date] : [], 1);
}

import { Component, computed, ElementRef, viewChild, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ControlSheet } from '../../../controls/choosing/control-sheet';
import { ControlField } from '../../../controls/control-frame/control-field.directive';
import { CalendarModel } from '../calendar/calendar-model';
import { DatePickerModalComponent } from './date-picker-modal';
import { DatePickerValueAccessorBase } from './date-picker-value-accessor-base';

/** The date field. A tap, Enter, Space or the down arrow opens its calendar; Tab passes it by. */
@Component({
  selector: 'tv-date-picker-value-accessor',
  imports: [ControlField, SvgComponent],
  templateUrl: './date-picker-value-accessor.html',
  styleUrl: './date-picker-value-accessor.scss',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: DatePickerValueAccessor, multi: true }],
  encapsulation: ViewEncapsulation.None,
})
export class DatePickerValueAccessor extends DatePickerValueAccessorBase {
  protected readonly canClear = computed(
    () => !!this.model().CurrentValue && !this.model().isLocked,
  );

  private readonly _input = viewChild.required<ElementRef<HTMLInputElement>>('input');
  private readonly _sheet = new ControlSheet();

  /** Opens the calendar from the field, to which the focus returns afterwards. */
  setFocusOnInput(event?: Event): void {
    event?.preventDefault();
    this._input().nativeElement.focus();
    this.onFocus();
  }

  /** The cross leaves with the value, so the field takes the focus. */
  protected clear(): void {
    this.removeValue();
    this._input().nativeElement.focus();
  }

  protected leave(): void {
    if (!this.showDatepicker()) this.onCancel();
  }

  protected showCalendar(calendar: CalendarModel): void {
    const modal = this._sheet.open(DatePickerModalComponent, { onDismiss: () => this.onCancel() });
    if (!modal) return this.onCancel();
    modal.initialize(calendar, this.model().Label);
    modal.changeDate.subscribe((selection) => this.setValueFromCalendar(selection));
  }

  protected hideCalendar(): void {
    this._sheet.close();
  }
}

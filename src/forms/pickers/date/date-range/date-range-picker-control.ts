/*
 * Joins the scrolling picker to the form's model and passes the picker's events on to the host. A
 * chosen period goes from the picker into the control and comes back through the `dateRange`
 * input, while changes announced by the model's `UpdateCalendar` are pushed into the picker
 * directly.
 */
import { Component, output, viewChild, ViewEncapsulation } from '@angular/core';
import { DateRange } from '@bank/core/dates/date-range';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import { DateRangeControlModel } from '../date-range-control-model';
import { DateRangePickerControlBase } from './date-range-picker-control-base';
import { DateRangePickerScroll } from './date-range-picker-scroll';

/** The form control of a period. */
@Component({
  selector: 'date-range-picker-control',
  imports: [ControlFrame, DateRangePickerScroll],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <date-range-picker-scroll
          form-control
          [field]="model"
          [size]="size()"
          [dateRange]="model.CurrentValue"
          [readOnly]="model.isLocked"
          [options]="model.Options"
          (dateRangeChange)="rangeSelected($event)"
          (closeCalendar)="close()"
          (reset)="resetToDefault()"
          (cancel)="onCancel()"
          (toggleCalendar)="toggleCalendar($event)"
        />
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DateRangePickerControl extends DateRangePickerControlBase {
  /** A period was applied. */
  readonly closeCalendar = output();
  /** The default period is about to be set. */
  readonly resetCalendar = output();
  /** The sheet was dismissed. */
  readonly cancel = output();
  /** The field has opened or closed the sheet. */
  readonly toggledCalendar = output<boolean>();

  /**
   * Undefined until `shown()` yields a model and the template draws the picker, hence the guards
   * at each use.
   */
  private readonly _picker = viewChild(DateRangePickerScroll);

  rangeSelected(range: DateRange): void {
    // Goes through the inherited setter, so the picker is not told again of a period it has just
    // reported.
    this.Data = range;
    // Setting a value from code does not mark a control as touched, so it is done here.
    this.model()?.Control.markAsTouched();
  }

  close(): void {
    this.closeCalendar.emit();
  }

  resetToDefault(): void {
    // Emitted before the model changes: a synchronous listener can still read the old period.
    this.resetCalendar.emit();
    this.model()?.resetToDefault();
    const picker = this._picker();
    if (!picker) return;
    picker.showDatepicker = false;
    // Comes last because the new tabs copy the `Selected` flags of the ranges as they stand at
    // this moment.
    picker.initTabs();
  }

  onCancel(): void {
    this.cancel.emit();
  }

  toggleCalendar(isOpen: boolean): void {
    this.toggledCalendar.emit(isOpen);
  }

  /** Closes an open sheet and opens a closed one. */
  closeDatePicker(): void {
    this._picker()?.toggleShowDatepicker();
  }

  protected override onSetModel(model: DateRangeControlModel): void {
    // The picker is looked up at each event, not once, since it may be drawn after the model is
    // set.
    this.listen(model.UpdateCalendar, (range) => this._picker()?.setDateRange(range));
  }
}

import { Component, signal, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SelectedDatesModel } from '../../../model/selected-dates-model';
import { CalendarComponent } from '../calendar/calendar';
import { CalendarModel } from '../calendar/calendar-model';

/** The sheet of a date field: its calendar alone, named by the field's label. */
@Component({
  selector: 'date-picker-modal',
  imports: [CalendarComponent],
  template: `
    @if (model(); as model) {
      <tv-calendar
        id="date-calendar"
        role="group"
        [attr.aria-label]="title()"
        [model]="model"
        (dateSelected)="onSelectDate($event)"
      />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DatePickerModalComponent extends ModalComponentBase {
  readonly changeDate = new Subject<SelectedDatesModel>();

  protected readonly model = signal<CalendarModel | null>(null);
  protected readonly title = signal('');

  override initialize(model: CalendarModel, title = ''): void {
    this.model.set(model);
    this.title.set(title || 'Дата');
  }

  onSelectDate(selection: SelectedDatesModel): void {
    this.changeDate.next(selection);
  }
}

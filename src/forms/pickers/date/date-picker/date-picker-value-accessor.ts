import {
  Component,
  computed,
  ElementRef,
  inject,
  OnDestroy,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ModalContainer, ModalService } from '@bank/core/modal/modal.service';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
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
export class DatePickerValueAccessor extends DatePickerValueAccessorBase implements OnDestroy {
  protected readonly canClear = computed(
    () => !!this.model().CurrentValue && !this.model().isLocked,
  );

  private readonly _modals = inject(ModalService);
  private readonly _input = viewChild.required<ElementRef<HTMLInputElement>>('input');
  private _sheet: ModalContainer<DatePickerModalComponent> | null = null;

  ngOnDestroy(): void {
    this.hideCalendar();
  }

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
    const sheet = this._modals.showControlModal(DatePickerModalComponent);
    const modal = sheet?.InnerComponent;
    if (!modal) return this.onCancel();
    const dismiss = (): void => {
      if (this.calendar !== calendar || !this._sheet) return;
      this._sheet = null;
      this.onCancel();
    };
    this._sheet = sheet;
    modal.instance.initialize(calendar, this.model().Label);
    modal.instance.changeDate.subscribe((selection) => this.setValueFromCalendar(selection));
    sheet.onClose.subscribe(dismiss);
    // Another picker may take the place without a word.
    modal.onDestroy(dismiss);
    void sheet.open({ heightModal: 'auto' });
  }

  protected hideCalendar(): void {
    const sheet = this._sheet;
    this._sheet = null;
    sheet?.close();
  }
}

import { Component, OnChanges, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import { FormControlComponentBase } from '../../../registry/form-control-component-base';
import { DateControlModel } from '../date-control-model';
import { DatePickerValueAccessor } from './date-picker-value-accessor';

/** The form control of one calendar day. */
@Component({
  selector: 'tv-date-picker-control',
  imports: [ControlFrame, DatePickerValueAccessor, ReactiveFormsModule],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <tv-date-picker-value-accessor
          form-control
          [model]="model"
          [size]="size()"
          [formControl]="model.Control"
        />
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DatePickerControl
  extends FormControlComponentBase<DateControlModel>
  implements OnChanges
{
  // A date's options are its model's alone: the `options` input is not laid over them.
  // eslint-disable-next-line @angular-eslint/no-empty-lifecycle-method
  override ngOnChanges(): void {}
}

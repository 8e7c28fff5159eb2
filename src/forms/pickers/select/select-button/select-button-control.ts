/*
 * Ties a select's model to a row of buttons while the model is visible. The row is bound to the
 * model's reactive control: a tap goes through `choose` into that control, and a value written by
 * the form comes back through `writeValue`. A locked model leaves the row drawn but disables its
 * buttons.
 */
import { Component, output, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import { SelectControlModel } from '../../../model/select-control-model';
import { SelectItemModel } from '../../../model/select-item-model';
import { FormControlComponentBase } from '../../../registry/form-control-component-base';
import { SelectButton } from './select-button';

/** A select's model as segmented buttons. It has no type name: screens place it themselves. */
@Component({
  selector: 'select-button-control',
  imports: [ControlFrame, ReactiveFormsModule, SelectButton],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <select-button
          form-control
          [formControl]="model.Control"
          [label]="model.Label"
          [options]="model.ListItems"
          [readonly]="model.isLocked"
          (selectedValueChanged)="selectedValueChanged.emit($event)"
        />
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectButtonControl extends FormControlComponentBase<SelectControlModel> {
  /**
   * Repeats what the row emits, so it fires after a tap and also when the form writes a value;
   * null means the selection was emptied.
   */
  readonly selectedValueChanged = output<SelectItemModel | null>();
}

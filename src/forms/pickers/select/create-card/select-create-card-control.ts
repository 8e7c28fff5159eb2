/*
 * Draws a select model inside the common control frame and lets the model's `Multi` decide between
 * a field for several options and one for a single account. Both fields bind to the model's own
 * `Control`, so values travel between form and field by Angular's value accessor and not through
 * this class. Nothing is drawn while `shown()` gives no model.
 */
import { Component, output, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import { SelectControlModel } from '../../../model/select-control-model';
import { FormControlComponentBase } from '../../../registry/form-control-component-base';
import { SelectSimpleMulti } from '../multi/select-simple-multi';
import { SelectCreateCard } from './select-create-card';

/** The account of a new card. It has no type name: screens place it themselves. */
@Component({
  selector: 'select-create-card-control',
  imports: [ControlFrame, ReactiveFormsModule, SelectCreateCard, SelectSimpleMulti],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        @if (model.Multi) {
          <tv-select-simple-multi
            form-control
            [formControl]="model.Control"
            [placeholder]="model.Placeholder"
            [options]="model.ListItems"
            [readonly]="model.isLocked"
            [size]="size()"
          />
        } @else {
          <tv-select-create-card
            form-control
            [formControl]="model.Control"
            [placeholder]="model.Placeholder"
            [options]="model.ListItems"
            [readonly]="model.isLocked"
            [size]="size()"
            [itemNamesForShow]="model.ItemNamesForShow"
            [resultValue]="model.ResultValue"
            [showDescription]="model.ShowDescription"
            (selectedValueChanged)="selectedValueChanged.emit($event)"
          />
        }
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectCreateCardControl extends FormControlComponentBase<SelectControlModel> {
  /**
   * Passes on what the single select emits, with null for a reset. The field for several options
   * isn't bound to it, so with `Multi` set a listener has to follow the model's `Control` instead.
   */
  readonly selectedValueChanged = output<unknown>();
}

/*
 * Draws a select's model with one of two fields, chosen by `Multi`. Both are bound to the same
 * reactive control, so the form's value travels through that control and not through this
 * component. The three inputs and the output here reach only the single field and do nothing for a
 * choice of several.
 */
import { booleanAttribute, Component, input, output, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ModalHeight } from '@bank/core/modal/modal.service';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import { SelectControlModel } from '../../../model/select-control-model';
import { FormControlComponentBase } from '../../../registry/form-control-component-base';
import { SelectSimpleMulti } from '../multi/select-simple-multi';
import { SelectSimple } from './select-simple';

/** A choice of one item, or of several when the model says so. */
@Component({
  selector: 'select-control',
  imports: [ControlFrame, ReactiveFormsModule, SelectSimple, SelectSimpleMulti],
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
          <tv-select-simple
            form-control
            [formControl]="model.Control"
            [placeholder]="model.Placeholder"
            [options]="model.ListItems"
            [readonly]="model.isLocked"
            [size]="size()"
            [itemNamesForShow]="model.ItemNamesForShow"
            [resultValue]="model.ResultValue"
            [showDescription]="model.ShowDescription"
            [valuePrefix]="model.ValuePrefix"
            [valueSuffix]="model.ValueSuffix"
            [searchMode]="searchMode()"
            [searchPlaceholder]="searchPlaceholder()"
            [modalSize]="modalSize()"
            (selectedValueChanged)="selectedValueChanged.emit($event)"
          />
        }
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectControl extends FormControlComponentBase<SelectControlModel> {
  /**
   * `generic-control` hands over just the model and the form, so a select drawn by its type name
   * keeps the defaults of these inputs. A screen that wants the search places `select-control`
   * itself; a bare `searchMode` attribute counts as true.
   */
  readonly searchMode = input(false, { transform: booleanAttribute });
  /**
   * Left undefined or empty, it gives way to the list's own wording.
   */
  readonly searchPlaceholder = input<string>();
  /**
   * Passed on unchanged to the call that opens the list.
   */
  readonly modalSize = input<ModalHeight>();
  /** The single field's selection, also one that the form has written. */
  readonly selectedValueChanged = output<unknown>();
}

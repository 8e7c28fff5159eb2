import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { log } from '@bank/core/diagnostics/log';
import { ControlModel } from '../model/control-model';
import { ControlType } from '../model/control-type';
import { FormControlFactoryService } from './form-control-factory.service';

/** Draws any control by the type name of its model. */
@Component({
  selector: 'generic-control',
  imports: [NgComponentOutlet],
  template: `
    @for (shown of drawn(); track shown.model) {
      <ng-container
        *ngComponentOutlet="shown.component; inputs: { model: shown.model, form: form() }"
      />
    }
    @if (innerControls()?.[0]?.Visible) {
      <div class="generic-control__inner">
        @for (inner of innerControls(); track inner) {
          <generic-control [model]="inner" [form]="form()" />
        }
      </div>
    }
    <ng-content />
  `,
  styleUrl: './generic-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class GenericControl {
  readonly model = input<ControlModel | null>();
  readonly form = input<FormGroup>();
  /** Controls that depend on the main one, drawn right under it. */
  readonly innerControls = input<readonly ControlModel[]>();

  private readonly _factory = inject(FormControlFactoryService);

  /** None or one: a list, so that each model gets a control of its own. */
  protected readonly drawn = computed(() => {
    const model = this.model();
    if (!model) return [];
    const component = this._factory.getControl(model.Type);
    if (component) return [{ model, component }];
    if (model.Type !== ControlType.Hidden) {
      log(`"${model.Name}" is not drawn: no control is registered for "${model.Type}"`);
    }
    return [];
  });
}

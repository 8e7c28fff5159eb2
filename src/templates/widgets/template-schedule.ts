import { Component, input, ViewEncapsulation } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { TemplateTriggerFormModel } from '../model/template-trigger-form-model';
import { TemplatePlanComponent } from './template-plan/template-plan';

/** The switch of a schedule, and the schedule under it while it is on. */
@Component({
  selector: 'template-schedule',
  imports: [SwitchToggleControl, TemplatePlanComponent],
  template: `
    <switch-toggle-control [model]="isPlanned()" [form]="form()" />
    @if (plan(); as plan) {
      <tv-template-plan
        animate.enter="soft-height-enter"
        animate.leave="soft-height-leave"
        [model]="plan"
        [currency]="currency()"
      />
    }
  `,
  styles: 'template-schedule { display: block; }',
  encapsulation: ViewEncapsulation.None,
})
export class TemplateScheduleComponent {
  readonly isPlanned = input.required<ToggleControlModel | null>();
  readonly form = input.required<FormGroup>();
  readonly plan = input<TemplateTriggerFormModel>();
  /** Of the template's amount; roubles unless named. */
  readonly currency = input<string>();
}

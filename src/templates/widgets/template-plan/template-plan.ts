import { Component, effect, input, ViewEncapsulation } from '@angular/core';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { TemplateTriggerFormModel } from '../../model/template-trigger-form-model';

/** The schedule of a transfer or a payment order, with the amounts of single executions. */
@Component({
  selector: 'tv-template-plan',
  imports: [GenericControl],
  template: `
    @if (model(); as plan) {
      <generic-control [model]="control('TriggerType')" [form]="plan.Form" />
      <generic-control [model]="control('NextExecutionDate')" [form]="plan.Form" />
      @if (!control('IsInfinitely')?.isLocked) {
        <generic-control [model]="control('IsInfinitely')" [form]="plan.Form" />
      }
      @if (control('LeftToExecuteCount'); as count) {
        <generic-control [model]="count" [form]="plan.Form" />
      }
      <generic-control [model]="control('NeedNotify')" [form]="plan.Form" />
      @for (correction of plan.TriggerValues; track correction) {
        <div class="template-plan__correction">
          @for (field of correction.Controls; track field) {
            <generic-control [model]="field" [form]="correction.Form" />
          }
          <button
            type="button"
            class="template-plan__remove"
            (click)="plan.rmRefinedAmounts($index)"
          >
            Удалить
          </button>
        </div>
      }
    }
  `,
  styleUrl: './template-plan.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TemplatePlanComponent {
  readonly model = input<TemplateTriggerFormModel>();
  readonly currency = input<string>();

  constructor() {
    effect(() => {
      const currency = this.currency() ?? CoreConstants.BaseCode['RUR'];
      for (const correction of this.model()?.TriggerValues ?? []) {
        correction.getControl<AmountControlModel>('Amount')?.setCurrency(currency);
      }
    });
  }

  protected control(name: string): ControlModel | undefined {
    return this.model()?.ControlsMap.get(name);
  }
}

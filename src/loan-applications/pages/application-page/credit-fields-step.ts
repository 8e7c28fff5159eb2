import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CreditCreateStepModel } from '../../model/credit-create-step-model';
import { CreditStepActionsComponent } from './credit-step-actions';

/** A step of nothing but fields: personal data, addresses, additional information. */
@Component({
  selector: 'credit-fields-step',
  imports: [CreditStepActionsComponent, GenericControl, LoaderComponent],
  template: `
    @let step = model();
    @if (step.loading) {
      <loader class="credit-create-form__waiting" [loading]="true" typeBg="transparent" />
    } @else {
      <div class="credit-create-form__fields-container">
        @for (control of step.genericControls; track control) {
          @if (control.Visible) {
            <generic-control [model]="control" [form]="step.Form" />
          }
        }
      </div>
      <credit-step-actions
        [model]="step"
        [enabled]="step.isValid"
        (nextStepClick)="nextStepClick.emit()"
      />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditFieldsStepComponent {
  readonly model = input.required<CreditCreateStepModel>();
  readonly nextStepClick = output();
}

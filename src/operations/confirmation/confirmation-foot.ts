import { Component, input, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SecondsToTimePipe } from '@bank/ui-kit/pipes/seconds-to-time.pipe';
import { OperationFactsComponent } from '../check/operation-facts';
import { ConfirmationStep } from './confirmation-step';

/** What a confirmation dialog tells its lower part, and what the buttons there do. */
export interface ConfirmationFootHost {
  readonly showError: boolean;
  readonly errorText: string | undefined;
  readonly valid: boolean;
  confirm(): void;
  exit(): void;
}

/** Below a confirmation's fields: its failure, count-down, summary, projected notice and buttons. */
@Component({
  selector: 'confirmation-foot',
  imports: [
    AlertComponent,
    OperationFactsComponent,
    SecondsToTimePipe,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './confirmation-foot.html',
  encapsulation: ViewEncapsulation.None,
})
export class ConfirmationFoot {
  readonly step = input.required<ConfirmationStep>();
  readonly dialog = input.required<ConfirmationFootHost>();
  /** The failure is told further up already. */
  readonly isErrorTold = input(false);
}

import { Component, inject, ViewEncapsulation } from '@angular/core';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { ConfirmationDialogBase } from '../confirmation/confirmation-dialog-base';
import { ConfirmationFoot } from '../confirmation/confirmation-foot';
import { OtpCodeService } from '../confirmation/otp-code.service';
import { CODE_LENGTH, ConfirmationViewModel } from './confirmation-view-model';

/** The dialog of the older flow. A code from a message is filled in; the client confirms it. */
@Component({
  imports: [AlertComponent, ConfirmationFoot, GenericControl, LoaderComponent],
  templateUrl: './confirmation-dialog.html',
  styleUrl: '../confirmation/confirmation.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ConfirmationDialogComponent extends ConfirmationDialogBase<ConfirmationViewModel> {
  protected readonly textOnly = ['Header', 'Aside'];
  private readonly _codes = inject(OtpCodeService);

  override initialize(model: ConfirmationViewModel): void {
    super.initialize(model);
    const field = model.getControl('OTP');
    if (!field) return;
    this.listen(this._codes.getCode(CODE_LENGTH), ({ code }) => {
      if (this.isFirstTime && !field.Readonly) field.setValue(code);
    });
  }

  protected override afterConfirm(step: ConfirmationViewModel): void {
    step.getControl('OTP')?.setReadonly(true);
  }
}

import { Component, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { delay, filter, Subject } from 'rxjs';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SecondsToTimePipe } from '@bank/ui-kit/pipes/seconds-to-time.pipe';
import { CodeCells } from '../confirmation/code-cells';
import { ConfirmationDialogBase } from '../confirmation/confirmation-dialog-base';
import { ConfirmationFoot } from '../confirmation/confirmation-foot';
import { OtpCodeService } from '../confirmation/otp-code.service';
import { OtpConfirmationViewModel } from './otp-confirmation-view-model';

/** The code dialog: a field for each digit of a code, and a plain form for every other question. */
@Component({
  imports: [
    AlertComponent,
    CodeCells,
    ConfirmationFoot,
    GenericControl,
    InAppBrowserDirective,
    LoaderComponent,
    SecondsToTimePipe,
    UiButtonComponent,
  ],
  templateUrl: './otp-confirmation.html',
  styleUrl: '../confirmation/confirmation.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OtpConfirmationComponent extends ConfirmationDialogBase<OtpConfirmationViewModel> {
  /** The client asks for a new code. Tries and clock are the opener's: only it learns whether one went out. */
  readonly sendSms = new Subject<void>();

  protected readonly ratesUrl = `${EndpointConfig.BasePathWithoutJson}resources/Documents/Tariff.pdf`;
  protected readonly textOnly = ['Header', 'Aside'];
  private readonly _cells = viewChild(CodeCells);
  private readonly _codes = inject(OtpCodeService);

  override initialize(model: OtpConfirmationViewModel): void {
    super.initialize(model);
    const first = model.digits.at(0);
    if (!first) return;
    this.listen(first.OnRequireChangeFocus.pipe(filter(Boolean), delay(50)), () =>
      this._cells()?.focus(),
    );
    this.listen(model.Form.valueChanges, () => {
      if (model.autoConfirm) this.otpConfirm();
    });
    let received = '';
    this.listen(this._codes.getCode(model.otpPasswordLength), ({ code, from }) => {
      const isOpen = this.isFirstTime && !first.Readonly;
      const isTyped = model.isDynamicPasswordFilled && model.gatherOtp() !== received;
      if (isOpen && (from === 'push' || !isTyped)) model.setCode((received = code));
    });
  }

  otpConfirm(): void {
    if (this.Model?.allowConfirm()) this.confirm();
  }

  resendCode(): void {
    this.sendSms.next();
  }

  /** The words of a notice, and the phone number at its end, which stays on one line. */
  protected aroundPhone(text = ''): string[] {
    return text.split(/(?=\+7)/);
  }

  protected override afterConfirm(model: OtpConfirmationViewModel): void {
    model.confirmClicked = true;
    model.showTimer = false;
    model.timer.dropTimer();
    model.disableControls();
  }
}

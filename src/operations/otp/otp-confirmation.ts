import { Component, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { delay, filter, Subject, timer } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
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
  /** True: the client asks for a new code. False: that was refused. */
  readonly sendSms = new Subject<boolean>();
  /** A new code has been asked for since the last confirm. */
  @tracked accessor codeSended = false;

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
    this.listen(this._codes.getCode(model.otpPasswordLength), ({ code, from }) => {
      const isOpen = this.isFirstTime && !first.Readonly;
      if (isOpen && (from === 'push' || !model.isDynamicPasswordFilled)) model.setCode(code);
    });
  }

  otpConfirm(): void {
    if (this.Model?.allowConfirm()) this.confirm();
  }

  resendCode(): void {
    this.listen(timer(0), () => {
      const model = this.Model;
      const isAllowed = !!model && model.triesLeft !== 0 && !this.codeSended;
      if (isAllowed) {
        this.codeSended = true;
        model.initializeTimer(model.LifeTime);
        if (model.isAllowSMSResend) model.reduceTries();
      }
      this.sendSms.next(isAllowed);
    });
  }

  /** The words of a notice, and the phone number at its end, which stays on one line. */
  protected aroundPhone(text = ''): string[] {
    return text.split(/(?=\+7)/);
  }

  protected override afterConfirm(model: OtpConfirmationViewModel): void {
    this.codeSended = false;
    model.confirmClicked = true;
    model.showTimer = false;
    model.timer.dropTimer();
    model.disableControls();
  }
}

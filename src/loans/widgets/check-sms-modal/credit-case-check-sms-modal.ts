import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { OtpCodeService } from '@bank/operations/confirmation/otp-code.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SecondsToTimePipe } from '@bank/ui-kit/pipes/seconds-to-time.pipe';
import { CreditCaseSmsCodeFormModel } from '../../model/credit-case-sms-code-form-model';
import { CheckSmsTexts, CreditCaseCheckSmsModalBase } from './credit-case-check-sms-modal-base';

/** The code that signs a loan's contract, the question about leaving, and a result. It calls nobody itself. */
@Component({
  selector: 'credit-case-check-sms-modal',
  imports: [AlertComponent, SecondsToTimePipe, SvgComponent, TextControl, UiButtonComponent],
  templateUrl: './credit-case-check-sms-modal.html',
  styleUrl: './credit-case-check-sms-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCaseCheckSmsModalComponent extends CreditCaseCheckSmsModalBase {
  private readonly _codes = inject(OtpCodeService);
  private readonly _destroyed = inject(DestroyRef);

  protected readonly plainAlert = ['Header', 'Aside'];

  override initialize(formModel: CreditCaseSmsCodeFormModel, texts?: CheckSmsTexts): void {
    super.initialize(formModel, texts);
    this._destroyed.onDestroy(() => formModel.timer.stop());
    if (this.showConfirm) return;
    this._codes
      .getCode()
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe(({ code }) => formModel.setFormValue('SmsCode', code));
  }
}

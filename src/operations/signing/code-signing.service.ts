import { inject, Service } from '@angular/core';
import { defer, EMPTY, Observable, switchMap } from 'rxjs';
import { loadBeforeOrder } from '@bank/core/errors/missing-code.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { HttpError } from '@bank/core/requests/http-error';
import { unconfirmed } from '../confirmation/confirmation';
import { CONFIRMING_CLIENT } from '../confirmation/confirming-client';
import { ownCodeRequest } from '../confirmation/protocol';
import { OtpConfirmationManagerService } from '../otp/otp-confirmation-manager.service';
import { OTP_CONFIRMATION_MODULE_OPTIONS } from '../otp/otp-confirmation-options';
import { NotSentText } from '../otp/otp-confirmation-texts';
import { OtpConfirmationViewModel } from '../otp/otp-confirmation-view-model';
import { PageLeaving } from '../page-leaving';
import { Reminders } from '../reminders';
import { SentCodes } from './sent-codes';
import { Signing } from './signing';
import { SigningDialog } from './signing-dialog';

/** The one flow for codes that a screen requests, resends and checks by calls of its own. */
@Service()
export class CodeSigning {
  private readonly _options = inject(OTP_CONFIRMATION_MODULE_OPTIONS);
  private readonly _client = inject(CONFIRMING_CLIENT);
  private readonly _confirmations = inject(OtpConfirmationManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _reminders = inject(Reminders);
  private readonly _leaving = inject(PageLeaving);
  private readonly _untilSessionEnds = untilSessionEnds();

  /**
   * Sends the first code once subscribed to, and leads the client through the dialog. Delivers the
   * result once; ends without one when the client gave up, left the page before the dialog, or was
   * shown a refusal. Fails when the first code did not go out, and with an unknown outcome: run it
   * under the order guard, which tells the latter. Dropping the subscription closes the dialog.
   */
  sign<Checked, Result = Checked>(signing: Signing<Checked, Result>): Observable<Result> {
    return defer(() => this._lead(signing, this._leaving.watch())).pipe(this._untilSessionEnds());
  }

  private _lead<Checked, Result>(
    signing: Signing<Checked, Result>,
    isCalledOff: () => boolean,
  ): Observable<Result> {
    // The dialog first: a code that cannot be typed would cost the client a try.
    return loadBeforeOrder(() => this._options.Component()).pipe(
      switchMap((type) => {
        if (isCalledOff()) return EMPTY;
        const codes = new SentCodes(signing);
        return codes.send().pipe(
          switchMap((isSent) => {
            if (!isSent) throw HttpError.create(signing.texts?.notSent ?? NotSentText);
            if (isCalledOff()) return EMPTY;
            const container = this._modals.showModal(type);
            if (!container) return EMPTY;
            return new SigningDialog(signing, codes, this._model(signing, codes), container, {
              showRefusal: (error) => this._confirmations.showOtpError(error),
              showError: (error) => this._modals.showError(error),
              showUnconfirmed: () => this._reminders.covered(unconfirmed()),
            }).result$;
          }),
        );
      }),
    );
  }

  private _model(signing: Signing<unknown, unknown>, codes: SentCodes): OtpConfirmationViewModel {
    // The count comes afterwards: built with none left, the model would not take the last code.
    const model = new OtpConfirmationViewModel(ownCodeRequest(1), {
      isAllowPasswordResend: true,
      phoneNo: (signing.phone || this._client.phoneNo())?.replace(/\D/g, ''),
    });
    model.setTriesFromReq(codes.triesLeft);
    model.noTriesLeftText = signing.texts?.noTries ?? model.noTriesLeftText;
    return model;
  }
}

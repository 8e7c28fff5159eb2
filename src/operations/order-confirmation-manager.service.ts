import { inject, Service } from '@angular/core';
import { catchError, EMPTY, mergeMap, Observable, of, take } from 'rxjs';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { isApproved, OperationAnswer, questionOf } from './confirmation/protocol';
import { OtpConfirmationConfig } from './otp/otp-confirmation-config';
import { OtpConfirmationManagerService } from './otp/otp-confirmation-manager.service';
import { PageLeaving } from './page-leaving';

/** Leads an order that the bank may answer with a question to the bank's last word. */
@Service()
export class OrderConfirmationManagerService {
  private readonly _dialogs = inject(OtpConfirmationManagerService);
  private readonly _leaving = inject(PageLeaving);

  /**
   * Delivers the approval, of the order itself or of its confirmation. Ends without a value when the
   * client has given up, has left the page before the question, or was shown a refusal in the
   * dialog. An outcome that the dialog has told to be unknown is a failure with `IsTold`.
   */
  follow(
    order: Observable<OperationAnswer | null | undefined>,
    config?: OtpConfirmationConfig,
  ): Observable<OperationAnswer> {
    this._dialogs.preload();
    const isCalledOff = this._leaving.watch();
    return order.pipe(
      take(1),
      catchError((error: unknown) => {
        if (error instanceof HttpError) return of(error);
        throw error;
      }),
      mergeMap((answer: OperationAnswer | null | undefined) => {
        if (answer && isApproved(answer)) return of(answer);
        const question = answer && questionOf(answer);
        if (question) return isCalledOff() ? EMPTY : this._confirm(question, config);
        if (answer instanceof HttpError) throw answer;
        throw answer?.Result ? refusal(answer) : unknownOutcome();
      }),
    );
  }

  private _confirm(
    question: ConfirmationRequest,
    config?: OtpConfirmationConfig,
  ): Observable<OperationAnswer> {
    return this._dialogs.openOtpConfirm(question, config).pipe(
      mergeMap(({ Success, OutcomeUnknown, response, TransactionId }) => {
        if (Success) return of({ ...response, TransactionId });
        if (OutcomeUnknown) throw Object.assign(unknownOutcome(), { IsTold: true });
        return EMPTY;
      }),
    );
  }
}

import { inject, InjectionToken, Service, Type } from '@angular/core';
import { catchError, EMPTY, filter, map, Observable, of, switchMap, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { adviseOn } from '@bank/core/requests/lost-answer';
import { Confirmation, ConfirmationFlow } from '../confirmation/confirmation';
import { ConfirmationStep } from '../confirmation/confirmation-step';
import { judgeAnswer } from '../confirmation/judge-answer';
import { OperationAnswer, ownCodeRequest } from '../confirmation/protocol';
import { OtpConfirmationManagerService } from '../otp/otp-confirmation-manager.service';
import { OTP_CONFIRMATION_MODULE_OPTIONS } from '../otp/otp-confirmation-options';
import { OtpConfirmationViewModel } from '../otp/otp-confirmation-view-model';
import { PageLeaving } from '../page-leaving';
import { Reminders } from '../reminders';
import { ConfirmationService } from './confirmation.service';
import type { ConfirmationDialogComponent } from './confirmation-dialog';
import { ConfirmationViewModel } from './confirmation-view-model';

/** The dialog of the older flow, loaded on first use. */
export const CONFIRMATION_MODULE_OPTIONS = new InjectionToken<{
  Component(): Promise<Type<ConfirmationDialogComponent>>;
}>('CONFIRMATION_MODULE_OPTIONS', {
  factory: () => ({
    Component: () =>
      import('./confirmation-dialog').then((file) => file.ConfirmationDialogComponent),
  }),
});

export interface ConfirmOptions {
  transferType?: string;
  /** The client's consent is enough, and nothing is sent. */
  acceptWithoutSending?: boolean;
  /** For an order that the history of operations does not show. */
  unknownAdvice?: string;
}

/**
 * The older confirmation flow, which a few settings use. A refusal stays in its dialog, and a
 * client who gives up fails the stream with "Подтверждение отменено": callers take that silently.
 */
@Service()
export class ConfirmationManagerService {
  private readonly _options = inject(CONFIRMATION_MODULE_OPTIONS);
  private readonly _otpOptions = inject(OTP_CONFIRMATION_MODULE_OPTIONS);
  private readonly _otp = inject(OtpConfirmationManagerService);
  private readonly _confirmations = inject(ConfirmationService);
  private readonly _modals = inject(ModalService);
  private readonly _reminders = inject(Reminders);
  private readonly _sessionEnds = inject(SessionEnds);
  private readonly _leaving = inject(PageLeaving);

  /** Only collects a code, in one try; the caller checks it. */
  openOtpConfirm(phoneNo?: string): Observable<string> {
    const model = new OtpConfirmationViewModel(ownCodeRequest(1), { phoneNo });
    model.isMultipleTries = false;
    return this._start(model, { dialog: () => this._otpOptions.Component() }).ending$.pipe(
      map((ending) => {
        if (ending !== 'answered') throw cancelled(model);
        return model.gatherOtp();
      }),
    );
  }

  /** Delivers the confirmed model once and completes. */
  openConfirm(
    reply: ConfirmationRequest,
    options: ConfirmOptions = {},
  ): Observable<ConfirmationViewModel> {
    const model = new ConfirmationViewModel(reply, options.transferType);
    return this._confirm(model, options).pipe(
      tap(({ Success }) => {
        if (!Success) throw cancelled(model);
      }),
    );
  }

  /**
   * Leads an order on which the bank may ask back to its end: the answer to the order, or to its
   * confirmation. A client who gives up, or has left the page before the question, just ends it.
   */
  follow<Answer>(
    order$: Observable<Answer | ConfirmationRequest>,
    options?: ConfirmOptions,
    isCalledOff = this._leaving.watch(),
  ): Observable<Answer | OperationAnswer> {
    return order$.pipe(
      switchMap((answer) => {
        if (!(answer instanceof ConfirmationRequest)) return of(answer);
        if (isCalledOff()) return EMPTY;
        return this.confirmOrder(answer, options).pipe(map(({ response = {} }) => response));
      }),
    );
  }

  /** `openConfirm` on the way of an order, which a client who gives up just ends. */
  confirmOrder(
    reply: ConfirmationRequest,
    options?: ConfirmOptions,
  ): Observable<ConfirmationViewModel> {
    return this.openConfirm(reply, options).pipe(
      catchError((end: HttpError) => {
        if (end.OutcomeUnknown) throw end;
        return EMPTY;
      }),
    );
  }

  /** The same for a model that the caller has already; giving up just ends the stream. */
  openRefinement(
    model: ConfirmationViewModel,
    requisitesResult?: unknown,
    transferType?: string,
  ): Observable<ConfirmationViewModel> {
    if (model.Loading) return EMPTY;
    if (model.Success) return of(model);
    model.RequisitesResult = requisitesResult;
    return this._confirm(model, { transferType }).pipe(filter(({ Success }) => !!Success));
  }

  /** Sends a step's answer and delivers that step, confirmed, or the next one. */
  submit(model: ConfirmationViewModel, transferType?: string): Observable<ConfirmationViewModel> {
    if (model.Loading || !model.Valid) return EMPTY;
    model.Loading = true;
    model.errorText = '';
    model.isInvalidDynamicPassword = false;
    return this._confirmations.sendConfirmation(model).pipe(
      tap({ finalize: () => (model.Loading = false) }),
      map((answer) =>
        judgeAnswer(model, answer, (request, kind) => {
          const type = kind === 'CustomerConfirmation' ? transferType : undefined;
          const next = new ConfirmationViewModel(request, type);
          next.isInvalidDynamicPassword = kind === 'invalidDynamicPassword';
          return next;
        }),
      ),
    );
  }

  checkTransferComission(reply: ConfirmationRequest): Observable<ConfirmationViewModel> {
    return of(new ConfirmationViewModel(reply));
  }

  private _confirm(
    model: ConfirmationViewModel,
    { transferType, acceptWithoutSending, unknownAdvice }: ConfirmOptions,
  ): Observable<ConfirmationViewModel> {
    // It brings the message about a lost reply.
    this._otp.preload();
    const own = {
      dialog: () => this._options.Component(),
      send: acceptWithoutSending
        ? undefined
        : (step: ConfirmationViewModel) => this.submit(step, transferType),
    };
    return this._start(model, own, unknownAdvice).ending$.pipe(
      map((ending) => {
        if (ending === 'answered') model.Success = true;
        return model;
      }),
    );
  }

  private _start<Step extends ConfirmationStep>(
    model: Step,
    own: Pick<ConfirmationFlow<Step>, 'dialog' | 'send'>,
    unknownAdvice?: string,
  ): Confirmation<Step> {
    const flow: ConfirmationFlow<Step> = {
      ...own,
      staysInDialog: () => true,
      showFailure: (error) => {
        adviseOn(error, unknownAdvice);
        return this._otp.showOtpError(error);
      },
      handOverTime: 300,
    };
    return new Confirmation(model, flow, this._modals, this._reminders, this._sessionEnds);
  }
}

/** With `OutcomeUnknown` the client has been told, and the caller reads its settings anew. */
function cancelled({ OutcomeUnknown }: ConfirmationStep): HttpError {
  return Object.assign(HttpError.create('Подтверждение отменено'), {
    OutcomeUnknown,
    IsTold: OutcomeUnknown,
  });
}

import { inject, Service } from '@angular/core';
import { AsyncSubject, catchError, EMPTY, filter, from, map, Observable, of } from 'rxjs';
import { switchMap, tap, throwError } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { isReplaced, modalEnd } from '@bank/core/modal/modal-end';
import { endedSessions, onSessionEnd, SessionEnds } from '@bank/core/reactive/session-end';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { adviseOn, UnknownOutcomeTitle } from '@bank/core/requests/lost-answer';
import { Confirmation, ConfirmationFlow, unconfirmed } from '../confirmation/confirmation';
import { CONFIRMING_CLIENT } from '../confirmation/confirming-client';
import { judgeAnswer, NextStepKind } from '../confirmation/judge-answer';
import { OtpConfirmationService } from '../confirmation/otp-confirmation.service';
import { itemsOf } from '../confirmation/protocol';
import { Reminders } from '../reminders';
import { isLogon, OtpConfirmationConfig } from './otp-confirmation-config';
import { OTP_CONFIRMATION_MODULE_OPTIONS } from './otp-confirmation-options';
import { OtpErrorModalTexts, RepeatLogonText, TypeAgainText } from './otp-confirmation-texts';
import { OtpConfirmationViewModel } from './otp-confirmation-view-model';

const wrongCodes: unknown[] = [
  'AuthenticationError',
  'InvalidDynamicPassword',
  'FpsNspk.Alias.BadExtOtp',
];

/** Confirms whatever the bank has answered with a confirmation request, a sign-in as well as a payment. */
@Service()
export class OtpConfirmationManagerService {
  /** The model of the latest confirmation, until that has ended. */
  otpConfirmationViewModel?: OtpConfirmationViewModel;

  private readonly _options = inject(OTP_CONFIRMATION_MODULE_OPTIONS);
  private readonly _client = inject(CONFIRMING_CLIENT);
  private readonly _refinements = inject(OtpConfirmationService);
  private readonly _modals = inject(ModalService);
  private readonly _events = inject(GlobalEventService);
  private readonly _sessionEnds = inject(SessionEnds);
  private readonly _reminders = inject(Reminders);

  constructor() {
    onSessionEnd(() => delete this.otpConfirmationViewModel);
  }

  /** Fetches the dialog while an order is on its way, so that it is there before the code is. */
  preload(): void {
    // A failure is told when the dialog is needed.
    this._options.Component().catch(() => undefined);
  }

  /**
   * Opens the dialog and leads the client through every step. The stream never fails. It delivers
   * the model at most once and completes: with `Success` when the bank has approved, without it
   * when the client has closed the dialog or a refusal, and not at all after "Отменить".
   */
  openOtpConfirm(
    request: ConfirmationRequest,
    config: OtpConfirmationConfig = {},
  ): Observable<OtpConfirmationViewModel> {
    const phoneNo = this._client.phoneNo() || config.phoneNo;
    // The bank has no call that repeats the code of a pending operation.
    const settings = { ...config, phoneNo, isAllowPasswordResend: false };
    const firstStep = (): OtpConfirmationViewModel =>
      (this.otpConfirmationViewModel = new OtpConfirmationViewModel(request, settings));
    const flow: ConfirmationFlow<OtpConfirmationViewModel> = {
      dialog: () => this._options.Component(),
      send: config.cancelDefaultCheck
        ? undefined
        : (step) => this.submit(step, config.transferType, config.oneTimePasswordLength),
      staysInDialog: ({ ErrorCode }) => !ErrorCode || wrongCodes.includes(ErrorCode),
      showFailure: (error) => {
        adviseOn(error, config.unknownAdvice ?? (isLogon(config) ? RepeatLogonText : undefined));
        return this.showOtpError(error, config.hideActionsOnError);
      },
      restart: firstStep,
      handOverTime: 400,
      startsHidden: config.notOpenFirstModal,
    };
    const confirmation = new Confirmation(
      firstStep(),
      flow,
      this._modals,
      this._reminders,
      this._sessionEnds,
    );
    confirmation.ending$.subscribe(() => {
      if (this.otpConfirmationViewModel === confirmation.model)
        delete this.otpConfirmationViewModel;
    });
    return confirmation.ending$.pipe(
      // A caller that checks the code itself must not get one that the client has given up on.
      filter((ending) =>
        config.cancelDefaultCheck ? ending === 'answered' : ending !== 'cancelled',
      ),
      map(() => confirmation.model),
    );
  }

  /** Sends a step's answer and delivers that step, confirmed, or the next one. */
  submit(
    model: OtpConfirmationViewModel,
    transferType?: string | null,
    externalCodeLength?: number,
  ): Observable<OtpConfirmationViewModel> {
    if (model.loading || !model.Valid) return EMPTY;
    model.loading = true;
    model.errorText = '';
    const nextStep = (request: ConfirmationRequest, kind: NextStepKind) => {
      const isExternal = itemsOf(request).some(({ Pid }) => Pid.Id === 'ExternalOtp');
      const next = new OtpConfirmationViewModel(request, {
        phoneNo: model.phoneNo,
        oneTimePasswordLength: isExternal ? externalCodeLength : undefined,
        autoConfirm: model.autoConfirm && (kind === 'OTP' || kind === 'invalidDynamicPassword'),
        transferType: kind === 'CustomerConfirmation' ? transferType : null,
        sourceAccount: model.sourceAccount,
      });
      next.isLogon = model.isLogon;
      // The emptied fields alone would read as a question for a second code. Locked ones say why.
      if (kind === 'invalidDynamicPassword' && !next.isInvalidDynamicPassword) {
        next.Text = TypeAgainText;
      }
      return next;
    };
    return this._refinements.sendOtpConfirmation(model).pipe(
      tap({ finalize: () => (model.loading = false) }),
      map((answer) => judgeAnswer(model, answer, nextStep)),
      catchError((error: HttpError) => {
        if (error.ErrorCode === 'UndefinedSecretCode' && model.isLogon) {
          model.Success = model.isUndefinedSecretCode = true;
          return of(model);
        }
        // At once: the message about it leads to the main page, and the order's caller hears only afterwards.
        if (error.OutcomeUnknown)
          this._events.triggerEvent({ type: GlobalEventType.TransactionComplete });
        model.isInvalidDynamicPassword = !error.ErrorCode || wrongCodes.includes(error.ErrorCode);
        return throwError(() => error);
      }),
    );
  }

  /** Only reads the request, whose `ConfirmData` name the fee: nothing is shown or sent. */
  checkTransferComission(request: ConfirmationRequest): Observable<OtpConfirmationViewModel> {
    return of(new OtpConfirmationViewModel(request));
  }

  /** Tells that the bank has refused, or that its reply was lost. Completes when the client has left the message. */
  showOtpError(error: HttpError, hideActionsOnError = false): Observable<void> {
    if (!error.OutcomeUnknown) this._reminders.refused();
    const left = new AsyncSubject<void>();
    from(this._options.Error())
      .pipe(
        switchMap((type) => {
          const container = this._modals.showModal(type);
          if (!container) return EMPTY;
          const shown = container.InnerComponent;
          shown?.instance.initialize(error, hideActionsOnError);
          void container.open({ heightModal: 'auto' });
          container.onClose.subscribe(() => {
            if (isReplaced(shown)) this._remind(error);
          });
          return modalEnd(container);
        }),
        catchError(() => {
          this._modals.showError(error);
          return EMPTY;
        }),
      )
      .subscribe(left);
    return left.asObservable();
  }

  /** The warning before the session's end has covered the message, perhaps unread. */
  private _remind({ OutcomeUnknown, ErrorText = '' }: HttpError): void {
    const session = endedSessions();
    this._reminders.covered(
      OutcomeUnknown
        ? { title: UnknownOutcomeTitle, text: ErrorText, session, outlastsRun: true }
        : // The bank's reason may name somebody, and anybody may sit at the sign-in.
          { ...unconfirmed(), title: OtpErrorModalTexts.title },
    );
  }
}

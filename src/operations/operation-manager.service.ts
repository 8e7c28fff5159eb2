import { inject } from '@angular/core';
import { catchError, defer, EMPTY, identity, ignoreElements, mergeMap, Observable } from 'rxjs';
import { of, ReplaySubject, Subject, take, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { isApproved, OperationAnswer } from './confirmation/protocol';
import { OperationForm } from './operation-form';
import { OperationContextBase } from './operation-model';
import { OtpConfirmationManagerService } from './otp/otp-confirmation-manager.service';

/** What a form starts from, when not from nothing. */
export interface OperationParams {
  templateId?: string;
  /** A past operation of the history. */
  docId?: string;
}

/** Sends an order and delivers the bank's answers. */
export type OperationRequest = () => Observable<OperationAnswer | null | undefined>;

/** What one sending has come to so far. */
interface Outcome {
  /** The operation is carried out, and the caller has still to hear it. */
  isDone?: boolean;
  /** The caller has heard of an approval and listens for more. */
  staysOpen?: boolean;
  wasAsked?: boolean;
  failure?: { error: unknown };
}

/** The base of the services that prepare a money operation for its form, send it and have it confirmed. */
export abstract class OperationManagerService<Form extends OperationForm = OperationForm> {
  /** The bank has carried an operation out, or may have: its lists are to be read anew. */
  readonly refreshTransactionHistory = new Subject<void>();
  /** For screens: one tells of a successful transfer, another of the same flow shows it. */
  readonly transferSuccessEvent = new Subject<OperationContextBase>();

  protected readonly otpConfirmationManagerService = inject(OtpConfirmationManagerService);
  protected readonly modalService = inject(ModalService);
  private readonly _untilSessionEnds = untilSessionEnds();
  private _isBusy = false;

  abstract initOperation(form: Form): Observable<Form>;
  abstract initializeModelWithTemplate(form: Form, params: OperationParams): Observable<Form>;
  abstract initializeModelWithHistory(form: Form, params: OperationParams): Observable<Form>;

  initialize(form: Form, params: OperationParams = {}): Observable<Form> {
    if (params.templateId) return this.initializeModelWithTemplate(form, params);
    if (params.docId) return this.initializeModelWithHistory(form, params);
    return this.initializeModel(form, params);
  }

  initializeModel(form: Form, _params?: OperationParams): Observable<Form> {
    return this.initOperation(form);
  }

  /** Whether the form may be sent now. An invalid one shows its errors. */
  checkValid(model: OperationForm): boolean {
    if (!model.Valid) model.markAsTouched();
    return model.Valid && !model.Loading && !this._isBusy;
  }

  toggleLoading(model: OperationForm | null | undefined, flag: boolean): void {
    if (model) model.Loading = flag;
  }

  /**
   * Sends an operation at once and leads it through its confirmation. Delivers the model when the
   * bank has approved, ends without a value when the client gave up or was shown a refusal, and
   * fails with any other answer. With `keepOpen` each of several approvals is delivered.
   *
   * Until the request and its dialog have ended, a second start sends nothing and just ends. That
   * is why `request` is a function: a call to the bank leaves as soon as it is made.
   */
  sendForm<Model extends OperationForm | null>(
    model: Model,
    request: OperationRequest,
    _successText?: string,
    _isTemplateOperation?: boolean,
    keepOpen = false,
  ): Observable<Model> {
    if (this._isBusy) return EMPTY;
    this._setBusy(model, true);
    if (model) model.OutcomeUnknown = false;
    this.otpConfirmationManagerService.preload();

    const channel = new ReplaySubject<Model>();
    const outcome: Outcome = {};
    const deliver = (): void => {
      this.refreshTransactionHistory.next();
      channel.next(model);
    };
    const follow = (answer: OperationAnswer): Observable<never> => {
      const question = questionOf(answer);
      if (question) return this._sendConfirmWithOtp(question, outcome, model);
      outcome[keepOpen ? 'staysOpen' : 'isDone'] = true;
      accept(model, answer.TransactionId, !keepOpen);
      if (keepOpen) deliver();
      return EMPTY;
    };
    const finish = (): void => {
      // First, so that a caller may start its next operation from the result.
      this._setBusy(model, false);
      if (outcome.isDone) deliver();
      else if (outcome.failure) return channel.error(outcome.failure.error);
      if (outcome.wasAsked || !outcome.staysOpen) channel.complete();
    };

    this._answers(request, outcome, model)
      .pipe(keepOpen ? identity : take(1), mergeMap(follow))
      .subscribe({
        complete: finish,
        error: (error: unknown) => {
          outcome.failure = { error };
          finish();
        },
      });
    return channel.asObservable();
  }

  /** Approvals and questions. A failure waits in `outcome`: an open dialog may still move the money. */
  private _answers(
    request: OperationRequest,
    outcome: Outcome,
    model: OperationForm | null,
  ): Observable<OperationAnswer> {
    return defer(request).pipe(
      this._untilSessionEnds(),
      mergeMap((answer) => {
        if (answer && (isApproved(answer) || questionOf(answer))) return of(answer);
        throw answer;
      }),
      catchError((error: unknown) => {
        if (error instanceof HttpError && questionOf(error)) return of(error);
        if (error instanceof HttpError && error.OutcomeUnknown) this._markUnknown(model);
        outcome.failure = { error };
        return EMPTY;
      }),
    );
  }

  private _sendConfirmWithOtp(
    request: ConfirmationRequest,
    outcome: Outcome,
    model: OperationForm | null,
  ): Observable<never> {
    outcome.wasAsked = true;
    const config = { transferType: model?.TransferType };
    return this.otpConfirmationManagerService.openOtpConfirm(request, config).pipe(
      tap((result) => {
        if (result.OutcomeUnknown) this._markUnknown(model);
        if (!result.Success) return;
        outcome.isDone = true;
        accept(model, result.TransactionId, true);
      }),
      ignoreElements(),
    );
  }

  private _markUnknown(model: OperationForm | null): void {
    if (model) model.OutcomeUnknown = true;
    this.refreshTransactionHistory.next();
  }

  private _setBusy(model: OperationForm | null, isBusy: boolean): void {
    this._isBusy = isBusy;
    this.toggleLoading(model, isBusy);
  }
}

function questionOf(answer: OperationAnswer): ConfirmationRequest | undefined {
  if (isApproved(answer)) return undefined;
  return answer.OTPAddress ?? answer.OTP ?? answer.CustomerConfirmation;
}

function accept(model: OperationForm | null, id: string | undefined, isConfirm: boolean): void {
  if (!model) return;
  model.TransactionId = id;
  if (isConfirm) model.IsConfirm = true;
  model.fromModel(model.toModel());
}

import { inject } from '@angular/core';
import { catchError, EMPTY, map, Observable, Subject, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { HttpError } from '@bank/core/requests/http-error';
import { OperationAnswer } from './confirmation/protocol';
import { OperationForm } from './operation-form';
import { OperationContextBase, OperationModelBase } from './operation-model';
import { OrderConfirmationManagerService } from './order-confirmation-manager.service';
import { Order, orderGuard } from './order-guard';
import { OtpConfirmationManagerService } from './otp/otp-confirmation-manager.service';
import { UnknownTemplateAdvice } from './unknown-template-advice';

/** What a form starts from, when not from nothing. */
export interface OperationParams {
  templateId?: string;
  /** A past operation of the history. */
  docId?: string;
}

export interface SendOptions {
  /** A save of a template moves no money, and is not found in the history. */
  isTemplate?: boolean;
  /** The form doesn't count as confirmed: another order follows, by a `sendForm` of its own. */
  keepOpen?: boolean;
}

/** Sends one order and delivers the bank's answer. */
export type OperationRequest = Order<OperationAnswer | null | undefined>;

/** The base of the services that prepare a money operation for its form, send it and have it confirmed. */
export abstract class OperationManagerService<Form extends OperationForm = OperationForm> {
  /** The bank has carried an operation out, or may have: its lists are to be read anew. */
  readonly refreshTransactionHistory = new Subject<void>();
  /** For screens: one tells of a successful transfer, another of the same flow shows it. */
  readonly transferSuccessEvent = new Subject<OperationContextBase>();

  protected readonly otpConfirmationManagerService = inject(OtpConfirmationManagerService);
  protected readonly modalService = inject(ModalService);
  /** For orders that `sendForm` doesn't fit, such as several side by side: it is the same guard. */
  protected readonly guard = orderGuard();
  private readonly _confirmation = inject(OrderConfirmationManagerService);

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
    return model.Valid && !model.Loading && !this.guard.isBusy();
  }

  toggleLoading(model: OperationForm | null | undefined, flag: boolean): void {
    if (model) model.Loading = flag;
  }

  /**
   * Sends one order at once, under the guard, and leads it through its confirmation. Delivers the
   * model when the bank has approved, ends without a value when the client gave up or the
   * confirmation has shown its own bad end, and fails with an `HttpError` otherwise.
   */
  sendForm<Model extends OperationForm | null>(
    model: Model,
    request: OperationRequest,
    { isTemplate = false, keepOpen = false }: SendOptions = {},
  ): Observable<Model> {
    let isToldInDialog = false;
    const unknownAdvice = isTemplate ? UnknownTemplateAdvice : undefined;
    const order = (): Observable<Model> => {
      if (model) model.OutcomeUnknown = false;
      const config = {
        transferType: model?.TransferType,
        sourceAccount: (model?.toModel() as OperationModelBase | undefined)?.SourceAccount,
        unknownAdvice,
      };
      return this._confirmation.follow(request(), config).pipe(
        map(({ TransactionId }) => accepted(model, TransactionId, !keepOpen)),
        tap({
          error: (error: HttpError) => {
            if (model) model.OutcomeUnknown = !!error.OutcomeUnknown || error instanceof Error;
            isToldInDialog = !!error.IsTold;
          },
        }),
      );
    };
    const stale = (): void => this.refreshTransactionHistory.next();
    const options = { form: model, stale, movesMoney: !isTemplate, unknownAdvice };
    return this.guard.send(order, options).pipe(
      catchError((error: HttpError) => {
        if (isToldInDialog) return EMPTY;
        throw error;
      }),
    );
  }

  /**
   * Cancels the schedule of the form's template, under the same guard. The bank may ask for a code;
   * a client who gives none keeps the schedule, and the stream just ends.
   */
  protected cancelSchedule(
    form: Form,
    cancel: () => Observable<unknown>,
    stale: () => void,
  ): Observable<unknown> {
    const unknownAdvice = UnknownTemplateAdvice;
    const order = () =>
      this._confirmation.follow(cancel().pipe(map(() => ({ Result: 'Approved' }))), {
        transferType: form.TransferType,
        unknownAdvice,
      });
    return this.guard.send(order, { form, movesMoney: false, stale, unknownAdvice }).pipe(
      tap({
        error: ({ OutcomeUnknown }: HttpError) => (form.OutcomeUnknown = !!OutcomeUnknown),
      }),
    );
  }
}

function accepted<Model extends OperationForm | null>(
  model: Model,
  id: string | undefined,
  isConfirm: boolean,
): Model {
  if (!model) return model;
  model.TransactionId = id;
  if (isConfirm) model.IsConfirm = true;
  model.fromModel(model.toModel());
  return model;
}

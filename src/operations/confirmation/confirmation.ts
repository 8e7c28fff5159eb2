import { ComponentRef, Type } from '@angular/core';
import { AsyncSubject, from, Observable, Subscription, timer } from 'rxjs';
import { ModalContainer, ModalService } from '@bank/core/modal/modal.service';
import { isReplaced, modalEnd } from '@bank/core/modal/modal-end';
import { endedSessions, SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { FRAME_TIME } from '@bank/ui-kit/motion/phases';
import { Reminder, Reminders } from '../reminders';
import type { ConfirmationDialogBase } from './confirmation-dialog-base';
import { ConfirmationStep } from './confirmation-step';

const UnconfirmedText = 'Операция, которую вы подтверждали, не выполнена. Повторите операцию';

/** For a client who has lost the dialog, and may take the operation for done. */
export const unconfirmed = (): Reminder => ({
  title: 'Операция не подтверждена',
  text: UnconfirmedText,
  toast: UnconfirmedText,
  session: endedSessions(),
});

/**
 * `approved`: by the bank. `answered`: the client has confirmed, and the caller checks the answer.
 * `closed`: left unconfirmed. `cancelled`: by "Отменить", or cut by the end of the session.
 */
export type ConfirmationEnding = 'approved' | 'answered' | 'closed' | 'cancelled';

/** Where the flows differ. */
export interface ConfirmationFlow<Step extends ConfirmationStep> {
  dialog(): Promise<Type<ConfirmationDialogBase<Step>>>;
  /** Sends a step's answer and delivers that step, confirmed, or the next one. Without it nothing is sent. */
  send?(step: Step): Observable<Step>;
  /** Whether a failure is told in the dialog, which then stays. */
  staysInDialog(error: HttpError): boolean;
  /** Tells any other failure in the dialog's place, and completes when the client has left that. */
  showFailure(error: HttpError): Observable<unknown>;
  /** A fresh first step, for a count-down that is reset. */
  restart?(): Step;
  /** Milliseconds between the approval and its delivery, in which the dialog fades. */
  handOverTime: number;
  /** The dialog is shown only once it needs the client. */
  startsHidden?: boolean;
}

/**
 * One confirmation from its dialog's opening to its one ending. An answer on its way is always
 * waited for, whatever happens to the dialog: the bank may be carrying the operation out.
 */
export class Confirmation<Step extends ConfirmationStep> {
  private readonly _ending = new AsyncSubject<ConfirmationEnding>();
  readonly ending$ = this._ending.asObservable();

  private readonly _untilEnd = new Subscription();
  private readonly _whileInDialog = new Subscription();
  private _container: ModalContainer<ConfirmationDialogBase<Step>> | null = null;
  private _dialog: ComponentRef<ConfirmationDialogBase<Step>> | null = null;
  private _isShown = false;
  private _isSending = false;

  constructor(
    /** The first step; it takes the outcome, however many follow it. */
    public model: Step,
    private readonly _flow: ConfirmationFlow<Step>,
    private readonly _modals: ModalService,
    private readonly _reminders: Reminders,
    sessionEnds: SessionEnds,
  ) {
    this._untilEnd.add(sessionEnds.register('session', () => this._end('cancelled')));
    this._untilEnd.add(
      from(_flow.dialog()).subscribe({
        next: (type) => this._open(type),
        error: (missing: unknown) => {
          // First the end: no page is opened anew while an order waits.
          this._end('closed');
          _modals.showError(missing);
        },
      }),
    );
  }

  private _open(type: Type<ConfirmationDialogBase<Step>>): void {
    this._container = this._modals.showModal(type);
    this._dialog = this._container?.InnerComponent ?? null;
    if (!this._container || !this._dialog) return this._end('closed');
    const dialog = this._dialog.instance;
    for (const listener of [
      dialog.submit.subscribe(() => this._confirm(dialog.Model ?? this.model)),
      dialog.close.subscribe(() => this._giveUp('cancelled')),
      dialog.refresh.subscribe(() => this._restart()),
      dialog.needsClient.subscribe(() => this._show()),
      dialog.pageLeft$.subscribe(() => {
        if (!this._isSending) this._tellUnconfirmed();
        this._giveUp('closed');
      }),
      modalEnd(this._container).subscribe(() => {
        if (isReplaced(this._dialog) && !this._isSending) this._tellUnconfirmed();
        this._container = null;
        this._giveUp('closed');
      }),
    ]) {
      this._whileInDialog.add(listener);
    }
    dialog.initialize(this.model);
    if (!this._flow.startsHidden) this._show();
  }

  private _show(): void {
    if (this._isShown) return;
    this._isShown = true;
    void this._container?.open({ heightModal: 'auto' });
    this._whileInDialog.add(
      timer(2 * FRAME_TIME).subscribe(() => {
        const first = this._dialog?.instance.Model?.Controls.at(0);
        if (first instanceof TextControlModel && !first.CurrentValue) {
          first.OnRequireChangeFocus.next(true);
        }
      }),
    );
  }

  private _restart(): void {
    if (this._isSending || !this._flow.restart) return;
    this.model = this._flow.restart();
    this._dialog?.instance.initialize(this.model);
  }

  private _confirm(step: Step): void {
    if (this._isSending || !step.Valid) return;
    if (!this._flow.send) return this._end('answered');
    this._isSending = true;
    let result: Step | undefined;
    this._untilEnd.add(
      this._flow.send(step).subscribe({
        next: (next) => {
          result = next;
          const password = step.getFormValue<string>('NewPassword');
          if (password) this.model.newPassword = password;
        },
        error: (error: unknown) => this._failed(HttpError.safeCast(error)),
        complete: () => this._replied(result),
      }),
    );
  }

  private _replied(result: Step | undefined): void {
    this._isSending = false;
    if (result?.Success) {
      const { isUndefinedSecretCode, TransactionId, response } = result;
      Object.assign(this.model, { Success: true, isUndefinedSecretCode, TransactionId, response });
      this._leaveDialog();
      this._untilEnd.add(timer(this._flow.handOverTime).subscribe(() => this._end('approved')));
    } else if (result && this._dialog) {
      this._dialog.instance.initialize(result);
      this._show();
    } else {
      // The bank has asked on, and the dialog for the answer has gone.
      if (result) this._tellUnconfirmed();
      result?.timer.stop();
      this._end('closed');
    }
  }

  private _failed(error: HttpError): void {
    this._isSending = false;
    this.model.OutcomeUnknown = !!error.OutcomeUnknown;
    if (this._dialog && !error.OutcomeUnknown && this._flow.staysInDialog(error)) {
      this._dialog.instance.errorSubmit(error.ErrorText);
      this._show();
      return;
    }
    this._leaveDialog();
    this._untilEnd.add(
      this._flow.showFailure(error).subscribe({ complete: () => this._end('closed') }),
    );
  }

  private _tellUnconfirmed(): void {
    this._reminders.covered(unconfirmed());
  }

  private _giveUp(ending: ConfirmationEnding): void {
    if (this._isSending) this._leaveDialog();
    else this._end(ending);
  }

  private _leaveDialog(): void {
    this._whileInDialog.unsubscribe();
    this._dialog?.instance.until();
    this._container?.close();
    // One that was never shown has no fade after which the container would remove it.
    if (this._container && !this._isShown) this._dialog?.destroy();
    this._container = this._dialog = null;
  }

  private _end(ending: ConfirmationEnding): void {
    // A dialog stops the count-down of its own step when it has faded.
    if (!this._dialog) this.model.timer.stop();
    this._leaveDialog();
    this._untilEnd.unsubscribe();
    this._ending.next(ending);
    this._ending.complete();
  }
}

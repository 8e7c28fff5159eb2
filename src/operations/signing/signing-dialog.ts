import { defer, EMPTY, Observable, of, Subscriber, switchMap, take, timer } from 'rxjs';
import { ModalContainer } from '@bank/core/modal/modal.service';
import { isReplaced, modalEnd } from '@bank/core/modal/modal-end';
import { HttpError } from '@bank/core/requests/http-error';
import { FRAME_TIME } from '@bank/ui-kit/motion/phases';
import type { OtpConfirmationComponent } from '../otp/otp-confirmation';
import { NotSentText } from '../otp/otp-confirmation-texts';
import { OtpConfirmationViewModel } from '../otp/otp-confirmation-view-model';
import { SentCodes } from './sent-codes';
import { Signing } from './signing';

const CheckLostText = 'Не удалось проверить код, операция не выполнена. Повторите попытку позднее';

/** How failures are told once the dialog has gone. */
interface Messages {
  showRefusal(error: HttpError): void;
  showError(error: HttpError): void;
  /** The client has lost the dialog, and may take the operation for done. */
  showUnconfirmed(): void;
}

/** The code dialog of one signing, from its opening to its one ending. */
export class SigningDialog<Checked, Result> {
  readonly result$ = new Observable<Result>((caller) => this._open(caller));

  private _isOpen = true;
  /** The call that does the deed has gone: its outcome is waited for, whatever happens to the dialog. */
  private _isDeedSent = false;

  constructor(
    private readonly _signing: Signing<Checked, Result>,
    private readonly _codes: SentCodes,
    private readonly _model: OtpConfirmationViewModel,
    private readonly _container: ModalContainer<OtpConfirmationComponent>,
    private readonly _messages: Messages,
  ) {}

  private _open(caller: Subscriber<Result>): void {
    const model = this._model;
    const shown = this._container.InnerComponent;
    const dialog = shown?.instance;
    caller.add(() => this._close());
    if (!dialog) return caller.complete();

    for (const listener of [
      dialog.submit.subscribe(() => this._confirm(caller)),
      dialog.sendSms.subscribe(() => this._resend(caller, dialog)),
      model.timer.OnEnd.subscribe(() => {
        if (!model.confirmClicked && !model.triesLeft) model.triesOff = true;
      }),
      timer(2 * FRAME_TIME).subscribe(() => model.digits[0].OnRequireChangeFocus.next(true)),
      dialog.pageLeft$.subscribe(() => {
        if (!this._isOpen) return;
        this._close();
        if (!this._isDeedSent) this._giveUp(caller, true);
      }),
      modalEnd(this._container).subscribe(() => {
        if (!this._isOpen) return;
        this._isOpen = false;
        // Who has confirmed may take the operation for done, too.
        if (!this._isDeedSent) this._giveUp(caller, isReplaced(shown) || model.confirmClicked);
      }),
    ]) {
      caller.add(listener);
    }
    dialog.initialize(model);
    void this._container.open({ heightModal: 'auto' });
  }

  private _resend(caller: Subscriber<Result>, dialog: OtpConfirmationComponent): void {
    const model = this._model;
    const { exhausted, notSent = NotSentText } = this._signing.texts ?? {};
    if (model.loading || !this._isOpen) return;
    if (this._codes.isAtLimit || !model.triesLeft) {
      if (exhausted) this._fail(caller, HttpError.create(exhausted), 'showError');
      else model.triesOff = true;
      return;
    }

    model.loading = true;
    model.notSentText = '';
    const sending = this._codes.send().subscribe({
      next: (isSent) => {
        if (!isSent) {
          model.notSentText = notSent;
          return;
        }
        model.setTriesFromReq(this._codes.triesLeft);
        model.initializeTimer(this._codes.lifeTime ?? model.LifeTime);
        model.reset();
        dialog.isFirstTime = true;
      },
      error: (error: unknown) => this._fail(caller, HttpError.safeCast(error), 'showError'),
      complete: () => (model.loading = false),
    });
    caller.add(sending);
  }

  private _confirm(caller: Subscriber<Result>): void {
    if (this._model.loading || !this._isOpen) return;
    this._model.loading = true;
    this._isDeedSent = !this._signing.order;
    const code = this._model.gatherOtp();
    let isWrong = false;
    const checking = defer(() => this._signing.check(code, this._codes.turn))
      .pipe(
        take(1),
        switchMap((checked) => {
          if (checked instanceof HttpError) throw checked;
          isWrong = !checked;
          return checked ? this._order(checked) : EMPTY;
        }),
        take(1),
      )
      .subscribe({
        next: (result) => {
          // First, so that the caller may show its own modal.
          this._close();
          caller.next(result);
        },
        error: (error: unknown) => this._refused(caller, error),
        complete: () => (isWrong ? this._markWrong(caller) : caller.complete()),
      });
    caller.add(checking);
  }

  private _order(checked: Checked): Observable<Result> {
    // Without an order the two types are the same.
    if (!this._signing.order) return of(checked as unknown as Result);
    this._isDeedSent = true;
    if (this._signing.closesBeforeOrder) this._close();
    return this._signing.order(this._codes.turn, checked);
  }

  private _refused(caller: Subscriber<Result>, failure: unknown): void {
    const error = HttpError.safeCast(failure);
    // Our own code may have tripped over the reply to a deed that is done.
    const isUnknown = error.OutcomeUnknown || failure instanceof Error;
    const { wrongCodes, closesBeforeOrder, order } = this._signing;
    if (this._isDeedSent && (isUnknown || (order && closesBeforeOrder))) {
      this._close();
      caller.error(failure);
    } else if (error.OutcomeUnknown) {
      this._fail(caller, HttpError.create(CheckLostText), 'showError');
    } else if (wrongCodes.map(String).includes(String(error.ErrorCode))) {
      this._markWrong(caller);
    } else {
      this._fail(caller, error, 'showRefusal');
    }
  }

  private _markWrong(caller: Subscriber<Result>): void {
    if (!this._isOpen) return this._giveUp(caller, true);
    this._isDeedSent = this._model.loading = false;
    this._model.isInvalidDynamicPassword = true;
  }

  private _fail(
    caller: Subscriber<Result>,
    error: HttpError,
    how: 'showRefusal' | 'showError',
  ): void {
    this._close();
    if (this._signing.passesFailures) return caller.error(error);
    this._messages[how](error);
    caller.complete();
  }

  private _giveUp(caller: Subscriber<Result>, isUnaware = false): void {
    if (this._signing.onGivenUp) this._signing.onGivenUp();
    else if (isUnaware) this._messages.showUnconfirmed();
    caller.complete();
  }

  /** The container is shared: once the dialog has gone, it may hold another modal. */
  private _close(): void {
    if (!this._isOpen) return;
    this._isOpen = false;
    this._container.close();
  }
}

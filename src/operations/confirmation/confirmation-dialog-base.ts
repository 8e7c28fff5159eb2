import { DestroyRef, inject } from '@angular/core';
import { catchError, defaultIfEmpty, delay, Observable, of, Subject, Subscription } from 'rxjs';
import { take } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { pageLeft } from '@bank/core/navigation/until-page-left';
import { tracked } from '@bank/core/reactive/tracked';
import { ConfirmationStep } from './confirmation-step';
import { CONFIRMING_CLIENT } from './confirming-client';

/** What every confirmation dialog does with its step. It knows nothing of the bank: its opener listens. */
export abstract class ConfirmationDialogBase<
  Step extends ConfirmationStep = ConfirmationStep,
> extends ModalComponentBase<void> {
  @tracked accessor Model: Step | undefined;
  @tracked accessor showError = false;
  /** Nothing has been confirmed since `initialize`: each step is answered once. */
  @tracked accessor isFirstTime = true;

  /** The client has cancelled. */
  readonly close = new Subject<void>();
  /** The count-down was reset after it had run out. */
  readonly refresh = new Subject<void>();
  /** The step cannot be answered without the client. */
  readonly needsClient = new Subject<void>();
  /** The client sets off for another page, such as from a late result above: the dialog must not follow. */
  readonly pageLeft$ = pageLeft();

  private readonly _client = inject(CONFIRMING_CLIENT);
  private _listeners = new Subscription();
  /** The fields that the stored code word has filled in. */
  private readonly _filledByWord: string[] = [];

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => this._leaveStep());
  }

  get errorText(): string | undefined {
    return this.Model?.triesOff
      ? 'Превышено число попыток ввода кода подтверждения'
      : this.Model?.errorText;
  }

  /** Whether the step can be answered as it stands. */
  get valid(): boolean {
    const step = this.Model;
    return (
      !!step?.Valid && !step.Loading && !step.triesOff && (!step.showTimer || step.timer.IsLive)
    );
  }

  /** Shows a step, in place of the one before it. */
  override initialize(step: Step): void {
    if (step === this.Model) this.until();
    else this._leaveStep();
    this.isFirstTime = true;
    this.Model = step;
    this.listen(step.timer.OnReset, () => this.refresh.next());
    this._answerByCodeWord(step);
  }

  confirm(): void {
    const step = this.Model;
    if (!step || !this.valid || !this.isFirstTime) return;
    this.isFirstTime = false;
    this.submit.next();
    this.afterConfirm?.(step);
  }

  exit(): void {
    this.until();
    this.close.next();
  }

  /** Shows the failure of a confirm, which costs a try. */
  errorSubmit(text: string | undefined): void {
    const step = this.Model;
    if (!step) return;
    step.errorText = text;
    this.showError = true;
    // Sent again with every further PIN, it would get the client blocked.
    if (this._filledByWord.includes(step.Controls.at(0)?.Name ?? '')) this._client.forgetCodeWord();
    if (!step.triesLeft) return;
    step.triesLeft--;
    step.triesOff = step.triesLeft === 0;
  }

  reset(): void {
    this.Model?.timer.reset();
  }

  /** Stops listening to messages and to the step. */
  until(): void {
    this._listeners.unsubscribe();
    this._listeners = new Subscription();
  }

  /** Enter confirms from a text field; on a list it opens the list. */
  protected enter({ target }: Event): void {
    if (target instanceof HTMLInputElement && !target.readOnly) this.confirm();
  }

  /** Runs once the listeners of `submit` have read the answer. */
  protected afterConfirm?(step: Step): void;

  /** Follows a stream for as long as the present step is shown. */
  protected listen<Value>(stream: Observable<Value>, next: (value: Value) => void): void {
    this._listeners.add(stream.subscribe(next));
  }

  private _leaveStep(): void {
    this.until();
    this.Model?.timer.stop();
  }

  /**
   * A field "SecretWord3" asks for the third character of the code word. The bank may want two. If it
   * asks for one again, or for more, the stored word is taken for outdated: it must not use up the tries.
   */
  private _answerByCodeWord(step: Step): void {
    const field = step.Controls.at(0);
    if (!field?.Name.startsWith('SecretWord')) {
      this.needsClient.next();
      return;
    }
    if (this._filledByWord.includes(field.Name) || this._filledByWord.length === 2) {
      this._client.forgetCodeWord();
      this.needsClient.next();
      return;
    }
    const word$ = this._client.codeWord().pipe(
      take(1),
      catchError(() => of(undefined)),
      defaultIfEmpty(undefined),
      delay(0),
    );
    this.listen(word$, (word) => {
      if (!this.isFirstTime) return;
      const character = word?.[Number(field.Name.replace(/\D/g, '')) - 1];
      if (character) field.setValue(character);
      if (character && step.Valid) {
        this.isFirstTime = false;
        this._filledByWord.push(field.Name);
        this.submit.next();
      } else {
        this.needsClient.next();
      }
    });
  }
}

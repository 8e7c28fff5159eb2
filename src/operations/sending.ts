import { inject } from '@angular/core';
import { defer, Observable, take } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { busy } from '@bank/core/reactive/busy';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { OperationForm } from './operation-form';

/** Follows what a tap on a form's button leads through, such as its fee, its check and its order. */
export class Sending {
  /** From the tap to every end. */
  readonly isUnderWay = busy();
  private readonly _modals = inject(ModalService);
  private readonly _untilSessionEnds = untilSessionEnds();

  /**
   * Follows it to its end, also when the page has gone. Its first value is the bank's approval;
   * `inDoubt` is called when the reply is lost: the same form must not simply be sent again.
   */
  follow(
    form: OperationForm,
    road: () => Observable<unknown>,
    approved: () => void,
    inDoubt: () => void,
  ): void {
    form.OutcomeUnknown = false;
    const tellDoubt = () => form.OutcomeUnknown && inDoubt();
    defer(road)
      .pipe(take(1), this._untilSessionEnds(), this.isUnderWay.during())
      .subscribe({
        next: approved,
        error: (error: unknown) => {
          this._modals.showError(error);
          tellDoubt();
        },
        complete: tellDoubt,
      });
  }
}

/*
 * Reads from the client's base info whether there is a code word, and runs the two orders that set
 * and delete it. Each reading gives one state object with its own status form, whose reset opens
 * the deletion dialog. Both orders pass through _send, which reports the outcome and then leaves
 * the page or reads the state anew. Readings start from the idle$ of the same guard that sends the
 * orders.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, EMPTY, filter, finalize, map, Observable, switchMap, tap } from 'rxjs';
import { ClientBaseInfoReply } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { HttpError } from '@bank/core/requests/http-error';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { backToSecurity } from '../../back-to-security';
import { CodewordManagerService } from '../../codeword-manager.service';
import { CodewordStatusFormModel } from '../../model/codeword-form-models';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';
import { ChangeCodewordComponent } from './change-codeword';
import { DeleteCodewordModalComponent } from './delete-codeword-modal';

/** Shows whether the client has a code word, sets one, and deletes it. */
@Component({
  imports: [
    AlertComponent,
    ChangeCodewordComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SettingsPageCss,
    SwitchToggleControl,
  ],
  templateUrl: './codeword-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class CodewordPageComponent {
  private readonly _user = inject(UserService);
  private readonly _codeword = inject(CodewordManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _leave = backToSecurity();
  protected readonly guard = inject(OrderGuards).of('codeword');
  /**
   * When idle$ emits again, switchMap drops a base info request still under way, so an older
   * answer cannot land after a newer one.
   */
  protected readonly state = new Load(() =>
    this.guard.idle$.pipe(
      switchMap(() => this._user.getClientBaseInfo()),
      map((info) => this._stateOf(info)),
    ),
  );

  constructor() {
    this.state.load();
  }

  /**
   * The subscription needs no handlers: _send has shown the outcome by then and ends a failed
   * order without an error.
   */
  protected set(codeword: string): void {
    this._send(() => this._codeword.set(codeword)).subscribe();
  }

  private _stateOf(info: ClientBaseInfoReply) {
    const [existCodeword, isDKBO] = [!!info.existCodeword, !!info.ISDKBOCONNECTED];
    const status = new CodewordStatusFormModel({ status: existCodeword });
    // A missing ISDKBOCONNECTED counts as no and leaves the switch disabled, so the deletion
    // cannot be started from it.
    status.Status.setEnableState(isDKBO);
    // Only a truthy emission leads to the dialog. The subscription belongs to the form made just
    // above; the next reading makes another form with a subscription of its own.
    status.onResetStatus.pipe(filter(Boolean)).subscribe(() => this._delete(status));
    return { existCodeword, isDKBO, status };
  }

  /** However it ends without a yes, the switch shows again that there is a code word. */
  private _delete(status: CodewordStatusFormModel): void {
    // Becomes true only when the order delivers a value. finalize runs after that, so it sees the
    // settled answer: a dismissed dialog or a failed order leaves false and the switch is set to
    // !false, which is true; a finished deletion sets it to false.
    let isDeleted = false;
    askInModal(this._modals, DeleteCodewordModalComponent, [], { heightModal: 'hint' })
      .pipe(
        switchMap(() => this._send(() => this._codeword.delete())),
        finalize(() => status.Status.setValue(!isDeleted, false)),
      )
      .subscribe(() => (isDeleted = true));
  }

  /** Tells the outcome; delivers only after a success. */
  private _send(order: () => Observable<{ infoMessage?: string }>): Observable<unknown> {
    const options = {
      movesMoney: false,
      // Handed to the guard as a hook for both orders; the page does not drop the stored code word
      // itself.
      stale: () => this._codeword.forgetStored(),
      unknownAdvice: 'Проверьте, включено ли кодовое слово, прежде чем повторить.',
    };
    return this.guard.send(order, options).pipe(
      tap(({ infoMessage }) => {
        // A reply without a message still counts as a success and is shown with an empty text. A
        // falsy answer from _leave() means that the client stays here, which is why the state is
        // then read again.
        this._modals.showSuccess(infoMessage ?? '');
        // A client who comes back to the page must not be asked for the same word again.
        if (!this._leave()) this.state.loadAnew();
      }),
      catchError((error: HttpError) => {
        // Each failure is shown, but the state is read again only when the outcome is unknown: the
        // order may then have gone through, and the page may show the opposite of what the bank
        // holds.
        this._modals.showError(error);
        if (error.OutcomeUnknown) this.state.loadAnew();
        // Completing without a value is what tells _delete that nothing was deleted.
        return EMPTY;
      }),
    );
  }
}

import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { finalize, switchMap } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { orderGuard } from '@bank/operations/order-guard';
import { CardRegistrationFormModel } from './model/card-registration-form-model';
import { UserService } from './user.service';

/** Registers whoever holds a card and its PIN. No screen offers it. */
@Service()
export class CardRegistrationService {
  private readonly _user = inject(UserService);
  private readonly _sessions = inject(SessionIdStoreService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _guard = orderGuard();

  readonly isBusy = this._guard.isBusy;

  /** The form with the check of the card's expiry, and no message before the first touch. */
  createForm(isMobile: boolean): CardRegistrationFormModel {
    const form = new CardRegistrationFormModel(isMobile);
    form.Form.setValidators(FormValidators.validateExpireDate);
    form.Form.markAsUntouched();
    return form;
  }

  register(form: CardRegistrationFormModel): void {
    if (!form.Valid || this.isBusy()) return;
    const dto = form.toModel().toDto();
    // A new client must find nothing of whoever was here before.
    this._user.resetUser();
    this._guard
      .send(() => this._user.createSession().pipe(switchMap(() => this._user.register(dto))), {
        movesMoney: false,
        unknownAdvice: 'Попробуйте войти с новым логином и паролем.',
      })
      // A browser admits whoever holds a session that the bank has let in, and nobody has signed in.
      .pipe(finalize(() => this._sessions.clear()))
      .subscribe({
        next: () => {
          const enter = new ButtonModel('Войти в интернет-банк');
          enter.onClick = () => void this._router.navigateByUrl('/account');
          const title = 'Регистрация прошла успешно';
          this._modals.showConfirm(title, enter, null, undefined, true, 'modal_confirm is-success');
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}

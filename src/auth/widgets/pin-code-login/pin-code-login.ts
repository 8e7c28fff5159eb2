/*
 * Wraps the PIN entry and decides what its two exits do. A pressed exit asks for confirmation
 * first, while a hard one signs the client out at once. Both end in doLogout, and a successful
 * login is passed on unchanged.
 */
import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { DeviceAuthType } from '@bank/core/platform/platform-mobile.service';
import { UserService } from '../../user.service';
import { AvailablePinCodeComponent } from './available-pin-code';

/** The PIN entry with its ways out: the question behind "Выход", and the last wrong attempt. */
@Component({
  selector: 'pin-code-login',
  imports: [AvailablePinCodeComponent],
  template: `
    <available-pin-code
      [promptsAtOnce]="promptsAtOnce()"
      [isSigningIn]="isSigningIn()"
      (login)="login.emit($event)"
      (logout)="toLogoutConfirm()"
      (hardLogout)="doLogout()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PinCodeLoginComponent {
  readonly promptsAtOnce = input(true);
  readonly isSigningIn = input(false);

  readonly login = output<DeviceAuthType>();
  /** The client is about to be forgotten. */
  readonly logout = output();

  private readonly _modals = inject(ModalService);
  private readonly _user = inject(UserService);

  toLogoutConfirm(): void {
    const yes = new ButtonModel('Да');
    // Only this button leads to the sign-out; the other one gets no handler here, so declining
    // changes nothing.
    yes.onClick = () => this.doLogout();
    const question = 'Вы хотите сбросить код приложения и заново авторизоваться?';
    this._modals.showConfirm(null, yes, new ButtonModel('Отмена'), question);
  }

  doLogout(): void {
    // The parent hears of the sign-out before it begins, so it can close or cancel what it has
    // open while the user service still holds its state.
    this.logout.emit();
    this._user.logout();
  }
}

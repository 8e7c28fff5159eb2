import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { PinCodeLoginComponent } from './pin-code-login';

/** Asks for the PIN or biometrics over the whole screen. A sign-out from here cancels it. */
@Component({
  selector: 'pin-code-login-modal',
  imports: [PinCodeLoginComponent],
  template: `<pin-code-login (login)="submit.next()" (logout)="cancel.next(undefined)" />`,
  styles: 'pin-code-login-modal { position: absolute; inset: 0; background: var(--page); }',
  encapsulation: ViewEncapsulation.None,
})
export class PinCodeLoginModalComponent extends ModalComponentBase<void> {
  override initialize(): void {}
}

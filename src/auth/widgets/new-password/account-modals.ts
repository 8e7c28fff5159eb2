import { Component, Type, ViewEncapsulation } from '@angular/core';
import { EMPTY, Observable } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { tracked } from '@bank/core/reactive/tracked';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { DialogMarkComponent } from '@bank/ui-kit/dialogs/dialog-mark';

/** Why a password could not be recovered or set. */
@Component({
  selector: 'account-error-modal',
  imports: [AlertComponent, DialogMarkComponent, UiButtonComponent],
  template: `
    <dialog-mark kind="error" />
    <h2 class="modal__title">{{ title }}</h2>
    <tv-alert withIcon type="error" [disabledParts]="['Header', 'Aside']">{{ errorText }}</tv-alert>
    <tv-ui-button (onClick)="close()">Ок</tv-ui-button>
  `,
  styleUrl: './account-modals.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'account-modal' },
})
export class AccountErrorModalComponent extends ModalComponentBase<void> {
  @tracked accessor title = '';
  @tracked accessor errorText = '';

  override initialize(title: string, text: string): void {
    this.title = title;
    this.errorText = text;
  }

  close(): void {
    this.cancel.next(undefined);
  }
}

/** The new password holds. */
@Component({
  selector: 'account-success-modal',
  imports: [AlertComponent, DialogMarkComponent, UiButtonComponent],
  template: `
    <dialog-mark kind="success" />
    <h2 class="modal__title">{{ title }}</h2>
    <tv-alert withIcon type="success" [disabledParts]="['Header', 'Aside']">
      <p>Новый пароль установлен</p>
      <p>Используйте новый пароль для входа в интернет-банк</p>
    </tv-alert>
    <tv-ui-button (onClick)="close()">Ок</tv-ui-button>
  `,
  styleUrl: './account-modals.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'account-modal' },
})
export class AccountSuccessModalComponent extends ModalComponentBase<void> {
  @tracked accessor title = '';

  override initialize(title: string): void {
    this.title = title;
  }

  close(): void {
    this.cancel.next(undefined);
  }
}

/** Shows one of them, and tells once it has been left, whichever way. */
export function showAccountModal(
  modals: ModalService,
  type: Type<AccountErrorModalComponent | AccountSuccessModalComponent>,
  title: string,
  text = '',
): Observable<void> {
  return openModal(modals, type, [title, text], AsSheet)?.end$ ?? EMPTY;
}

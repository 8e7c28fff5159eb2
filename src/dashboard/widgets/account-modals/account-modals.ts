import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { map, timer } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { AccountOpeningService } from '../../account-opening.service';

/** The question's button comes to lie under the finger: for so many ms, a tap on it is no consent. */
const DOUBLE_TAP = 300;

/** A step on the way to a first account. It closes when an attempt to open one has ended. */
export abstract class AccountModalBase extends ModalComponentBase<void> {
  /** False once the modal has done its part and only fades. */
  readonly visiblePopup = signal(true);
  protected readonly opening = inject(AccountOpeningService);

  constructor() {
    super();
    inject(AccountService)
      .createAccountEvent.pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.visiblePopup.set(false);
        this.cancel.next(undefined);
      });
  }
}

@Component({
  selector: 'account-dashboard-modal',
  imports: [UiButtonComponent],
  templateUrl: './account-modal.html',
  styleUrl: './account-modal.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'account-modal_confirm' },
})
export class AccountOpenConfirmModalComponent extends AccountModalBase {
  protected readonly title = 'Подтвердите действие';
  protected readonly text = 'Вы действительно хотите открыть счет в Банке «ЛЮВ» (АО)?';
  protected readonly takesTaps = toSignal(timer(DOUBLE_TAP).pipe(map(() => true)));

  protected proceed(): void {
    this.opening.open();
  }
}

@Component({
  selector: 'account-dashboard-modal',
  imports: [UiButtonComponent],
  templateUrl: './account-modal.html',
  styleUrl: './account-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountMissingModalComponent extends AccountModalBase {
  protected readonly title = 'Отсутствует счет для выполнения операции';
  protected readonly text =
    'Для совершения платежей, переводов, открытия вкладов и кредитов, необходимо открыть счет';
  protected readonly takesTaps = signal(true);
  private readonly _modals = inject(ModalService);

  protected proceed(): void {
    openModal(this._modals, AccountOpenConfirmModalComponent);
  }
}

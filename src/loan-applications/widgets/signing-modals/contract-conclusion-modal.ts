/*
 * Tells the client how many attempts there are and where the code will go, then reports the choice
 * made. Two views share the modal: the request for a code, and a message with a single "Ок" for an
 * error or a wish to leave. The modal sends nothing itself: getCode emits submit, "Отмена" emits
 * confirmExit and "Ок" emits cancel. The tracked fields are open, so the opener can answer by
 * changing them while the modal stands.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { formatPhone } from '@bank/core/money/text-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

/** What to know before the code for a contract is sent. Its opener leads it from state to state. */
@Component({
  selector: 'contract-conclusion-modal',
  imports: [AlertComponent, UiButtonComponent],
  template: `
    @if (isInitialized) {
      <h1 class="modal__title">{{ modalTitle }}</h1>
      @if (isError || isConfirmExit) {
        <div class="modal__content contract-conclusion">
          <p class="modal__text">{{ errorText || confirmationText }}</p>
          <tv-alert withIcon [disabledParts]="plainAlert"
            >При закрытии окна Вы останетесь на текущей странице</tv-alert
          >
        </div>
        <div class="modal__footer">
          <div class="modal__controls">
            <tv-ui-button (onClick)="dismiss()">Ок</tv-ui-button>
          </div>
        </div>
      } @else {
        <div class="modal__content contract-conclusion">
          <p class="modal__text">{{ modalDescriptionText }}</p>
          <tv-alert withIcon [disabledParts]="plainAlert">{{ modalAlertText }}</tv-alert>
        </div>
        <div class="modal__footer">
          <div class="modal__controls">
            <tv-ui-button [loading]="loading" [enabled]="!loading" (onClick)="getCode()"
              >Получить код</tv-ui-button
            >
            <tv-ui-button type="link" [enabled]="!loading" (onClick)="openConfirmationModel()"
              >Отмена</tv-ui-button
            >
          </div>
        </div>
      }
    }
  `,
  styles: `
    .contract-conclusion .modal__text {
      margin-bottom: var(--gap-4);
      white-space: pre-line;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ContractConclusionModalComponent extends ModalComponentBase<void> {
  @tracked accessor modalDescriptionText = '';
  /** The code is being asked for. */
  @tracked accessor loading = false;
  /**
   * Keeps the template empty until the phone has been written into the description.
   */
  @tracked accessor isInitialized = false;
  /**
   * Switches to the message view, in which the code can no longer be asked for.
   */
  @tracked accessor isError = false;
  /**
   * Wins over confirmationText whenever it is not empty, even if isConfirmExit is what brought up
   * the message. Clear it before showing the text about leaving.
   */
  @tracked accessor errorText = '';
  /** The client wants to leave, and is told what that means. */
  @tracked accessor isConfirmExit = false;
  @tracked accessor confirmationText = '';

  /** "Отмена"; tells whether the client has been told already. */
  readonly confirmExit = new Subject<boolean>();

  protected readonly plainAlert = ['Header', 'Aside'];
  protected readonly modalTitle = 'Заключение договора';
  /**
   * Built once, when the component is created, so the settings with the phones have to be loaded
   * by then.
   */
  protected readonly modalAlertText =
    'Внимание! Вам будет предоставлено три попытки для подписания кредитных документов. ' +
    'Если после использования трех попыток кредитные документы не будут Вами подписаны, ' +
    'возможность подписания будет заблокирована до следующего дня. ' +
    `По всем вопросам Вы можете обращаться в Контакт-центр Банка по телефонам: ${contactPhones()}`;

  /**
   * The line break before the number survives because the styles set white-space to pre-line. A
   * phone that cannot be formatted leaves that line empty.
   */
  override initialize(phone: string): void {
    this.modalDescriptionText = `Для подписания кредитного договора Вам будет отправлено SMS с паролем на \n${formatPhone(phone) ?? ''}`;
    this.isInitialized = true;
  }

  getCode(): void {
    // Lets one request through at a time: a second click that comes before the button is redrawn
    // as disabled ends here.
    if (this.loading) return;
    // Set before submit emits, so a listener that answers at once can set it back to false without
    // being overwritten. Nothing in this class sets it back.
    this.loading = true;
    this.submit.next();
  }

  /**
   * Leaves the view as it is and only asks the opener. The link is drawn only while isConfirmExit
   * is false, so a click on it emits false; true comes out only if the method is called while the
   * message about leaving is shown.
   */
  openConfirmationModel(): void {
    this.confirmExit.next(this.isConfirmExit);
  }

  /**
   * Ends the modal as cancelled, after an error as well as after the message about leaving.
   */
  dismiss(): void {
    this.cancel.next(undefined);
  }
}

function contactPhones(): string {
  const { callCenterPhone, supportPhone } = SettingsLoader.Instance;
  // Two settings with the same number give it once, and a missing one is dropped. Numbers are
  // compared as written, so the same phone with different spacing would appear twice. With neither
  // set, the text ends at the colon.
  const phones = [...new Set([callCenterPhone, supportPhone])].filter(Boolean);
  // A number stays on one line.
  return phones.map((phone) => phone?.replaceAll(' ', '\u00a0')).join(', ');
}

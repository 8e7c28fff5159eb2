/*
 * Holds two dialogs of the e-mail settings and the status numbers by which a reply is judged. The
 * confirmation dialog turns a reply and an address into two signals that choose and fill one of
 * two views; its button only fires submit, and the opener decides where the client goes next. The
 * hint dialog lists the advertising channels from the model. The e-mail page checks replies
 * against the same MailStatus, so both sides agree on what counts as a success.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { MailConfirmationReply } from '@bank/auth/model/client-replies';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { ADVERT_CHANNELS } from '../../model/client-reclame-info-form-model';

/** The values of `resultStatus` that say yes. */
export const MailStatus = { letterSent: 1, saved: 2 } as const;

/** Says that a letter is on its way, or that the change is saved. */
@Component({
  selector: 'mail-confirmation-modal',
  imports: [OperationSuccessCss, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success mail-confirmation" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        @if (isLetterSent()) {
          <div class="operation-success__icon" style="background-color: var(--accent)">
            <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#mail" />
          </div>
          <h2 class="operation-success__title">Подтверждение адреса электронной почты</h2>
          <p class="mail-confirmation__text">
            Прочитайте электронное письмо от TRAVEN, отправленное Вам по адресу
            <b>{{ email() }}</b>, чтобы подтвердить действительность электронной почты
          </p>
        } @else {
          <div class="operation-success__icon" style="background-color: var(--success)">
            <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
          </div>
          <h2 class="operation-success__title">Изменения сохранены</h2>
        }
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <tv-ui-button (onClick)="submit.next()">На главную</tv-ui-button>
      </div>
    </div>
  `,
  styles: `
    .mail-confirmation__text {
      margin: var(--gap-3) 0 0;
      color: var(--text-soft);
      font: 400 16px/24px var(--font);
      overflow-wrap: anywhere;

      b {
        color: var(--title);
        font-weight: 500;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MailConfirmationModalComponent extends ModalComponentBase<void> {
  /**
   * Until initialize has run, false selects the "saved" view.
   */
  protected readonly isLetterSent = signal(false);
  protected readonly email = signal('');

  /**
   * The parameters follow the order in which the opener lists its arguments: first the reply, then
   * the address.
   */
  override initialize({ resultStatus }: MailConfirmationReply, email: string): void {
    // Number() lets a status that arrives as text match as well: "1" becomes 1 and selects the
    // letter view. Any other value, not just 2, falls to the "saved" view, so a refused reply must
    // be stopped before the dialog opens; the e-mail page does that in accepted().
    this.isLetterSent.set(Number(resultStatus) === MailStatus.letterSent);
    this.email.set(email);
  }
}

/**
 * Has no buttons and delivers no result of its own. The list tracks each entry by its own value,
 * which presumes that no channel is listed twice.
 */
@Component({
  selector: 'commercial-info-hint',
  template: `
    <h2 class="modal__title">Каналы предоставления информации:</h2>
    <ul class="commercial-info-hint__list">
      @for (channel of channels; track channel) {
        <li>{{ channel }}</li>
      }
    </ul>
  `,
  styles: `
    .commercial-info-hint__list {
      margin: 0 0 var(--gap-4);
      padding-left: var(--gap-6);
      font: 400 16px/28px var(--font);
      list-style: disc;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CommercialInfoHintComponent extends ModalComponentBase {
  /**
   * Put on the class because a template can reach only the members of its component, not an
   * imported constant.
   */
  protected readonly channels = ADVERT_CHANNELS;
}

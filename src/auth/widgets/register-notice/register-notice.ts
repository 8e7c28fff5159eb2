/*
 * Shows a notice in a modal: a text with markup, an optional heading and an optional button back.
 * `showNotice` hands the notice to `openModal` in a list of arguments, `initialize` puts it into a
 * signal, and the template draws from that signal alone. Both texts pass the `sanitizeHtml` pipe
 * before they are bound as HTML. The button emits `cancel` without a value.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalHeight, ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

export interface RegisterNotice {
  /** Both texts may have markup. */
  Title?: string;
  /**
   * An empty `Title` leaves its heading out, while an empty text still gets its block.
   */
  Text: string;
  /** Shows the button "Назад". */
  Btn?: boolean;
}

/** What a new client has to know, and why the registration cannot go on. */
@Component({
  selector: 'account-register-notice',
  imports: [InAppBrowserDirective, SanitizeHtmlPipe, UiButtonComponent],
  template: `
    @if (notice(); as notice) {
      @if (notice.Title) {
        <h2 class="modal__title" [innerHTML]="notice.Title | sanitizeHtml"></h2>
      }
      <div
        inAppBrowser
        class="modal__text modal__text-beside-close account-register-notice__text"
        [innerHTML]="notice.Text | sanitizeHtml"
      ></div>
      @if (notice.Btn) {
        <tv-ui-button class="modal__footer" type="secondary" (onClick)="cancel.next(undefined)">
          Назад
        </tv-ui-button>
      }
    }
  `,
  styles: `
    .account-register-notice__text {
      font: var(--type-row);

      a {
        color: var(--accent-strong);
        text-decoration: underline;
      }

      p + p {
        margin-top: var(--gap-3);
      }

      li {
        margin-top: var(--gap-2);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'account-register-notice' },
})
export class AccountRegisterNoticeComponent extends ModalComponentBase<void> {
  protected readonly notice = signal<RegisterNotice | undefined>(undefined);

  override initialize(notice?: RegisterNotice): void {
    // Without a notice the signal stays as it was, and the modal has no content.
    if (notice) this.notice.set(notice);
  }
}

export function showNotice(
  modals: ModalService,
  notice: RegisterNotice,
  heightModal: ModalHeight = 'auto',
): void {
  openModal(modals, AccountRegisterNoticeComponent, [notice], { heightModal });
}

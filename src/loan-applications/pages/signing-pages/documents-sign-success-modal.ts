import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';

const UsualMessage =
  'Денежные средства будут предоставлены Вам не позднее следующего рабочего дня. Получить их можно в отделении банка или снять в банкомате';

/** The documents of a loan are signed, and this is how its money comes. */
@Component({
  selector: 'documents-sign-success-modal',
  imports: [OperationSuccessCss, SanitizeHtmlPipe, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        <tv-svg
          class="operation-success__sign"
          style="color: var(--success)"
          iconPath="sprite.svg#status-success-round"
        />
        @if (title()) {
          <h1 class="operation-success__title">{{ title() }}</h1>
        }
        <div class="documents-sign-success__message" [innerHTML]="message() | sanitizeHtml"></div>
      </div>
      <tv-ui-button (onClick)="done()">{{ buttonText() }}</tv-ui-button>
    </div>
  `,
  styles: `
    documents-sign-success-modal {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 100%;
    }

    .documents-sign-success {
      &__message {
        margin-top: var(--gap-3);
        color: var(--text-soft);
        font: var(--type-row);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DocumentsSignSuccessModalComponent extends ModalComponentBase<void> {
  protected readonly title = signal('');
  /** Markup. */
  protected readonly message = signal('');
  protected readonly buttonText = signal('');

  override initialize(title: string, message: string | undefined, buttonText: string): void {
    this.title.set(title);
    this.message.set(message || UsualMessage);
    this.buttonText.set(buttonText);
  }

  done(): void {
    this.submit.next();
    this.submit.complete();
  }
}

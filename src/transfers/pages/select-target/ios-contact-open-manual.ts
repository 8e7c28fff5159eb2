import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsStories, openModal } from '@bank/core/modal/open-modal';
import { StoriesModalComponent } from '@bank/dashboard/widgets/onboarding/stories-modal';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { ContactsApiService } from '../../contacts-api.service';

/** How to switch on Safari's contact picker. */
@Component({
  selector: 'ios-contact-open-manual',
  imports: [SanitizeHtmlPipe, SvgComponent],
  template: `
    <h2 class="modal__title">Доступ к контактам</h2>
    <div class="transfer-body__note">
      <span class="transfer-body__badge"><tv-svg class="svg_l" iconPath="sprite.svg#gear" /></span>
      <p [innerHTML]="guide()?.Text | sanitizeHtml"></p>
      @if (screens()?.length) {
        <p>
          Если не получилось настроить, посмотрите
          <button
            type="button"
            class="ios-contact-open-manual__link"
            (click)="openContactApiSettingsGuide()"
          >
            подробную инструкцию
          </button>
        </p>
      }
    </div>
  `,
  styleUrl: '../transfer-pages.scss',
  styles: `
    .ios-contact-open-manual__link {
      min-height: 44px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--accent-strong);
      font: var(--type-body-strong);
      cursor: pointer;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class IosContactOpenManualComponent extends ModalComponentBase {
  protected readonly guide = toSignal(inject(ContactsApiService).getSettingsText());
  protected readonly screens = toSignal(inject(ContactsApiService).getDetailSettingsGuide());
  private readonly _modals = inject(ModalService);

  protected openContactApiSettingsGuide(): void {
    const screens = this.screens();
    openModal(this._modals, StoriesModalComponent, [screens], AsStories);
  }
}

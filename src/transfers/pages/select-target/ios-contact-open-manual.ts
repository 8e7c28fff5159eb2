import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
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
    </div>
  `,
  styleUrl: '../transfer-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class IosContactOpenManualComponent extends ModalComponentBase {
  protected readonly guide = toSignal(inject(ContactsApiService).getSettingsText());
}

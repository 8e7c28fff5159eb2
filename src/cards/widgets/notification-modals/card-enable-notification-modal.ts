import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tariffAddress } from '@bank/products/model/product-resources';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';

/** What a card's notices bring. Without a button's text it only informs. */
@Component({
  selector: 'card-enable-notification-modal',
  imports: [InAppBrowserDirective, LoaderComponent, UiButtonComponent],
  template: `
    <h2 class="modal__title">{{ title() }}</h2>
    <div class="modal__content notices-sheet">
      <ul class="notices-sheet__bullets">
        <li>Уведомления о списаниях по карте</li>
        <li>Работает везде, где есть интернет или мобильная связь</li>
        <li>Не придет пуш, пришлем СМС</li>
      </ul>
      <p>
        Подробнее в&nbsp;<a regime="pureUrl" [href]="ratesUrl" [inAppBrowser]="ratesUrl"
          >тарифах банка</a
        >
      </p>
    </div>
    @if (confirmButtonText()) {
      <div class="modal__footer">
        <tv-ui-button
          class="modal__controls"
          [enabled]="!loading()"
          (onClick)="enableNotification()"
          >{{ confirmButtonText() }}</tv-ui-button
        >
      </div>
    }
    <loader typeBg="transparent" [loading]="loading()" />
  `,
  styleUrl: './notices-sheet.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardEnableNotificationModalComponent extends ModalComponentBase<true> {
  /** The opener's to set. */
  readonly loading = signal(false);

  protected readonly title = signal('');
  protected readonly confirmButtonText = signal('');
  protected readonly ratesUrl = tariffAddress();

  override initialize(title: string, confirmButtonText = ''): void {
    this.title.set(title);
    this.confirmButtonText.set(confirmButtonText);
    this.loading.set(false);
  }

  enableNotification(): void {
    if (!this.loading()) this.submit.next(true);
  }
}

/*
 * Draws a notice of a technical failure, with a support phone if the settings hold one, and a
 * button to the main page. The phone is read once, when the component is created, and kept in two
 * forms: as written for the reader and stripped for the link.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { UiButtonComponent } from '../button/button';
import { SvgComponent } from '../icon/svg';

/** Tells that the bank's platform itself has failed, and leads back to the main page. */
@Component({
  imports: [SvgComponent, UiButtonComponent],
  template: `
    <div class="platform-internal-error">
      <tv-svg class="platform-internal-error__icon" iconPath="sprite.svg#error-new" />
      <h2 class="platform-internal-error__title">Возникли технические проблемы</h2>
      <p class="platform-internal-error__message">
        Пожалуйста, повторите попытку позже либо свяжитесь со Службой поддержки
        @if (phone) {
          ФНС <a class="platform-internal-error__phone" [href]="'tel:' + number">{{ phone }}</a>.
        } @else {
          ФНС.
        }
      </p>
    </div>
    <div class="modal__footer">
      <tv-ui-button
        class="modal__controls"
        [model]="{ Title: 'На главную' }"
        (onClick)="toCabinet()"
      />
    </div>
  `,
  styleUrl: './platform-internal-error.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PlatformInternalErrorComponent extends ModalComponentBase<void> {
  protected readonly phone = SettingsLoader.Instance.taxSupportPhone;
  /**
   * Leaves only digits and plus signs for the tel link: "+7 (000) 12-34" becomes "+70001234".
   * Without a phone it stays undefined, and the template draws no link.
   */
  protected readonly number = this.phone?.replace(/[^+\d]/g, '');
  private readonly _router = inject(Router);

  toCabinet(): void {
    // The navigation is not awaited, so cancel is delivered in the same turn.
    void this._router.navigateByUrl('/cabinet');
    this.cancel.next(undefined);
  }
}

/*
 * Shows a page-wide apology inside a modal, with the support phone as a link when the settings
 * have one. Its button starts the way to the main page and ends the modal through the cancel
 * stream of its base class.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** Tells that the bank's platform itself has failed, and leads back to the main page. */
@Component({
  imports: [SvgComponent, UiButtonComponent],
  template: `
    <div class="platform-internal-error">
      <div class="platform-internal-error__content">
        <tv-svg class="platform-internal-error__icon" iconPath="sprite.svg#error-new" />
        <h1 class="platform-internal-error__title">Возникли технические проблемы</h1>
        <p class="platform-internal-error__message">
          Пожалуйста, повторите попытку позже либо свяжитесь со Службой поддержки ФНС
          @if (phone) {
            {{ ' ' }}<a [href]="'tel:' + phone.replaceAll(notDialled, '')">{{ phone }}</a>
          }
          .
        </p>
      </div>
      <tv-ui-button [model]="{ Title: 'На главную' }" (onClick)="toCabinet()" />
    </div>
  `,
  styleUrl: './platform-internal-error.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PlatformInternalErrorComponent extends ModalComponentBase {
  /**
   * Read once, when the window is created; without a number the link is left out and the sentence
   * still closes with its full stop.
   */
  protected readonly phone = SettingsLoader.Instance.taxSupportPhone;
  /**
   * Turns '8 800 000-19-26' into '88000001926' for the tel: link. The g flag is required, as
   * replaceAll throws on a pattern without it.
   */
  protected readonly notDialled = /[^+\d]/g;
  private readonly _router = inject(Router);

  toCabinet(): void {
    void this._router.navigateByUrl('/cabinet');
    // Sent without waiting for the navigation, so the window does not depend on how that turns
    // out.
    this.cancel.next(undefined);
  }
}

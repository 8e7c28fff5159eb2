/*
 * Shows a fixed notice that the service has to be connected before an account can be bound, with
 * one button that leads to its settings. Nothing is loaded and no answer is passed back through
 * the modal's own channels: the button navigates and closes the modals itself.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

/** Says that the client's phone is not connected to the Faster Payments System; in a modal, or as a page's content. */
@Component({
  selector: 'app-fps-subscribe-error',
  imports: [UiButtonComponent],
  template: `
    <div class="fps-notice">
      <img class="fps-notice__picture" [src]="picture" alt="Система быстрых платежей" />
      <h2 class="fps-notice__title">Привязка счета недоступна</h2>
      <p class="fps-notice__text">Для привязки счета, необходимо подключить сервис СБП.</p>
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="toOptions()">Подключить</tv-ui-button>
    </div>
  `,
  styleUrl: '../fps-notice.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FpsSubscribeErrorComponent extends ModalComponentBase<void> {
  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);

  /**
   * Built once, when the component is created, so a later change of the content path would not
   * reach the picture.
   */
  protected readonly picture = `${EndpointConfig.ContentPath}defaultImg/fast_payment_system_error_account.svg`;

  /** It takes no data. */
  override initialize(): void {}

  protected toOptions(): void {
    // Neither promise is awaited, so the modals are told to close whether or not the navigation
    // succeeds.
    void this._router.navigateByUrl('/cabinet/main/settings/fast-payment-system');
    void this._modals.closeAll();
  }
}

/*
 * Tells the client that the payment at the till is not active yet, and offers to look again. The
 * sheet holds no state and makes no request: its button emits on `submit`, and whoever opened it
 * has to fetch the link anew.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { FpsLogoComponent } from '../fps-logo/fps-logo';

/** A till's link that the cashier has not activated yet. `submit` asks for another look. */
@Component({
  selector: 'fps-inactive-cash-link-modal',
  imports: [FpsLogoComponent, SvgComponent, UiButtonComponent],
  template: `
    <div class="inactive-cash-link">
      <span class="inactive-cash-link__mark"
        ><tv-svg svg_xl iconPath="sprite.svg#status-attention-round"
      /></span>
      <h2 class="inactive-cash-link__title">Оплата не активирована</h2>
      <p class="inactive-cash-link__text">
        Убедитесь, что сотрудник магазина активировал оплату и нажмите «Обновить»
      </p>
    </div>
    <div class="modal__footer">
      <tv-ui-button
        class="modal__controls"
        [model]="{ Title: 'Обновить' }"
        (onClick)="refreshLink()"
      />
      <fps-logo />
    </div>
  `,
  styleUrl: './inactive-cash-link-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FpsInactiveCashLinkModalComponent extends ModalComponentBase<void> {
  /** It takes no data. */
  override initialize(): void {}

  /**
   * Emits without a value and does not complete the stream, so each tap is a new request to look
   * again. Nothing here closes the sheet or shows progress; that is left to the subscriber.
   */
  refreshLink(): void {
    this.submit.next();
  }
}

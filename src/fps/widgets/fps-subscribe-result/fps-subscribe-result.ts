/*
 * Shows how the binding of an account ended, with the shop's name, the purpose and the ways out.
 * The opener passes the facts to `initialize`, which stores them in one signal; the template and
 * the button handlers read them from there. The way back to the shop is offered when an address is
 * left after `shopAddress`.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { OperationResultStatus } from '@bank/ui-kit/result/operation-result-status';
import { shopAddress } from '../../model/shop-address';
import { FpsOutcomeComponent } from '../fps-outcome/fps-outcome';

interface Result {
  brandName: string | undefined;
  subscriptionPurpose: string | undefined;
  redirectUrl: string | undefined;
  status: OperationResultStatus;
  errorText: string;
}

/** Whether an account is bound to a shop now. */
@Component({
  selector: 'fps-subscribe-result',
  imports: [FpsOutcomeComponent, UiButtonComponent],
  template: `
    @if (result(); as result) {
      <fps-outcome
        [status]="result.status"
        [title]="result.status === 'Success' ? 'Привязка счета оформлена' : 'Операция не удалась'"
      >
        @if (result.errorText) {
          <p class="fps-outcome__text">{{ result.errorText }}</p>
        }
        <p class="fps-outcome__name">{{ result.brandName }}</p>
        <p class="fps-outcome__text">{{ result.subscriptionPurpose }}</p>
        <ng-container ngProjectAs="[fps-actions]">
          @if (result.redirectUrl) {
            <tv-ui-button (onClick)="toRedirectURL()">Вернуться в интернет-магазин</tv-ui-button>
          }
          <tv-ui-button type="link" (onClick)="toCabinet()">Вернуться на главную</tv-ui-button>
        </ng-container>
      </fps-outcome>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FpsSubscribeResultComponent extends ModalComponentBase<void> {
  private readonly _links = inject(OpenLinkService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);

  /**
   * Null until `initialize` has run, and the template draws nothing for it.
   */
  protected readonly result = signal<Result | null>(null);

  /**
   * Arguments come by position, so their order must match the array that the opener hands to
   * `openModal`. An `errorText` passed as undefined becomes an empty string, and its paragraph is
   * left out.
   */
  override initialize(
    brandName: string | undefined,
    subscriptionPurpose: string | undefined,
    redirectUrl: string | undefined,
    status: OperationResultStatus,
    errorText = '',
  ): void {
    // The address goes through `shopAddress` before it is stored, so the button's presence and the
    // link it opens depend on the same value.
    this.result.set({
      brandName,
      subscriptionPurpose,
      redirectUrl: shopAddress(redirectUrl),
      status,
      errorText,
    });
  }

  protected toRedirectURL(): void {
    this._links.checkLinkAndOpen(this.result()?.redirectUrl);
  }

  /**
   * Leaves for the main page and closes the modals, without waiting for either.
   */
  protected toCabinet(): void {
    void this._router.navigateByUrl('/cabinet/main');
    void this._modals.closeAll();
  }
}

/*
 * Confirms that notices are to be switched on or off and starts the request for the code. The
 * opener calls initialize, which puts the product, the present state and the fee into signals, and
 * the title follows from them. From there the sheet has two ways out: handleSubmit passes on
 * through `submit` whatever the service brings, so the receiver must tell a reply from an error,
 * while navigateToSettings ends with `cancel` and asks the service for nothing.
 */
import { Component, computed, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ProductType } from '@bank/core/products/product-enums';
import { busy } from '@bank/core/reactive/busy';
import { isNil } from '@bank/core/utils/values';
import { tariffAddress } from '@bank/products/model/product-resources';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';

/** Explains the switching of SMS notices and asks for its first code. It submits the bank's reply, or the error. */
@Component({
  selector: 'toggle-notifications-modal',
  imports: [InAppBrowserDirective, LoaderComponent, SvgComponent, UiButtonComponent],
  templateUrl: './toggle-notifications-modal.html',
  styleUrl: './notices-sheet.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ToggleNotificationsModalComponent extends ModalComponentBase {
  private readonly _packets = inject(ProductNotificationService);
  private readonly _router = inject(Router);
  private readonly _destroyed = inject(DestroyRef);

  protected readonly isAccount = signal(false);
  /** The present state: true switches off. */
  protected readonly isNotificationEnabled = signal(false);
  protected readonly feeText = signal('');
  /** No other card of the account has notices. */
  protected readonly isOnlyCard = signal(false);
  protected readonly isLoadingSmsCode = busy();
  protected readonly settingsUrl = '/cabinet/main/settings/notifications';
  protected readonly ratesUrl = tariffAddress();
  /**
   * The kind of product matters only when notices are being switched on; switching off has one
   * wording for both.
   */
  protected readonly headerTitle = computed(() => {
    if (this.isNotificationEnabled()) return 'Отключение уведомлений об операциях';
    return this.isAccount()
      ? 'Подключение уведомлений об операциях по счету и картам'
      : 'Подключение уведомлений об операциях';
  });

  override initialize(
    productType: `${ProductType}`,
    isNotificationEnabled: boolean,
    fee?: number | null,
    isOnlyCard = false,
  ): void {
    this.isAccount.set(productType === ProductType.account);
    this.isNotificationEnabled.set(isNotificationEnabled);
    this.isOnlyCard.set(isOnlyCard);
    // Zero is a real fee and must get through, so a plain truth test would not do. Without a fee
    // the text stays as it was, empty at first.
    if (!isNil(fee)) this.setFeeText(fee);
  }

  setFeeText(fee: number): void {
    // 0 gives "бесплатно", 99 gives "99 ₽ в месяц".
    this.feeText.set(fee === 0 ? 'бесплатно' : `${fee} ₽ в месяц`);
  }

  handleSubmit(): void {
    // A second press while a request runs would ask for another code.
    if (this.isLoadingSmsCode()) return;
    // An error also goes out through `next`, since `error` would end the subject and no later
    // reply could pass.
    const tell = (outcome: unknown): void => this.submit.next(outcome);
    this._packets
      .requestSign()
      .pipe(this.isLoadingSmsCode.during(), takeUntilDestroyed(this._destroyed))
      .subscribe({ next: tell, error: tell });
  }

  navigateToSettings(event: Event): void {
    // Keeps the browser from following a link by itself, which would load the page anew instead of
    // routing.
    event.preventDefault();
    void this._router.navigateByUrl(this.settingsUrl);
    this.cancel.next(true);
  }
}

import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { FpsSubscribeFormModel } from '@bank/fps/model/fps-subscribe-form-model';
import { shopAddress } from '@bank/fps/model/shop-address';
import { FpsOutcomeComponent } from '@bank/fps/widgets/fps-outcome/fps-outcome';
import { FpsSubscribeComponent } from '@bank/fps/widgets/fps-subscribe/fps-subscribe';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { ProductCache } from '@bank/products/product-cache';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { OperationResultStatus } from '@bank/ui-kit/result/operation-result-status';
import { QrCodeInfo } from '../../../engine/model/payment-replies';
import { QrC2bPaymentInfoModel } from '../../../engine/model/qr-c2b-payment-info-model';
import { asksForPayment } from '../../../engine/payment-code';

export const qrResultTitles: Record<OperationResultStatus, string> = {
  [OperationResultStatus.Success]: 'Успешно оплачено!',
  [OperationResultStatus.InProcessing]: 'Операция в обработке',
  [OperationResultStatus.Error]: 'Операция не удалась',
  [OperationResultStatus.SubscribeSuggest]: 'Покупка оплачена!',
};

/** What has become of a payment to a shop, and the shop's wish to debit an account later on. */
@Component({
  selector: 'payment-qr-result-page',
  imports: [FpsOutcomeComponent, FpsSubscribeComponent, UiButtonComponent, OperationFactsComponent],
  templateUrl: './payment-qr-result.html',
  styleUrl: './payment-qr-result.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentQrResultPageComponent extends ModalComponentBase<void> {
  /** One of its own buttons has led elsewhere. */
  wasNavigated = false;

  private readonly _accounts = inject(AccountService);
  private readonly _cache = inject(ProductCache);
  private readonly _links = inject(OpenLinkService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _untilSessionEnds = untilSessionEnds();

  protected readonly titles = qrResultTitles;
  protected readonly status = signal<OperationResultStatus | null>(null);
  protected readonly payment = signal<QrC2bPaymentInfoModel | null>(null);
  protected readonly rows = computed(() => {
    const { Amount, Receiver, PaymentPurpose } = this.payment() ?? {};
    return [
      { Name: 'Сумма', Value: `${Amount} ₽` },
      { Name: 'Получатель', Value: Receiver },
      { Name: 'Назначение платежа', Value: PaymentPurpose },
    ];
  });
  protected readonly info = signal<QrCodeInfo | null>(null);
  protected readonly note = signal('');
  protected readonly shop = signal<string | undefined>(undefined);
  protected readonly subscription = signal<FpsSubscribeFormModel | null>(null);

  override initialize(
    status: OperationResultStatus,
    payment: QrC2bPaymentInfoModel,
    info: QrCodeInfo,
    note = '',
  ): void {
    const { Account } = payment;
    if (Account) {
      this._cache.removeBalance(Account.Id);
      this._cache.getBalanceInfo(Account.Id, Account.Currency).subscribe();
    }
    this.status.set(status);
    this.payment.set(payment);
    this.info.set(info);
    this.note.set(note);
    if (asksForPayment(info) && !info.subscriptionPurpose) {
      this.shop.set(shopAddress(info.redirectURL));
    }
    if (status === OperationResultStatus.SubscribeSuggest) this._offerSubscription();
  }

  protected toShop(): void {
    const shop = this.shop();
    if (shop?.startsWith('/')) return this._leaveFor(shop);
    this._links.checkLinkAndOpen(shop);
    this.toMain();
  }

  protected toMain(): void {
    this._leaveFor('/cabinet/main');
  }

  private _leaveFor(url: string): void {
    this.wasNavigated = true;
    void this._router.navigateByUrl(url, { replaceUrl: true });
    void this._modals.closeAll();
  }

  /** Without the accounts there is nothing to bind, and the way out is that of a plain payment. */
  private _offerSubscription(): void {
    this._accounts
      .getAccountsWithoutCards()
      .pipe(this._untilSessionEnds())
      .subscribe({
        next: (accounts) => this.subscription.set(FpsSubscribeFormModel.over(accounts)),
        error: () => this.status.set(OperationResultStatus.Success),
      });
  }
}

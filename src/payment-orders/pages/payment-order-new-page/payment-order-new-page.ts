import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { kindOfCode } from '@bank/payments/engine/payment-code';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { TransferNavigationService } from '@bank/transfers/transfer-navigation.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { PaymentOrderNewFormModel } from '../../model/payment-order-new-form-model';
import { PaymentOrderNewFormManagerService } from '../../payment-order-new-form-manager.service';
import { PaymentOrderComponent } from '../../widgets/payment-order/payment-order';
import { OrderFlow } from '../order-flow';

/** Taxes with such an identifier are paid elsewhere. */
const TAX_SERVICE = '182';
const AFTER_SCAN = 2000;

/** A payment by bank details, new, repeated or from a scanned code. */
@Component({
  selector: 'payment-order-new-page',
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PaymentOrderComponent,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Перевод по реквизитам" />
    <ion-content>
      <div class="order-page">
        <tv-load page shape="fields" [count]="4" [failed]="failure" [of]="flow.prepared">
          <h2 class="order-page__heading">Получатель платежа</h2>
          <payment-order [model]="flow.form" [attr.inert]="flow.isBusy() || null" />
        </tv-load>
        @if (flow.form) {
          <div class="order-page__footer">
            <tv-ui-button [enabled]="flow.canSend" [loading]="flow.isBusy()" (onClick)="flow.send()"
              >Перевести</tv-ui-button
            >
          </div>
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../order-page.scss',
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class PaymentOrderNewPageComponent {
  private readonly _scanner = inject(QrScannerService);
  private readonly _manager = inject(PaymentOrderNewFormManagerService);
  private _form?: PaymentOrderNewFormModel;
  /** The scanned bill that the client has come with; another try to prepare the form needs it again. */
  private _bill?: string;

  protected readonly failure = 'Не удалось получить форму платежа';
  protected readonly flow = new OrderFlow({
    manager: this._manager,
    begins: (isRepeat) => this._takeBill(isRepeat),
    newForm: () => this._newForm(),
    canSend: (form) =>
      form.isValid &&
      form.isFilledForm &&
      (form.isSettled || form.isBeingChecked) &&
      !form.uinVal.startsWith(TAX_SERVICE),
    check: () => ({ isStrict: true }),
    settle: (form) => form.settle(),
    // The bank reads a scanned code in steps: the form appears when they are over.
    hiddenFor: ({ qrText }) => (qrText ? AFTER_SCAN : 0),
    starts: ['/cabinet/payment', '/cabinet/main'],
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => this._manager.destroyModelSubscribers(this._form));
  }

  /** The page may have been waiting beneath the scanner. */
  ionViewWillEnter(): void {
    if (this._scannedBill) this.flow.begin();
  }

  /** The scanner may also hold a link, which is no bill. */
  private get _scannedBill(): string | undefined {
    const code = this._scanner.getQrCode();
    return code && kindOfCode(code) === 'payment-data' ? code : undefined;
  }

  /** A scanned code is used once. A past order is repeated without any. */
  private _takeBill(isRepeat: boolean): void {
    const scanned = this._scannedBill;
    if (scanned) this._scanner.clear();
    this._bill = isRepeat ? undefined : scanned;
  }

  /** The former form is over. */
  private _newForm(): PaymentOrderNewFormModel {
    this._manager.destroyModelSubscribers(this._form);
    this._form = new PaymentOrderNewFormModel();
    this._form.qrText = this._bill;
    return this._form;
  }
}

import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Params, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, forkJoin, map, NEVER, Observable, of, switchMap } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { orElse } from '@bank/core/reactive/or-else';
import { HttpError } from '@bank/core/requests/http-error';
import { UnknownOutcomeText } from '@bank/core/requests/lost-answer';
import { refusalText } from '@bank/fps/model/refusal-text';
import { FpsHeaderComponent } from '@bank/fps/widgets/fps-header/fps-header';
import { remindOfResult } from '@bank/operations/reminders';
import { ProductListModel } from '@bank/products/model/product-list-model';
import { nameMissing } from '@bank/products/name-missing';
import { ProductService } from '@bank/products/product.service';
import { TransferService } from '@bank/transfers/transfer.service';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { OperationResultStatus as Status } from '@bank/ui-kit/result/operation-result-status';
import { MerchantCodeService } from '../../../engine/merchant-code.service';
import { httpsLink } from '../../../engine/model/https-link';
import { QrCodeInfo } from '../../../engine/model/payment-replies';
import { QrC2bPayFormModel } from '../../../engine/model/qr-c2b-pay-form-model';
import {
  canPayMerchants,
  QrC2bPaymentInfoModel,
} from '../../../engine/model/qr-c2b-payment-info-model';
import { asksForPayment } from '../../../engine/payment-code';
import { QrScannerService } from '../../../engine/qr-scanner.service';
import { ShopPaymentGuard } from '../../../engine/shop-payment-guard';
import {
  PaymentQrResultPageComponent,
  qrResultTitles,
} from '../../widgets/payment-qr-result/payment-qr-result';
import { depositAsAccount } from './deposit-as-account';
import { PaymentQrFormComponent } from './payment-qr-form';

const LANDING = '/cabinet/payment';

/** The code on display, and what the bank has read in it. */
interface ShopPayment {
  code: string;
  info: QrCodeInfo;
  /** The shop also asks to debit an account later on. */
  suggestsSubscription: boolean;
  form: QrC2bPayFormModel;
}

/** Pays a shop's code of the Faster Payments System. It may be alive already when the next code comes. */
@Component({
  selector: 'pay-by-qr-page',
  imports: [FpsHeaderComponent, IonContent, LoadComponent, LoaderComponent, PaymentQrFormComponent],
  template: `
    <fps-header>Оплата по QR-&NoBreak;коду через СБП</fps-header>
    <ion-content>
      <tv-load
        page
        class="pay-by-qr"
        shape="fields"
        failed="Не удалось открыть оплату по QR-коду"
        [count]="4"
        [of]="payment"
      >
        @if (payment.value(); as payment) {
          <payment-qr-form
            [attr.inert]="isPaying() ? '' : null"
            [model]="payment.form"
            (submitForm)="pay(payment)"
          />
        }
      </tv-load>
    </ion-content>
    <loader [loading]="isPaying()" />
  `,
  styles: `
    .pay-by-qr {
      display: flex;
      flex-direction: column;
      min-height: 100%;
      padding: var(--gap-2) var(--gutter) 0;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PayByQrPageComponent {
  private readonly _scanner = inject(QrScannerService);
  private readonly _merchants = inject(MerchantCodeService);
  private readonly _products = inject(ProductService);
  private readonly _transfers = inject(TransferService);
  private readonly _history = inject(RoutingState);
  private readonly _goBack = inject(GoBackEventService);
  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _guard = inject(ShopPaymentGuard);
  private readonly _isOnDisplay = onDisplay();
  private readonly _isHere = whileHere();
  private _code?: string;
  private _handedInfo?: QrCodeInfo;
  private _parent = LANDING;
  private _srcId?: string;

  protected readonly isPaying = this._guard.isBusy;
  protected readonly payment = new Load(() => this._read());

  constructor() {
    this._scanner.paymentHandedOver
      .pipe(
        filter(() => this._isOnDisplay()),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe(() => this._takeCode());
  }

  ionViewWillEnter(): void {
    this._takeCode();
  }

  /** Opened by its address, or found again after its payment, the page has nothing to pay. */
  ionViewDidEnter(): void {
    if (!this._code && this._isOnDisplay()) this._goBack.leave();
  }

  protected pay({ code, info, suggestsSubscription, form }: ShopPayment): void {
    // Paid already, on a page that is just being left.
    if (this._code !== code) return;
    const data = form.toModel();
    const paid = suggestsSubscription ? Status.SubscribeSuggest : Status.Success;
    const show = (status: Status, note?: string) => {
      // Whoever comes back to the page later must not find the form ready to be sent again.
      if (this._code === code) this._code = undefined;
      this._showResult(status, data, info, note);
    };
    this._guard
      .send(() => this._merchants.POSRequest(QrC2bPaymentInfoModel.toDto(data, code)), {
        form,
        tellsUnknown: false,
      })
      .subscribe({
        next: ({ responseText }) => show(responseText === 'success' ? paid : Status.InProcessing),
        error: (error: HttpError) => {
          if (error.OutcomeUnknown) show(Status.InProcessing, UnknownOutcomeText);
          // Turned down before the shop heard of it: the form may be mended and sent again.
          else if (error.StatusCode) this._modals.showError(error);
          else show(Status.Error, refusalText(error, ''));
        },
      });
  }

  private _takeCode(): void {
    if (!this._scanner.hasParsedQrCode()) return;
    this._code = httpsLink(this._scanner.getQrCode() ?? '');
    this._handedInfo = this._scanner.getQrCodeModel();
    this._scanner.clear();
    this._parent = this._history.getPureParentUrl([LANDING, '/cabinet/main']) ?? '/cabinet/main';
    this._srcId = this._query['srcId'] as string | undefined;
    this.payment.loadAnew();
  }

  private _read(): Observable<ShopPayment> {
    const [code = '', handed] = [this._code, this._handedInfo];
    const info$ = handed?.qrcType ? of(handed) : this._merchants.getQRCodeInfo(code);
    return info$.pipe(
      switchMap((info) => (info && isPayment(info) ? of(info) : this._refuse())),
      switchMap((info) =>
        forkJoin([
          this._products.getListForOperation(),
          // It only names the shop's bank.
          this._transfers.getServiceMemberList().pipe(orElse([])),
        ]).pipe(
          map(([products, banks]) => {
            const data = QrC2bPaymentInfoModel.prepareData(info, sourcesOf(products), banks);
            const suggestsSubscription = asksForPayment(handed) && !!handed?.subscriptionPurpose;
            const form = new QrC2bPayFormModel(data, this._srcId);
            nameMissing(form.getControl('AccountList'), products, (list) =>
              sourcesOf(list).filter(canPayMerchants),
            );
            return { code, info, suggestsSubscription, form };
          }),
        ),
      ),
    );
  }

  private _refuse(): Observable<never> {
    const text = 'Что-то пошло не так. <br> Попробуйте позже';
    this._modals.showError(text, true)?.instance.close.subscribe(() => this._leave(LANDING));
    return NEVER;
  }

  private _showResult(
    status: Status,
    data: QrC2bPaymentInfoModel,
    info: QrCodeInfo,
    note?: string,
  ): void {
    const parent = this._parent;
    const result = openModal(this._modals, PaymentQrResultPageComponent, undefined, AsResult);
    if (!result) return;
    result.content.initialize(status, data, info, note);
    remindOfResult(result, qrResultTitles[status], note || undefined);
    // Also when the binding of an account has taken its place: nothing leads back to a paid code.
    result.end$.subscribe(() => {
      const hasNextCode = !!this._code;
      if (!result.content.wasNavigated && !hasNextCode) this._leave(parent);
    });
  }

  private _leave(url: string): void {
    // The client has gone elsewhere, perhaps to pay the next code, or is on the way there.
    if (!this._isHere()) return;
    this._history.replaceBy([url], { way: 'Root', queryParams: this._query });
  }

  private get _query(): Params {
    return this._router.routerState.snapshot.root.queryParams;
  }
}

function sourcesOf({ Accounts, Deposits }: ProductListModel): AccountModel[] {
  return [...Accounts, ...Deposits.map(depositAsAccount)];
}

/** A scanner in a browser sends every code here, also a till's that is off and one that pays nothing. */
function isPayment({ success, responseText, remoteCode, qrcType, tranId }: QrCodeInfo): boolean {
  return (
    success !== 'false' &&
    (responseText ?? 'success') === 'success' &&
    // Without it the bank would not know what is paid.
    !!tranId &&
    Number(remoteCode) !== QrScannerService.ERR_CASH_LINK_INACTIVE &&
    Number(qrcType) !== 5
  );
}

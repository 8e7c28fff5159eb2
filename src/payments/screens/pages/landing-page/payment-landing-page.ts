/*
 * Joins the ways to pay on one page: search, a QR code, the groups of payments, the client's
 * houses, the strip of templates and the block of transfers. Search and groups navigate with the
 * current query carried along. A code read by the device's camera goes to the code service
 * instead, whose start and finish streams switch `qrLoading`. Each entry reloads the strip and
 * retries the recent transfers, because a page that is kept isn't built again.
 */
import { Component, DestroyRef, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { busy } from '@bank/core/reactive/busy';
import { bankAddress } from '@bank/core/requests/bank-address';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { AnalyticsEventCategory, PaymentsPageAction } from '@bank/core/statistics/analytics-events';
import { TeaserComponent } from '@bank/dashboard/widgets/teaser/teaser';
import { QrScanner } from '@bank/device/qr-scanner';
import { LastTransfersService } from '@bank/transfers/last-transfers.service';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { HouseListService } from '../../../engine/house-list.service';
import { PaymentGroupItemModel } from '../../../engine/model/payment-list-models';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { QrScannerService } from '../../../engine/qr-scanner.service';
import { SmartSearchSubjectType as Subject } from '../../../search/model/smart-search-item';
import { PaymentGroupItemComponent } from '../../widgets/catalogue/payment-group-item';
import { PaymentGroupListComponent } from '../../widgets/catalogue/payment-group-list';
import { TemplateStripComponent } from './template-strip';
import { TransferBlockComponent } from './transfer-block';

/** The payments tab. It lives all session, so its query, which may name a source, is read at each tap. */
@Component({
  selector: 'payment-landing-page',
  imports: [
    EventTrackerDirective,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    PaymentGroupItemComponent,
    PaymentGroupListComponent,
    RouterLink,
    SvgComponent,
    TeaserComponent,
    TemplateStripComponent,
    TransferBlockComponent,
  ],
  templateUrl: './payment-landing-page.html',
  styleUrl: './payment-landing-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentLandingPageComponent {
  private readonly _router = inject(Router);
  private readonly _state = inject(PaymentStateStore);
  private readonly _codes = inject(QrScannerService);
  private readonly _camera = inject(QrScanner);
  private readonly _houses = inject(HouseListService);
  private readonly _recent = inject(LastTransfersService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _strip = viewChild.required(TemplateStripComponent);
  /** The camera takes a moment to come up, and a second tap must not start it again. */
  private _isScanning = false;

  protected readonly category = AnalyticsEventCategory.paymentsPageActions;
  protected readonly Action = PaymentsPageAction;
  protected readonly loading = busy();
  /**
   * Follows the code service, not `scanQR`: the time the camera is open is marked by
   * `_isScanning`.
   */
  protected readonly qrLoading = signal(false);
  protected readonly qrEntry = new PaymentGroupItemModel({
    Id: '-1',
    Name: 'Оплата по QR',
    Image: `${EndpointConfig.ContentPath}defaultImg/qr-scanner-blue.svg`,
  });
  protected readonly houseEntry = new PaymentGroupItemModel({
    Id: 'myHouse',
    Name: 'Мой дом',
    Image: bankAddress('resources/MyHouse/onPayIcon.svg'),
  });

  constructor() {
    // Subscribed in the constructor because `takeUntilDestroyed` without an argument needs an
    // injection context.
    const { loadingStart, loadingFinished } = this._codes;
    loadingStart.pipe(takeUntilDestroyed()).subscribe(() => this.qrLoading.set(true));
    loadingFinished.pipe(takeUntilDestroyed()).subscribe(() => this.qrLoading.set(false));
  }

  ionViewWillEnter(): void {
    // The strip doesn't load by itself; without this call its tiles would stay unloaded.
    this._strip().tiles.load();
    this._recent.retry();
  }

  /**
   * The current query is spread last, so it wins over a parameter of the same name. An address
   * with `?a=1` keeps it and gains the three subjects, while one that already has `searchSubjects`
   * keeps its own.
   */
  protected toSmartSearchPage(): void {
    void this._router.navigate(['/cabinet/smart-search/find'], {
      queryParams: {
        searchSubjects: [Subject.Vendor, Subject.VendorChild, Subject.Templates],
        ...this._router.routerState.snapshot.root.queryParams,
      },
    });
  }

  protected async scanQR(): Promise<void> {
    // Without a usable camera the scanning is left to a separate page, and the flag below stays
    // untouched.
    if (!this._camera.isAvailable) {
      await this._router.navigate(['/cabinet/qr-scanner-ng'], { queryParamsHandling: 'preserve' });
      return;
    }
    if (this._isScanning) return;
    // No `await` lies between the check and this line, so two quick taps can't both pass.
    this._isScanning = true;
    // `finally` lowers the flag after a failed scan too; otherwise one failure would block
    // scanning for the rest of the session.
    const text = await this._camera.scan('vibration').finally(() => (this._isScanning = false));
    // A scan that gives no text ends here without a message.
    if (text) this._codes.setQRCode(this._codes.fixDecodingIfNeeded(text, 'windows-1251'));
  }

  protected onClick(id: string, title: string): void {
    // The title goes both into the store and into the navigation's state, and into the store
    // first, so that it is there before the next page opens.
    this._state.put(PaymentStateKey.paymentGroupName, title);
    void this._router.navigate(['/cabinet/payment/create', id || 'other'], {
      queryParamsHandling: 'preserve',
      state: { title },
    });
  }

  protected toMyHouse(): void {
    // `takeUntilDestroyed` is handed the DestroyRef because a tap runs outside an injection
    // context, where it couldn't find one itself.
    this._houses
      .enter()
      .pipe(this.loading.during(), takeUntilDestroyed(this._destroyed))
      .subscribe();
  }
}

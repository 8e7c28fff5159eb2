import { Component, DestroyRef, inject, Injector, output, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, EMPTY, finalize, from, switchMap, take } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { AnalyticsEventCategory } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { QrScanner } from '@bank/device/qr-scanner';
import { FastButtonsService } from '../../fast-buttons.service';
import { MainPageLoader } from '../../main-page-loader';
import { FastButtonModel } from '../../model/published-link';

/** The row of round buttons under the accounts; the bank decides which there are. */
@Component({
  selector: 'dashboard-fast-buttons',
  templateUrl: './fast-buttons.html',
  styleUrl: './fast-buttons.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DashboardFastButtonsComponent {
  readonly loadingStart = output();
  readonly loadingFinished = output();

  private readonly _list = inject(FastButtonsService);
  private readonly _router = inject(Router);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _camera = inject(QrScanner);
  private readonly _loader = inject(MainPageLoader, { optional: true });
  private readonly _injector = inject(Injector);
  private readonly _life = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();
  /** The camera takes a moment to come up, and a second tap must not start it again. */
  private _isScanning = false;
  private readonly _tell = (error: unknown): void =>
    void this._injector.get(ModalService).showError(error);

  protected readonly fastButtonList = toSignal(this._list.fastButtons$);
  protected readonly fastButtonLoading = this._list.isAwaited;

  /** `Action` chooses among the built-in actions; whatever else it says, it is `Url` that opens. */
  protected toPage({ Action, Url, Title }: FastButtonModel): void {
    const key = Action || Url;
    if (!key) return;
    if (Title) this._tracker.trackEvent(AnalyticsEventCategory.mainPageActions, Title);
    switch (key) {
      case '/qr-scanner':
        return this._toQrScanner();
      case '/ftp':
        return this._toFps();
      case '/my-house':
        return this._toMyHouse();
      default:
        return this._links.checkLinkAndOpen(Url);
    }
  }

  private _toQrScanner(): void {
    if (!this._camera.isAvailable) return void this._router.navigateByUrl('/cabinet/qr-scanner-ng');
    if (this._isScanning) return;
    this._isScanning = true;
    void this._scan().finally(() => (this._isScanning = false));
  }

  private async _scan(): Promise<void> {
    const [text, { QrScannerService }] = await Promise.all([
      this._camera.scan('vibration'),
      import('@bank/payments/engine/qr-scanner.service'),
    ]);
    if (!text || this._life.destroyed) return;
    const codes = this._injector.get(QrScannerService);
    this._loader?.follow(codes);
    codes.setQRCode(codes.fixDecodingIfNeeded(text, 'windows-1251'));
  }

  /** The page opens with its recent recipients at hand, unless the client has gone elsewhere meanwhile. */
  private _toFps(): void {
    this.loadingStart.emit();
    from(import('@bank/transfers/last-transfers.service'))
      .pipe(
        switchMap((file) =>
          this._injector
            .get(file.LastTransfersService)
            .getLastTransfer()
            .pipe(catchError(() => EMPTY)),
        ),
        take(1),
        this._untilPageLeft(),
        takeUntilDestroyed(this._life),
        finalize(() => this._life.destroyed || this.loadingFinished.emit()),
      )
      .subscribe({
        next: () => {
          void this._router.navigate(['/cabinet/transfer/select-target'], {
            queryParamsHandling: 'preserve',
          });
        },
        error: this._tell,
      });
  }

  private _toMyHouse(): void {
    this.loadingStart.emit();
    from(import('@bank/payments/engine/house-list.service'))
      .pipe(
        this._untilPageLeft(),
        switchMap((file) => this._injector.get(file.HouseListService).enter()),
        takeUntilDestroyed(this._life),
        finalize(() => this._life.destroyed || this.loadingFinished.emit()),
      )
      .subscribe({ error: this._tell });
  }
}

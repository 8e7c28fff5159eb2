import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { AnalyticsEventCategory } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { FastButtonsService } from '../../fast-buttons.service';
import { FastButtonModel } from '../../model/published-link';

/** The row of round buttons under the accounts; the bank decides which there are. */
@Component({
  selector: 'dashboard-fast-buttons',
  templateUrl: './fast-buttons.html',
  styleUrl: './fast-buttons.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DashboardFastButtonsComponent {
  private readonly _router = inject(Router);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _tracker = inject(EventTrackerService);

  protected readonly fastButtonList = toSignal(inject(FastButtonsService).fastButtons$);
  protected readonly fastButtonLoading = computed(() => !this.fastButtonList());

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
    void this._router.navigateByUrl('/cabinet/qr-scanner-ng');
  }

  private _toFps(): void {
    void this._router.navigate(['/cabinet/transfer/select-target'], {
      queryParamsHandling: 'preserve',
    });
  }

  private _toMyHouse(): void {
    void this._router.navigateByUrl('/cabinet/template/my-house');
  }
}

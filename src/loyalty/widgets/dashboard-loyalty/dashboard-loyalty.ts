import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import {
  AnalyticsEventCategory,
  MainPageButtonAction,
} from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { Load } from '@bank/ui-kit/load/load';
import { CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { LoyaltyAdmissionService } from '../../loyalty-admission.service';
import { PartnerService } from '../../partner.service';
import { LoyaltyLogosComponent } from '../logos/logos';

const ways = {
  cashback: { action: MainPageButtonAction.cashbackButtonClick, address: '/cabinet/main/loyalty' },
  partner: {
    action: MainPageButtonAction.partnerButtonClick,
    address: '/cabinet/main/loyalty/partners',
  },
};

/** The ways from the main page to the client's bonuses and to the partners' offers. */
@Component({
  selector: 'dashboard-loyalty',
  imports: [BalanceViewComponent, LoyaltyLogosComponent],
  templateUrl: './dashboard-loyalty.html',
  styleUrl: './dashboard-loyalty.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DashboardLoyaltyComponent {
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _partners = inject(PartnerService);
  private readonly _admission = inject(LoyaltyAdmissionService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _router = inject(Router);

  protected readonly standing = new Load(() => this._loyalty.getCashbackClientInfo());
  protected readonly bonus = new Load((isRefresh) => this._loyalty.getBonusInfo(isRefresh));
  protected readonly banner = new Load(() => this._partners.getPartnerBannerList());

  constructor() {
    const events = inject(GlobalEventService);
    this._load();
    // What is kept is not asked for again; what has failed is.
    events
      .onResetStorage()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._load());
    events
      .listenEvent(GlobalEventType.RefreshCashbackBalance)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._load(true));
  }

  protected toPage(kind: keyof typeof ways): void {
    const standing = this.standing.value();
    // One that could not be read may be had by the next tap, and the bonuses with it.
    if (!standing?.IsValidClient && !this.standing.isAwaited) this._load();
    if (!standing) return;
    if (!standing.IsValidClient) {
      this._admission.refuse(standing, 'Сервис недоступен');
      return;
    }
    const { action, address } = ways[kind];
    this._tracker.trackEvent(AnalyticsEventCategory.mainPageActions, action);
    void this._router.navigateByUrl(address);
  }

  private _load(isRefresh = false): void {
    for (const block of [this.standing, this.bonus, this.banner]) block.load(undefined, isRefresh);
  }
}

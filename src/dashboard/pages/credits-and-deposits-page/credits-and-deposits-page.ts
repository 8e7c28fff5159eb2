import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { DepositViewModel } from '@bank/accounts-deposits/model/deposit-view-model';
import {
  AnalyticsEventCategory,
  CreditAndDepositPageAction,
} from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { CreditCaseSearchService } from '@bank/loan-applications/credit-case-search.service';
import { CreditService } from '@bank/loans/credit.service';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { DashboardRefreshService } from '@bank/products/dashboard-refresh.service';
import { productLoad } from '@bank/products/widgets/product-load';
import { DashboardRefresherComponent } from '@bank/products/widgets/refresher/dashboard-refresher';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { BannerListComponent } from '../../widgets/banners/banner-list';
import { CreditCaseDashboardItemComponent } from '../../widgets/dashboard-item/credit-case-item';
import { CreditDashboardItemComponent } from '../../widgets/dashboard-item/credit-item';
import { DepositDashboardItemComponent } from '../../widgets/dashboard-item/deposit-item';
import { ProductDashboardItemErrorComponent } from '../../widgets/dashboard-item/item-error';
import { SkeletonProductDashboardItemComponent } from '../../widgets/dashboard-item/skeleton-item';
import { HideBalanceButtonComponent } from '../../widgets/hide-balance-button/hide-balance-button';

type Kind = 'credit' | 'deposit';

const newProducts = {
  credit: {
    action: CreditAndDepositPageAction.openNewCreditButtonClick,
    address: '/cabinet/main/credit-create-list',
  },
  deposit: {
    action: CreditAndDepositPageAction.openNewDepositButtonClick,
    address: '/cabinet/main/deposit-create-list',
  },
};

/** The client's loans, applications and deposits, and the way to new ones. */
@Component({
  imports: [
    BannerListComponent,
    CreditCaseDashboardItemComponent,
    CreditDashboardItemComponent,
    DashboardRefresherComponent,
    DepositDashboardItemComponent,
    HideBalanceButtonComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductDashboardItemErrorComponent,
    SkeletonProductDashboardItemComponent,
  ],
  templateUrl: './credits-and-deposits-page.html',
  styleUrl: './credits-and-deposits-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditsAndDepositsPageComponent {
  private readonly _cases = inject(CreditCaseSearchService);
  private readonly _credits = inject(CreditService);
  private readonly _deposits = inject(DepositService);
  private readonly _refresh = inject(DashboardRefreshService);
  private readonly _router = inject(Router);
  private readonly _tracker = inject(EventTrackerService);

  protected readonly credits = productLoad(() =>
    this._credits
      .getCreditsWithoutCards()
      .pipe(map((credits) => CreditViewModel.prepareData(credits))),
  );
  protected readonly cases = productLoad(() => this._cases.getOpenCases());
  protected readonly deposits = productLoad(() =>
    this._deposits
      .getDeposits(true)
      .pipe(map((deposits) => DepositViewModel.prepareData(deposits))),
  );
  private readonly _lists = [this.credits, this.cases, this.deposits];

  protected readonly allCountProduct = computed(() =>
    this._lists.reduce((count, list) => count + list.items().length, 0),
  );
  /** The first load only: later ones leave what is on the screen in its place. */
  protected readonly loading = computed(() =>
    this._lists.some((list) => list.state() === 'loading' && !list.hasEnded),
  );

  protected refresh(): void {
    this._refresh.askBankAgain();
  }

  protected getErrorMessage(kind: Kind): string {
    return `Не удалось получить информацию ${this._missing(kind)}, попробуйте позже`;
  }

  protected toHandleAction(kind: Kind): void {
    const { action, address } = newProducts[kind];
    this._tracker.trackEvent(AnalyticsEventCategory.creditAndDepositPageActions, action);
    void this._router.navigateByUrl(address);
  }

  private _missing(kind: Kind): string {
    if (kind === 'deposit') return 'об открытых вкладах';
    if (!this.credits.hasFailed) return 'о заявках';
    return this.cases.hasFailed ? 'об открытых кредитах и заявках' : 'об открытых кредитах';
  }
}

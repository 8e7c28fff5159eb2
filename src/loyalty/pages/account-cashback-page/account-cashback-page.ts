import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { monthNamePrepositional } from '@bank/core/dates/month-names';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { orElse } from '@bank/core/reactive/or-else';
import { AnalyticsEventCategory, CashbackPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { cssUrl } from '@bank/core/utils/css-url';
import { NumberFormatDirective } from '@bank/ui-kit/amounts/number-format.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { ProgressBarComponent } from '@bank/ui-kit/progress-bar/progress-bar';
import { CashbackAccountKey, CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { accountName } from '../../model/account-name';
import { bonusText } from '../../model/bonus-text';
import { LoyaltyLogoComponent } from '../../widgets/logos/logos';
import { CategoryLineComponent } from './category-line';

/** The cashback of one account, or of one card on it: its categories by month, and what each card earns. */
@Component({
  imports: [
    CategoryLineComponent,
    IonContent,
    LoadComponent,
    LoyaltyLogoComponent,
    NewHeaderComponent,
    NumberFormatDirective,
    ProgressBarComponent,
    SvgComponent,
  ],
  templateUrl: './account-cashback-page.html',
  styleUrls: ['../../loyalty.scss', './account-cashback-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class CashbackAccountPageComponent {
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _accounts = inject(AccountService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _router = inject(Router);
  private readonly _key: CashbackAccountKey;

  protected readonly detail = new Load((isRefresh) =>
    forkJoin([
      this._loyalty.getDetailCardOption(this._key, isRefresh),
      // Without them the account has no name, and its card's history stands in for its own.
      this._accounts.getAccounts(isRefresh).pipe(orElse([])),
    ]).pipe(
      map(([options, accounts]) => ({
        options,
        account: accounts.find(({ Number }) => Number === this._key.account),
        name: accountName(accounts, this._key.account),
      })),
    ),
  );
  protected readonly bonusText = bonusText;
  protected readonly cssUrl = cssUrl;
  protected readonly abs = Math.abs;

  constructor() {
    const { account, segment, hashPan } = inject(ActivatedRoute).snapshot.params;
    this._key = { account, segment, hashPan } as CashbackAccountKey;
    this.detail.load();
    inject(GlobalEventService)
      .listenEvent(GlobalEventType.RefreshCashbackOptions)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.refresh());
  }

  protected refresh(): void {
    this.detail.load(undefined, true);
  }

  protected getAccountName(): string {
    // A name that comes in place of a number would look like another account.
    if (!this.detail.hasEnded) return '';
    return this.detail.value()?.name ?? accountName([], this._key.account);
  }

  /** "Категория в марте", by the month's number from 1. */
  protected getFormattedMonthByMonthIndex(month: number): string {
    return `Категория в ${monthNamePrepositional(new Date(2000, month - 1, 1))}`;
  }

  /** Within 0 and 100. */
  protected getPercentOfAmountByLimit(amount: number, limit: number): number {
    return limit > 0 ? Math.min(100, Math.max(0, (amount / limit) * 100)) : 0;
  }

  protected toSelectCategory(forFirstTime: boolean): void {
    this._tracker.trackEvent(
      AnalyticsEventCategory.cashbackPageActions,
      CashbackPageAction.detailCardOptionChangeCategoryButtonClick,
    );
    const { account, segment, hashPan } = this._key;
    const place = ['account', account, segment, ...(hashPan ? [hashPan] : []), 'select-category'];
    void this._router.navigate(['/cabinet/main/loyalty/cashback', ...place], {
      state: { forFirstTime, data: this._key },
    });
  }

  /** A credit card's account has no page of its own: its operations are the card's. */
  protected toBonusHistory(): void {
    const { account } = this._key;
    const { account: own, options } = this.detail.value() ?? {};
    const cards = [...(options?.BonusesCards ?? []), ...(options?.ExpensesCards ?? [])];
    const hashPan = this._key.hashPan ?? cards.find(({ HashPan }) => HashPan)?.HashPan;
    if (!own && hashPan) this.toCardList(hashPan);
    else void this._router.navigate(['/cabinet/main/account', account, 'history']);
  }

  protected toCardList(hashPan: string | undefined): void {
    if (hashPan) void this._router.navigate(['/cabinet/main/card', hashPan, 'history']);
  }
}

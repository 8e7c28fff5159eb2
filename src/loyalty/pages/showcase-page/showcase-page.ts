/*
 * Composes the loyalty showcase from four loads: the client's standing, the bonuses, the account
 * options and the partners' banner. They start in the constructor and pass through one private
 * loader, which also serves pull-to-refresh, a retry and the events sent by the category and
 * transfer pages. The standing steers much of the rest: it gives the reasons for a refusal, opens
 * or closes the conversion, decides whether the messages are shown and how the blocks are loaded
 * again.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, forkJoin, map, switchMap, take } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { addCalendarMonths } from '@bank/core/dates/calendar';
import {
  formatDayMonth,
  formatDayMonthShort,
  monthName,
  monthNamePrepositional,
} from '@bank/core/dates/month-names';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ModalService } from '@bank/core/modal/modal.service';
import { orElse } from '@bank/core/reactive/or-else';
import {
  AnalyticsEventCategory,
  CashbackPageAction,
  PartnerPageAction,
} from '@bank/core/statistics/analytics-events';
import { cssUrl } from '@bank/core/utils/css-url';
import { NumberFormatDirective } from '@bank/ui-kit/amounts/number-format.directive';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { accountName } from '../../model/account-name';
import { BonusInfoModel } from '../../model/bonus-info-model';
import { getTextOptionRate } from '../../model/bonus-text';
import { CardCashbackOptionModel } from '../../model/card-cashback-option-model';
import { UnavailableStanding } from '../../model/cashback-client-info-model';
import { PartnerService } from '../../partner.service';
import { LoyaltyLogoComponent, LoyaltyLogosComponent } from '../../widgets/logos/logos';
import { SkeletonShowcaseLayoutComponent } from '../../widgets/skeletons/skeletons';
import { promoNotices } from './promo-notices';

const SHOWCASE = '/cabinet/main/loyalty';

/**
 * The two ways of loading between which _load picks by name. Leaving the value out lets blocks
 * with different models share one array.
 */
type Block = Pick<Load<unknown>, 'load' | 'loadAnew'>;

/** The entry of the loyalty programme: the client's bonuses, categories and partners. */
@Component({
  imports: [
    EmptyStateComponent,
    EventTrackerDirective,
    IonContent,
    LoadComponent,
    LoadFailureComponent,
    LoyaltyLogoComponent,
    LoyaltyLogosComponent,
    NewHeaderComponent,
    NumberFormatDirective,
    RefresherComponent,
    SanitizeHtmlPipe,
    SkeletonShowcaseLayoutComponent,
    SpinnerComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './showcase-page.html',
  styleUrls: ['../../loyalty.scss', './showcase-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class LoyaltyShowcasePage {
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _partners = inject(PartnerService);
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);

  protected readonly standing = new Load((isRefresh) =>
    this._loyalty.getCashbackClientInfo(isRefresh),
  );
  protected readonly bonus = new Load((isRefresh) => this._loyalty.getBonusInfo(isRefresh));
  /**
   * forkJoin emits once both calls have completed, so the options also wait for the accounts. The
   * options are copied, not changed, when the name is added; the spread takes over own properties
   * and leaves behind getters and methods of a prototype. A missing list of options counts as an
   * empty one.
   */
  protected readonly options = new Load(
    (isRefresh) =>
      forkJoin([
        this._loyalty.getCardOption(isRefresh),
        // They only lend their names.
        this._accounts.getAccounts(isRefresh).pipe(orElse([])),
      ]).pipe(
        map(([options = [], accounts]) =>
          options.map((option) => ({
            ...option,
            AccountName: accountName(accounts, option.AccountNo),
          })),
        ),
      ),
    () => false,
  );
  protected readonly banner = new Load((isRefresh) =>
    this._partners.getPartnerBannerList(isRefresh),
  );
  /**
   * The first load, the refresh with its counter, and isLoading work on this array.
   */
  private readonly _blocks = [this.standing, this.bonus, this.options, this.banner];

  /** The first load only, and for as long as the blocks may wait for each other. */
  protected readonly isLoading = computed(() =>
    this._blocks.some((block) => block.state() === 'loading' && !block.hasEnded),
  );
  /** The bank could not tell whether the client takes part. */
  protected readonly isUnavailable = computed(() => this.standing.value() === UnavailableStanding);
  /**
   * Null has two meanings: the standing is not known yet, or the client takes part.
   * ionViewWillEnter relies on this to leave the page alone in both cases.
   */
  protected readonly reasons = computed(() => {
    const standing = this.standing.value();
    return standing && !standing.IsValidClient ? standing.RejectedReasons : null;
  });

  protected readonly cashback = AnalyticsEventCategory.cashbackPageActions;
  protected readonly partners = AnalyticsEventCategory.partnersPageActions;
  /** One by one: the whole enumeration would come along on the way to the main page. */
  protected readonly action = {
    additionalInfoGetMoreButtonClick: CashbackPageAction.additionalInfoGetMoreButtonClick,
    additionalInfoMoreAboutButtonClick: CashbackPageAction.additionalInfoMoreAboutButtonClick,
    cashbackHistoryButtonClick: CashbackPageAction.cashbackHistoryButtonClick,
    detailCardOptionButtonClick: CashbackPageAction.detailCardOptionButtonClick,
    transferBonusButtonClick: CashbackPageAction.transferBonusButtonClick,
  };
  protected readonly bannerAction = PartnerPageAction.bannerShowcaseButtonClick;
  /**
   * Templates reach nothing but members of the class, so the plain functions are handed on as
   * fields.
   */
  protected readonly cssUrl = cssUrl;
  protected readonly getTextOptionRate = getTextOptionRate;
  protected readonly getDateThrough = formatDayMonthShort;

  constructor() {
    const events = inject(GlobalEventService);
    // promoNotices calls inject and takeUntilDestroyed, which need the injection context of the
    // constructor. Called inside switchMap below, it would run too late for that. Nothing is asked
    // of the bank yet, as the stream is deferred until someone subscribes.
    const notices$ = promoNotices();
    this._load(this._blocks);
    // take stands before filter on purpose of order: the first answer decides. If that one says
    // the client does not take part, a later renewal starts no messages from here; with the two
    // swapped, the stream would wait for a valid answer.
    this._loyalty
      .getCashbackClientInfo()
      .pipe(
        take(1),
        filter(({ IsValidClient }) => IsValidClient),
        switchMap(() => notices$),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Sent by the category page after an answer as well as after an error. One block is renewed,
    // and the rest of the showcase stays as it is.
    events
      .listenEvent(GlobalEventType.RefreshCashbackOptions)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._load([this.options], true));
    // The same for the transfer page: a conversion changes the balance, so the bonuses alone are
    // asked for again.
    events
      .listenEvent(GlobalEventType.RefreshCashbackBalance)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._load([this.bonus], true));
  }

  /** Whoever could not take part may come back with a card. */
  ionViewWillEnter(): void {
    // Ionic keeps a page alive beneath the ones opened over it, so coming back does not run the
    // constructor again, but it does run this hook.
    if (this.reasons()) this.refresh();
  }

  /**
   * Comes with a refresher from the pull gesture and without one from ionViewWillEnter. Four
   * blocks count down 3, 2, 1, 0: a number other than zero stops the expression at the left side,
   * and the last block to end, in whatever order, completes the refresher if there is one.
   */
  protected refresh(refresher?: RefresherComponent): void {
    this._loyalty.resetNestedStorages();
    let left = this._blocks.length;
    this._load(this._blocks, true, () => --left || refresher?.complete());
  }

  /** After a failed renewal the services still keep what they had. */
  protected askAgain(block: Block): void {
    // Nobody's bonuses can be shown, let alone converted, while it is not known who takes part.
    this._load(this.standing.hasFailed ? [this.standing, block] : [block], true);
  }

  /** "15 февраля начислим за январь:" */
  protected upcomingFormatDateString({ BonusDateUpcoming, BonusUpcoming }: BonusInfoModel): string {
    if (!BonusDateUpcoming) return '';
    // Bonuses are credited in the month after the one they were earned in, so the name is that of
    // the month before. A date of 15 January gives "за декабрь".
    const month = monthName(addCalendarMonths(BonusDateUpcoming, -1));
    // The verb follows the sign: with -300 the line says "спишем" instead of "начислим".
    return `${formatDayMonth(BonusDateUpcoming)} ${verb(BonusUpcoming)} за ${month}:`;
  }

  /** "Накоплено в феврале:", or "28 февраля начислим за февраль:" where that is the next accrual. */
  protected currentPeriodFormatString(bonus: BonusInfoModel): string {
    const { BonusCurrentPeriodDate: date, BonusUpcoming, BonusCurrentPeriod } = bonus;
    if (!date) return '';
    // An upcoming amount means that another accrual comes first, so this period is still being
    // saved up. Zero and null both count as none, and then this period is the next to be settled:
    // for 28 February and a current amount of -50 the line reads "28 февраля спишем за февраль:".
    if (BonusUpcoming) return `Накоплено в ${monthNamePrepositional(date)}:`;
    return `${formatDayMonth(date)} ${verb(BonusCurrentPeriod)} за ${monthName(date)}:`;
  }

  /**
   * Turns -300 into 300 and null into 0; the direction is told in words by verb.
   */
  protected abs(amount: number | null): number {
    return Math.abs(amount ?? 0);
  }

  /**
   * While the standing is not loaded, the empty object stands in for it, the flag is undefined and
   * the client gets the message instead of the page. The bank's text is escaped before it goes to
   * the modal, so signs such as < in it are not taken for markup.
   */
  protected toTransferBonusPage(): void {
    const { IsAvalibleTransferFeatures, RejectConvertMessage = '' } = this.standing.value() ?? {};
    if (IsAvalibleTransferFeatures) return this.open('cashback/transfer');
    this._modals.showError(escapeMarkup(RejectConvertMessage), false, 'Сервис не доступен');
  }

  /**
   * Builds the same address that the category page works out as its parent: account, segment and,
   * where there is one, the hashPan. An undefined last part must be left out, since the router
   * refuses such a segment.
   */
  protected toAccountCashback(option: CardCashbackOptionModel): void {
    const { AccountNo = '', Segment = '', SingleCardHashPanForAccount: hashPan } = option;
    const place = ['cashback', 'account', AccountNo, Segment, ...(hashPan ? [hashPan] : [])];
    void this._router.navigate([SHOWCASE, ...place]);
  }

  /**
   * The argument is appended as it is and parsed as an address, so it has to be a ready path such
   * as 'cashback/transfer'. Values from data belong in navigate, as in toAccountCashback.
   */
  protected open(page: string): void {
    void this._router.navigateByUrl(`${SHOWCASE}/${page}`);
  }

  protected orderCard(): void {
    void this._router.navigateByUrl('/cabinet/main/card/create');
  }

  /**
   * The way of loading is chosen once, before the loop. The standing is the first block, and
   * starting it anew may already change isUnavailable, which would leave the others with a
   * different method. onEnd is handed to each block, so the caller has to count.
   */
  private _load(blocks: readonly Block[], isRefresh = false, onEnd?: () => void): void {
    // With nothing to show meanwhile, the placeholder tells that the bank is asked again.
    const load = this.isUnavailable() ? 'loadAnew' : 'load';
    for (const block of blocks) block[load](onEnd, isRefresh);
  }
}

/**
 * Null becomes 0 through Number, and zero counts as an accrual; only an amount below zero is a
 * debit.
 */
const verb = (amount: number | null): string => (Number(amount) < 0 ? 'спишем' : 'начислим');

import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  signal,
  Type,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import {
  catchError,
  defer,
  delay,
  EMPTY,
  merge,
  Observable,
  race,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { UserInfoModel } from '@bank/auth/model/user-info-model';
import { UserService } from '@bank/auth/user.service';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { readPlainKey } from '@bank/core/storage/plain-keys';
import { DashboardRefreshService } from '@bank/products/dashboard-refresh.service';
import { DashboardRefresherComponent } from '@bank/products/widgets/refresher/dashboard-refresher';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { WAIT_TOGETHER } from '@bank/ui-kit/load/load';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { UpdateBannerComponent } from '@bank/updates/widgets/update-banner/update-banner';
import { MoneyQuestions } from '../../ask-ahead';
import { CardsLinkService } from '../../cards-link.service';
import { FastButtonsService } from '../../fast-buttons.service';
import { MainPageLoader } from '../../main-page-loader';
import { HIDE_ON_ENTER_SCREENS } from '../../model/prompt-marks';
import { DashboardAccountCardSliderComponent } from '../../widgets/account-card-slider/account-card-slider';
import { DashboardCardsLinkComponent } from '../../widgets/cards-link/cards-link';
import { DashboardFastButtonsComponent } from '../../widgets/fast-buttons/fast-buttons';
import { HideBalanceButtonComponent } from '../../widgets/hide-balance-button/hide-balance-button';

/** The balances are drawn before anything else takes the processor. */
const MONEY_FIRST = 100;

/**
 * The first page of the signed-in client. It gives the widgets their places and tells them, by the
 * reset-storage event, when to read their data again.
 */
@Component({
  imports: [
    DashboardAccountCardSliderComponent,
    DashboardCardsLinkComponent,
    DashboardFastButtonsComponent,
    DashboardRefresherComponent,
    HideBalanceButtonComponent,
    IonContent,
    LoaderComponent,
    NgComponentOutlet,
    SvgComponent,
    UpdateBannerComponent,
  ],
  templateUrl: './main-page.html',
  styleUrl: './main-page.scss',
  providers: [MainPageLoader],
  encapsulation: ViewEncapsulation.None,
})
export class MainPageComponent {
  private readonly _user = inject(UserService);
  private readonly _events = inject(GlobalEventService);
  private readonly _refresh = inject(DashboardRefreshService);
  private readonly _fastButtons = inject(FastButtonsService);
  private readonly _cardLinks = inject(CardsLinkService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _pages = inject(NavController);
  private readonly _life = inject(DestroyRef);
  private readonly _injector = inject(Injector);
  private readonly _money = inject(MoneyQuestions);
  private readonly _deepLinks = inject(DeeplinkService);
  private readonly _loader = inject(MainPageLoader);
  private readonly _clientInfo = toSignal(this._user._clientBaseInfo$);
  private readonly _clientReclameInfo = toSignal(this._user._clientReclameInfo$);
  private _wasShown = false;

  protected readonly userInfo = signal<UserInfoModel | null>(null);
  protected readonly userName = computed(() => this.userInfo()?.FirstName ?? '');
  protected readonly panel = signal<Type<unknown> | null>(null);
  protected readonly isButtonBusy = signal(false);
  protected readonly subLoad = computed(
    () => this.isButtonBusy() || this._loader.subLoad() || this._deepLinks.isFollowed(),
  );
  protected readonly isTopOfScroll = signal(true);
  /** The passport has expired with no new one handed in, or there is no confirmed e-mail. */
  protected readonly isAlertProfile = computed(() => {
    const [base, contacts] = [this._clientInfo(), this._clientReclameInfo()];
    const expiredPassport = base?.exppassport === 1 && base.exppassportstatus === 0;
    return !!contacts && (expiredPassport || !contacts.email || !contacts.emailStatus);
  });

  constructor() {
    this._events
      .onResetStorage()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._initialize());
    // The first showing is announced before the widgets exist, which load by themselves when they are made.
    this._announceShowing();
  }

  ionViewWillEnter(): void {
    if (this._wasShown) this._announceShowing();
    this._wasShown = true;
  }

  protected doRefresh(): void {
    this._refresh.askBankAgain();
    this._events.triggerEvent({ type: GlobalEventType.RefreshCashbackBalance });
  }

  protected onScrollContent({ detail }: CustomEvent<{ scrollTop: number }>): void {
    this.isTopOfScroll.set(detail.scrollTop <= 0);
  }

  protected toSettings(): void {
    void this._pages.navigateForward('/cabinet/main/settings');
  }

  private _announceShowing(): void {
    this._events.triggerEvent({ type: GlobalEventType.ResetStorage });
  }

  private _initialize(): void {
    if (!this.panel()) this._fillPanel();
    // Payment screens pass through here on their way elsewhere.
    if (this._route.snapshot.queryParamMap.get('sendReq') === 'false') return;
    this._showOnEnterModals();
    this._user.fetchClientBaseInfoState();
    this._user
      .getUserInfo()
      .pipe(
        catchError(() => EMPTY),
        takeUntilDestroyed(this._life),
      )
      .subscribe((info) => this.userInfo.set(new UserInfoModel(info)));
    merge(
      this._user.getClientReclameInfoCB().pipe(catchError(() => EMPTY)),
      // Buttons and links that have not come so far get another chance.
      defer(() => this._fastButtons.getFastButtons()).pipe(
        takeUntil(this._fastButtons.fastButtons$),
      ),
      defer(() => this._cardLinks.getCardListLink()).pipe(takeUntil(this._cardLinks.cardLinkList$)),
    )
      .pipe(takeUntilDestroyed(this._life))
      .subscribe();
  }

  private _fillPanel(): void {
    const money$ = race(this._money.ended$, timer(WAIT_TOGETHER));
    this._fetchAfter(money$, () => import('../../widgets/main-panel/main-panel')).subscribe(
      (file) => this.panel.set(file.MainPanelComponent),
    );
  }

  /**
   * They wait for the accounts however late those are: a client without one is offered that first.
   * A balance that doesn't come holds them up no longer than the page itself.
   */
  private _showOnEnterModals(): void {
    if (readPlainKey(HIDE_ON_ENTER_SCREENS) === 'true') return;
    this._fetchAfter(
      race(this._money.ended$, this._money.accounts$.pipe(delay(WAIT_TOGETHER))),
      () => import('../../prompts/entry-prompts-manager.service'),
    ).subscribe((file) =>
      this._injector.get(file.EntryPromptsManagerService).showOnEnterModals(this._loader),
    );
  }

  /** Code that does not come is missed by nobody, and asked for again at the next showing. */
  private _fetchAfter<Code>(
    money$: Observable<unknown>,
    load: () => Promise<Code>,
  ): Observable<Code> {
    return money$.pipe(
      delay(MONEY_FIRST),
      switchMap(load),
      catchError(() => EMPTY),
      takeUntilDestroyed(this._life),
    );
  }
}

import { Component, computed, inject, Injector, ViewEncapsulation } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { log } from '@bank/core/diagnostics/log';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { AnalyticsEventCategory, TabsButtonAction } from '@bank/core/statistics/analytics-events';
import { Tracker } from '@bank/core/statistics/tracker';
import { CardsLinkService } from '@bank/dashboard/cards-link.service';
import { FastButtonsService } from '@bank/dashboard/fast-buttons.service';
import { NewProductShortcutsService } from '@bank/dashboard/new-product-shortcuts.service';
import { BalanceViewService } from '@bank/products/balance-view.service';
import { ProductService } from '@bank/products/product.service';
import { SkeletonService } from '@bank/ui-kit/skeleton/skeleton.service';
import { TabBarComponent, TabBarItem } from '@bank/ui-kit/tab-bar/tab-bar';
import { laterStarts, startAfterFirstScreen } from '../later-starts';
import { CabinetLayoutTabService, CabinetTab } from './cabinet-layout-tab.service';
import { followLinks } from './follow-links';
import { KeptPagesDirective } from './kept-pages.directive';

const tabs: readonly (TabBarItem & { key: CabinetTab })[] = [
  {
    key: CabinetTab.Main,
    tab: 'main',
    label: 'Главная',
    icon: 'main',
    testId: 'btn-bottom-menu-main',
  },
  {
    key: CabinetTab.Payment,
    tab: 'payment',
    label: 'Платежи',
    icon: 'payment',
    testId: 'btn-bottom-menu-payment',
  },
  {
    key: CabinetTab.ChatsList,
    tab: 'chats',
    label: 'Чаты',
    icon: 'chat',
    testId: 'btn-bottom-menu-help',
  },
  {
    key: CabinetTab.Other,
    tab: 'other',
    label: 'Еще',
    icon: 'more',
    testId: 'btn-bottom-menu-more',
  },
];

const tabActions: Partial<Record<CabinetTab, TabsButtonAction>> = {
  [CabinetTab.Payment]: TabsButtonAction.paymentsButtonClick,
  [CabinetTab.ChatsList]: TabsButtonAction.helpChatButtonClick,
  [CabinetTab.Other]: TabsButtonAction.additionalButtonClick,
};

/** The frame of the signed-in area: its pages, the tab bar, and the loads that all of them need. */
@Component({
  imports: [IonRouterOutlet, KeptPagesDirective, TabBarComponent],
  template: `
    <div class="tabs-layout__pages"><ion-router-outlet keptPages /></div>
    <tv-tab-bar
      [items]="tabs()"
      [selected]="selectedTab"
      [hideTabs]="HideTabs"
      (choose)="changeTab($event.key)"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CabinetLayoutPageComponent {
  protected readonly tabs = computed(() =>
    this._tabs.hasNews()
      ? tabs.map((tab) => (tab.key === CabinetTab.ChatsList ? { ...tab, hasNews: true } : tab))
      : tabs,
  );
  private readonly _history = inject(RoutingState);
  private readonly _tabs = inject(CabinetLayoutTabService);
  private readonly _tracker = inject(Tracker);
  private readonly _products = inject(ProductService);
  private readonly _fastButtons = inject(FastButtonsService);
  private readonly _cardLinks = inject(CardsLinkService);
  private readonly _injector = inject(Injector);
  private _wasShown = false;

  constructor() {
    inject(SkeletonService).OnInit.next(true);
    inject(NewProductShortcutsService).getNewProducts();
    inject(BalanceViewService).initService();
    followLinks();
    startAfterFirstScreen(laterStarts.cabinet);
  }

  /** At the first showing, and on every return from a page outside the frame. */
  ionViewWillEnter(): void {
    this._fastButtons.getFastButtons().subscribe();
    this._cardLinks.getCardListLink().subscribe();
    // The first time, whoever shows these asks for them itself, after the client's money.
    if (this._wasShown) {
      import('./renew-later').then((file) => file.renewLater(this._injector)).catch(log);
    }
    this._wasShown = true;
  }

  /** The bar belongs to the first page of an area; the scanner needs the whole screen. */
  protected get HideTabs(): boolean {
    const url = this._history.getHistory().at(-1);
    return !url || (this._history.UrlLevel ?? 0) >= 4 || url.includes('/cabinet/qr-scanner');
  }

  protected get selectedTab(): string | undefined {
    return this._history
      .getHistory()
      .at(-1)
      ?.split(/[/;?#]/)[2];
  }

  protected changeTab(tab: CabinetTab): void {
    const action = this.translateTabToActions(tab);
    if (action) this._tracker.trackEvent(AnalyticsEventCategory.sharedSectionActions, action);
    void this._tabs.changeActiveTab(tab);
    // The page shows by itself which of its lists could not be read.
    if (tab === CabinetTab.Main)
      this._products.refreshProductsMainRoot().subscribe({ error: () => {} });
  }

  protected translateTabToActions(tab: CabinetTab): TabsButtonAction | undefined {
    return tabActions[tab];
  }
}

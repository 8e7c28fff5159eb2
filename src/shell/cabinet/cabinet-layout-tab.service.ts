import { inject, Service, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

export enum CabinetTab {
  Main = 'main',
  Payment = 'payment',
  ChatsList = 'chat',
  Other = 'other',
}

export const tabAddresses: Record<CabinetTab, string> = {
  [CabinetTab.Main]: '/cabinet/main',
  [CabinetTab.Payment]: '/cabinet/payment',
  [CabinetTab.ChatsList]: '/cabinet/chats',
  [CabinetTab.Other]: '/cabinet/other',
};

@Service()
export class CabinetLayoutTabService {
  /** The dot on "Чаты". */
  readonly hasNews = signal(false);
  private readonly _navigation = inject(NavController);

  /** Shows the tab's first page at once, with nothing beneath it to swipe back to. */
  changeActiveTab(tab: CabinetTab): Promise<boolean> {
    return this._navigation.navigateRoot(tabAddresses[tab], {
      replaceUrl: true,
      info: TAB_CHANGE,
    });
  }
}

/** Marks the navigations that the tab bar starts. */
export const TAB_CHANGE = Symbol('tab change');

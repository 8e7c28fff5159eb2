import {
  Component,
  computed,
  inject,
  Injector,
  runInInjectionContext,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, map } from 'rxjs';
import { onDisplay } from '@bank/core/navigation/on-display';
import { TabBarComponent, TabBarItem } from '@bank/ui-kit/tab-bar/tab-bar';

const tabs: readonly TabBarItem[] = [
  { tab: 'login', label: 'Вход', icon: 'login' },
  { tab: 'help', label: 'Справка', icon: 'info' },
  { tab: 'chat', label: 'Помощь', icon: 'chat' },
];

/** The frame of the signed-out area. */
@Component({
  imports: [IonRouterOutlet, TabBarComponent],
  template: `
    <div class="tabs-layout__pages"><ion-router-outlet [animated]="false" /></div>
    <tv-tab-bar [items]="tabs" [selected]="tab()" [hideTabs]="HideTabs()" (choose)="open($event)" />
  `,
  // This area does with one weight of the font: another is a sixteenth of the first load.
  styles: '.account-layout .tab-selected .tab-button__tab-name { font-weight: 400; }',
  host: { class: 'account-layout' },
  encapsulation: ViewEncapsulation.None,
})
export class AccountLayoutComponent {
  private readonly _navigation = inject(NavController);
  private readonly _injector = inject(Injector);

  protected readonly tabs = tabs;
  protected readonly tab = toSignal(
    inject(Router).events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(
        ({ urlAfterRedirects }) => /^\/account\/(login|help)([?#]|$)/.exec(urlAfterRedirects)?.[1],
      ),
    ),
  );
  /** Only the tabs' own pages have the bar. */
  protected readonly HideTabs = computed(() => !this.tab());

  /** The other pages lie over the sign-in page, so that it keeps what was typed. */
  protected open({ tab }: TabBarItem): void {
    if (tab === this.tab()) return;
    if (tab === 'login') void this._navigation.navigateBack('/account/login');
    else if (tab === 'chat') void this._showHelp();
    else void this._navigation.navigateForward(`/account/${tab}`);
  }

  private async _showHelp(): Promise<void> {
    const isHere = runInInjectionContext(this._injector, onDisplay);
    const file = await import('@bank/communication/help/live-tex-chat.service');
    if (isHere()) await this._injector.get(file.LiveTexChatService).showChat();
  }
}

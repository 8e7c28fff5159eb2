/*
 * Keeps the fixed data from which a showcase template draws headers, tab lists and a tab bar.
 * Nothing is loaded: the sections are a plain read-only array, the tab lists are models built once
 * with the page, and one signal keeps the name of a section. The class has no methods, so later
 * changes come from the template and the widgets it binds.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { TabBarComponent, TabBarItem } from '@bank/ui-kit/tab-bar/tab-bar';
import { HeaderComponent } from '@bank/ui-kit/widgets/header';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { SampleComponent } from '../../widgets/sample';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

/**
 * With encapsulation off the page's styles apply to the whole document, so its selectors have to
 * be narrow enough not to touch other screens.
 */
@Component({
  imports: [
    GuideGroupTitleComponent,
    HeaderComponent,
    NewHeaderComponent,
    NewTabsComponent,
    SampleComponent,
    ShowcasePageComponent,
    SvgComponent,
    TabBarComponent,
    TabsComponent,
  ],
  templateUrl: './headers-showcase-page.html',
  styleUrl: './headers-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HeadersShowcasePage {
  protected readonly sections: readonly TabBarItem[] = [
    { tab: 'main', label: 'Главная', icon: 'main' },
    { tab: 'payment', label: 'Платежи', icon: 'payment' },
    { tab: 'chat', label: 'Чаты', icon: 'chat', hasNews: true },
    { tab: 'more', label: 'Еще', icon: 'more' },
  ];
  /**
   * Has to name a tab from sections; 'main' is the first entry there, and renaming that tab means
   * changing it here too.
   */
  protected readonly section = signal('main');
  protected readonly signIn = new TabListModel([
    { action: 'phone', title: 'По телефону' },
    { action: 'login', title: 'По логину' },
  ]);
  /**
   * The year is locked, so that state is seen beside two open entries.
   */
  protected readonly periods = new TabListModel([
    { action: 'week', title: 'Неделя' },
    { action: 'month', title: 'Месяц' },
    { action: 'year', title: 'Год', isLocked: true },
  ]);
  protected readonly products = new TabListModel([
    { action: 'all', title: 'Все' },
    { action: 'cards', title: 'Карты' },
    { action: 'accounts', title: 'Текущие счета' },
    { action: 'deposits', title: 'Вклады и накопления' },
    { action: 'loans', title: 'Кредиты' },
  ]);
}

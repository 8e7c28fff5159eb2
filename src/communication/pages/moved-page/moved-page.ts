/*
 * Shows a notice that the page has moved, with one button that leads to the chats hub. Its styles
 * are not encapsulated and apply to the whole document, so the class name carries the page's name
 * to keep them apart from others.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';

/** Links may name this address for the history of messages, which lies in the hub. */
@Component({
  selector: 'push-notifications-history-layout',
  imports: [EmptyStateComponent, IonContent, NewHeaderComponent, UiButtonComponent],
  template: `
    <new-header label="Уведомления" />
    <ion-content>
      <tv-empty-state page text="Данная страница переехала" note="Перейдите на новую страницу">
        <img picture src="/static/defaultImg/plug_icon.svg" width="150" height="150" alt="" />
      </tv-empty-state>
    </ion-content>
    <footer class="moved-page__footer">
      <tv-ui-button fullSize size="l" [model]="{ Title: 'Перейти' }" (onClick)="toHub()" />
    </footer>
  `,
  styles: `
    .moved-page__footer {
      padding: var(--gap-4) var(--gutter) calc(var(--gap-4) + var(--safe-bottom));
      border-top: 1px solid var(--surface-strong);
      background: var(--page);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NotificationsMovedPageComponent {
  private readonly _navigation = inject(NavController);

  /**
   * With `replaceUrl` the hub takes this page's place in the browser's history, so that the way
   * back does not end at the notice again.
   */
  protected toHub(): void {
    void this._navigation.navigateForward('/cabinet/chats', { replaceUrl: true });
  }
}

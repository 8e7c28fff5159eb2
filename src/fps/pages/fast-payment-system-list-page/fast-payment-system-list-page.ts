/*
 * Shows a settings menu whose rows come from one fixed list, with the system's logo below them.
 * The template turns each entry into a `nav-item` that leads to a page under "/cabinet/settings/";
 * the component loads nothing and keeps no state.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';

/** The ways to the settings of the Faster Payments System. */
@Component({
  selector: 'fast-payment-system-list-page',
  imports: [FpsLogoComponent, IonContent, NavItemComponent, NewHeaderComponent, SettingsPageCss],
  template: `
    <new-header label="Система быстрых платежей" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <div class="settings-page__card">
          @for (entry of entries; track entry.segment) {
            <nav-item
              arrowIcon="chevron_right"
              [label]="entry.label"
              [routerLink]="'/cabinet/settings/' + entry.segment"
            />
          }
        </div>
        <fps-logo class="fps-list__logo" />
      </div>
    </ion-content>
  `,
  styles: '.fps-logo.fps-list__logo { margin-top: auto; }',
  encapsulation: ViewEncapsulation.None,
})
export class FastPaymentSystemListPageComponent {
  /**
   * The segment is both the end of the address and the key by which the rows are tracked, so it
   * has to be unique and match a route: "me-to-me" leads to "/cabinet/settings/me-to-me".
   */
  protected readonly entries = [
    { label: 'Настройка переводов через СБП', segment: 'fast-payment-system' },
    { label: 'Запросы на переводы из других банков', segment: 'me-to-me' },
    { label: 'Подключение счета СБПэй', segment: 'fps-connection' },
    { label: 'Настройки привязки счета', segment: 'fps-subscribe-list' },
  ];
}

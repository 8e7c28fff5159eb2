/*
 * Shows the push switch in a settings card on a phone, and elsewhere a notice that these messages
 * work in the mobile application.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DeviceFacts } from '@bank/device/device-facts';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { PushNotificationsItemComponent } from '../../widgets/push-switch/push-notifications-item';

/**
 * Without a selector the page cannot be placed by a tag; a route has to name the class.
 */
@Component({
  imports: [
    EmptyStateComponent,
    IonContent,
    NewHeaderComponent,
    PushNotificationsItemComponent,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Push-уведомления" />
    <ion-content>
      @if (isPhone) {
        <div class="settings-page" settings-page-shared-css>
          <div class="settings-page__card"><push-notifications-item icon="bell" /></div>
        </div>
      } @else {
        <tv-empty-state page text="Push-уведомления работают в мобильном приложении" />
      }
    </ion-content>
  `,
})
export class PushNotificationsPageComponent {
  /**
   * Read once, when the page is built; the template does not follow a later change.
   */
  protected readonly isPhone = inject(DeviceFacts).isPhone;
}

import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DeviceFacts } from '@bank/device/device-facts';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { PushNotificationsItemComponent } from '../../widgets/push-switch/push-notifications-item';

@Component({
  imports: [EmptyStateComponent, IonContent, NewHeaderComponent, PushNotificationsItemComponent],
  template: `
    <new-header label="Push-уведомления" />
    <ion-content class="white-page">
      @if (isPhone) {
        <push-notifications-item icon="bell" />
      } @else {
        <tv-empty-state page text="Push-уведомления работают в мобильном приложении" />
      }
    </ion-content>
  `,
})
export class PushNotificationsPageComponent {
  protected readonly isPhone = inject(DeviceFacts).isPhone;
}

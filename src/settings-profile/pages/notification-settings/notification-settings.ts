/*
 * Supplies the page of SMS notices with its packets, the address of the tariffs and two text
 * helpers, and on a phone adds a say in the back action. The constructor turns the stream of push
 * loading into a busy signal that falls back to false after a time limit. The back hook reads that
 * signal at the moment it is called, so it answers by the latest state and not by the one at
 * creation.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { concat, map, of, switchMap, timer } from 'rxjs';
import { PushNotificationsItemComponent } from '@bank/communication/widgets/push-switch/push-notifications-item';
import { onBack } from '@bank/core/navigation/back-hooks';
import { DeviceFacts } from '@bank/device/device-facts';
import { tariffAddress } from '@bank/products/model/product-resources';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { smsPacketName, smsPacketStateText } from '../../model/sms-packet-info';
import { ProductNotificationService } from '../../product-notification.service';
import { shownPackets } from '../../shown-packets';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';

/**
 * In milliseconds, as timer() takes it. The time is counted anew from each emission of the push
 * stream.
 */
const BACK_WAITS = 3000;

/** The client's accounts, each with the state of its SMS notices. */
@Component({
  selector: 'notification-settings',
  imports: [
    PushNotificationsItemComponent,
    InAppBrowserDirective,
    IonContent,
    LoadComponent,
    NavItemComponent,
    NewHeaderComponent,
    SettingsPageCss,
  ],
  templateUrl: './notification-settings.html',
  styles: `
    .notification-settings__about {
      display: grid;
      gap: var(--gap-2);
    }

    .notification-settings__account.is-off .nav-item__title-block {
      color: var(--text-faint);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NotificationSettingsComponent {
  protected readonly packets = shownPackets();
  protected readonly hasPush = inject(DeviceFacts).isPhone;
  protected readonly ratesUrl = tariffAddress();
  /**
   * Plain references to imported functions, since the template can call only members of its class.
   */
  protected readonly nameOf = smsPacketName;
  protected readonly stateText = smsPacketStateText;

  constructor() {
    // A change that takes longer is followed without the client.
    const isPushBusy = toSignal(
      inject(ProductNotificationService).observeLoadPush$.pipe(
        switchMap((isBusy) => concat(of(isBusy), timer(BACK_WAITS).pipe(map(() => false)))),
      ),
    );
    // Until the stream first emits the signal is undefined, so the hook answers true. A busy state
    // at 0 seconds with no further news makes it answer false until 3 seconds have passed; a false
    // at 1 second frees it at once, and another true at 2 seconds makes switchMap drop the first
    // timer and moves the limit to 5.
    if (this.hasPush) onBack(() => !isPushBusy());
  }
}

import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { PushNotificationService } from '@bank/communication/push/push-notification.service';
import { CabinetLayoutTabService } from './cabinet-layout-tab.service';

/** Marks the tab "Чаты" while the phone's notification area holds messages. */
export function start(): void {
  const push = inject(PushNotificationService);
  const { hasNews } = inject(CabinetLayoutTabService);
  push.updateActiveNotifications();
  push
    .getActiveNotifications()
    .pipe(
      takeUntilDestroyed(),
      finalize(() => hasNews.set(false)),
    )
    .subscribe((ids) => hasNews.set(ids.length > 0));
}

import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { asapScheduler, observeOn } from 'rxjs';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { Load } from '@bank/ui-kit/load/load';
import { SmsPacketAccountInfo } from './model/sms-packet-info';
import { ProductNotificationService } from './product-notification.service';

/** The SMS packages for a page: every new list is shown, and a dropped one is read anew. */
export function shownPackets(): Load<SmsPacketAccountInfo[]> {
  const service = inject(ProductNotificationService);
  const packets = new Load(() => service.getSmsPacketInfo());
  service.smsPacketInfo$
    // A moment later: the end of a session drops the list too, and must not make the page ask.
    .pipe(observeOn(asapScheduler), untilSessionEnds()(), takeUntilDestroyed())
    .subscribe((list) => (list ? packets.set(list) : packets.load()));
  return packets;
}

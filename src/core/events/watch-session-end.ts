import { inject } from '@angular/core';
import { SessionEnds } from '../reactive/session-end';
import { GlobalEventService, GlobalEventType } from './global-event.service';

/** The one place where the announced end of a session becomes forgetting. Runs at start. */
export function watchSessionEnd(): void {
  const events = inject(GlobalEventService);
  const ends = inject(SessionEnds);
  events.listenEvent(GlobalEventType.Unauthorization).subscribe(() => ends.end('client'));
  events.listenEvent(GlobalEventType.UnknownSessionEvent).subscribe(() => ends.end('session'));
}

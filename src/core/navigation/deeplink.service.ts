import { inject, Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { DeepLink } from '@bank/device/deep-links';
import { GlobalEventService } from '../events/global-event.service';
import { busy } from '../reactive/busy';

/**
 * Keeps the link that opened the application until the cabinet has acted on it. It belongs to the
 * phone, not to a session: the sign-in that it has to wait for must not lose it. A sign-out does:
 * the next client has not asked for it.
 */
@Service()
export class DeeplinkService {
  /** The link that waits, and every later one; null when there is none. */
  readonly link$ = new BehaviorSubject<DeepLink | null>(null);
  /** It is being found out where a link leads. */
  readonly isFollowed = busy();

  constructor() {
    inject(GlobalEventService)
      .onUnauthorization()
      .subscribe(() => this.link$.next(null));
  }

  /** Replaces the waiting link by a copy of this one. */
  set deepLink(link: DeepLink | null | undefined) {
    this.link$.next(link ? (JSON.parse(JSON.stringify(link)) as DeepLink) : null);
  }

  get matchLink(): DeepLink | null {
    return this.link$.value;
  }
}

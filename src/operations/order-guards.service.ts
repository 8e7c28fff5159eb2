import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { OrderGuard, orderGuard } from './order-guard';

type DeedOfCard = 'status' | 'reissue' | 'pin' | 'limit';
type DeedOfClient = 'password' | 'login' | 'email' | 'codeword' | 'passport';
/** The notices are those of an account and its cards. */
type Deed = DeedOfCard | DeedOfClient | 'notices';

/**
 * One guard for each thing that can be ordered, such as one card's new PIN. It outlives the page that
 * has sent the order, which may be left and opened anew meanwhile, and holds up no other card.
 */
@Service()
export class OrderGuards {
  private readonly _injector = inject(Injector);
  private readonly _guards = new Map<string, OrderGuard>();

  constructor() {
    onSessionEnd(() => this._guards.clear());
  }

  of(deed: Deed, ...thing: string[]): OrderGuard {
    const key = [deed, ...thing].join(' ').toUpperCase();
    const guard = this._guards.get(key) ?? runInInjectionContext(this._injector, orderGuard);
    this._guards.set(key, guard);
    return guard;
  }
}

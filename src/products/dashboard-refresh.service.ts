import { inject, Service } from '@angular/core';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ProductCache } from './product-cache';

/** What pull-to-refresh and "try again" do on every page of products. */
@Service()
export class DashboardRefreshService {
  private readonly _cache = inject(ProductCache);
  private readonly _events = inject(GlobalEventService);

  /** Lets go of all lists, balances and details, unanswered questions too, and has the screens read them anew. */
  askBankAgain(): void {
    this._cache.clearAccounts();
    this._cache.clearCards();
    this._cache.clearDeposits();
    this._cache.clearCreditsResponse();
    this._cache.clearBalances();
    this._cache.clearDepositVolatiles();
    this._cache.clearCredits();
    this._events.triggerEvent({ type: GlobalEventType.ResetStorage });
  }
}

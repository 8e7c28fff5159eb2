import { Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, take } from 'rxjs';
import { OrderGuard } from '@bank/operations/order-guard';

/** One conversion of bonuses at a time, also when its page has been left and is opened anew. */
@Service()
export class BonusConversionGuard extends OrderGuard {
  /** Tells once that none is on its way: only then does the bank know what is left. */
  readonly isFree$ = toObservable(this.isBusy).pipe(
    // The first value may be older than a tap of this moment.
    filter(() => !this.isBusy()),
    take(1),
  );
}

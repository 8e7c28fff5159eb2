import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GlobalEventService } from './global-event.service';

/**
 * Registers, from an injection context, how something is forgotten when an order of any area has
 * moved money or may have: balances, statements, limits. It runs before the order's screen hears of it.
 */
export function onMoneyMoved(forget: () => void): void {
  inject(GlobalEventService).onTransactionComplete().pipe(takeUntilDestroyed()).subscribe(forget);
}

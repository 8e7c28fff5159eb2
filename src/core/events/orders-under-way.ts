import { InjectionToken } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** How many orders wait for their outcome now. */
export const ORDERS_UNDER_WAY = new InjectionToken('ORDERS_UNDER_WAY', {
  factory: () => new BehaviorSubject(0),
});

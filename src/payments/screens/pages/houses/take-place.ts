import { inject } from '@angular/core';
import { pathOf } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';

/**
 * Gives, in the constructor of a page, what opens another in its place, so that a step back passes
 * this one. When the client has come from that very page, it is a step back itself.
 */
export function takePlace(): (url: string) => void {
  const history = inject(RoutingState);
  return (url) => {
    if (pathOf(history.getPreviousUrl()) === url) history.toBack();
    else history.replaceBy(url);
  };
}

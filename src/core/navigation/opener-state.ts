import { inject } from '@angular/core';
import { Navigation, Router } from '@angular/router';

/**
 * Gives, in the injection context of a page that is being opened, what reads at each entering of it
 * the state that its opener has handed over. A client who comes back to the page brings none: what was
 * chosen there stays. At a swipe back it is entered before any navigation, so that the latest one is
 * still that of the page above.
 */
export function openerState<State extends object>(): () => Partial<State> {
  const router = inject(Router);
  const latest = () => router.currentNavigation() ?? router.lastSuccessfulNavigation();
  const pathOf = (navigation: Navigation | null) =>
    navigation?.finalUrl && router.serializeUrl(navigation.finalUrl).split(/[?#]/)[0];

  const first = latest();
  const path = pathOf(first);
  let taken: number | undefined;
  return () => {
    const navigation = latest();
    if (!navigation || navigation.id === taken || pathOf(navigation) !== path) return {};
    taken = navigation.id;
    const isOpened = navigation.id === first?.id || navigation.trigger === 'imperative';
    return (isOpened && (navigation.extras.state as Partial<State> | undefined)) || {};
  };
}

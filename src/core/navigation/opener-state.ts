import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * Gives, in an injection context, what reads at each entering of a page the state that its opener
 * has handed over. A client who comes back to the page brings none: what was chosen there stays.
 */
export function openerState<State extends object>(): () => Partial<State> {
  const router = inject(Router);
  let isNew = true;
  return () => {
    const navigation = router.currentNavigation() ?? router.lastSuccessfulNavigation();
    const isOpened = isNew || navigation?.trigger === 'imperative';
    isNew = false;
    return (isOpened && (navigation?.extras.state as Partial<State> | undefined)) || {};
  };
}

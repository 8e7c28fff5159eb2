import { DestroyRef, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';

const SECURITY_PAGE = '/cabinet/main/settings/security';

/**
 * For a page that ends on the security page: a step back where that lies beneath. For a client who
 * has gone elsewhere there is none, and false: the page stays. Made in its constructor.
 */
export function backToSecurity(): () => boolean {
  const navigation = inject(NavController);
  const routing = inject(RoutingState);
  const page = inject(DestroyRef);
  const isOnDisplay = onDisplay();
  return () => {
    if (page.destroyed || !isOnDisplay()) return false;
    if (routing.getPreviousUrl() === SECURITY_PAGE) routing.toBack();
    else void navigation.navigateBack(SECURITY_PAGE, { replaceUrl: true });
    return true;
  };
}

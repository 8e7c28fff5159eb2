import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationSkipped, ResolveEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';

/** Two rules for the stack of living pages that no screen has to remember. */
export function steerPageStack(): void {
  const router = inject(Router);
  const navigation = inject(NavController);
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    // However the cabinet is entered or left, no page of the other side lives on beneath.
    if (event instanceof ResolveEnd) {
      if (isInCabinet(router.url) !== isInCabinet(event.urlAfterRedirects)) {
        navigation.setDirection('root');
      }
    }
    // A navigation that changed no page (a tap on the open tab) would leave its direction to the next one.
    if (event instanceof NavigationEnd || event instanceof NavigationSkipped) {
      queueMicrotask(() => {
        if (!router.currentNavigation()) navigation.consumeTransition();
      });
    }
  });
}

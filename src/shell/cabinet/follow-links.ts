import { inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, from, switchMap } from 'rxjs';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { writePlainKey } from '@bank/core/storage/plain-keys';
import { HIDE_ON_ENTER_SCREENS } from '@bank/dashboard/model/prompt-marks';

/** Acts on the links that open the application, while the calling frame lives. The others wait for the next one. */
export function followLinks(): void {
  const links = inject(DeeplinkService);
  const injector = inject(Injector);
  // Whoever comes by a link is greeted by nothing else, until the next sign-in by PIN.
  if (links.matchLink) writePlainKey(HIDE_ON_ENTER_SCREENS, 'true');
  links.link$
    .pipe(
      switchMap((link) =>
        link
          ? from(import('@bank/fps/outside-links-manager.service')).pipe(
              switchMap((file) => injector.get(file.OutsideLinksManagerService).follow(link)),
              catchError(() => EMPTY),
            )
          : EMPTY,
      ),
      takeUntilDestroyed(),
    )
    .subscribe();
}

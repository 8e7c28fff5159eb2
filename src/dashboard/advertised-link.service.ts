import { inject, Injector, Service } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { concatMap, defer, Observable, of, switchMap } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { DeviceFacts } from '@bank/device/device-facts';

/** Stands for the loyalty showcase, which not every client may enter. */
export const LOYALTY_LINK = '/loyalty';

/**
 * For an advertised page that takes the place of the present one; asked in an injection context.
 * Android steps back by the application's own list of pages, and so still finds the replaced one.
 * An iPhone's swipe and a browser's Back would not: there it stays beneath.
 */
export function inPlaceOfPage(): NavigationBehaviorOptions {
  return { replaceUrl: inject(DeviceFacts).platform === 'android' };
}

/** Opens the links of stories, banners, teasers and announcements. */
@Service()
export class AdvertisedLinkService {
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _untilSessionEnds = untilSessionEnds();

  /** Acts when subscribed to, and ends when the link has been opened or refused. */
  open(link: string | undefined, extras?: NavigationBehaviorOptions): Observable<void> {
    if (link === LOYALTY_LINK) return this.toLoyalty(extras);
    return defer(() => of(this._links.checkLinkAndOpen(link, extras)));
  }

  /** A client who has gone elsewhere before the bank answers is left there, and told nothing. */
  toLoyalty(extras?: NavigationBehaviorOptions): Observable<void> {
    return defer(() => import('@bank/loyalty/loyalty-admission.service')).pipe(
      switchMap((file) =>
        this._injector.get(file.LoyaltyAdmissionService).admits('Сервис не доступен'),
      ),
      this._untilPageLeft(),
      // Our own navigation ends the stream above at once; an inner one still delivers its value.
      concatMap((isAdmitted) => {
        if (isAdmitted) void this._router.navigateByUrl('/cabinet/main/loyalty', extras);
        return of(undefined);
      }),
      this._untilSessionEnds(),
    );
  }
}

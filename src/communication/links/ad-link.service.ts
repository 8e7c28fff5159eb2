import { inject, InjectionToken, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { defer, map, Observable, of, switchMap, timer } from 'rxjs';
import { checkLink } from '@bank/core/links/check-link';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ABOVE } from '@bank/core/navigation/open-above';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { cabinetPath, LOYALTY } from './cabinet-path';

/** Turns a path of the application into the link to open. Without it paths pass unchanged. */
export const AD_LINK_CONVERTER = new InjectionToken<(path: string) => string>('AD_LINK_CONVERTER');

const LOYALTY_PAGE = '/cabinet/main/loyalty';
const SETTLING = 1000;

/** Where the links in the bank's messages lead. */
@Service()
export class AdLinkService {
  private readonly _injector = inject(Injector);
  private readonly _router = inject(Router);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _history = inject(RoutingState);
  private readonly _convert = inject(AD_LINK_CONVERTER, { optional: true }) ?? String;
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _untilSessionEnds = untilSessionEnds();

  /** The link to open for an absolute address; empty when nothing is to be opened. */
  getConvertedLink(url: string): Observable<string> {
    const link = checkLink(url);
    if (!link || link.kind === 'page') return of('');
    const path = link.query.get('adPath');
    if (path === null) return of(url);
    if (path === LOYALTY) {
      return this._isAccepted(true).pipe(map((is) => (is ? this._convert(LOYALTY_PAGE) : '')));
    }
    if (checkLink(path)?.kind === 'web') return of(this._convert(path));
    return of(path && this._convert(cabinetPath(path)));
  }

  /** Opens what an ad link leads to, after a moment in which the bank and the phone catch up. */
  openPath(path: string): Observable<unknown> {
    if (path === LOYALTY) {
      return this._isAccepted(true, 'Сервис не доступен').pipe(
        map((is) => is && this._links.checkLinkAndOpen(LOYALTY_PAGE, { info: ABOVE })),
      );
    }
    return timer(SETTLING).pipe(
      switchMap(() => this._router.navigateByUrl(cabinetPath(path), { info: ABOVE })),
    );
  }

  /** Opens the loyalty programme in place of the present page, or tells why it does not take the client. */
  openLoyaltyInPlace(): Observable<unknown> {
    return this._isAccepted(false).pipe(
      map((isAccepted) => isAccepted && this._history.replaceBy(LOYALTY_PAGE)),
    );
  }

  /** A client who has gone elsewhere before the bank answers is left there, and told nothing. */
  private _isAccepted(refresh: boolean, title = 'Сервис недоступен'): Observable<boolean> {
    return defer(() => import('@bank/loyalty/loyalty-admission.service')).pipe(
      switchMap((file) => this._injector.get(file.LoyaltyAdmissionService).admits(title, refresh)),
      this._untilPageLeft(),
      this._untilSessionEnds(),
    );
  }
}

import { inject, Service } from '@angular/core';
import {
  CanDeactivateFn,
  NavigationEnd,
  NavigationSkipped,
  RedirectCommand,
  Router,
} from '@angular/router';
import { first } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { injectLater } from '@bank/core/utils/inject-later';
import { AppLife } from '@bank/device/app-life';

/** Asks before a step back takes the client out of the cabinet. */
@Service()
export class LeaveQuestion {
  private readonly _modals = inject(ModalService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _app = inject(AppLife);
  private readonly _user = injectLater(() =>
    import('@bank/auth/user.service').then((file) => file.UserService),
  );

  /** "Да" closes the application on a phone, and signs out in a browser. */
  ask(title: string): void {
    const leave = new ButtonModel('Да');
    leave.onClick = () => {
      if (this._platform.isMobile()) this._app.exit();
      else void this._user().then((user) => user.logout());
    };
    this._modals.showConfirm(title, leave, new ButtonModel('Нет'));
  }
}

/** The browser's Back never leaves the cabinet for the sign-in or the start without a question. */
export const askBeforeLeaving: CanDeactivateFn<unknown> = (_page, _route, _state, next) => {
  const router = inject(Router);
  const isBrowserStep =
    router.currentNavigation()?.trigger === 'popstate' && !inject(PlatformMobileService).isMobile();
  if (!isBrowserStep || !['/account/login', '/load'].includes(next.url.split('?')[0])) return true;

  const question = inject(LeaveQuestion);
  router.events
    .pipe(first((event) => event instanceof NavigationEnd || event instanceof NavigationSkipped))
    .subscribe(() => question.ask('Хотите выйти?'));
  // A new entry above the one reached, so that the next Back asks again.
  return new RedirectCommand(router.parseUrl('/cabinet/main'), { replaceUrl: false });
};

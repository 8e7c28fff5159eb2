/*
 * Draws the outlet for the pages with the place for modals beside it, and starts the work that
 * goes on behind every page. The splash screen is shown first and goes when a page other than the
 * load page is activated or when something lies over the page.
 */
import { Component, effect, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { AuthenticatorGuardService } from '@bank/auth/authenticator-guard.service';
import { keepAdPath } from '@bank/core/links/ad-path';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { Layers } from '@bank/core/navigation/layers';
import { SplashScreen } from '@bank/device/splash-screen';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { AppUpdateService } from '@bank/updates/app-update.service';
import { laterStarts, startAfterFirstScreen } from '../later-starts';
import { AppLoadComponent } from '../load/app-load';
import { loadCabinetAhead } from './cabinet-ahead';
import { rescueFailedNavigation } from './failed-navigation';
import { steerPageStack } from './page-stack';
import { reportPageViews } from './page-views';
import { setUpDevice } from './set-up-device';

/**
 * The modals' place stands outside ion-app, since inert shuts off everything within its element,
 * and an open modal would be shut off too.
 */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, ModalPlacesComponent],
  template: `
    <ion-app [attr.inert]="layers.top() ? '' : null">
      <ion-router-outlet (activate)="onActivate($event)" />
    </ion-app>
    <modal-places />
  `,
})
export class RootComponent {
  /** While something lies over the page, the page takes neither taps nor focus. */
  protected readonly layers = inject(Layers);
  private readonly _splash = inject(SplashScreen);
  private readonly _back = inject(GoBackEventService);

  constructor() {
    this._splash.show();
    // Both begin their work by being created: the watch over the session, and the update check.
    inject(AuthenticatorGuardService);
    inject(AppUpdateService);
    keepAdPath();
    setUpDevice();
    steerPageStack();
    // The router does not repeat past events, so a navigation that ended before this call would go
    // unnoticed.
    rescueFailedNavigation();
    reportPageViews();
    loadCabinetAhead();
    startAfterFirstScreen(laterStarts.root);
    // A layer can open while the load page is still there, and the splash screen would cover it.
    effect(() => {
      if (this.layers.top()) this._splash.hide();
    });
  }

  protected onActivate(page: unknown): void {
    if (!(page instanceof AppLoadComponent)) this._splash.hide();
    this._back.onActivPage.next(page);
  }
}

import { inject, InjectionToken, Service, Type } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { BrowserView } from '@bank/device/browser-view';
import { DeviceFacts } from '@bank/device/device-facts';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { ModalService } from '../modal/modal.service';
import { AnyModal } from '../modal/modal-component-base';
import { checkLink } from './check-link';

/** Loads the modal that shows a web page in a frame; its `initialize` takes the address. */
export const IFRAME_MODAL = new InjectionToken<() => Promise<Type<AnyModal>>>('IFRAME_MODAL');

export interface LinkWay {
  /** A page of the application drops those before it. */
  asRoot?: boolean;
  /** Another page lies over the application, where there is such a view. */
  inBrowserView?: boolean;
  /** But not in a frame. */
  noFrame?: boolean;
}

/** Opens a link that comes from data, with a say in where: in the application, over it, or outside. */
@Service()
export class OpenLinkMobileService {
  private readonly _router = inject(Router);
  private readonly _pages = inject(NavController);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  private readonly _isIos = inject(Platform).is('ios');
  private readonly _browserView = inject(BrowserView);
  private readonly _browser = inject(InAppBrowser);
  private readonly _modals = inject(ModalService);
  private readonly _loadFrame = inject(IFRAME_MODAL, { optional: true });

  /** `navigationExtras` count for pages of the application. */
  checkLinkAndOpen(
    text: string | null | undefined,
    navigationExtras?: NavigationBehaviorOptions,
    { inBrowserView = false, noFrame = false, asRoot = false }: LinkWay = {},
  ): void {
    if (!text) return;
    const link = checkLink(text);
    if (link?.kind === 'page') {
      void (asRoot
        ? this._pages.navigateRoot(link.address)
        : this._router.navigateByUrl(link.address, navigationExtras));
    } else if (link?.kind !== 'web') {
      this._modals.showError('Неверная ссылка', undefined, 'Ошибка');
    } else if (inBrowserView) {
      void this._openOver(link.address, noFrame);
    } else {
      this._openOutside(link.address);
    }
  }

  private async _openOver(link: string, noFrame: boolean): Promise<void> {
    if (this._isPhone && (await this._browserView.isAvailable())) {
      this._browserView.show(link);
    } else if (this._isPhone || noFrame || !this._isIos || !this._loadFrame) {
      this._openOutside(link);
    } else {
      const container = this._modals.showModal(await this._loadFrame());
      container?.InnerComponent?.instance.initialize(link);
      void container?.open();
    }
  }

  private _openOutside(link: string): void {
    this._browser.open(link, '_system');
  }
}

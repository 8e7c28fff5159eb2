import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { BrowserView } from '@bank/device/browser-view';
import { DeviceFacts } from '@bank/device/device-facts';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { ModalService } from '../modal/modal.service';
import { ModalComponentBase } from '../modal/modal-component-base';
import { IFRAME_MODAL, LinkWay, OpenLinkMobileService } from './open-link-mobile.service';

class Frame extends ModalComponentBase {}

const over = { inBrowserView: true };
const page = 'https://bank.test/tariffs';

describe('a link from data', () => {
  it.each<[string, string, LinkWay, string, string]>([
    ['a page', '/cabinet/main', {}, 'browser', 'route /cabinet/main'],
    ['a page as the first', '/cabinet', { asRoot: true }, 'browser', 'root /cabinet'],
    ['a site', page, {}, 'phone', `outside ${page}`],
    ['a site over the application', page, over, 'phone', `view ${page}`],
    ['the same without such a view', page, over, 'old phone', `outside ${page}`],
    ['the same in a browser', page, over, 'browser', `outside ${page}`],
    ['the same in a browser on iOS', page, over, 'ios browser', `frame ${page}`],
    ['the same without frames', page, { ...over, noFrame: true }, 'ios browser', `outside ${page}`],
    ['a site in capitals', 'HTTPS://BANK.test/tariffs', {}, 'phone', `outside ${page}`],
    ['a site without its scheme', '//bank.test/tariffs', {}, 'phone', `outside ${page}`],
    ['neither', 'javascript:alert(1)', over, 'browser', 'error Неверная ссылка Ошибка'],
  ])('%s opens in its place', async (_, link, way, device, expected) => {
    const opened: string[] = [];
    const note = (place: string) => (address: unknown) => opened.push(`${place} ${address}`);
    const container = {
      InnerComponent: { instance: { initialize: note('frame') } },
      open: () => Promise.resolve(),
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { navigateByUrl: note('route') } },
        { provide: NavController, useValue: { navigateRoot: note('root') } },
        { provide: Platform, useValue: { is: () => device === 'ios browser' } },
        { provide: DeviceFacts, useValue: { isPhone: device.endsWith('phone') } },
        { provide: InAppBrowser, useValue: { open: note('outside') } },
        {
          provide: BrowserView,
          useValue: { isAvailable: async () => device === 'phone', show: note('view') },
        },
        {
          provide: ModalService,
          useValue: {
            showModal: () => container,
            showError: (text: string, _logo: boolean, title: string) =>
              opened.push(`error ${text} ${title}`),
          },
        },
        { provide: IFRAME_MODAL, useValue: async () => Frame },
      ],
    });
    TestBed.inject(OpenLinkMobileService).checkLinkAndOpen(link, undefined, way);
    await new Promise((resolve) => setTimeout(resolve));
    expect(opened).toEqual([expected]);
  });
});

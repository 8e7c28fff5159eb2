import {
  EnvironmentProviders,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { IFRAME_MODAL } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { BrowserBack } from '@bank/core/navigation/browser-back';
import { UiKitModalService } from './modals/ui-kit-modal.service';

export function provideUiKit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ModalService, useExisting: UiKitModalService },
    {
      provide: IFRAME_MODAL,
      useValue: () => import('./dialogs/iframe-modal').then((m) => m.IframeModalComponent),
    },
    // It listens from the start, so that it hears the browser's Back before the router.
    provideEnvironmentInitializer(() => inject(BrowserBack)),
  ]);
}

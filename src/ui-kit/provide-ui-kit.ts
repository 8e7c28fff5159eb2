/*
 * Binds tokens of the core to the kit's own modals. `useExisting` makes `ModalService` and
 * `UiKitModalService` one shared instance.
 */
import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { IFRAME_MODAL } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { UiKitModalService } from './modals/ui-kit-modal.service';

export function provideUiKit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ModalService, useExisting: UiKitModalService },
    {
      provide: IFRAME_MODAL,
      // The import runs when this function is called, not at start.
      useValue: () => import('./dialogs/iframe-modal').then((m) => m.IframeModalComponent),
    },
  ]);
}

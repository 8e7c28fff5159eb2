import {
  EnvironmentProviders,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { BrowserBack } from '@bank/core/navigation/browser-back';
import { UiKitModalService } from './modals/ui-kit-modal.service';

export function provideUiKit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ModalService, useExisting: UiKitModalService },
    // It listens from the start, so that it hears the browser's Back before the router.
    provideEnvironmentInitializer(() => inject(BrowserBack)),
  ]);
}

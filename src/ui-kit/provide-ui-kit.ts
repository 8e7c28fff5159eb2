import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { UiKitModalService } from './modals/ui-kit-modal.service';

export function provideUiKit(): EnvironmentProviders {
  return makeEnvironmentProviders([{ provide: ModalService, useExisting: UiKitModalService }]);
}

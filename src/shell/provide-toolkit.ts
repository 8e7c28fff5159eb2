import {
  DOCUMENT,
  EnvironmentProviders,
  inject,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
// Comes with @ionic/angular, always in the version that it needs: package.json must not name another.
import { initialize, IonicConfig } from '@ionic/core/components';

/**
 * The toolkit without its own modals and popovers. The kit's layers do their work, and the first
 * load is 77 kB smaller than with the toolkit's ready-made providers.
 */
export function provideToolkit(config: IonicConfig): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    AngularDelegate,
    provideAppInitializer(() => {
      // Without this mark the toolkit's styles keep its elements hidden.
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      initialize(config);
    }),
  ]);
}

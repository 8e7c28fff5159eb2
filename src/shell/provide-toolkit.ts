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
import { DeviceFacts } from '@bank/device/device-facts';

/**
 * The toolkit without its own modals and popovers. The kit's layers do their work, and the first
 * load is 77 kB smaller than with the toolkit's ready-made providers.
 */
export function provideToolkit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useFactory: toolkitConfig },
    AngularDelegate,
    provideAppInitializer(async () => {
      // Without this mark the toolkit's styles keep its elements hidden.
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      const config = inject<IonicConfig>(ConfigToken);
      if (inject(DeviceFacts).platform === 'ios') {
        config.navAnimation = (await import('./ios-transition')).iosTransitionAnimation;
      }
      initialize(config);
    }),
  ]);
}

function toolkitConfig(): IonicConfig {
  const { platform } = inject(DeviceFacts);
  // The swipe is the transition itself, led by the finger, and an iPhone has no button in its place.
  const animated = platform === 'ios' || !matchMedia('(prefers-reduced-motion: reduce)').matches;
  return {
    mode: 'md',
    animated,
    swipeBackEnabled: animated && platform !== 'android',
    // The phone's button goes by the application's own rules.
    hardwareBackButton: false,
    hideCaretOnScroll: true,
    // Android makes room for its keyboard by itself.
    ...(navigator.userAgent.includes('Android') && { inputShims: false }),
  };
}

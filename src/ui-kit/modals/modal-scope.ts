import {
  EnvironmentInjector,
  EnvironmentProviders,
  inject,
  provideEnvironmentInitializer,
  Service,
} from '@angular/core';

/** What modals can inject. They are drawn by the root, outside of every route and its providers. */
@Service()
export class ModalScope {
  injector = inject(EnvironmentInjector);
}

/** Among the providers of a route, gives those providers to all modals from its first visit on. */
export function shareWithModals(): EnvironmentProviders {
  return provideEnvironmentInitializer(() => {
    inject(ModalScope).injector = inject(EnvironmentInjector);
  });
}

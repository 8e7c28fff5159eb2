import { inject, Injector, ProviderToken } from '@angular/core';

/**
 * A service whose code is fetched on first use. The framework's own `injectAsync` remembers code
 * that has failed to come: every later use would fail with it.
 */
export function injectLater<T>(load: () => Promise<ProviderToken<T>>): () => Promise<T> {
  const injector = inject(Injector);
  return () => load().then((token) => injector.get(token));
}

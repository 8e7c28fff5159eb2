import { isDevMode } from '@angular/core';

/** Facts of the build. */
export const Environment = {
  production: !isDevMode(),
  appVersion: APP_VERSION,
} as const;

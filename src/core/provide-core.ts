import {
  EnvironmentProviders,
  ErrorHandler,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { GlobalErrorHandlerService } from './errors/global-error-handler.service';
import { watchSessionEnd } from './events/watch-session-end';
import { provideHttpTransport } from './platform/http-transport';
import { AuthorizedRequestService } from './requests/authorized-request.service';
import { RequestService } from './requests/request.service';

/**
 * The core's open places. To be listed after `provideHttpClient()`; the shell adds the handler of
 * failed requests and going back, the UI kit the modals.
 */
export function provideCore(): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideHttpTransport(),
    { provide: RequestService, useExisting: AuthorizedRequestService },
    { provide: ErrorHandler, useExisting: GlobalErrorHandlerService },
    provideEnvironmentInitializer(() => {
      watchSessionEnd();
      // It learns the session's identifiers from announcements, so it has to hear the first one.
      inject(RequestService);
    }),
  ]);
}

import { Location } from '@angular/common';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  ApplicationConfig,
  inject,
  provideBrowserGlobalErrorListeners,
  provideEnvironmentInitializer,
} from '@angular/core';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideAuth } from '@bank/auth/provide-auth';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { SessionLocation } from '@bank/core/navigation/session-location';
import { provideCore } from '@bank/core/provide-core';
import { HttpErrorHandlerService } from '@bank/core/requests/http-error-handler.service';
import { StoredReplies } from '@bank/products/stored-replies';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { routes } from './app.routes';
import { AppGoBackEventService } from './back/app-go-back-event.service';
import { AppHttpErrorHandlerService } from './errors/app-http-error-handler.service';
import { cardBlockedInterceptor } from './errors/card-blocked-interceptor';
import { provideToolkit } from './provide-toolkit';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(withInterceptors([cardBlockedInterceptor])),
    provideCore(),
    { provide: HttpErrorHandlerService, useExisting: AppHttpErrorHandlerService },
    { provide: GoBackEventService, useExisting: AppGoBackEventService },
    provideRouter(routes),
    { provide: Location, useClass: SessionLocation },
    provideToolkit(),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideUiKit(),
    provideAuth(),
    provideEnvironmentInitializer(() => inject(StoredReplies)),
  ],
};

import { registerLocaleData } from '@angular/common';
import { provideHttpClient } from '@angular/common/http';
import russian from '@angular/common/locales/ru';
import { ApplicationConfig, LOCALE_ID, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy, provideIonicAngular } from '@ionic/angular';
import { provideHttpTransport } from '@bank/core/platform/http-transport';
import { provideFormControls } from '@bank/forms/registry/provide-form-controls';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { routes } from './app.routes';

registerLocaleData(russian);

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(),
    provideHttpTransport(),
    provideRouter(routes),
    provideIonicAngular({ mode: 'md', swipeBackEnabled: false }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: LOCALE_ID, useValue: 'ru-RU' },
    provideUiKit(),
    provideFormControls(),
  ],
};

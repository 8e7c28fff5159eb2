/*
 * Maps the addresses of the settings to their pages, each of which is imported only when its route
 * is first opened. The paths take no parameters, so a page that needs a token gets it from the
 * query.
 */
import { Routes } from '@angular/router';

/** The client's settings of the Faster Payments System: "/cabinet/main/settings/…". */
export const fpsSettingsRoutes: Routes = [
  {
    path: 'fast-payment-system-list',
    loadComponent: () =>
      import('./pages/fast-payment-system-list-page/fast-payment-system-list-page').then(
        (file) => file.FastPaymentSystemListPageComponent,
      ),
  },
  {
    path: 'fast-payment-system',
    loadComponent: () =>
      import('./pages/fast-payment-system-page/fast-payment-system-page').then(
        (file) => file.FastPaymentSystemPageComponent,
      ),
  },
  {
    path: 'me-to-me',
    loadComponent: () =>
      import('./pages/me-to-me-page/me-to-me-page').then((file) => file.MeToMePageComponent),
  },
  {
    path: 'fps-connection',
    // One path serves two visits: with `?tokenIntentId=…` the page answers a request to connect,
    // without it the page shows the connection that exists.
    loadComponent: () =>
      import('./pages/fps-connection-page/fps-connection-page').then(
        (file) => file.FpsConnectionPageComponent,
      ),
  },
  {
    path: 'fps-subscribe-list',
    loadComponent: () =>
      import('./pages/fps-subscribe-list-page/fps-subscribe-list-page').then(
        (file) => file.FpsSubscribeListPageComponent,
      ),
  },
  {
    path: 'fps-subscribe-list-item',
    // The binding to show is named in the query, as in `fps-subscribe-list-item?token=sub-3140`.
    loadComponent: () =>
      import('./pages/fps-subscribe-list-page/fps-subscribe-list-item').then(
        (file) => file.FpsSubscribeListItemComponent,
      ),
  },
];

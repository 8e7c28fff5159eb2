/*
 * Maps the addresses under the client's settings to their pages. The layout at the empty path is
 * imported eagerly and comes with this table, while the other entries written out here fetch their
 * page through a dynamic import when the address is opened. The entries are flat siblings rather
 * than children, so a deeper address such as "client-info/email" replaces the "client-info" page
 * instead of being drawn inside it. The routes of `fpsSettingsRoutes` are spread in last, so the
 * router tries them after the ones above.
 */
import { Routes } from '@angular/router';
import { fpsSettingsRoutes } from '@bank/fps/fps-settings.routes';
import { SettingLayoutComponent } from './pages/setting-layout/setting-layout';

/**
 * Three routes below take different components from this one module. It stays a function so that
 * nothing is fetched before one of them is opened; after that the module loader hands back the
 * module it already has.
 */
const signInPages = () => import('./pages/login-password-page/login-password-page');

/** The client's settings: "/cabinet/main/settings/…". */
export const settingsRoutes: Routes = [
  { path: '', pathMatch: 'full', component: SettingLayoutComponent },
  {
    path: 'client-info',
    // This path matches by prefix, yet it has no children to take the remaining segments, so for
    // "client-info/email" the router moves on to the next entry. The shorter path can therefore
    // stand first, as it also does for "security", "notifications" and "auth-methods".
    loadComponent: () =>
      import('./pages/client-info-page/client-info-page').then(
        (file) => file.ClientInfoPageComponent,
      ),
  },
  {
    path: 'client-info/email',
    loadComponent: () =>
      import('./pages/email-page/email-page').then((file) => file.EmailPageComponent),
  },
  {
    path: 'client-info/passport',
    loadComponent: () =>
      import('./pages/passport-page/passport-page').then((file) => file.PassportPageComponent),
  },
  {
    path: 'push-notifications',
    loadComponent: () =>
      import('@bank/communication/pages/push-notifications-page/push-notifications-page').then(
        (file) => file.PushNotificationsPageComponent,
      ),
  },
  {
    path: 'security',
    loadComponent: () =>
      import('./pages/security-page/security-page').then((file) => file.SecurityPageComponent),
  },
  {
    path: 'security/test',
    loadComponent: () =>
      import('./pages/security-test-page/security-test-page').then(
        (file) => file.SecurityTestPageComponent,
      ),
  },
  {
    path: 'security/codeword',
    loadComponent: () =>
      import('./pages/codeword-page/codeword-page').then((file) => file.CodewordPageComponent),
  },
  {
    path: 'notifications',
    loadComponent: () =>
      import('./pages/notification-settings/notification-settings').then(
        (file) => file.NotificationSettingsComponent,
      ),
  },
  {
    path: 'notifications/account/:number',
    // The account is part of the address: "notifications/account/123" gives the route parameter
    // `number` the string "123".
    loadComponent: () =>
      import('./pages/account-notification-settings/account-notification-settings').then(
        (file) => file.AccountNotificationSettingsComponent,
      ),
  },
  {
    path: 'auth-methods',
    loadComponent: () =>
      import('./pages/auth-methods-page/auth-methods-page').then(
        (file) => file.AuthMethodsComponent,
      ),
  },
  {
    path: 'auth-methods/change-pin-code',
    loadComponent: () =>
      import('@bank/auth/pages/pin-set-page/pin-set-page').then(
        (file) => file.PinCodeSetPageComponent,
      ),
  },
  {
    path: 'visa',
    loadComponent: () =>
      import('@bank/transfers/pages/visa-page/visa-page').then((file) => file.VisaPageComponent),
  },
  {
    path: 'auth-methods/login-and-password',
    loadComponent: () => signInPages().then((file) => file.LoginPasswordPageComponent),
  },
  {
    path: 'auth-methods/login',
    loadComponent: () => signInPages().then((file) => file.LoginChangePageComponent),
  },
  {
    path: 'auth-methods/password',
    loadComponent: () => signInPages().then((file) => file.PasswordChangePageComponent),
  },
  ...fpsSettingsRoutes,
];

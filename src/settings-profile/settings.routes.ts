import { Routes } from '@angular/router';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';
import { SettingLayoutComponent } from './pages/setting-layout/setting-layout';

/** The client's settings: "/cabinet/main/settings/…". */
export const settingsRoutes: Routes = [
  { path: '', pathMatch: 'full', component: SettingLayoutComponent },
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
  ...unfinishedSection,
];

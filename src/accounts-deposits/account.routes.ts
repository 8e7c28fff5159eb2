import { Routes } from '@angular/router';
import { AccountPageComponent } from './pages/account-page/account-page';

/** "/cabinet/main/account/…", and the same under "/cabinet/mainpage" without the tab bar. */
export const accountRoutes: Routes = [
  {
    path: 'history/search',
    loadComponent: () =>
      import('./pages/account-history-search-page/account-history-search-page').then(
        (file) => file.AccountHistorySearchPageComponent,
      ),
  },
  { path: ':id', component: AccountPageComponent },
  {
    path: ':id/info',
    loadComponent: () =>
      import('./pages/account-info-page/account-info-page').then(
        (file) => file.AccountInfoPageComponent,
      ),
  },
  {
    path: ':id/requisites',
    loadComponent: () =>
      import('./pages/account-requisites-page/account-requisites-page').then(
        (file) => file.AccountRequisitesPageComponent,
      ),
  },
  {
    path: ':id/setting',
    loadComponent: () =>
      import('./pages/account-settings-page/account-settings-page').then(
        (file) => file.AccountSettingsPageComponent,
      ),
  },
  {
    path: ':id/history',
    loadComponent: () =>
      import('./pages/account-history-page/account-history-page').then(
        (file) => file.AccountHistoryPageComponent,
      ),
  },
  {
    path: ':id/operationsInquiry',
    loadComponent: () =>
      import('@bank/products/pages/operations-inquiry-page/operations-inquiry-page').then(
        (file) => file.OperationsInquiryPageComponent,
      ),
  },
];

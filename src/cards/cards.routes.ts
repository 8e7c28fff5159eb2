/*
 * Maps the addresses of a card's pages to their components. The router tries the entries from the
 * top and takes the first that uses up the whole address, so ":id" can stand above ":id/info":
 * with a segment left over and no child routes, it doesn't match and the search goes on.
 * CardPageComponent is imported directly and arrives with this table, while the other pages listed
 * here are loaded when first opened.
 */
import { Routes } from '@angular/router';
import { cardIssueRoutes } from '@bank/card-issue/card-issue.routes';
import { CardPageComponent } from './pages/card-page/card-page';

/**
 * "/cabinet/main/card/…", and the same under "/cabinet/mainpage" without the tab bar. The fixed
 * paths stand before ":id", so that none is read as a card.
 */
export const cardRoutes: Routes = [
  {
    path: ':id/history',
    loadComponent: () =>
      import('./pages/card-history-page/card-history-page').then(
        (file) => file.CardHistoryPageComponent,
      ),
  },
  {
    path: 'history/search',
    // Can't be caught by ":id/history" above, which wants "history" as the second segment; here it
    // is the first.
    loadComponent: () =>
      import('@bank/payments/search/pages/smart-search-page').then(
        (file) => file.SmartSearchPageComponent,
      ),
  },
  ...cardIssueRoutes,
  { path: ':id', component: CardPageComponent },
  {
    path: ':id/info',
    loadComponent: () =>
      import('./pages/card-info-page/card-info-page').then((file) => file.CardInfoPageComponent),
  },
  {
    path: ':id/secret-info',
    loadComponent: () =>
      import('./pages/card-secret-info-page/card-secret-info-page').then(
        (file) => file.CardSecretInfoPageComponent,
      ),
  },
  {
    path: ':id/requisites',
    loadComponent: () =>
      import('./pages/card-requisites-page/card-requisites-page').then(
        (file) => file.CardRequisitesPageComponent,
      ),
  },
  {
    path: ':id/change-pin',
    loadComponent: () =>
      import('./pages/card-change-pin-page/card-change-pin-page').then(
        (file) => file.CardChangePinPageComponent,
      ),
  },
  {
    path: ':id/setting',
    loadComponent: () =>
      import('./pages/card-settings-page/card-settings-page').then(
        (file) => file.CardSettingsPageComponent,
      ),
  },
  {
    path: ':id/setting/notifications',
    // Not a child of ":id/setting" but an entry of its own, so this page replaces the settings
    // page and isn't drawn inside it.
    loadComponent: () =>
      import('./pages/card-notifications-page/card-notifications-page').then(
        (file) => file.CardNotificationsPageComponent,
      ),
  },
  {
    path: ':id/setting/limits',
    loadComponent: () =>
      import('./pages/card-limits-page/card-limits-page').then(
        (file) => file.CardLimitsPageComponent,
      ),
  },
  {
    path: ':id/cashback',
    loadComponent: () =>
      import('./pages/card-cashback-page/card-cashback-page').then(
        (file) => file.CardCashbackPageComponent,
      ),
  },
  {
    path: ':id/rename',
    loadComponent: () =>
      import('@bank/products/pages/rename-page/product-rename').then(
        (file) => file.ProductRenameComponent,
      ),
  },
  {
    path: ':id/change-limit/:limitId',
    // The second parameter names the limit, so the page gets both ids from the address:
    // "42/change-limit/7" gives id "42" and limitId "7".
    loadComponent: () =>
      import('./pages/card-change-limit-page/card-change-limit-page').then(
        (file) => file.CardChangeLimitPageComponent,
      ),
  },
  {
    path: ':id/reissue',
    loadComponent: () =>
      import('./pages/card-reissue-page/card-reissue-page').then(
        (file) => file.CardReissuePageComponent,
      ),
  },
];

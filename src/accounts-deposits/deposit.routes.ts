/*
 * Maps the addresses of one deposit to its pages, with `:id` naming the deposit in each. The
 * deposit's main page is imported statically and comes along with these routes, while the other
 * pages load when first visited. The operations inquiry page is taken from the shared products
 * code.
 */
import { Routes } from '@angular/router';
import { DepositPageComponent } from './pages/deposit-page/deposit-page';

/** "/cabinet/main/deposit/…", and the same under "/cabinet/mainpage" without the tab bar. */
export const depositRoutes: Routes = [
  { path: ':id', component: DepositPageComponent },
  {
    path: ':id/info',
    loadComponent: () =>
      import('./pages/deposit-info-page/deposit-info-page').then(
        (file) => file.DepositInfoPageComponent,
      ),
  },
  {
    path: ':id/close',
    loadComponent: () =>
      import('./pages/deposit-close-page/deposit-close').then((file) => file.DepositCloseComponent),
  },
  {
    path: ':id/history',
    loadComponent: () =>
      import('./pages/deposit-history-page/deposit-history-page').then(
        (file) => file.DepositHistoryPageComponent,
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

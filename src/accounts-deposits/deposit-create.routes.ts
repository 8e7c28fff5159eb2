/*
 * Maps the addresses from the deposit catalogue to an opened deposit onto their pages. The two
 * catalogue pages sit at the root and under `deposit-selection`, and `offerRoutes` repeats the
 * same three offer pages below each of them. The success page exists once, without the prefix, and
 * is guarded by the answer that `DepositService` keeps from the last opening.
 */
import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { DepositService } from './deposit.service';
import { DepositProductListPageComponent } from './pages/deposit-catalogue/deposit-product-list-page';

/**
 * Without a kept answer the guard returns a `UrlTree`, so the router redirects instead of just
 * refusing.
 */
const hasOpenedDeposit: CanActivateFn = () =>
  !!inject(DepositService).getDepositCreated() || inject(Router).parseUrl('/cabinet/main');

/** The pages of one offer; `:id` is the code of its product. */
const offerRoutes = (prefix: string): Routes => [
  {
    path: `${prefix}:id`,
    loadComponent: () =>
      import('./pages/deposit-create-info/deposit-create-info').then(
        (file) => file.DepositCreateInfoComponent,
      ),
  },
  {
    path: `${prefix}:id/deposit-open`,
    loadComponent: () =>
      import('./pages/deposit-open/deposit-create-open').then(
        (file) => file.DepositCreateOpenComponent,
      ),
  },
  {
    path: `${prefix}:id/deposit-open/info`,
    loadComponent: () =>
      import('./pages/deposit-open/deposit-open-info-page').then(
        (file) => file.DepositOpenInfoPageComponent,
      ),
  },
];

/** "/cabinet/main/deposit-create-list/…": from the catalogue to a new deposit. */
export const depositCreateRoutes: Routes = [
  { path: '', pathMatch: 'full', component: DepositProductListPageComponent },
  {
    path: 'deposit-selection',
    pathMatch: 'full',
    // Has to precede `offerRoutes('')`, whose `:id` would otherwise take "deposit-selection" for a
    // product code.
    loadComponent: () =>
      import('./pages/deposit-catalogue/deposit-selection-page').then(
        (file) => file.DepositSelectionPageComponent,
      ),
  },
  ...offerRoutes('deposit-selection/'),
  ...offerRoutes(''),
  {
    path: ':id/deposit-open/success',
    canActivate: [hasOpenedDeposit],
    loadComponent: () =>
      import('./pages/deposit-success/deposit-success-page').then(
        (file) => file.DepositSuccessPageComponent,
      ),
  },
];

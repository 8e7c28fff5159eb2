/*
 * Maps the addresses of the loyalty section to their pages. The showcase is imported directly,
 * while the other pages are loaded when their route is first needed. The router takes the first
 * route that fits, so the order of entries with equally many segments matters. The bare "cashback"
 * and "additional-info" have no page of their own and lead back to the showcase.
 */
import { Routes } from '@angular/router';
import { cashbackTransferGuard } from './cashback-transfer.guard';
import { LoyaltyShowcasePage } from './pages/showcase-page/showcase-page';

/**
 * The leading slash makes the redirects absolute; without it the router would resolve the target
 * relative to the place of the redirect.
 */
const SHOWCASE = '/cabinet/main/loyalty';
/**
 * Shared by the account pages, so that their parameter names stay the same with and without a
 * card's hash.
 */
const account = 'cashback/account/:account/:segment';

/** The loyalty programme: "/cabinet/main/loyalty/…". */
export const loyaltyRoutes: Routes = [
  { path: '', pathMatch: 'full', component: LoyaltyShowcasePage },
  {
    path: 'partners',
    loadComponent: () =>
      import('./pages/partners-page/partners-page').then((file) => file.PartnerLayoutPage),
  },
  {
    path: 'partners/detail/:partnerId',
    loadComponent: () =>
      import('./pages/partner-detail-page/partner-detail-page').then(
        (file) => file.PartnerDetailPage,
      ),
  },
  {
    path: 'partners/search/:payoutType',
    loadComponent: () =>
      import('./pages/partner-search-page/partner-search-page').then(
        (file) => file.PartnerSearchPage,
      ),
  },
  {
    path: 'partners/category/:categoryId',
    loadComponent: () =>
      import('./pages/partner-category-page/partner-category-page').then(
        (file) => file.PartnerCategoryPage,
      ),
  },
  {
    path: 'partners/accruals',
    loadComponent: () =>
      import('./pages/partner-accruals-page/partner-accruals-page').then(
        (file) => file.PartnerAccrualsPage,
      ),
  },
  { path: 'cashback', pathMatch: 'full', redirectTo: SHOWCASE },
  // Before the pages with a card's hash, which "select-category" would pass for.
  ...[account, `${account}/:hashPan`].map((path) => ({
    path: `${path}/select-category`,
    // Both forms, for an account and for one card of it, open the same page. For
    // "cashback/account/1/2/select-category" there are five segments, as many as in the path with
    // `:hashPan` below.
    loadComponent: () =>
      import('./pages/select-category-page/select-category-page').then(
        (file) => file.SelectCategoryPageComponent,
      ),
  })),
  ...[account, `${account}/:hashPan`].map((path) => ({
    path,
    // Without a hash in the address the route has no `hashPan` parameter, and the page is given
    // just the account and the segment.
    loadComponent: () =>
      import('./pages/account-cashback-page/account-cashback-page').then(
        (file) => file.CashbackAccountPageComponent,
      ),
  })),
  {
    path: 'cashback/transfer',
    canActivate: [cashbackTransferGuard],
    loadComponent: () =>
      import('./pages/transfer-bonus-page/transfer-bonus-page').then(
        (file) => file.TransferBonusPageComponent,
      ),
  },
  {
    path: 'cashback/bonus-history',
    loadComponent: () =>
      import('./pages/bonus-history-page/bonus-history-page').then(
        (file) => file.BonusHistoryPageComponent,
      ),
  },
  { path: 'additional-info', pathMatch: 'full', redirectTo: SHOWCASE },
  {
    path: 'additional-info/about',
    loadComponent: () =>
      import('./pages/help-pages/about-page').then((file) => file.LoyaltyAboutPage),
  },
  {
    path: 'additional-info/how-get-more',
    loadComponent: () =>
      import('./pages/help-pages/how-get-more-page').then((file) => file.HowGetMorePage),
  },
  ...['about', 'how-get-more'].map((topic) => ({
    path: `additional-info/${topic}/detail-info`,
    // The topic is a fixed part of the path and not a parameter, so the shared page does not find
    // it among the route's parameters. A further topic needs its name in this list.
    loadComponent: () =>
      import('./pages/help-pages/detail-info-page').then((file) => file.LoyaltyDetailInfoPage),
  })),
];

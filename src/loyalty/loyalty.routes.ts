import { Routes } from '@angular/router';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';
import { LoyaltyShowcasePage } from './pages/showcase-page/showcase-page';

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
  { path: '', children: unfinishedSection },
];

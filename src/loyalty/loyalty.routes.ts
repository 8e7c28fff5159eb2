import { Routes } from '@angular/router';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';
import { LoyaltyShowcasePage } from './pages/showcase-page/showcase-page';

/** The loyalty programme: "/cabinet/main/loyalty/…". */
export const loyaltyRoutes: Routes = [
  { path: '', pathMatch: 'full', component: LoyaltyShowcasePage },
  { path: '', children: unfinishedSection },
];

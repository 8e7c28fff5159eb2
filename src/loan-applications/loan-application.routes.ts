/*
 * Leads from the list of loan programs to one program, its application form and the page of a
 * service's rates. The list is bundled and serves two paths, with and without a direction; the
 * other pages are fetched on their first visit. Paths match in full, so `5/create-order` opens the
 * form, not program 5.
 */
import { Routes } from '@angular/router';
import { CreditCreateListPageComponent } from './pages/program-list-page/credit-create-list-page';

/** "/cabinet/main/credit-create-list/…": from the bank's loans to an application for one. */
export const loanApplicationRoutes: Routes = [
  { path: '', pathMatch: 'full', component: CreditCreateListPageComponent },
  { path: ':directionId/select', pathMatch: 'full', component: CreditCreateListPageComponent },
  {
    path: ':id',
    pathMatch: 'full',
    loadComponent: () =>
      import('./pages/program-page/credit-program-page').then(
        (file) => file.CreditProgramPageComponent,
      ),
  },
  {
    path: ':id/create-order',
    pathMatch: 'full',
    loadComponent: () =>
      import('./pages/application-page/credit-program-create-page').then(
        (file) => file.CreditProgramCreatePageComponent,
      ),
  },
  {
    path: ':id/create-order/choose-rate-info',
    pathMatch: 'full',
    loadComponent: () =>
      import('./pages/rate-info-page/service-info-page').then(
        (file) => file.ServiceInfoPageComponent,
      ),
  },
];

/*
 * Maps the addresses of a single credit case to its pages, with the case's `:id` as the first
 * segment throughout. The case page is bundled with these routes, while the about page and the two
 * signing pages are fetched on their first visit.
 */
import { Routes } from '@angular/router';
import { CreditCasePageComponent } from './pages/case-page/credit-case-page';

/** "…/credit/my-cases/…": an application, from its approval to the signed contract. */
export const creditCaseRoutes: Routes = [
  { path: ':id', pathMatch: 'full', component: CreditCasePageComponent },
  {
    path: ':id/about',
    loadComponent: () =>
      import('./pages/case-about-page/credit-case-about-page').then(
        (file) => file.CreditCaseAboutPageComponent,
      ),
  },
  {
    path: ':id/debt-load-indicator-signing',
    loadComponent: () =>
      import('./pages/signing-pages/pdn-signing-page').then((file) => file.PdnSigningPageComponent),
  },
  {
    path: ':id/credit-documents-signing',
    loadComponent: () =>
      import('./pages/signing-pages/credit-documents-signing-page').then(
        (file) => file.CreditDocumentsSigningPageComponent,
      ),
  },
];

/*
 * Maps the addresses of the loan section to their pages. The router takes the first entry that
 * fits, so the order matters. The loan page is imported directly, while the other entries load
 * their code through `import()` when they are needed. The pages under ":id/…" are siblings of
 * ":id", not its children, so they take its place in the outlet.
 */
import { Routes } from '@angular/router';
import { CreditPageComponent } from './pages/credit-page/credit-page';

/** "/cabinet/main/credit/…", and the same under "/cabinet/mainpage" without the tab bar. */
export const CreditPageRoutes: Routes = [
  // First: ":id" would take it for a loan.
  {
    path: 'my-cases',
    loadChildren: () =>
      import('@bank/loan-applications/credit-case.routes').then((file) => file.creditCaseRoutes),
  },
  { path: ':id', component: CreditPageComponent },
  {
    path: ':id/info',
    // The earlier ":id" doesn't catch "42/info": it has no children to take the remaining "info",
    // so the router goes on to this entry.
    loadComponent: () =>
      import('./pages/info-page/credit-info-page').then((file) => file.CreditInfoPageComponent),
  },
  {
    path: ':id/payment-schedule',
    loadComponent: () =>
      import('./pages/schedule-page/credit-payment-schedule-page').then(
        (file) => file.CreditPaymentSchedulePageComponent,
      ),
  },
  {
    path: ':id/early-repayment',
    loadComponent: () =>
      import('./pages/early-repayment-page/credit-early-repayment-page').then(
        (file) => file.CreditEarlyRepaymentPageComponent,
      ),
  },
  {
    path: ':id/restructuring',
    loadComponent: () =>
      import('./pages/restructuring-page/credit-restructuring-page').then(
        (file) => file.CreditRestructuringPageComponent,
      ),
  },
  {
    path: ':id/free-periods',
    loadComponent: () =>
      import('./pages/free-periods-page/credit-free-periods-page').then(
        (file) => file.CreditFreePeriodsPageComponent,
      ),
  },
  {
    path: ':id/history',
    loadComponent: () =>
      import('./pages/credit-history-page').then((file) => file.CreditHistoryComponent),
  },
  {
    path: ':id/additional-info',
    loadComponent: () =>
      import('./pages/credit-additional-info-page').then(
        (file) => file.CreditAdditionalInfoPageComponent,
      ),
  },
  {
    path: ':id/documents',
    // There is no wildcard entry, so "42/other" matches nothing in this array.
    loadComponent: () =>
      import('./pages/credit-documents-page').then((file) => file.CreditDocumentsPageComponent),
  },
];

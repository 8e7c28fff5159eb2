import { Routes } from '@angular/router';
import { SelfEmployedMainPageComponent } from './pages/main-page/main-page';

/**
 * The cabinet of a registered client: "/cabinet/self-employed/main/…". The two ways to a new receipt
 * are pages of their own, whose tabs take each other's place.
 */
export const selfEmployedMainRoutes: Routes = [
  { path: '', pathMatch: 'full', component: SelfEmployedMainPageComponent },
  {
    path: 'income-information',
    loadComponent: () =>
      import('./pages/income-information-page/income-information-page').then(
        (file) => file.SelfEmployedIncomeInformationPageComponent,
      ),
  },
  {
    path: 'check-detail',
    loadComponent: () =>
      import('./pages/check-detail-page/check-detail-page').then(
        (file) => file.SelfEmployedCheckDetailPageComponent,
      ),
  },
  {
    path: 'check-send-sms',
    loadComponent: () =>
      import('./pages/check-send-sms-page/check-send-sms-page').then(
        (file) => file.SelfEmployedCheckSendSmsPageComponent,
      ),
  },
  {
    path: 'personal-data',
    loadComponent: () =>
      import('./pages/personal-data-page/personal-data-page').then(
        (file) => file.SelfEmployedPersonalDataPageComponent,
      ),
  },
  {
    path: 'disable-success',
    loadComponent: () =>
      import('./pages/outcome/disable-success-page').then(
        (file) => file.SelfEmployedDisableSuccessPageComponent,
      ),
  },
  {
    path: 'disable',
    loadComponent: () =>
      import('./pages/disable-page/disable-page').then(
        (file) => file.SelfEmployedDisablePageComponent,
      ),
  },
  { path: 'check-create', pathMatch: 'full', redirectTo: 'check-create/manually' },
  {
    path: 'check-create/manually',
    loadComponent: () =>
      import('./pages/check-create/check-manually-page').then(
        (file) => file.SelfEmployedCheckManuallyPageComponent,
      ),
  },
  {
    path: 'check-create/statement',
    loadComponent: () =>
      import('./pages/check-create/check-source-page').then(
        (file) => file.SelfEmployedCheckSourcePageComponent,
      ),
  },
  {
    path: 'check-create/statement/create',
    loadComponent: () =>
      import('./pages/check-create/statement-check-create-page').then(
        (file) => file.SelfEmployedStatementCheckCreatePageComponent,
      ),
  },
  {
    path: 'check-create/statement/:accountId',
    loadComponent: () =>
      import('./pages/check-statement-page/check-statement-page').then(
        (file) => file.SelfEmployedCheckStatementPageComponent,
      ),
  },
  {
    path: 'autopay',
    loadComponent: () =>
      import('./pages/autopay-page/autopay-page').then(
        (file) => file.SelfEmployedAutoPayPageComponent,
      ),
  },
  {
    path: 'cancel-receipt',
    loadComponent: () =>
      import('./pages/cancel-receipt-page/cancel-receipt-page').then(
        (file) => file.SelfEmployedCancelReceiptPageComponent,
      ),
  },
  {
    path: 'reference',
    loadComponent: () =>
      import('./pages/reference/reference-page').then(
        (file) => file.SelfEmployedReferencePageComponent,
      ),
  },
  {
    path: 'income-reference',
    loadComponent: () =>
      import('./pages/reference/income-reference-page').then(
        (file) => file.SelfEmployedIncomeReferencePageComponent,
      ),
  },
  {
    path: 'registration-reference',
    loadComponent: () =>
      import('./pages/reference/registration-reference-page').then(
        (file) => file.SelfEmployedRegistrationReferencePageComponent,
      ),
  },
  {
    path: 'tax-pay/tax-list',
    loadComponent: () =>
      import('./pages/tax-pay/tax-list-page').then((file) => file.SelfEmployedTaxListPageComponent),
  },
  {
    path: 'tax-pay/penalty-debt-list',
    loadComponent: () =>
      import('./pages/tax-pay/penalty-debt-list-page').then(
        (file) => file.SelfEmployedPenaltyDebtListPageComponent,
      ),
  },
  {
    path: 'tax-pay/pay',
    loadComponent: () =>
      import('./pages/tax-pay/tax-pay-page').then((file) => file.SelfEmployedTaxPayPageComponent),
  },
];

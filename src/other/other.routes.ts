import { Routes } from '@angular/router';

/** "/cabinet/other/…": the last tab, and the papers that the client can order. */
export const otherRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () =>
      import('./pages/other-page/other-page').then((file) => file.OtherPageComponent),
  },
  {
    path: 'currency-exchange',
    loadComponent: () =>
      import('./pages/currency-exchange-page/currency-exchange-layout').then(
        (file) => file.CurrencyExchangeLayoutComponent,
      ),
  },
  {
    path: 'payslip',
    loadComponent: () =>
      import('./pages/payslip-page/payslip-page').then((file) => file.PayslipPageComponent),
  },
  {
    path: 'about-app',
    loadComponent: () =>
      import('./pages/about-application-page/about-application').then(
        (file) => file.AboutApplicationComponent,
      ),
  },
  {
    path: 'statments',
    loadComponent: () =>
      import('./pages/statments/list-page').then((file) => file.StatmentListPageComponent),
  },
  {
    path: 'statments/account-statement/:stateType',
    loadComponent: () =>
      import('./pages/statments/account-page').then((file) => file.StatmentAccountPageComponent),
  },
  {
    path: 'statments/requisites',
    loadComponent: () =>
      import('./pages/statments/requisites-page').then(
        (file) => file.StatmentRequisitesPageComponent,
      ),
  },
  {
    path: 'statments/percent',
    loadComponent: () =>
      import('./pages/statments/percent-page').then((file) => file.StatmentPercentPageComponent),
  },
  {
    path: 'statments/credits',
    loadComponent: () =>
      import('./pages/statments/credits-page').then((file) => file.StatmentCreditsPageComponent),
  },
  {
    path: 'statments/income',
    loadComponent: () =>
      import('./pages/statments/income-page').then((file) => file.StatmentIncomePageComponent),
  },
  {
    path: 'statments/movements',
    loadComponent: () =>
      import('./pages/statments/movements-page').then(
        (file) => file.StatmentMovementsPageComponent,
      ),
  },
  {
    path: 'statments/balance',
    loadComponent: () =>
      import('./pages/statments/balance-page').then((file) => file.StatmentBalancePageComponent),
  },
  {
    path: 'statments/arrests',
    loadComponent: () =>
      import('./pages/statments/arrests-page').then((file) => file.StatmentArrestsPageComponent),
  },
];

import { Routes } from '@angular/router';

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'account/login' },
  {
    path: 'account/login',
    loadComponent: () => import('@bank/auth/pages/login-page/login-page').then((m) => m.LoginPage),
  },
];

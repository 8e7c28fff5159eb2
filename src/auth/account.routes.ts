import { Routes } from '@angular/router';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';

/** What a client can do without being signed in: "/account/…". */
export const accountRoutes: Routes = [
  { path: 'registration', children: unfinishedSection },
  { path: 'recovery', children: unfinishedSection },
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  {
    path: 'login',
    loadComponent: () => import('./pages/login-page/login-page').then((m) => m.LoginPage),
  },
];

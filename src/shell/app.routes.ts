import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { DevToolsGuardService } from '@bank/devtools/dev-tools-guard.service';

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'account/login' },
  {
    path: 'account/login',
    loadComponent: () => import('@bank/auth/pages/login-page/login-page').then((m) => m.LoginPage),
  },
  {
    path: 'dev-tools',
    canActivate: [() => inject(DevToolsGuardService).canActivate()],
    loadChildren: () =>
      import('@bank/devtools/dev-tools.routes').then((file) => file.devToolsRoutes),
  },
];

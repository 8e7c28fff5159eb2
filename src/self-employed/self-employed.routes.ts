import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { SelfEmployedStatusGuard } from './status-guard';

/** The section for the self-employed: "/cabinet/self-employed/…". */
export const selfEmployedRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'enter' },
  {
    path: 'enter',
    loadComponent: () =>
      import('./pages/enter-page/enter-page').then((file) => file.SelfEmployedEnterPageComponent),
  },
  { path: 'register', pathMatch: 'full', redirectTo: 'register/become' },
  {
    path: 'register/become',
    loadComponent: () =>
      import('./pages/register/become-page').then((file) => file.SelfEmployedBecomePageComponent),
  },
  {
    path: 'register/already',
    loadComponent: () =>
      import('./pages/register/already-page').then((file) => file.SelfEmployedAlreadyPageComponent),
  },
  {
    path: 'success',
    loadComponent: () =>
      import('./pages/outcome/register-success-page').then(
        (file) => file.SelfEmployedRegisterSuccessPageComponent,
      ),
  },
  {
    path: 'error/:errorCode',
    loadComponent: () =>
      import('./pages/outcome/register-error-page').then(
        (file) => file.SelfEmployedRegisterErrorPageComponent,
      ),
  },
  {
    path: 'info',
    loadComponent: () =>
      import('./pages/outcome/register-info-page').then(
        (file) => file.SelfEmployedRegisterInfoPageComponent,
      ),
  },
  {
    path: 'main',
    canActivate: [() => inject(SelfEmployedStatusGuard).canActivate()],
    loadChildren: () =>
      import('./self-employed-main.routes').then((file) => file.selfEmployedMainRoutes),
  },
];

import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { AccountLayoutComponent } from './pages/account-layout/account-layout';
import { AccountLoginPageComponent } from './pages/login-page/login-page';
import { SignedInService } from './signed-in.service';

/** What a client can do without being signed in: "/account/…". */
export const accountRoutes: Routes = [
  {
    path: 'register',
    loadComponent: () =>
      import('./pages/register-page/register-page').then(
        (file) => file.AccountRegisterPageComponent,
      ),
  },
  {
    path: 'registration',
    loadComponent: () =>
      import('./pages/registration-page/registration-page').then(
        (file) => file.AccountRegistrationComponent,
      ),
  },
  {
    path: 'recovery',
    loadComponent: () =>
      import('./pages/recovery-page/recovery-page').then(
        (file) => file.AccountRecoveryPageComponent,
      ),
  },
  {
    path: 'pincode',
    // Whoever chooses the PIN gets in with it from then on.
    canActivate: [() => inject(SignedInService).isSignedIn || inject(Router).parseUrl('/')],
    loadComponent: () =>
      import('./pages/pin-set-page/pin-set-page').then((file) => file.PinCodeSetPageComponent),
  },
  {
    path: '',
    component: AccountLayoutComponent,
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'login' },
      { path: 'login', component: AccountLoginPageComponent },
      {
        path: 'set-new-password',
        loadChildren: () =>
          import('./set-new-password.routes').then((file) => file.setNewPasswordRoutes),
      },
      {
        path: 'help',
        loadComponent: () =>
          import('./pages/help-page/help-page').then((file) => file.AccountHelpPageComponent),
      },
    ],
  },
];

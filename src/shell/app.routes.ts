import { inject, Type } from '@angular/core';
import { CanActivateFn, Routes } from '@angular/router';
import { accountRoutes } from '@bank/auth/account.routes';
import { AuthenticatorGuardService } from '@bank/auth/authenticator-guard.service';
import { openAboveOthers } from '@bank/core/navigation/open-above';
import { DeviceFacts } from '@bank/device/device-facts';
import { showcaseRoutes } from '@bank/devtools/showcase';
import { versionIsAccepted } from '@bank/updates/update-guards';
import { askBeforeLeaving } from './back/leave-question';
import { AppLoadComponent } from './load/app-load';
import { RequestManagementGuard } from './request-management-guard';

const guard =
  (type: Type<{ canActivate: CanActivateFn }>): CanActivateFn =>
  (route, state) =>
    inject(type).canActivate(route, state);

export const routes: Routes = [
  // Only a phone has an update check to wait for.
  {
    path: '',
    pathMatch: 'full',
    redirectTo: () => (inject(DeviceFacts).isPhone ? 'load' : '/cabinet'),
  },
  { path: 'load', component: AppLoadComponent },
  {
    path: 'critical-update',
    loadChildren: () =>
      import('@bank/updates/update.routes').then((file) => file.criticalUpdateRoutes),
  },
  {
    path: 'account',
    canActivate: [versionIsAccepted],
    // The first screen comes in one file with the rest of the start.
    children: accountRoutes,
  },
  {
    path: 'ubs',
    loadChildren: () => import('@bank/auth/ubs.routes').then((file) => file.ubsRoutes),
  },
  ...showcaseRoutes,
  {
    path: 'cabinet',
    canMatch: [() => inject(AuthenticatorGuardService).canMatch()],
    canActivate: [guard(AuthenticatorGuardService), guard(RequestManagementGuard)],
    canActivateChild: [() => inject(AuthenticatorGuardService).canActivateChild(), openAboveOthers],
    canDeactivate: [askBeforeLeaving],
    loadChildren: () => import('./cabinet/cabinet.routes').then((file) => file.cabinetRoutes),
  },
  {
    path: 'pincode',
    loadChildren: () => import('@bank/auth/pincode.routes').then((file) => file.pincodeRoutes),
  },
];

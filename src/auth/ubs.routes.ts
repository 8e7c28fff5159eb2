import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { UnifiedBiometricSystemPageComponent } from './pages/ubs-page/ubs-page';

export const ubsRoutes: Routes = [
  {
    path: '',
    // Without the secret of an identification there is nobody to register.
    canActivate: [
      ({ queryParamMap }: { queryParamMap: { get(name: string): string | null } }) =>
        !!queryParamMap.get('res_secret') || inject(Router).parseUrl('/account/login'),
    ],
    component: UnifiedBiometricSystemPageComponent,
  },
];

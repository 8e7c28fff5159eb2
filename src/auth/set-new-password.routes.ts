import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { RequestService } from '@bank/core/requests/request.service';
import { SetNewPasswordPageComponent } from './pages/set-new-password-page/set-new-password-page';
import { SignInSequence } from './sign-in-sequence.service';

export const setNewPasswordRoutes: Routes = [
  {
    path: '',
    // Only the sign-in that has just asked for a new password leads here, while its session lasts.
    canActivate: [
      () =>
        (inject(SignInSequence).needsPassword && !!inject(RequestService).SessionId) ||
        inject(Router).parseUrl('/account/login'),
    ],
    component: SetNewPasswordPageComponent,
  },
];

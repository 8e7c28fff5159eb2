import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { RequestService } from '@bank/core/requests/request.service';
import { SignInSequence } from '../../sign-in-sequence.service';
import { SetNewPasswordPageComponent } from './set-new-password-page';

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

import { Routes } from '@angular/router';
import { PinCodeLoginPageComponent } from './pages/pin-login-page/pin-login-page';

/** Signing in by PIN, and the screen that locks the application: "/pincode/…". */
export const pincodeRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'login', component: PinCodeLoginPageComponent },
  { path: 'exit', component: PinCodeLoginPageComponent, data: { isLockScreen: true } },
];

/*
 * Maps two paths to the two scanner pages, whose code is fetched through a dynamic import only
 * when the path is opened.
 */
import { Routes } from '@angular/router';

/** The scanners, which stand under "/cabinet" and under "/cabinet/payment". */
export const scannerRoutes: Routes = [
  {
    path: 'qr-scanner',
    loadComponent: () =>
      import('./pages/qr-scanner-page/qr-scanner-page').then((file) => file.QrScannerPageComponent),
  },
  {
    path: 'qr-scanner-ng',
    loadComponent: () =>
      import('./pages/qr-scanner-page/qr-scanner-ng-page').then(
        (file) => file.QrScannerNgPageComponent,
      ),
  },
];

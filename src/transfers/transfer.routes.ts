/*
 * Maps the addresses of the transfer section to pages whose code is fetched only when the address
 * is opened. The last three entries share one loader, `form`, and so lead to the same page with
 * different parameters. `payment-order` is the exception among the lazy entries: it loads a route
 * table of its own, which matches the rest of the address.
 */
import { Routes } from '@angular/router';

const form = () =>
  import('./pages/transfer-page/transfer-page').then((file) => file.TransferPageComponent);

/** "/cabinet/transfer/…". The fixed paths stand first: the last two take any address of their length. */
export const transferRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () =>
      import('./pages/transfer-menu-page/transfer-menu-page').then(
        (file) => file.TransferMenuPageComponent,
      ),
  },
  {
    path: 'payment-order',
    loadChildren: () =>
      import('@bank/payment-orders/payment-orders.routes').then((file) => file.paymentOrderRoutes),
  },
  { path: 'kgz-create', pathMatch: 'full', redirectTo: 'kgz-create/kgz-transfer' },
  {
    path: 'kgz-create/:transferType',
    // The bare `kgz-create` ends here too: the redirect above adds `kgz-transfer`, so
    // `transferType` is filled in either way.
    loadComponent: () =>
      import('./pages/kgz-transfer/kgz-transfer-page').then(
        (file) => file.KgzTransferPageComponent,
      ),
  },
  {
    path: 'select-target',
    loadComponent: () =>
      import('./pages/select-target/select-target').then(
        (file) => file.TransferSelectTargetComponent,
      ),
  },
  {
    path: 'select-sber-hub',
    loadComponent: () =>
      import('./pages/select-bank/select-sber-hub-page').then((file) => file.SelectSberHubPage),
  },
  {
    path: 'select-bank',
    loadComponent: () =>
      import('./pages/select-bank/select-bank').then((file) => file.TransferSelectBankComponent),
  },
  { path: 'repeat/:transactionId', loadComponent: form },
  { path: ':transferDirection/:transferType', loadComponent: form },
  { path: ':transferDirection/:transferType/:transactionId', loadComponent: form },
];

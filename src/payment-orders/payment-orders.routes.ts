/*
 * Maps the addresses of payment orders to three pages, each loaded only when a route first needs
 * it. Repeating a past order opens the same page as creating one, with the transaction's
 * identifier in the address. The redirects need a full match: an empty path is a prefix of every
 * address, and create is one of create/tax.
 */
import { Routes } from '@angular/router';

const byDetails = () =>
  import('./pages/payment-order-new-page/payment-order-new-page').then(
    (file) => file.PaymentOrderNewPageComponent,
  );
const toAccount = () =>
  import('./pages/fixed-order-pages/payment-order-self-page').then(
    (file) => file.PaymentOrderSelfPageComponent,
  );
const toBudget = () =>
  import('./pages/fixed-order-pages/payment-order-tax-page').then(
    (file) => file.PaymentOrderTaxPageComponent,
  );

/** "/cabinet/transfer/payment-order/…" */
export const paymentOrderRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'create-new' },
  { path: 'repeat/new/:transactionId', loadComponent: byDetails },
  { path: 'repeat/tax/:transactionId', loadComponent: toBudget },
  { path: 'repeat/self/:transactionId', loadComponent: toAccount },
  { path: 'create', pathMatch: 'full', redirectTo: 'create/self' },
  { path: 'create/tax', loadComponent: toBudget },
  { path: 'create/self', loadComponent: toAccount },
  { path: 'create-new', loadComponent: byDetails },
];

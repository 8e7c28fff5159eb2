import { Routes } from '@angular/router';
import { scannerRoutes } from '@bank/fps/scanner.routes';
import { providePaymentNavigation } from '../engine/payment-navigation.service';
import { recipientChoice } from './house.routes';
import { PaymentLandingPageComponent } from './pages/landing-page/payment-landing-page';

const paymentPage = () =>
  import('./pages/payment-page/payment-page').then((file) => file.PaymentPageComponent);

/** "/cabinet/payment/…". The group "other" stands for none. */
export const paymentRoutes: Routes = [
  {
    path: '',
    providers: providePaymentNavigation(),
    children: [
      { path: '', pathMatch: 'full', component: PaymentLandingPageComponent },
      { path: 'repeat/:transactionId', loadComponent: paymentPage },
      {
        path: 'create/:groupId',
        loadComponent: () =>
          import('./pages/group-page/payment-group-page').then(
            (file) => file.PaymentGroupPageComponent,
          ),
      },
      { path: 'create/:groupId/:targetId', loadComponent: paymentPage },
      ...recipientChoice('create/:groupId/:targetId', 'repeat/:transactionId'),
      {
        path: 'create/:groupId/:targetId/receipt',
        loadComponent: () =>
          import('./pages/payment-receipt/payment-receipt-page').then(
            (file) => file.PaymentReceiptPageComponent,
          ),
      },
      {
        path: 'pay-qr',
        loadComponent: () =>
          import('./pages/pay-by-qr-page/pay-by-qr-page').then((file) => file.PayByQrPageComponent),
      },
      {
        path: 'qr-targets',
        loadComponent: () =>
          import('./pages/qr-targets-page/qr-targets-page').then(
            (file) => file.QrTargetsPageComponent,
          ),
      },
      ...scannerRoutes,
    ],
  },
];

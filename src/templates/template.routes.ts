import { Routes } from '@angular/router';
import { providePaymentNavigation } from '@bank/payments/engine/payment-navigation.service';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';

const vendorGroup = () =>
  import('@bank/payments/screens/pages/group-page/payment-group-page').then(
    (file) => file.PaymentGroupPageComponent,
  );

/** "/cabinet/template/…". The order counts: "transaction" may also be read as a group or a direction. */
export const templateRoutes: Routes = [
  {
    path: '',
    providers: providePaymentNavigation(),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'list' },
      {
        path: 'list',
        loadComponent: () =>
          import('./pages/template-list-page/template-list-page').then(
            (file) => file.TemplateListPageComponent,
          ),
      },
      { path: 'create/payment-order', children: unfinishedSection },
      { path: 'payment-order', children: unfinishedSection },
      {
        path: 'create',
        pathMatch: 'full',
        loadComponent: () =>
          import('./pages/template-create/template-create').then(
            (file) => file.TemplateCreateComponent,
          ),
      },
      { path: 'create/transfer', children: unfinishedSection },
      // The group's page reads the key as it is written here.
      { path: 'create/payment/:groupId', loadComponent: vendorGroup, data: { isTemlate: true } },
      {
        path: 'create/payment/transaction/:multiPayment/:transactionId',
        children: unfinishedSection,
      },
      { path: 'create/payment/:groupId/:targetId', pathMatch: 'full', children: unfinishedSection },
      {
        path: 'create/payment/:groupId/:targetId/select-recipient',
        pathMatch: 'full',
        children: unfinishedSection,
      },
      { path: 'payment/:templateId', children: unfinishedSection },
      { path: 'transfer', children: unfinishedSection },
      { path: 'non-accept', children: unfinishedSection },
      // The client's houses, which payments to their vendors start from.
      { path: 'add-new-house', children: unfinishedSection },
      { path: 'check-service-ls', children: unfinishedSection },
      { path: 'my-house', children: unfinishedSection },
      { path: 'meter-readings/:id', children: unfinishedSection },
      { path: 'save-house', children: unfinishedSection },
      { path: 'select-recipient', children: unfinishedSection },
    ],
  },
];

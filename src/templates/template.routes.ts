import { Routes } from '@angular/router';
import { providePaymentNavigation } from '@bank/payments/engine/payment-navigation.service';
import { houseRoutes, recipientChoice } from '@bank/payments/screens/house.routes';

const vendorGroup = () =>
  import('@bank/payments/screens/pages/group-page/payment-group-page').then(
    (file) => file.PaymentGroupPageComponent,
  );

const paymentTemplate = () =>
  import('./pages/payment-template-page/payment-template-page').then(
    (file) => file.PaymentTemplatePageComponent,
  );

const transferTemplate = () =>
  import('./pages/transfer-template-page/transfer-template-page').then(
    (file) => file.TransferTemplatePageComponent,
  );

/** The kinds of payment orders: to anybody, to the budget, to an account by its full requisites. */
const orderTemplates = [
  [
    'new',
    () =>
      import('./pages/payment-order-template/payment-order-new-template').then(
        (file) => file.PaymentOrderNewTemplateComponent,
      ),
  ],
  [
    'tax',
    () =>
      import('./pages/payment-order-template/payment-order-tax-template').then(
        (file) => file.PaymentOrderTaxTemplateComponent,
      ),
  ],
  [
    'self',
    () =>
      import('./pages/payment-order-template/payment-order-self-template').then(
        (file) => file.PaymentOrderSelfTemplateComponent,
      ),
  ],
] as const;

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
      ...orderTemplates.flatMap(([kind, loadComponent]) => [
        { path: `create/payment-order/${kind}`, loadComponent },
        { path: `create/payment-order/${kind}/:transactionId`, loadComponent },
        { path: `payment-order/${kind}/:templateId`, loadComponent },
      ]),
      {
        path: 'create',
        pathMatch: 'full',
        loadComponent: () =>
          import('./pages/template-create/template-create').then(
            (file) => file.TemplateCreateComponent,
          ),
      },
      { path: 'create/transfer/:transferDirection/:transferType', loadComponent: transferTemplate },
      {
        path: 'create/transfer/:transferDirection/:transferType/:transactionId',
        loadComponent: transferTemplate,
      },
      // The group's page reads the key as it is written here.
      { path: 'create/payment/:groupId', loadComponent: vendorGroup, data: { isTemlate: true } },
      {
        path: 'create/payment/transaction/:multiPayment/:transactionId',
        loadComponent: paymentTemplate,
      },
      {
        path: 'create/payment/:groupId/:targetId',
        pathMatch: 'full',
        loadComponent: paymentTemplate,
      },
      ...recipientChoice(
        'create/payment/:groupId/:targetId',
        'create/payment/transaction/:multiPayment/:transactionId',
      ),
      { path: 'payment/:templateId', loadComponent: paymentTemplate },
      { path: 'transfer/:templateId', loadComponent: transferTemplate },
      {
        path: 'non-accept',
        loadComponent: () =>
          import('./pages/non-accept-page/non-accept-page').then(
            (file) => file.NonAcceptPageComponent,
          ),
      },
      // The client's houses, which payments to their vendors start from.
      ...houseRoutes,
    ],
  },
];

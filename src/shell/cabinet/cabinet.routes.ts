import { Routes } from '@angular/router';
import { scannerRoutes } from '@bank/fps/scanner.routes';
import { provideProducts } from '@bank/products/provide-products';
import { shareWithModals } from '@bank/ui-kit/modals/modal-scope';
import { CabinetLayoutPageComponent } from './cabinet-layout-page';

const main = () => import('@bank/dashboard/main.routes').then((file) => file.mainRoutes);

/**
 * The signed-in area. An address is tried under "main" first, then among the areas: short forms such
 * as "/cabinet/loyalty" rely on it.
 */
export const cabinetRoutes: Routes = [
  {
    path: '',
    providers: [provideProducts(), shareWithModals()],
    component: CabinetLayoutPageComponent,
    children: [
      { path: '', pathMatch: 'prefix', redirectTo: 'main' },
      { path: 'main', loadChildren: main },
      {
        path: 'transfer',
        loadChildren: () =>
          import('@bank/transfers/transfer.routes').then((file) => file.transferRoutes),
      },
      {
        path: 'payment',
        loadChildren: () =>
          import('@bank/payments/screens/payment.routes').then((file) => file.paymentRoutes),
      },
      {
        path: 'chats',
        loadChildren: () =>
          import('@bank/communication/chats.routes').then((file) => file.chatsRoutes),
      },
      {
        path: 'template',
        loadChildren: () =>
          import('@bank/templates/template.routes').then((file) => file.templateRoutes),
      },
      {
        path: 'other',
        loadChildren: () => import('@bank/other/other.routes').then((file) => file.otherRoutes),
      },
      {
        path: 'self-employed',
        loadChildren: () =>
          import('@bank/self-employed/self-employed.routes').then(
            (file) => file.selfEmployedRoutes,
          ),
      },
      ...scannerRoutes,
    ],
  },
  { path: 'mainpage', providers: [provideProducts(), shareWithModals()], loadChildren: main },
  {
    path: 'smart-search/find',
    loadComponent: () =>
      import('@bank/payments/search/pages/smart-search-page').then(
        (file) => file.SmartSearchPageComponent,
      ),
  },
];

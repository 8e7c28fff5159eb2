import { Routes } from '@angular/router';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';
import { suggestedUpdateRoutes } from '@bank/updates/update.routes';

/**
 * The main page and the pages under it: "/cabinet/main/…". Every address of the cabinet is tried
 * here first, so that "/cabinet/loyalty" finds "/cabinet/main/loyalty": no path here may match everything.
 */
export const mainRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () =>
      import('@bank/ui-kit/layout/unfinished-section-page').then((file) => file.default),
  },
  { path: 'card', children: unfinishedSection },
  { path: 'account', children: unfinishedSection },
  { path: 'deposit', children: unfinishedSection },
  { path: 'deposit-create-list', children: unfinishedSection },
  { path: 'credit', children: unfinishedSection },
  { path: 'credit-create-list', children: unfinishedSection },
  {
    path: 'settings',
    loadChildren: () =>
      import('@bank/settings-profile/settings.routes').then((file) => file.settingsRoutes),
  },
  { path: 'notifications', children: unfinishedSection },
  { path: 'loyalty', children: unfinishedSection },
  { path: 'accounts-and-cards', children: unfinishedSection },
  { path: 'credits-and-deposits', children: unfinishedSection },
  ...suggestedUpdateRoutes,
  { path: 'chat', children: unfinishedSection },
  { path: 'notification', children: unfinishedSection },
  { path: 'news', children: unfinishedSection },
  { path: 'tri-star', children: unfinishedSection },
];

/*
 * Maps the first segment of an address to a page or to a feature's own routes. Only the main
 * page's component and the update routes are imported directly; the rest is fetched when its path
 * is first opened. The router takes the first entry that matches, so order matters where paths
 * could coincide.
 */
import { Routes } from '@angular/router';
import { suggestedUpdateRoutes } from '@bank/updates/update.routes';
import { askAhead } from './ask-ahead';
import { MainPageComponent } from './pages/main-page/main-page';

/**
 * Shared by the chat and the three feeds below; repeated imports give the same module.
 */
const chats = () => import('@bank/communication/chats.routes');

/**
 * The main page and the pages under it: "/cabinet/main/…". Every address of the cabinet is tried
 * here first, so that "/cabinet/loyalty" finds "/cabinet/main/loyalty": no path here may match everything.
 */
export const mainRoutes: Routes = [
  { path: '', pathMatch: 'full', canActivate: [askAhead], component: MainPageComponent },
  {
    path: 'card',
    // The path takes just its own segment: of "card/17", "17" is left for `cardRoutes` to match.
    loadChildren: () => import('@bank/cards/cards.routes').then((file) => file.cardRoutes),
  },
  {
    path: 'account',
    loadChildren: () =>
      import('@bank/accounts-deposits/account.routes').then((file) => file.accountRoutes),
  },
  {
    path: 'deposit',
    loadChildren: () =>
      import('@bank/accounts-deposits/deposit.routes').then((file) => file.depositRoutes),
  },
  {
    path: 'deposit-create-list',
    loadChildren: () =>
      import('@bank/accounts-deposits/deposit-create.routes').then(
        (file) => file.depositCreateRoutes,
      ),
  },
  {
    path: 'credit',
    loadChildren: () => import('@bank/loans/credit.routes').then((file) => file.CreditPageRoutes),
  },
  {
    path: 'credit-create-list',
    // Whole segments are compared, so "credit" above does not catch this address.
    loadChildren: () =>
      import('@bank/loan-applications/loan-application.routes').then(
        (file) => file.loanApplicationRoutes,
      ),
  },
  {
    path: 'settings',
    loadChildren: () =>
      import('@bank/settings-profile/settings.routes').then((file) => file.settingsRoutes),
  },
  {
    path: 'notifications',
    loadComponent: () =>
      import('@bank/communication/pages/moved-page/moved-page').then(
        (file) => file.NotificationsMovedPageComponent,
      ),
  },
  {
    path: 'loyalty',
    loadChildren: () => import('@bank/loyalty/loyalty.routes').then((file) => file.loyaltyRoutes),
  },
  ...suggestedUpdateRoutes,
  {
    path: 'accounts-and-cards',
    // Entries from here on are tried after `suggestedUpdateRoutes`, so an equal path there would
    // win.
    loadComponent: () =>
      import('./pages/accounts-and-cards-page/accounts-and-cards-page').then(
        (file) => file.AccountsAndCardsPageComponent,
      ),
  },
  {
    path: 'credits-and-deposits',
    loadComponent: () =>
      import('./pages/credits-and-deposits-page/credits-and-deposits-page').then(
        (file) => file.CreditsAndDepositsPageComponent,
      ),
  },
  { path: 'chat', loadChildren: () => chats().then((file) => file.chatRoutes) },
  ...(['notification', 'news', 'tri-star'] as const).map((path) => ({
    path,
    // Each route hands its own path to `feedRoutes`; `as const` keeps the three literal types
    // instead of a plain string.
    loadChildren: () => chats().then((file) => file.feedRoutes(path)),
  })),
];

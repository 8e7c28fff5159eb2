/*
 * Maps the addresses of ordering a card to pages, whose code is loaded by a dynamic import when a
 * route first needs it. The router takes the first entry that fits, so the named steps must stand
 * before `create/new/:id/:step`. `:id` is the product code that `CardCreateService.addressOf`
 * writes into an address. An address that stops short is redirected to the first step of its card
 * or to the list of cards.
 */
import { Routes } from '@angular/router';

/**
 * Shared by two routes, so the list opens with or without a `:cardType`.
 */
const productList = () =>
  import('./pages/card-product-list-page/card-product-list-page').then(
    (file) => file.CardProductListPageComponent,
  );

/** "/cabinet/main/card/create…": from the choice of a card to its order, and the pages of a school card. */
export const cardIssueRoutes: Routes = [
  {
    path: 'create',
    // `create` matches as a prefix, but a route without children has to use up the whole address,
    // so `create/new/MIR_DAILY/info` falls through to the entries below.
    loadComponent: () =>
      import('./pages/card-type-chooser-page/card-type-chooser-page').then(
        (file) => file.CardTypeChooserPageComponent,
      ),
  },
  { path: 'create/new/choose-card', loadComponent: productList },
  { path: 'create/new/choose-card/:cardType', loadComponent: productList },
  {
    path: 'create/new/:id/info',
    loadComponent: () =>
      import('./pages/steps/card-create-info-step').then(
        (file) => file.CardCreateInfoStepComponent,
      ),
  },
  {
    path: 'create/new/:id/more-about',
    loadComponent: () =>
      import('./pages/card-product-detail-page/card-product-detail-page').then(
        (file) => file.CardProductDetailPageComponent,
      ),
  },
  {
    path: 'create/new/:id/design',
    // The route knows nothing of the product's steps: `MIR_ONLINE/design` matches too, though that
    // card has no such step, so this has to be settled after routing.
    loadComponent: () =>
      import('./pages/steps/card-create-design-step').then(
        (file) => file.CardCreateDesignStepComponent,
      ),
  },
  {
    path: 'create/new/:id/account',
    loadComponent: () =>
      import('./pages/steps/card-create-account-step').then(
        (file) => file.CardCreateAccountStepComponent,
      ),
  },
  {
    path: 'create/new/:id/branch',
    loadComponent: () =>
      import('./pages/steps/card-create-branch-step').then(
        (file) => file.CardCreateBranchStepComponent,
      ),
  },
  {
    path: 'create/new/:id/confirmation',
    loadComponent: () =>
      import('./pages/steps/card-create-confirmation-step').then(
        (file) => file.CardCreateConfirmModalComponent,
      ),
  },
  {
    path: 'create/new/:id/:step',
    // Gets what no named step took: `create/new/MIR_DAILY/abc` arrives with `abc` as `step`.
    // Placed higher, it would also catch `info` and the rest.
    loadComponent: () =>
      import('./pages/steps/card-create-unknown-step').then(
        (file) => file.CardCreateUnknownStepComponent,
      ),
  },
  { path: 'create/new/:id', pathMatch: 'full', redirectTo: 'create/new/:id/info' },
  { path: 'create/new', pathMatch: 'full', redirectTo: 'create/new/choose-card' },
  {
    path: 'create/school-card/select-child',
    // The school pages have neither card nor child in their addresses, so they depend on what was
    // chosen earlier.
    loadComponent: () =>
      import('./pages/school-card/school-card-select-child-page').then(
        (file) => file.SchoolCardSelectChildPageComponent,
      ),
  },
  {
    path: 'create/school-card/add-child',
    loadComponent: () =>
      import('./pages/school-card/school-card-add-child-page').then(
        (file) => file.SchoolCardAddChildPageComponent,
      ),
  },
  {
    path: 'create/school-card/choose-design-card',
    loadComponent: () =>
      import('./pages/school-card/school-card-design-page').then(
        (file) => file.SchoolCardDesignPageComponent,
      ),
  },
  {
    path: 'create/school-card/choose-bank-branch',
    loadComponent: () =>
      import('./pages/school-card/school-card-branch-page').then(
        (file) => file.SchoolCardBranchPageComponent,
      ),
  },
  {
    path: 'create-success',
    loadComponent: () =>
      import('./pages/card-create-success-page').then(
        (file) => file.CardCreateSuccessPageComponent,
      ),
  },
];

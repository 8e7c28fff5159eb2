/*
 * Defines the routes of the forced and the suggested update, each loading its page on demand and
 * guarded by the matching finding of the version check. Both sets reuse one failure route and add
 * their own guard to a copy of it.
 */
import { Route, Routes } from '@angular/router';
import { updateIsAvailable, updateIsForced } from './update-guards';

/**
 * Carries no guard itself, so whoever spreads it has to add one.
 */
const failedPage: Route = {
  path: 'update-failed',
  loadComponent: () =>
    import('./pages/update-failed-page/update-failed-page').then(
      (file) => file.UpdateFailedPageComponent,
    ),
};

/** "/critical-update/…". */
export const criticalUpdateRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    canActivate: [updateIsForced],
    loadComponent: () =>
      import('./pages/critical-update-page/critical-update-page').then(
        (file) => file.CriticalUpdatePageComponent,
      ),
  },
  { ...failedPage, canActivate: [updateIsForced] },
];

/** The pages of a suggested update, under "/cabinet/main". */
export const suggestedUpdateRoutes: Routes = [
  {
    path: 'update-suggestion',
    canActivate: [updateIsAvailable],
    loadComponent: () =>
      import('./pages/update-suggestion-page/update-suggestion-page').then(
        (file) => file.UpdateSuggestionPageComponent,
      ),
  },
  { ...failedPage, canActivate: [updateIsAvailable] },
];

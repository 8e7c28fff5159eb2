import { Routes } from '@angular/router';

/** Stands in for every address of an area that is still being built. */
export const unfinishedSection: Routes = [
  {
    path: '**',
    loadComponent: () => import('./unfinished-section-page').then((file) => file.default),
  },
];

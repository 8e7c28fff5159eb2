/*
 * Registers the `dev-tools` address, whose child routes load on demand and are activated only when
 * the guard service agrees.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { DevToolsGuardService } from './dev-tools-guard.service';

export const showcaseRoutes: Routes = [
  {
    path: 'dev-tools',
    canActivate: [() => inject(DevToolsGuardService).canActivate()],
    loadChildren: () => import('./dev-tools.routes').then((file) => file.devToolsRoutes),
  },
];

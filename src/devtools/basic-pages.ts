import { Type } from '@angular/core';
import { Routes } from '@angular/router';

/** A page of the showcase: one entry of its menu, loaded when it is opened. */
export interface ShowcasePage {
  title: string;
  /** The address below "/dev-tools/". */
  path: string;
  load: () => Promise<Type<unknown>>;
  /** Pages below this one, without an entry of their own. */
  children?: Routes;
}

/** Those that every build has. */
export const basicPages: readonly ShowcasePage[] = [
  {
    title: 'Контролы',
    path: 'controls',
    load: () => import('./pages/controls-page/controls-page').then((file) => file.ControlsPage),
    children: [
      {
        path: 'controls/:name',
        loadComponent: () =>
          import('./pages/controls-page/control-entity').then((file) => file.ControlEntity),
      },
    ],
  },
  {
    title: 'Алерты',
    path: 'alerts',
    load: () =>
      import('./pages/alerts-showcase-page/alerts-showcase-page').then(
        (file) => file.AlertsShowcasePageComponent,
      ),
  },
];

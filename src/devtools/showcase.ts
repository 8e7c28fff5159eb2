import { Routes } from '@angular/router';

/**
 * A release has no showcase: what it takes from the framework would lie in every client's first
 * load. The demonstration and development builds put their own file in this place.
 */
export const showcaseRoutes: Routes = [];

import { inject } from '@angular/core';
import { CanActivateChildFn, RedirectCommand, Router } from '@angular/router';
import { pathOf } from './on-display';
import { RoutingState } from './routing-state';

/** Given as a navigation's `info`: its page opens above all others, and ends none of them. */
export const ABOVE = Symbol('above');

/**
 * A page that lies beneath is found again by its address, and those above it end. To open above them,
 * it gets an address of its own, such as "/cabinet/payment;visit=2".
 */
export const openAboveOthers: CanActivateChildFn = (_page, { url }) => {
  const router = inject(Router);
  if (router.currentNavigation()?.extras.info !== ABOVE) return true;
  const beneath = inject(RoutingState).getHistory().slice(0, -1).map(pathOf);
  const path = pathOf(url);
  let own = path;
  for (let visit = 2; beneath.includes(own); visit++) own = `${path};visit=${visit}`;
  return own === path || new RedirectCommand(router.parseUrl(own + url.slice(path.length)));
};

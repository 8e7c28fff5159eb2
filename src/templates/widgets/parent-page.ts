import { effect, inject, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';

export const TEMPLATE_LIST = '/cabinet/template/list';
const starts = [TEMPLATE_LIST, '/cabinet/payment'];

export interface ParentPage {
  readonly url: string;
  /** The page before, from which a payment was started. */
  readonly opener: string;
  /**
   * Leaves for good, to the parent page or another one. A client who has gone elsewhere stays there
   * and is led on once they are back: what is done must not wait here to be done twice.
   */
  open(address?: string): void;
  /** The same once something is saved: the list reads it anew. */
  openWithNews(address?: string): void;
}

/**
 * The page that a template's screen returns to when it is done: the list or the payments, whichever
 * the client has seen last, else the page before. Called in the screen's constructor.
 */
export function parentPage(): ParentPage {
  const [router, navigation] = [inject(Router), inject(NavController)];
  const [history, resolver] = [inject(RoutingState), inject(TemplateRouteResolver)];
  const isOnDisplay = onDisplay();
  const opener = history.getHistory().findLast(isInCabinet) ?? TEMPLATE_LIST;
  const url = history.getPureParentUrl(starts) ?? opener;
  const isHere = (): boolean => !router.currentNavigation() && isOnDisplay();
  const awaited = signal<string | undefined>(undefined);
  const open = (address = url): void => {
    if (isHere()) void navigation.navigateBack(address, { replaceUrl: true });
    else awaited.set(address);
  };
  effect(() => {
    const address = awaited();
    if (!address || !isHere()) return;
    awaited.set(undefined);
    untracked(() => open(address));
  });
  const openWithNews = (address?: string): void => {
    resolver.refreshAllTemplates().subscribe();
    open(address);
  };
  return { url, opener, open, openWithNews };
}

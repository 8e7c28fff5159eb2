import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { goingOn } from '@bank/core/navigation/going-on';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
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
  const [navigation, history] = [inject(NavController), inject(RoutingState)];
  const resolver = inject(TemplateRouteResolver);
  const goOn = goingOn();
  const opener = history.getHistory().findLast(isInCabinet) ?? TEMPLATE_LIST;
  const url =
    history.getHistory().findLast((visited) => starts.includes(visited.split(/[;?]/)[0])) ?? opener;
  const open = (address = url): void =>
    goOn(() => void navigation.navigateBack(address, { replaceUrl: true }));
  const openWithNews = (address?: string): void => {
    resolver.refreshAllTemplates().subscribe();
    open(address);
  };
  return { url, opener, open, openWithNews };
}

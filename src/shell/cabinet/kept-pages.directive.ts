import { Directive, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { ABOVE } from '@bank/core/navigation/open-above';
import { TAB_CHANGE, tabAddresses } from './cabinet-layout-tab.service';
import { LivingPage, mendTransitions, stackOf } from './page-transitions';

const tabPages = Object.values(tabAddresses);

/** What a page with a long form may say of itself. */
interface FormPage {
  /** The client has written in the form and not sent it: however the page is left, it is found again. */
  readonly isBegun?: boolean;
}

/**
 * The outlet's stack destroys whatever falls out of it. This keeps three kinds of page alive beside it:
 * the first page of each tab and, until it is shown again, a page left through the tab bar, for a
 * message or with a form that the client has begun.
 */
@Directive({ selector: 'ion-router-outlet[keptPages]' })
export class KeptPagesDirective {
  private readonly _router = inject(Router);
  private readonly _outlet = inject(IonRouterOutlet);
  private readonly _stack = stackOf(this._outlet);
  private readonly _kept = new Map<string, LivingPage>();

  constructor() {
    const stack = this._stack;
    mendTransitions(stack);
    // Some pages of the cabinet stand outside its frame.
    if (this._outlet.parentOutlet) mendTransitions(stackOf(this._outlet.parentOutlet));
    const find = stack.getExistingView.bind(stack);
    const insert = stack.insertView.bind(stack);
    stack.getExistingView = (route) => find(route) ?? this._bringBack(route);
    stack.insertView = (page, direction) => {
      this._keep(page, stack.activeView);
      return [...new Set([...insert(page, direction), ...this._kept.values()])];
    };
  }

  private _keep(entering: LivingPage, leaving?: LivingPage): void {
    const way = this._router.currentNavigation()?.extras.info;
    const isBegun = (leaving?.ref.instance as FormPage | undefined)?.isBegun;
    const isKept = way === TAB_CHANGE || way === ABOVE || isBegun;
    if (leaving && isKept) this._kept.set(leaving.url, leaving);
    if (tabPages.includes(entering.url)) this._kept.set(entering.url, entering);
    else this._kept.delete(entering.url);
  }

  private _bringBack(route: ActivatedRoute): LivingPage | undefined {
    const url = this._router.createUrlTree(['.'], { relativeTo: route }).toString();
    const page = this._kept.get(url);
    if (!page) return undefined;
    page.id = this._stack.nextId++;
    page.ref.changeDetectorRef.reattach();
    return page;
  }
}

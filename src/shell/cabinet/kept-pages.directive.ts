import { ComponentRef, Directive, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { TAB_CHANGE, tabAddresses } from './cabinet-layout-tab.service';

interface Page {
  /** Rises from the bottom of the stack to its top. */
  id: number;
  /** Without query and fragment. */
  url: string;
  element: HTMLElement;
  ref: ComponentRef<unknown>;
}

/**
 * The inside of the toolkit's outlet, which it does not publish, so `package.json` names one exact
 * version. When you raise it, compare the toolkit's `stack-controller.js` with what is replaced here,
 * and run `kept-pages.test.ts` and `e2e/cabinet.test.ts`, both of which fail when it no longer fits.
 */
interface PageStack {
  nextId: number;
  activeView?: Page;
  /** The transition under way: no swipe begins meanwhile. */
  runningTask?: Promise<unknown>;
  getExistingView(route: ActivatedRoute): Page | undefined;
  /** Answers the pages that live on; the others are destroyed once the transition has ended. */
  insertView(page: Page, direction: string): Page[];
  /** Runs a transition once those before it have ended. */
  wait<T>(transition: () => Promise<T>): Promise<T>;
  transition(entering: Page, ...how: unknown[]): Promise<boolean>;
}

const tabPages = Object.values(tabAddresses);

/**
 * The outlet's stack destroys whatever falls out of it. This keeps two kinds of page alive beside it:
 * the first page of each tab, and a page left through the tab bar until it is shown again.
 */
@Directive({ selector: 'ion-router-outlet[keptPages]' })
export class KeptPagesDirective {
  private readonly _router = inject(Router);
  private readonly _stack = (inject(IonRouterOutlet) as unknown as { stackCtrl: PageStack })
    .stackCtrl;
  private readonly _kept = new Map<string, Page>();

  constructor() {
    const stack = this._stack;
    const find = stack.getExistingView.bind(stack);
    const insert = stack.insertView.bind(stack);
    const run = stack.transition.bind(stack);
    stack.getExistingView = (route) => find(route) ?? this._bringBack(route);
    stack.insertView = (page, direction) => {
      this._keep(page, stack.activeView);
      return [...new Set([...insert(page, direction), ...this._kept.values()])];
    };
    stack.transition = (entering, ...how) => {
      // The animation of a step back leaves the page that it takes away without a display.
      entering.element.style.removeProperty('display');
      return run(entering, ...how);
    };
    stack.wait = (transition) => this._takeTurn(transition);
  }

  /** The toolkit lets two that wait for the same transition begin together, and each spoils the other. */
  private _takeTurn<T>(transition: () => Promise<T>): Promise<T> {
    const turn = this._stack.runningTask?.then(transition) ?? transition();
    this._stack.runningTask = turn;
    void turn.finally(() => {
      if (this._stack.runningTask === turn) this._stack.runningTask = undefined;
    });
    return turn;
  }

  private _keep(entering: Page, leaving?: Page): void {
    const isTabChange = this._router.currentNavigation()?.extras.info === TAB_CHANGE;
    if (leaving && isTabChange) this._kept.set(leaving.url, leaving);
    if (tabPages.includes(entering.url)) this._kept.set(entering.url, entering);
    else this._kept.delete(entering.url);
  }

  private _bringBack(route: ActivatedRoute): Page | undefined {
    const url = this._router.createUrlTree(['.'], { relativeTo: route }).toString();
    const page = this._kept.get(url);
    if (!page) return undefined;
    page.id = this._stack.nextId++;
    page.ref.changeDetectorRef.reattach();
    return page;
  }
}

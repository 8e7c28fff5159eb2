import { ComponentRef, ErrorHandler, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { RoutingState } from '@bank/core/navigation/routing-state';

export interface LivingPage {
  /** Rises from the bottom of the stack to its top. */
  id: number;
  /** Without query and fragment. */
  url: string;
  element: HTMLElement;
  ref: ComponentRef<unknown>;
}

type Transition = [
  entering: LivingPage,
  leaving: LivingPage | undefined,
  direction: string | undefined,
  canGoBack: boolean,
  isSwipe: boolean,
  animation: unknown,
];

/**
 * The inside of the toolkit's outlet, which it does not publish, so `package.json` names one exact
 * version. When you raise it, compare the toolkit's `stack-controller.js` with what is replaced here
 * and in `kept-pages.directive.ts`, and run `kept-pages.test.ts` and `e2e/cabinet.test.ts`, both of
 * which fail when it no longer fits.
 */
export interface PageStack {
  nextId: number;
  /** The top page, though its transition may have yet to begin. */
  activeView?: LivingPage;
  runningTask?: Promise<unknown>;
  /** Set by a swipe: the page that it has led to is on the screen already. */
  skipTransition: boolean;
  createView(ref: ComponentRef<unknown>, route: ActivatedRoute): LivingPage;
  getExistingView(route: ActivatedRoute): LivingPage | undefined;
  /** Answers the pages that live on; the others are destroyed once the transition has ended. */
  insertView(page: LivingPage, direction: string): LivingPage[];
  /** Runs a transition once those before it have ended. */
  wait<T>(transition: () => Promise<T>): Promise<T>;
  transition(...how: Transition): Promise<boolean>;
  /** Steps back by an address if the swipe went far enough. */
  endBackTransition(isDone: boolean): void;
}

export const stackOf = (outlet: IonRouterOutlet) =>
  (outlet as unknown as { stackCtrl: PageStack }).stackCtrl;

/** Lets the outlet show the right page also to a client who is quicker than its animations. */
export function mendTransitions(stack: PageStack): void {
  // The root's outlet outlives the cabinet, and meets the next one.
  if (Object.hasOwn(stack, 'wait')) return;
  const history = inject(RoutingState);
  const run = stack.transition.bind(stack);
  const endSwipe = stack.endBackTransition.bind(stack);
  const create = stack.createView.bind(stack);
  let swiped: LivingPage | undefined;
  let uncovered: LivingPage | undefined;

  // No other page would open after one that throws at its end.
  stack.createView = (ref, route) => {
    const destroy = ref.destroy.bind(ref);
    ref.destroy = () => {
      try {
        destroy();
      } catch (error) {
        ref.injector.get(ErrorHandler).handleError(error);
      }
    };
    return create(ref, route);
  };
  // Two that wait for the same one would begin together, and each would spoil the other.
  stack.wait = (transition) => {
    const turn = stack.runningTask?.then(transition, transition) ?? transition();
    const end = () => {
      if (stack.runningTask === turn) stack.runningTask = undefined;
    };
    stack.runningTask = turn;
    void turn.then(end, end);
    return turn;
  };
  stack.transition = (...how) => {
    const [entering, leaving, , , isSwipe] = how;
    // The animation of a step back leaves the page that it takes away without a display.
    entering.element.style.removeProperty('display');
    if (isSwipe) [uncovered, swiped] = [entering, leaving];
    // The client has gone elsewhere before the swipe's own step back.
    else if (entering !== uncovered) stack.skipTransition = false;
    return run(...how);
  };
  // Or even before its end: then there is nothing to step back from.
  stack.endBackTransition = (isDone) => {
    if (stack.activeView !== swiped) return;
    if (isDone && uncovered) {
      // The toolkit opens the uncovered page anew: a payment's form would count as another step.
      history.popHistory();
      history.trimHistory(uncovered.url);
    }
    endSwipe(isDone);
  };
}

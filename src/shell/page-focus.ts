import { DOCUMENT, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { Layers } from '@bank/core/navigation/layers';
import { bringsKeyboard } from '@bank/ui-kit/modals/focus-return';

/** A header is drawn a moment after its page has entered, and some titles come from the bank. */
const LOOK_EVERY = 100;
const LOOKS = 20;

/**
 * What showed a frame when it had the focus. A tap leaves none; the way back would draw one, as
 * browsers do for whoever has typed meanwhile.
 */
const framed = new WeakSet<Element>();

/**
 * Tells whoever doesn't see it that the page has changed: the focus goes to the new page's heading,
 * and on the way back to where it was. What has taken the focus on the new page keeps it.
 *
 * The toolkit's own `focusManagerPriority` takes the button to which it returns out of the
 * keyboard's order, and brings up the phone's keyboard for a text field. It looks only once: before
 * a late heading is there, and in vain while a message lies over the page.
 */
export function start(): void {
  const document = inject(DOCUMENT);
  const layers = inject(Layers);
  const places = new WeakMap<Element, Element>();
  let entered: Element | undefined;
  /** What had the focus last while nothing lay over the page. */
  let last: Element | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const isSettled = (): boolean => {
    const { activeElement, body } = document;
    if (entered) {
      return (
        entered.contains(activeElement) ||
        takesFocus(places.get(entered)) ||
        takesFocus(headingOf(entered))
      );
    }
    // A form that waits for the bank lets go of the focus before it asks its question.
    const isLost = !activeElement || activeElement === body;
    return !isLost || !last?.isConnected || bringsKeyboard(last) || takesFocus(last);
  };
  const look = (left: number): void => {
    // What lies over the page has the focus: the page's turn comes when that has closed.
    if (layers.top()) return;
    if (isSettled() || left === 1) entered = undefined;
    else lookSoon(left - 1);
  };
  const lookSoon = (left = LOOKS): void => {
    clearTimeout(timer);
    timer = setTimeout(() => look(left), LOOK_EVERY);
  };
  const on = (name: string, react: (page: Element) => void): void => {
    fromEvent(document, name, { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => react(target as Element));
  };

  on('focus', () => {
    const focused = focusedIn(document);
    if (!focused || layers.top()) return;
    last = focused;
    if (focused.matches(':focus-visible')) framed.add(focused);
    else framed.delete(focused);
  });
  on('ionViewWillLeave', (page) => {
    const focused = page.contains(document.activeElement) && focusedIn(document);
    if (focused && !bringsKeyboard(focused)) places.set(page, focused);
    else places.delete(page);
  });
  on('ionViewDidEnter', (page) => {
    // The cabinet's frame is a page, too, and enters together with the one inside it.
    if (!entered || !page.contains(entered)) entered = page;
    lookSoon();
  });
  effect(() => {
    if (!layers.top()) lookSoon();
  });
}

/** A row of the toolkit takes no focus itself: the button in its shadow tree does. */
function focusedIn({ activeElement }: Document): Element | null {
  return activeElement?.shadowRoot?.activeElement ?? activeElement;
}

function headingOf(page: Element): Element | undefined {
  // The cabinet's frame, which comes back from a page outside it, also holds hidden pages.
  const headings = [...page.querySelectorAll('h1, h2')];
  const heading = headings.find((one) => !one.closest('.ion-page-hidden'));
  // Without it a heading takes no focus.
  heading?.setAttribute('tabindex', '-1');
  return heading;
}

function takesFocus(element: Element | null | undefined): boolean {
  if (!(element instanceof HTMLElement)) return false;
  element.focus({ preventScroll: true, focusVisible: framed.has(element) });
  return focusedIn(element.ownerDocument) === element;
}

import { DOCUMENT, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { Layers } from '@bank/core/navigation/layers';

/** A header is drawn a moment after its page has entered, and some titles come from the bank. */
const LOOK_EVERY = 100;
const LOOKS = 20;

/** They would bring up the phone's keyboard. */
const textFields = 'input, textarea, [contenteditable]';

/**
 * Tells whoever doesn't see it that the page has changed: the focus goes to the new page's heading,
 * and on the way back to where it was. What has taken the focus on the new page keeps it.
 */
export function start(): void {
  const document = inject(DOCUMENT);
  const layers = inject(Layers);
  const places = new WeakMap<Element, Element>();
  let entered: Element | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const look = (left: number): void => {
    const page = entered;
    // What lies over the page has the focus: the page's turn comes when that has closed.
    if (!page || layers.top()) return;
    const isSettled =
      page.contains(document.activeElement) ||
      takesFocus(places.get(page)) ||
      takesFocus(page.querySelector('h1, h2'));
    if (isSettled) entered = undefined;
    else if (left > 1) lookSoon(left - 1);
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

  on('ionViewWillLeave', (page) => {
    const focused = document.activeElement;
    if (focused && page.contains(focused) && !focused.matches(textFields)) {
      places.set(page, focused);
    } else {
      places.delete(page);
    }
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

function takesFocus(element: Element | null | undefined): boolean {
  if (!(element instanceof HTMLElement)) return false;
  // Without it a heading takes no focus.
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
  return element.ownerDocument.activeElement === element;
}

const OPEN_DIALOG = '.modalContainer:not([inert]) [role="dialog"]:not([inert])';

/** By frame: what had the keyboard's focus before the frame opened. */
const cameFrom = new WeakMap<Element, Element | null>();

/** Moves focus into an opened frame, unless one of its fields has taken it already. Without `from` it keeps its opener. */
export function focusFrame(frame: HTMLElement, panel: HTMLElement, from?: Element | null): void {
  if (from !== undefined) cameFrom.set(frame, from);
  if (!panel.contains(document.activeElement)) panel.focus({ preventScroll: true });
}

/** Gives focus back after a frame has closed; what stood in a frame that has gone too leads on to that frame's opener. */
export function returnFocus(frame: HTMLElement): void {
  const now = document.activeElement;
  if (now && now !== document.body && !frame.contains(now)) return;
  // A caret that outlives its field makes the browser search the whole page for a place for it, in every frame.
  getSelection()?.removeAllRanges();
  let target = cameFrom.get(frame) ?? null;
  // A frame that is opened again beneath a message of its own makes the two each other's opener.
  const passed = new Set<Element>([frame]);
  while (target && !canTakeFocus(target)) {
    const around: Element | null = target.closest('.modalContainer');
    target = (around && !passed.has(around) && cameFrom.get(around)) || null;
    if (around) passed.add(around);
  }
  const next = target ?? document.querySelector(OPEN_DIALOG);
  // A text field would bring up the phone's keyboard, which nobody asked for.
  if (next instanceof HTMLElement && !bringsKeyboard(next)) next.focus({ preventScroll: true });
}

function canTakeFocus(element: Element): boolean {
  return element.isConnected && element !== document.body && !element.closest('[inert]');
}

/** Whether the focus there would open the phone's own keyboard. */
export function bringsKeyboard(element: Element): boolean {
  return (
    element.matches(':is(input, textarea):not([readonly]), [contenteditable]') &&
    !!window.matchMedia?.('(pointer: coarse)').matches
  );
}

import { start as keepFieldInView } from './field-above-keyboard';
import { start as keepFocus } from './page-focus';
import { start as pullRows } from './pulled-rows';

/**
 * What serves clients at a keyboard, be it the phone's own, and those who have a mouse or don't see
 * the screen. They are one start, since the first load names each.
 */
export function start(): void {
  keepFieldInView();
  keepFocus();
  pullRows();
}

import { start as keepFocus } from './page-focus';
import { start as pullRows } from './pulled-rows';

/**
 * What serves clients who have no touch screen, or don't see it. The two are one start, since the
 * first load names each.
 */
export function start(): void {
  keepFocus();
  pullRows();
}

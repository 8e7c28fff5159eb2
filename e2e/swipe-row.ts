import type { Locator } from '@playwright/test';
import { finger } from './finger.ts';

/**
 * Drags a row of plates by one with a finger, forwards or back, and waits until it has come to rest.
 * What is to happen while it still glides may be named.
 */
export async function swipeRow(
  row: Locator,
  way: 1 | -1,
  meanwhile?: () => Promise<void>,
): Promise<void> {
  const page = row.page();
  const box = await row.boundingBox();
  if (!box) throw new Error('The row is not on the screen');
  const [middle, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const rest = await row.evaluateHandle((element) => ({
    reached: new Promise((done) => element.addEventListener('scrollend', done, { once: true })),
  }));
  const { touch, lift } = await finger(page);
  for (let offset = 110; offset >= -110; offset -= 20) await touch(middle + way * offset, y);
  await lift();
  await meanwhile?.();
  await rest.evaluate(async ({ reached }) => void (await reached));
}

import type { Locator } from '@playwright/test';
import { finger } from './finger.ts';

/** Drags a row of plates by one with a finger, forwards or back, and lets it glide. */
export async function dragRow(row: Locator, way: 1 | -1): Promise<void> {
  const box = await row.boundingBox({ timeout: 2000 });
  if (!box) throw new Error('The row is not on the screen');
  const [middle, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const { touch, lift } = await finger(row.page());
  for (let offset = 110; offset >= -110; offset -= 20) await touch(middle + way * offset, y);
  await lift();
}

/** The same, and waits until the row has come to rest. What happens while it still glides may be named. */
export async function swipeRow(
  row: Locator,
  way: 1 | -1,
  meanwhile?: () => Promise<void>,
): Promise<void> {
  // A page that is still on its way takes no finger.
  await row.click({ trial: true });
  const rest = await row.evaluateHandle((element) => ({
    reached: new Promise((done) => element.addEventListener('scrollend', done, { once: true })),
  }));
  await dragRow(row, way);
  await meanwhile?.();
  await rest.evaluate(async ({ reached }) => void (await reached));
}

import type { Locator } from '@playwright/test';

/** Drags a row of plates by one with a finger, forwards or back, and waits until it has come to rest. */
export async function swipeRow(row: Locator, way: 1 | -1): Promise<void> {
  const page = row.page();
  const box = await row.boundingBox();
  if (!box) throw new Error('The row is not on the screen');
  const [middle, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const rest = await row.evaluateHandle((element) => ({
    reached: new Promise((done) => element.addEventListener('scrollend', done, { once: true })),
  }));
  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y }] : [] });
  await touch('touchStart', middle + way * 110);
  for (let offset = 90; offset >= -110; offset -= 20)
    await touch('touchMove', middle + way * offset);
  await touch('touchEnd');
  await screen.detach();
  await rest.evaluate(async ({ reached }) => void (await reached));
}

import { expect, type Page } from '@playwright/test';

/** Pulls the page down with a finger, and waits until the indicator has gone again. */
export async function pullToRefresh(page: Page): Promise<void> {
  const refresher = page
    .locator('.ion-page:not(.ion-page-hidden) > ion-content ion-refresher')
    .last();
  await expect(refresher).toHaveClass(/refresher-native/);
  const refreshed = await refresher.evaluateHandle((element) => ({
    done: new Promise((done) =>
      element.addEventListener('ionRefresh', () => done(true), { once: true }),
    ),
  }));
  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] });
  await touch('touchStart', 90);
  for (let y = 120; y <= 600; y += 40) await touch('touchMove', y);
  await touch('touchEnd');
  await screen.detach();
  await refreshed.evaluate(({ done }) => done);
  await expect(refresher).not.toHaveClass(/refresher-active/);
}

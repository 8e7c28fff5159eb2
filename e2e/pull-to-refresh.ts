import { expect, type Page } from '@playwright/test';

/** Pulls the page down with a finger, and waits until the indicator has gone again. */
export async function pullToRefresh(page: Page): Promise<void> {
  const refresher = page
    .locator('.ion-page:not(.ion-page-hidden) > ion-content ion-refresher')
    .last();
  await expect(refresher).toHaveClass(/refresher-native|tv-refresher/);
  const pull = await refresher.evaluateHandle((element) => {
    const heard = { isTaken: false, refreshes: 0 };
    element.addEventListener('ionPull', () => (heard.isTaken = true));
    element.addEventListener('ionRefresh', () => heard.refreshes++);
    return heard;
  });
  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] });
  // The toolkit fetches its gesture after it has drawn the refresher, and does not say when it has come.
  await expect(async () => {
    await touch('touchStart', 150);
    for (let y = 180; y <= 660; y += 40) {
      await touch('touchMove', y);
      await page.evaluate('new Promise(requestAnimationFrame)');
    }
    await touch('touchEnd');
    expect(await pull.jsonValue(), 'the page takes the pull').toMatchObject({ isTaken: true });
  }).toPass({ timeout: 20_000 });
  await screen.detach();
  await expect.poll(() => pull.jsonValue()).toMatchObject({ refreshes: 1 });
  await expect(refresher).not.toHaveClass(/refresher-active/);
}

import type { Page } from '@playwright/test';

/** A finger on the glass: it comes down with the first touch, and moves with the next ones. */
export async function finger(page: Page) {
  const screen = await page.context().newCDPSession(page);
  let isDown = false;
  return {
    async touch(x: number, y: number): Promise<void> {
      const type = isDown ? 'touchMove' : 'touchStart';
      isDown = true;
      await screen.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y }] });
    },
    async lift(): Promise<void> {
      await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
      await screen.detach();
    },
  };
}

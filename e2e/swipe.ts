import type { Page } from '@playwright/test';

/** A finger from the left edge to the right, along the header, where it presses nothing. */
export async function swipe(page: Page): Promise<void> {
  await page.mouse.move(4, 30);
  await page.mouse.down();
  for (let x = 24; x < 380; x += 40) {
    await page.mouse.move(x, 30);
    await page.evaluate('new Promise(requestAnimationFrame)');
  }
  await page.mouse.up();
}

import type { Locator } from '@playwright/test';

/** Both taps arrive before the screen is drawn again. */
export const doubleTap = (button: Locator) =>
  button.evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });

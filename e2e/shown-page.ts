import type { Locator, Page } from '@playwright/test';
import { expect } from './journey.ts';

/** The page of the cabinet that the client sees, once no other is on its way in or out. */
export async function shownPage(page: Page): Promise<Locator> {
  const shown = page
    .locator('[keptPages]:not(:has(> .ion-page-invisible)) > .ion-page:not(.ion-page-hidden)')
    .filter({ visible: true });
  await expect(shown).toHaveCount(1);
  return shown;
}

import type { Page } from '@playwright/test';
import { expect } from './journey.ts';

/** Taps the header's arrow, once the page before has gone with its own. */
export async function stepBack(page: Page): Promise<void> {
  const arrow = page.getByRole('button', { name: 'Назад', exact: true });
  await expect(arrow).toHaveCount(1);
  await arrow.click();
}

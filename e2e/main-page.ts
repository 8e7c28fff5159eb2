import { expect, type Page } from '@playwright/test';
import type { clientBooks } from '../sandbox/controls/client-books.ts';

export type Books = NonNullable<ReturnType<typeof clientBooks>>;

/** Written apart from the application's own formatting, to check it. */
export function money(kopecks: number, currency = '810', mark = ','): string {
  const whole = Math.trunc(kopecks / 100)
    .toLocaleString('en')
    .replaceAll(',', ' ');
  const rest = kopecks % 100 ? mark + String(kopecks % 100).padStart(2, '0') : '';
  return whole + rest + (currency === '840' ? '$' : '₽');
}

export function tileSums({ accounts, cards }: Books): string[] {
  return [
    ...accounts.map(({ available, currency }) => money(available, currency)),
    ...cards.filter(({ type }) => type === 'credit').map(({ available }) => money(available)),
  ];
}

/** The tiles of the main page show what the books hold, to the kopeck. */
export async function expectTilesMatch(page: Page, books: Books): Promise<void> {
  const sums = page.locator('account-card-item').filter({ visible: true }).locator('.content-sum');
  await expect(sums, 'the sums of the main page').toHaveText(tileSums(books));
}

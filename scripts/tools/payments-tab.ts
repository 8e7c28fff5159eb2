import type { Page } from '@playwright/test';
import { enterCabinet } from '../../e2e/sign-in.ts';
import type { RunningBank } from '../../sandbox/server.ts';

/** About as long as a client looks at the balances. */
const GLANCE = 3000;

/** The first visit of the payments tab in a session, and a search among the vendors. */
export async function paymentsTab(page: Page, bank: RunningBank) {
  await enterCabinet(page, bank, 'demo');
  await page.getByRole('button', { name: /Мои кредиты/ }).waitFor();
  await page.waitForTimeout(GLANCE);

  const tab = page.getByRole('button', { name: 'Платежи', exact: true });
  const tapped = await tab.evaluateHandle((element) => {
    const tap = { at: 0 };
    element.addEventListener('pointerdown', () => (tap.at = performance.now()));
    return tap;
  });
  const listed = page.waitForFunction(
    (tap) => document.querySelector('payment-group-item') && performance.now() - tap.at,
    tapped,
    { timeout: 60_000 },
  );
  await tab.tap();
  const payments = Number(await (await listed).jsonValue()) / 1000;

  await page.getByRole('button', { name: 'Поиск' }).tap();
  await page.locator('search-control input').waitFor();
  await page.waitForTimeout(GLANCE);
  await page.evaluate(() => performance.clearResourceTimings());
  const found = page.waitForFunction(
    () => {
      if (!document.querySelector('smart-search-group[aria-label="Электроэнергия"]')) return false;
      const answers = (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
        .filter(({ name }) => name.includes('/vendor-group-data'))
        .map(({ responseEnd }) => responseEnd);
      return performance.now() - Math.max(...answers);
    },
    null,
    { timeout: 60_000 },
  );
  await page.locator('search-control input').fill('жкх');
  return { payments, search: Number(await (await found).jsonValue()) };
}

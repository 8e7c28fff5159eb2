import { expect, type Page } from '@playwright/test';
import { type JourneyOptions, test } from './journey.ts';
import { pageFaults } from './page-faults.ts';
import { isAt, roads } from './roads.ts';
import { goTo } from './sign-in.ts';
import { named, targetsOn } from './targets.ts';

/** `PHONE=ios npx playwright test e2e/roads.test.ts`: on an emulated phone instead of in a browser. */
const phone = process.env['PHONE'] as JourneyOptions['phone'];
test.use({ phone, reducedMotion: 'no-preference' });

/** A phone brings its own scanner, which is no page. */
const browserOnly = phone ? ['/cabinet/qr-scanner-ng'] : [];

/** Taps what bears this name, or else begins with it. */
async function tap(page: Page, name: string): Promise<void> {
  await expect(async () => {
    const targets = await targetsOn(page);
    const target = named(name, targets);
    expect(target, `"${name}" among ${targets.map((one) => one.name).join(', ')}`).toBeDefined();
    await page.locator(`[data-walk="${target?.id}"]`).first().click({ timeout: 2000 });
  }).toPass({ intervals: [100], timeout: 15_000 });
}

/** Back to a page that a road has left, or on which it has opened a dialog. */
async function returnTo(page: Page, address: string): Promise<void> {
  const dialogs = page.locator('[role=dialog], [role=alertdialog]');
  await expect(async () => {
    if (await dialogs.count()) await page.keyboard.press('Escape');
    await expect(dialogs).toHaveCount(0, { timeout: 1000 });
  }).toPass();
  if (page.url() !== address) await goTo(page, address.slice(new URL(address).origin.length));
}

/** Where sessions begin, each to follow the roads up to the next of these. */
const starts = [
  ...Object.keys(roads).filter((route) => roads[route].length === 1),
  '/cabinet/main/accounts-and-cards',
  '/cabinet/main/credits-and-deposits',
  '/cabinet/self-employed/main',
];

for (const start of starts) {
  test(`the roads from ${start} lead to sound pages`, async ({ page, enter }) => {
    // Some twenty pages in one session.
    test.slow();
    const faults: string[] = [];
    const follow = async (route: string) => {
      await expect.poll(() => isAt(page.url(), route), `has arrived at ${route}`).toBe(true);
      if (route !== start && starts.includes(route)) return;
      faults.push(...(await pageFaults(page)).map((fault) => `${route}: ${fault}`));
      const address = page.url();
      for (const [next, [from, ...names]] of Object.entries(roads)) {
        if (from !== route || !names.length || browserOnly.includes(next)) continue;
        await returnTo(page, address);
        for (const name of names) await tap(page, name);
        await follow(next);
      }
    };
    await enter('demo', start);
    await follow(start);
    expect(faults).toEqual([]);
  });
}

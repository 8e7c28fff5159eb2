import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';

/** The checker for a screen that stands still: what is still fading in has no contrast yet. */
export async function stillScreen(page: Page): Promise<AxeBuilder> {
  await expect(page.locator('#splash, .ion-page-invisible')).toHaveCount(0);
  const pages = page.getByRole('main').filter({ visible: true });
  await expect.poll(() => pages.count(), 'pages, with one that has yet to go').toBeLessThan(2);
  const moving = async () => {
    // A page that has just come into sight begins to fade in a moment later.
    await page.waitForTimeout(50);
    return page.evaluate(
      () =>
        document
          .getAnimations()
          .filter(({ playState }) => playState === 'running')
          // What runs on for seconds, as a loader or a story's progress, fades nothing in.
          .filter(({ effect }) => Number(effect?.getComputedTiming().endTime) < 3000).length,
    );
  };
  await expect.poll(moving, 'animations that have yet to end').toBe(0);
  // The checker stays in the page, and is sent and read only once.
  const isThere = page.frames().length === 1 && (await page.evaluate(() => 'axe' in globalThis));
  // All frames are our own: without this, each check opens a page of its own and loads the checker twice.
  return new AxeBuilder({ page, axeSource: isThere ? 'true' : undefined })
    .setLegacyMode()
    .options({ resultTypes: ['violations'] });
}

/** Until it is taken away, what turns on or leaves has its own colours, not those in between. */
function addStillColours(): void {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(
    '*, ::before, ::after { transition: none !important } .toast_leaving { opacity: 1 !important }',
  );
  document.adoptedStyleSheets = [...document.adoptedStyleSheets, sheet];
}

function removeStillColours(): void {
  document.adoptedStyleSheets = document.adoptedStyleSheets.slice(0, -1);
}

/** Everybody can read and use the screen, or this part of it. */
export async function expectAccessible(page: Page, part?: string): Promise<void> {
  const address = page.url();
  const checker = await stillScreen(page);
  await page.evaluate(addStillColours);
  const { violations } = await (part ? checker.include(part) : checker).analyze();
  await page.evaluate(removeStillColours);
  // The last tap has led on only now, and the check saw two pages at once.
  if (page.url() !== address) return expectAccessible(page, part);
  const faults = violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
  expect(faults).toEqual([]);
}

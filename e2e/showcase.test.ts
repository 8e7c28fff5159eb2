import { AxeBuilder } from '@axe-core/playwright';
import { expect, test } from './journey.ts';

/** Colours that the bank's design fixes; the contrast of all others is ours to keep. */
const fixedColours = ['#4c98d2', '#83929b', '#00adef', '#17b372'];

/** The showcase grows, and the time for a walk through it with it. */
const timePerPage = 15_000;

test('every piece of the kit can be read and used by everybody', async ({ page, open }) => {
  // Colours are measured where things stand still.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await open('/dev-tools');
  const menu = page.locator('.dev-tools-menu a');
  await expect(menu).not.toHaveCount(0);
  const addresses = await menu.evaluateAll((links) =>
    links.map((link) => link.getAttribute('href') ?? ''),
  );

  test.setTimeout(addresses.length * timePerPage);
  for (const address of addresses) {
    await open(address);
    await page.locator('#showcase :is(h1, ion-title)').first().waitFor();
    const { violations } = await new AxeBuilder({ page }).analyze();
    const serious = violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map((node) => ({ id, node })))
      .filter(({ node }) => {
        const colours = node.any[0]?.data as { fgColor?: string; bgColor?: string } | undefined;
        return ![colours?.fgColor, colours?.bgColor].some((c) => c && fixedColours.includes(c));
      })
      .filter(({ node }) => !node.html.includes('isLocked'))
      .map(({ id, node }) => `${id}: ${node.html}`);
    expect(serious, address).toEqual([]);
  }
});

test("a page's footer stays at the bottom and never covers the end of the content", async ({
  page,
  open,
}) => {
  await open('/dev-tools/layout');
  const footer = page.locator('lyv-footer .footer');
  const last = page.locator('showcase-sample').last();
  await page.getByRole('button', { name: 'Кнопки у нижнего края' }).click();
  await expect(page.getByRole('button', { name: 'Убрать вторую' })).toBeInViewport({ ratio: 1 });
  await expect(async () => {
    await page
      .locator('#showcase .inner-scroll')
      .evaluate((area) => (area.scrollTop = area.scrollHeight));
    const [buttons, content] = [await footer.boundingBox(), await last.boundingBox()];
    if (!buttons || !content) throw new Error('The page is not drawn yet');
    expect(buttons.y + buttons.height).toBe(page.viewportSize()?.height);
    expect(content.y + content.height).toBeLessThanOrEqual(buttons.y);
  }).toPass({ timeout: 10_000 });
});

test.describe('on a narrow phone', () => {
  test.use({ viewport: { width: 360, height: 740 } });

  test('no page of the kit can be pushed sideways', async ({ page, open }) => {
    await open('/dev-tools');
    const menu = page.locator('.dev-tools-menu a');
    await expect(menu).not.toHaveCount(0);
    test.setTimeout((await menu.count()) * timePerPage);
    for (const link of await menu.all()) {
      const address = (await link.getAttribute('href')) ?? '';
      const other = await page.context().newPage();
      await other.goto(address);
      const content = other.locator('#showcase ion-content').first();
      await content.waitFor();
      const excess = await content.evaluate(async (element) => {
        const area = element as unknown as { getScrollElement(): Promise<HTMLElement> };
        const scroller = await area.getScrollElement();
        return scroller.scrollWidth - scroller.clientWidth;
      });
      expect(excess, address).toBe(0);
      await other.close();
    }
  });
});

/*
 * Walks the showcase under `/dev-tools` in a browser and checks it by axe's findings, by measured
 * sizes and by touches. `seriousFaults` turns axe's report into a list of strings, so an empty
 * list is a pass and a failed check prints the markup at fault. The two walks through pages take
 * their addresses from the showcase's menu, so a page added there is checked with no change here,
 * and the number of links sets the time limit. The other tests open one part of the showcase each
 * and try a single behaviour.
 */
import type { Page } from '@playwright/test';
import { stillScreen } from './accessibility.ts';
import { expect, test } from './journey.ts';

/** Texts whose colours the bank's design fixes; the contrast of all others is ours to keep. */
const fixedColours = [
  '.isLocked',
  '.isLocked_after',
  '.amount-fast-button__item',
  '.status-badge_progress',
  '.nav-item__description__color_green',
  'p > a',
].join();

/** What axe finds serious on the screen as it stands. */
async function seriousFaults(page: Page): Promise<string[]> {
  const { violations } = await (await stillScreen(page)).analyze();
  const faults: string[] = [];
  for (const { id, impact, nodes } of violations) {
    if (impact !== 'serious' && impact !== 'critical') continue;
    // The target is a list of selectors, nested where an element lies in a shadow tree. Flattened
    // and joined by spaces it becomes one descendant selector, so `['my-card', 'p']` turns into
    // `my-card p`. `closest` then accepts the text itself or an ancestor that matches one of the
    // comma-separated `fixedColours`. Faults other than contrast are kept even on those elements.
    for (const { target, html } of nodes) {
      const isFixed =
        id === 'color-contrast' &&
        (await page
          .locator(target.flat().join(' '))
          .first()
          .evaluate((text, fixed) => !!text.closest(fixed), fixedColours));
      if (!isFixed) faults.push(`${id}: ${html}`);
    }
  }
  return faults;
}

/** The showcase grows, and the time for a walk through it with it. */
const timePerPage = 15_000;

test('every piece of the kit can be read and used by everybody', async ({ page, open }) => {
  // Colours are measured where things stand still.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await open('/dev-tools');
  const menu = page.locator('.dev-tools-menu a');
  // `evaluateAll` does not wait for elements. Read too early, the menu would give no addresses,
  // and the test would pass without having looked at a page.
  await expect(menu).not.toHaveCount(0);
  const addresses = await menu.evaluateAll((links) =>
    links.map((link) => link.getAttribute('href') ?? ''),
  );

  // The limit can be set only now that the links are counted: 40 of them give 600 seconds.
  test.setTimeout(addresses.length * timePerPage);
  for (const address of addresses) {
    await open(address);
    await page.locator('#showcase :is(h1, ion-title)').first().waitFor();
    // What lies beyond the screen's edge is not measured, so the screen grows with the page.
    const height = await page
      .locator('#showcase .inner-scroll')
      .first()
      .evaluate((area) => area.scrollHeight);
    // A content height of 2000 gives a screen 2100 high; the spare 100 leaves room for what stands
    // around the scrolling area.
    await page.setViewportSize({ width: 390, height: height + 100 });
    // A soft check notes the fault under the page's address and lets the walk go on, so one run
    // reports the faults of all pages.
    expect.soft(await seriousFaults(page), address).toEqual([]);
    // `scrollHeight` is never less than the visible height of its area. Without this step a short
    // page after a long one would be measured at the long one's size.
    await page.setViewportSize({ width: 390, height: 844 });
  }
});

test('so can everything that lies over a page', async ({ page, open }) => {
  // Triples the time limit, since a dozen dialogs are measured one after another.
  test.slow();
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await open('/dev-tools/modals');
  for (const name of [
    'Код',
    'Список действий',
    'Подробности',
    'Не веб-страница',
    'Лист страницы',
    'Длинная ошибка',
    'Успех',
    'Во весь экран',
    'В листе',
    'Подсказка',
  ]) {
    // Without `exact` a name also matches as a part of a longer one, whatever its case, and the
    // click would fail on two buttons.
    await page.getByRole('button', { name, exact: true }).click();
    // Focus inside the page shows that the dialog is open before axe looks at it.
    await expect(page.getByRole('dialog')).toBeFocused();
    expect.soft(await seriousFaults(page), name).toEqual([]);
    await page.keyboard.press('Escape');
    // The next dialog is found by role alone, so the old one has to be gone before another opens.
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  await page.getByRole('button', { name: 'До закрытия' }).click();
  await page.getByRole('button', { name: 'Нет соединения' }).click();
  await expect(page.getByRole('dialog')).toBeFocused();
  expect(await seriousFaults(page)).toEqual([]);
});

test('the showcase opens with the controls, and the settings of a release close it', async ({
  page,
  open,
}) => {
  await open('/dev-tools');
  await page.getByRole('button', { name: 'Меню' }).click();
  await expect(page.locator('.dev-tools-menu .active')).toHaveText('Контролы');

  // Has to be in place before the next `open`, because the settings are read at the start of the
  // application.
  await page.route('**/settings/*.json', (route) =>
    route.fulfill({ path: 'public/settings/tevlar-settings.json' }),
  );
  await open('/dev-tools/controls/Text');
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  await expect(page).not.toHaveURL(/dev-tools/);
});

test('a pull refreshes the page; one that is given up leaves nothing behind', async ({
  page,
  open,
}) => {
  await open('/dev-tools/modals');
  const icon = page.locator('.tv-refresher__icon');
  const spinner = page.getByRole('status', { name: 'Обновление' });
  // Touches go through the browser's debugging protocol, which exists in Chromium only; it allows
  // a finger to be held down between two steps.
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', y: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 300, y }] });
  const release = () =>
    finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  /** The content follows the finger by a fifth of its way. */
  const pull = (way: number, opacity: RegExp) =>
    expect(async () => {
      // With a way of 150 the finger starts at 90 and passes 120, 150, 180 and 240.
      await touch('touchStart', 90);
      for (const part of [0.2, 0.4, 0.6, 1]) await touch('touchMove', 90 + way * part);
      // The opacity is read while the finger is still down. `finally` lifts it on failure too, so
      // that the next attempt of `toPass` begins with a new touch.
      await expect(icon).toHaveCSS('opacity', opacity, { timeout: 2000 }).finally(release);
    }).toPass();

  await icon.waitFor({ state: 'attached' });
  // A short pull shows the icon faintly, from 0.1 to just under 0.4, and letting go must start no
  // refresh.
  await pull(150, /^0\.[1-3]/);
  await expect(page.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
  await expect(icon).toHaveCSS('opacity', '0');

  // The long pull brings the icon to full opacity, and the spinner has to appear and then go by
  // itself.
  await pull(350, /^1$/);
  await expect(spinner).toBeInViewport();
  await expect(spinner).toHaveCount(0);
});

test('the round button leads to the end of a long page and then leaves', async ({ page, open }) => {
  await open('/dev-tools/statement');
  const button = page.getByRole('button', { name: 'К концу страницы' });
  // Pictures that come while the page scrolls move its end.
  await page.waitForLoadState('networkidle');
  await button.click();
  await expect(page.getByRole('img', { name: 'pdf.svg' })).toBeInViewport();
  await expect(button).toHaveCount(0);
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
    // Scrolls anew at each attempt, since the content may have grown after the last one.
    await page
      .locator('#showcase .inner-scroll')
      .evaluate((area) => (area.scrollTop = area.scrollHeight));
    const [buttons, content] = [await footer.boundingBox(), await last.boundingBox()];
    // A box is null while its element is not visible. The error makes `toPass` try again.
    if (!buttons || !content) throw new Error('The page is not drawn yet');
    // On a screen 844 high, a footer 144 high has to start at 700 exactly, and the last sample has
    // to end at 700 or above.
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
      // The links are looked up again in the menu on each turn, so the menu's page stays where it
      // is and each address opens in a page of its own.
      const other = await page.context().newPage();
      await other.goto(address);
      const content = other.locator('#showcase ion-content').first();
      await content.waitFor();
      // `ion-content` scrolls an inner element, which it hands out through a promise. Content 372
      // wide in an area of 360 gives an excess of 12, which is how far the page could be pushed.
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

test('an icon that is named at run time and has no drawing is an error', async ({
  page,
  open,
  expectError,
}) => {
  const missing = /"no-such-icon" has no drawing/;
  expectError(missing);
  await open('/dev-tools/buttons');
  // Listening begins before the icon is changed, or a message that comes at once would be missed.
  const told = page.waitForEvent('console', (message) => missing.test(message.text()));
  const icon = page.locator('use').first();
  // The clone carries the changed attribute, so the unknown name reaches the document both as a
  // change to an existing element and as a new element.
  await icon.evaluate((use) => {
    use.setAttribute('xlink:href', 'sprite.svg#no-such-icon');
    use.replaceWith(use.cloneNode());
  });
  await told;
});

/*
 * Stacks dialogs over a page and checks what Back, a double tap, the keyboard and a lost
 * connection do to them. The number of elements with the dialog role stands for the depth of the
 * stack, and in the tests of Back the address has to stay on the modals page until that number is
 * zero. Those tests share one helper that builds a stack of three. The double-tap tests freeze the
 * page's clock instead and move it by hand, so that the gap between two taps is exact.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';

const frames = (page: Page) => page.getByRole('dialog');

/** A code modal, over it a list, and over both an error. */
async function openThree(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Код', exact: true }).click();
  await page.getByRole('button', { name: 'Открыть список' }).click();
  await page.getByRole('button', { name: 'Вызвать ошибку' }).click();
  await expect(page.getByRole('dialog', { name: 'Операция не удалась' })).toBeVisible();
  // Three at once proves that the error was laid over the other two and did not replace them.
  await expect(frames(page)).toHaveCount(3);
}

// The second value does double work: it sets the phone fixture, and inside the test it decides
// which way back is taken.
for (const [button, phone] of [
  ["the browser's Back", undefined],
  ["the phone's back button", 'android'],
] as const) {
  // The block confines test.use to one round of the loop, and its title keeps the two tests of the
  // same name apart.
  test.describe(button, () => {
    test.use({ phone });

    test('leads through an error and two modals to the page below, then on', async ({
      page,
      open,
    }) => {
      const back = () => (phone ? new PhoneDesk(page).back() : page.goBack());
      await open('/dev-tools/buttons');
      await page.getByRole('button', { name: 'Меню' }).click();
      await page.getByRole('link', { name: 'Окна и сообщения' }).click();
      await openThree(page);

      // The error goes first, then the list, then the code modal. Given an array, toHaveText also
      // demands the same number of headings, so the empty one passes only when none is left.
      for (const titles of [['Подтверждение', 'Банк получателя'], ['Подтверждение'], []]) {
        await back();
        await expect(frames(page).locator('h2')).toHaveText(titles);
        await expect(page).toHaveURL(/modals$/);
      }
      // A trial click does everything but press. It fails if a leftover layer still covers the
      // button.
      await page.getByRole('button', { name: 'Код', exact: true }).click({ trial: true });

      await back();
      await expect(page).toHaveURL(/buttons(\?|$)/);
    });
  });
}

test('on the very first page of a visit, Back closes what lies over it and does not leave', async ({
  page,
  open,
}) => {
  // Gives the tab an entry before the application's own, so that one Back too many has somewhere
  // to go.
  const formerSite = 'http://former.test/';
  // Read by the handler at each request: the first visit is answered at once, the return only
  // after 1.5 seconds.
  let answerTime = 0;
  await page.route(formerSite, async (route) => {
    await setTimeout(answerTime);
    await route.fulfill({ body: 'Other site', headers: { 'Cache-Control': 'no-store' } });
  });
  await page.goto(formerSite);
  answerTime = 1500;
  await open('/dev-tools/modals');
  await openThree(page);
  for (const left of [2, 1, 0]) {
    await page.goBack();
    await expect(frames(page)).toHaveCount(left);
    await expect(page).toHaveURL(/modals$/);
  }
  // Three steps back were spent on the three dialogs; this fourth one is the first that may leave.
  await page.goBack();
  // However slowly that site comes, the application must not call the client back.
  await expect(page).toHaveURL(formerSite);
  // The check above is content with the first match, so a late jump back would escape it. A real
  // second passes before the address is read once more, without retries.
  await setTimeout(1000);
  expect(page.url()).toBe(formerSite);
});

test('a double tap neither dismisses the message that it brings up nor closes its frame', async ({
  page,
  open,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  // Has to come before the page opens, so that its scripts meet the controlled timers from the
  // start.
  await page.clock.install();
  await open('/dev-tools/modals');
  await page.getByRole('button', { name: 'Код', exact: true }).click();
  await page.getByRole('button', { name: 'Открыть список' }).click();
  const cause = page.getByRole('button', { name: 'Вызвать ошибку' });
  // Waits, while time still flows, until the button can be hit. Once the clock stands, nothing
  // that hangs on a timer would get ready.
  await cause.click({ trial: true });
  // The clock can only be paused at a moment still to come. A minute ahead leaves room for the
  // time that passes between reading it and stopping it.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
  await cause.click();
  await page.clock.runFor(100);
  const message = page.getByRole('dialog', { name: 'Операция не удалась' });
  const ok = message.getByRole('button', { name: 'Ок' });
  // Without force, Playwright would wait until the button accepts clicks. The second half of a
  // double tap does not wait: it lands here 100 ms after the first.
  await ok.click({ force: true });
  await page.touchscreen.tap(5, 5);
  // Lets a closing that was merely put off by a timer happen before the message is looked for.
  await page.clock.runFor(1000);
  await expect(message).toBeVisible();
  await page.clock.resume();
  await ok.click();
  await expect(message).toBeHidden();
});

test('a closing frame keeps the second half of a double tap from the page beneath', async ({
  page,
  open,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.clock.install();
  await open('/dev-tools/modals');
  await page.getByRole('button', { name: 'Код', exact: true }).click();
  const cross = page.getByRole('button', { name: 'Закрыть', exact: true });
  await cross.click({ trial: true });
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
  await cross.click();
  await page.clock.runFor(100);
  await expect(frames(page)).toHaveCount(0);
  // Asks which element would take a tap at this point. At 100 ms the dialog is already gone, yet
  // the answer lies outside ion-app; a second later it lies within.
  const reachesPage = () =>
    page.evaluate(() => !!document.elementFromPoint(200, 400)?.closest('ion-app'));
  expect(await reachesPage()).toBe(false);
  await page.clock.runFor(1000);
  expect(await reachesPage()).toBe(true);
});

test('keyboard focus stays in the topmost modal and returns to where it was', async ({
  page,
  open,
}) => {
  await open('/dev-tools/modals');
  const opener = page.getByRole('button', { name: 'Код', exact: true });
  // Focus and Enter instead of a click make the opener the active element, to which focus must
  // return at the end.
  await opener.focus();
  await page.keyboard.press('Enter');
  const modal = page.getByRole('dialog', { name: 'Подтверждение' });
  await expect(modal).toBeFocused();
  for (let step = 0; step < 8; step++) {
    await page.keyboard.press('Tab');
    // The body is allowed, as focus may rest there between the last control and the first. No
    // active element at all counts as outside.
    const outside = await page.evaluate(
      () => !document.activeElement?.matches('body, [role="dialog"] *, [role="dialog"]'),
    );
    expect(outside, 'focus has left the modal').toBe(false);
  }
  await page.keyboard.press('Escape');
  await expect(modal).toHaveCount(0);
  await expect(opener).toBeFocused();
});

test("a frame begins anew for each modal, and keeps its cross free of the phone's status bar", async ({
  page,
  open,
}) => {
  await page.setViewportSize({ width: 390, height: 600 });
  await open('/dev-tools/modals');
  // Sets the height of the status bar by hand; the importance lets it win over the page's own
  // value.
  await page.addStyleTag({ content: ':root { --safe-top: 59px !important }' });
  const cross = page.getByRole('button', { name: 'Закрыть', exact: true });
  const head = page.locator('.modal__header-container');

  await page.getByRole('button', { name: 'Подробности' }).click();
  await page.getByRole('button', { name: 'Ок', exact: true }).scrollIntoViewIfNeeded();
  // Shows that scrolling does set this class, which gives its absence in the next modal a meaning.
  await expect(head).toHaveClass(/is-scrolled/);
  await cross.click({ trial: true });
  expect((await cross.boundingBox())?.y).toBeGreaterThanOrEqual(59);
  await page.keyboard.press('Escape');
  await expect(frames(page)).toHaveCount(0);

  // A page that never answers can be left, too.
  await page.route('**/favicon.svg', () => undefined);
  await page.getByRole('button', { name: 'Веб-страница', exact: true }).click();
  await expect(page.getByRole('status', { name: 'Загрузка' })).toBeVisible();
  // The first modal was closed while scrolled; its mark must not pass to this one.
  await expect(head).not.toHaveClass(/is-scrolled/);
  await cross.click({ trial: true });
});

test('without a connection, an error still has its sign and its cross', async ({ page, open }) => {
  // An empty answer leaves the page without its sprite, so whatever is drawn below cannot come
  // from there.
  await page.route('**/sprite.svg*', (route) => route.fulfill({ status: 204 }));
  await open('/dev-tools/modals');
  await page.getByRole('button', { name: 'Ошибка', exact: true }).click();
  const drawings = frames(page).locator('svg > *');
  // The count has to come first: all() does not wait, and over an empty list the loop would pass
  // unnoticed.
  await expect(drawings).toHaveCount(2);
  for (const drawing of await drawings.all()) await expect(drawing).toBeVisible();
});

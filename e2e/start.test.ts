/*
 * Checks how the application starts, in a browser and on a phone: which files it asks for and in
 * what order, what the client sees meanwhile, and how it recovers when something fails. The order
 * is read from the calls that the bank has recorded, while faults and delays are made by
 * intercepting requests in the browser. An interception or a wait for a request is therefore set
 * up before the page opens. Most tests end at the heading of the sign-in page, the sign that the
 * start has succeeded.
 */
import type { Page, Route } from '@playwright/test';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { routeOnce } from './route-once.ts';
import { signIn } from './sign-in.ts';

const SETTINGS = 'tevlar-settings.json';
const UPDATE_FILES = ['settings_update.json', 'update_text_config.json'];

const signInPage = (page: Page) => page.getByRole('heading', { name: 'Вход' });
const serialNumber = (page: Page) => page.evaluate("localStorage.getItem('deviceSerialNumber')");

/** The files that the bank was asked for, in order. */
async function files(bank: BankDesk): Promise<string[]> {
  // Keeps what follows the last slash, so `/settings/a.json` gives `a.json`; a path without a
  // slash stays whole, as -1 + 1 is 0.
  const names = (await bank.calls()).map(({ path }) => path.slice(path.lastIndexOf('/') + 1));
  return names.filter((name) => name.endsWith('.json'));
}

test('a browser reads the settings first, checks no update, and knows the switched-off services before the cabinet', async ({
  page,
  open,
  bank,
}) => {
  await open('/?a=1&adPath=promo%20a');
  await expect(signInPage(page)).toBeVisible();
  // The `%20` of the address has to be stored decoded, as a space.
  expect(await page.evaluate("localStorage.getItem('adPath')")).toBe('promo a');
  expect((await bank.calls())[0].path).toContain(SETTINGS);

  await signIn(page, 'second');
  // The checks below are about what came earlier or not at all, so they need a list that already
  // reaches this file.
  await expect.poll(() => files(bank)).toContain('NewProduct.json');
  const asked = await files(bank);
  expect(asked).not.toContain(UPDATE_FILES[0]);
  // If the list is settings, `RequestManagement.json`, `NewProduct.json`, the index is 2 and the
  // slice holds the first two names.
  expect(asked.slice(0, asked.indexOf('NewProduct.json'))).toContain('RequestManagement.json');
});

type Answer = (route: Route) => unknown;
/**
 * Each entry pairs the address to intercept with the way to treat it. A handler that does nothing
 * leaves the request pending, which is how the silent server is played.
 */
const faults: Record<string, [file: string, answer: Answer]> = {
  'a missing settings file': ['**/settings/*.json', (route) => route.fulfill({ status: 404 })],
  'a broken settings file': [
    '**/settings/*.json',
    (route) => route.fulfill({ body: '<html>Сервер на обслуживании</html>' }),
  ],
  'a silent server': ['**/settings/*.json', () => undefined],
  'no script': ['**/main-*.js', (route) => route.abort()],
};
for (const [fault, [file, answer]] of Object.entries(faults)) {
  test(`with ${fault} the application says that it could not start, and starts at the next try`, async ({
    page,
    open,
    bank,
    expectError,
  }) => {
    expectError(/404|ERR_FAILED/);
    // The page's timers have to be replaced before its scripts run, so that half a minute can pass
    // at once further down.
    await page.clock.install();
    const asked = page.waitForRequest(file);
    await routeOnce(page, file, answer);
    // The clock may move only after the request has been made, so both the request and the opening
    // are awaited.
    await Promise.all([asked, open()]);
    await page.clock.fastForward(30_000);
    await expect(page.getByRole('alert')).toContainText(
      /Не удалось запустить приложение.*обновите браузер/s,
    );
    // Requests answered by the interception never reach the bank, so an empty list passes as well
    // as one with the settings alone.
    expect((await files(bank)).filter((name) => name !== SETTINGS)).toEqual([]);
    await page.getByRole('button', { name: 'Повторить попытку' }).click();
    await expect(signInPage(page)).toBeVisible();
  });
}

test('an address that leads nowhere starts from the beginning', async ({
  page,
  open,
  expectError,
}) => {
  expectError(/no\/such\/page/);
  await open('/no/such/page');
  await expect(signInPage(page)).toBeVisible();
  await expect(page.locator('#splash')).toHaveCount(0);
});

test.describe('a phone', () => {
  test.use({ phone: 'android' });

  test('reads the settings, then waits behind the splash for the update check, then opens the sign-in', async ({
    page,
    open,
    bank,
  }) => {
    let answer = (): void => undefined;
    // The promise runs its function at once, so `answer` is the real resolver before the route
    // below can use it. Until it is called, the request is held in the browser.
    const answered = new Promise<void>((resolve) => (answer = resolve));
    await page.route(`**/${UPDATE_FILES[0]}`, (route) => answered.then(() => route.continue()));
    await open();
    // The held request has not reached the bank, so its file is absent from the list although the
    // application has asked for it.
    await expect.poll(() => files(bank)).toEqual([SETTINGS, UPDATE_FILES[1]]);
    await expect(page).toHaveURL(/\/load/);
    await expect(page.locator('#splash')).toBeVisible();

    answer();
    await expect(signInPage(page)).toBeVisible();
    await expect(page.locator('#splash')).toHaveCount(0);
    // Both sides are sorted, because here it matters which three files came first and not their
    // order.
    expect((await files(bank)).slice(0, 3).sort()).toEqual([SETTINGS, ...UPDATE_FILES].sort());
    expect(await page.evaluate('phone.statusBar')).toBe('#333E48');

    const number = await serialNumber(page);
    expect(number).toHaveLength(36);
    await new PhoneDesk(page).restart();
    await expect(signInPage(page)).toBeVisible();
    // The number is made to last: a restart must find the stored one and not write another.
    expect(await serialNumber(page)).toBe(number);
  });

  test('is ended by Back behind the splash, and starts again', async ({ page, open }) => {
    const update = `**/${UPDATE_FILES[0]}`;
    // The update check stays unanswered, which keeps the application behind the splash while Back
    // is pressed.
    await routeOnce(page, update, () => undefined);
    await Promise.all([page.waitForRequest(update), open()]);
    await expect(page).toHaveURL(/\/load/);

    await new PhoneDesk(page).back();
    await page.getByRole('button', { name: 'Приложение закрыто' }).click();
    await expect(signInPage(page)).toBeVisible();
  });

  test('without a connection shows its question in place of the splash', async ({ page, open }) => {
    const phone = new PhoneDesk(page);
    const retry = page.getByRole('button', { name: 'Повторить попытку' });
    await open();
    await expect(signInPage(page)).toBeVisible();
    await phone.set({ network: false });
    await phone.restart();
    // A trial click makes all the checks of a click without pressing. It fails if the splash still
    // covers the button, which visibility alone would not show.
    await retry.click({ trial: true });
    await phone.back();
    await expect(page.getByText('Приложение закрыто')).toBeVisible();

    await phone.restart();
    await retry.waitFor();
    // The connection has to be back before the button is pressed, or the new attempt would fail
    // like the first.
    await phone.set({ network: true });
    await retry.click();
    await expect(signInPage(page)).toBeVisible();
  });

  test('opens a link that confirms an e-mail outside, at a cold start and while running', async ({
    page,
    context,
    open,
  }) => {
    const phone = new PhoneDesk(page);
    const opened: string[] = [];
    // Set on the context and not on the page, so that an address opened in another tab is caught
    // too.
    await context.route('https://bank.example/**', (route) => {
      opened.push(route.request().url());
      return route.fulfill({ body: '' });
    });
    const confirmation = 'https://bank.example/verify/email?token=';
    await open();
    await phone.restart(`${confirmation}cold`);
    await expect(signInPage(page)).toBeVisible();
    await expect.poll(() => opened).toHaveLength(1);
    // This link confirms nothing and must not be opened. It is sent before the last one, so if it
    // were opened its address would be expected between the two confirmations and the final
    // comparison would fail.
    await phone.openLink('https://bank.example/pay?token=1');
    await phone.openLink(`${confirmation}running`);
    await expect.poll(() => opened).toEqual([`${confirmation}cold`, `${confirmation}running`]);
  });
});

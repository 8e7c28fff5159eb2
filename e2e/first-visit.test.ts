import { readFileSync } from 'node:fs';
import { expect, test } from './journey.ts';

test('a newcomer sees the sign-in page, which already talks to the bank', async ({
  page,
  open,
  bank,
}) => {
  await open();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  await expect.poll(() => bank.calls('StatusDictionary/BankInfo_mobile.json')).toHaveLength(1);
});

test('the sign-in page asks for its settings once and early, for one font, and for no icon', async ({
  page,
  open,
}) => {
  await open();
  await expect(page.getByRole('button', { name: 'Забыли пароль?' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  const files = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).map(
      ({ name, initiatorType }) => `${new URL(name).pathname} by ${initiatorType}`,
    ),
  );
  expect(files.filter((file) => /^\/(settings|fonts|media|sprite)/.test(file)).sort()).toEqual([
    '/fonts/roboto-400.woff2 by css',
    '/settings/tevlar-settings.json by link',
  ]);
});

test("the pictures of the bank's news are fetched ahead, and only once", async ({
  page,
  open,
  bank,
}) => {
  const kept = () =>
    page.evaluate(async () => (await (await caches.open('OnBoarding')).keys()).length);
  await open();
  await expect.poll(kept, { timeout: 0 }).toBe(2);
  await page.reload();
  await expect.poll(() => bank.calls('Popup/popup.json'), { timeout: 0 }).toHaveLength(2);
  await page.waitForLoadState('networkidle');
  expect(await bank.calls('Popup/accounts.svg')).toHaveLength(1);
});

test("the release's settings close the developer route", async ({ page, open }) => {
  const body = readFileSync('public/settings/tevlar-settings.json');
  await page.route('**/settings/*.json', (route) => route.fulfill({ body }));
  await open('/dev-tools/device');
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
});

test('a second tab learns that the application is open in another one', async ({
  page,
  context,
  open,
}) => {
  const told = { name: 'Вкладки' };
  await open('/dev-tools/device');
  await page.getByRole('status', told).waitFor();
  await expect(page.getByRole('status', told)).toHaveText('Это первая вкладка');

  const second = await context.newPage();
  await second.goto(page.url());
  await second.getByRole('status', told).waitFor();
  await expect(second.getByRole('status', told)).toContainText('уже открыто в другой вкладке');
  await expect.poll(() => page.evaluate('localStorage.multitab')).toBeUndefined();
  await expect(page.getByRole('status', told)).toHaveText('Это первая вкладка');
});

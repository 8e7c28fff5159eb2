import type { Page } from '@playwright/test';
import { finger } from './finger.ts';
import { expect, iPhone, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { shownPage } from './shown-page.ts';
import { goTo, signIn } from './sign-in.ts';
import { swipe } from './swipe.ts';

test.use({ reducedMotion: 'no-preference' });

const tabBar = (page: Page) => page.getByRole('navigation', { name: 'Разделы' });

async function tapBackArrow(page: Page): Promise<void> {
  await (await shownPage(page)).getByRole('button', { name: 'Назад' }).click();
}

async function tapTab(page: Page, name: string, address: string): Promise<void> {
  await tabBar(page).getByRole('button', { name }).click();
  await expect(page).toHaveURL(address);
  await expect(tabBar(page).getByRole('button', { name })).toHaveAttribute('aria-current', 'page');
}

/** Makes any page a long form, whatever its area shows there: fills it halfway and scrolls down. */
async function halfFill(page: Page, text: string): Promise<void> {
  const content = (await shownPage(page)).locator('ion-content');
  await content.evaluate((element) =>
    element.insertAdjacentHTML(
      'beforeend',
      '<input aria-label="Черновик" style="margin-bottom: 2000px">',
    ),
  );
  await content.getByLabel('Черновик').fill(text);
  await content.getByLabel('Черновик').blur();
  await content.locator('.inner-scroll').evaluate((element) => (element.scrollTop = 300));
}

async function expectAsLeft(page: Page, text: string): Promise<void> {
  await expect(page.getByRole('textbox', { name: 'Черновик' })).toHaveValue(text);
  await expect((await shownPage(page)).locator('.inner-scroll')).toHaveJSProperty('scrollTop', 300);
}

async function openSettings(page: Page): Promise<void> {
  await page.locator('.profile').click();
  await expect(page).toHaveURL('/cabinet/main/settings');
  await expect((await shownPage(page)).getByRole('heading')).toHaveText('Настройки');
}

test('tabs and a half-filled page come back as they were left, and none outlives the session', async ({
  page,
  open,
  enter,
}) => {
  await enter('demo');
  await open('/cabinet/transfer');
  await halfFill(page, 'перевод');
  await tapTab(page, 'Еще', '/cabinet/other');
  await goTo(page, '/cabinet/transfer');
  await expectAsLeft(page, 'перевод');

  await tapTab(page, 'Главная', '/cabinet/main');
  await halfFill(page, 'главная');
  await tapTab(page, 'Еще', '/cabinet/other');
  await halfFill(page, 'еще');
  await tapTab(page, 'Главная', '/cabinet/main');
  await expectAsLeft(page, 'главная');
  await openSettings(page);
  await expect(tabBar(page)).toBeHidden();
  await tapBackArrow(page);
  await expectAsLeft(page, 'главная');
  await tapTab(page, 'Еще', '/cabinet/other');
  await expectAsLeft(page, 'еще');

  await test.step('the end of the session takes every page with it', async () => {
    await tapTab(page, 'Главная', '/cabinet/main');
    await openSettings(page);
    await page.getByRole('button', { name: 'Выход' }).click();
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
    await expect(page.getByLabel('Черновик')).toHaveCount(0);
    await signIn(page, 'second');
    await tapTab(page, 'Еще', '/cabinet/other');
    await expect(page.getByLabel('Черновик')).toHaveCount(0);
    await page.goBack();
    await expect(page).toHaveURL('/cabinet/main');
  });
});

test('short addresses are found under the main page, and the tab bar stays on first pages', async ({
  page,
  open,
  enter,
}) => {
  // Each address is a whole start of the application.
  test.slow();
  await enter('second');
  for (const [asked, reached, hasTabs] of [
    ['/cabinet', '/cabinet/main', true],
    ['/cabinet/loyalty', '/cabinet/main/loyalty', false],
    ['/cabinet/settings/auth-methods', '/cabinet/main/settings/auth-methods', false],
    ['/cabinet/chat', '/cabinet/main/chat/go', false],
    ['/cabinet/card/create', '/cabinet/main/card/create', false],
    ['/cabinet/chats', '/cabinet/chats', true],
    ['/cabinet/transfer', '/cabinet/transfer', true],
    ['/cabinet/qr-scanner', '/cabinet/qr-scanner-ng', false],
    ['/cabinet/mainpage', '/cabinet/mainpage', false],
  ] as const) {
    await test.step(asked, async () => {
      await open(asked);
      await expect(page.locator('#splash')).toHaveCount(0);
      await expect(page).toHaveURL(reached);
      await expect(tabBar(page)).toBeVisible({ visible: hasTabs });
    });
  }
});

test('the statistics hear of tabs and of pages of the cabinet, never of a query', async ({
  page,
  open,
}) => {
  const heard: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams: facts } = new URL(request.url());
    if (!pathname.startsWith('/metric/')) return;
    const address = facts.get('url')?.replace(/^\w+:\/\/[^/]+/, '');
    heard.push(facts.has('e_c') ? `${facts.get('e_c')}: ${facts.get('e_a')}` : `${address}`);
  });
  await open();
  await signIn(page, 'second');
  await tapTab(page, 'Главная', '/cabinet/main');
  await tapTab(page, 'Чаты', '/cabinet/chats');
  await tapTab(page, 'Чаты', '/cabinet/chats');
  await open('/cabinet/payment?tokenIntentId=secret');
  await expect
    .poll(() => heard)
    .toEqual([
      '/cabinet/main',
      'Меню: Помощь',
      '/cabinet/chats',
      'Меню: Помощь',
      '/cabinet/payment',
    ]);
});

test("the browser's Back leads to the main page, and out of it only after a question", async ({
  page,
  open,
  bank,
}) => {
  await open();
  await signIn(page, 'second');
  await tapTab(page, 'Главная', '/cabinet/main');
  await openSettings(page);
  await page.goBack();
  await expect(page).toHaveURL('/cabinet/main');

  const question = page.getByText('Хотите выйти?');
  await page.goBack();
  await expect(question).toBeVisible();
  await expect(page).toHaveURL('/cabinet/main');
  await page.getByRole('button', { name: 'Нет' }).click();
  await expect(question).toBeHidden();

  await page.goBack();
  await page.getByRole('button', { name: 'Да', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  await expect
    .poll(async () => (await bank.calls()).map(({ action }) => action))
    .toContain('server/doLogout');

  await test.step('a visitor who is not signed in is asked nothing', async () => {
    await tapTab(page, 'Справка', '/account/help');
    await page.goBack();
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
    await expect(question).toBeHidden();
  });
});

test("the browser's Back leads on after a look at some vendors", async ({ page, enter }) => {
  await enter('second');
  await tapTab(page, 'Платежи', '/cabinet/payment');
  await page.getByText('Мобильная связь').click();
  await expect(page).toHaveURL(/create/);
  await tapBackArrow(page);
  await expect(page).toHaveURL('/cabinet/payment');
  await page.goBack();
  await expect(page).toHaveURL('/cabinet/main');
});

test("the browser's Back finds the pages whose entries are gone", async ({ page, enter }) => {
  await enter('second');
  await openSettings(page);
  // More than a browser keeps.
  await page.evaluate('for (let i = 0; i < 50; i++) history.pushState(history.state, "")');
  await page.getByText('Безопасность').click();
  await expect(page).toHaveURL(/security/);
  await page.goBack();
  await expect((await shownPage(page)).getByRole('heading')).toHaveText('Настройки');
  await page.goBack();
  await expect(page).toHaveURL('/cabinet/main');
});

test("a page picked from the browser's own list opens", async ({ page, enter }) => {
  await enter('second');
  await openSettings(page);
  await page.getByText('Безопасность').click();
  await expect(page).toHaveURL(/security/);
  await tapBackArrow(page);
  await expect((await shownPage(page)).getByRole('heading')).toHaveText('Настройки');
  await page.getByText('Безопасность').click();
  await expect(page).toHaveURL(/security/);

  const browser = await page.context().newCDPSession(page);
  const { currentIndex, entries } = await browser.send('Page.getNavigationHistory');
  const { id: entryId } = entries[currentIndex - 2];
  await browser.send('Page.navigateToHistoryEntry', { entryId });
  await expect((await shownPage(page)).getByRole('heading')).toHaveText('Настройки');
});

test.describe('an Android phone', () => {
  test.use({ phone: 'android' });

  test('goes back by its button, one step a press, and asks before it closes', async ({
    page,
    open,
  }) => {
    const phone = new PhoneDesk(page);
    await open();
    await signIn(page, 'second');
    await openSettings(page);
    await swipe(page);
    await expect(page).toHaveURL('/cabinet/main/settings');
    await phone.back();
    await expect(page).toHaveURL('/cabinet/main');
    await tapTab(page, 'Платежи', '/cabinet/payment');
    await tapTab(page, 'Еще', '/cabinet/other');
    await phone.back();
    await expect(page).toHaveURL('/cabinet/payment');
    await phone.back();
    await expect(page).toHaveURL('/cabinet/main');
    await shownPage(page);
    await tapTab(page, 'Платежи', '/cabinet/payment');
    await shownPage(page);
    await phone.back();

    const question = page.getByText('Вы уверены, что хотите выйти?');
    await phone.back();
    await expect(question).toBeVisible();
    await phone.back();
    await expect(question).toBeHidden();
    await phone.back();
    await page.getByRole('button', { name: 'Да', exact: true }).click();
    await expect(page.getByText('Приложение закрыто')).toBeVisible();
  });
});

test('shows a tab also after a step back has led out of it', async ({ page, enter }) => {
  await enter('demo');
  const account = page.getByRole('button', { name: 'Текущий счёт', exact: true }).first();
  await account.click({ position: { x: 24, y: 24 } });
  await (await shownPage(page)).getByRole('button', { name: 'Оплатить' }).click();
  await expect(page).toHaveURL(/payment\?/);
  await shownPage(page);
  await page.goBack();
  await tapBackArrow(page);
  await tapTab(page, 'Платежи', '/cabinet/payment');
  await shownPage(page);
});

for (const phone of ['ios', undefined] as const) {
  test.describe(phone ? 'an iPhone' : 'a browser', () => {
    test.use({ phone });

    test('goes back by a swipe, but never out of a tab', async ({ page, open }) => {
      await open();
      await signIn(page, 'second');
      await openSettings(page);
      await swipe(page);
      await expect(page).toHaveURL('/cabinet/main');
      await shownPage(page);
      await swipe(page);
      await tapTab(page, 'Еще', '/cabinet/other');
      await shownPage(page);
      await swipe(page);
      await expect((await shownPage(page)).getByRole('heading')).toHaveText('Ещё из важного');
      await expect(page).toHaveURL('/cabinet/other');
    });
  });
}

test.describe("in an iPhone's browser", () => {
  test.use({ userAgent: iPhone });

  test('a page that asks before it is left can be tapped and scrolled at its sides', async ({
    page,
    enter,
  }) => {
    await page.setViewportSize({ width: 390, height: 500 });
    await enter('demo', '/cabinet/main/deposit-create-list');
    await page.getByText('Лесенка').first().click();
    await expect(page).toHaveURL(/deposit-open$/);
    const deposit = await shownPage(page);
    await expect(deposit.getByRole('button', { name: 'Продолжить' })).toBeAttached();
    const content = deposit.locator('.inner-scroll');
    const { touch, lift } = await finger(page);
    for (let y = 400; y >= 200; y -= 20) await touch(382, y);
    await lift();
    const scrolled = () => content.evaluate(({ scrollTop }) => scrollTop);
    await expect.poll(scrolled).toBeGreaterThan(100);

    // A tap on a page that still runs on only stops it.
    await expect
      .poll(async () => {
        const before = await scrolled();
        await page.waitForTimeout(200);
        return (await scrolled()) - before;
      })
      .toBe(0);
    await page.touchscreen.tap(12, 30);
    await expect(page).toHaveURL(/deposit-create-list$/);
  });

  test('of an older version, Back passes what the arrow has left', async ({ page, enter }) => {
    await page.addInitScript(() => Reflect.deleteProperty(window, 'navigation'));
    await enter('second');
    await openSettings(page);
    await page.getByText('Безопасность').click();
    await expect(page).toHaveURL(/security/);
    await tapBackArrow(page);
    await expect(page).toHaveURL('/cabinet/main/settings');
    await shownPage(page);

    await page.goBack();
    await expect(page).toHaveURL('/cabinet/main');
  });
});

test('a page that cannot be fetched says so, and opens when the connection is back', async ({
  page,
  enter,
  expectError,
}) => {
  expectError(/ERR_FAILED|Failed to fetch dynamically/);
  await enter('second');
  const link = page.getByRole('button', { name: /Мои кредиты/ });
  await link.waitFor();
  await page.route('**/chunk-*.js', (route) => route.abort());
  await link.click();
  await expect(page.getByText('Проверьте подключение к интернету')).toBeVisible();
  await page.unroute('**/chunk-*.js');
  await page.getByRole('button', { name: 'Ок' }).click();
  await link.click();
  await expect(page.getByRole('button', { name: 'Оформить кредит' })).toBeVisible();
});

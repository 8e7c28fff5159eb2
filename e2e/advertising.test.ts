import type { Page } from '@playwright/test';
import { paymentCodes } from '../sandbox/areas/vendors/codes.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { pullToRefresh } from './pull-to-refresh.ts';
import { signIn, signOut } from './sign-in.ts';
import { button } from './steps.ts';
import { swipe } from './swipe.ts';

const BANNERS = 'CB_GETCLIENTBANNERLIST';
const OFFERS = 'CB_GETPERSONALOFFERS';
const STORIES = 'resources/Stories/stories.json';
const DEMO_SEES = [/Вам одобрено/, 'Доход каждый месяц', 'Бонусы за покупки'];

const banners = (page: Page) => page.locator('.banner__title').filter({ visible: true });
const unseen = (page: Page) => page.locator('.stories-carousel-cart--not-shown');
const story = (page: Page) => page.locator('slides:not([inert])');
const hide = (page: Page, title: string) =>
  button(
    page.locator('advertisement-banner-skeleton:visible', { hasText: title }),
    'Скрыть предложение',
  ).click();

async function openStory(page: Page, title: string): Promise<void> {
  await button(page, title).click();
  await expect(story(page)).toBeVisible();
  await expect(page.locator('.is-opening, stories-viewer .loader')).toHaveCount(0);
}

async function drag(page: Page, from: number, to: number): Promise<void> {
  await page.mouse.move(from, 400);
  await page.mouse.down();
  await page.mouse.move(to, 400, { steps: 8 });
  await page.mouse.up();
}

test.beforeEach(({ expectError }) => expectError(/status of (400|500)/));

test('stories are played by tap, hold and swipe, and those reached count as seen', async ({
  page,
  enter,
}) => {
  await enter('demo');
  await openStory(page, 'Как узнать мошенника');
  const heading = story(page).getByRole('heading');
  // Turned by keys, a slide stands still.
  await button(story(page), 'Предыдущий слайд').press('Enter');
  await expectAccessible(page, 'stories-viewer');

  await button(story(page), 'Следующий слайд').click();
  await expect(heading).toHaveText(/Безопасных счетов/);
  await button(story(page), 'Следующий слайд').click({ delay: 450 });
  await expect(heading).toHaveText(/Безопасных счетов/);
  await button(story(page), 'Предыдущий слайд').press('Enter');
  await expect(heading).toHaveText('Банк не просит назвать код');

  // It ends on the button on which it began.
  await drag(page, 350, 100);
  await expect(heading).toHaveText('Начните с десятой части');
  await button(story(page), 'Предыдущий слайд').press('Enter');
  await expect(heading).toHaveText('Банк не просит назвать код');
  await drag(page, 40, 350);
  await expect(page.getByRole('dialog')).toHaveCount(0);

  const rest = ['Впятеро больше бонусов', 'Квитанция за минуту'];
  await expect(unseen(page)).toHaveText(rest);
  await page.reload();
  await expect(page.locator('.stories-carousel-cart')).toHaveText([
    ...rest,
    'Как узнать мошенника',
    'Копить проще',
  ]);
  await expect(unseen(page)).toHaveCount(2);

  // Through its frame the viewer marks only the tapped story.
  await openStory(page, rest[0]);
  await button(story(page), 'Следующий слайд').click();
  await expect(heading).toHaveText('Наведите камеру на квитанцию');
  await page.keyboard.press('Escape');
  await expect(unseen(page)).toHaveText([rest[1]]);
});

test('a story leads to the bonuses those who take part, and tells the others why not', async ({
  page,
  enter,
  bank,
}) => {
  const standing = { match: 'client get_client_info', answer: 'fail' } as const;
  await bank.next(standing);
  await enter('demo');
  // A cold start takes as long as the machine needs.
  await page.locator('dashboard-loyalty', { hasText: 'Подробнее' }).waitFor();
  await bank.next(standing);
  await openStory(page, 'Впятеро больше бонусов');
  await button(page, 'Смотреть бонусы').click();
  await expect(page.getByRole('heading', { name: 'Сервис не доступен' })).toBeVisible();
  await expect(page.getByText('Сервис временно не доступен. Попробуйте позже')).toBeVisible();
  await page.keyboard.press('Escape');

  await openStory(page, 'Впятеро больше бонусов');
  await button(page, 'Смотреть бонусы').click();
  await expect(page).toHaveURL('/cabinet/main/loyalty');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a closed banner stays away for the session, a closed offer for good, and the next client sees their own', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo');
  await expect(banners(page)).toHaveText(DEMO_SEES);
  await expectAccessible(page, 'main-panel');
  await button(page, /Вам одобрено/).click();
  await expect(page).toHaveURL(
    '/cabinet/main/credit-create-list/1101/create-order?sum=450000&period=36&offerId=7001',
  );
  await page.goBack();

  await hide(page, 'Вам одобрено');
  await hide(page, 'Доход каждый месяц');
  await expect(banners(page)).toHaveText(['Бонусы за покупки']);
  await expect.poll(() => bank.calls('CB_CLOSEPERSONALOFFER')).toHaveLength(1);
  await button(page, /Мои кредиты/).click();
  await expect(page.locator('.credits-page__banners .banner__title')).toHaveText([
    'Бонусы за покупки',
  ]);
  await page.goBack();
  await page.reload();
  await expect(banners(page)).toHaveText(['Бонусы за покупки']);

  await signOut(page);
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('BANNERS');
  await signIn(page, 'second');
  await expect(banners(page)).toHaveText(['Квитанции без очередей']);
  await signOut(page);
  await signIn(page, 'demo');
  await expect(banners(page)).toHaveText(DEMO_SEES.slice(1));
});

for (const [source, left, stories] of [
  [BANNERS, DEMO_SEES.slice(0, 1), 4],
  [OFFERS, DEMO_SEES.slice(1), 4],
  [STORIES, DEMO_SEES, 0],
] as const) {
  test(`when ${source} fails, nothing is said and the rest is whole`, async ({
    page,
    enter,
    bank,
  }) => {
    await bank.next({ match: source, answer: 'fail' });
    await enter('demo');
    await expect(page.locator('.new-product-shortcuts button')).toHaveCount(3);
    await expect(page.locator('main-panel [class*="placeholder"]')).toHaveCount(0);
    await expect(banners(page)).toHaveText([...left]);
    await expect(unseen(page)).toHaveCount(stories);
    await expect(page.getByRole('dialog').or(page.getByText('Что-то пошло не так'))).toHaveCount(0);

    await pullToRefresh(page);
    await expect(unseen(page)).toHaveCount(4);
    await expect(banners(page)).toHaveText(source === OFFERS ? [...left] : DEMO_SEES);
    expect(await bank.calls(OFFERS)).toHaveLength(1);
  });
}

test("from a new product the browser's Back leads to the main page", async ({ page, enter }) => {
  await enter('demo');
  await button(page.locator('new-product-shortcuts'), 'Вклад').click();
  await expect(page).toHaveURL('/cabinet/main/deposit-create-list');
  await page.goBack();
  await expect(banners(page)).toHaveText(DEMO_SEES);
});

test('a closed teaser stays away, and the next one comes after the next sign-in', async ({
  page,
  enter,
}) => {
  const teaser = page.locator('teaser');
  await enter('demo', '/cabinet/payment');
  await expect(teaser).toContainText('Пусть остаток работает');
  await expectAccessible(page, 'teaser');
  await button(teaser, 'Скрыть предложение').click();
  await page.getByText('Главная').click();
  await page.getByText('Платежи', { exact: true }).last().click();
  await expect(page).toHaveURL('/cabinet/payment');
  await expect(teaser).toBeHidden();

  await page.getByText('Главная').click();
  await signOut(page);
  await signIn(page, 'demo');
  await page.getByText('Платежи', { exact: true }).last().click();
  await expect(teaser).toContainText('Бонусы за каждую покупку');
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('the fast button scans a bill with the camera', async ({ page, enter }) => {
    await enter('demo');
    await button(page, 'По QR-коду').click();
    await page.getByLabel('Текст кода').fill(paymentCodes.utf8);
    await button(page, 'Считать').click();
    await expect(page).toHaveURL(/\/cabinet\/payment\/(qr-targets|create)/);
  });

  test('a new product takes the place of the main page, and Back still returns there', async ({
    page,
    enter,
  }) => {
    await enter('demo');
    await button(page.locator('new-product-shortcuts'), 'Вклад').click();
    await expect(button(page, 'Назад')).toBeVisible();
    await new PhoneDesk(page).back();
    await expect(banners(page)).toHaveText(DEMO_SEES);
  });
});

test.describe('on an iPhone', () => {
  test.use({ phone: 'ios', reducedMotion: 'no-preference' });

  test('a swipe leads back from a new product to the main page', async ({ page, enter }) => {
    await enter('demo');
    const products = page.locator('new-product-shortcuts');
    await button(products, 'Вклад').click();
    await expect(products).toBeHidden();
    await swipe(page);
    await expect(page).toHaveURL('/cabinet/main');
    await expect(products).toBeVisible();
  });
});

/*
 * Checks which prompts greet a client after sign-in, in what order, and when they must hold back.
 * The bank is scripted or asked for its recorded calls and answers, while the page shows which
 * dialog is open. Since a prompt comes after a pause, its absence is tested by waiting longer than
 * that pause and then counting dialogs.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { signIn, typePin } from './sign-in.ts';
import { button } from './steps.ts';

const PROMO = 'models/lyvPromoService server/getResponse';
/** Well beyond the pause that a prompt leaves before it comes. */
const LONG_ENOUGH = 2000;

const dialog = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name });
const promo = (page: Page) => dialog(page, 'Месяц двойных бонусов');
const onboarding = (page: Page) => dialog(page, 'Все деньги на одном экране');

test.use({ prompts: 'all' });
test.beforeEach(({ expectError }) => expectError(/status of (400|500)/));

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('the prompts come in their order, and none after a restart', async ({
    page,
    enter,
    bank,
  }) => {
    // Triples the time limit, as the whole row of prompts and a restart have to fit in.
    test.slow();
    const phone = new PhoneDesk(page);
    await enter('demo');
    // Set before the biometrics offer is dismissed, because the question about notifications
    // follows right after it.
    await phone.set({ notifications: 'ask' });
    await button(dialog(page, /Использовать биометрические данные/), 'Отмена').click();
    await expect(page.getByText(/уведомления\?/)).toBeVisible();
    await button(page, 'Разрешить').click();

    await expect(promo(page)).toBeVisible();
    await expectAccessible(page, 'promo-info-modal');
    await button(promo(page), 'Участвовать').click();
    await button(dialog(page, 'Вы участвуете'), 'Отлично').click();

    await expect(onboarding(page).locator('#image-background')).toHaveCSS(
      'background-image',
      /blob:/,
    );
    await button(page, 'Следующий слайд').click();
    await expect(page.getByText('Суммы можно скрыть')).toBeVisible();
    await button(page, 'Следующий слайд').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    expect(await bank.tell('campaign-answers')).toEqual({ demo: 'Y' });

    await phone.restart();
    await typePin(page);
    // The fixed wait begins once the bank has counted three promo requests; looked for earlier, a
    // prompt might merely not have come yet.
    await expect.poll(() => bank.calls(PROMO)).toHaveLength(3);
    await page.waitForTimeout(LONG_ENOUGH);
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

  test('accepted biometrics open the door at the next start', async ({ page, enter }) => {
    await enter('demo');
    await button(page, 'Установить').click();
    // The offer must be gone before the restart, or the application could be ended while still
    // storing the choice.
    await expect(page.locator('offer-set-biometric')).toHaveCount(0);
    await new PhoneDesk(page).restart();
    await button(page, 'Приложить палец').click();
    await expect(page).toHaveURL('/cabinet/main');
  });
});

test('a prompt waits for the main page, and its text is dragged over its picture', async ({
  page,
  enter,
  bank,
}) => {
  await bank.next({ match: PROMO, answer: 'late', ms: 2500 });
  await enter('demo');
  // Leaves the main page while the answer is still pending. The wait of 2500 + 2000 ms then covers
  // both the delay and the pause.
  await expect.poll(() => bank.calls(PROMO)).toHaveLength(1);
  await button(page, /Мои кредиты/).click();
  await page.waitForTimeout(2500 + LONG_ENOUGH);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();

  const grabber = promo(page).locator('[grabber]');
  // A missing box gives NaN, which fails the comparison below, so the poll tries again.
  const top = async () => Math.round((await grabber.boundingBox())?.y ?? NaN);
  // Hovering waits until the element stands still, so `rest` is its final place, and puts the
  // mouse on its middle.
  await grabber.hover();
  const rest = await top();
  await page.mouse.down();
  // The grip is taken 22 px below its top. With `rest` at 400, the mouse at 322 puts the top at
  // 300; at 0 it would be -22 but stops at 29; at 800 it stays at 400.
  for (const [to, expected] of [
    [rest + 22 - 100, rest - 100],
    [0, 29],
    [800, rest],
  ]) {
    await page.mouse.move(195, to);
    await expect.poll(async () => Math.abs((await top()) - expected)).toBeLessThanOrEqual(1);
  }
  await page.mouse.up();

  await button(promo(page), 'Закрыть').click();
  await expect.poll(() => bank.tell('campaign-answers')).toEqual({ demo: 'N' });
  await expect(onboarding(page)).toBeVisible();
});

test('a client without an account is offered that first', async ({ page, enter }) => {
  await enter('novice');
  // Gives a wrongly ordered promo time to appear before the account offer is closed.
  await page.waitForTimeout(LONG_ENOUGH);
  await button(dialog(page, /Отсутствует счет/), 'Закрыть').click();
  await expect(promo(page)).toBeVisible();
});

test('who comes by an advertisement is led there first, and greeted afterwards', async ({
  page,
  open,
}) => {
  await open('/?adPath=/cabinet/payment');
  await signIn(page, 'demo');
  await expect(page).toHaveURL('/cabinet/payment');
  // Away from the main page no prompt may come, however long the client stays; going back releases
  // the promo.
  await page.waitForTimeout(LONG_ENOUGH);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();
  await expect(promo(page)).toBeVisible();
});

import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch } from './main-page.ts';
import { PhoneDesk } from './phone.ts';
import { shownPage } from './shown-page.ts';
import { goTo, signIn, typePin } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { button } from './steps.ts';
import { swipe } from './swipe.ts';
import { field } from './transfer-steps.ts';

const NOTICES = '/cabinet/main/settings/notifications';

const pushSwitch = (page: Page) => page.getByRole('switch', { name: 'Push-уведомления' });
const badge = (page: Page) => page.getByLabel('Есть новое');

async function turn(page: Page, endsOn: boolean): Promise<void> {
  await page.locator('push-notifications-item ion-toggle').click();
  await expect(pushSwitch(page)).toBeChecked({ checked: endsOn });
  await expect(page.locator('.push-switch')).toHaveAttribute('aria-busy', 'false');
}

test('a feed is read page by page, and its button opens its page', async ({ page, enter }) => {
  await enter('demo', '/cabinet/main/notifications');
  await button(page, 'Перейти').click();
  await page.getByRole('button', { name: 'Три Звезды' }).waitFor();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Уведомления' }).click();
  const messages = page.locator('chats-item');
  for (const count of [10, 20, 24]) {
    await expect(messages).toHaveCount(count);
    await messages.last().scrollIntoViewIfNeeded();
  }
  await expect(page.locator('.feed__end')).toHaveCount(0);

  await page.goBack();
  await page.getByRole('button', { name: 'Что нового' }).click();
  await button(page, 'Показать всё').click();
  await expect(button(page, 'Показать всё')).toHaveCount(0);
  await expectAccessible(page);
  await button(page, 'Перевести').click();
  await expect(page).toHaveURL('/cabinet/transfer');
});

test.describe('on a phone', () => {
  test.use({ phone: 'ios' });

  test('a message raises the badge until it is read, and a tap opens where it leads', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', NOTICES);
    await turn(page, true);
    await goTo(page, '/cabinet/main');
    await bank.tell('push', { text: 'Зачислено 700 ₽' });
    await expect(badge(page)).toBeVisible();
    await bank.tell('push', { text: 'Ответ готов', group: 3 });
    await page.locator('.notice', { hasText: 'Ответ готов' }).click();
    await expect(page).toHaveURL('/cabinet/chats');
    await page.getByRole('button', { name: 'Есть непрочитанные' }).dispatchEvent('click');
    await expect(page.locator('chats-item').first()).toContainText('Зачислено 700 ₽');
    await page.goBack();
    await expect(page.getByRole('navigation', { name: 'Разделы' })).toBeVisible();
    await expect(badge(page)).toHaveCount(0);

    const recipient = field(page, 'Телефон получателя');
    await goTo(page, '/cabinet/transfer/phone/fast-payment-system');
    await recipient.fill('+7 921 555-44-18');
    await expect(recipient).toHaveValue(/921/);
    await bank.tell('push', {
      text: 'Пора перевести',
      link: 'from=push&adPath=/cabinet/transfer?instantPay',
    });
    await page.locator('.notice', { hasText: 'Пора перевести' }).click();
    await expect(page).toHaveURL('/cabinet/transfer');

    // The form that waits beneath is another transfer's.
    await button(page, 'По номеру телефона').click();
    await button(page, 'Перевести по номеру телефона').click();
    await expect(recipient).not.toHaveValue(/921/);
  });

  test('a half-filled form waits beneath the loyalty programme that a message has opened', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', NOTICES);
    await turn(page, true);
    await goTo(page, '/cabinet/transfer/phone/fast-payment-system');
    const recipient = field(page, 'Телефон получателя');
    await recipient.fill('+7 921 555-44-18');
    await bank.tell('push', { text: 'Больше бонусов', link: 'from=push&adPath=loyalty' });
    await page.locator('.notice', { hasText: 'Больше бонусов' }).click();
    await expect(page).toHaveURL('/cabinet/main/loyalty');
    await stepBack(page);
    await expect(recipient).toHaveValue(/921/);
  });

  test('a half-filled form waits beneath the page from which it was opened, too', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', NOTICES);
    await turn(page, true);
    const account = field(page, 'Лицевой счёт');
    const open = async (name: string, link?: string) => {
      await bank.tell('push', { text: 'Посмотрите', link, group: 3 });
      await page.locator('.notice', { hasText: 'Посмотрите' }).click();
      await expect(page.locator('.tab-selected', { hasText: name })).toBeVisible();
    };
    await goTo(page, '/cabinet/chats');
    await goTo(page, '/cabinet/payment');
    await goTo(page, '/cabinet/payment/create/Direct||Electricity');
    await open('Платежи', 'from=push&adPath=/cabinet/payment');
    await goTo(page, '/cabinet/payment/create/Direct||Electricity/Direct||svetoch');
    await account.fill('1234');
    const [{ number }] = (await bank.books<Books>('demo')).accounts;
    await bank.tell('other-bank-request', { login: 'demo', amount: 250_000, account: number });
    await open('Платежи', 'from=push&adPath=/cabinet/payment');
    const request = page.getByRole('dialog').filter({ hasText: 'Вы запросили перевод' });
    await button(request, 'Отмена').click();
    await expect(request).toHaveCount(0);
    await open('Главная', 'from=push');
    await open('Чаты');
    for (const step of [/main/, /payment/, /create/]) {
      await page.goBack();
      await expect(page).toHaveURL(step);
    }
    await expect(account).toHaveValue('1234');
  });

  test("every way back leads through what two messages have opened to a vendor's form, and on from it", async ({
    page,
    enter,
    bank,
  }) => {
    const openLoyalty = async () => {
      await bank.tell('push', { text: 'Больше бонусов', link: 'from=push&adPath=loyalty' });
      await page.locator('.notice', { hasText: 'Больше бонусов' }).click();
      await expect(page).toHaveURL(/loyalty(;|$)/);
    };
    await enter('demo', NOTICES);
    await turn(page, true);
    await goTo(page, '/cabinet/payment/create/Direct||Electricity/Direct||svetoch');
    const account = field(page, 'Лицевой счёт');
    await account.fill('1234');
    await openLoyalty();
    await page.getByText('Кешбэк и скидки').click();
    await expect(page).toHaveURL(/partners/);
    await openLoyalty();
    await stepBack(page);
    await expect(page).toHaveURL(/partners$/);
    await page.goBack();
    await expect(page).toHaveURL(/loyalty$/);
    await shownPage(page);
    await swipe(page);
    await expect(account).toHaveValue('1234');
    await stepBack(page);
    await expect(page).toHaveURL(NOTICES);
  });

  test('push follows its switch, and ends at sign-out whatever the provider answers', async ({
    page,
    enter,
    bank,
    expectError,
  }) => {
    expectError(/500/);
    const phone = new PhoneDesk(page);
    const reached = () => bank.tell<number>('push', { text: 'Проверка', login: 'second' });
    const failRemoval = () =>
      bank.next({
        match: '/pushes/api/app/token/delete',
        answer: 'fail',
        errorText: 'Провайдер занят',
      });
    await enter('second', NOTICES);
    await phone.set({ notifications: 'refused' });
    await turn(page, false);
    await button(page, 'Перейти к настройкам').click();
    await button(page, 'Разрешить уведомления').click();
    await expect(pushSwitch(page)).toBeChecked();
    await turn(page, false);
    expect(await reached()).toBe(0);
    await turn(page, true);
    expect(await bank.calls('/app/token')).toHaveLength(2);

    await bank.next({ match: '/pushes/api/app/token/delete', answer: 'late', ms: 9000 });
    await page.locator('push-notifications-item ion-toggle').click();
    await expect(async () => {
      await stepBack(page);
      await expect(page).not.toHaveURL(NOTICES, { timeout: 500 });
    }).toPass({ timeout: 8000 });
    await goTo(page, NOTICES);
    await expect(page.locator('.push-switch')).toHaveAttribute('aria-busy', 'false');
    expect(await reached()).toBe(0);
    await turn(page, true);

    // A sign-out asks the provider a second time.
    for (let refusals = 2; refusals > 0; refusals--) await failRemoval();
    await phone.restart();
    await button(page, 'Выход').click();
    await button(page, 'Да').click();
    await expect.poll(() => bank.calls('/app/token/delete')).toHaveLength(4);
    await expect.poll(() => phone.settings()).toMatchObject({ pushRegistered: false });
    expect(await reached()).toBe(1);
    // The provider still knows the phone, and its message would be there by now.
    await page.waitForTimeout(2000);
    await expect(page.getByText('Проверка')).toHaveCount(0);
  });
});

for (const phone of ['android', 'ios'] as const) {
  test.describe(`money that comes on ${phone} while the client looks on`, () => {
    test.use({ phone });

    test('is on the main page and in an open form once a message tells of it', async ({
      page,
      enter,
      bank,
    }) => {
      const earn = async () => {
        await bank.tell('windfall', { client: 'demo', amount: 7_654_300 });
        for (const text of ['Зачислено 76 543 ₽', 'Поздравляем'])
          await new PhoneDesk(page).push(text);
      };
      await enter('demo');
      await expectTilesMatch(page, await bank.books('demo'));
      await earn();
      await expectTilesMatch(page, await bank.books('demo'));

      await page.getByText('Свои счета').click();
      const source = page.getByRole('combobox').first();
      await field(page, 'Сумма').fill('100');
      await expect(source).toContainText('₽');
      const former = await source.innerText();
      await earn();
      await expect(source).not.toHaveText(former);
      await expect(source).toContainText('₽');
      await expect(field(page, 'Сумма')).toHaveValue('100');
    });
  });
}

test.describe('at the first entry', () => {
  test.use({ phone: 'android', prompts: 'push' });

  test('a phone that forbids notifications is led to its settings, and gets them from then on', async ({
    page,
    open,
    bank,
  }) => {
    await open();
    await new PhoneDesk(page).set({ notifications: 'refused', biometrics: 'none' });
    await signIn(page, 'second');
    await button(page, 'Перейти к настройкам').click();
    await button(page, 'Разрешить уведомления').click();
    await expect.poll(() => bank.tell('push', { text: 'Зачисление', login: 'second' })).toBe(1);
    await expect(badge(page)).toBeVisible();
  });
});

const ways = {
  'signed out': async (page: Page) => {
    await button(page, 'Выход').click();
    await button(page, 'Да').click();
  },
  'lost the PIN': async (page: Page) => {
    await typePin(page, '1111');
    // Until the first PIN has been checked, the keypad takes no more digits.
    await page.getByText('Количество оставшихся попыток: 2').waitFor();
    await typePin(page, '2222');
    await button(page, 'Ок').click();
    await typePin(page, '3333');
  },
};

/** The client "second" gets messages, and then leaves the phone while it has no connection. */
async function leaveOffline(
  page: Page,
  reached: () => Promise<number>,
  way: keyof typeof ways,
): Promise<PhoneDesk> {
  const desk = new PhoneDesk(page);
  await desk.set({ biometrics: 'none' });
  await signIn(page, 'second');
  await expect.poll(reached).toBe(1);
  await goTo(page, '/cabinet/main/settings');
  await button(page, 'Выход').click();
  await expect(page).toHaveURL(/pincode/);
  await desk.set({ network: false });
  await ways[way](page);
  await button(page, 'Повторить попытку').waitFor();
  return desk;
}

for (const [phone, way] of [
  ['android', 'signed out'],
  ['ios', 'signed out'],
  ['android', 'lost the PIN'],
] as const) {
  test.describe(`who has ${way} on ${phone} without a connection`, () => {
    test.use({ phone, prompts: 'push' });

    test('writes nothing to the next client', async ({ page, open, bank }) => {
      const reached = () => bank.tell<number>('push', { text: 'Списание', login: 'second' });
      await open();
      const desk = await leaveOffline(page, reached, way);
      await desk.set({ network: true });
      await button(page, 'Повторить попытку').click();
      await signIn(page, 'demo');
      await expect
        .poll(() => bank.calls('models/lyvFcmService server/initAuthData'))
        .toHaveLength(2);
      expect(await reached()).toBe(0);
    });
  });
}

test.describe('a phone whose client has signed out without a connection', () => {
  test.use({ phone: 'android', prompts: 'push' });

  for (const connection of [
    'is back',
    'is back at the return',
    'is back, but the provider refuses',
  ])
    test(`shows no message once it ${connection}`, async ({ page, open, bank, expectError }) => {
      expectError(/status of/);
      const reached = () => bank.tell<number>('push', { text: 'Списание', login: 'second' });
      await open();
      const desk = await leaveOffline(page, reached, 'signed out');
      const isRefused = connection.endsWith('refuses');
      if (isRefused) {
        await bank.next({
          match: '/pushes/api/app/token/delete',
          answer: 'fail',
          errorText: 'Провайдер занят',
        });
      }
      if (connection.endsWith('return')) await desk.pause();
      await desk.set({ network: true });
      await desk.resume();
      if (isRefused)
        await expect.poll(() => desk.settings()).toMatchObject({ pushRegistered: false });
      else await expect.poll(reached).toBe(0);
    });
});

import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { sendPassword, typeCode } from './sign-in.ts';

const PHONE = '9065557413';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const sent = async (bank: BankDesk, action: string) =>
  (await bank.calls()).filter((call) => call.action === `server/${action}`);

async function confirm(page: Page, code?: string): Promise<void> {
  await typeCode(page, code);
  await button(page, 'Подтвердить').click();
}

test.use({ phone: 'android' });

test('a person becomes a client through the biometric system', async ({
  page,
  open,
  bank,
  expectError,
}) => {
  expectError(/status of (40[01]|50[03])/);
  await open();
  await button(page, 'Зарегистрироваться').click();
  await expectAccessible(page);
  await button(page, 'Регистрация через Госуслуги').click();
  await field(page, 'Номер телефона').pressSequentially(PHONE);
  await page.getByText('Я ознакомлен с условиями обработки').click();
  await expect(button(page, 'Отправить код')).toBeDisabled();
  await page.getByText('Я ознакомлен с условиями обработки').click();

  await button(page, 'Отправить код').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await button(page, 'Отправить код').click();
  await expect.poll(() => bank.messages()).toHaveLength(2);
  await confirm(page, (await bank.code()) === '0000' ? '1111' : '0000');
  await expect(page.getByText('Неверный код')).toBeVisible();
  await button(page, 'Ок').click();
  expect(await sent(bank, 'findClient')).toEqual([]);
  await button(page, 'Отправить код').click();
  await expect.poll(() => bank.messages()).toHaveLength(3);
  await confirm(page);

  await expect(page.getByText('Для регистрации необходимо пройти')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Продолжить').click();
  await button(page, 'Отмена').last().click();
  await expect(page.getByText('Ошибка получения данных от ЕСИА')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await button(page, 'Продолжить').click();
  await button(page, 'Подтвердить').click();

  await expect(field(page, 'Фамилия')).toHaveValue('Орлова');
  await expectAccessible(page);
  await page.getByLabel('Кодовое слово для контакт-центра').fill('Ромашка2026');
  await page.getByText('Адрес регистрации совпадает с адресом места жительства').click();
  await expect(page.getByText('Заполните адрес полностью')).toBeVisible();
  await expect(button(page, 'Продолжить')).toBeDisabled();
  await page.getByPlaceholder('Город, улица').fill('Баумана 12');
  await page.getByRole('option', { name: 'Баумана' }).click();
  await expect(page.getByText('Заполните адрес полностью')).toBeHidden();
  await expect(page.getByLabel('Адрес для почтовых отправлений')).toHaveValue(/Баумана/);
  await bank.next({ match: 'models/lyvUbsService server/createDKBO', answer: 'lose-reply' });
  await button(page, 'Продолжить').click();
  await expect(page.getByText('Повторите попытку')).toBeVisible();
  await button(page, 'Ок').click();
  await button(page, 'Продолжить').click();

  await page.getByRole('button', { name: 'Заявление к присоединению к ДКБО' }).click();
  await expect(page.locator('pdf-page').first()).toContainText('Баумана', { timeout: 60_000 });
  await button(page, 'Закрыть').click();

  const askToSign = async (): Promise<string> => {
    const { length } = await bank.messages();
    await button(page, 'Подписать заявление').click();
    await expect.poll(() => bank.messages()).toHaveLength(length + 1);
    return bank.code();
  };
  const refusedWith = async (text: string) => {
    await expect(page.getByText(text)).toBeVisible();
    await button(page, 'Ок').click();
  };
  await askToSign();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await confirm(page, (await askToSign()) === '0000' ? '1111' : '0000');
  await refusedWith('Неверный код');
  // The bank takes the code, and nobody hears of it.
  const code = await askToSign();
  await bank.next({ match: 'models/lyvUbsService server/signatureDKBO', answer: 'lose-reply' });
  await confirm(page, code);
  await refusedWith('Повторите попытку');
  expect(await sent(bank, 'completeClient')).toEqual([]);

  await bank.next({ match: 'models/lyvUbsService server/completeClient', answer: 'fail' });
  await confirm(page, await askToSign());
  await refusedWith('Сервис временно недоступен');
  // The statement is signed: the next press only completes.
  await button(page, 'Подписать заявление').click();
  await expect(page.getByText('Регистрация успешно завершена!')).toBeVisible();
  const [{ fields }] = await sent(bank, 'createDKBO');
  expect(fields).toMatchObject({
    idClient: expect.any(String),
    phone: PHONE,
    addr: [
      { type: '1', street: 'ул Баумана', house: '12' },
      { type: '2', street: 'ул Баумана', house: '12' },
    ],
  });
  expect(await sent(bank, 'signatureDKBO')).toHaveLength(7);
  await button(page, 'На главную').click();
  await expect(page).toHaveURL(/\/account\/login/);

  const [{ text }] = await bank.messages();
  await sendPassword(page, PHONE, text.split(': ')[1]);
  await typeCode(page);
  await expect(page).toHaveURL(/\/account\/set-new-password/);
});

test('a client who has access is told to sign in', async ({ page, open }) => {
  await open('/account/register');
  await button(page, 'Регистрация через Госуслуги').click();
  await field(page, 'Номер телефона').pressSequentially('9135551234');
  await button(page, 'Отправить код').click();
  await confirm(page);
  await expect(page.getByText('Вы уже являетесь клиентом Банка')).toBeVisible();
});

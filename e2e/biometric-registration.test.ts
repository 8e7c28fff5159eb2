import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { typeCode } from './sign-in.ts';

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
  expectError(/status of (40[01]|500)/);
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
  await button(page, 'Продолжить').click();

  await button(page, 'Подписать заявление').click();
  await expect.poll(() => bank.messages()).toHaveLength(4);
  await confirm(page, (await bank.code()) === '0000' ? '1111' : '0000');
  await expect(page.getByText('Неверный код')).toBeVisible();
  await button(page, 'Ок').click();
  expect(await sent(bank, 'completeClient')).toEqual([]);

  await bank.next({ match: 'models/lyvUbsService server/completeClient', answer: 'fail' });
  await button(page, 'Подписать заявление').click();
  await expect.poll(() => bank.messages()).toHaveLength(5);
  await confirm(page);
  await expect(page.getByText('Сервис временно недоступен')).toBeVisible();
  await button(page, 'Ок').click();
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
  expect(await sent(bank, 'signatureDKBO')).toHaveLength(4);
  await button(page, 'На главную').click();
  await expect(page).toHaveURL(/\/account\/login/);
});

test('a client who has access is told to sign in', async ({ page, open }) => {
  await open('/account/register');
  await button(page, 'Регистрация через Госуслуги').click();
  await field(page, 'Номер телефона').pressSequentially('9135551234');
  await button(page, 'Отправить код').click();
  await confirm(page);
  await expect(page.getByText('Вы уже являетесь клиентом Банка')).toBeVisible();
});

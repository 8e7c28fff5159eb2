import type { Page } from '@playwright/test';
import type { RunningBank } from '../sandbox/server.ts';
import { TestClient } from '../sandbox/test-client.ts';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { passCode, sendPassword, typeCode } from './sign-in.ts';
import { button } from './steps.ts';

const PHONE = '9065557413';
const STATEMENT = 'Заявление к присоединению к ДКБО';

const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const known = (page: Page, name: string) =>
  page.locator('dl > div', { hasText: name }).getByRole('definition');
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
  expectError(/status of 40[01]/);
  await open();
  await button(page, 'Зарегистрироваться').click();
  await expect(button(page, 'Регистрация через Госуслуги')).toBeVisible();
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
  await button(page, 'Ок').click();
  await button(page, 'Продолжить').click();
  await button(page, 'Подтвердить').click();

  await expect(known(page, 'Фамилия')).toHaveText('Орлова');
  await expectAccessible(page);
  await page.getByLabel('Кодовое слово для контакт-центра').fill('Ромашка2026');
  await page.getByText('Адрес регистрации совпадает с адресом места жительства').click();
  await expect(page.getByText('Заполните адрес полностью')).toBeVisible();
  await expect(button(page, 'Продолжить')).toBeDisabled();
  await page.getByPlaceholder('Город, улица').fill('Баумана 12');
  await page.getByRole('option', { name: 'Баумана' }).click();
  await expect(page.getByText('Заполните адрес полностью')).toBeHidden();
  await expect(known(page, 'Адрес для почтовых отправлений')).toHaveText(/Баумана/);
  await button(page, 'Продолжить').click();

  await page.getByRole('button', { name: STATEMENT }).click();
  await expect(page.locator('pdf-page').first()).toContainText('Баумана', { timeout: 60_000 });
  await button(page, 'Закрыть').click();
  await button(page, 'Подписать заявление').click();
  await expect.poll(() => bank.messages()).toHaveLength(4);
  await confirm(page);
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
  // Read on the phone: a message still on its way would be taken for the code of the sign-in.
  const message = await page.getByText('Временный пароль: ').innerText();
  await button(page, 'На главную').click();
  await expect(page).toHaveURL(/\/account\/login/);

  await sendPassword(page, PHONE, message.split(': ')[1]);
  await passCode(page);
  await expect(page).toHaveURL(/\/account\/set-new-password/);
});

/** The secret of a person whom the biometric system has identified. */
async function identify(bank: RunningBank): Promise<string> {
  const client = new TestClient(bank);
  const { body } = await client.act('models/user', 'createSession');
  client.sessionId = body.data.response.sessionId;
  const Clientphone = `7${PHONE}`;
  await client.act('models/lyvUbsService', 'sendDynamicCode', { Clientphone });
  await client.act('models/lyvUbsService', 'checkDynamicCode', { Code: await client.code() });
  const found = await client.act('models/lyvUbsService', 'findClient', { Clientphone });
  return found.body.data.response.Link.split('=')[1];
}

test('a statement is signed once, whatever becomes of the code and the answers', async ({
  page,
  open,
  bank,
  runningBank,
  expectError,
}) => {
  const askToSign = async (): Promise<string> => {
    const { length } = await bank.messages();
    await button(page, 'Подписать заявление').click();
    await expect.poll(() => bank.messages()).toHaveLength(length + 1);
    return bank.code();
  };
  const told = async (text: string) => {
    await expect(page.getByText(text)).toBeVisible();
    await button(page, 'Ок').click();
  };
  expectError(/status of (400|50[03])/);
  await bank.next({ match: 'models/lyvUbsService server/getQuestionnaire', answer: 'fail' });
  await open(`/ubs?res_secret=${await identify(runningBank)}`);
  await button(page, 'Повторить').click();
  await page.getByLabel('Кодовое слово для контакт-центра').fill('Ромашка2026');
  await bank.next({ match: 'models/lyvUbsService server/createDKBO', answer: 'lose-reply' });
  await button(page, 'Продолжить').click();
  await told('Повторите попытку');
  await button(page, 'Продолжить').click();

  await askToSign();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await confirm(page, (await askToSign()) === '0000' ? '1111' : '0000');
  await told('Неверный код');
  // The bank takes the code, and nobody hears of it.
  const code = await askToSign();
  await bank.next({ match: 'models/lyvUbsService server/signatureDKBO', answer: 'lose-reply' });
  await confirm(page, code);
  await told('Повторите попытку');
  expect(await sent(bank, 'completeClient')).toEqual([]);

  await bank.next({ match: 'models/lyvUbsService server/completeClient', answer: 'fail' });
  await confirm(page, await askToSign());
  await told('Сервис временно недоступен');
  const signings = await sent(bank, 'signatureDKBO');
  await button(page, 'Подписать заявление').click();
  await expect(page.getByText('Регистрация успешно завершена!')).toBeVisible();
  expect(await sent(bank, 'signatureDKBO')).toHaveLength(signings.length);
  await expect(page).toHaveURL(/\/ubs$/);
  // The page before would identify the new client once more.
  await button(page, 'Назад').click();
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

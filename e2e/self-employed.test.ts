import type { Locator, Page } from '@playwright/test';
import decodeQR from 'qr/decode.js';
import { publicServant } from '../sandbox/areas/self-employed/dictionaries.ts';
import { clients } from '../sandbox/books/seed/clients.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings, CODE_ANSWER } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { shownPage } from './shown-page.ts';
import { goTo, typeCode } from './sign-in.ts';
import {
  button,
  choose,
  dialog,
  DONE,
  field,
  giveCode,
  lastOperation,
  tap,
} from './transfer-steps.ts';

const MAIN = '/cabinet/self-employed/main';
const [, second, novice] = clients;

interface Receipt {
  receiptId: string;
  totalAmount: number;
  link: string;
  cancelationTime?: string;
  statementId?: string;
}

/** What the tax service answers, as the bank passes it on. */
async function ask<Reply>(bank: BankDesk, path: string, body: object): Promise<Reply> {
  const reply = await fetch(`${bank.url}/szn/api/${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  const text = await reply.text();
  return (text ? JSON.parse(text) : null) as Reply;
}

const receiptsOf = (bank: BankDesk, inn: string) =>
  ask<Receipt[]>(bank, 'income/get-income', { inn, from: '2000', to: '3000' });

const text = (page: Page, words: string | RegExp) =>
  page.getByText(words).filter({ visible: true }).first();

/** An amount as the section writes it, with whatever blanks. */
const money = (roubles: number) =>
  new RegExp(
    `^${roubles
      .toFixed(2)
      .replace(/\B(?=(\d{3})+\.)/g, '\\s')
      .replace('.', ',')}`,
  );

async function leaveMessage(page: Page, words: string): Promise<void> {
  const message = dialog(page, words);
  await message.getByRole('button').last().click();
  await expect(message).toHaveCount(0);
}

/** Each tab is a page of its own: the former one has gone when this is over. */
async function openTab(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name }).filter({ visible: true }).click();
  await expect(page.getByRole('tab', { name, selected: true })).toBeVisible();
  await shownPage(page);
}

/** Reads a code as a camera would: from its dots on the screen. */
async function scan(code: Locator): Promise<string> {
  const image = await code.evaluate(async (svg) => {
    const [side, canvas] = [360, document.createElement('canvas')];
    canvas.width = canvas.height = side;
    const picture = new Image();
    picture.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(svg))}`;
    await picture.decode();
    const context = canvas.getContext('2d');
    context?.drawImage(picture, 0, 0, side, side);
    return { side, dots: [...(context?.getImageData(0, 0, side, side).data ?? [])] };
  });
  return decodeQR({ width: image.side, height: image.side, data: Uint8Array.from(image.dots) });
}

async function chooseToday(page: Page): Promise<void> {
  await field(page, 'Дата продажи').click();
  const today = new Date().toLocaleDateString('ru-RU', {
    day: 'numeric',
    month: 'long',
    year: 'numeric',
    timeZone: 'Europe/Moscow',
  });
  const day = new RegExp(`^${today.replace(/\s*г\.$/, '')}`);
  await page.getByRole('dialog').getByRole('gridcell', { name: day }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('a client registers, issues a receipt, sends it to the buyer and cancels it', async ({
    page,
    bank,
    enter,
    expectError,
  }) => {
    expectError(/status of 400/);
    await enter('novice');
    await dialog(page, 'Отсутствует счет').getByRole('button', { name: 'Закрыть' }).click();
    await goTo(page, MAIN);
    await expect(page).toHaveURL(/self-employed\/enter/);
    await expectAccessible(page, 'ion-app');
    await tap(page, 'Продолжить');
    await choose(page, 'Регион деятельности', 'Московская область');
    await page.getByRole('combobox', { name: 'Вид деятельности' }).click();
    await page.getByRole('option', { name: 'Кондитер' }).click();
    await page.getByRole('option', { name: 'Фотограф' }).click();
    await tap(page, 'Применить');
    await expectAccessible(page, 'ion-app');
    await tap(page, 'Зарегистрироваться');
    await expect(text(page, 'Успешная регистрация')).toBeVisible();
    expect((await bank.calls('post-registration')).map(({ fields }) => fields)).toEqual([
      {
        inn: novice.inn,
        phone: novice.phone,
        oktmo: '46000000',
        activities: ['17', '44'],
        customerId: novice.customerId,
        firstName: novice.name,
        secondName: novice.surname,
        birthDate: `${novice.birthday}T00:00:00.000Z`,
      },
    ]);

    await tap(page, 'Приступить к работе');
    await expect(text(page, 'Для этого нажмите кнопку «Новый чек»')).toBeVisible();
    await tap(page, 'Новый чек');
    await chooseToday(page);
    await field(page, 'Наименование').fill('Торт «Медовик»');
    await field(page, 'Цена').fill('150,50');
    // The key that puts the keyboard away must not register half a receipt.
    await field(page, 'Цена').press('Enter');
    await field(page, 'Количество').fill('2');
    await expect(text(page, /301,00/)).toBeVisible();
    await expectAccessible(page, 'ion-app');
    await tap(page, 'Создать чек');

    await expect(text(page, 'Чек зарегистрирован')).toBeVisible();
    const [receipt] = await receiptsOf(bank, novice.inn);
    expect(receipt.totalAmount).toBe(301);
    expect(await scan(page.locator('self-employed-qr-code svg'))).toBe(receipt.link);
    await expectAccessible(page, 'ion-app');

    await tap(page, 'Отправить клиенту');
    await tap(page, 'Отправить в СМС');
    await tap(page, 'Отправить чек');
    await expect(text(page, /обязательно для заполнения/)).toBeVisible();
    await field(page, 'Номер или имя получателя').pressSequentially('9215554418');
    await tap(page, 'Отправить чек');
    await dialog(page, 'Новое сообщение').getByRole('button', { name: 'Отправить' }).click();
    const [message] = await new PhoneDesk(page).texts();
    expect(message.to).toBe('+7 (921) 555-44-18');
    expect(message.text).toMatch(/^Ваш чек от .*, сумма 301,00 ₽, №/);
    expect(message.text).toContain(receipt.link);

    await tap(page, /Торт «Медовик»/);
    await tap(page, 'Аннулировать чек');
    await expect(button(page, 'Аннулировать чек').last()).toBeDisabled();
    await page.getByText('Возврат средств').click();
    await tap(page, 'Аннулировать чек');
    await dialog(page, 'Это приведет к пересчету налога.')
      .getByRole('button', { name: 'Аннулировать', exact: true })
      .click();
    await expect(text(page, 'Чек аннулирован')).toBeVisible();
    await expect(button(page, 'Аннулировать чек')).toHaveCount(0);
    await tap(page, 'Закрыть');
    await expect(text(page, 'Аннулированный')).toBeVisible();
    expect((await receiptsOf(bank, novice.inn)).map((one) => !!one.cancelationTime)).toEqual([
      true,
    ]);
  });
});

test('a refused registration is explained, and one that exists is connected once it is confirmed', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 400/);
  await page.clock.install();
  await enter('second', MAIN);
  await tap(page, 'Продолжить');
  await openTab(page, 'Я уже самозанятый');
  await expect(text(page, 'Постановка на учет ФНС не требуется')).toBeVisible();
  await choose(page, 'Регион деятельности', 'Санкт-Петербург');
  await page.getByRole('combobox', { name: 'Вид деятельности' }).click();
  await page.getByRole('option', { name: 'Ремонт бытовой техники' }).click();
  await tap(page, 'Применить');
  await field(page, 'ИНН плательщика').fill(publicServant);
  await tap(page, 'Подключить сервис');
  await expect(text(page, /Государственные служащие не могут/)).toBeVisible();
  await page.goBack();

  await field(page, 'ИНН плательщика').fill(second.inn);
  await tap(page, 'Подключить сервис');
  await expect(text(page, 'Для завершения регистрации')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  const asked = () => bank.calls('check-status');
  // The clock also runs by itself, so a slow journey may see a question more.
  await expect(async () => {
    await page.clock.fastForward(5000);
    await expect(text(page, 'Успешная регистрация')).toBeVisible({ timeout: 1000 });
  }).toPass();
  const { length: questions } = await asked();
  await tap(page, 'Приступить к работе');
  await expect(text(page, 'История чеков')).toBeVisible();
  await page.clock.fastForward(20_000);
  expect(await asked()).toHaveLength(questions);
  expect(await bank.calls('post-registration')).toHaveLength(0);
  await tap(page, 'Назад');
  await expect(page).toHaveURL('/cabinet/other');
});

test('a receipt is made of a payment for an earlier sale, which can be used once', async ({
  page,
  bank,
  enter,
}) => {
  const [demo] = clients;
  await enter('demo', MAIN);
  const before = await receiptsOf(bank, demo.inn);
  await tap(page, 'Новый чек');
  await openTab(page, 'Из выписки');
  await tap(page, /Текущий счёт/);
  await expect(button(page, 'Создать чек')).toBeDisabled();
  // The newest lessons still wait for their receipts.
  const newest = button(page, /Илья Романович К/).first();
  await newest.click();
  await expectAccessible(page, 'ion-app');
  await tap(page, 'Создать чек');
  await expect(field(page, 'Наименование')).toHaveValue(/^Илья Романович К\., Занятие английским/);
  await expect(field(page, 'Цена')).toHaveValue(/^1\s800,50$/);
  await field(page, 'Дата продажи').click();
  const calendar = page.getByRole('dialog');
  for (let month = 0; month < 2; month++)
    await calendar.getByRole('button', { name: 'Предыдущий месяц' }).click();
  await calendar.getByRole('gridcell', { name: /^10 / }).click();
  await expect(calendar).toHaveCount(0);
  await tap(page, 'Создать чек');
  await expect(text(page, 'Чек зарегистрирован')).toBeVisible();

  const [created, ...more] = (await receiptsOf(bank, demo.inn)).slice(before.length);
  expect(more).toEqual([]);
  expect(created.totalAmount).toBe(1800.5);
  expect(created.statementId).toMatch(/^1800\.5_\d{13}$/);

  // Below the receipt lies the statement, not the form.
  await page.goBack();
  await expect(newest).toContainText('Чек создан');
  await expect(newest).toBeDisabled();
  await expect(button(page, 'Создать чек')).toBeDisabled();
  await expectAccessible(page, 'ion-app');
});

test('a half-typed or refused receipt outlasts a look at the other tab, and a new one begins empty', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 500/);
  const [demo] = clients;
  await enter('demo', MAIN);
  const before = await receiptsOf(bank, demo.inn);
  await tap(page, 'Новый чек');
  await field(page, 'Наименование').fill('Перевод');
  await page.goBack();
  await tap(page, 'Новый чек');
  await expect(field(page, 'Наименование')).toHaveValue('');
  await chooseToday(page);
  await choose(page, 'Источник дохода', 'Иностранная организация');
  await field(page, 'Заказчик').fill('Acme');
  await field(page, 'Наименование').fill('Урок');
  await field(page, 'Цена').fill('700');
  const lookAtTheOtherTab = async () => {
    await openTab(page, 'Из выписки');
    await openTab(page, 'Вручную');
    await expect(field(page, 'Заказчик')).toHaveValue('Acme');
  };
  await lookAtTheOtherTab();
  await bank.next({ match: '/szn/api/income/post-income', answer: 'fail' });
  await tap(page, 'Создать чек');
  await leaveMessage(page, 'Операция не удалась');
  await lookAtTheOtherTab();
  await tap(page, 'Создать чек');
  await expect(text(page, 'Чек зарегистрирован')).toBeVisible();
  const created = (await receiptsOf(bank, demo.inn)).slice(before.length);
  expect(created.map(({ totalAmount }) => totalAmount)).toEqual([700]);
});

test('income by month, both references, the autopayment and the end of the service', async ({
  page,
  bank,
  enter,
}) => {
  const [demo] = clients;
  await enter('demo', MAIN);
  await tap(page, 'Доход и налоги');
  await tap(page, 'Информация о доходе');
  const now = new Date();
  const month = new Date(now.getFullYear(), now.getMonth() - 1, 1);
  const name = month.toLocaleDateString('ru-RU', { month: 'long' });
  await page.getByRole('combobox').last().click();
  await page.getByRole('option', { name: String(month.getFullYear()) }).click();
  await page.getByRole('combobox').first().click();
  await page.getByRole('option', { name: new RegExp(name, 'i') }).click();
  const { totalAmount, tax } = await ask<{ totalAmount: number; tax: number }>(
    bank,
    'income/get-income-for-period',
    {
      inn: demo.inn,
      taxPeriodId: `${month.getFullYear()}${String(month.getMonth() + 1).padStart(2, '0')}`,
    },
  );
  for (const sum of [totalAmount, tax]) {
    await expect(text(page, money(sum))).toBeVisible();
  }
  await expectAccessible(page, 'ion-app');

  for (const title of [
    'Справка о доходах',
    'Справка о постановке на учет в качестве самозанятого',
  ]) {
    await goTo(page, `${MAIN}/reference`);
    await tap(page, new RegExp(title));
    await tap(page, 'Сформировать');
    await tap(page, /\.pdf$/);
    await expect(dialog(page, title)).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }

  await goTo(page, `${MAIN}/autopay`);
  await tap(page, 'Подключить');
  await expect(text(page, /обязательно для заполнения/)).toBeVisible();
  await choose(page, 'Источник списания', 'Текущий счёт');
  await tap(page, 'Подключить');
  await leaveMessage(page, 'Платеж успешно подключен');
  await tap(page, 'Изменить счет');
  await dialog(page, 'Редактирование').getByRole('combobox').click();
  await page.getByRole('option', { name: 'На отпуск' }).click();
  await tap(page, 'Сохранить');
  await leaveMessage(page, 'Платеж успешно изменен');
  await expect(page.getByRole('combobox', { name: 'Источник списания' })).toContainText(
    'На отпуск',
  );
  await expectAccessible(page, 'ion-app');
  await goTo(page, MAIN);
  await expect(text(page, 'Автоплатеж подключен')).toBeVisible();
  await goTo(page, `${MAIN}/autopay`);
  await tap(page, 'Отключить');
  await leaveMessage(page, 'Платеж успешно отключен');
  expect(await bank.calls('CB_CREATEAUTOPAYMENT')).toHaveLength(2);
  expect(await bank.calls('CB_STOPAUTOPAYMENT')).toHaveLength(2);

  await goTo(page, MAIN);
  await tap(page, 'Профиль и сервис');
  await tap(page, 'Отключить сервис');
  await expect(button(page, 'Применить')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await tap(page, 'Применить');
  await expect(text(page, 'Сервис отключён')).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/cabinet/other');
  await goTo(page, MAIN);
  await expect(text(page, 'Добро пожаловать в личный кабинет самозанятого')).toBeVisible();
});

interface Due {
  id: string;
  statementId?: string;
}

async function duesOf(bank: BankDesk): Promise<Due[]> {
  const { taxChargeList, krsbList } = await ask<Record<string, Due[]>>(
    bank,
    'income/get-accruals-and-debts-for-user',
    { inn: clients[0].inn },
  );
  return [...taxChargeList, ...krsbList];
}

/** From a list of documents to the last button; the account is chosen. */
async function prepareTax(page: Page): Promise<void> {
  // By the document's number.
  await tap(page, /^1820/);
  await expect(button(page, 'Оплатить')).toBeDisabled();
  await choose(page, 'Источник списания', 'Текущий счёт');
}

test('a tax and a debt are paid once, and are on their way then', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 500/);
  await enter('demo', MAIN);
  await tap(page, 'Оплатить налог');
  await prepareTax(page);
  await tap(page, 'Реквизиты и информация по платежу');
  await expect(text(page, '18201061201010000510')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await tap(page, 'Оплатить');
  await giveCode(page);
  await expect(dialog(page, DONE)).toContainText('Платёжное поручение');
  await expect(dialog(page, DONE)).toContainText(/Комиссия:\s*0/);
  await expect(dialog(page, DONE)).not.toContainText('Не платите повторно');
  await expect(page).toHaveURL('/cabinet/payment');
  const [tax] = await duesOf(bank);
  const paid = await lastOperation(bank);
  expect(tax.statementId).toBe(paid.orderId);
  await tap(page, 'Вернуться на главную');
  await expect(text(page, 'Платеж в обработке')).toBeVisible();

  await tap(page, 'Доход и налоги');
  await tap(page, 'Налоги');
  await tap(page, /Платеж в обработке/);
  await expect(text(page, 'Оплата налога')).toBeVisible();
  await expect(button(page, 'Оплатить')).toBeDisabled();

  // The report fails: the tax service knows nothing of this payment, and the client must not pay again.
  await bank.next({ match: '/szn/api/income/pay-debt', answer: 'fail' });
  await goTo(page, `${MAIN}/tax-pay/penalty-debt-list`);
  await prepareTax(page);
  await tap(page, 'Оплатить');
  await giveCode(page);
  await expect(dialog(page, DONE)).toContainText('Не платите повторно');
  await tap(page, 'Вернуться на главную');
  await goTo(page, `${MAIN}/tax-pay/penalty-debt-list`);
  await tap(page, /^1820/);
  await expect(text(page, 'Платеж в обработке')).toBeVisible();
  await expect(button(page, 'Оплатить')).toBeDisabled();
  const reported = async () => (await duesOf(bank)).filter((due) => due.statementId).length;
  expect(await reported()).toBe(1);

  // The next session finds the payment in the bank's history, and the tax service hears of it again.
  await enter('demo', `${MAIN}/tax-pay/penalty-debt-list`);
  await tap(page, /^1820/);
  await expect(text(page, 'Платеж в обработке')).toBeVisible();
  await expect(button(page, 'Оплатить')).toBeDisabled();
  await expect.poll(reported).toBe(2);
});

for (const { login, finds, url } of [
  { login: 'demo', finds: 'Новый чек', url: MAIN },
  { login: 'novice', finds: 'Добро пожаловать', url: '/cabinet/self-employed/enter' },
]) {
  test(`the section opens before the bank has named the status of ${login}`, async ({
    page,
    bank,
    enter,
  }) => {
    await enter(login, '/cabinet/other');
    await bank.next({ match: '/szn/api/account/get-user-bank-status', answer: 'held' });
    await tap(page, 'Самозанятые');
    await expect(page).toHaveURL(MAIN);
    await expect(page.getByRole('heading', { name: 'Личный кабинет' })).toBeVisible();
    await expect(text(page, /^Не удалось/)).toHaveCount(0);
    await bank.release();
    await expect(text(page, finds)).toBeVisible();
    await expect(page).toHaveURL(url);
    await page.goBack();
    await expect(page).toHaveURL('/cabinet/other');
  });
}

for (const { to, endsAt } of [
  { to: 'Новый чек', endsAt: '/cabinet/self-employed/enter' },
  { to: 'Назад', endsAt: '/cabinet/other' },
]) {
  test(`a late refusal of the section leaves who has tapped "${to}" meanwhile at ${endsAt}`, async ({
    page,
    bank,
    enter,
  }) => {
    await enter('novice', '/cabinet/other');
    await bank.next({ match: '/szn/api/account/get-user-bank-status', answer: 'held' });
    await tap(page, 'Самозанятые');
    await expect(page).toHaveURL(MAIN);
    await tap(page, to);
    await expect(page).toHaveURL(/check-create|other/);
    await bank.release();
    await page.waitForTimeout(1000);
    await expect(page).toHaveURL(endsAt);
    if (endsAt === '/cabinet/other') return;
    await page.goBack();
    await expect(page).toHaveURL('/cabinet/other');
  });
}

badEndings('a receipt', {
  call: '/szn/api/income/post-income',
  prepare: async (page) => {
    await goTo(page, `${MAIN}/check-create`);
    await chooseToday(page);
    await field(page, 'Наименование').fill('Перевод договора');
    await field(page, 'Цена').fill('1200');
    return button(page, 'Создать чек');
  },
  measure: async (_, bank) => (await receiptsOf(bank, clients[0].inn)).length,
  done: 'Чек зарегистрирован',
  // The second by the bank's texts for error codes, once they have come.
  refusal: { answer: 'fail', shown: /Что-то пошло не так|Сервис временно недоступен/ },
  doneElsewhere: null,
});

badEndings('paying a tax', {
  call: CODE_ANSWER,
  prepare: async (page) => {
    await goTo(page, `${MAIN}/tax-pay/tax-list`);
    await prepareTax(page);
    await tap(page, 'Оплатить');
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  measure: async (_, bank) => (await bank.operations('demo')).length,
  done: DONE,
  doneElsewhere: null,
  movesMoney: true,
});

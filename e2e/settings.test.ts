import { rmSync, writeFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { lookAt, takePhoto } from './photo.ts';
import { goTo, signIn, typeCode, typePin } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { button, text } from './steps.ts';

const SETTINGS = '/cabinet/main/settings';

const row = (page: Page, name: string) => page.getByRole('button', { name });
const field = (page: Page, label: string) =>
  page.getByRole('textbox', { name: label, exact: true });
const level = (page: Page, shields: string) => page.getByRole('img', { name: shields });
const warning = (page: Page) => page.getByRole('img', { name: 'Требует внимания', exact: true });
const scan = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(name) });
const sent = async (bank: BankDesk, call: string) =>
  (await bank.calls(call)).map(({ fields }) => fields as Record<string, unknown>);

async function leaveMessage(page: Page, words: string): Promise<void> {
  const dialog = page.getByRole('dialog').filter({ hasText: words });
  await dialog.getByRole('button').last().click();
  await expect(dialog).toHaveCount(0);
}

async function typePasswords(page: Page, former: string, password: string): Promise<void> {
  await field(page, 'Старый пароль').fill(former);
  await field(page, 'Новый пароль').fill(password);
  await field(page, 'Повторите новый пароль').fill(password);
}

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('after a new login and a new password the PIN still lets the client in, without a code', async ({
    page,
    bank,
    enter,
  }) => {
    await enter('demo', `${SETTINGS}/security`);
    await row(page, 'Изменить логин').click();
    await expect(field(page, 'Логин')).toHaveValue('demo');
    await expectAccessible(page, 'ion-app');
    await field(page, 'Логин').fill('maria');
    await button(page, 'Сохранить').click();
    await leaveMessage(page, 'Новый логин (текстовый псевдоним) успешно сохранен');
    await expect(button(page, 'Сохранить')).toBeDisabled();

    await stepBack(page);
    await row(page, 'Изменить пароль').click();
    await typePasswords(page, 'Demo-2026', 'Summer-2027');
    await expect(button(page, 'Сохранить')).toBeEnabled();
    await expectAccessible(page, 'ion-app');
    await button(page, 'Сохранить').click();
    await leaveMessage(page, 'Новый пароль успешно сохранен');
    await expect(field(page, 'Новый пароль')).toHaveValue('');
    await expect.poll(() => bank.calls('delete-key')).toHaveLength(2);

    await new PhoneDesk(page).restart();
    await typePin(page);
    await expect(page).toHaveURL('/cabinet/main');
    expect((await sent(bank, 'models/user server/doLogon')).at(-1)).toMatchObject({
      login: 'maria',
    });
    expect(await bank.messages(), 'the one code of the first sign-in').toHaveLength(1);
  });

  test('biometrics are switched on and off, and stay off until the phone knows a finger', async ({
    page,
    enter,
  }) => {
    const phone = new PhoneDesk(page);
    const biometrics = page.getByRole('switch', { name: 'Вход по биометрии' });
    const stored = () =>
      page.evaluate(`localStorage['myApp_storage__application.touch_id_enabled']`);
    await enter('second', `${SETTINGS}/security`);
    await biometrics.click();
    await expect(level(page, '2 из 3')).toBeVisible();
    expect(await stored()).toBe('true');
    await expectAccessible(page, 'ion-app');
    await biometrics.click();
    await expect(level(page, '1 из 3')).toBeVisible();
    await biometrics.click();
    await expect(level(page, '2 из 3')).toBeVisible();

    await phone.pause();
    await phone.set({ biometrics: 'not enrolled' });
    await phone.resume();
    await expect(level(page, '1 из 3')).toBeVisible();
    await biometrics.click();
    await button(page, 'Настроить').click();
    await expect(page.getByRole('dialog', { name: 'Настройки телефона' })).toBeVisible();
    expect(await stored()).toBe('false');
    await expect(page.locator('ion-toggle')).not.toHaveClass(/toggle-checked/);
  });
});

test.describe('on an iPhone', () => {
  test.use({ phone: 'ios' });

  test('after lost replies the stored sign-in follows the login, and a former password leads to the form', async ({
    page,
    bank,
    enter,
    expectError,
  }) => {
    expectError(/net::ERR_|status of [45]\d\d/);
    await enter('second', `${SETTINGS}/auth-methods`);
    await expect(page.getByRole('switch', { name: 'Вход по биометрии' })).toBeVisible();
    await expectAccessible(page, 'ion-app');
    await row(page, 'Изменить логин и пароль').click();
    await text(page, 'Логин (текстовый псевдоним)').click();
    await field(page, 'Логин').fill('petr');
    await expectAccessible(page, 'ion-app');
    await bank.next({ match: 'models/user server/setAlias', answer: 'lose-reply' });
    await button(page, 'Сохранить').first().click();
    await leaveMessage(page, 'какой логин действует');
    await expect(field(page, 'Логин')).toHaveValue('petr');
    await new PhoneDesk(page).restart();
    await typePin(page);
    await expect(page).toHaveURL('/cabinet/main');

    await goTo(page, `${SETTINGS}/auth-methods/password`);
    await typePasswords(page, 'Second-2026', 'Summer-2027');
    await bank.next({ match: 'models/user server/setPassword', answer: 'lose-reply' });
    await button(page, 'Сохранить').click();
    await leaveMessage(page, 'войдите по логину и новому паролю');
    await new PhoneDesk(page).restart();
    await typePin(page);
    await expect(page).toHaveURL(/\/account/);
  });
});

test('a passport of three pages is handed in and then found under check', async ({
  page,
  bank,
  enter,
}) => {
  await bank.tell('passport', { login: 'second', isExpired: true });
  await enter('second', SETTINGS);
  await expect(warning(page)).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await row(page, 'Мои данные').click();
  await expect(row(page, 'Паспорт')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await row(page, 'Паспорт').click();
  const names = ['1.png', '2.PDF', '3.jpg'];
  await page.locator('input[type=file]').setInputFiles(names.map(scan));
  await expectAccessible(page, 'ion-app');
  await button(page, 'Отправить на проверку').click();
  await leaveMessage(page, 'Данные успешно отправлены в Банк на проверку');
  await expect(page).toHaveURL('/cabinet/main');
  const [{ files }] = await sent(bank, 'models/lyvFileService server/uploadAllPassport');
  expect(files).toMatchObject(
    names.map((filename, place) => ({ filename, scanCount: String(place) })),
  );

  await goTo(page, `${SETTINGS}/client-info/passport`);
  await expect(text(page, 'Данные паспорта находятся на проверке')).toBeVisible();
  await expect(button(page, 'Отправить на проверку')).toHaveCount(0);
});

test('three photographed pages of a passport, too large for the bank, arrive smaller and upright', async ({
  page,
  bank,
  enter,
}) => {
  await enter('second', `${SETTINGS}/client-info/passport`);
  const buffer = await takePhoto(page);
  const names = ['1.jpg', '2.jpg', '3.jpg'];
  expect(buffer.length * names.length).toBeGreaterThan(10 * 1024 * 1024);
  const photos = names.map((name) => ({ name, mimeType: 'image/jpeg', buffer }));
  await page.locator('input[type=file]').setInputFiles(photos);
  await expect(text(page, '3 из 3')).toBeVisible({ timeout: 60_000 });
  await button(page, 'Отправить на проверку').click();
  await leaveMessage(page, 'Данные успешно отправлены в Банк на проверку');
  const [{ files }] = await sent(bank, 'models/lyvFileService server/uploadAllPassport');
  const pages = files as { filename: string; base64: string }[];
  expect(pages.map(({ filename }) => filename)).toEqual(names);
  for (const { base64 } of pages) {
    expect(await lookAt(page, base64)).toEqual({ width: 2449, height: 3265, isTopRed: true });
  }
});

test('a scan that was deleted since it was chosen is asked for again', async ({
  page,
  bank,
  enter,
}, journey) => {
  const path = journey.outputPath('разворот.png');
  writeFileSync(path, 'scan');
  await bank.tell('passport', { login: 'second', isExpired: true });
  await enter('second', `${SETTINGS}/client-info/passport`);
  await page.locator('input[type=file]').setInputFiles(path);
  rmSync(path);
  await button(page, 'Отправить на проверку').click();
  await leaveMessage(
    page,
    'Не удалось прочитать файл «разворот.png». Удалите его и приложите еще раз',
  );
  writeFileSync(path, 'scan');
  await button(page, 'Удалить разворот.png').click();
  await page.locator('input[type=file]').setInputFiles(path);
  await button(page, 'Отправить на проверку').click();
  await leaveMessage(page, 'Данные успешно отправлены в Банк на проверку');
});

test('six files are refused and stay chosen', async ({ page, bank, enter }) => {
  await enter('second', `${SETTINGS}/client-info/passport`);
  await page
    .locator('input[type=file]')
    .setInputFiles([1, 2, 3, 4, 5, 6].map((n) => scan(`page-${n}.png`)));
  await button(page, 'Отправить на проверку').click();
  await leaveMessage(page, 'Нельзя загрузить более 5 файлов');
  await expect(text(page, 'page-6')).toBeVisible();
  expect(await bank.calls('models/lyvFileService server/uploadAllPassport')).toEqual([]);
});

test('a client who has gone elsewhere while a passport was sent stays there', async ({
  page,
  bank,
  enter,
}) => {
  await enter('second', `${SETTINGS}/client-info/passport`);
  await page.locator('input[type=file]').setInputFiles(scan('1.png'));
  const match = 'models/lyvFileService server/uploadAllPassport';
  await bank.next({ match, answer: 'late', ms: 1500 });
  await button(page, 'Отправить на проверку').click();
  await goTo(page, '/cabinet/main/accounts-and-cards');
  await leaveMessage(page, 'Данные успешно отправлены в Банк на проверку');
  await expect(page).toHaveURL('/cabinet/main/accounts-and-cards');
});

test('a new e-mail address carries its warning until its letter is confirmed', async ({
  page,
  bank,
  enter,
  open,
}) => {
  await enter('novice', `${SETTINGS}/client-info`);
  await row(page, 'Введите e-mail').click();
  await field(page, 'E-mail').fill('daria@example.com');
  await text(page, 'Я даю согласие').click();
  await expectAccessible(page, 'ion-app');
  await button(page, 'Подтвердить').click();
  await expect(text(page, 'отправленное Вам по адресу daria@example.com')).toBeVisible();
  await button(page, 'На главную').click();
  await expect(page).toHaveURL('/cabinet/main');
  expect(await sent(bank, 'CB_REQUESTMAILCONFIRMATION')).toMatchObject([
    { MAIL: 'daria@example.com', ADVERTAGREE: 1 },
  ]);

  await goTo(page, `${SETTINGS}/client-info`);
  await expect(row(page, 'daria@example.com')).toBeVisible();
  await expect(warning(page)).toBeVisible();
  await bank.tell('confirm-email', { login: 'novice' });
  await open(`${SETTINGS}/client-info`);
  await expect(row(page, 'daria@example.com')).toBeVisible();
  await expect(warning(page)).toHaveCount(0);
});

test('the security test is failed, then passed, and earns a shield', async ({ page, enter }) => {
  const answer = async (...answers: string[]) => {
    for (const words of answers) {
      await text(page, words).click();
      await expect(page.locator('.radio-button_rect__description')).toHaveCount(0);
      await button(page, 'Ответить').dblclick();
      await expect(page.locator('.radio-button_rect__description')).toHaveCount(1);
      await button(page, 'Далее').click();
    }
  };
  await enter('second', SETTINGS);
  await row(page, 'Безопасность').click();
  await expect(level(page, '1 из')).toBeVisible();
  await row(page, 'Тест по безопасности').click();
  await answer('Положу трубку', 'Закрою страницу', 'Подождать до завтра');
  await expect(text(page, 'Правильные ответы: 2 из 3')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await button(page, 'Пройти еще раз').click();
  await answer('Положу трубку', 'Закрою страницу', 'Позвонить в банк и закрыть');
  await expect(text(page, 'Тест пройден')).toBeVisible();
  await button(page, 'Завершить тест').click();
  await expect(level(page, '2 из')).toBeVisible();
  await stepBack(page);
  await expect(page).toHaveURL(SETTINGS);
});

test('a code word is set, survives a closed dialog and a wrong code, and is deleted', async ({
  page,
  bank,
  enter,
}) => {
  const codeword = page.getByRole('switch', { name: 'Кодовое слово' });
  const switchOff = async () => {
    await codeword.click();
    await button(page, 'Отключить').click();
    await page.getByRole('group', { name: 'Код', exact: true }).waitFor();
  };
  await enter('second', `${SETTINGS}/security`);
  await row(page, 'Кодовое слово').click();
  await codeword.click();
  await field(page, 'Кодовое слово').fill('ель');
  await field(page, 'Повторите кодовое слово').fill('ёлка');
  await expect(text(page, 'Кодовые слова не совпадают')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await field(page, 'Повторите кодовое слово').fill('ель');
  await button(page, 'Установить').click();
  await leaveMessage(page, 'Кодовое слово установлено');
  await expect(page).toHaveURL(`${SETTINGS}/security`);

  await row(page, 'Кодовое слово').click();
  await codeword.click();
  await button(page, 'Отмена').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await switchOff();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).last().click();
  await leaveMessage(page, 'Удаление кодового слова не подтверждено!');
  await expect(codeword).toBeChecked();

  await switchOff();
  await typeCode(page, '0123');
  await button(page, 'Подтвердить').click();
  await button(page, 'Отправить новый код').click();
  await expect.poll(() => bank.messages()).toHaveLength(3);
  await expect(page.getByRole('textbox', { name: 'Цифра 1' })).toBeEmpty();
  await typeCode(page);
  await button(page, 'Подтвердить').click();
  await leaveMessage(page, 'Кодовое слово удалено');
  expect(await sent(bank, 'CB_CW_CHECKSMSCODE')).toMatchObject([{ TRYING: 2 }, { TRYING: 3 }]);
  await row(page, 'Кодовое слово').click();
  await expect(codeword).not.toBeChecked();

  // A link leads elsewhere while the bank is still setting it: no step back is taken from there.
  await codeword.click();
  await field(page, 'Кодовое слово').fill('ель');
  await field(page, 'Повторите кодовое слово').fill('ель');
  await bank.next({ match: 'CB_ADDCODEWORD', answer: 'late', ms: 1500 });
  await button(page, 'Установить').click();
  await goTo(page, '/cabinet/main/accounts-and-cards');
  await leaveMessage(page, 'Кодовое слово установлено');
  await expect(page).toHaveURL('/cabinet/main/accounts-and-cards');
});

test('the next client finds nothing of the former one', async ({ page, enter }) => {
  const forms = { 'auth-methods/login': 'Логин', 'client-info/email': 'E-mail' };
  await enter('demo', `${SETTINGS}/notifications`);
  await expect(text(page, 'Активно')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  for (const [path, label] of Object.entries(forms)) {
    await goTo(page, `${SETTINGS}/${path}`);
    await field(page, label).fill('half-typed');
  }
  await goTo(page, SETTINGS);
  await button(page, 'Выход').click();
  await signIn(page, 'second');

  await goTo(page, `${SETTINGS}/auth-methods/login`);
  await expect(field(page, 'Логин')).toHaveValue('second');
  await goTo(page, `${SETTINGS}/client-info/email`);
  await expect(field(page, 'E-mail')).toHaveValue('p.ilin@example.com');
  await goTo(page, `${SETTINGS}/notifications`);
  await expect(text(page, 'Выключено').first()).toBeVisible();
  await expect(text(page, 'Активно')).toHaveCount(0);
});

/** 1 once the bank's record of the client shows the change. */
const holds =
  (name: string, holdsIt: (client: Record<string, unknown>) => unknown) =>
  async (_: unknown, bank: BankDesk) =>
    Number(!!holdsIt(await bank.tell('profile', { login: name })));

badEndings('a new password', {
  client: 'second',
  call: 'models/user server/setPassword',
  prepare: async (page) => {
    await goTo(page, `${SETTINGS}/auth-methods/password`);
    await typePasswords(page, 'Second-2026', 'Summer-2027');
    return button(page, 'Сохранить');
  },
  measure: holds('second', ({ password }) => password === 'Summer-2027'),
  isRepeatable: true,
  done: 'Новый пароль успешно сохранен',
});

badEndings('a new login', {
  client: 'second',
  call: 'models/user server/setAlias',
  prepare: async (page) => {
    await goTo(page, `${SETTINGS}/auth-methods/login`);
    await field(page, 'Логин').fill('petr');
    return button(page, 'Сохранить');
  },
  measure: holds('second', ({ alias }) => alias === 'petr'),
  isRepeatable: true,
  done: 'успешно сохранен',
});

badEndings('a new e-mail address', {
  client: 'second',
  call: 'CB_REQUESTMAILCONFIRMATION',
  prepare: async (page) => {
    await goTo(page, `${SETTINGS}/client-info/email`);
    await field(page, 'E-mail').fill('petr@example.com');
    return button(page, 'Подтвердить');
  },
  measure: holds('second', ({ email }) => email === 'petr@example.com'),
  isRepeatable: true,
  done: 'Подтверждение адреса электронной почты',
});

badEndings('a new code word', {
  client: 'second',
  call: 'CB_ADDCODEWORD',
  prepare: async (page) => {
    await goTo(page, `${SETTINGS}/security/codeword`);
    await page.getByRole('switch').click();
    await field(page, 'Кодовое слово').fill('ель');
    await field(page, 'Повторите кодовое слово').fill('ель');
    return button(page, 'Установить');
  },
  measure: holds('second', ({ codeWord }) => codeWord),
  done: 'Кодовое слово установлено',
});

badEndings('deleting the code word', {
  call: 'CB_CW_CHECKSMSCODE',
  prepare: async (page) => {
    await goTo(page, `${SETTINGS}/security/codeword`);
    await page.getByRole('switch').click();
    await button(page, 'Отключить').click();
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  measure: holds('demo', ({ codeWord }) => !codeWord),
  done: 'Кодовое слово удалено',
});

badEndings('handing in a passport', {
  client: 'second',
  call: 'models/lyvFileService server/uploadAllPassport',
  prepare: async (page) => {
    await goTo(page, `${SETTINGS}/client-info/passport`);
    await page.locator('input[type=file]').setInputFiles(scan('1.png'));
    return button(page, 'Отправить на проверку');
  },
  measure: async (_, bank) =>
    (await bank.tell<{ status: number }>('passport', { login: 'second' })).status,
  done: 'Данные успешно отправлены',
});

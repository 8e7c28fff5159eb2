/*
 * Signs clients in with a password and a code, and checks what the browser shows, keeps and sends
 * on the way in and after the way out. The helpers look from two sides: sent lists the calls that
 * reached the bank for one action, and storages merges what the browser has kept. Many tests turn
 * on something that must not happen, such as a second request, a second code or a trace of the
 * former client, so they count calls and messages instead of trusting the screen. Refusals are
 * arranged through the bank, faults of the network through routes, and both have to be in place
 * before the click they are meant for.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { routeOnce } from './route-once.ts';
import { sendPassword, signIn, typeCode } from './sign-in.ts';
import { button } from './steps.ts';

const SIGN_IN_PAGE = /\/account\/login/;
const MAIN_PAGE = /\/cabinet\/main$/;

/**
 * The exact label keeps out fields whose label only contains the word.
 */
const password = (page: Page) => page.getByLabel('Пароль', { exact: true });
const sent = async (bank: BankDesk, action: string) =>
  (await bank.calls()).filter((call) => call.action === `server/${action}`);
/**
 * Runs as an expression in the page; the brackets make the braces an object and not a block.
 * Should both storages hold a key, the value of sessionStorage wins.
 */
const storages = (page: Page) =>
  page.evaluate<Record<string, string>>('({ ...localStorage, ...sessionStorage })');

async function signOut(page: Page): Promise<void> {
  await page.goto('/cabinet/main/settings');
  await button(page, 'Выход').click();
  // The callers look at the storages next, so the sign-out has to have led to this page first.
  await expect(page).toHaveURL(SIGN_IN_PAGE);
}

// The bank refuses, and asks for a code, with an error status.
test.beforeEach(({ expectError }) => expectError(/status of 40[01]/));

test('a client signs in by phone number with a code, and the next time without one', async ({
  page,
  open,
  bank,
}) => {
  await open();
  await expect(button(page, 'Забыли пароль?')).toBeVisible();
  await expectAccessible(page);
  const phone = page.getByLabel('Телефон', { exact: true });
  // One digit short: nine typed after the country code make ten of the eleven.
  await phone.pressSequentially('913555123');
  await password(page).fill('Demo-2026');
  await button(page, 'Войти').click();
  await expect(page.getByText('Телефон должен состоять из 11 цифр')).toBeVisible();
  // The form refuses by itself, so no session may have been asked for.
  expect(await sent(bank, 'createSession')).toEqual([]);

  // Moves the caret to the end, so that the missing digit completes the number instead of landing
  // inside it.
  await phone.press('End');
  await phone.press('4');
  // A double click must still sign in once: the comparison below asks for a list of exactly one
  // doLogon.
  await button(page, 'Войти').dblclick();
  await typeCode(page);
  await expect(page).toHaveURL(MAIN_PAGE);
  expect(await sent(bank, 'doLogon')).toMatchObject([
    { fields: { login: '9135551234', deviceData: { deviceSerialNumber: expect.any(String) } } },
  ]);
  expect(await sent(bank, 'getInfo')).toHaveLength(1);

  await page.reload();
  await expect(page.getByRole('button', { name: 'Главная' })).toBeVisible();
  await signOut(page);

  // The number is remembered for the next time, the password is not.
  await expect(phone).toHaveValue('+7 (913) 555-12-34');
  await expect(password(page)).toHaveValue('');
  // As a password keeper fills it: without any event.
  await password(page).evaluate((input) => void Object.assign(input, { value: 'Demo-2026' }));
  // The field was filled without an event, so the form has to read the input itself when it is
  // sent; a value kept from typing would be empty.
  await phone.press('Enter');
  await expect(page).toHaveURL(MAIN_PAGE);
  // Compared in full: the device now names itself with a deviceId and no longer sends its serial
  // number. That is what spares the client the code.
  expect((await sent(bank, 'doLogon'))[1].fields).toEqual({
    login: '9135551234',
    password: '***',
    deviceData: { deviceId: expect.any(String) },
  });
  // One message for two sign-ins: only the first has asked for a code.
  expect(await bank.messages()).toHaveLength(1);
});

test('a lost connection, wrong passwords and a blocked account are told apart', async ({
  page,
  open,
  bank,
  expectError,
}) => {
  const refused = async (text: string, typed: string) => {
    await sendPassword(page, 'second', typed);
    await expect(page.getByText(text)).toBeVisible();
    await button(page, 'Ок').click();
  };
  expectError(/ERR_(INTERNET_DISCONNECTED|FAILED)|Failed to fetch dynamically/);
  await open();
  await expect(button(page, 'Забыли пароль?')).toBeVisible();
  await page.context().setOffline(true);
  await refused('Проверьте подключение к интернету', 'Second-2026');
  await page.context().setOffline(false);
  // With the connection back, this press loads the page anew and does not sign in. The wait has to
  // start with the click, or the load could be over before it.
  await Promise.all([page.waitForEvent('load'), button(page, 'Войти').click()]);
  // Cuts a single request, so the tries that follow reach the bank again.
  await routeOnce(page, '**/http-json', (route) => route.abort());
  await refused('сервис временно недоступен', 'Second-2026');
  // Differs from the right password only in its first letter, so it also shows that case counts.
  // Five refusals use up the tries.
  for (let left = 5; left > 0; left--) await refused('Неверный логин или пароль', 'second-2026');
  // The right password comes too late: the account is blocked by now.
  await sendPassword(page, 'second', 'Second-2026');
  await expect(page.getByText('обратитесь в круглосуточный контакт-центр')).toBeVisible();
  const call = page.getByRole('link', { name: '8 800 000-19-26' });
  await expect(call).toHaveAttribute('href', 'tel:88000001926');
  await button(page, 'Ок').click();

  // Five wrong passwords and the right one. The tries without a connection have not reached the
  // bank, and so have not cost the client anything.
  expect(await sent(bank, 'doLogon')).toHaveLength(6);
  await page.goto('/cabinet/main/settings');
  await expect(page).toHaveURL(SIGN_IN_PAGE);
});

test('a file that could not be fetched costs no second try: its message loads the page anew', async ({
  page,
  open,
  expectError,
}) => {
  expectError(/ERR_FAILED|Failed to fetch dynamically/);
  await open();
  await expect(button(page, 'Забыли пароль?')).toBeVisible();
  await page.route('**/chunk-*.js', (route) => route.abort());
  await sendPassword(page, 'demo', 'Demo-2026');
  await expect(page.getByText('Проверьте подключение к интернету')).toBeVisible();
  // The files must be within reach again before the message is closed, as closing it loads the
  // page.
  await page.unroute('**/chunk-*.js');
  await Promise.all([page.waitForEvent('load'), button(page, 'Ок').click()]);
  // The login outlives the reload, so the client does not have to type it again.
  await expect(page.getByLabel('Логин', { exact: true })).toHaveValue('demo');
  await signIn(page, 'demo');
});

test('a browser that stores nothing lets a client in', async ({ page, open }) => {
  // Runs before the scripts of the page, so the application finds the storages closed from its
  // first line. Even reading the property throws, not just a call on it.
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) {
      const get = () => {
        throw new DOMException('Access is denied', 'SecurityError');
      };
      Object.defineProperty(window, name, { get, configurable: true });
    }
  });
  await open();
  await signIn(page, 'demo');
  // A digit before the rouble sign means that an amount has arrived, and not only an empty frame.
  await expect(page.getByText(/\d\s*₽/).first()).toBeVisible();
});

test('a browser that refuses every write says so before it asks for a code', async ({
  page,
  open,
  bank,
}) => {
  // Here the storages can be read and only writing fails, so the fault shows itself no sooner than
  // something is to be kept.
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('The quota has been exceeded', 'QuotaExceededError');
    };
  });
  await open();
  await sendPassword(page, 'demo', 'Demo-2026');
  await expect(page.getByText('Браузер не даёт сайту хранить данные')).toBeVisible();
  // The client must not get a code that this browser could make no use of.
  expect(await bank.messages()).toHaveLength(0);
});

test('the right password without its code opens nothing', async ({ page, open, bank }) => {
  await open();
  await sendPassword(page, 'demo', 'Demo-2026');
  // Always a wrong code: 0000, unless that happens to be the right one, and then 1111.
  await typeCode(page, (await bank.code()) === '0000' ? '1111' : '0000');
  await expect(page.getByText('Введены неверные авторизационные данные')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await button(page, 'Войти').click();
  // The failed code has not been forgiven: the same password leads to the question for a code
  // again.
  await expect(page.getByRole('group', { name: 'Код' })).toBeVisible();

  // Nor does the address of the main page help, as there is no session behind it.
  await page.goto('/cabinet/main');
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expect(page.getByLabel('Логин', { exact: true })).toHaveValue('demo');
});

test('a client without a password of their own is sent to choose one', async ({
  page,
  open,
  bank,
  expectError,
}) => {
  expectError(/status of 500/);
  await open();
  // The failure is arranged for a call made on the way in, so that the password and the code are
  // still accepted as usual.
  await bank.next({
    match: 'system/refinements server/processRefinement',
    answer: 'fail',
    errorCode: 'UndefinedSecretCode',
  });
  await sendPassword(page, 'demo', 'Demo-2026');
  await typeCode(page);
  await expect(page).toHaveURL(/\/account\/set-new-password/);
  await expect(button(page, 'Справка')).toBeHidden();
  // Until a password is chosen, nothing about the client may be fetched.
  expect(await sent(bank, 'getInfo')).toEqual([]);
  await page.goBack();
  await expect(page.getByLabel('Пароль', { exact: true })).toHaveValue('');
});

test('secrets are kept nowhere, and the next client finds nothing of the former one', async ({
  page,
  open,
  bank,
}) => {
  // Collects from before the page is opened, so that neither the console nor an address of the
  // sign-in itself is missed.
  const told: string[] = [];
  page.on('console', (message) => told.push(message.text()));
  page.on('request', (request) => told.push(request.url()));
  await open();
  await signIn(page, 'demo');
  await expect(page.getByText(/\d\s*₽/).first()).toBeVisible();
  const { accounts } = await bank.books<{ accounts: { number: string }[] }>('demo');
  const kept = await storages(page);
  const { CustomerId } = JSON.parse(kept['GET_USER_INFO']) as { CustomerId: string };
  const session = JSON.parse(kept['myApp_storage__SESSION_ID_STORAGE_KEY']) as string;
  // Looks for the password as typed and in base64. The code is so short that its digits may turn
  // up inside a longer number, so it counts only between marks: "=1234&" is found, 9135551234 is
  // not.
  const secret = new RegExp(`Demo-2026|${btoa('Demo-2026')}|["=]${await bank.code()}["&]`);
  expect(JSON.stringify([kept, told, await bank.calls()])).not.toMatch(secret);

  // Forgetting waits for no answer.
  await bank.next({ match: 'models/user server/doLogout', answer: 'late', ms: 5000 });
  await signOut(page);
  // The keys that may outlive a sign-out, as they belong to the device. A new key that is meant to
  // stay has to be added here, or the check below fails.
  const ofTheDevice =
    /^(deviceSerialNumber|loginTime|HISTORY_SINCE)$|__application\.(device_id_demo|last_login|touch_id_enabled)$/;
  expect(Object.keys(await storages(page)).filter((key) => !ofTheDevice.test(key))).toEqual([]);
  // The bank still hears of the sign-out, though the page did not wait for it.
  await expect.poll(() => sent(bank, 'doLogout')).toMatchObject([{ client: 'demo' }]);
  await page.goBack();
  await expect(page).toHaveURL(SIGN_IN_PAGE);

  const requests: string[] = [];
  // Takes the body as well as the address, since a trace of the former client could travel in
  // either.
  page.on('request', (request) => requests.push(`${request.url()} ${request.postData()}`));
  await signIn(page, 'second');
  await expect(page.getByText(/\d\s*₽/).first()).toBeVisible();
  const seen = JSON.stringify([await storages(page), requests, await page.content()]);
  // Makes sure that the data of the new client is there at all; without it the checks for absence
  // could pass on an empty page.
  expect(seen).toContain('Ильин');
  // Taken from the first session before it ended, together with the account numbers from the
  // bank's books.
  const former = [CustomerId, session, 'Соколова', 'Мария', '9135551234'];
  for (const trace of [...former, ...accounts.map(({ number }) => number)]) {
    expect(seen).not.toContain(trace);
  }
});

test('a tab that was closed and is opened again shows nobody the former client', async ({
  page,
  enter,
  bank,
}) => {
  await enter('second');
  await page.reload();
  await expect(page.getByText('Пётр').first()).toBeVisible();
  // She has only been to another site.
  await page.goto('data:text/html,');
  // Coming back within the same tab keeps the session, as a reload does.
  await page.goBack();
  await expect(page.getByText('Пётр').first()).toBeVisible();
  // A tab that is opened again starts in the same way, but has no more entries than it had.
  await page.evaluate('Object.defineProperty(history, "length", { value: history.length + 1 })');
  // The count of entries was raised by one before leaving, so the true one found on the way back
  // is not greater than it, and the tab passes for one opened again.
  await page.goto('data:text/html,');
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  // The session is ended at the bank too, not only hidden from the screen.
  await expect.poll(() => bank.calls('models/user server/doLogout')).toHaveLength(1);
  expect(await page.evaluate('JSON.stringify(sessionStorage)')).not.toContain('Ильин');
});

test('the help page names the ways to the bank, and the form waits as it was left', async ({
  page,
  open,
}) => {
  await open('/account');
  // Left unfinished on purpose: the last check wants these three digits back after the visit to
  // the help page.
  await page.getByLabel('Телефон', { exact: true }).pressSequentially('921');
  await button(page, 'Справка').click();
  const link = (name: string) => page.getByRole('link', { name });
  await expect(link('Телефон контакт-центра')).toHaveAttribute('href', 'tel:88000001926');
  await expect(link('E-mail')).toHaveAttribute('href', 'mailto:help@lyv-bank.example');
  await expect(link('Официальный сайт банка')).toContainText(/^\s*lyv-bank\.example/);
  await expectAccessible(page);
  await button(page, 'Вход').click();
  await expect(page.getByLabel('Телефон', { exact: true })).toHaveValue(/^\+7 \(921/);
});

test('an empty reply to the password is told', async ({ page, open }) => {
  await open();
  // Only the request with the password gets the empty object; the others go on to the bank, so the
  // sign-in comes as far as this step.
  await page.route('**/http-json', (route) =>
    route.request().postData()?.includes('doLogon')
      ? route.fulfill({ json: {} })
      : route.fallback(),
  );
  await sendPassword(page, 'second', 'Second-2026');
  // An empty object is no refusal, so the form has to notice by itself that the answer lacks what
  // it needs.
  await expect(page.getByText('В данный момент не удалось получить информацию')).toBeVisible();
});

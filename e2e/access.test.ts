/*
 * Walks through the ways a client comes by a password: recovery by phone or by login, replacing a
 * temporary one, and registration. The shared steps run in a fixed order: proveAtLast gets past
 * the code word and the code after several failures, choosePassword sends the new password, and
 * signInWithNewPassword shows that the bank took it. On the way, expectTabOutside and
 * expectOutside check that a client who is still recovering cannot reach the main page. Unusual
 * answers are ordered with `bank.next` before the tap that is to receive them.
 */
import type { Page } from '@playwright/test';
import { accountNumber, cardNumber } from '../sandbox/books/numbers.ts';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { sendPassword, signIn, typeCode } from './sign-in.ts';
import { button } from './steps.ts';

const NEW_PASSWORD = 'Vasilek-48';
/**
 * Not anchored at its end, so an address with a query after the path matches too.
 */
const SIGN_IN_PAGE = /\/account\/login/;

/**
 * Without `exact`, a label also matches as part of a longer one, whatever the case: 'Пароль' would
 * find 'Новый пароль' as well.
 */
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
/**
 * Filters the calls the bank has recorded by their action, so that a test can count how often a
 * request really went out.
 */
const sent = async (bank: BankDesk, action: string) =>
  (await bank.calls()).filter((call) => call.action === `server/${action}`);

/** The client's own login is typed, since a new password is all that has changed. */
async function signInWithNewPassword(page: Page, login: string): Promise<void> {
  // The password page may still be leaving when this is called; typing waits until the sign-in
  // page has its address.
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await sendPassword(page, login, NEW_PASSWORD);
  await typeCode(page);
  await expect(page).toHaveURL(/\/cabinet\/main$/);
}

/**
 * Given no code, leaves the choice to typeCode. A test passes one to send a wrong code, or the one
 * it has just read.
 */
async function confirm(page: Page, code?: string): Promise<void> {
  await typeCode(page, code);
  await button(page, 'Подтвердить').click();
}

async function closeDialog(page: Page): Promise<void> {
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  // The next step uses the page beneath, so it must not start while the dialog still covers it.
  await expect(page.getByRole('dialog')).toBeHidden();
}

/** A refusal, a closed dialog and a wrong code leave the client where they are; then they get through. */
async function proveAtLast(page: Page, bank: BankDesk, codeWord: string): Promise<void> {
  // Asks for a code and returns it. The messages are counted before the tap, and the code is read
  // after the count has grown by one; otherwise it could be the code of an earlier message.
  const proceed = async (): Promise<string> => {
    const { length } = await bank.messages();
    // A double tap asks once.
    await button(page, 'Продолжить').dblclick();
    await expect.poll(() => bank.messages()).toHaveLength(length + 1);
    return bank.code();
  };
  // First the refusal: the code word without its first letter, so 'Подорожник7' goes out as
  // 'одорожник7'.
  const word = field(page, 'Кодовое слово ДКБО:');
  await word.fill(codeWord.slice(1));
  await button(page, 'Продолжить').click();
  await expect(page.getByText('Данные не совпадают с данными банка')).toBeVisible();
  await button(page, 'Ок').click();

  await word.fill(codeWord);
  // The code is not used here. Closing the dialog must leave the code word in its field, ready to
  // be sent again.
  await proceed();
  await closeDialog(page);
  await expect(word).toHaveValue(codeWord);

  // '0000' serves as the wrong code unless it happens to be the right one; then '1111' does. The
  // code typed here can therefore never be accepted by chance.
  await confirm(page, (await proceed()) === '0000' ? '1111' : '0000');
  await expect(page.getByText(/Неверный код|код введен неверно/i)).toBeVisible();
  await closeDialog(page);
  await expect(word).toHaveValue(codeWord);

  // Closing the dialog ended the last attempt, so a fresh code is asked for before the right one
  // is typed.
  await confirm(page, await proceed());
  await expect(field(page, 'Новый пароль')).toBeVisible();
}

/**
 * Fills both fields alike and sends them without waiting for an outcome, since callers expect
 * different ones: success, a refusal, a lost reply or an ended session.
 */
async function choosePassword(page: Page, password = NEW_PASSWORD): Promise<void> {
  await field(page, 'Новый пароль').fill(password);
  await field(page, 'Повторите новый пароль').fill(password);
  await button(page, 'Продолжить').click();
}

/** A duplicated tab takes over what the session's storage holds. */
async function expectTabOutside(page: Page): Promise<void> {
  // The wait starts before the tab is opened, or the event could pass unseen. `void` keeps the new
  // window from becoming the result of the script.
  const opened = page.waitForEvent('popup');
  await page.evaluate('void open("/cabinet/main")');
  const tab = await opened;
  await expect(tab).toHaveURL(SIGN_IN_PAGE);
  await tab.close();
}

/** A browser would admit whoever holds the session of a recovery. */
async function expectOutside(page: Page): Promise<void> {
  // Loads the application anew at an inner address, so nothing held in the page's memory can help
  // the client in.
  await page.goto('/cabinet/main');
  await expect(page).toHaveURL(SIGN_IN_PAGE);
}

// The bank refuses, and asks for a code, with an error status.
test.beforeEach(({ expectError }) => expectError(/status of 40[01]/));

test('a client recovers the password by phone, and signs in with a new one', async ({
  page,
  open,
  bank,
  expectError,
}) => {
  // The reply lost on purpose below is a failed request to the browser, an error beyond the 400
  // and 401 announced for all tests here.
  expectError(/net::ERR_/);
  await open();
  await button(page, 'Забыли пароль?').click();
  await expect(button(page, 'Продолжить')).toBeDisabled();
  await expectAccessible(page);
  // Typed key by key, as a client does, so the field can format the digits while they come in.
  await field(page, 'Номер телефона').pressSequentially('9135551234');
  await field(page, 'Номер карты:').pressSequentially(cardNumber('220000', '4417'));
  await field(page, 'Кодовое слово ДКБО:').fill('Подорожник7');
  // The bank resets the password, and nobody hears of it.
  await bank.next({ match: 'models/lyvAuthService server/ResetPassword', answer: 'lose-reply' });
  await button(page, 'Продолжить').click();
  await expect(page.getByText('Повторите попытку')).toBeVisible();
  await button(page, 'Ок').click();
  await proveAtLast(page, bank, 'Подорожник7');
  // If the three double taps in proveAtLast sent a request per tap, they alone would make six.
  expect(await sent(bank, 'ResetPassword')).toHaveLength(4);
  await expectAccessible(page);
  await expectTabOutside(page);
  await choosePassword(page);
  await expect(page.getByText('Новый пароль установлен')).toBeVisible();
  await button(page, 'Ок').click();
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expectOutside(page);
  await signInWithNewPassword(page, 'demo');
  expect(await sent(bank, 'setPassword')).toHaveLength(1);
});

test('a blocked client recovers the password by login, and one who leaves halfway stays outside', async ({
  page,
  open,
  bank,
}) => {
  // Opens the recovery page and fills in all but the code word. It starts from the sign-in page,
  // where each round of this test ends.
  const fillIn = async () => {
    await button(page, 'Забыли пароль?').click();
    // The sign-in page beneath has a tab and a field of the same names.
    const recovery = page.locator('ion-content').filter({ has: page.getByLabel('Номер карты:') });
    await recovery.getByRole('tab', { name: 'По логину' }).click();
    await recovery.getByLabel('Логин', { exact: true }).fill('demo');
    await field(page, 'Номер карты:').pressSequentially(cardNumber('220000', '0932'));
  };
  const prove = async () => {
    await fillIn();
    // Here the code word begins with a small letter, elsewhere with a capital: the bank must
    // accept both. Enter takes the place of the button.
    await field(page, 'Кодовое слово ДКБО:').fill('подорожник7');
    await page.keyboard.press('Enter');
    await confirm(page);
    await expect(field(page, 'Новый пароль')).toBeVisible();
  };
  await open();
  // Five wrong passwords, with `left` running from 5 to 1, block the client. Each refusal is
  // closed before the next attempt.
  for (let left = 5; left > 0; left--) {
    await sendPassword(page, 'demo', 'demo-2026');
    await page.getByText('Неверный логин или пароль').waitFor();
    await button(page, 'Ок').click();
  }
  await prove();
  // Leaving halfway is tried in two ways: by going to an inner address, and after a second proof
  // by cancelling. The second also has to tell the client that the old password is gone.
  await expectOutside(page);
  await prove();
  await button(page, 'Отмена').click();
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expect(page.getByText('Прежний пароль больше не действует')).toBeVisible();
  await expectOutside(page);

  await prove();
  // So the bank answers whoever has thought about the password for too long.
  await bank.next({ match: 'models/user server/setPassword', answer: 'unauthorised' });
  await choosePassword(page);
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expect(page.getByText('мы завершили сессию')).toBeVisible();
  await button(page, 'Ок').click();

  await expect(page.getByRole('dialog')).toBeHidden();
  // Left in the sign-in form on purpose: once the recovery is done, this field must be empty.
  await field(page, 'Пароль').fill('demo-2026');
  await fillIn();
  await proveAtLast(page, bank, 'Подорожник7');
  await choosePassword(page);
  await button(page, 'Ок').click();
  await expect(field(page, 'Пароль')).toHaveValue('');
  await signInWithNewPassword(page, 'demo');
});

test('a temporary password is replaced at sign-in', async ({ page, open, bank, expectError }) => {
  expectError(/net::ERR_/);
  // Without a sign-in, the address of the password page leads to the sign-in page.
  await open('/account/set-new-password');
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  // The bank's texts come after its refusal.
  await bank.next({ match: 'models/ResourceLoader server/getResources', answer: 'late', ms: 1500 });
  await sendPassword(page, 'temporary', 'temporary-2026');
  await expect(page.getByText('Неверный логин или пароль')).toBeVisible();
  await button(page, 'Ок').click();
  // Differs from the refused password only in its capital letter, so case must count.
  await sendPassword(page, 'temporary', 'Temporary-2026');
  await typeCode(page, (await bank.code()) === '0000' ? '1111' : '0000');
  await expect(page.getByText('Введены неверные авторизационные данные')).toBeVisible();
  await closeDialog(page);
  await button(page, 'Войти').click();
  // The form still holds login and password, so one tap asks for a second code. Messages are
  // counted from the start of the test: two now, three after the sign-in that follows the reload.
  await expect.poll(() => bank.messages()).toHaveLength(2);
  await typeCode(page);
  await expect(page).toHaveURL(/\/account\/set-new-password/);
  await expect(field(page, 'Новый пароль')).toBeVisible();
  await expectTabOutside(page);
  // A reload must not bring the password page back; the client has to sign in again.
  await page.reload();
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expectOutside(page);

  await sendPassword(page, 'temporary', 'Temporary-2026');
  await expect.poll(() => bank.messages()).toHaveLength(3);
  await typeCode(page);
  await choosePassword(page, 'Temporary-2026');
  await expect(page.getByText('Новый пароль должен отличаться от старого')).toBeVisible();
  await button(page, 'Ок').click();
  // The bank takes the password, and nobody hears of it.
  await bank.next({ match: 'models/user server/setPassword', answer: 'lose-reply' });
  await choosePassword(page);
  await expect(page.getByText('попробуйте войти с новым')).toBeVisible();
  await button(page, 'Ок').click();
  await button(page, 'Отмена').click();
  // Signing in is the proof that the bank changed the password although its reply was lost.
  await signInWithNewPassword(page, 'temporary');
});

// One test per way to name a product. The label is that of the field which the number goes into.
for (const [kind, label, number] of [
  ['account', 'Номер счета:', accountNumber('40817', '810', '00174091266')],
  ['card', 'Номер карты:', cardNumber('220000', '6350')],
] as const) {
  test(`a client of the bank registers by ${kind} number, and signs in`, async ({
    page,
    open,
    bank,
  }) => {
    await open('/account/registration');
    await expectAccessible(page);
    await field(page, 'Телефон').pressSequentially('9165552079');
    // The form opens on the account number, so the card has to be chosen first. `exact` tells this
    // choice from the field label, which ends in a colon.
    if (kind === 'card') await page.getByText('Номер карты', { exact: true }).click();
    await field(page, label).pressSequentially(number);
    await proveAtLast(page, bank, 'Кувшинка45');
    await choosePassword(page);
    await expect(page.getByText('Новый пароль установлен')).toBeVisible();
    await button(page, 'Ок').click();
    await signInWithNewPassword(page, 'newcomer');
  });
}

test('a client who has access is told that no registration is needed', async ({ page, open }) => {
  await open('/account/registration');
  await field(page, 'Телефон').pressSequentially('9135551234');
  await page.getByText('Номер карты', { exact: true }).click();
  await field(page, 'Номер карты:').pressSequentially(cardNumber('220000', '4417'));
  await field(page, 'Кодовое слово ДКБО:').fill('Подорожник7');
  await button(page, 'Продолжить').click();
  await expect(page.getByText('Регистрация не требуется')).toBeVisible();
  // Looked up inside the dialog, because the form beneath has a button of the same name.
  await button(page.getByRole('dialog'), 'Продолжить').click();
  await expect(page.getByText('Регистрация не требуется')).toBeHidden();
  await signIn(page, 'demo');
});

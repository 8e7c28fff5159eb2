/*
 * Plays the life of a PIN on an emulated phone: it is chosen after a password sign-in, typed or
 * replaced by biometrics at later starts, changed, forgotten, and wiped after too many errors.
 * Each test gets a freshly opened page from the shared hook and, where it needs to act on the
 * phone from outside, a PhoneDesk. Results are read in three places: on the screen, in the calls
 * that the bank has recorded, and in the page's own storages beside the phone's secure store.
 * Restarts reload the page, so whatever a test expects afterwards must have been kept in one of
 * those stores.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import {
  choosePin,
  goTo,
  passCode,
  PIN,
  sendPassword,
  signIn,
  typeCode,
  typePin,
} from './sign-in.ts';
import { button } from './steps.ts';

const SIGN_IN_PAGE = /\/account\/login/;
/**
 * The closing `$` matters: `/cabinet/main/settings` lies below the main page and must not pass for
 * it.
 */
const MAIN_PAGE = /\/cabinet\/main$/;
const LOCK_SCREEN = /\/pincode\/exit/;
const BIOMETRICS = 'myApp_storage__application.touch_id_enabled';

const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const prompt = (page: Page) => page.getByRole('dialog', { name: 'Вход в мобильный банк' });
const attempts = (page: Page, left: number) =>
  page.getByText(`Количество оставшихся попыток: ${left}`);
const sent = async (bank: BankDesk, action: string) =>
  (await bank.calls()).filter((call) => call.action === `server/${action}`);
/** How each sign-in so far has told the bank that it was made. */
const ways = async (bank: BankDesk) =>
  (await sent(bank, 'doLogon')).map(
    ({ fields }) => /AuthType=(\w+)/.exec(JSON.stringify(fields))?.[1],
  );
/**
 * Values that hold JSON themselves are escaped once more here: `{"a":"b"}` comes out as
 * `{\"a\":\"b\"}`. Patterns applied to this text have to allow for the backslashes.
 */
const storages = (page: Page) =>
  page.evaluate<string>('JSON.stringify([localStorage, sessionStorage, document.cookie])');
/**
 * Joins the values without their keys. An empty store gives an empty string, so a check that
 * something is absent passes on it too.
 */
const secureStore = (page: Page) =>
  page.evaluate<string>(`(async () => {
    const keys = await phone.secure.keys();
    return (await Promise.all(keys.map((key) => phone.secure.get(key)))).join();
  })()`);
/**
 * Writes the flag past the settings page. Web storage holds strings, hence 'true' here and the
 * comparison with 'false' later.
 */
const chooseBiometrics = (page: Page) => page.evaluate(`localStorage['${BIOMETRICS}'] = 'true'`);

/**
 * Needs a signed-in client. Waits for the heading as well as the address, because the address can
 * change before the screen is ready for digits.
 */
async function lock(page: Page): Promise<void> {
  await goTo(page, '/cabinet/main/settings');
  await button(page, 'Выход').click();
  await expect(page).toHaveURL(LOCK_SCREEN);
  await expect(heading(page, 'Введите код доступа')).toBeVisible();
}

/** From the next start on, notes every kind of screen that is put into the page, however briefly. */
async function watchScreens(page: Page): Promise<() => Promise<string[]>> {
  // An init script runs in documents loaded after this call, not in the present one, so call this
  // before the restart to be watched. Each load begins with an empty list. A name enters once, at
  // its first appearance; names found in the same callback follow the order of the array.
  await page.addInitScript(`window.screens = [];
    new MutationObserver(() => {
      for (const name of ['account-login', 'set-pin-code-form', 'pin-code-login', '.modal', 'tv-tab-bar']) {
        if (document.querySelector(name) && !screens.includes(name)) screens.push(name);
      }
    }).observe(document, { childList: true, subtree: true });`);
  return () => page.evaluate<string[]>('screens');
}

// Holds for the whole file, except where a describe block below sets its own phone.
test.use({ phone: 'android' });
test.beforeEach(({ open }) => open());

test('password, code and a new PIN once; from then on the PIN alone, which only the secure store knows', async ({
  page,
  bank,
}) => {
  const phone = new PhoneDesk(page);
  // The listeners are in place before the password is typed, so the sign-in requests themselves
  // are searched for it at the end.
  const told: string[] = [];
  page.on('console', (message) => told.push(message.text()));
  page.on('request', (request) => told.push(`${request.url()} ${request.postData()}`));
  await sendPassword(page, 'demo', 'Demo-2026');
  await passCode(page);
  await expect(heading(page, 'Придумайте код доступа к приложению')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await typePin(page, '1111');
  await expect(heading(page, 'Повторите код доступа')).toBeVisible();
  // Back in the repeat step returns to the choice and forgets 1111; choosePin then starts from the
  // beginning. The shorter heading still matches the first one, since a name given as a string
  // matches a part of it.
  await phone.back();
  await expect(heading(page, 'Придумайте код доступа')).toBeVisible();
  await choosePin(page);
  await expect(page).toHaveURL(MAIN_PAGE);

  const screens = await watchScreens(page);
  await phone.restart();
  await expect(heading(page, 'Введите код доступа')).toBeVisible();
  await phone.back();
  // One wrong and one right digit are typed, then one is erased by the key on the screen and one
  // by Backspace. Both have to go: a digit left over would shift the four taps that follow, and
  // the PIN would be wrong.
  await page.keyboard.type(`9${PIN[0]}`);
  await expect(page.getByRole('main').getByRole('status')).toHaveText('Введено цифр: 2 из 4');
  await button(page, 'Стереть').click();
  await page.keyboard.press('Backspace');
  for (const digit of PIN) await button(page, digit).tap();
  await expect(page).toHaveURL(MAIN_PAGE);
  await expect(button(page, 'Главная')).toBeVisible();
  // The exact list also proves what did not flash up on the way: no sign-in form, no form for a
  // new PIN, no modal.
  expect(await screens()).toEqual(['pin-code-login', 'tv-tab-bar']);
  // The restart signed in by PIN, and the single message shows that it cost no second code.
  expect(await ways(bank)).toEqual(['Login', 'MobilePIN']);
  expect(await bank.messages()).toHaveLength(1);

  // Bare digits count only when no word character, dot or hyphen touches them, so 2580 inside a
  // longer number is no find. The URL-encoded form needs its own branch: in `%222580%22` the
  // digits follow a 2, which the first branch rejects.
  const alone = (digits: string) => `(?<![\\w.-])${digits}(?![\\w.-])|%22${digits}%22`;
  const secrets = new RegExp(`Demo-2026|${alone(PIN)}`);
  // The optional backslash before the closing quote finds the code in plain JSON as well as in
  // JSON nested in a string.
  const code = new RegExp(`"${await bank.code()}\\\\?"`);
  const kept = [await storages(page), JSON.stringify(await bank.calls()), await page.content()];
  // The secure store must hold both secrets; this also shows that they exist in the form searched
  // for below.
  expect(await secureStore(page)).toMatch(/Demo-2026.*"Pin":"2580"/);
  expect([...kept, ...told].filter((text) => secrets.test(text))).toEqual([]);
  // Base64 would hide the password from the plain search, so that form is looked for separately.
  expect(kept.filter((text) => code.test(text) || text.includes(btoa('Demo-2026')))).toEqual([]);
});

test('three wrong PINs, with the application killed in between, leave nothing for the next client', async ({
  page,
}) => {
  // The keys must keep their place while the notice unfolds.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  const phone = new PhoneDesk(page);
  // On a screen this small the bottom key has to be wholly visible without scrolling.
  await page.setViewportSize({ width: 360, height: 640 });
  await signIn(page, 'demo');
  // Read now, while the first client's data is still there; the end of the test looks for this id
  // among the second client's data.
  const [customer] = /(?<=CustomerId\\":\\")\w+/.exec(await storages(page)) ?? [];
  await phone.restart();
  await expect(button(page, '0')).toBeInViewport({ ratio: 1 });
  const keyTop = () =>
    page.evaluate<number>(`document.querySelector('pin-code-keyboard').offsetTop`);
  // Measured before the first error, then compared once no element carries the transition class
  // any more.
  const place = await keyTop();
  await typePin(page, '1111');
  await expect(attempts(page, 2)).toBeVisible();
  await expect(page.locator('.soft-height-enter')).toHaveCount(0);
  expect(await keyTop()).toBe(place);

  // The count has to survive the restart: two attempts are left before and after it, and one after
  // the next error.
  await phone.restart();
  await expect(attempts(page, 2)).toBeVisible();
  await expect(page.locator('.soft-height-enter')).toHaveCount(0);
  await expectAccessible(page, 'ion-app');
  await typePin(page, '2222');
  await expect(page.getByText('Осталась последняя попытка')).toBeVisible();

  await phone.restart();
  await expect(attempts(page, 1)).toBeVisible();
  // Switched on so that the wipe has something to undo; the last line expects 'false'.
  await chooseBiometrics(page);
  // Killed in the very moment in which the screen tells that the PIN is wrong.
  await page.evaluate(`new MutationObserver((_, observer) => {
    if (document.querySelector('pin-screen') && !document.body.innerText.includes('Неверный код')) return;
    observer.disconnect();
    phone.restart();
  }).observe(document.body, { childList: true, subtree: true, characterData: true })`);
  // The wait for the load is set up together with the typing, since the restart fires from inside
  // the page and could be over before typePin returns.
  await Promise.all([page.waitForEvent('load'), typePin(page, '3333')]);
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  expect(await secureStore(page)).not.toMatch(/Demo-2026|2580/);

  // Starts after the wipe, so the first client's own requests are not held against the second one.
  const requests: string[] = [];
  page.on('request', (request) => requests.push(`${request.url()} ${request.postData()}`));
  await signIn(page, 'second');
  await phone.restart();
  await typePin(page);
  await expect(button(page, 'Главная')).toBeVisible();
  const seen = [await storages(page), await secureStore(page), await page.content(), ...requests];
  // Finding the second client's data first proves that the collected text is not empty, which
  // gives the negative check below its worth.
  expect(seen.join()).toContain('Ильин');
  expect(seen.join()).not.toMatch(new RegExp(`${customer}|Соколова|Мария|9135551234|Demo-2026`));
  expect(await page.evaluate(`localStorage['${BIOMETRICS}']`)).toBe('false');
});

// `own` and `stranger` are the labels of the buttons with which the emulated phone asks for a
// finger or a face. `as const` keeps the literal types that the phone settings demand.
for (const { kind, biometrics, own, stranger } of [
  { kind: 'android', biometrics: 'finger', own: 'Приложить палец', stranger: 'Чужой палец' },
  { kind: 'ios', biometrics: 'face', own: 'Показать лицо', stranger: 'Чужое лицо' },
] as const) {
  test.describe(kind, () => {
    test.use({ phone: kind });

    test(`a ${biometrics} is accepted, refused and locked out`, async ({ page, bank }) => {
      const phone = new PhoneDesk(page);
      await signIn(page, 'second');
      await phone.set({ biometrics });
      await chooseBiometrics(page);
      const screens = await watchScreens(page);
      await phone.restart();
      await button(page, own).click();
      await expect(button(page, 'Главная')).toBeVisible();
      expect(await screens()).toEqual(['pin-code-login', 'tv-tab-bar']);

      await lock(page);
      // On iOS the prompt stays away after a deliberate lock until the client asks for it; on
      // Android it is expected to come by itself.
      if (kind === 'ios') {
        await expect(button(page, 'Войти по биометрии')).toBeVisible();
        await expect(prompt(page)).toBeHidden();
        await button(page, 'Войти по биометрии').click();
      }
      await button(page, stranger).click();
      await button(page, 'Отмена').click();
      // Cancelling the prompt must hand over to the PIN keys. Pause and resume then bring the
      // prompt back without a tap.
      await expect(button(page, '1')).toBeEnabled();
      await phone.pause();
      await phone.resume();
      // Each click waits for its button, so the prompt has to outlast the first four refusals; the
      // lockout is expected after the fifth.
      for (let tries = 0; tries < 5; tries++) await button(page, stranger).click();
      await expect(page.getByText('Совершено слишком много попыток входа')).toBeVisible();
      await button(page, 'Ок').click();
      await expect(page).toHaveURL(LOCK_SCREEN);
      // None of the refusals has reached the bank as a sign-in. A face is reported as
      // 'Fingerprint' too.
      expect(await ways(bank)).toEqual(['Login', 'Fingerprint']);

      await typePin(page);
      await expect(page).toHaveURL(MAIN_PAGE);
      expect(await ways(bank)).toEqual(['Login', 'Fingerprint', 'MobilePIN']);
    });
  });
}

test('a tapped message and a link wait behind the lock screen, and a reset drops them', async ({
  page,
  bank,
}) => {
  const phone = new PhoneDesk(page);
  // A message without a link leads to the chats, as the first use shows.
  const tapMessage = async (text: string, link?: string) => {
    await phone.push(text, { link });
    await page.getByRole('button', { name: text }).click();
  };
  await signIn(page, 'second');
  await tapMessage('Ответ оператора');
  await expect(page).toHaveURL(/\/cabinet\/chats$/);

  await lock(page);
  await phone.pause();
  // Three targets compete behind the lock: a tapped message, an untouched one and a link to the
  // main page. The payment page of the tapped message has to win, and a wrong PIN must neither
  // open nor lose it.
  await tapMessage('Оплатите счёт', 'from=push&adPath=/cabinet/payment');
  await phone.push('Это сообщение не трогали');
  await phone.openLink(`${bank.url}/cabinet/main`);
  await typePin(page, '1111');
  await expect(attempts(page, 2)).toBeVisible();
  await expect(page).toHaveURL(LOCK_SCREEN);
  await typePin(page);
  await expect(page).toHaveURL(/\/cabinet\/payment$/);

  await page.goto('/cabinet/main/settings');
  await typePin(page);
  await expect(heading(page, 'Настройки')).toBeVisible();

  await lock(page);
  await tapMessage('Ещё один ответ');
  // Back on the lock screen asks whether to leave; cancelling must not log the client out at the
  // bank.
  await phone.back();
  await button(page, 'Отмена').click();
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await sent(bank, 'doLogout')).toEqual([]);
  await button(page, 'Выход').click();
  await button(page, 'Да').click();
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  // Polled, because the bank may record the logout after the page has already changed.
  await expect.poll(() => sent(bank, 'doLogout')).toMatchObject([{ client: 'second' }]);
  expect(`${await secureStore(page)} ${await storages(page)}`).not.toMatch(
    /Second-2026|"Pin"|Ильин/,
  );
  // The message tapped before the reset pointed to the chats; landing on the main page shows that
  // it was dropped.
  await signIn(page, 'novice');
  await expect(page).toHaveURL(MAIN_PAGE);
});

test('the right PIN is not enough without a network, the code or a password that still holds', async ({
  page,
  bank,
  expectError,
}) => {
  expectError(/status of [45]0\d/);
  const phone = new PhoneDesk(page);
  await signIn(page, 'demo');
  await lock(page);
  await phone.set({ network: false });
  await typePin(page);
  await expect(page.getByText('Отсутствует подключение')).toBeVisible();
  await phone.set({ network: true });
  // The PIN is not typed again: the retry has to go on with the one already entered.
  await button(page, 'Повторить попытку').click();
  await expect(page).toHaveURL(MAIN_PAGE);

  // The bank has forgotten the phone, and its SMS does not arrive.
  await page.route('**/sandbox/messages', (route) => route.fulfill({ body: '' }));
  await page.evaluate(`localStorage.removeItem('myApp_storage__application.device_id_demo')`);
  await phone.restart();
  await typePin(page);
  // Closing the code dialog leads back to the PIN, and the cabinet stays shut when it is addressed
  // directly.
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(heading(page, 'Введите код доступа')).toBeVisible();
  await goTo(page, '/cabinet/main');
  await expect(page).toHaveURL(/\/pincode\/login/);
  await typePin(page);
  // One code for the first sign-in, one for the attempt that was closed, one for this attempt. The
  // attempt without a network and its retry add none.
  await expect.poll(() => bank.messages()).toHaveLength(3);
  await typeCode(page);
  await expect(page).toHaveURL(MAIN_PAGE);

  await lock(page);
  const match = 'models/user server/doLogon';
  // Makes the bank refuse the stored password at the coming sign-in, though the PIN is right.
  await bank.next({ match, answer: 'fail', errorCode: 'AuthenticationError' });
  await typePin(page);
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expect(page.getByText('Сохраненный пароль больше не действует')).toBeVisible();

  // The bank would take the password now: only one that is not sent leads to the form again.
  await phone.restart();
  await typePin(page);
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expect(page.getByText('Сохраненный пароль больше не действует')).toBeVisible();
});

test('Back on the way to the lock screen does not call it off', async ({ page }) => {
  await signIn(page, 'second');
  await goTo(page, '/cabinet/main/settings');
  // The script below clicks through querySelector, which does not wait and would fail on a missing
  // button.
  await button(page, 'Выход').waitFor();
  // Click and Back run in one script, so Back arrives while the way to the lock screen is still
  // under way. Two separate calls could let it finish first.
  await page.evaluate(`document.querySelector('.setting-layout__logout').click(); phone.back()`);
  await expect(page).toHaveURL(LOCK_SCREEN);
  await typePin(page);
  await expect(page).toHaveURL(MAIN_PAGE);
});

test("the browser's Back takes one step inside a page, and the next one out of it", async ({
  page,
}) => {
  await signIn(page, 'second');
  await goTo(page, '/cabinet/main/settings/auth-methods/change-pin-code?editMode=true');
  await typePin(page);
  await expect(heading(page, 'Введите новый код доступа')).toBeVisible();
  await typePin(page, '1379');
  await expect(heading(page, 'Повторите код доступа')).toBeVisible();
  // The first step back undoes the repeat step under the same address; the second leaves for the
  // page from which the test came.
  await page.goBack();
  await expect(heading(page, 'Повторите код доступа')).toBeHidden();
  await expect(page).toHaveURL(/change-pin-code/);
  await page.goBack();
  await expect(page).toHaveURL(MAIN_PAGE);
});

test('a changed PIN takes the place of the former one, and a forgotten one leads to the sign-in', async ({
  page,
}) => {
  await signIn(page, 'second');
  await goTo(page, '/cabinet/main/settings/auth-methods/change-pin-code?editMode=true');
  await expect(heading(page, 'Введите старый код доступа')).toBeVisible();
  await typePin(page);
  await expect(heading(page, 'Введите новый код доступа')).toBeVisible();
  await choosePin(page, '1379');
  await expect(page).toHaveURL(/\/cabinet\/main\/settings\/auth-methods$/);

  await new PhoneDesk(page).restart();
  // The former PIN now counts as an error and costs one of the three attempts.
  await typePin(page);
  await expect(attempts(page, 2)).toBeVisible();
  await typePin(page, '1379');
  await expect(page).toHaveURL(MAIN_PAGE);

  await goTo(page, '/cabinet/main/settings/auth-methods/change-pin-code?editMode=true');
  await button(page, 'Забыли код?').click();
  await expect(page).toHaveURL(SIGN_IN_PAGE);
  await expect(button(page, 'Забыли пароль?')).toBeVisible();
});

test.describe('a browser', () => {
  test.use({ phone: undefined });

  test('fetches nothing of the PIN pages', async ({ page }) => {
    const scripts: Promise<string>[] = [];
    page.on(
      'response',
      (reply) => reply.url().endsWith('.js') && scripts.push(reply.text().catch(String)),
    );
    // The shared hook had loaded the page before the listener existed, so the scripts have to be
    // fetched again.
    await page.reload();
    await expect(button(page, 'Забыли пароль?')).toBeVisible();
    const fetched = await Promise.all(scripts);
    // Guards the next check: without a known piece of the sign-in page among the scripts, finding
    // no PIN code would prove nothing.
    expect(fetched.some((script) => script.includes('account-login'))).toBe(true);
    expect(fetched.some((script) => /pin-keyboard|checkPinCode/.test(script))).toBe(false);
  });
});

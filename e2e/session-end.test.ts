import type { Page, Request } from '@playwright/test';
import { CODE_ANSWER } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { goTo, sendPassword, signIn, signOut, typeCode, typePin } from './sign-in.ts';
import { button, text } from './steps.ts';
import { enterTarget } from './transfer-steps.ts';
import { watchCalls } from './watch-calls.ts';

/** Of the bank's ten minutes. */
const UNTIL_WARNING = '08:55';

const warning = (page: Page) => page.getByRole('dialog').getByText('до завершения сессии');
const renewals = async (bank: BankDesk) =>
  (await bank.calls()).filter(({ action }) => action === 'server/updateSession').length;

/** Every reply starts the count anew, so time passes only once the page has them all. */
async function keepSilent(page: Page, time: string): Promise<void> {
  let lastReply: unknown;
  let calm = 0;
  await expect(async () => {
    const before = lastReply;
    lastReply = await page.evaluate(
      'Object.keys(localStorage).map((key) => key.startsWith("loginTime") && localStorage[key]).join()',
    );
    calm = lastReply === before && !underWay.size ? calm + 1 : 0;
    expect(calm, 'seconds without a call').toBeGreaterThan(1);
  }).toPass({ intervals: [1000] });
  await page.clock.fastForward(time);
}

let underWay: Set<Request>;

test.beforeEach(async ({ page, open }) => {
  underWay = watchCalls(page);
  await page.clock.install();
  await open();
});

test('a silent session warns, goes on when asked to, and ends when nobody answers', async ({
  page,
  bank,
}) => {
  await signIn(page, 'second');
  await keepSilent(page, UNTIL_WARNING);
  await expect(warning(page)).toBeVisible();
  await button(page, 'Продолжить').click();
  await expect(warning(page)).toBeHidden();
  await expect.poll(() => renewals(bank)).toBe(1);

  await keepSilent(page, UNTIL_WARNING);
  await expect(warning(page)).toBeVisible();
  await expect(page).toHaveURL(/\/cabinet\/main/);
  await page.clock.fastForward('01:10');
  await expect(page).toHaveURL(/\/account\/login/);
  await expect(warning(page)).toBeHidden();
  expect(await renewals(bank)).toBe(1);
  await page.goto('/cabinet');
  await expect(page).toHaveURL(/\/account\/login/);
});

test('a duplicated tab stays open through a reload, and closes with the sign-out in the first', async ({
  page,
  bank,
}) => {
  await signIn(page, 'second');
  await expect(page.getByText('₽').first()).toBeVisible();
  const opened = page.waitForEvent('popup');
  await page.evaluate('void open("/cabinet/main")');
  const duplicate = await opened;
  await expect(duplicate.getByText('₽').first()).toBeVisible();
  await duplicate.reload();
  await expect(duplicate.getByText('₽').first()).toBeVisible();
  await expect(page).toHaveURL(/\/cabinet\/main/);

  // The bank has not heard of it, and would go on answering the duplicate.
  await bank.next({ match: 'models/user server/doLogout', answer: 'body' });
  await signOut(page);
  await expect(duplicate.getByRole('heading', { name: 'Вход' })).toBeVisible();
  await expect(duplicate.getByText('₽')).toHaveCount(0);
  expect(await duplicate.evaluate('JSON.stringify(sessionStorage)')).not.toContain('Ильин');
});

test('the next client finds nothing of the former one in the history of the tab', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await enterTarget(page, '9161234567');
  await expect(text(page, '+7 916 123-45-67').first()).toBeVisible();
  expect(await page.evaluate('JSON.stringify(history.state)')).not.toContain('9161234567');
  await page.reload();
  await expect(text(page, '+7 916 123-45-67').first()).toBeVisible();
  const place = Number(await page.evaluate('history.length'));
  await goTo(page, '/cabinet/main');
  await signOut(page);
  await signIn(page, 'second');
  expect(await page.evaluate('JSON.stringify(sessionStorage)')).not.toContain('9161234567');
  await page.evaluate(`new Promise((arrive) => {
    addEventListener('popstate', () => arrive(), { once: true });
    history.go(${place} - history.length);
  })`);
  await expect(page).toHaveURL('/cabinet/main');
});

test('a page that the browser has kept whole opens anew for the next client', async ({ page }) => {
  await signIn(page, 'demo');
  const entry = await page.evaluate('history.state');
  await signOut(page);
  await signIn(page, 'second');
  // What Safari does at a step back to another document.
  const opened = page.waitForEvent('load');
  await page.evaluate((state) => {
    history.replaceState(state, '');
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  }, entry);
  await opened;
  await expect(page.getByText('Пётр').first()).toBeVisible();
});

test('a session that the bank has dropped does not survive a reload', async ({
  page,
  bank,
  expectError,
}) => {
  expectError(/status of 400/);
  await signIn(page, 'second');
  await keepSilent(page, '01');
  await bank.reset();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  await expect.poll(() => page.evaluate('JSON.stringify(sessionStorage)')).not.toContain('Ильин');
});

const waysToTheDoor: Record<string, (page: Page, bank: BankDesk) => Promise<unknown>> = {
  'a reload that the bank has failed': async (page, bank) => {
    await signIn(page, 'second');
    await bank.next({
      match: 'core/services/SessionController server/updateSession',
      answer: 'fail',
    });
    await page.reload();
  },
  'a sign-in that has stopped halfway': async (page, bank) => {
    await bank.next({ match: 'models/user server/getInfo', answer: 'fail' });
    await sendPassword(page, 'second', 'Second-2026');
    await button(page, 'Ок').click();
  },
  'the address of the sign-in': async (page) => {
    await signIn(page, 'second');
    await page.goto('/account/login');
  },
};

for (const [way, take] of Object.entries(waysToTheDoor)) {
  test(`${way} leaves no session behind the sign-in page`, async ({ page, bank, expectError }) => {
    expectError(/status of 500/);
    await take(page, bank);
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
    await expect.poll(() => page.evaluate('JSON.stringify(sessionStorage)')).not.toContain('Ильин');
    await page.goto('/');
    await expect(page).toHaveURL(/\/account\/login/);
  });
}

test('a tab duplicated while the code is asked for gets no session', async ({
  page,
  expectError,
}) => {
  expectError(/status of 40[01]/);
  await sendPassword(page, 'demo', 'Demo-2026');
  await page.getByRole('group', { name: 'Код' }).waitFor();
  const opened = page.waitForEvent('popup');
  await page.evaluate('void open("/account/login")');
  const duplicate = await opened;
  await typeCode(page);
  await expect(page).toHaveURL(/\/cabinet\/main/);
  await duplicate.goto('/cabinet/main');
  await expect(duplicate).toHaveURL(/\/account\/login/);
});

test('a sign-in whose session the bank has lost says so', async ({ page, bank, expectError }) => {
  expectError(/status of 401/);
  await bank.next({ match: 'models/user server/doLogon', answer: 'unauthorised' });
  await sendPassword(page, 'second', 'Second-2026');
  await expect(page.getByText('Банк прервал вход')).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ phone: 'ios' });

  test('a link that has waited for the PIN does not wait for the next client', async ({ page }) => {
    await signIn(page, 'second');
    await new PhoneDesk(page).restart('bank100000000901://open?adPath=cabinet/main/settings');
    await button(page, 'Выход').click();
    await button(page, 'Да').click();
    await expect(page).toHaveURL(/\/account\/login/);
    await signIn(page, 'novice');
    await page.clock.runFor(2000);
    await expect(page).toHaveURL(/\/cabinet\/main$/);
  });

  const stored = async (page: Page) =>
    JSON.parse(await page.evaluate<string>('phone.secure.get("USER_CREDENTIALS_STORE_KEY")'));

  test('the session is renewed on return, and one that ran out leaves the PIN as the way in', async ({
    page,
    bank,
  }) => {
    const phone = new PhoneDesk(page);
    await signIn(page, 'second');
    const [logon] = (await bank.calls()).filter(({ action }) => action === 'server/doLogon');
    expect(logon.fields).toMatchObject({
      deviceData: { deviceInfo: expect.stringContaining('AuthType=Login;') },
    });
    const inPage = await page.evaluate('JSON.stringify([localStorage, sessionStorage])');
    expect(inPage).not.toContain('Second-2026');

    await phone.pause();
    await keepSilent(page, '06:00');
    await phone.resume();
    // By a call of its own, or by the balances that are asked for at the return.
    await keepSilent(page, '05:00');
    await expect(page).toHaveURL(/\/cabinet\/main/);
    await expect(warning(page)).toBeHidden();

    const before = await renewals(bank);
    await phone.pause();
    await keepSilent(page, '11:00');
    await phone.resume();
    await expect(page).toHaveURL(/\/pincode\/login/);
    expect(await renewals(bank)).toBe(before);
    expect(await stored(page)).toMatchObject({ Login: 'second', Password: 'Second-2026' });

    await typePin(page);
    await expect(page).toHaveURL(/\/cabinet\/main/);
  });

  test('after a PIN the session is watched too: it warns, goes on, runs out, and the PIN opens a new one', async ({
    page,
    bank,
  }) => {
    await signIn(page, 'second');
    await new PhoneDesk(page).restart();
    await typePin(page);
    await expect(page).toHaveURL(/\/cabinet\/main/);
    await keepSilent(page, UNTIL_WARNING);
    await button(page, 'Продолжить').click();
    await expect.poll(() => renewals(bank)).toBe(1);

    await keepSilent(page, UNTIL_WARNING);
    await expect(warning(page)).toBeVisible();
    await expect(page).toHaveURL(/\/cabinet\/main/);
    await page.clock.fastForward('01:10');
    await expect(page).toHaveURL(/\/pincode\/login/);
    await expect(page.getByText('₽')).toHaveCount(0);
    await typePin(page);
    await expect(page).toHaveURL(/\/cabinet\/main/);
    await keepSilent(page, UNTIL_WARNING);
    await expect(warning(page)).toBeVisible();
  });

  test('an unknown outcome that the warning has covered is told behind the PIN, until it is read', async ({
    page,
    bank,
    expectError,
  }) => {
    expectError(/status of 503/);
    const told = page.getByRole('dialog').filter({ hasText: 'Результат операции неизвестен' });
    await signIn(page, 'demo');
    await goTo(page, '/dev-tools/operation');
    await page.getByRole('textbox', { name: 'Сумма' }).fill('1250,50');
    await page.getByText('Код', { exact: true }).click();
    await button(page, 'Оплатить').click();
    await typeCode(page);
    await bank.next({ match: CODE_ANSWER, answer: 'lose-reply' });
    await button(page, 'Подтвердить').click();
    await expect(told).toBeVisible();
    await keepSilent(page, UNTIL_WARNING);
    await expect(warning(page)).toBeVisible();
    await expect(told).toBeHidden();
    await page.clock.fastForward('01:10');

    for (const isRead of [false, true]) {
      await expect(page).toHaveURL(/\/pincode\/login/);
      await expect(told).toBeHidden();
      await typePin(page);
      await expect(told).toBeVisible();
      if (isRead) await button(told, 'Ок').click();
      await keepSilent(page, '11:00');
    }
    await typePin(page);
    await expect(page.locator('account-card-item .content-sum').first()).toBeVisible();
    await expect(told).toBeHidden();
  });

  test('the lock screen and a restart shut the cabinet, a new installation forgets the client', async ({
    page,
  }) => {
    const phone = new PhoneDesk(page);
    await signIn(page, 'second');
    await goTo(page, '/cabinet/main/settings');
    await button(page, 'Выход').click();
    await expect(page).toHaveURL(/\/pincode\/exit/);
    await page.goBack();
    await expect(page).toHaveURL(/\/pincode\//);

    await phone.restart();
    await expect(page).toHaveURL(/\/pincode\/login/);
    await page.goto('/account/pincode');
    await expect(page).toHaveURL(/\/pincode\/login/);

    await phone.reinstall();
    await expect(page).toHaveURL(/\/account\/login/);
    expect(await stored(page)).toBeNull();
  });

  test('without a screen lock the client is told what to do', async ({ page, bank }) => {
    const phone = new PhoneDesk(page);
    await phone.set({ screenLock: false });
    await phone.restart();
    await sendPassword(page, 'second', 'Second-2026');
    await expect(page.getByText('Задайте способ разблокировки')).toBeVisible();
    expect((await bank.calls()).filter(({ client }) => client)).toEqual([]);
  });
});

/*
 * Sends orders of money through a browser and checks what the client learns when the answer is
 * late, refused or cut off. Most tests start with orderByCode, which stops at the code dialog and
 * hands back the button that confirms it, so that the test can first tell the bank how to answer.
 * That order of calls matters: bank.next has to come before the click that sends the request.
 * orderSlowly builds on it and returns once the bank has the order, and payAndGoOn does the same
 * for a bill. What follows is then a release, a reload, a closed tab or a restart, and a look at
 * the messages.
 */
import type { Locator, Page } from '@playwright/test';
import { badEndings, CODE_ANSWER } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { goTo, signIn, typeCode, typePin } from './sign-in.ts';
import { button, CHECK, dialog, enterTarget, FOREIGN_CARD, send, tap } from './transfer-steps.ts';

/**
 * The text picks the dialog, as two may carry a button of the same name: both steps of opening an
 * account say "Открыть счет". The exact name keeps out buttons that merely contain it.
 */
const inDialog = (page: Page, text: string, name: string) =>
  page.getByRole('dialog').filter({ hasText: text }).getByRole('button', { name, exact: true });

badEndings('opening an account', {
  client: 'novice',
  call: 'CB_GETCHECKINACCOUNTS',
  // Goes as far as the last confirmation and returns its button unpressed, so that the answer can
  // be arranged before the request leaves.
  prepare: async (page) => {
    await inDialog(page, 'Отсутствует счет', 'Открыть счет').click();
    return inDialog(page, 'Подтвердите действие', 'Открыть счет');
  },
  measure: ({ accounts }) => accounts.length,
  done: 'Поздравляем, расчетный счет создан!',
});

/**
 * Gives back the confirming button without pressing it. A locator is looked up again at each use,
 * so it can still be pressed after other windows have opened and closed above the dialog.
 */
async function orderByCode(page: Page, kind: string): Promise<Locator> {
  await goTo(page, '/dev-tools/operation');
  await page.getByRole('textbox', { name: 'Сумма' }).fill('1250,50');
  await page.getByText(kind, { exact: true }).click();
  await page.getByRole('button', { name: 'Оплатить' }).click();
  await typeCode(page);
  return inDialog(page, 'код', 'Подтвердить');
}

for (const [kind, call] of [
  ['Код', CODE_ANSWER],
  ['Свой код', 'CB_SANDBOX_TRIAL'],
]) {
  badEndings(`the trial operation with "${kind}"`, {
    call,
    prepare: (page) => orderByCode(page, kind),
    // The balance counts in hundredths: the 1250,50 typed by orderByCode is 125 050 of them, hence
    // the change of -125_050.
    measure: ({ accounts }) => accounts[0].balance,
    change: -125_050,
    done: /Операция выполнена, №\s\d+/,
    doneElsewhere: null,
  });
}

test('an order goes at the second try after its code dialog could not be loaded', async ({
  page,
  enter,
  expectError,
}) => {
  expectError(/net::ERR_|dynamically imported/);
  await enter('demo', '/dev-tools/operation');
  await page.getByRole('textbox', { name: 'Сумма' }).fill('1250,50');
  // An upgrade has deleted the file: only a page that is opened anew names the one of today.
  let isOldPage = true;
  // Turns false at the first navigation request and stays so, because &&= assigns nothing once the
  // value is false. The listener is set after the page was entered, so that first visit does not
  // count.
  page.on('request', (request) => (isOldPage &&= !request.isNavigationRequest()));
  await page.route('**/chunk-*.js', (route) => (isOldPage ? route.abort() : route.fallback()));
  const pay = page.getByRole('button', { name: 'Оплатить' });
  await pay.click();
  await inDialog(page, 'Проверьте подключение к интернету', 'Ок').click();
  // The second press loads the page anew instead of paying. The wait starts together with the
  // click, since a load that ends early would otherwise be missed.
  await Promise.all([page.waitForEvent('load'), pay.click()]);

  // The reload has dropped the old page, so the order is made from the start, now with chunks that
  // are let through.
  await (await orderByCode(page, 'Код')).click();
  await expect(page.getByText(/Операция выполнена, №\s\d+/)).toBeVisible();
});

const ELECTRICITY = '/cabinet/payment/create/Direct||Electricity/Direct||svetoch';
const PAYMENT = 'models/lyvVendrix server/lyvExecutePayment';

/** Pays for electricity; the bank answers at its release. */
async function payAndGoOn(page: Page, bank: BankDesk): Promise<void> {
  const next = page.getByRole('button', { name: 'Продолжить' });
  await page.getByRole('textbox', { name: 'Лицевой счёт' }).fill('5104428817');
  await next.click();
  await page.getByRole('textbox', { name: 'Сумма' }).fill('500,55');
  await next.click();
  // The answer must be arranged before the click below, or the payment could be answered at once
  // and nothing would be left to release.
  await bank.next({ match: PAYMENT, answer: 'held' });
  await page.getByRole('dialog').getByRole('button', { name: 'Оплатить' }).click();
  // Waits until the payment has reached the bank. Without this the caller could leave the page
  // before the request was out.
  await expect.poll(() => bank.calls(PAYMENT)).toHaveLength(1);
}

test('a late result lies above the code of another order, and leads back to it', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', ELECTRICITY);
  await payAndGoOn(page, bank);
  // The second order now waits for its confirmation while the payment is still held.
  const confirm = await orderByCode(page, 'Код');
  await bank.release();
  await expect(page.getByText('Платеж принят')).toBeVisible();
  await page.getByRole('button', { name: 'Поделиться' }).click();
  const certificate = page.locator('pdf-page');
  // A trial click does the checks of a real one but presses nothing: it fails if another element
  // covers the certificate.
  await certificate.first().click({ trial: true });
  // Goes from the top down: the first Escape may close only the certificate, the second only the
  // result. One that reached further would take the code dialog with it, and the confirmation
  // below would fail.
  for (const closed of [certificate, page.getByText('Платеж принят')]) {
    await page.keyboard.press('Escape');
    await expect(closed).toHaveCount(0);
  }
  await confirm.click();
  await expect(page.getByText(/Операция выполнена, №\s\d+/)).toBeVisible();
});

test('a late result that leads to the main page leaves no check of another order there', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', ELECTRICITY);
  await payAndGoOn(page, bank);
  await enterTarget(page, FOREIGN_CARD);
  await send(page, '700');
  // The check of the transfer has to be open before the release, as the test is about what becomes
  // of it.
  await dialog(page, CHECK).waitFor();
  await bank.release();
  await button(page, 'На главную').click();
  await expect(page).toHaveURL('/cabinet/main');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The form waits as it was left, and may be sent.
  await page.goBack();
  await tap(page, 'Перевести');
  await expect(dialog(page, CHECK)).toBeVisible();
});

test('an order that the end of the session has cut is told at the sign-in', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 401/);
  await enter('demo');
  const confirm = await orderByCode(page, 'Код');
  // Only the confirmation is refused, so the session ends when the order is already on its way.
  await bank.next({ match: CODE_ANSWER, answer: 'unauthorised' });
  await confirm.click();
  await expect(page).toHaveURL(/\/account\/login/);
  await expect(page.getByText('Сессия закончилась во время операции')).toBeVisible();
});

/** Leaves an order on its way. */
async function orderSlowly(
  page: Page,
  bank: BankDesk,
  answer: 'late' | 'held' = 'late',
): Promise<void> {
  const confirm = await orderByCode(page, 'Код');
  // Counted against the number before the click, so the helper does not depend on what the test
  // has sent earlier.
  const sent = async () => (await bank.calls(CODE_ANSWER)).length;
  const before = await sent();
  await bank.next({ match: CODE_ANSWER, answer });
  await confirm.click();
  // Returns only when the bank has the call. A reload right after the click could otherwise stop
  // the request itself, and there would be no order to tell of.
  await expect.poll(sent).toBe(before + 1);
}

test('an order cut off by a reload that the session has not survived is told after the next sign-in', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 500/);
  await enter('demo');
  await orderSlowly(page, bank, 'held');
  await goTo(page, '/cabinet/main');
  // Waits for a balance, so that the main page is drawn before the reload.
  await page.locator('account-card-item .content-sum').first().waitFor();
  await bank.next({
    match: 'core/services/SessionController server/updateSession',
    answer: 'fail',
  });
  // The renewal of the session fails during this reload, which leads to the sign-in instead of
  // back to the cabinet.
  await page.reload();
  await expect(page).toHaveURL(/\/account\/login/);
  await bank.release();
  await signIn(page, 'demo');
  await expect(page.getByText('Страница обновилась во время операции')).toBeVisible();
});

test('an order cut off with its tab is told to its own client, once, and not while its tab still waits', async ({
  page,
  context,
  bank,
  enter,
}) => {
  const told = (tab: Page) => tab.getByText('Страница обновилась во время операции');
  // A new tab of the same context shares localStorage with the others but starts with a
  // sessionStorage of its own. The wait for a balance matters to the callers that expect no
  // message: on a page not yet drawn they would pass for nothing.
  const signInAnew = async (login: string): Promise<Page> => {
    const tab = await context.newPage();
    await tab.goto('/');
    await signIn(tab, login);
    await tab.locator('account-card-item .content-sum').first().waitFor();
    return tab;
  };
  await enter('demo');
  await orderSlowly(page, bank, 'held');
  // Read from the first tab, because sessionStorage belongs to one tab.
  const client = await page.evaluate<string>(
    'JSON.parse(sessionStorage.myApp_storage__CUSTOMER_ID_STORAGE_KEY)',
  );
  const other = await signInAnew('demo');
  // The first tab is still open with its order held, so the same client must not be told yet.
  await expect(told(other)).toHaveCount(0);
  const marks = await other.evaluate('Object.keys(localStorage).join()');
  expect(marks).toContain('orderCutOff');
  // localStorage outlives the session and is shared by whoever signs in here, so its keys may show
  // that an order was cut off but not whose it was.
  expect(marks).not.toContain(client);

  // The tab closes before the release; the other way round the order would get its answer and not
  // be cut off.
  await page.close();
  await bank.release();
  // The other client comes first: the sign-in after it shows that the message was neither given to
  // them nor used up.
  await expect(told(await signInAnew('second'))).toHaveCount(0);
  const next = await signInAnew('demo');
  await expect(told(next)).toBeVisible();
  await inDialog(next, 'Страница обновилась', 'Ок').click();
  await expect(told(next)).toBeHidden();
  await expect(told(await signInAnew('demo'))).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('the end of the application in the middle of an order is told behind the PIN, until it is read', async ({
    page,
    bank,
    enter,
  }) => {
    const phone = new PhoneDesk(page);
    const told = page.getByText('Приложение закрылось во время операции');
    const balance = page.locator('account-card-item .content-sum').first();
    await enter('demo');
    await orderSlowly(page, bank);

    // The first round leaves the message unread, so it has to come again after the next restart;
    // the second closes it.
    for (const isRead of [false, true]) {
      await phone.restart();
      await typePin(page);
      await expect(told).toBeVisible();
      await balance.waitFor();
      if (isRead) await inDialog(page, 'Приложение закрылось', 'Ок').click();
    }
    await expect(told).toBeHidden();
    await phone.restart();
    await typePin(page);
    // The balance shows that the page is drawn. Before that, a check for a hidden message proves
    // nothing.
    await balance.waitFor();
    await expect(told).toBeHidden();
  });

  test('the next client of the phone hears nothing of an order that was cut off, and its own client does', async ({
    page,
    bank,
    enter,
  }) => {
    const phone = new PhoneDesk(page);
    const told = page.getByText('Приложение закрылось во время операции');
    await enter('demo');
    await orderSlowly(page, bank);

    // The order of the two matters: the owner signs in last, which shows that the visit of another
    // client has not wiped the message.
    for (const client of ['second', 'demo']) {
      await phone.restart();
      for (const name of ['Выход', 'Да']) await page.getByRole('button', { name }).click();
      await signIn(page, client);
      await page.locator('account-card-item .content-sum').first().waitFor();
      if (client === 'demo') await expect(told).toBeVisible();
      else await expect(told).toHaveCount(0);
    }
  });
});

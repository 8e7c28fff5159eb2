/*
 * Follows accounts and deposits from the main page through opening, renaming, refreshing and
 * closing. Most tests read the bank's books, act on the screen, and compare what is shown with the
 * books, read again where money has moved. Amounts in the books are whole kopecks or cents, and
 * `sum` turns them into the text of a product page. The two calls of badEndings hand over what an
 * operation needs to be tried with failing endings: how to get to its last button, and what it
 * changes in the books. Each test enters by itself, so none relies on another.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch, money } from './main-page.ts';
import { goTo, typeCode } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { button, shown } from './steps.ts';
import { swipeRow } from './swipe-row.ts';

/**
 * Also the stem of the opening form's address: a product name and /deposit-open?amount=… are added
 * to it.
 */
const CATALOGUE = '/cabinet/main/deposit-create-list';

const tap = (page: Page, name: string | RegExp) => button(page, name).click();
const closeSheet = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
const amountField = (page: Page) => page.getByRole('textbox', { name: 'Сумма вклада' });
/** As product pages write it: always with kopecks. */
const sum = (kopecks: number) =>
  money(kopecks)
    .replace(/^([^,]*?)₽/, '$1,00₽')
    .replace('₽', ' ₽');

/**
 * Drawing a document can take long, hence the minute. Escape is pressed again until the viewer is
 * gone, since a single press may come before the viewer listens.
 */
async function expectPdf(page: Page, text: string): Promise<void> {
  await expect(page.locator('pdf-page').first()).toContainText(text, { timeout: 60_000 });
  await expect(async () => {
    await page.keyboard.press('Escape');
    await expect(page.locator('pdf-viewer')).toHaveCount(0, { timeout: 1000 });
  }).toPass();
}

/**
 * Ticks the consent and returns the button without tapping it. The caller decides: one leaves the
 * page, others tap, and badEndings receives it as the last step.
 */
async function agree(page: Page) {
  await page.getByText('Я ознакомился и соглашаюсь').click();
  return button(page, 'Продолжить');
}

/**
 * Starts on the main page, where the deposits appear after this tap. The index counts from zero in
 * the order shown.
 */
async function openDeposit(page: Page, index: number): Promise<void> {
  await tap(page, /Мои кредиты/);
  await page.locator('deposit-dashboard-item-new').nth(index).click();
}

test('an account shows its money, details, requisites and history, and takes a new name', async ({
  page,
  bank,
  enter,
  context,
}) => {
  // Needed to read the clipboard back further down; the browser would otherwise refuse the page.
  await context.grantPermissions(['clipboard-read']);
  await enter('demo');
  const [account] = (await bank.books<Books>('demo')).accounts;
  // Tapped near its upper left corner, as a tap in the middle could land on something else that
  // lies within the tile.
  await button(page, account.title)
    .first()
    .click({ position: { x: 24, y: 24 } });
  await expect(shown(page, 'plate-amount')).toHaveText(sum(account.available));
  await expect(button(page, /зарезервировано/)).toBeVisible();
  await expectAccessible(page);

  await tap(page, /зарезервировано/);
  await expect(page.locator('.sums-table__row_total')).toContainText(sum(account.held));
  await closeSheet(page);

  await tap(page, 'Дополнительная информация');
  // The details show the whole balance, the plate above only what can be spent: with 1 000,00 ₽
  // available and 50,00 ₽ held, the details say 1 050,00 ₽.
  await expect(page.locator('account-info')).toContainText(sum(account.available + account.held));
  await expectAccessible(page);
  await stepBack(page);

  await tap(page, 'Реквизиты');
  await expect(button(page, 'Скопировать: Счёт')).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Скопировать: Счёт');
  await expect(page.getByText('Скопировано в буфер обмена')).toBeVisible();
  // The clipboard must hold the number just as the books have it, with no spaces for reading.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(account.number);
  await tap(page, 'Отправить реквизиты');
  await tap(page, 'Сформировать PDF');
  await expectPdf(page, account.number);
  await stepBack(page);

  await tap(page, 'История операций');
  await expect(shown(page, 'statement-item').first()).toBeVisible();
  await expectAccessible(page);
  await stepBack(page);

  await expect(button(page, /Уведомления/)).toContainText(/Подключены|Отключены/);
  await tap(page, 'Переименовать');
  await page.getByRole('textbox', { name: 'Введите новое название' }).fill('На каждый день');
  await expectAccessible(page);
  await tap(page, 'Сохранить');
  await expect(page.getByText('Имя счета успешно изменено')).toBeVisible();
  // Both the message and the sheet may lie over the page. Escape is repeated until the heading
  // bears the new name and no dialog is left, with short waits so that a round fails quickly.
  await expect(async () => {
    await page.keyboard.press('Escape');
    await expect(page.getByRole('heading', { name: 'На каждый день' })).toBeVisible({
      timeout: 500,
    });
    await expect(page.getByRole('dialog')).toHaveCount(0, { timeout: 500 });
  }).toPass();
  await stepBack(page);
  await expect(page).toHaveURL('/cabinet/main');
  // The main page must have taken over the new name too, not just the account's own page.
  await expect(button(page, 'На каждый день')).toBeVisible();
});

test("an account's SMS notices are switched off by a code", async ({ page, bank, enter }) => {
  // Read before entering, because the address of the account contains its number.
  const [account] = (await bank.books<Books>('demo')).accounts;
  await enter('demo', `/cabinet/main/account/${account.number}`);
  await tap(page, /Уведомления Подключены/);
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Отключить/ })
    .click();
  await typeCode(page);
  await tap(page, 'Подтвердить');
  await expect(page.locator('account-notifications')).toContainText('Отключены');
});

test('a pull on an account asks the bank, and a deposit that it cannot close leads back', async ({
  page,
  bank,
  enter,
}) => {
  const { accounts, deposits } = await bank.books<Books>('demo');
  await enter('demo', `/cabinet/main/account/${accounts[0].number}`);
  await expect(shown(page, 'plate-amount')).toContainText('₽');
  // Entering may already have fetched the list, so the pull is proved by a count that grows, not
  // by the presence of a call.
  const lists = async () => (await bank.calls('CB_GETCHECKINGACCOUNT')).length;
  const before = await lists();
  // Playwright's own touchscreen can tap but not drag, so the finger is moved through the DevTools
  // protocol, which ties this test to Chromium.
  const finger = await page.context().newCDPSession(page);
  // Without `y` the list of touch points is empty, as the protocol demands for touchEnd.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 300, y }] : [] });
  // The toolkit fetches its gesture after it has drawn the refresher.
  await expect(async () => {
    // The finger goes down from 90 to 360, that is 270 pixels, in steps, since one jump might not
    // be taken for a pull. If no call follows within three seconds, the whole gesture is made
    // again.
    await touch('touchStart', 90);
    for (const y of [150, 220, 290, 360]) await touch('touchMove', y);
    await touch('touchEnd');
    await expect.poll(lists, { timeout: 3000 }).toBeGreaterThan(before);
  }).toPass();
  // Waits until the refresher has gone, so that the amount is compared after the refresh and not
  // during it.
  await expect(page.getByRole('status', { name: 'Обновление' })).toHaveCount(0);
  await expect(shown(page, 'plate-amount')).toHaveText(sum(accounts[0].available));

  const address = `/cabinet/main/deposit/${deposits[0].account}`;
  await goTo(page, address);
  // Ordered before the tap, for the next call of this action. The client must then stay on the
  // deposit, read the bank's own words and see nothing of the closing form.
  await bank.next({
    match: 'CB_ACCFORCLOSEDEPOSIT',
    answer: 'fail',
    errorCode: -20707,
    errorText: 'Нет счёта для выплаты',
  });
  await tap(page, 'Закрыть вклад');
  await expect(page).toHaveURL(address);
  await expect(page.getByText('Нет счёта для выплаты')).toBeVisible();
  await expect(page.locator('tv-deposit-close')).toHaveCount(0);
});

test('a deposit shows its conditions and contract, and is closed into the chosen account', async ({
  page,
  bank,
  enter,
  context,
}) => {
  await enter('demo');
  const before = await bank.books<Books>('demo');
  // Kept from before the closing: the target's old balance is needed at the end to work out what
  // was paid.
  const [deposit, target] = [before.deposits[0], before.accounts[1]];
  await openDeposit(page, 0);
  await expect(shown(page, 'plate-amount')).toHaveText(sum(deposit.balance));
  await expectAccessible(page);

  await tap(page, 'Подробнее о вкладе');
  await expect(page.locator('deposit-info')).toContainText(sum(deposit.balance));
  await expectAccessible(page);
  // Waits from before the tap, as the request could otherwise be over too soon. The test then
  // fetches the address itself and looks at the type of the answer.
  const contract = context.waitForEvent('request', (request) =>
    request.url().endsWith('/Deposit.pdf'),
  );
  await tap(page, 'Договор');
  expect((await fetch((await contract).url())).headers.get('content-type')).toContain('pdf');
  await stepBack(page);

  await tap(page, 'Закрыть вклад');
  await page.getByRole('combobox', { name: 'Счет зачисления' }).click();
  await page.getByRole('option', { name: target.title }).click();
  // The list of accounts is a dialog as well; it has to be gone before the screen is checked and
  // the next button tapped.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expectAccessible(page);
  // As if no time passed once the question has come: a second tap comes too early to answer it.
  const pause = await page.addStyleTag({
    content: '* { animation-play-state: paused !important }',
  });
  await page.locator('tv-deposit-close').getByRole('button', { name: 'Закрыть вклад' }).click();
  // Read while the question is still open, to be compared with what the account really receives.
  const promised = await page.locator('.sums-table__row_total dd').innerText();
  await expect(page.locator('.is-opening')).toHaveCount(0);
  // `force` skips the wait for a button that stands still and can be reached, so this tap arrives
  // early. It must not count: after the pause is lifted, the question is still there to be
  // answered by a second tap.
  await button(page, 'Подтвердить').click({ force: true });
  await pause.evaluate((style) => (style as HTMLStyleElement).remove());
  await tap(page, 'Подтвердить');
  await expect(page.getByText('Вклад успешно закрыт')).toBeVisible();
  await tap(page, 'На главную');

  const after = await bank.books<Books>('demo');
  // The screen may part thousands with no-break spaces, so all white space is made plain first.
  // The promise must equal the growth of the target account to the kopeck.
  expect(promised.replace(/\s/g, ' ')).toBe(sum(after.accounts[1].balance - target.balance));
  await expectTilesMatch(page, after);
  await expect(page.locator('tv-deposit-close, deposit-plates-item')).toHaveCount(0);
  await tap(page, /Мои кредиты/);
  await expect(shown(page, 'deposit-dashboard-item-new')).toHaveCount(before.deposits.length - 1);
});

test('a deposit is chosen by amount and term, and opened on the contract that was read last', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  const before = await bank.books<Books>('demo');
  await tap(page, /Мои кредиты/);
  await tap(page, 'Открыть вклад');
  await expect(page.locator('deposit-create-list-item')).toHaveCount(5);
  await expectAccessible(page);
  await page.getByRole('link', { name: /Подбор вклада/ }).click();
  await amountField(page).fill('60000');
  await tap(page, '9 мес.');
  // A list with one pattern also demands that a single offer is left. With a year of 365 days, its
  // income is 1 775,34 + 1 923,29 + 2 145,21 = 5 843,84, with no interest on interest.
  const offer = shown(page, 'deposit-create-list-item');
  // 60 000 for 90 days each at 12, 13 and 14.5 %.
  await expect(offer).toHaveText([/Лесенка.*Доход\s*5 843,84/s]);
  await expectAccessible(page);
  await offer.click();

  await expect(page.locator('.product-create-open__total-income')).toContainText('5 843,84');
  await expectAccessible(page);
  await tap(page, 'Продолжить');
  // Consent is given but not sent. Going back must keep the amount, and a changed amount must ask
  // for consent anew, which is why the button is disabled further down.
  await agree(page);
  await page.goBack();
  await expect(amountField(page)).toHaveValue('60 000');
  await amountField(page).fill('70000,50');
  await tap(page, 'Продолжить');
  await expect(page.locator('.deposit-open__summary')).toContainText('70 000,50');
  await expect(button(page, 'Продолжить')).toBeDisabled();
  await expectAccessible(page);
  await tap(page, 'Договор вклада.pdf');
  // The contract has to name the new amount, not the 60 000 of the first visit. It writes a point
  // and drops the last zero.
  await expectPdf(page, '70000.5');
  await (await agree(page)).click();

  await expect(page.locator('deposit-create-success')).toContainText('70000.5 ₽');
  await expect(page).toHaveURL(CATALOGUE);
  await expectAccessible(page);
  // The address is already the catalogue's, so the form must have left the page as well; a step
  // back could otherwise return to a finished order.
  await expect(page.locator('deposit-create-open')).toHaveCount(0);
  await tap(page, 'На главную');
  const after = await bank.books<Books>('demo');
  // 70 000,50 ₽ are 7 000 050 kopecks, taken from the first account.
  expect(after.accounts[0].balance).toBe(before.accounts[0].balance - 7_000_050);
  await expectTilesMatch(page, after);
  await tap(page, /Мои кредиты/);
  await expect(shown(page, 'deposit-dashboard-item-new').last()).toContainText('70 000,50');
});

test('a deposit in dollars is opened and closed in dollars', async ({ page, bank, enter }) => {
  // 840 is the ISO 4217 number of the US dollar. The books are read anew at each call, so the same
  // function gives the balance before, between and after.
  const dollars = async () =>
    (await bank.books<Books>('demo')).accounts.filter(({ currency }) => currency === '840')[0]
      .balance;
  const before = await dollars();
  await enter('demo', `${CATALOGUE}/VALUTNY/deposit-open?amount=500.25`);
  await tap(page, 'Продолжить');
  await (await agree(page)).click();
  await expect(page.locator('deposit-create-success')).toContainText('500.25 $');
  // 500.25 dollars are 50 025 cents; the books count in the smallest unit of every currency here.
  expect(await dollars()).toBe(before - 50_025);
  await tap(page, 'На главную');

  await tap(page, /Мои кредиты/);
  await shown(page, 'deposit-dashboard-item-new').filter({ hasText: '500,25$' }).click();
  await expect(shown(page, 'plate-amount')).toHaveText('500,25$');
  await tap(page, 'Закрыть вклад');
  await page.getByRole('combobox', { name: 'Счет зачисления' }).click();
  await page.getByRole('option', { name: 'Долларовый счёт' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.locator('tv-deposit-close').getByRole('button', { name: 'Закрыть вклад' }).click();
  // The last row is the sum of the others: 500,25 + 0,00. Closing at once earns nothing, so the
  // account ends with exactly the balance it started from.
  await expect(page.locator('sums-table dd')).toHaveText(['500,25$', '0,00$', '500,25$']);
  await tap(page, 'Подтвердить');
  await tap(page, 'На главную');
  expect(await dollars()).toBe(before);
  await expectTilesMatch(page, await bank.books<Books>('demo'));
});

// The arrow on the page and the browser's own Back have to lead the same way, so one test runs
// with both.
for (const [way, goBack] of Object.entries({
  arrow: stepBack,
  "browser's Back": (page: Page) => page.goBack(),
})) {
  test(`the ${way} leads to the card swiped to, and then to the main page`, async ({
    page,
    enter,
  }) => {
    await enter('demo');
    await page.locator('account-card-item').getByRole('button', { name: /4417/ }).click();
    await expect(button(page, 'История операций')).toBeVisible();
    // The swipe changes the address but must not add a step to the history; otherwise the second
    // step back would end on the first card and not on the main page.
    await swipeRow(shown(page, '.product-slider'), 1);
    await expect(page).toHaveURL(/mainpage\/card/);
    const swiped = page.url();
    await tap(page, 'История операций');
    await expect(button(page, 'Скачать выписку')).toBeVisible();
    await goBack(page);
    await expect(page).toHaveURL(swiped);
    // The page left behind must be gone, not merely covered, and the row must still stand at the
    // card swiped to.
    await expect(button(page, 'Скачать выписку')).toHaveCount(0);
    await expect(shown(page, 'card-plates-item').getByText('0932')).toBeInViewport();
    await goBack(page);
    await expect(page).toHaveURL('/cabinet/main');
    await expect(page.locator('product-plates')).toHaveCount(0);
  });
}

/**
 * Compares the list on the main page with the books passed in, so it serves whether or not the
 * operation went through.
 */
async function expectDepositsListed(page: Page, { deposits }: Books): Promise<void> {
  await tap(page, /Мои кредиты/);
  await expect(shown(page, 'deposit-dashboard-item-new')).toHaveCount(deposits.length);
}

badEndings('opening a deposit', {
  call: 'CB_CREATEDEPOSIT',
  // Goes as far as the last button and hands it back untapped, so that the tap itself can be made
  // under the chosen ending.
  prepare: async (page) => {
    await goTo(page, `${CATALOGUE}/NAKOPI/deposit-open?amount=15000.5`);
    await tap(page, 'Продолжить');
    return agree(page);
  },
  // The deposit is paid from the first account: 15 000,50 ₽ make the change of -1 500 050 kopecks
  // below.
  measure: ({ accounts }) => accounts[0].balance,
  change: -1_500_050,
  done: 'Вклад успешно открыт',
  expectScreen: expectDepositsListed,
  doneElsewhere: null,
});

badEndings('closing a deposit', {
  call: 'CB_CLOSEDEPOSIT',
  needsLists: true,
  // Takes the second deposit and returns the button that answers the question, one tap before the
  // call is made.
  prepare: async (page) => {
    await openDeposit(page, 1);
    await tap(page, 'Закрыть вклад');
    await page.locator('tv-deposit-close').getByRole('button', { name: 'Закрыть вклад' }).click();
    return button(page, 'Подтвердить');
  },
  // Counts deposits rather than money, so a closing shows as one fewer.
  measure: ({ deposits }) => deposits.length,
  change: -1,
  done: 'Вклад успешно закрыт',
  expectScreen: expectDepositsListed,
  doneElsewhere: null,
});

test('the actions under the row of cards follow the card swiped to', async ({ page, open }) => {
  await open('/dev-tools/plates');
  const row = page.locator('product-plates .product-slider');
  await expect(row.getByText('₽').first()).toBeVisible();
  // After the swipe, the action must name the second card; one still tied to the first would show
  // a different text.
  await swipeRow(row, 1);
  await tap(page, 'Оплатить');
  await expect(page.getByText('Для поездок: pay')).toBeVisible();

  await tap(page, /комиссия/);
  // The last row adds up the others: 99 + 390.50 = 489.50.
  await expect(page.locator('sums-table dd')).toHaveText(['99 ₽', '390.50 ₽', '489.50 ₽']);
  await closeSheet(page);
  await tap(page, /412 870/);
  await expect(page.locator('sums-table dd')).toHaveCount(7);
  await expectAccessible(page);
});

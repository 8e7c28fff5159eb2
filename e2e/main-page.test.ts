/*
 * Drives the bank's main page and the page of loans and deposits behind it in a real browser,
 * against a bank that the tests can steer. Expected amounts come from the bank's own books through
 * `tileSums` and `money`, so the tests hold no second copy of the figures. A fault or delay is
 * armed with `bank.next` before the step that sends the matching call; armed later, it would miss
 * that call. The tests then wait on what the page shows, and count requests with `bank.calls`
 * where asking too often or too seldom would be the fault.
 */
import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './journey.ts';
import { layoutShiftSince } from './layout-shift.ts';
import { type Books, money, tileSums } from './main-page.ts';
import { pullToRefresh } from './pull-to-refresh.ts';
import { signIn, signOut } from './sign-in.ts';
import { button, shown } from './steps.ts';
import { watchCalls } from './watch-calls.ts';

const ACCOUNTS = 'CB_GETCHECKINGACCOUNT';
const CARDS = 'CB_GETCLIENTCARDLIST_V2';
const CREDITS = 'CB_GETCREDITINFO_BASE';
const CASES = 'CB_GETCREDITCASELIST';
const CONTRACTS = 'CB_GETCONCLUDECONTRACTLIST';
const DEPOSITS = 'CB_GETDEPOSIT_BASE';
const BALANCE = 'models/accounts server/getBalanceInfo';
const OPEN_ACCOUNT = 'CB_GETCHECKINACCOUNTS';
/**
 * 3,600,000 ms is an hour, so a test sees the call go out but no answer to it. The call stays
 * open, unlike one answered with an error.
 */
const NEVER = { answer: 'late', ms: 3_600_000 } as const;

/**
 * A Playwright locator is looked up afresh at each use, so one made here stays good after a
 * refresh or a change of page.
 */
const tiles = (page: Page) => shown(page, 'account-card-item');
const credits = (page: Page) => shown(page, 'credit-dashboard-item-new');
const deposits = (page: Page) => shown(page, 'deposit-dashboard-item-new');
const errors = (page: Page) => shown(page, 'product-dashboard-item-error');
const placeholders = (page: Page) => shown(page, 'skeleton-product-dashboard-item');
const sums = (items: Locator) => items.locator('.content-sum');

async function toCreditsAndDeposits(page: Page): Promise<void> {
  await button(page, /Мои кредиты/).click();
  // The click returns before the page change is over. Waiting for the main page's buttons to go
  // keeps the caller from counting items of the page being left.
  await expect(shown(page, 'dashboard-fast-buttons')).toHaveCount(0);
}

async function back(page: Page): Promise<void> {
  await page.goBack();
  // This locator is not limited to visible elements: the header of the page being left must be out
  // of the document, not merely covered.
  await expect(page.locator('new-header')).toHaveCount(0);
}

// The bank asks for a code, and fails when told to, with an error status.
test.beforeEach(({ expectError }) => expectError(/status of (400|500)/));

test('a client sees all their money to the kopeck, from one request a list', async ({
  page,
  enter,
  bank,
}) => {
  const books = await bank.books<Books>('demo');
  await enter('demo');

  await expect(page.locator('.profile__name')).toHaveText('Мария');
  // Given a list, toHaveText also checks the number and order of the tiles: the accounts as the
  // books have them, then the credit cards. A sum of 1234567 kopecks is expected as "12 345,67₽",
  // and one of 1200000 as "12 000₽", without kopecks.
  await expect(sums(tiles(page))).toHaveText(tileSums(books));
  // Without a loan of this kind the expected text becomes "NaN₽", which no tile shows, so the test
  // fails instead of skipping the check.
  const owed = books.loans.find(({ kind }) => kind === 'card')?.owed ?? NaN;
  await expect(tiles(page).last().locator('.content-text balance-view')).toHaveText(money(owed));
  for (const { pan, title, account, type } of books.cards) {
    const place = books.accounts.findIndex(({ number }) => number === account);
    // A debit card sits on the tile of its account, found by the account's place in the books. A
    // credit card has a tile of its own at the end of the row.
    const tile = type === 'credit' ? tiles(page).last() : tiles(page).nth(place);
    await expect(button(tile, `${title} ${pan.slice(-4)}`)).toBeAttached();
  }
  await expect(page.locator('.profile__alert')).toHaveCount(0);
  await expectAccessible(page, 'ion-router-outlet');

  await button(page, 'Все').click();
  await expect(shown(page, 'dashboard-fast-buttons')).toHaveCount(0);
  await expect(sums(tiles(page))).toHaveText(tileSums(books));
  await back(page);

  await toCreditsAndDeposits(page);
  // This list sets a dot before the kopecks where the tiles set a comma: 123456 is expected as "1
  // 234.56₽".
  await expect(sums(credits(page))).toHaveText(
    books.loans.map(({ owed }) => money(owed, '810', '.')),
  );
  await expect(sums(deposits(page))).toHaveText(
    books.deposits.map(({ balance }) => money(balance)),
  );
  await expectAccessible(page, 'ion-router-outlet');
  // Three pages have been shown by now, one of them twice. One request a list means that they
  // share what was read first.
  for (const list of [ACCOUNTS, CARDS, CREDITS, DEPOSITS]) {
    expect(await bank.calls(list), list).toHaveLength(1);
  }

  await pullToRefresh(page);
  for (const list of [CREDITS, DEPOSITS, CASES, CONTRACTS]) {
    // The pull does not wait for these requests, so the count is polled. The list's name goes
    // along as the message, to tell which one failed.
    await expect.poll(() => bank.calls(list), list).toHaveLength(2);
  }
  await expect(sums(deposits(page))).toHaveText(
    books.deposits.map(({ balance }) => money(balance)),
  );
});

test('every tile, card and button leads to its own page', async ({ page, enter, bank }) => {
  const {
    accounts,
    cards,
    deposits: [deposit],
    loans: [loan],
  } = await bank.books<Books>('demo');
  await enter('demo');
  const leads = async (target: Locator, address: string): Promise<void> => {
    const from = page.url();
    await target.click();
    await expect(page).toHaveURL(address);
    // The address can change while the old page is still on the screen. Going back is safe to
    // check once the target is out of sight, or the click might not have opened anything.
    await expect(target).toBeHidden();
    await page.goBack();
    await expect(page).toHaveURL(from);
  };

  const first = tiles(page).first();
  await leads(button(first, accounts[0].title), `/cabinet/main/account/${accounts[0].number}`);
  // Rests on the order of the demo books: the second card there belongs to the first account.
  await leads(button(first, /Для интернета/), `/cabinet/main/card/${cards[1].hash}`);
  await leads(button(first, 'Выпустить новую карту'), '/cabinet/main/card/create');
  await leads(button(page, 'По телефону'), '/cabinet/transfer/select-target');
  await toCreditsAndDeposits(page);
  await leads(credits(page).first(), `/cabinet/main/credit/${loan.id}`);
  await leads(deposits(page).first(), `/cabinet/main/deposit/${deposit.account}`);
  await leads(button(page, 'Открыть вклад'), '/cabinet/main/deposit-create-list');
});

test('hidden amounts stay hidden on every page and after a restart; the next client sees their own', async ({
  page,
  open,
  enter,
  bank,
}) => {
  const expectNoFigures = async (amounts: number): Promise<void> => {
    // The number of amounts is part of the check: a list of seven "***" fails when one amount is
    // missing as well as when one shows its figures.
    await expect(shown(page, 'balance-view')).toHaveText(Array<string>(amounts).fill('***'));
    await expect(page.locator('account-card-list, .credits-page').getByText(/[₽$]/)).toHaveCount(0);
  };
  await enter('demo');
  await toCreditsAndDeposits(page);
  await button(page, 'Скрыть суммы').click();
  await expectNoFigures(7);
  await back(page);
  // The bonuses, too.
  await expectNoFigures(6);
  await button(page, 'Все').click();
  await expect(shown(page, 'dashboard-fast-buttons')).toHaveCount(0);
  await expectNoFigures(5);

  // Session storage is emptied before the new start, so the choice to hide amounts has to be kept
  // elsewhere to pass.
  await page.evaluate(() => sessionStorage.clear());
  await open('/account/login');
  await signIn(page, 'demo');
  await expectNoFigures(6);

  await signOut(page);
  await signIn(page, 'second');
  await expect(page.locator('.profile__name')).toHaveText('Пётр');
  // Real sums here show that the first client's choice does not carry over to the next one on the
  // same device.
  await expect(sums(tiles(page))).toHaveText(tileSums(await bank.books<Books>('second')));
  await expect(tiles(page).getByRole('button', { name: /\d{4}$/ })).toHaveText(['3108']);
  await expect(button(page, 'Все')).toHaveCount(0);
  // boundingBox refuses a locator with several matches, so this also proves that the second client
  // has a single tile, 358 pixels wide.
  expect((await tiles(page).boundingBox())?.width).toBe(390 - 32);
  await toCreditsAndDeposits(page);
  // Has to come before the two checks for absence, which would pass at once on a page that is
  // still loading.
  await expect(placeholders(page)).toHaveCount(0);
  await expect(page.locator('.credits-page__group')).toHaveCount(0);
  await expect(button(page, 'Скрыть суммы')).toHaveCount(0);
});

test.describe('a client without an account', () => {
  const offer = (page: Page) =>
    page.getByRole('dialog', { name: 'Отсутствует счет для выполнения операции' });

  async function orderAccount(page: Page): Promise<void> {
    // A double tap must not answer the question that its first half brings up.
    await button(offer(page), 'Открыть счет').dblclick();
    const question = page.getByRole('dialog').filter({ hasText: 'Подтвердите действие' });
    await expect(button(question, 'Открыть счет')).toBeEnabled();
    // The delay is the time between press and release, so each tap lasts 50 ms. The second tap
    // must not send a second order, which the counts at the end of the test would show.
    await button(question, 'Открыть счет').dblclick({ delay: 50 });
  }

  test('is offered one, again after a refusal, and has one afterwards', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('novice');
    await button(offer(page), 'Закрыть').click();
    await expect(page.getByText('На данный момент у вас нет счетов')).toBeVisible();
    await expect(page.locator('.profile__alert')).toBeVisible();
    await expect(offer(page)).toBeHidden();

    await button(page, 'Открыть счет').click();
    // Armed for one call: the first order is refused with this text, and the second goes through.
    await bank.next({
      match: OPEN_ACCOUNT,
      answer: 'fail',
      errorCode: -20001,
      errorText: 'Нужен визит в офис',
    });
    await orderAccount(page);
    await expect(page.getByText('Нужен визит в офис')).toBeVisible();
    await page.keyboard.press('Escape');

    await orderAccount(page);
    await expect(page.getByText('Поздравляем, расчетный счет создан!')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(sums(tiles(page))).toHaveText(['0₽']);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    expect((await bank.books<Books>('novice')).accounts).toHaveLength(1);
    // Two orders, one refused and one carried out, each confirmed with a double tap. A third call
    // would mean that a tap had counted twice.
    expect(await bank.calls(OPEN_ACCOUNT)).toHaveLength(2);
  });

  test('is not offered a second one when the answer to the order was lost', async ({
    page,
    enter,
    bank,
    expectError,
  }) => {
    expectError(/ERR_/);
    await enter('novice');
    // The bank carries the order out and the answer gets lost, so the page cannot know the outcome
    // from the call. It has to read the accounts again, or it would offer to open another.
    await bank.next({ match: OPEN_ACCOUNT, answer: 'lose-reply' });
    await orderAccount(page);
    await expect(page.getByText('Связь прервалась')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(sums(tiles(page))).toHaveText(['0₽']);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    expect((await bank.books<Books>('novice')).accounts).toHaveLength(1);
  });
});

test('each list may fail alone: it says so, the others stay, and a retry brings it', async ({
  page,
  enter,
  bank,
}) => {
  const books = await bank.books<Books>('demo');
  test.slow();
  // The demo client has three account tiles and then one for the credit card. So `slice(-1)` is
  // what remains when the accounts fail, and `slice(0, -1)` what remains when the cards do.
  const all = tileSums(books);
  await enter('demo');
  await expect(sums(tiles(page))).toHaveText(all);

  await bank.next({ match: ACCOUNTS, answer: 'fail' });
  await pullToRefresh(page);
  await expect(errors(page)).toContainText(
    'Не удалось получить информацию по счетам, попробуйте позже',
  );
  await expect(sums(tiles(page))).toHaveText(all.slice(-1));
  await button(page, 'Повторить').click();
  await expect(sums(tiles(page))).toHaveText(all);

  await bank.next({ match: CARDS, answer: 'fail' });
  await pullToRefresh(page);
  await expect(errors(page)).toHaveCount(1);
  await expect(sums(tiles(page))).toHaveText(all.slice(0, -1));
  await button(page, 'Повторить').click();
  await expect(sums(tiles(page))).toHaveText(all);
  // The failed list also feeds the account tiles: their debit cards have to return with the retry,
  // not just the credit card's tile.
  await expect(button(page, /Для интернета/)).toBeVisible();
  await expect(errors(page)).toHaveCount(0);

  // Has to start before the page is opened, or the calls that the page makes on opening would go
  // unnoticed.
  const underWay = watchCalls(page);
  await toCreditsAndDeposits(page);
  await expect(credits(page)).toHaveCount(3);
  // Each row holds the lists to fail, the words of the one message expected, and how many loans
  // and deposits stay. Two lists that fail together must share a message, and a failure of the
  // contracts takes nothing away from the 3 loans and 2 deposits.
  for (const [lists, words, creditCount, depositCount] of [
    [[CREDITS], 'об открытых кредитах', 0, 2],
    [[CONTRACTS], 'о заявках', 3, 2],
    [[CREDITS, CASES], 'об открытых кредитах и заявках', 0, 2],
    [[DEPOSITS], 'об открытых вкладах', 3, 0],
  ] as const) {
    // The failure is meant for the pull, not for a call that the last retry has left on its way.
    await expect.poll(() => underWay.size).toBe(0);
    for (const match of lists) await bank.next({ match, answer: 'fail' });
    await pullToRefresh(page);
    await expect(errors(page).getByRole('alert')).toHaveText([
      `Не удалось получить информацию ${words}, попробуйте позже`,
    ]);
    await expect(credits(page)).toHaveCount(creditCount);
    await expect(deposits(page)).toHaveCount(depositCount);
    await button(page, 'Повторить').click();
    await expect(credits(page).or(deposits(page))).toHaveCount(5);
    await expect(errors(page).or(placeholders(page))).toHaveCount(0);
    // The retry may have left the page scrolled down, and a pull refreshes from the top alone. A
    // duration of 0 jumps there without an animation to wait for.
    await shown(page, 'ion-content').evaluate('(content) => content.scrollToTop(0)');
  }
});

test('a balance that fails says so in its place, and a tap brings it', async ({
  page,
  enter,
  bank,
}) => {
  await bank.next({
    match: BALANCE,
    answer: 'fail',
    errorCode: 'Account.BalanceInfo.Get.UndefinedAccountCurrency',
  });
  await enter('second');
  await button(tiles(page), 'Не удалось загрузить. Повторить').click();
  await expect(sums(tiles(page))).toHaveText(tileSums(await bank.books<Books>('second')));
});

test('the first fast button keeps to the margin', async ({ page, enter }) => {
  await enter('second');
  // Measured from the left edge of the window, so a row that starts out scrolled sideways fails
  // too.
  const title = await shown(page, '.fast-buttons__title').first().boundingBox();
  expect(title?.x).toBeGreaterThanOrEqual(15);
});

test('when everything comes late, nothing on the page jumps', async ({ page, enter, bank }) => {
  const late = [
    ACCOUNTS,
    CARDS,
    BALANCE,
    'resources/FastButtons/fast-buttons.json',
    'resources/CardList/card-list.json',
  ];
  for (const [index, match] of late.entries()) {
    // The answers are spread over 1500, 1700, 1900, 2100 and 2300 ms, so that each list arrives by
    // itself and has its own chance to push the page about.
    await bank.next({ match, answer: 'late', ms: 1500 + 200 * index });
  }
  await enter('demo');
  // The page's own clock, read after signing in, leaves the movements of the login out of the sum.
  // The shift is read at the end, when everything late has been seen on the page.
  const start = await page.evaluate(() => performance.now());
  await expect(placeholders(page)).toHaveCount(1);
  await expect(sums(tiles(page))).toHaveText(tileSums(await bank.books<Books>('demo')));
  await expect(button(page, 'Мой дом')).toBeAttached();
  await expect(button(page, /Мои кредиты/)).toBeVisible();
  expect(await layoutShiftSince(page, start)).toBeLessThan(0.05);
});

test('the way to loans and deposits comes by itself after the bank has refused it', async ({
  page,
  enter,
  bank,
  expectError,
}) => {
  expectError(/status of 500/);
  // Two refusals in a row, and no tap or pull afterwards: the page has to ask a third time of its
  // own accord.
  for (let refusals = 2; refusals > 0; refusals--)
    await bank.next({ match: 'resources/CardList/card-list.json', answer: 'fail' });
  await enter('demo');
  await expect(button(page, /Мои кредиты/)).toBeVisible();
});

test('the row begins with the first account, also when the accounts come last', async ({
  page,
  enter,
  bank,
}) => {
  await bank.next({ match: ACCOUNTS, answer: 'held' });
  await enter('demo');
  const all = tileSums(await bank.books<Books>('demo'));
  await expect(sums(tiles(page))).toHaveText(all.slice(-1));
  // The held call must have reached the bank before the release, or there would be nothing to let
  // go.
  await expect.poll(() => bank.calls(ACCOUNTS)).toHaveLength(1);
  await bank.release();
  await expect(sums(tiles(page))).toHaveText(all);
  // The account tiles are put in before a card that is already on view. The row must not stay
  // scrolled to that card, so the first tile has to be in sight as a whole.
  await expect(tiles(page).first()).toBeInViewport({ ratio: 1 });
});

test('an answer that never comes holds nothing else up, and a pull asks again', async ({
  page,
  enter,
  bank,
}) => {
  const all = tileSums(await bank.books<Books>('demo'));
  test.slow();
  await bank.next({ match: ACCOUNTS, ...NEVER });
  await bank.next({ match: DEPOSITS, ...NEVER });
  await enter('demo');
  await expect(sums(tiles(page))).toHaveText(all.slice(-1));
  await expect(placeholders(page)).toHaveCount(1);

  // The pull gets a fresh answer for the accounts, but one balance now hangs. All four tiles
  // stand, and one of them shows that its sum is loading.
  await bank.next({ match: BALANCE, ...NEVER });
  await pullToRefresh(page);
  await expect(tiles(page)).toHaveCount(all.length);
  await expect(sums(tiles(page)).getByRole('img', { name: 'Сумма загружается' })).toHaveCount(1);

  await bank.next({ match: CARDS, ...NEVER });
  await pullToRefresh(page);
  await expect(sums(tiles(page))).toHaveText(all.slice(0, -1));
  // Nothing is armed for this pull, so the cards arrive although the earlier call for them is
  // still open.
  await pullToRefresh(page);
  await expect(sums(tiles(page))).toHaveText(all);

  await bank.next({ match: CASES, ...NEVER });
  await toCreditsAndDeposits(page);
  await expect(credits(page)).toHaveCount(3);
  // One placeholder for the deposits, held back since the start, and one for the cases. The loans
  // themselves are already listed.
  await expect(placeholders(page)).toHaveCount(2);
  await pullToRefresh(page);
  await expect(deposits(page)).toHaveCount(2);
  await expect(placeholders(page)).toHaveCount(0);
});

test('a visit that only passes through asks nothing about the client', async ({
  page,
  open,
  enter,
  bank,
}) => {
  const CONTACTS = 'CB_GETCLIENTRECLAMEINFO';
  await enter('second');
  // Signing in sends this call once. It has to be counted before the page is opened anew, or it
  // could be taken for a call of the second visit.
  await expect.poll(() => bank.calls(CONTACTS)).toHaveLength(1);
  await open('/cabinet/main?sendReq=false');
  await expect(sums(tiles(page))).toHaveText(/₽/);
  await pullToRefresh(page);
  // Shows that the second visit has reached the bank at all, so that the unchanged count of
  // `CONTACTS` below means something.
  await expect.poll(() => bank.calls(ACCOUNTS)).not.toHaveLength(1);
  await expect(page.locator('.profile')).toHaveCount(0);
  expect(await bank.calls(CONTACTS)).toHaveLength(1);
});

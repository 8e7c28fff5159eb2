/*
 * Breaks the line to the bank at chosen moments and checks what the client is told, what is
 * repeated and what stays on the screen. The line is broken by `bank.next`, which prepares the
 * answer to a coming call, or by `context.setOffline`, which cuts off the browser. Counted calls
 * then show that reads are sent again while an order with a lost reply is not. The last group
 * holds back answers of an ended session and delivers them into the next one. Answers have to be
 * prepared before the step that makes the call.
 */
import type { Page } from '@playwright/test';
import { accounts } from '../sandbox/books/seed/products.ts';
import type { clientBooks } from '../sandbox/controls/client-books.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { expectTilesMatch } from './main-page.ts';
import { PhoneDesk } from './phone.ts';
import { goTo, signIn, typePin } from './sign-in.ts';
import { button, shown } from './steps.ts';
import { CHECK, choose, dialog, DONE, send } from './transfer-steps.ts';

/**
 * Follows the return type of clientBooks, less its null or undefined, so a change there shows here
 * at compile time.
 */
type Books = NonNullable<ReturnType<typeof clientBooks>>;

const ACCOUNTS = 'CB_GETCHECKINGACCOUNT';
const CARDS = 'CB_GETCLIENTCARDLIST_V2';
const OPEN_ACCOUNT = 'CB_GETCHECKINACCOUNTS';
const STATEMENT = 'CB_GETSTATEMENT';

const retry = (page: Page) => button(page, 'Повторить попытку');
/**
 * Leaves out tiles that are in the document but not displayed, which would upset the counts.
 */
const tiles = (page: Page) => page.locator('account-card-item').filter({ visible: true });

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  // The stand-in bank tells an emulated phone of a broken line with an error status.
  test.beforeEach(({ expectError }) => expectError(/status of 503/));

  test('reads without a connection wait behind one dialog, and one tap brings them all', async ({
    page,
    open,
    bank,
  }) => {
    const burst = [ACCOUNTS, CARDS, 'resources/FastButtons/fast-buttons.json'];
    // A refused call counts too: one each after the refusals, two each after the repeat.
    const sent = () => Promise.all(burst.map(async (name) => (await bank.calls(name)).length));
    // One refusal for each read; the second attempt finds the queue empty and gets through.
    for (const match of burst) await bank.next({ match, answer: 'refuse-connection' });
    await open();
    await signIn(page, 'second');
    await expect.poll(sent).toEqual([1, 1, 1]);
    // A list with one pattern demands exactly one dialog, though three reads have failed.
    await expect(page.getByRole('dialog')).toHaveText([/Отсутствует подключение/]);

    await retry(page).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // Accepts the sum and the digits in either order, across line breaks.
    await expect(tiles(page)).toContainText([/₽.*3108|3108.*₽/s]);
    await expect(button(page, 'По телефону')).toBeVisible();
    expect(await sent()).toEqual([2, 2, 2]);
  });

  test('an order that never left waits for a tap; one whose reply is lost is told and not repeated', async ({
    page,
    open,
    bank,
  }) => {
    const accounts = async () => (await bank.books<Books>('novice')).accounts;
    // Two answers for one service, used up in this order. The first attempt does not reach the
    // bank; the second is carried out, but its reply is lost.
    await bank.next({ match: OPEN_ACCOUNT, answer: 'refuse-connection' });
    await bank.next({ match: OPEN_ACCOUNT, answer: 'lose-reply' });
    await open();
    await signIn(page, 'novice');
    // Both dialogs have a button of the same name, so each is told by its own text before the
    // press.
    for (const step of ['Отсутствует счет', 'Подтвердите действие']) {
      const dialog = page.getByRole('dialog').filter({ hasText: step });
      await dialog.getByRole('button', { name: 'Открыть счет' }).click();
    }
    await retry(page).waitFor();
    // The order is waiting for the client's tap, and nothing has been opened meanwhile.
    expect(await accounts()).toHaveLength(0);

    await retry(page).click();
    await expect(page.getByRole('alertdialog').or(page.getByRole('dialog'))).toContainText([
      'Связь прервалась, результат операции неизвестен. Посмотрите на главной странице, появился ли счет, прежде чем повторить.',
    ]);
    // The account may exist by now, so no repeat is offered: it could open a second one.
    await expect(retry(page)).toBeHidden();
    await page.keyboard.press('Escape');
    await expect(tiles(page)).toHaveCount(1);
    expect(await accounts()).toHaveLength(1);
    // The refused attempt and the one whose reply was lost; nothing was sent behind the client's
    // back.
    expect(await bank.calls(OPEN_ACCOUNT)).toHaveLength(2);
  });

  test('an open statement looks for new money without a word about the connection', async ({
    page,
    enter,
    bank,
  }) => {
    const phone = new PhoneDesk(page);
    // Puts the application into the background and brings it back, at which the open statement
    // looks for news.
    const comeBack = async () => {
      await phone.pause();
      await phone.resume();
    };
    await enter('demo', `/cabinet/main/account/${accounts.current.number}/history`);
    const newest = page.locator('statement-item').first();
    // The first read has to be over, or the refusal prepared below would hit it instead of the one
    // after the return.
    await newest.waitFor();
    await bank.tell('windfall', { client: 'demo', amount: 7_654_300 });
    await bank.next({ match: STATEMENT, answer: 'refuse-connection' });
    await comeBack();
    // The read at opening and the refused one.
    await expect.poll(async () => (await bank.calls(STATEMENT)).length).toBe(2);
    // By then a question about the connection would have come.
    await page.waitForTimeout(500);
    await expect(page.getByText('Отсутствует подключение')).toHaveCount(0);

    await comeBack();
    // The second return finds no refusal left in the queue and brings the windfall's entry to the
    // top.
    await expect(newest).toContainText('Продажа квартиры');
  });
});

test('an order confirmed in a browser without a network is no unknown outcome, and its form stays', async ({
  page,
  context,
  enter,
  expectError,
}) => {
  expectError(/net::ERR_/);
  await enter('demo', '/cabinet/transfer/create/my-account');
  await choose(page, 'Счет зачисления', 'На отпуск');
  await send(page, '100');
  const confirm = dialog(page, CHECK).getByRole('button', { name: 'Подтвердить' });
  // A trial click makes sure that the button can be pressed while there is still a network, so the
  // real click tests nothing but the missing line.
  await confirm.click({ trial: true });
  await context.setOffline(true);
  await confirm.click();
  // The order has not left the browser, so the client hears of the connection and not of an
  // unknown outcome.
  await expect(page.getByText('Отсутствует подключение к интернету')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Перевести')).toBeEnabled();
});

// The same course on two phones and, with undefined, in a plain browser.
for (const phone of ['android', 'ios', undefined] as const) {
  test.describe(`a return before the connection, ${phone ?? 'in a browser'}`, () => {
    test.use({ phone });

    test('covers no page, and the balances stay until the bank tells them anew', async ({
      page,
      context,
      enter,
      bank,
      expectError,
    }) => {
      // Triples the time limit, as the waits for quiet and for absent questions add up.
      test.slow();
      expectError(/net::ERR_/);
      const books = () => bank.books<Books>('demo');
      const earn = () => bank.tell('windfall', { client: 'demo', amount: 1_000_000 });
      const comeBack = async () => {
        if (phone) {
          await new PhoneDesk(page).pause();
          await new PhoneDesk(page).resume();
        } else {
          // A browser has no pause and resume to imitate, so the event alone announces the return.
          await page.evaluate('document.dispatchEvent(new Event("visibilitychange"))');
        }
      };
      // What breaks off on its way may ask for a connection, and so may what a leap of the clock overtakes.
      const untilQuiet = () =>
        expect(async () => {
          // Counts the bank's calls of any kind a second apart. If the number has grown, the
          // assertion fails and toPass starts over, so it ends after one second without traffic.
          const { length } = await bank.calls();
          await page.waitForTimeout(1000);
          expect(await bank.calls()).toHaveLength(length);
        }).toPass();
      // Leaves the network off, so that the caller can look at the page in that state. The caller
      // has to switch it on again before going further.
      const comeBackOffline = async () => {
        await untilQuiet();
        await context.setOffline(true);
        await comeBack();
        // By then a question about the connection would have come.
        await page.waitForTimeout(500);
        await expect(page.getByText('Отсутствует подключение')).toHaveCount(0);
      };

      // Installed before the application starts, so that its timers run by the clock that is moved
      // on later.
      await page.clock.install();
      await enter('demo');
      const before = await books();
      await expectTilesMatch(page, before);
      await untilQuiet();
      // By now a phone renews the session, too.
      await page.clock.fastForward('06:00');
      await comeBackOffline();
      // The money comes in at the bank while the page is cut off. The tiles must go on showing the
      // old sums, and take the new ones once the line is back.
      await earn();
      await expectTilesMatch(page, before);
      await context.setOffline(false);
      await expectTilesMatch(page, await books());

      await goTo(page, '/cabinet/main/credits-and-deposits');
      const items = shown(page, 'deposit-dashboard-item-new, credit-dashboard-item-new');
      // Waits until the five products have their sums, so the texts kept for comparison are
      // complete.
      await expect(items.filter({ hasText: '₽' })).toHaveCount(5);
      const sums = await items.allInnerTexts();
      await comeBackOffline();
      expect(await items.allInnerTexts()).toEqual(sums);
      await context.setOffline(false);

      await goTo(page, '/cabinet/transfer/create/my-account');
      await choose(page, 'Счет зачисления', 'На отпуск');
      const source = page.getByRole('combobox').first();
      await expect(source).toContainText('₽');
      // Kept with its balance: the field must still say this after money has come in offline, and
      // must change once there is a connection.
      const former = await source.innerText();
      await comeBackOffline();
      await earn();
      expect(await source.innerText()).toBe(former);
      await context.setOffline(false);
      await expect(source).not.toHaveText(former);
      await expect(source).toContainText('₽');

      await send(page, '100');
      await dialog(page, CHECK).waitFor();
      // The return happens with the order still to be confirmed. The dialog has to survive it,
      // since its button is pressed right after.
      await comeBackOffline();
      await context.setOffline(false);
      await button(dialog(page, CHECK), 'Подтвердить').click();
      await dialog(page, DONE).waitFor();
      // The same with the result on the screen, which must not be covered or closed.
      await comeBackOffline();
      await expect(dialog(page, DONE)).toBeVisible();
      await context.setOffline(false);
      await button(page, 'Вернуться на главную').click();
      await expectTilesMatch(page, await books());
    });
  });
}

test.describe('the late answers of a lost session', () => {
  test.beforeEach(async ({ open, expectError }) => {
    expectError(/status of 40[01]/);
    await open();
  });

  /**
   * The demo client's session ends while two answers are on their way: the accounts, and a refusal
   * of the cards. The returned function lets them arrive, and then makes sure that the client is in.
   */
  async function loseSession(page: Page, bank: BankDesk): Promise<() => Promise<void>> {
    // Found by its label at each use, so it serves the lost session and the new one alike.
    const loans = page.getByRole('button', { name: /Мои кредиты/ });
    const held: (() => Promise<void>)[] = [];
    await page.route('**/http-json', async (route) => {
      const list = [ACCOUNTS, CARDS].find((name) => route.request().postData()?.includes(name));
      // Lets through other requests, and lists once two are held, so the next session's own reads
      // are not caught.
      if (!list || held.length === 2) return route.fallback();
      // The bank answers now, within the session that is about to end, and just the delivery is
      // put off. Asking later would bring an answer to another state of things.
      const response = await route.fetch();
      held.push(() => route.fulfill({ response }));
    });
    await bank.next({ match: CARDS, answer: 'unauthorised' });
    await signIn(page, 'demo');
    // Both answers must be in hand before the session is ended below, or there would be nothing
    // late to deliver.
    await expect.poll(() => held).toHaveLength(2);
    await bank.next({ match: 'CB_GETDEPOSIT_BASE', answer: 'unauthorised' });
    await loans.click();
    await page.waitForURL(/\/login/);

    return async () => {
      // The new session's sums have to be on the screen first, so that the old answers truly come
      // after them.
      await tiles(page).getByText('₽').first().waitFor();
      for (const deliver of held) await deliver();
      // Opens a page that needs a live session. Had a late refusal signed the client out, the
      // button would not appear.
      await loans.click();
      await expect(button(page, 'Открыть вклад')).toBeVisible();
      await page.goBack();
    };
  }

  test('are not stored for the next client, and do not sign them out', async ({ page, bank }) => {
    const deliver = await loseSession(page, bank);
    await signIn(page, 'second');
    await deliver();

    await expect(tiles(page)).toHaveText([/3108/]);
    const kept = await page.evaluate<string>('JSON.stringify([localStorage, sessionStorage])');
    // Shows that account numbers are kept in storage at all; without it, the absence of the other
    // client's number would prove nothing.
    expect(kept).toContain((await bank.books<Books>('second')).accounts[0].number);
    expect(kept).not.toContain((await bank.books<Books>('demo')).accounts[0].number);
  });

  test.describe('on a phone', () => {
    test.use({ phone: 'android' });

    test('do not end the session that the PIN has opened', async ({ page, bank }) => {
      const deliver = await loseSession(page, bank);
      await typePin(page);
      await deliver();

      await expect(tiles(page).first()).toContainText('₽');
      // One read for the session that ended and one for the session opened by the PIN: the late
      // answers have caused no third.
      expect(await bank.calls(ACCOUNTS)).toHaveLength(2);
    });
  });
});

/*
 * Puts a trial payment through its confirmation dialog and checks each ending three ways: the
 * outcome on screen, the balances in the books and the number of calls the bank received. The
 * trial fixture signs in, opens the operation page and records a baseline of balances and calls; a
 * test then starts the payment, answers or leaves the dialog, and compares with that baseline. The
 * baseline is not renewed between payments, so expected counts add up within a test. Faults and
 * held requests are arranged before the tap that triggers them.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Locator, Page } from '@playwright/test';
import { CODE_ANSWER as ANSWER } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { doubleTap } from './double-tap.ts';
import { expect, test as journey } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { signIn, typeCode } from './sign-in.ts';
import { swipe } from './swipe.ts';

const ORDER = 'CB_SANDBOX_TRIAL';
/**
 * The sum that fill() types, 1250,50, in the hundredths in which the books keep balances.
 */
const KOPECKS = 125_050;

/** The showcase's trial operation, and what the bank has seen of it. */
class Trial {
  readonly dialog: Locator;
  readonly cells: Locator;
  readonly confirm: Locator;
  readonly pay: Locator;
  private readonly _page: Page;
  private readonly _bank: BankDesk;
  /**
   * Both baselines are set by open(), which therefore has to run before expectEnd() and sent() are
   * used.
   */
  private _balances: number[] = [];
  private _callsBefore = 0;

  constructor(page: Page, bank: BankDesk) {
    this._page = page;
    this._bank = bank;
    this.dialog = page.getByRole('dialog');
    this.cells = page.getByRole('group', { name: 'Код' }).getByRole('textbox');
    this.confirm = this.dialog.getByRole('button', { name: 'Подтвердить' });
    this.pay = page.getByRole('button', { name: 'Оплатить' });
  }

  /** Within the running application: after a new start a phone would ask for the PIN. */
  goTo(url: string): Promise<void> {
    // pushState changes the address without firing popstate, so the event is dispatched by hand to
    // let the application notice.
    return this._page.evaluate((address) => {
      history.pushState(null, '', address);
      dispatchEvent(new PopStateEvent('popstate'));
    }, url);
  }

  async open(): Promise<void> {
    await this.goTo('/dev-tools/operation');
    await this.fill();
    this._balances = await this._accounts();
    this._callsBefore = (await this._bank.calls()).length;
  }

  fill(): Promise<void> {
    return this._page.getByRole('textbox', { name: 'Сумма' }).fill('1250,50');
  }

  /**
   * The exact match matters: without it "Код" would also find longer labels such as "Сводка и
   * код". The wait for the dialog makes this unfit for orders that are refused before one opens.
   */
  async start(kind = 'Код'): Promise<void> {
    await this._page.getByText(kind, { exact: true }).click();
    await this.pay.click();
    await expect(this.dialog).toBeVisible();
  }

  /** The cross takes taps once the sheet stands still. */
  async close(): Promise<void> {
    const cross = this.dialog.getByRole('button', { name: 'Закрыть' });
    // A retry may find that an earlier click has already closed the dialog; the count then skips
    // the click and only the absence is checked again.
    await expect(async () => {
      if (await cross.count()) await cross.click({ timeout: 5000 });
      await expect(this.dialog).toHaveCount(0, { timeout: 1000 });
    }).toPass();
  }

  code(): Promise<string> {
    return this.cells.evaluateAll((cells) =>
      cells.map((cell) => (cell as HTMLInputElement).value).join(''),
    );
  }

  /** The screen shows this outcome and nothing over it, and so many transfers stand in the books. */
  async expectEnd(outcome: RegExp, transfers: number): Promise<void> {
    // The books are read once, without retrying, so the two waits on the screen must come first.
    // With transfers = 2 the first account must be 250100 below its baseline and the second 250100
    // above it; other accounts are not compared.
    await expect(this._page.getByRole('status', { name: 'Итог' })).toHaveText(outcome);
    await expect(this.dialog).toHaveCount(0);
    const [from, to] = this._balances;
    const moved = transfers * KOPECKS;
    expect((await this._accounts()).slice(0, 2)).toEqual([from - moved, to + moved]);
  }

  /**
   * Calls made before the baseline are cut off by position. Orders are told by their service and
   * answers by their module, so a code checked through another service does not count as an
   * answer.
   */
  async sent(): Promise<{ orders: number; answers: number }> {
    const calls = (await this._bank.calls()).slice(this._callsBefore);
    return {
      orders: calls.filter(({ service }) => service === ORDER).length,
      answers: calls.filter(({ module }) => module === 'system/refinements').length,
    };
  }

  private async _accounts(): Promise<number[]> {
    const books = await this._bank.books<{ accounts: { balance: number }[] }>('demo');
    return books.accounts.map(({ balance }) => balance);
  }
}

const test = journey.extend<{ trial: Trial }>({
  trial: async ({ page, bank, open }, use) => {
    // The clock is installed before the page opens, so that the application's timers run on it and
    // fastForward can move them.
    await page.clock.install();
    await open('/account');
    await signIn(page, 'demo');
    const trial = new Trial(page, bank);
    await trial.open();
    await use(trial);
  },
});

/**
 * This pattern and the next are anchored at both ends, so extra words in the outcome fail the
 * test; the one for an unknown result fixes only the beginning.
 */
const done = /^\s*Операция выполнена, №\s\d+\s*$/;
const notConfirmed = /^\s*Операция не подтверждена\s*$/;
const unknown = /^\s*Результат неизвестен/;
const refusedByBank = /status of (400|500)/;

/**
 * Gives a code that surely differs and keeps four digits: "0041" becomes "0042", and "9999" wraps
 * round to "0000".
 */
const otherThan = (code: string) => String((Number(code) + 1) % 10_000).padStart(4, '0');

test('the right code moves the money once, however often the buttons are tapped', async ({
  page,
  bank,
  trial,
}) => {
  await doubleTap(trial.pay);
  await expect(trial.cells.first()).toBeFocused();
  await expect(trial.cells.first()).toHaveAttribute('autocomplete', 'one-time-code');
  await expect(trial.confirm).toBeDisabled();

  const code = await bank.code();
  // The letter must leave no trace: 9, 8 and 7 fill three cells, and three Backspaces empty them
  // before the real code is typed.
  await page.keyboard.type('9x87');
  for (let count = 0; count < 3; count++) await page.keyboard.press('Backspace');
  await page.keyboard.type(code);
  expect(await trial.code()).toBe(code);
  await expect(trial.confirm).toBeEnabled();
  const { violations } = await new AxeBuilder({ page })
    .include('[role="dialog"]')
    .disableRules('color-contrast')
    .analyze();
  // Comparing the rule ids with an empty list makes a failure name the broken rules.
  expect(violations.map(({ id }) => id)).toEqual([]);

  await doubleTap(trial.confirm);
  await trial.expectEnd(done, 1);
  expect(await trial.sent()).toEqual({ orders: 1, answers: 1 });
});

test('a wrong code moves nothing, and a new start takes a pasted code', async ({
  page,
  context,
  bank,
  trial,
  expectError,
}) => {
  expectError(refusedByBank);
  await trial.start();
  await typeCode(page, otherThan(await bank.code()));
  await trial.confirm.click();
  await expect(trial.dialog).toContainText('Введен неверный код. Закройте окно');
  await expect(trial.dialog).toContainText(/нового кода:\s+2/);
  // After a wrong code this dialog accepts no second attempt, so the test closes it and starts a
  // new operation.
  await expect(trial.cells.first()).not.toBeEditable();
  await expect(trial.confirm).toBeHidden();
  await trial.close();
  await trial.expectEnd(notConfirmed, 0);

  await trial.start();
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  // The clipboard holds a word before the digits, so pasting has to pick the code out of the text.
  // The code is read after the new start, as the earlier one belonged to the closed dialog.
  await page.evaluate((text) => navigator.clipboard.writeText(text), `Код ${await bank.code()}`);
  await expect(trial.cells.first()).toBeFocused();
  await page.keyboard.press('ControlOrMeta+V');
  await trial.confirm.click();
  await trial.expectEnd(done, 1);
});

test('the count-down follows the clock through the background, and an expired code is not sent', async ({
  page,
  trial,
}) => {
  await trial.start();
  await typeCode(page);
  // "01:58" gives 118. If the text holds no such time the result is NaN, which passes neither
  // comparison.
  const secondsLeft = async () => {
    const [, minutes, seconds] =
      /(\d\d):(\d\d)/.exec(await page.getByRole('timer').innerText()) ?? [];
    return Number(minutes) * 60 + Number(seconds);
  };
  const before = await secondsLeft();
  // As in the background: a minute passes, and no timer fires more than once.
  await page.clock.fastForward(60_000);
  // From 120 seconds the timer must reach 61 or less but stay above 45, which shows that the jump
  // was counted once and in full.
  await expect.poll(secondsLeft).toBeLessThanOrEqual(before - 59);
  expect(await secondsLeft()).toBeGreaterThan(before - 75);

  await page.clock.fastForward(60_000);
  await expect(trial.dialog).toContainText('Время жизни кода истекло');
  await expect(trial.cells).toHaveCount(0);
  await expect(trial.confirm).toBeHidden();
  await trial.close();
  await trial.expectEnd(notConfirmed, 0);
  // The order went out when the dialog opened; the expired code did not follow it.
  expect(await trial.sent()).toEqual({ orders: 1, answers: 0 });
});

test('a code that has expired at the bank is a refusal, which leads to the main page', async ({
  page,
  bank,
  trial,
  expectError,
}) => {
  expectError(refusedByBank);
  // The screen is promised two minutes for a code that the bank keeps for five seconds.
  await page.route('**/http-json', async (route) => {
    // Only the reply to the order is altered; other requests pass unchanged. The route has to be
    // in place before the start, because that reply carries the lifetime.
    if (!route.request().postData()?.includes(ORDER)) return route.continue();
    const response = await route.fetch();
    const body = (await response.text()).replace('"Value":"5"', '"Value":"120"');
    await route.fulfill({ response, body });
  });
  await trial.start('Код на пять секунд');
  await typeCode(page);
  const [{ at }] = await bank.messages();
  // This waits in real time, since Date.now() runs in the test process and not on the page's
  // installed clock. The limit of ten seconds leaves room for a wait that itself takes over five.
  await expect.poll(() => Date.now() - Date.parse(at), { timeout: 10_000 }).toBeGreaterThan(5100);
  await trial.confirm.click();
  await expect(trial.dialog).toContainText('Операция отклонена');
  await expect(trial.dialog).toContainText('Время действия кода истекло');
  await trial.close();
  await trial.expectEnd(notConfirmed, 0);

  await trial.start();
  await typeCode(page);
  await bank.next({ match: ANSWER, answer: 'fail' });
  await trial.confirm.click();
  await trial.dialog.getByRole('button', { name: 'На главную' }).click();
  await expect(page).toHaveURL(/cabinet/);
  await expect(trial.dialog).toHaveCount(0);
});

test('closed by its cross or by Back, the dialog sends nothing; an answer on its way still counts', async ({
  page,
  trial,
}) => {
  // The loop makes two orders and sends no code, whichever way the dialog is left.
  for (const leave of [() => trial.close(), () => page.goBack()]) {
    await trial.start();
    await typeCode(page);
    await leave();
    await trial.expectEnd(notConfirmed, 0);
  }
  expect(await trial.sent()).toEqual({ orders: 2, answers: 0 });

  await trial.start();
  await typeCode(page);
  let letThrough = () => {};
  // The promise keeps requests waiting until letThrough() is called. Its executor runs at once, so
  // letThrough already holds the resolver when the first request arrives.
  const isClosed = new Promise<void>((resolve) => (letThrough = resolve));
  await page.route('**/http-json', (route) => isClosed.then(() => route.continue()));
  await trial.confirm.click();
  await page.goBack();
  await expect(trial.dialog).toHaveCount(0);
  // A dispatched click skips Playwright's checks that the button can be clicked. It must start
  // nothing while the answer is on its way: the orders end at three, two from the loop and one
  // from here.
  await trial.pay.dispatchEvent('click');
  await expect(page.getByRole('status', { name: 'Итог' })).toHaveText('');
  letThrough();
  await trial.expectEnd(done, 1);
  expect(await trial.sent()).toEqual({ orders: 3, answers: 1 });
});

test('another modal in the place of the dialog, or a failed platform, ends the confirmation', async ({
  page,
  bank,
  trial,
  expectError,
}) => {
  await trial.start();
  // After 8 minutes 55 seconds another dialog stands in place of the confirmation. The trial's
  // locator goes by role alone, so it finds that one too.
  await page.clock.fastForward('08:55');
  await trial.dialog.getByRole('button', { name: 'Продолжить' }).click();
  await trial.expectEnd(notConfirmed, 0);
  const toast = page.locator('.toast', { hasText: 'вы подтверждали, не выполнена' });
  await toast.getByRole('button', { name: 'Закрыть' }).click();

  expectError(refusedByBank);
  await trial.start();
  await typeCode(page);
  // With this error code a failed answer leaves the result unknown, whereas a plain failure is
  // shown as a refusal. No money moves here, but the screen does not claim to know that.
  await bank.next({ match: ANSWER, answer: 'fail', errorCode: 'PLATFORM_INTERNAL_ERROR' });
  await trial.confirm.click();
  await expect(trial.dialog).toContainText('Результат операции неизвестен');
  await trial.close();
  await trial.expectEnd(unknown, 0);
});

test('two steps in a row are answered in one dialog, in both flows', async ({ page, trial }) => {
  // The s flag lets .* run across line breaks, and \s in the sum also matches a non-breaking
  // space.
  const firstSteps = {
    'Сводка и код': /Перевод по номеру телефона.*Сумма\s*1\s250,50 руб\s*Комиссия\s*0 руб/s,
    'Адрес и код': /Выберите куда отправить код.*СМС на \+7/s,
    'Прежнее окно': /Перевести 1\s250,50 ₽/,
  };
  let transfers = 0;
  for (const [kind, question] of Object.entries(firstSteps)) {
    await trial.start(kind);
    await expect(trial.dialog).toContainText(question);
    await doubleTap(trial.confirm);
    await typeCode(page);
    await expect(trial.confirm).toBeEnabled();
    await doubleTap(trial.confirm);
    // The count is raised before it is passed, giving 1, 2 and 3, because the balances are still
    // compared with those from open(). Each round sends two answers, one for each step, hence six
    // in the end.
    await trial.expectEnd(done, ++transfers);
    await page.getByRole('button', { name: 'Новая операция' }).click();
    await trial.fill();
  }
  expect(await trial.sent()).toEqual({ orders: 3, answers: 6 });
});

test('a reply lost after confirming is told as unknown, and nothing is sent again', async ({
  page,
  bank,
  trial,
  expectError,
}) => {
  expectError(/net::ERR_/);
  await trial.start();
  await typeCode(page);
  await bank.next({ match: ANSWER, answer: 'lose-reply' });
  await trial.confirm.click();
  await expect(page.getByRole('dialog', { name: 'Результат операции неизвестен' })).toBeVisible();
  await expect(trial.dialog).not.toContainText('отклонена');
  await trial.close();
  // The screen says unknown although the books show one transfer: the bank carried out the order
  // and only its reply was lost.
  await trial.expectEnd(unknown, 1);
  expect(await trial.sent()).toEqual({ orders: 1, answers: 1 });
});

test('an order answered with the code 1 is refused, not done', async ({ bank, trial }) => {
  await bank.next({ match: ORDER, answer: 'code-one', errorText: 'Превышен лимит' });
  // The button is pressed directly, because start() would wait for a dialog and this order is
  // refused without one.
  await trial.pay.click();
  await trial.expectEnd(/^\s*Превышен лимит\s*$/, 0);
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('the code comes by SMS or push, and waits for a connection that is gone', async ({
    page,
    bank,
    trial,
  }) => {
    const phone = new PhoneDesk(page);
    await phone.set({ notifications: 'allowed' });
    await trial.start();
    const code = await bank.code();
    await expect.poll(() => trial.code()).toBe(code);

    // The card number and the amount have four digits as well, so the code has to be recognised by
    // its place in the text. The last message then replaces the code already in the cells.
    await phone.push(`Карта *4417, 2500 ₽. Код ${otherThan(code)}`);
    await expect.poll(() => trial.code()).toBe(otherThan(code));
    await phone.push(`Ваш код ${code}`);
    await expect.poll(() => trial.code()).toBe(code);

    await phone.set({ network: false });
    await trial.confirm.click();
    const retry = trial.dialog.getByRole('button', { name: /Повторить/ });
    await retry.waitFor();
    await phone.set({ network: true });
    await retry.click();
    await trial.expectEnd(done, 1);
    // The attempt made without a network did not reach the bank, so the retry is the one answer
    // counted.
    expect(await trial.sent()).toEqual({ orders: 1, answers: 1 });
  });
});

test.describe('a code of its own', () => {
  const SEND = 'CB_REQUESTSIGN';

  test('is sent anew after a wrong one, and only the newest moves the money', async ({
    page,
    bank,
    trial,
  }) => {
    const resend = trial.dialog.getByRole('button', { name: 'Отправить новый код' });
    await trial.start('Свой код');
    await expect(trial.dialog).toContainText(/нового кода:\s2/);
    await typeCode(page, otherThan(await bank.code()));
    await trial.confirm.click();
    await expect(trial.dialog).toContainText('Введен неверный код. Отправьте код повторно');

    await doubleTap(resend);
    await expect(trial.dialog).toContainText(/нового кода:\s1/);
    await expect(trial.cells.first()).toBeFocused();
    await typeCode(page);
    await doubleTap(trial.confirm);
    await trial.expectEnd(done, 1);
    // One code was sent at the start and one by the double tap on resend. The answers below stay
    // at zero because this flow checks its code through another service.
    expect(await bank.calls(SEND)).toHaveLength(2);
    expect(await trial.sent()).toEqual({ orders: 1, answers: 0 });
  });

  test('orders nothing once its dialog is closed, but an order that has gone counts', async ({
    page,
    bank,
    trial,
  }) => {
    // The named call is held while the dialog is closed. If it is the code check, the order does
    // not follow; if it is the order itself, it has already gone and its result stands.
    for (const [slow, outcome, orders] of [
      ['CB_CHECKSMSCODE', notConfirmed, 0],
      [ORDER, done, 1],
    ] as const) {
      await trial.start('Свой код');
      await typeCode(page);
      let letThrough = () => {};
      const isClosed = new Promise<void>((resolve) => (letThrough = resolve));
      await page.route('**/http-json', async (route) => {
        if (route.request().postData()?.includes(slow)) await isClosed;
        await route.continue();
      });
      // The wait is set up before the click, so that a request sent at once is not missed.
      const sent = page.waitForRequest((request) => !!request.postData()?.includes(slow));
      await trial.confirm.click();
      const request = await sent;
      await page.goBack();
      await expect(trial.dialog).toHaveCount(0);
      letThrough();
      // The outcome is checked only after the released call has been answered; otherwise the check
      // for no order could pass too early.
      await request.response();
      await trial.expectEnd(outcome, orders);
      expect(await bank.calls(ORDER)).toHaveLength(orders);
    }
  });
});

const waysBack: [string, 'android' | 'ios' | undefined, (page: Page) => Promise<unknown>][] = [
  ['the arrow', undefined, (page) => page.getByRole('button', { name: 'Назад' }).last().click()],
  ["the browser's Back", undefined, (page) => page.goBack()],
  ["the phone's button", 'android', (page) => new PhoneDesk(page).back()],
  ['the swipe', 'ios', swipe],
];

for (const [way, phone, goBack] of waysBack) {
  test.describe(way, () => {
    test.use({ phone });

    test('asks before a begun operation is left', async ({ page, bank, open }) => {
      const question = page.getByText('Выйти без оплаты?');
      const answer = async (name: string) => {
        await page.getByRole('button', { name, exact: true }).click();
        await expect(question).toBeHidden();
      };
      const shownPages = page.locator('#showcase > .ion-page:visible');
      // The trial is built by hand here instead of taken from the fixture, because the controls
      // page must be visited first to give Back a known place to return to.
      const trial = new Trial(page, bank);
      await open('/account');
      await signIn(page, 'demo');
      await trial.goTo('/dev-tools/controls');
      // A single visible page shows that the change of pages is over before the next step begins.
      await expect(shownPages).toHaveCount(1);
      await trial.open();
      await expect(shownPages).toHaveCount(1);

      await goBack(page);
      await answer('Нет');
      await expect(page).toHaveURL('/dev-tools/operation');
      // Staying must keep the sum that was entered, not just the address.
      await expect(page.getByRole('textbox', { name: 'Сумма' })).toHaveValue(/1\s250,50/);
      await goBack(page);
      await answer('Да');
      await expect(page).toHaveURL('/dev-tools/controls');
      await expect(trial.pay).toBeHidden();
    });
  });
}

test("the browser's Back asks also on a page that was opened by its address", async ({
  page,
  open,
  trial,
}) => {
  await open('/dev-tools/operation?anew');
  // The page has been opened anew, so the sum is entered again to have something to lose.
  await trial.fill();
  await page.goBack();
  await expect(page.getByText('Выйти без оплаты?')).toBeVisible();
});

/*
 * Plays a month of one client's banking as a single test whose steps build on one another and
 * cannot be reordered. Each order is placed through the screens, then `moved` reads the bank's
 * books again and tells what the accounts gained or lost, and the screens are compared with those
 * fresh books. The history step picks out the operations that were not there at the start. Finally
 * another client signs in on the same phone, and everything shown, sent or stored from then on is
 * searched for traces of the first.
 */
import type { Page } from '@playwright/test';
import { sumOf } from '../sandbox/books/books.ts';
import { clients } from '../sandbox/books/seed/clients.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch, money } from './main-page.ts';
import { PhoneDesk } from './phone.ts';
import { shownPage } from './shown-page.ts';
import { signIn } from './sign-in.ts';
import { shown } from './steps.ts';
import {
  button,
  choose,
  dialog,
  DONE,
  expectIn,
  field,
  giveCode,
  send,
  tap,
} from './transfer-steps.ts';

/**
 * Places in `books.accounts`, and so also in the list that `moved` returns: [0, -15_000, 0] is a
 * charge to the holiday account.
 */
const [CURRENT, HOLIDAY] = [0, 1];
/**
 * Used both for `books.loans` and for the rows on the screen, which works as long as the page
 * lists the loans in the order of the books.
 */
const LOAN = 1;
const TEMPLATE = 'Вода на даче';
const METER = '5104428817';

const openTab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Разделы' }).getByRole('button', { name }).click();
const openAccount = (page: Page, title: string) =>
  button(page, title)
    .first()
    .click({ position: { x: 24, y: 24 } });

/** An amount, however the screen sets its blanks and kopecks. */
const sum = (kopecks: number) =>
  new RegExp(
    money(kopecks).replaceAll(' ', '\\s?').replace(',', '[.,]').replace('₽', '([.,]00)?\\s?₽'),
  );

async function pick(page: Page, name: string): Promise<void> {
  // The router outlet keeps earlier pages in the document, so the same words may be found there
  // too. The visible ones belong to the page in front.
  await page.getByText(name).filter({ visible: true }).click();
  await tap(page, 'Продолжить');
}

/** A form names the balance of the account that it has chosen. */
async function expectChosen(page: Page, { title, available }: Books['accounts'][number]) {
  const chosen = page.getByRole('combobox').filter({ hasText: title, visible: true });
  // Compares with the `books` passed in, so `moved` must have run since the last order. The
  // pattern for 75055 kopecks takes "750,55 ₽" as well as "750.55₽".
  await expect(chosen).toContainText(sum(available));
}

/** The page behind "Мои кредиты" lists what the books hold, and is left again. */
async function expectLoansAndDeposits(page: Page, { loans, deposits }: Books): Promise<void> {
  await tap(page, /Мои кредиты/);
  await expect(shown(page, 'deposit-dashboard-item-new')).toContainText(
    deposits.map(({ balance }) => sum(balance)),
  );
  // With a list, toContainText accepts further rows between the expected ones, so the credit
  // card's debt, filtered out here, may still be on the page.
  await expect(shown(page, 'credit-dashboard-item-new')).toContainText(
    loans.filter(({ kind }) => kind === 'credit').map(({ owed }) => sum(owed)),
  );
  await tap(page, 'Назад');
}

test.use({ phone: 'android', reducedMotion: 'no-preference' });

test("a client's month is one story on every screen, and the phone's next client finds only their own part of it", async ({
  page,
  bank,
  enter,
}) => {
  test.slow();
  // Codes are typed: the message might fill one in at any moment.
  await page.route('**/sandbox/messages', (route) => route.fulfill({ body: '' }));
  const phone = new PhoneDesk(page);
  const first = await bank.books<Books>('demo');
  // `first` stays as it was for the history step, while `books` moves on with each order.
  let books = first;
  /** What the last order has done to the balances of the accounts, in kopecks. */
  const moved = async (): Promise<number[]> => {
    // Reading the difference also replaces `books`. Call it once after each order and before
    // comparing screens: a second call would return zeros, and without any the screens would be
    // held against old sums.
    const before = books;
    books = await bank.books<Books>('demo');
    return books.accounts.map(({ balance }, place) => balance - before.accounts[place].balance);
  };
  const bonuses = async () =>
    Number((await shown(page, 'dashboard-loyalty balance-view').innerText()).replace(/\s/g, ''));

  // Without this visit the later pages would be read for the first time after an order, and a
  // stale copy kept by the application could not come to light.
  await test.step('a look around, of which the application keeps what it has read', async () => {
    await enter('demo');
    await expectTilesMatch(page, books);
    await expectLoansAndDeposits(page, books);
    await openAccount(page, books.accounts[CURRENT].title);
    await tap(page, 'История операций');
    await expect(shown(page, 'statement-item').first()).toBeVisible();
    await tap(page, 'Назад');
    await tap(page, 'Назад');
    await openTab(page, 'Платежи');
    await expect(shown(page, '.template-strip')).toContainText('Мой телефон');
    await openTab(page, 'Главная');
  });

  await test.step('a card with a drawn design', async () => {
    const tile = shown(page, 'account-card-item').filter({ hasText: 'На отпуск' });
    await tile.getByRole('button', { name: 'Выпустить новую карту' }).click();
    await page.getByRole('link', { name: /Дебетовая карта/ }).click();
    await page.getByRole('link', { name: /На каждый день/ }).click();
    await tap(page, 'Продолжить');
    await pick(page, 'Северное сияние');
    // The order began on this account's tile, so the form must have chosen the account already.
    await expect(page.getByRole('radio', { name: /На отпуск/ })).toBeChecked();
    await tap(page, 'Продолжить');
    await pick(page, 'Ленинградский');
    await tap(page, 'Подтвердить');
    await expect(page.getByText('Ваша заявка принята')).toBeVisible();
    await tap(page, 'На главную');
    // 15,000 kopecks are 150 roubles, taken from the holiday account, the second of the three.
    expect(await moved()).toEqual([0, -15_000, 0]);
    await expectTilesMatch(page, books);
    // `moved` has just read the books again, and the new card is the last in them. The tile must
    // show its last four digits.
    await expect(tile).toContainText(String(books.cards.at(-1)?.pan.slice(-4)));
  });

  await test.step('a deposit', async () => {
    await tap(page, /Мои кредиты/);
    await tap(page, 'Открыть вклад');
    await page.getByRole('link', { name: /Подбор вклада/ }).click();
    await page.getByRole('textbox', { name: 'Сумма вклада' }).fill('60000,50');
    await tap(page, '9 мес.');
    await shown(page, 'deposit-create-list-item').first().click();
    await expectChosen(page, books.accounts[CURRENT]);
    await tap(page, 'Продолжить');
    await pick(page, 'Я ознакомился и соглашаюсь');
    // Written out because this screen drops the last zero. The pattern that `sum` makes for
    // 6000050 wants both digits, "60000,50", and would not match.
    await expect(page.locator('deposit-create-success')).toContainText('60000.5 ₽');
    await tap(page, 'На главную');
    expect(await moved()).toEqual([-6_000_050, 0, 0]);
    await expectTilesMatch(page, books);
    await expectLoansAndDeposits(page, books);
  });

  await test.step('a bill, kept as a template', async () => {
    await openTab(page, 'Платежи');
    await tap(page, 'Коммунальные услуги');
    // The page before has an authorisation of the vendor's name.
    const services = (await shownPage(page)).getByRole('heading', { name: 'Коммунальные услуги' });
    await expect(services).toBeVisible();
    await tap(page, /Водоканал «Родник»/);
    await field(page, 'Лицевой счёт').fill(METER);
    await tap(page, 'Продолжить');
    await expectChosen(page, books.accounts[CURRENT]);
    await field(page, 'Сумма').fill('750,55');
    await tap(page, 'Продолжить');
    await tap(page, 'Оплатить');
    await expect(page.locator('payment-details')).toContainText('Платеж принят');
    // The account loses 75,806 kopecks: 75,055 for the bill of 750,55 roubles and 751 on top.
    expect(await moved()).toEqual([-75_055 - 751, 0, 0]);
    await tap(page, 'В шаблоны');
    await field(page, 'Имя шаблона').fill(TEMPLATE);
    await tap(page, 'Создать шаблон');
    await dialog(page, `Шаблон "${TEMPLATE}" создан`).getByRole('button').last().click();
    await expect(page).toHaveURL('/cabinet/payment');
    await expect(shown(page, '.template-strip')).toContainText(TEMPLATE);
  });

  await test.step('a transfer to the other client', async () => {
    await tap(page, /В ЛЮВ или в другой банк/);
    // The question has to be answered before the form can be filled in. After the refusal the
    // number is typed by hand.
    await tap(page, 'Запретить');
    await field(page, 'Номер телефона или карты').pressSequentially('9215554418');
    await tap(page, 'Продолжить');
    await tap(page, /Травен Банк/);
    await expectChosen(page, books.accounts[CURRENT]);
    await send(page, '700,25');
    await tap(page, 'Подтвердить');
    await giveCode(page);
    await expectIn(page, DONE, '700,25 ₽');
    await tap(page, 'Вернуться на главную');
    // The whole 700,25 roubles and no more. The same amount turns up in the other client's history
    // in the last step.
    expect(await moved()).toEqual([-70_025, 0, 0]);
    await expectTilesMatch(page, books);
  });

  await test.step('a part of a loan', async () => {
    await tap(page, /Мои кредиты/);
    await shown(page, 'credit-dashboard-item-new').nth(LOAN).click();
    await tap(page, 'Погасить досрочно');
    await choose(page, 'Вид погашения', 'уменьшить платеж');
    await field(page, 'Сумма погашения').fill('20000,55');
    // The page beneath has a button with the same name, the one pressed before, so the search is
    // kept to this form.
    await shown(page, 'credit-early-pay')
      .getByRole('button', { name: 'Погасить досрочно' })
      .click();
    await giveCode(page);
    await expect(dialog(page, 'по состоянию на')).toBeVisible();
    await phone.back();
    await expect(page).toHaveURL('/cabinet/main');
    // Has to be read before `moved` puts the new books in place, or the debt would be compared
    // with itself.
    const owed = books.loans[LOAN].owed;
    expect(await moved()).toEqual([-2_000_055, 0, 0]);
    // The debt falls by the full payment of 20000,55 roubles, the same 2,000,055 kopecks that left
    // the account.
    expect(books.loans[LOAN].owed).toBe(owed - 2_000_055);
    await expectTilesMatch(page, books);
    await expectLoansAndDeposits(page, books);
  });

  await test.step('bonuses turned into roubles', async () => {
    const before = await bonuses();
    await tap(page, /Ваш кешбэк/);
    await tap(page, 'Перевести');
    await field(page, 'Бонусы для перевода').fill('1000');
    await choose(page, 'Счет зачисления', 'На отпуск');
    await expectChosen(page, books.accounts[HOLIDAY]);
    await tap(page, 'Перевести');
    await dialog(page, 'В ближайшее время').getByRole('button', { name: 'Назад' }).click();
    // A bonus is worth a rouble: 1000 of them arrive as 100,000 kopecks.
    expect(await moved()).toEqual([0, 100_000, 0]);
    await tap(page, 'Назад');
    await expectTilesMatch(page, books);
    // The main page is back on view before its bonuses are read anew, so the old number may stand
    // for a moment.
    await expect.poll(bonuses).toBe(before - 1000);
  });

  await test.step('each in the history, with its receipt', async () => {
    const known = new Set(first.operations.map(({ id }) => id));
    // What the books hold now but did not at the start, in the order of the books. The rows of the
    // history are expected in that same order, from the top.
    const orders = books.operations.filter(({ id }) => !known.has(id));
    for (const { number, title, available } of [books.accounts[CURRENT], books.accounts[HOLIDAY]]) {
      await openAccount(page, title);
      await expect(shown(page, 'plate-amount')).toHaveText(sum(available));
      await tap(page, 'История операций');
      const lines = orders.filter(({ account }) => account === number);
      const rows = shown(page, 'statement-item');
      for (const [place, line] of lines.entries()) {
        await expect(rows.nth(place)).toContainText(line.title);
        await expect(rows.nth(place)).toContainText(sum(sumOf(line)));
        await rows.nth(place).click();
        await tap(page, 'Поделиться');
        const receipt = page.locator('pdf-page').first();
        // The receipt is drawn as a PDF page, which may take far longer than a change of text, so
        // it gets up to a minute.
        await expect(receipt).toContainText(sum(sumOf(line)), { timeout: 60_000 });
        if (line.fee) await expect(receipt).toContainText(sum(line.fee));
        // The operation's details lie beneath.
        for (const left of [1, 0]) {
          // The receipt lies over the operation's details: the first press of the phone's back
          // button must close one and leave the other, and the second must close both without
          // leaving the history.
          await phone.back();
          await expect(page.getByRole('dialog')).toHaveCount(left);
        }
      }
      // The row after the new ones must be an older operation. If it showed the last sum again, an
      // order would have been listed twice.
      await expect(rows.nth(lines.length)).not.toContainText(sum(sumOf(lines[lines.length - 1])));
      await tap(page, 'Назад');
      await tap(page, 'Назад');
    }
    // One line for each of the six orders: card, deposit, bill, transfer, loan and bonuses. Lines
    // on accounts with another beginning are left out.
    expect(orders.filter(({ account }) => /^40817/.test(account))).toHaveLength(6);
  });

  await test.step('the next client', async () => {
    await shown(page, '.profile').click();
    await tap(page, 'Выход');
    await expect(page.getByRole('heading', { name: 'Введите код доступа' })).toBeVisible();
    // The first "Выход" leads to the screen for the access code, with the client still known to
    // the phone. The second one, confirmed, makes the phone forget them.
    await tap(page, 'Выход');
    await tap(page, 'Да');
    await expect(page).toHaveURL(/account\/login/);
    expect(await phone.cache()).toEqual([]);

    const found: string[] = [];
    const look = async () => found.push(await page.locator('app-root').innerText());
    // Listening starts before the next client signs in, so the requests of the login are searched
    // as well, bodies included.
    page.on('request', (request) => found.push(`${request.url()} ${request.postData()}`));
    await signIn(page, 'second');
    const own = await bank.books<Books>('second');
    await expectTilesMatch(page, own);
    await look();
    await openTab(page, 'Платежи');
    await expect(button(page, /Добавить шаблон/)).toBeVisible();
    await expect(page.getByRole('group', { name: 'Недавние получатели' })).toBeVisible();
    await look();
    await openTab(page, 'Главная');
    await tap(page, /Мои кредиты/);
    await expect(button(page, 'Оформить кредит')).toBeVisible();
    await tap(page, 'Назад');
    await openAccount(page, own.accounts[0].title);
    await tap(page, 'История операций');
    const row = shown(page, 'statement-item').first();
    // The sum may stand on another line than the name, which the "s" flag allows for. The sender's
    // surname is cut to an initial here, so the full surname can still count as a trace below.
    await expect(row).toContainText(/Перевод от: Мария Андреевна С\..*\+700,25/s);
    await row.click();
    await expect(page.locator('account-statement-details-modal')).toContainText('Отправитель');
    await look();
    // Covers what the screens do not show: both stores of the phone, the browser's storage and the
    // cookies. They are read last, after the next client's visit has written to them.
    found.push(
      await page.evaluate<string>(`(async () => {
        const kept = [phone.secure, phone.preferences].map(async (store) =>
          Promise.all((await store.keys()).map((key) => store.get(key))));
        return JSON.stringify([localStorage, sessionStorage, document.cookie, await Promise.all(kept)]);
      })()`),
    );

    const all = found.join('\n');
    // Proves that the collected text has real content. With an empty one the search for traces
    // would find nothing and pass.
    expect(all).toContain('Ильин');
    const { accounts, cards, deposits, loans } = books;
    // Renamed because `phone` is already the desk that presses the phone's buttons.
    const { customerId, surname, phone: number, email, passport, inn } = clients[0];
    // Built from the latest books, so the card and the deposit ordered during the month are
    // searched for too, along with the meter number and the template's name.
    const traces = [
      ...[customerId, surname, number, email, passport, inn, METER, TEMPLATE],
      ...accounts.map((one) => [one.number, one.title]),
      ...cards.map((one) => [one.pan, one.hash, one.account]),
      ...deposits.map((one) => [one.shortNumber, one.contractId, one.contractNo, one.title]),
      ...loans.map((one) => [one.id, one.no, one.account, one.title]),
    ].flat();
    // Comparing the list of finds with an empty one makes a failure name the very traces that were
    // left.
    expect(traces.filter((trace) => all.includes(trace))).toEqual([]);
  });
});

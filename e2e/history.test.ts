import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { sumOf } from '../sandbox/books/books.ts';
import { dayText } from '../sandbox/books/dates.ts';
import { cardHash } from '../sandbox/books/numbers.ts';
import type { Operation } from '../sandbox/books/records.ts';
import { accounts, cards, creditCard, deposits, loans } from '../sandbox/books/seed/products.ts';
import { pdfText } from '../sandbox/web/pdf-text.ts';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { button } from './steps.ts';
import {
  DONE,
  expectIn,
  field,
  FOREIGN_CARD,
  giveCode,
  lastOperation,
  send,
} from './transfer-steps.ts';

const CURRENT = accounts.current.number;
const ACCOUNT = `/cabinet/main/account/${CURRENT}/history`;

const tap = (page: Page, name: string) => button(page, name).click();
const details = (page: Page) => page.locator('account-statement-details-modal');

/**
 * `fill` replaces what the box held, so a later search does not add to an earlier one.
 */
async function search(page: Page, text: string): Promise<void> {
  await page.getByPlaceholder('Поиск по операциям').fill(text);
  await tap(page, 'Найти');
}

/**
 * Opens the first row found, so a text that fits several operations gives the topmost. Tests that
 * compare with a line of the books rely on `find` there stopping at the same operation.
 */
async function openDetails(page: Page, text: string): Promise<void> {
  await search(page, text);
  await page.locator('statement-item').first().click();
  await expect(details(page)).toBeVisible();
}

/**
 * Waits until no dialog at all is left. When two lie one over the other, the upper one has to be
 * closed by its own locator first, as the receipt test does with its viewer.
 */
async function close(page: Page): Promise<void> {
  await tap(page, 'Закрыть');
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/** The lines of the books in the period of the statement that was asked for last. */
async function booked(bank: BankDesk, keep: (line: Operation) => boolean): Promise<Operation[]> {
  // The calls are read afresh each time, so a new period counts as soon as the page has asked for
  // it. Before the first request there are no fields to take apart and this throws, which the
  // retrying caller takes for a failed round. The start alone is used: lines are not cut off at
  // the period's end.
  const { DATEFROM } = (await bank.calls('CB_GETSTATEMENT')).at(-1)?.fields as { DATEFROM: string };
  const operations = await bank.operations('demo');
  return operations.filter((line) => new Date(line.at) >= new Date(DATEFROM) && keep(line));
}

/** Reads to the end: every line of the books is there, once and in its place. */
async function expectStatement(page: Page, bank: BankDesk, keep: (line: Operation) => boolean) {
  const rows = page.locator('statement-item operation-amount');
  // Drops all but digits and the hyphen, so "-1 500,00 ₽" becomes -150000 and "+96 500,00" becomes
  // 9650000. This gives kopecks only while the page prints both decimals.
  const kopecks = async () =>
    (await rows.allTextContents()).map((text) => Number(text.replace(/[^-\d]/g, '')));
  // One round presses the button for more at most once, then compares; a mismatch starts another
  // round after 100 ms. The list thus grows portion by portion until it equals the books or 45
  // seconds have gone.
  await expect(async () => {
    const more = page.locator('statement-group + * button:enabled');
    // The button can vanish or go grey between the count and the click. The short limit turns that
    // into one lost round, where a long wait would use up the time for the whole loop.
    if (await more.count()) await more.click({ timeout: 2000 });
    // Read inside the loop, because the request that follows a filter may not have been made when
    // the first round runs.
    const lines = await booked(bank, keep);
    // Without this an empty page would agree with a predicate that fits nothing.
    expect(lines.length).toBeGreaterThan(0);
    // The sign comes from the booked amount and the size from `sumOf`. Arrays are compared by
    // position, so a doubled row or two swapped ones fail.
    expect(await kopecks()).toEqual(lines.map((line) => Math.sign(line.amount) * sumOf(line)));
  }).toPass({ intervals: [100], timeout: 45_000 });
  await expect(button(page, 'Показать ещё')).toHaveCount(0);
}

/** Opens a loan's whole period: its sums are the principal and interest of these lines of the books. */
async function expectLoanHistory(page: Page, lines: Operation[]): Promise<void> {
  const sums = page.locator('credit-operation-history-item .history-item__sum');
  const more = button(page, 'Показать ещё');
  // Stands before the loop, since the lines are given by the caller and no retry could change
  // them.
  expect(lines.length).toBeGreaterThan(0);
  await expect(async () => {
    if (await more.count()) await more.click({ timeout: 2000 });
    // Both sides are sorted as text, which puts 1000 before 900. That does no harm, because the
    // same numbers still end in the same order. A line without interest counts as its amount
    // alone; 100 with an interest of 20 is expected as 120.
    const kopecks = (await sums.allTextContents()).map((text) =>
      Number(text.replace(/[^-\d]/g, '')),
    );
    // The bank names the day alone, so the order within one is open.
    expect(kopecks.toSorted()).toEqual(
      lines.map(({ amount, interest = 0 }) => amount + interest).toSorted(),
    );
    // Inside the loop, unlike the statement's check: while the button is there the round fails,
    // and the next one presses it again.
    expect(await more.count()).toBe(0);
  }).toPass({ intervals: [100], timeout: 45_000 });
}

/**
 * Keeps the order of the books and applies no period. Callers count on the newest line coming
 * first: `slice(0, 1)` is the latest operation of a loan and `slice(-1)` its payout.
 */
async function linesOn(bank: BankDesk, account: string): Promise<Operation[]> {
  const operations = await bank.operations('demo');
  return operations.filter((line) => line.account === account);
}

/**
 * The option's name has to match exactly, because 'Зачисления' is also part of 'Расходы и
 * Зачисления', and a click on two matches is an error. Returns once the dialog has gone, so the
 * next step meets the page itself.
 */
async function filterBy(page: Page, label: string, option: string): Promise<void> {
  await page.getByRole('banner').getByRole('button', { name: 'Фильтр' }).click();
  await page.getByRole('combobox', { name: label }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
  await tap(page, 'Применить');
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

async function savedText(page: Page): Promise<[name: string, text: string]> {
  // The wait begins before the click and is awaited after it; begun later, it could miss the
  // download. `path()` then waits until the file is complete.
  const saved = page.waitForEvent('download');
  await tap(page, 'Сохранить');
  const file = await saved;
  return [file.suggestedFilename(), await pdfText(await readFile(await file.path()))];
}

const ofAccount = ({ account }: Operation) => account === CURRENT;

test("an account's statement is its books, under every filter and in its file", async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', ACCOUNT);
  await expect(page.locator('operation-bonus').first()).toBeVisible();
  await expectAccessible(page);
  await expectStatement(page, bank, ofAccount);

  await tap(page, 'Пополнение');
  await expectStatement(page, bank, (line) => ofAccount(line) && line.amount > 0);
  await expect(page.getByText('Нет трат')).toBeVisible();

  // A dismissed choice leaves no trace.
  await tap(page, 'Фильтр');
  // Nothing has been changed in the dialog yet, so there is nothing to apply.
  await expect(button(page, 'Применить')).toBeDisabled();
  await expectAccessible(page);
  await page.getByRole('dialog').getByText('Покупка').click();
  await close(page);
  await tap(page, 'Фильтр');
  await expect(page.getByRole('checkbox', { name: 'Покупка' })).not.toBeChecked();
  // 'Пополнение' is still chosen from the quick filter above, so this click takes it off. With
  // 'Покупка' chosen next, purchases alone remain, as the predicate below expects.
  await page.getByRole('dialog').getByText('Пополнение').click();
  await page.getByRole('dialog').getByText('Покупка').click();
  await tap(page, 'Применить');
  await expectStatement(page, bank, (line) => ofAccount(line) && line.kind === 'purchase');

  await page.locator('.filter-options__period').click();
  await tap(page, 'Год');
  await search(page, 'кофейня');
  // The search is typed in lower case while the books have a capital, so the page has to find
  // titles regardless of case.
  const isCoffee = (line: Operation) => ofAccount(line) && line.title.includes('Кофейня');
  await expectStatement(page, bank, isCoffee);
  const cups = await booked(bank, isCoffee);
  expect(cups.length).toBeGreaterThan(80);
  const spent = await page.locator('.filter-options__spent').innerText();
  // Purchases are negative in the books, so subtracting them adds up what was spent: -20000 and
  // -35000 give 55000. The page's figure is stripped to its digits and is in kopecks too.
  expect(Number(spent.replace(/\D/g, ''))).toBe(cups.reduce((sum, { amount }) => sum - amount, 0));

  await tap(page, 'Скачать выписку');
  const [name, text] = await savedText(page);
  expect(name).toContain(`Выписка по счету № ${CURRENT} от `);
  // The file has to name the café once for each line, so it must follow the year, the kind and the
  // search chosen on the page.
  expect(text.match(/Кофейня/g)).toHaveLength(cups.length);
  await close(page);

  await tap(page, 'Сбросить период');
  // `count()` does not wait by itself, so it is polled until the shorter list has replaced the
  // year's.
  await expect.poll(() => page.locator('statement-item').count()).toBeLessThan(30);
});

test('back closes the calendar and leaves the statement in place', async ({ page, enter }) => {
  await enter('demo', ACCOUNT);
  await page.locator('.filter-options__period').click();
  await expect(button(page, 'Выбрать')).toBeVisible();
  // The browser's back button has to be used up by the calendar. The address checked below shows
  // that the statement was not left along with it.
  await page.goBack();
  await expect(button(page, 'Выбрать')).toHaveCount(0);
  await expect(page).toHaveURL(ACCOUNT);
  await expect(page.locator('statement-item').first()).toBeVisible();
});

test("a card's statement has only what was paid with it", async ({ page, bank, enter }) => {
  // The same hash stands in the page's address and in the `card` of a booked line, which lets the
  // predicate compare them directly.
  const hash = cardHash(cards[0].pan);
  await enter('demo', `/cabinet/main/card/${hash}/history`);
  await expectStatement(page, bank, ({ card }) => card === hash);
  await expect(page.locator('operation-bonus').first()).toBeVisible();
  await expect(page.getByText('Сумма трат')).toHaveCount(0);

  await tap(page, 'Скачать выписку');
  const [name, text] = await savedText(page);
  expect(name).toContain('Выписка по дебетовой карте ...4417 от ');
  expect(text).toContain('Снятие наличных');
  // The salary comes to the account and not by the card, so its presence would mean that the file
  // was made from the account's statement.
  expect(text).not.toContain('Зарплата');
});

test("a deposit's statement begins at its opening", async ({ page, bank, enter }) => {
  const [{ account }] = deposits;
  await enter('demo', `/cabinet/main/deposit/${account}/history`);
  await expectStatement(page, bank, (line) => line.account === account);
  // Holds only after the check above, which has loaded the list to its end; before that the last
  // row could be any operation.
  await expect(page.locator('statement-item').last()).toContainText('Открытие вклада');
  await tap(page, 'Фильтр');
  await expect(page.getByRole('checkbox')).toHaveCount(2);
  await close(page);

  await search(page, 'такого нет');
  await expect(page.getByText('совершить перевод или оплатить услуги')).toBeVisible();
  // The words about paying for services do appear in the text for an empty result, but here they
  // must not be a button.
  await expect(button(page, 'оплатить услуги')).toHaveCount(0);
});

test("a loan's history goes back to its payout, by direction and search, and whole in its file", async ({
  page,
  bank,
  enter,
}) => {
  const [, loan] = loans;
  const lines = await linesOn(bank, loan.account);
  const repayments = lines.filter(({ amount }) => amount > 0);
  await enter('demo', `/cabinet/main/credit/${loan.id}/history`);
  // The period first shown reaches back to the latest line alone, so widening it below has a
  // visible effect.
  await expectLoanHistory(page, lines.slice(0, 1));

  await tap(page, 'Фильтр');
  await page.locator('date-range-picker-control').click();
  await page.locator('range-inputs input').first().fill('01.01.20');
  await tap(page, 'Выбрать');
  await tap(page, 'Применить');
  // Counted before the helper runs, because the helper loads more: the first portion is ten rows.
  await expect(page.locator('credit-operation-history-item')).toHaveCount(10);
  await expectLoanHistory(page, lines);
  await expect(page.locator('credit-operation-history-item').last()).toContainText(
    'Получение кредита',
  );
  await expectAccessible(page);

  await filterBy(page, 'Движение средств', 'Зачисления');
  await expectLoanHistory(page, repayments);
  // Both directions have to be back before the search, since the payout is not among the
  // repayments and would stay hidden.
  await filterBy(page, 'Движение средств', 'Расходы и Зачисления');
  await search(page, 'получение');
  await expectLoanHistory(page, lines.slice(-1));

  await tap(page, 'Скачать выписку');
  const [name, text] = await savedText(page);
  expect(name).toContain(`Выписка по кредиту № ${loan.no} от `);
  // The page shows just the payout at this point, yet the file must have all the repayments: the
  // search does not narrow it.
  expect(text.match(/Погашение кредита/g)).toHaveLength(repayments.length);
});

test("a credit card has the loan's history and its account's statement, each with its file", async ({
  page,
  bank,
  enter,
}) => {
  const ofCard = ({ account }: Operation) => account === creditCard.account;
  await enter('demo', `/cabinet/main/credit/${creditCard.id}/history`);
  // A visible row means that the history has been asked for, so the call read next is there.
  await expect(page.locator('credit-operation-history-item').first()).toBeVisible();
  const { BEGINDATE } = (await bank.calls('CB_GETCREDITOPERATIONHIST')).at(-1)?.fields as {
    BEGINDATE: string;
  };
  // Days are compared as text, which is right only as long as `dayText` and `BEGINDATE` share a
  // form whose alphabetical order is that of time.
  const month = (await linesOn(bank, creditCard.account)).filter(
    ({ at }) => dayText(new Date(at)) >= BEGINDATE,
  );
  await expectLoanHistory(page, month);
  await tap(page, 'Скачать выписку');
  const [, history] = await savedText(page);
  expect(history.match(/(Получение|Погашение) кредита/g)).toHaveLength(month.length);
  await close(page);

  // From here the page shows the account's statement, so the statement helper and its signed sums
  // apply until the view is changed back.
  await filterBy(page, 'Вид выписки', 'Выписка по кредитному счету');
  await expectStatement(page, bank, ofCard);
  await expectAccessible(page);
  await tap(page, 'Пополнение');
  await expectStatement(page, bank, (line) => ofCard(line) && line.amount > 0);
  await tap(page, 'Скачать выписку');
  const [name, statement] = await savedText(page);
  expect(name).toContain('Выписка по кредитному договору № ');
  expect(statement).toContain(creditCard.account);
  await close(page);

  await filterBy(page, 'Вид выписки', 'Выписка по кредиту');
  await expectLoanHistory(page, month);
});

test("a transfer and a payment are repeated from a card's statement, and offered as templates", async ({
  page,
  bank,
  enter,
}) => {
  const history = `/cabinet/main/card/${cardHash(cards[0].pan)}/history`;
  const lines = await linesOn(bank, CURRENT);
  // `find` stops at the first fitting line, the one whose row a search puts on top. Its `orderId`
  // must then appear in the template's address.
  const transfer = lines.find(({ title }) => title === 'Перевод на карту *5206');
  // The first line with both a card and a vendor has to be the payment opened by the search below,
  // or the address of the template would not match.
  const payment = lines.find(({ card, vendor }) => card && vendor);
  const last = (name: string) => button(page, name).filter({ visible: true }).last();
  await enter('demo', history);

  await openDetails(page, 'Перевод на карту');
  await tap(page, 'В шаблоны');
  await expect(page).toHaveURL(
    `/cabinet/template/create/transfer/transaction/ToCard/${transfer?.orderId}`,
  );
  await page.goBack();
  await openDetails(page, 'Перевод на карту');
  await tap(page, 'Повторить');
  await expect(field(page, 'Карта зачисления')).toHaveValue('*5206');
  await send(page, '1500');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, '1 500,00 ₽');
  const sent = await lastOperation(bank);
  expect(sent).toMatchObject({ account: CURRENT, party: { card: FOREIGN_CARD } });
  // The books hold the debit with its fee: 1 500 with a fee of 30 is booked as -153000.
  expect(sent.amount).toBe(-150_000 - (sent.fee ?? 0));
  await expect(page).toHaveURL(history);
  await close(page);

  // The period is widened first, so that a payment older than the one shown at the start can be
  // found.
  await page.locator('.filter-options__period').click();
  await tap(page, 'Год');
  await openDetails(page, 'Интернет на даче');
  await tap(page, 'В шаблоны');
  await expect(page).toHaveURL(
    `/cabinet/template/create/payment/transaction/false/${payment?.vendor?.paymentId}?type=payment-VX`,
  );
  await page.goBack();
  await openDetails(page, 'Интернет на даче');
  await tap(page, 'Повторить');
  await expect(field(page, 'Номер договора')).toHaveValue('40227315');
  await last('Продолжить').click();
  await field(page, 'Сумма').fill('450');
  await last('Продолжить').click();
  await page.locator('payment-confirmation').getByRole('button', { name: 'Оплатить' }).click();
  await expect(page.locator('payment-details')).toContainText('Платеж принят');
  expect(await lastOperation(bank)).toMatchObject({
    account: CURRENT,
    amount: -45_000,
    vendor: { attributes: { CONTRACT: '40227315' } },
  });
  await expect(page).toHaveURL(history);
});

test('each kind of operation has its details and its actions', async ({ page, enter }) => {
  const [share, repeat, all] = [
    ['Поделиться'],
    ['Повторить', 'Поделиться'],
    ['В шаблоны', 'Повторить', 'Поделиться'],
  ];
  // Each row gives the text to search for, a pattern for the details and the buttons. The buttons
  // are compared as a whole list, so an extra one, a missing one or another order fails.
  const kinds: [search: string, says: RegExp, buttons: string[]][] = [
    ['Московский метрополитен', /Номер карты.*4417.*МСС.*4111/, share],
    ['Зарплата', /\+96 500,00.*Счет зачисления.*40817/, share],
    ['Снятие наличных', /Место совершения операции.*Владелец банкомата/, share],
    ['Пекарня', /Наименование юр. лица.*Колос.*Заказ № 214/, share],
    ['Перевод маме', /Получатель.*Елена Викторовна.*Северный банк.*\+7 \(913\) 555-70-81/, repeat],
    ['Перевод на карту', /-1 500,00.*Перевод на карту.*5206.*Комиссия.*30,00 ₽/, all],
    ['На отпуск', /Название счета зачисления.*На отпуск/, all],
    ['Домашний интернет', /40118826.*Номер транзакции/, all],
    ['Школа иностранных', /Назначение платежа.*по договору № 48/, all],
  ];
  await enter('demo', ACCOUNT);
  await page.locator('.filter-options__period').click();
  await tap(page, 'Год');
  for (const [text, says, buttons] of kinds) {
    await openDetails(page, text);
    await expect(details(page)).toContainText(says);
    await expect(details(page).getByRole('button')).toHaveText(buttons);
    if (text === 'Домашний интернет') await expectAccessible(page);
    await close(page);
  }
});

test("a receipt is a PDF, and a payment order's the bank's picture", async ({ page, enter }) => {
  await enter('demo', ACCOUNT);
  await openDetails(page, 'Перевод на карту');
  await tap(page, 'Поделиться');
  const [name, text] = await savedText(page);
  expect(name).toMatch(/^Справка по операции на сумму 1500₽_/);
  expect(text).toMatch(/Выполнено.*ИТОГО 1 530,00 ₽.*Сумма: 1 500,00 ₽.*Комиссия: 30,00 ₽/);
  // Two dialogs are open here, the viewer over the operation's details. The viewer is closed by
  // its name, and `close` then deals with the one beneath.
  const viewer = page.getByRole('dialog', { name: 'Информация об операции' });
  await viewer.getByRole('button', { name: 'Закрыть' }).click();
  await expect(viewer).toHaveCount(0);
  await close(page);

  await openDetails(page, 'Школа иностранных');
  await tap(page, 'Поделиться');
  // An image has a `naturalWidth` of 0 until it has loaded, so the poll waits for the picture and
  // checks that it is wide enough at once.
  const picture = page.locator('png-viewer img');
  await expect
    .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBeGreaterThan(1000);
});

/*
 * Orders statements, certificates and payslips as a client does, and compares them with what was
 * chosen. A test picks its options with choose and sends the form with order; readDocument then
 * saves the PDF from the viewer, closes it and returns its text, while lastOrder gives the fields
 * that the bank received. Both are checked, since a right request could still draw a wrong paper.
 * The expected numbers come from the bank's own books and the dates from today's date, so the
 * tests hold on any day. The exchange rates, the contacts and the news are covered here as well.
 */
import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { pdfText } from '../sandbox/web/pdf-text.ts';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import type { Books } from './main-page.ts';
import { shown } from './steps.ts';

const PAPERS = '/cabinet/other/statments';
const CERTIFICATE = 'CB_GETPDFFILE';
const STATEMENT = 'CB_GETSTATEMENTFILE';
const RATES = 'models/Services server/getCurrencyRateList';

/**
 * A plain string matches a part of the name in any letter case, so a caller passes a RegExp with ^
 * where the name has to begin with the text.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const order = (page: Page) => button(page, 'Сформировать').click();

/**
 * Clicks the options one after another in the same dialog, so a list that allows several takes its
 * closing button as the last option, as with "Применить". The dialog must be gone at the end, or
 * it would cover the form.
 */
async function choose(page: Page, field: string, ...options: string[]): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  for (const option of options) await page.getByRole('dialog').getByText(option).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/** Types over the amount of a field, as a client does. */
async function retype(field: Locator, amount: string): Promise<void> {
  await field.click();
  // Selects the old amount, so that the first key replaces it. The keys come one by one, and the
  // field sees each of them, unlike with fill.
  await field.press('ControlOrMeta+A');
  await field.pressSequentially(amount);
}

/** Saves the document that the viewer shows, closes the viewer and gives what the file says. */
async function readDocument(page: Page, title?: string): Promise<string> {
  const viewer = page.locator('pdf-viewer');
  // Drawing starts late on a slow machine, hence the minute instead of the usual limit.
  await expect(viewer.locator('canvas').first()).toBeVisible({ timeout: 60_000 });
  if (title) await expect(viewer.getByRole('heading')).toHaveText(title);
  // Not awaited here: the wait has to be in place before the click, or a quick download would be
  // missed.
  const saved = page.waitForEvent('download');
  await viewer.getByRole('button', { name: 'Сохранить' }).click();
  const file = await saved;
  // Allows a single dot, the one before the ending: "a.b.pdf" or a bare ".pdf" would fail.
  expect(file.suggestedFilename()).toMatch(/^[^.]+\.pdf$/);
  await page.keyboard.press('Escape');
  // The viewer has to be gone before the next paper is ordered, or its old canvas would pass for
  // the new one.
  await expect(viewer).toHaveCount(0);
  return pdfText(await readFile(await file.path()));
}

/** The fields of the newest call of this service. */
async function lastOrder(bank: BankDesk, service: string) {
  // Gives undefined if the service was not called, and the comparison in the test then fails.
  return (await bank.calls(service)).at(-1)?.fields;
}

/**
 * Puts the year first and fills up to two digits: 5 January 2026 gives 2026.01.05. The month is
 * raised by one, as Date counts it from zero.
 */
const day = (date: Date, separator = '.') =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join(separator);

test('a client reads the rates, reckons an exchange from both sides, and finds the contacts', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', '/cabinet/other');
  await button(page, 'Курсы валют').click();
  const tables = shown(page, '.currency-exchange-table');
  // The list asks for exactly two tables in this order. The sums below follow from the second one.
  await expect(tables).toContainText([
    'USD 86,9000 ₽92,6000 ₽ EUR 93,7500 ₽100,4000 ₽',
    'USD 88,2000 ₽91,4000 ₽ EUR 95,3000 ₽99,1500 ₽',
  ]);
  await expectAccessible(page);

  const paid = page.getByRole('textbox', { name: 'К оплате' });
  const bought = page.getByRole('textbox', { name: 'Сумма покупки' });
  await retype(bought, '100');
  // 100 dollars at the selling rate of 91,4000 cost 9 140.
  await expect(paid).toHaveValue('9 140,0000');
  await retype(paid, '1000');
  // The other way round: 1000 / 91,4 = 10,94091, shown with four decimals.
  await expect(bought).toHaveValue('10,9409');

  // Now euros would pay for dollars. Without the rouble on either side there is nothing to reckon,
  // so the amount goes back to zero.
  await choose(page, 'Валюта оплаты', 'EUR');
  await expect(page.getByText('Одной из валют расчета должен быть рубль.')).toBeVisible();
  await expect(paid).toHaveValue('0,00');
  await choose(page, 'Валюта покупки', 'RUB');
  await retype(paid, '10,5');
  // Here the bank buys the euros, so its buying rate counts: 10,5 × 95,3000 = 1 000,65.
  await expect(bought).toHaveValue('1 000,6500');
  // The full list of calls, in order: the tables, the first pair, and euros for roubles. The pair
  // without the rouble must have asked for nothing.
  expect((await bank.calls(RATES)).map(({ fields }) => fields)).toEqual([
    {},
    { rateGroupId: '9', fromCurrency: '810', toCurrency: '840' },
    { rateGroupId: '9', fromCurrency: '978', toCurrency: '810' },
  ]);

  await page.goBack();
  await button(page, 'О приложении').click();
  await expect(page.getByRole('link', { name: '8 800 000-19-26' })).toHaveAttribute(
    'href',
    /^tel:/,
  );
  await expectAccessible(page);
});

test('each statement and certificate says what was chosen for it', async ({
  page,
  bank,
  enter,
}) => {
  // Triples the time limit, as the test draws many documents in a row.
  test.slow();
  await enter('demo', '/cabinet/other');
  const { accounts, deposits, loans } = await bank.books<Books>('demo');
  const [current, holiday] = accounts;
  const today = new Date();
  const year = today.getFullYear();
  // Anchored at the start, so that a title is not found in the middle of another button's text.
  const open = (name: string) => button(page, new RegExp(`^${name}`)).click();
  const expectPage = (name: string) =>
    expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();

  // The day before the same day three months ago, or before that month's last one.
  const month = today.getMonth();
  // Day 0 of a month is the last day of the one before, so this is the length of the month three
  // back. On 31 May 2025 it gives 28.
  const lastDay = new Date(year, month - 2, 0).getDate();
  // From 31 May 2025 this leads to 27 February: the smaller of 31 and 28, less one. On the first
  // of a month the day becomes 0, which Date turns into the last day of the month before; a
  // negative month falls into the previous year in the same way.
  const quarterAgo = new Date(year, month - 3, Math.min(today.getDate(), lastDay) - 1);

  await open('Выписки и справки');
  await expectPage('Выписки и справки');
  await expectAccessible(page);
  await open('Выписка по счету');
  await choose(page, 'Счёт', 'На отпуск');
  await button(page, '3 мес').click();
  await order(page);
  expect(await readDocument(page)).toContain(holiday.number);
  expect(await lastOrder(bank, STATEMENT)).toMatchObject({
    STATEMENTTYPE: 'full',
    ACCOUNTNO: holiday.number,
    DATEFROM: `${day(quarterAgo)} 00:00:00`,
    DATETILL: `${day(today)} 23:59:59`,
  });

  // Back to the list of papers, where the next one is opened.
  await page.goBack();
  await open('Реквизиты счета');
  await order(page);
  expect(await readDocument(page)).toContain(current.number);
  expect(await lastOrder(bank, CERTIFICATE)).toMatchObject({ ACCOUNT: current.number });

  await page.goBack();
  await open('О доступном остатке');
  await expectPage('О доступном остатке');
  await expectAccessible(page);
  await button(page, 'Английский').click();
  await choose(page, 'Счёт', 'На отпуск', deposits[0].contractNo, 'Применить');
  await order(page);
  expect(await readDocument(page)).toMatch(/Certificate of available balance/i);
  // The deposit is picked by the number of its contract, but the bank gets its short number.
  expect(await lastOrder(bank, CERTIFICATE)).toMatchObject({
    ACCOUNTLIST: [holiday.number, deposits[0].shortNumber],
    LANGUAGE: 'EN',
  });

  await page.goBack();
  await open('Для госслужащих');
  await button(page, String(year - 1)).click();
  // The reporting date is the first day after the chosen year.
  await choose(page, 'Отчетная дата', `01.01.${year}`);
  await order(page);
  expect(await readDocument(page, 'Для госслужащих')).toContain(`Отчётная дата 01.01.${year}`);
  expect(await lastOrder(bank, CERTIFICATE)).toMatchObject({
    REPPER: String(year - 1),
    REPDATE: `${year}.01.01`,
  });

  await page.goBack();
  await open('Об остатке и движениях по счету');
  await choose(page, 'Счёт', 'На отпуск');
  await button(page, '3 мес').click();
  await order(page);
  const movements = await readDocument(page);
  expect(movements).toContain('Исходящий остаток');
  expect(movements).toContain(holiday.number);
  // The same service as for the full statement and the same period; the type tells the two apart.
  expect(await lastOrder(bank, STATEMENT)).toMatchObject({
    STATEMENTTYPE: 'short',
    ACCOUNTNO: holiday.number,
    DATEFROM: `${day(quarterAgo)} 00:00:00`,
  });

  await page.goBack();
  await open('Об остатках в течение месяца');
  // Built from the first of the month, so that a 31st cannot spill over into the next one.
  const chosen = new Date(year, month - 3, 1);
  const name = chosen.toLocaleDateString('ru-RU', { month: 'long' });
  await choose(page, 'Год', String(chosen.getFullYear()));
  // The Russian locale writes months with a small letter and the list with a capital one:
  // "февраль" becomes "Февраль".
  await choose(page, 'Месяц', name[0].toUpperCase() + name.slice(1));
  await order(page);
  expect(await readDocument(page)).toContain(chosen.toLocaleDateString('ru-RU'));
  // The period is the whole month, for February 2025 from the 1st to the 28th. Unlike the full
  // statement, it ends at 00:00:00 of its last day.
  expect(await lastOrder(bank, STATEMENT)).toMatchObject({
    STATEMENTTYPE: 'remains',
    DATEFROM: `${day(chosen)} 00:00:00`,
    DATETILL: `${day(new Date(year, month - 2, 0))} 00:00:00`,
  });

  await page.goBack();
  await open('Об арестах и взысканиях');
  await page.getByText('Исполнено').click();
  await order(page);
  expect(await readDocument(page, 'Об арестах и взысканиях')).toContain('исполненных арестов');
  expect(await lastOrder(bank, CERTIFICATE)).toMatchObject({ RESTRICT: 0 });

  await page.goBack();
  await button(page, 'По кредиту').click();
  await open('Об отсутствии кредитов');
  // This certificate takes no choices: opening it is enough, so there is no order to send and no
  // form to go back from.
  expect(await readDocument(page)).toContain(loans[0].no);

  await open('Об уплаченных процентах');
  // Takes the digits that the contract number starts with, since the list shows them followed by
  // "от".
  const [, number] = loans[0].no.match(/^(\d+)/) ?? [];
  await choose(page, 'Договор', `${number} от`);
  await choose(page, 'Год', String(year - 1));
  await order(page);
  // The first digit may not be zero, so a certificate with nothing paid fails.
  expect(await readDocument(page)).toMatch(/Уплачено процентов [1-9]/);
  expect(await lastOrder(bank, CERTIFICATE)).toMatchObject({
    DOGNUM: loans[0].no,
    BEGINDATE: `01.01.${year - 1}`,
    ENDDATE: `31.12.${year - 1}`,
  });
});

test('a statement knows the account from whose page it is opened, and a client without a mortgage gets no certificate of one', async ({
  page,
  bank,
  enter,
}) => {
  const { accounts } = await bank.books<Books>('demo');
  await enter('demo', `/cabinet/main/account/${accounts[1].number}`);
  await button(page, 'Выписки и справки').click();
  await expect(page.getByText('Об отсутствии кредитов')).toHaveCount(0);
  await button(page, /^Выписка по счету/).click();
  // Nothing was chosen here: the form has taken the account over from the page the client came
  // from.
  await expect(page.getByRole('combobox', { name: 'Счёт' })).toContainText('На отпуск');

  await enter('second', PAPERS);
  await button(page, /^Об уплаченных процентах/).click();
  // The message comes in place of the form, before anything is ordered.
  const message = page.getByRole('dialog', { name: 'Справка не сформирована' });
  await expect(message).toContainText('У вас нет ни одного ипотечного кредита');
  expect(await lastOrder(bank, 'CB_GETALLCREDITSLIST')).toMatchObject({
    DIRECTIONID: '12,14,11,13',
  });
});

test('a payslip is drawn with its tables, two are listed, and a month may have none', async ({
  page,
  enter,
}) => {
  // Counts from the first of the month: two months before 31 August would be 31 June, which Date
  // reads as 1 July.
  const monthsAgo = (count: number) => {
    const date = new Date(new Date().getFullYear(), new Date().getMonth() - count, 1);
    const month = date.toLocaleDateString('ru-RU', { month: 'long' });
    return { month: month[0].toUpperCase() + month.slice(1), year: String(date.getFullYear()) };
  };
  const ask = async (count: number) => {
    const { month, year } = monthsAgo(count);
    await choose(page, 'Год', year);
    await choose(page, 'Месяц', month);
    await order(page);
  };
  await enter('demo', '/cabinet/other');
  await button(page, 'Расчетный листок').click();
  // Sent without a choice, so it is the period offered by the form itself that must have a
  // payslip.
  await order(page);
  await expect(page.locator('pdf-page').first()).toContainText('Ведущий аналитик', {
    timeout: 60_000,
  });
  await expectAccessible(page);

  await ask(2);
  // With two payslips in a month neither is drawn until the client picks one.
  await expect(page.locator('pdf-pages')).toHaveCount(0);
  await button(page, /^Премия за/).click();
  expect(await readDocument(page, 'Расчетный листок')).toContain('План квартала 104 %');

  await ask(4);
  await expect(page.getByText('Расчётный листок за указанный период не найден.')).toBeVisible();
  // The current month has a message of its own, which differs from that of a past month in a few
  // words.
  await ask(0);
  await expect(page.getByText('Расчётный листок за этот период не найден.')).toBeVisible();
});

test('what is new comes with its pictures, and stays after it has been watched', async ({
  page,
  enter,
}) => {
  await enter('demo', '/cabinet/other');
  const news = button(page, 'Что нового в приложении');
  // Its pictures are on their way; each visit asks again.
  await expect(async () => {
    // Leaves the page and comes back, and toPass repeats this until the button is there. The short
    // wait inside keeps a round from using up the time for the next visit.
    await page.getByRole('button', { name: 'Чаты', exact: true }).click();
    await page.getByRole('button', { name: 'Еще', exact: true }).click();
    await expect(news).toBeVisible({ timeout: 1000 });
  }).toPass();
  await news.click();
  const slides = page.getByRole('dialog').filter({ hasText: 'Все деньги на одном экране' });
  await expect(slides).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(slides).toHaveCount(0);
  // Watching the pictures must not take the button away.
  await expect(news).toBeVisible();
});

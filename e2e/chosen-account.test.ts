/*
 * Drives the transfer and payment screens to show which account a form takes as its source, and
 * which entered values outlive a step back, a change of tab, a deleted template or a link. Two
 * accounts carry the proof: a form begun without a choice shows USUAL, so finding CHOSEN means
 * that the earlier choice, or the srcId in the address, was carried over. A test enters as the
 * demo client, goes through the shared transfer steps, and reads the form back through source and
 * field. Where the outcome lies in the bank, BankDesk is asked for it as well.
 */
import type { Page } from '@playwright/test';
import { accounts } from '../sandbox/books/seed/products.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { goTo } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { heading, text } from './steps.ts';
import {
  choose,
  DONE,
  enterTarget,
  expectIn,
  field,
  FOREIGN_CARD,
  giveCode,
  lastOperation,
  PARTNER_CARD,
  tap,
} from './transfer-steps.ts';

const USUAL = 'Текущий счёт';
const CHOSEN = 'На отпуск';
const PAYMENTS = '/cabinet/payment';
/**
 * The account travels in the srcId query. Coming back to this exact address means the chosen
 * account was kept, while the bare PAYMENTS address names none.
 */
const OF_CHOSEN = `${PAYMENTS}?srcId=${accounts.holiday.number}`;

/**
 * Forms label the same control in two ways, hence the pattern. Assertions on a locator that finds
 * two elements fail in Playwright, so hidden comboboxes with such a label are filtered out.
 */
const source = (page: Page) =>
  page.getByRole('combobox', { name: /^(Источник|Счет) списания/ }).filter({ visible: true });

/**
 * Takes the amount without grouping or kopecks. The form adds these itself, so 700 is read back as
 * 700,00 and 95000 as 95 000,00.
 */
async function enterAmount(page: Page, amount: string): Promise<void> {
  await field(page, 'Сумма').click();
  await field(page, 'Сумма').fill(amount);
}

/**
 * Asked of the bank and not read off the screen. The pair is compared as a whole, so a template
 * added, changed or lost in either list makes a difference.
 */
const keptTemplates = async (bank: BankDesk) => [
  await bank.tell('platformTemplates', { login: 'demo' }),
  await bank.tell('vendorTemplates', { login: 'demo' }),
];

test('a corrected bank keeps source, sum and message, and the next transfer begins anew', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', PAYMENTS);
  await tap(page, /Ольга Дмитриевна/);
  await tap(page, /Северный банк/);
  await choose(page, 'Источник списания', CHOSEN);
  await field(page, 'Сообщение получателю').fill('За билеты');
  await enterAmount(page, '700');
  // This returns to the choice of bank with the form already filled. The recipient stays the same
  // person, so source, message and sum have to come through the change of bank.
  await stepBack(page);
  await tap(page, /Берег/);
  await expect(source(page)).toContainText(CHOSEN);
  await expect(field(page, 'Сообщение получателю')).toHaveValue('За билеты');
  await expect(field(page, 'Сумма')).toHaveValue('700,00');
  await tap(page, 'Перевести');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, '700,00 ₽', 'За билеты');
  // The bank counts in kopecks and writes an expense with a minus: 700,00 ₽ is 700 × 100, so -70
  // 000. The account is compared too, because the form could show the chosen source and still
  // charge another.
  expect(await lastOperation(bank)).toMatchObject({
    amount: -70_000,
    account: accounts.holiday.number,
  });

  await tap(page, 'Вернуться на главную');
  // The finished transfer must leave nothing behind: a leftover would show here as CHOSEN or
  // 700,00.
  await enterTarget(page, FOREIGN_CARD);
  await expect(source(page)).toContainText(USUAL);
  await expect(field(page, 'Сумма')).toHaveValue('');

  // Another recipient gets another sum, from the same account.
  await choose(page, 'Источник списания', CHOSEN);
  await enterAmount(page, '500');
  await stepBack(page);
  await field(page, 'Номер телефона или карты').click();
  // Typed key by key, unlike fill, so that the field handles the number as it would from a
  // keyboard.
  await field(page, 'Номер телефона или карты').pressSequentially(PARTNER_CARD);
  await tap(page, 'Продолжить');
  await expect(source(page)).toContainText(CHOSEN);
  await expect(field(page, 'Сумма')).toHaveValue('');
});

test('the other tab of a transfer and of its template keeps what was entered', async ({
  page,
  enter,
}) => {
  await enter('demo', '/cabinet/transfer/internal/to-card');
  await choose(page, 'Источник списания', CHOSEN);
  await enterAmount(page, '500');
  // Starts on the card form, goes to the account number and then back to the card, so the values
  // are carried in both directions. The tab's own target field is awaited before the rest is read;
  // otherwise the form being left could satisfy the checks.
  for (const [tab, target] of [
    ['По номеру счёта', 'Счет зачисления'],
    ['По номеру карты', 'Карта зачисления'],
  ]) {
    await page.getByRole('tab', { name: tab }).click();
    await expect(field(page, target)).toBeVisible();
    await expect(source(page)).toContainText(CHOSEN);
    await expect(field(page, 'Сумма')).toHaveValue('500,00');
  }

  await goTo(page, '/cabinet/template/create');
  await expect(heading(page, 'Создание шаблона')).toBeVisible();
  await goTo(page, '/cabinet/template/create/transfer/internal/to-card');
  // A template is a form of its own: the source chosen for the transfer above must not show up in
  // it.
  await expect(source(page)).toContainText(USUAL);
  await choose(page, 'Источник списания', CHOSEN);
  await field(page, 'Имя шаблона').fill('Петру');
  // More than the account holds: a template may wait for better days.
  await enterAmount(page, '95000');
  // A locator is looked up anew at each use, so this constant also finds the switch of the other
  // tab's form further down.
  const schedule = page.getByRole('switch', { name: 'Задать периодичность' });
  await schedule.click();
  await page.getByRole('tab', { name: 'По номеру счёта' }).click();
  await expect(field(page, 'Счет зачисления')).toBeVisible();
  await expect(source(page)).toContainText(CHOSEN);
  await expect(field(page, 'Имя шаблона')).toHaveValue('Петру');
  await expect(field(page, 'Сумма')).toHaveValue('95 000,00');
  await expect(schedule).toBeChecked();

  // The new template has no schedule yet that could be in the way.
  await schedule.click();
  await field(page, 'Счет зачисления').fill(accounts.second.number);
  await tap(page, 'Создать шаблон');
  await tap(page, 'Подтвердить');
  await expect(text(page, 'Шаблон "Петру" создан')).toBeVisible();
});

test('a step back leads to the payments of the chosen account', async ({ page, enter }) => {
  await enter('demo', OF_CHOSEN);
  await tap(page, /Ольга Дмитриевна/);
  await expect(page.getByText('Все банки')).toBeVisible();
  // Two detours follow one another, into the recipient's banks and into the list of templates, and
  // both are undone by a step back. Had either lost the srcId, the card form opened afterwards
  // would show USUAL.
  await stepBack(page);
  await page.getByRole('link', { name: 'Еще шаблоны' }).click();
  await expect(heading(page, 'Мои шаблоны')).toBeVisible();
  await stepBack(page);
  await tap(page, 'По номеру карты');
  await expect(source(page)).toContainText(CHOSEN);

  // The tab itself is nobody's.
  await stepBack(page);
  await page.getByText('Платежи', { exact: true }).last().click();
  // The whole address is compared, query included, so a srcId left over from the chosen account
  // fails here.
  await expect(page).toHaveURL(PAYMENTS);
  await tap(page, 'По номеру карты');
  await expect(source(page)).toContainText(USUAL);
  await stepBack(page);
  await expect(page).toHaveURL(PAYMENTS);
});

test("a template found from an account's payments keeps its own source", async ({
  page,
  bank,
  enter,
}) => {
  // Has to be read before the first template is opened, or a change caused by opening one would be
  // in both readings and go unnoticed.
  const before = await keptTemplates(bank);
  await enter('demo', OF_CHOSEN);
  for (const name of ['Мой телефон', 'Петру за дачу', 'Коплю на отпуск', 'Музыкальная школа']) {
    await tap(page, 'Поиск');
    await page.locator('search-control input').fill(name);
    await page.locator('smart-search-group').getByRole('button', { name }).click();
    await expect(heading(page, name)).toBeVisible();
    await expect(source(page)).toContainText(USUAL);
    // This template pays into the chosen account itself. If the srcId of the payments page
    // replaced its source, money would go from that account to the same one.
    if (name === 'Коплю на отпуск') {
      await expect(page.getByRole('combobox', { name: 'Счет зачисления' })).toContainText(CHOSEN);
    }
    // Nothing was touched, so nothing is asked.
    await stepBack(page);
    await expect(page).toHaveURL(OF_CHOSEN);
  }
  expect(await keptTemplates(bank)).toEqual(before);
});

test("a deleted template leads back to an account's payments, and so do readings and the bills of a home", async ({
  page,
  enter,
}) => {
  await enter('demo', OF_CHOSEN);
  await tap(page, 'Мой телефон');
  await tap(page, 'Удалить шаблон');
  await tap(page, 'Да');
  await expect(page).toHaveURL(OF_CHOSEN);
  await tap(page, 'Закрыть');

  await tap(page, /^Мой дом/);
  await tap(page, /Квартира родителей/);
  await tap(page, /Холодная и горячая вода/);
  const previous = await page.locator('.meter-readings__card dd').first().innerText();
  // The page writes decimals with a comma, which Number cannot read, so it is swapped for a point
  // and back: 12,5 becomes 12.5, then 15.5, then 15,5. Starting from the reading on the card keeps
  // the test independent of the seeded figures.
  const reading = Number(previous.replace(',', '.')) + 3;
  await field(page, 'Показание').first().fill(String(reading).replace('.', ','));
  await tap(page, 'Передать показания');
  await tap(page, 'Передать заполненные');
  await expect(page).toHaveURL(OF_CHOSEN);
  await tap(page, /Перейти к оплате/);
  await expect(source(page)).toContainText(CHOSEN);

  await tap(page, 'Электронная квитанция');
  await expect(heading(page, 'Электронная квитанция')).toBeVisible();
  await stepBack(page);
  await expect(page.getByText('Итого')).toBeVisible();
  // The receipt was opened from the middle of the payment, so the form has to come back with its
  // source and not begin again.
  await expect(source(page)).toContainText(CHOSEN);
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  for (const path of ['internal/to-card', 'select-target']) {
    // The correction is left half done: source and sum are entered, the banks are on screen, and
    // then the link arrives. The first path opens a form directly, the second asks for a recipient
    // before it, hence the branch. Anything carried over would show at the end as CHOSEN or
    // 700,00.
    test(`a link to ${path} begins a transfer of its own while another one is corrected`, async ({
      page,
      enter,
    }) => {
      const phone = new PhoneDesk(page);
      await enter('demo', PAYMENTS);
      await phone.set({ contacts: 'refused' });
      await tap(page, /Ольга Дмитриевна/);
      await tap(page, /Северный банк/);
      await choose(page, 'Источник списания', CHOSEN);
      await enterAmount(page, '700');
      await stepBack(page);
      await expect(text(page, 'Все банки')).toBeVisible();
      await phone.openLink(`bank100000000901://open?adPath=cabinet/transfer/${path}`);
      if (path === 'select-target') {
        await field(page, 'Номер телефона или карты').click();
        await field(page, 'Номер телефона или карты').pressSequentially(FOREIGN_CARD);
        await tap(page, 'Продолжить');
      }
      await expect(source(page)).toContainText(USUAL);
      await expect(field(page, 'Сумма')).toHaveValue('');
    });
  }
});

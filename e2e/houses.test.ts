import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import type { Books } from './main-page.ts';
import { goTo } from './sign-in.ts';
import { stepBack } from './step-back.ts';

/**
 * Beginnings of the names by which the bank's received calls are looked up; the name of the call
 * itself is added where it is needed.
 */
const HOUSE = 'models/lyvMyHome server/';
const EXECUTION = 'models/lyvVendrix server/lyvExecutePayment';

interface House {
  HouseID: string;
  HouseName: string;
  ELS: string;
  FIO: string;
}

/**
 * While pages change, the old one and the new one are both in the document. The last visible match
 * belongs to the page that came later.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).last();
/**
 * Has no `last()`, so filling it fails if two visible fields share the name.
 */
const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name }).filter({ visible: true });
const houses = (bank: BankDesk, login: string) => bank.tell<House[]>('houses', { login });
const namesOf = (list: House[]) => list.map(({ HouseName }) => HouseName);
/**
 * Looks at the client's first account alone; a debit from another one would show as no change.
 */
const balance = async (bank: BankDesk) => (await bank.books<Books>('demo')).accounts[0].balance;

/** A message closes by its button. */
async function closeMessage(page: Page, text: string): Promise<void> {
  // Picked by its text, because other dialogs may be open. The wait for it to go keeps the next
  // click from landing on it.
  const dialog = page.getByRole('dialog').filter({ hasText: text });
  await dialog.getByRole('button').last().click();
  await expect(dialog).toHaveCount(0);
}

/** Holds a screen against the rules of accessibility, once it has come. */
async function look(page: Page, screen: string): Promise<void> {
  await page.locator(screen).waitFor();
  await expectAccessible(page, screen);
}

/** In kopecks. */
const sumIn = async (place: Locator) => Number((await place.innerText()).replace(/\D/g, ''));

/** Pays the bills on display, and gives what was debited. */
async function payBills(page: Page, bank: BankDesk): Promise<number> {
  // The balance is read before the first click and again after the heading says that the payment
  // was accepted. Read any earlier, the second one could miss the debit.
  const before = await balance(bank);
  await button(page, 'Продолжить').click();
  const confirmation = page.locator('payment-confirmation');
  await confirmation.getByRole('button', { name: 'Оплатить' }).click();
  await expect(page.locator('payment-details').getByRole('heading')).toHaveText('Платеж принят');
  return before - (await balance(bank));
}

/** What each bill was paid with. */
async function payersOf(bank: BankDesk): Promise<unknown[]> {
  // Gives a pair for each executed payment: the part of `EXTERNAL` before its first hyphen, and
  // the payer's name. An entry that is not there becomes `undefined`, so a bill sent without a
  // name does not pass for one with it.
  return (await bank.calls(EXECUTION)).map(({ fields }) => {
    const { vx } = fields as { vx: { ADDITIONAL: { FIELDNAME: string; FIELDVALUE: string }[] } };
    const entry = (name: string) =>
      vx.ADDITIONAL.find(({ FIELDNAME }) => FIELDNAME === name)?.FIELDVALUE;
    return [entry('EXTERNAL')?.split('-')[0], entry('FIO')];
  });
}

test('a house is added, renamed and deleted', async ({ page, enter, bank }) => {
  await enter('demo');
  await button(page, 'Мой дом').click();
  await page.waitForURL(/\/my-house$/);
  await expect(page.getByText('ФИО: Соколов Андрей Петрович')).toBeVisible();
  // The client starts with two houses, and opening the page must still make a single call to check
  // them.
  expect(await bank.calls(`${HOUSE}lyvCheckHouse`)).toHaveLength(1);
  await look(page, 'my-house-page');

  await button(page, 'Добавить дом').click();
  await look(page, 'add-new-house-page');
  await field(page, 'Единый лицевой счет').fill('60АА419027');
  await button(page, 'Продолжить').click();
  await button(page, 'Понятно').click();
  // A refused account is cleared from the field, so the next one is typed into an empty box.
  await expect(field(page, 'Единый лицевой счет')).toHaveValue('');
  await field(page, 'Единый лицевой счет').fill('45кв106283');
  await button(page, 'Продолжить').click();
  await look(page, 'save-house-page');
  await field(page, 'Название дома').fill('Новая квартира');
  await button(page, 'Продолжить').click();
  await closeMessage(page, 'Дом добавлен');
  await expect(page.getByRole('heading', { name: 'Новая квартира' })).toBeVisible();
  await look(page, 'my-house-profile-page');

  await button(page, 'Переименовать дом').click();
  // The name has not been changed yet, so there is nothing to save.
  await expect(button(page, 'Сохранить')).toBeDisabled();
  await look(page, 'edit-house-name-page');
  await field(page, 'Название дома').fill('Лесная');
  await button(page, 'Сохранить').click();
  await closeMessage(page, 'Название изменено');
  await expect(
    page.getByRole('heading', { name: 'Лесная (Соколова Мария Андреевна)' }),
  ).toBeVisible();
  expect(namesOf(await houses(bank, 'demo')).at(-1)).toBe('Лесная');

  await button(page, 'Удалить дом').click();
  // Names are otherwise matched by any part and without regard to case, and the letters of 'Да'
  // also occur in a word like 'Удалить'.
  await page.getByRole('dialog').getByRole('button', { name: 'Да', exact: true }).click();
  await closeMessage(page, 'Дом удалён');
  await expect(page).toHaveURL(/\/my-house$/);
  // Seeing the remaining house first proves that the list has been drawn; the absence checked next
  // would also hold on an empty page.
  await expect(page.getByText('Квартира родителей')).toBeVisible();
  await expect(page.getByText('Лесная')).toHaveCount(0);
  expect(namesOf(await houses(bank, 'demo'))).toEqual([
    'Квартира на Сущёвском',
    'Квартира родителей',
  ]);
});

test("a house's meters are read, and its bills are paid", async ({ page, enter, bank }) => {
  await enter('demo', '/cabinet/template/my-house');
  await button(page, 'Квартира родителей').click();
  await button(page, 'Холодная и горячая вода').click();
  const cards = page.locator('.meter-readings__card');
  await expect(cards).toHaveCount(2);
  // Taken as numbers in the order of the cards, so `previous[0]` belongs to the first meter. The
  // page writes a decimal comma, which `Number` would turn into NaN.
  const previous = (await cards.locator('dd').allInnerTexts()).map((text) =>
    Number(text.replace(',', '.')),
  );
  const readings = cards.getByRole('textbox', { name: 'Показание' });
  // Types the previous reading plus `more` and returns the number sent. Rounding to three places
  // removes the tail that binary fractions leave, as in 0.1 + 0.2. Leaving the field ends the
  // entry.
  const type = async (place: number, more: number) => {
    const reading = Number((previous[place] + more).toFixed(3));
    await readings.nth(place).fill(String(reading).replace('.', ','));
    await readings.nth(place).blur();
    return reading;
  };
  const send = button(page, 'Передать показания');
  // The edges of what is accepted. With a previous reading of 120.5 these are 120.499, just too
  // low, 160.501, just over the allowed 40, and 120.5, which was sent before.
  for (const [more, notice] of [
    [-0.001, `Минимум ${previous[0]}`],
    [40.001, `Максимум ${Number((previous[0] + 40).toFixed(3))}`],
    [0, 'Это показание уже передано'],
  ] as const) {
    await type(0, more);
    await expect(cards.first()).toContainText(notice);
    await expect(send).toBeDisabled();
  }
  // A valid growth, which the page has to show as the consumption. The second meter stays empty,
  // hence the choice further on to send just the filled ones.
  const cold = await type(0, 3.125);
  await expect(cards.first().getByRole('textbox', { name: 'Расход' })).toHaveValue('3.125');
  await look(page, 'meter-readings-page');
  await send.click();
  await button(page, 'Передать заполненные').click();
  const result = page.getByRole('dialog').filter({ hasText: 'Показания приняты' });
  await expect(result.getByText(String(cold), { exact: true })).toBeVisible();
  await expect(page).toHaveURL(/\/cabinet\/payment$/);
  await look(page, 'my-house-success-modal');
  // Exactly one reading has reached the bank, so the empty meter was not sent as zero or as its
  // old value.
  expect(Object.values(await bank.tell<Record<string, number>>('readings'))).toEqual([cold]);

  await result.getByRole('button', { name: 'Перейти к оплате' }).click();
  await expect(page.getByText('Итого')).toBeVisible();
  // Read before paying, while the bills are still on display. The debit has to equal it to the
  // kopeck.
  const total = await sumIn(page.locator('payment-total'));
  expect(await payBills(page, bank)).toBe(total);
  const payers = await payersOf(bank);
  expect(payers).toHaveLength(4);
  // A set tells arrays apart by identity, so the pairs are turned into text first. Four equal
  // pairs then become one entry, which shows that all the bills went out for the same account and
  // name.
  expect(new Set(payers.map(String))).toEqual(new Set(['71ВЕ208315,Соколов Андрей Петрович']));
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();

  await button(page, 'Мой дом').click();
  await button(page, 'Квартира родителей').click();
  await expect(page.getByText('Всё оплачено')).toBeVisible();
});

test('the first houses come from an account of several, and a single service is read without one', async ({
  page,
  enter,
  bank,
}) => {
  await enter('novice', '/cabinet/payment');
  await button(page, 'Мой дом').click();
  // A client without houses is led straight to adding one.
  await expect(page).toHaveURL(/add-new-house$/);
  await field(page, 'Единый лицевой счет').fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  const save = button(page, 'Добавить');
  await expect(save).toBeDisabled();
  await page.getByText('ООО "Лавка & Ко"').click();
  await page.getByText('Белова Анна Игоревна').click();
  await look(page, 'select-recipient-page');
  await save.click();
  await closeMessage(page, 'Дома добавлены');
  await expect(page).toHaveURL(/\/cabinet\/template\/my-house$/);
  await expect(page.getByText('ФИО: ООО "Лавка & Ко"')).toBeVisible();
  const saved = (await houses(bank, 'novice')).map(({ FIO }) => FIO);
  // The company was clicked first, yet it is saved second, so the order does not follow the
  // clicks.
  expect(saved).toEqual(['Белова Анна Игоревна', 'ООО "Лавка & Ко"']);

  await button(page, 'Добавить дом').click();
  // An account that is not found as a house leads on to sending a reading for a single service.
  await field(page, 'Единый лицевой счет').fill('99ЯЯ000001');
  await button(page, 'Продолжить').click();
  await button(page, 'Передать показания').click();
  await field(page, 'Лицевой счет услуги').fill('7701200000');
  await button(page, 'Продолжить').click();
  await closeMessage(page, 'Лицевой счёт не найден');
  await expect(field(page, 'Лицевой счет услуги')).toHaveValue('');
  await look(page, 'check-service-ls-page');
  await field(page, 'Лицевой счет услуги').fill('7701204518');
  await button(page, 'Продолжить').click();

  const previous = await page.locator('.meter-readings__card dd').innerText();
  // The same rounding as for a house's meters: what is typed has a comma, while the number is kept
  // to compare with the bank's.
  const gas = Number((Number(previous.replace(',', '.')) + 12).toFixed(3));
  await field(page, 'Показание').fill(String(gas).replace('.', ','));
  await button(page, 'Передать показания').click();
  await page.getByRole('dialog').getByRole('button', { name: 'На главную' }).click();
  await expect(page).toHaveURL(/\/cabinet\/main/);
  await expect(page.getByText('Показания приняты')).toHaveCount(0);
  expect(await bank.tell('readings')).toEqual({ 'GS-7701204518': gas });
  // The meter's `id` has the prefix and the `account` does not, and the value goes out as a number
  // rather than as the text typed.
  expect((await bank.calls(`${HOUSE}lyvSendReading`))[0].fields).toEqual({
    counter: [{ account: '7701204518', id: 'GS-7701204518', val: gas, action: 'gas' }],
  });
});

test('an account of several is paid for one of them, and its receipt comes without paper', async ({
  page,
  enter,
  bank,
}) => {
  // The label has a 'ё' here, unlike that of the house pages. A locator looks anew at each use, so
  // this one serves all the screens below.
  const account = field(page, 'Единый лицевой счёт');
  await enter('demo', '/cabinet/template/create/payment/Direct||CommunalServicesD');
  await button(page, 'Единый платёжный документ').click();
  await account.fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  await button(page, 'Гусев Павел Олегович').click();
  // The same choice of a recipient ends in a template when the payment was begun from the
  // templates' address.
  await expect(button(page, 'Создать шаблон')).toBeVisible();

  await goTo(page, '/cabinet/payment/create/Direct||CommunalServicesD');
  await button(page, 'Единый платёжный документ').click();
  await account.fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  await look(page, 'select-one-recipient-page');
  await stepBack(page);
  await expect(account).toHaveValue('');

  await account.fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  await button(page, 'Гусев Павел Олегович').click();
  await expect(page.getByText('Итого')).toBeVisible();
  await stepBack(page);
  // Going back from the bills skips the choice of a recipient and returns to the list of services.
  await expect(page).toHaveURL(/CommunalServicesD$/);

  // The name of a recipient whose check has failed does not go with the next account.
  await button(page, 'Единый платёжный документ').click();
  await account.fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  const body = { Error: '5', Message: 'Получатель недоступен' };
  // Has to be set before the click that makes the call. The journey's fixture fails a test whose
  // instruction no call has met.
  await bank.next({ match: '/lyv-vendrix/multi-pay-info-v2', answer: 'body', body });
  await button(page, 'Гусев Павел Олегович').click();
  await closeMessage(page, body.Message);
  await account.fill('60АА419027');
  await button(page, 'Продолжить').click();
  const first = page.locator('sub-payments input:not([type=checkbox])').first();
  await first.fill('100,10');
  await button(page, 'Электронная квитанция').click();
  await button(page, 'Сформировать').click();
  await button(page, /^Электронная квитанция за/).click();
  // The receipt is drawn on a canvas in the browser, which may take longer than an ordinary step,
  // hence the wider limit.
  await page.locator('pdf-page canvas').first().waitFor({ timeout: 30_000 });
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await look(page, 'payment-receipt');
  await button(page, 'Подтвердить').click();
  await expect(page.getByText('Вы отказались от получения бумажных квитанций.')).toBeVisible();
  // The refusal of paper is kept for the login, the service and the account together.
  expect(await bank.tell('paperless')).toEqual(['demo Direct||smart_city 60АА419027']);

  await stepBack(page);
  // The sum typed before the receipt was opened has to survive the way there and back.
  await expect(first).toHaveValue('100,10');
  const total = await sumIn(page.locator('payment-total'));
  const debited = await payBills(page, bank);
  // The debit may exceed the total shown but not fall short of it, a looser check than the exact
  // one for a house's bills.
  expect(debited).toBeGreaterThanOrEqual(total);
  // Shows that the name chosen for the failed check, Гусев, was not sent with the second account.
  expect(new Set((await payersOf(bank)).map(String))).toEqual(new Set(['60АА419027,С.М.А.']));
});

test("a home's bills are repeated for another one of the same account", async ({
  page,
  enter,
  bank,
}) => {
  // Two whole payments.
  test.slow();
  const { accounts } = await bank.books<Books>('demo');
  const history = `/cabinet/main/account/${accounts[0].number}/history`;
  const account = field(page, 'Единый лицевой счёт');
  const closeResult = () =>
    page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await enter('demo', '/cabinet/payment/create/Direct||CommunalServicesD/Direct||smart_city');
  await account.fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  // A second click during the change of pages must not spoil the choice or the way to the bills.
  await button(page, 'Гусев Павел Олегович').dblclick();
  await expect(page.getByText('Итого')).toBeVisible();
  await payBills(page, bank);
  await closeResult();
  // Kept for its length as well: the calls of the second payment begin after these.
  const first = await payersOf(bank);
  expect(new Set(first.map(String))).toEqual(new Set(['45ОБ700214,Гусев Павел Олегович']));

  await goTo(page, history);
  await page.locator('statement-item').filter({ hasText: 'Единый платёжный' }).first().click();
  await button(page, 'Повторить').click();
  await expect(account).toHaveValue('45ОБ700214');
  // The address of the repeated payment, to prove that a step back returns to this form and not to
  // the statement.
  const repeat = page.url();
  await button(page, 'Продолжить').click();
  await page.locator('select-one-recipient-page').waitFor();
  await stepBack(page);
  await expect(page).toHaveURL(repeat);
  // The account was filled in by the repeat, but after a step back it has to be typed again.
  await expect(account).toHaveValue('');
  await account.fill('45ОБ700214');
  await button(page, 'Продолжить').click();
  await button(page, 'Белова Анна Игоревна').click();
  // Nothing is due any more.
  await page.locator('sub-payments input:not([type=checkbox])').first().fill('100,10');
  await payBills(page, bank);
  await closeResult();
  // Leaves out the first payment's calls; with them the set would have two payers.
  const second = (await payersOf(bank)).slice(first.length);
  expect(new Set(second.map(String))).toEqual(new Set(['45ОБ700214,Белова Анна Игоревна']));
});

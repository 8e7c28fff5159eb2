/*
 * Works the form's choosers on a development page: accounts, banks, regions, autocompletes,
 * address suggestions, files and phone contacts. A hook opens the page afresh for each test, which
 * then picks by touch or keyboard and compares both the text on screen and the values held by the
 * models. Those values are read from a JSON text on the page by `expectHeld`. Failed searches are
 * arranged beforehand, either as the desk's next answer or by aborting the request in the browser.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';

/**
 * Region search and delivery address share this path, so a failure arranged for it hits whichever
 * of them asks next.
 */
const SUGGEST = '/suggestions/api/4_1/rs/suggest/address';
const ROUBLES = '40817810900000004417';
const DOLLARS = '40817840200000000932';
const SAVINGS = '40817810500000006604';

/**
 * The exact name keeps one field from matching another whose label contains it. `option` and
 * `button` match by part, so 'Баумана' is enough to find a full address.
 */
const field = (page: Page, name: string): Locator =>
  page.getByRole('combobox', { name, exact: true });
const option = (page: Page, name: string | RegExp): Locator => page.getByRole('option', { name });
const button = (page: Page, name: string): Locator => page.getByRole('button', { name });

/** What the page's models hold. */
async function expectHeld(page: Page, values: Record<string, unknown>): Promise<void> {
  // The text is read again on every poll. Keys left out of `values` are ignored, but arrays must
  // agree in length and order.
  const held = async () => JSON.parse(await page.getByTestId('values').innerText());
  await expect.poll(held).toMatchObject(values);
}

/** A frame takes its cross only once it stands still. */
async function dismiss(page: Page): Promise<void> {
  // The short timeouts let a tap that closed nothing be tried again instead of using up the time
  // of the test.
  await expect(async () => {
    await button(page, 'Закрыть').tap({ timeout: 1000 });
    await expect(page.getByRole('dialog')).toHaveCount(0, { timeout: 1000 });
  }).toPass();
}

// The tests lean on the page's starting values, such as the region 'г Москва' and a deposit
// already set as the target.
test.beforeEach(async ({ open }) => {
  await open('/dev-tools/choosers');
});

test('a source account, a bank and several accounts are picked with their balances', async ({
  page,
}) => {
  const source = field(page, 'Откуда');
  await source.tap();
  await expect(page.getByRole('dialog')).toBeVisible();
  // Going back closes the list with nothing chosen, which must leave the field empty and show that
  // it is required.
  await page.goBack();
  await expect(source).toHaveAccessibleDescription('Поле "Откуда" обязательно для заполнения');
  await expect(source).toHaveText('Выберите счёт или карту');

  await source.tap();
  // The same deposit: what can be taken from it here, all that is on it in the target field.
  await expect(option(page, 'ВК-2025/0781')).toContainText(/50\s000,00/);
  await option(page, 'Текущий счёт').tap();
  // `\s` accepts any kind of space between the groups of digits, including a non-breaking one.
  await expect(source).toHaveText(/Текущий счёт.*4417.*184\s320,57\s*₽/);
  await expect(field(page, 'Куда')).toHaveText(/ВК-2025\/0781.*750\s000,00\s*₽/);

  await field(page, 'Банк получателя').tap();
  // `insertText` goes to whatever has the focus, so the search box must have it first.
  await expect(page.getByPlaceholder('Начните вводить название Банка...')).toBeFocused();
  await page.keyboard.insertText('урал');
  await expect(page.getByRole('option')).toHaveText(['Уральский кредит']);
  await page.getByRole('option').tap();
  await expect(field(page, 'Банк получателя')).toHaveText('Уральский кредит');

  const accounts = field(page, 'Счета для справки');
  await accounts.tap();
  await option(page, 'Счёт в долларах').tap();
  await button(page, 'Применить').tap();
  await expect(accounts).toHaveText(/Счёт в долларах.*1\s240,50\s*\$/);
  await accounts.tap();
  await option(page, 'Выбрать все').tap();
  // Closing by the cross drops the marks made in the list: the model keeps the dollar account
  // until 'Применить' is pressed.
  await dismiss(page);
  await expectHeld(page, { Accounts: [DOLLARS] });
  await accounts.tap();
  await option(page, 'Выбрать все').tap();
  await button(page, 'Применить').tap();
  await expect(accounts).toHaveText('Выбрано 4 счета');

  // The dollar account was picked first yet is expected second: the order held is not the order of
  // picking.
  await expectHeld(page, {
    SrcProduct: ROUBLES,
    TgtProduct: 'deposit',
    Bank: '100000000003',
    Accounts: [ROUBLES, DOLLARS, 'deposit', SAVINGS],
  });
});

test('a region is found, also after a failed search', async ({ page, bank, expectError }) => {
  expectError(/500|suggest/);
  await button(page, 'г Москва').tap();
  await expect(page.getByRole('option', { selected: true })).toHaveText('г Москва');
  const search = page.getByPlaceholder('Поиск');
  // Set before typing, so that the search for 'та' gets the failure and the one for 'татар' a
  // normal answer.
  await bank.next({ match: SUGGEST, answer: 'fail' });
  await search.fill('та');
  await expect(page.getByText('Что-то пошло не так')).toBeVisible();
  await search.fill('татар');
  await expect(page.getByRole('option')).toHaveText(['Респ Татарстан']);
  await page.getByRole('option').tap();
  await button(page, 'Применить').tap();
  await expect(page.locator('select-region')).toHaveText('Ваш регион: Респ Татарстан');

  await button(page, 'Респ Татарстан').tap();
  await option(page, 'Челябинская обл').tap();
  await button(page, 'Отмена').tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Choosing 'Челябинская обл' and cancelling must leave the code of the region applied before.
  await expectHeld(page, { Region: '92000000000' });
});

test('suggestions that cannot be reached open no dialog over the search', async ({
  page,
  expectError,
}) => {
  expectError(/suggest/);
  await page.route(`**${SUGGEST}`, (request) => request.abort());
  // The wait is set up before the text is typed, or a quick failure could pass unnoticed.
  const failed = page.waitForEvent('requestfailed');
  await field(page, 'Адрес доставки').fill('Лесная');
  await failed;

  await button(page, 'г Москва').tap();
  const search = page.getByPlaceholder('Поиск');
  await search.fill('та');
  await expect(page.getByText('Нет связи с поиском')).toBeVisible();
  // Lifts the block, so the next search reaches the service and its result must replace the
  // message about the lost connection.
  await page.unrouteAll();
  await search.fill('татар');
  await expect(page.getByRole('option')).toHaveText(['Респ Татарстан']);
  await expect(page.getByText(/Нет связи с поиском|Повторить попытку/)).toHaveCount(0);
  // Without suggestions the typed address is still held, as a plain string.
  await expectHeld(page, { Address: 'Лесная' });
});

test('lists are worked by keyboard alone', async ({ page }) => {
  const press = async (...keys: string[]): Promise<void> => {
    for (const key of keys) await page.keyboard.press(key);
  };
  // The dialog must also contain the focus; otherwise the next keys would go to the page beneath
  // it.
  const opened = () => expect(page.locator('.modal:focus-within')).toBeVisible();

  await field(page, 'Счета для справки').focus();
  await press('Space');
  await opened();
  // The first Space takes 'Выбрать все' and the second takes the rouble account out again, which
  // is how two presses leave the three accounts checked at the end. The Tabs then lead to the
  // button that applies the choice.
  await press('ArrowDown', 'Space', 'ArrowDown', 'Space', 'Tab', 'Tab', 'Tab', 'Tab', 'Enter');
  // Focus has to return to the field that opened the list, because the next Tab counts from there.
  await expect(field(page, 'Счета для справки')).toBeFocused();

  await press('Tab', 'Enter');
  await opened();
  await press('ArrowDown', 'Enter');
  await expect(field(page, 'Счёт новой карты')).toBeFocused();

  await press('Tab', 'Enter');
  await opened();
  await press('ArrowDown', 'ArrowDown', 'Space', 'Tab', 'Tab', 'Tab', 'Enter');
  await expect(button(page, 'Московская обл')).toBeFocused();

  await press('Tab', 'Tab', 'Space', 'Tab', 'Tab', 'ArrowDown');
  await opened();
  // Escape closes the list without a choice, and ArrowDown must then open it again from the field.
  await press('Escape');
  await expect(field(page, 'Город')).toBeFocused();
  await press('ArrowDown');
  await opened();
  await press('Tab', 'Tab');
  await page.keyboard.type('моск');
  // Waits for the filtered list; an earlier ArrowDown could land on an option of the full one.
  await expect(page.getByRole('option')).toHaveCount(1);
  await press('ArrowDown', 'Enter');
  await expect(field(page, 'Город')).toBeFocused();

  await press('Tab', 'Enter');
  await opened();
  await press('ArrowDown', 'Enter');
  await expect(field(page, 'Виды деятельности')).toBeFocused();
  await press('Tab', 'Enter');
  // `[^Т]*$` allows no capital Т after 'Ремонт', so an activity starting with that letter cannot
  // be left there, while the small letter in 'техники' passes.
  await expect(field(page, 'Виды деятельности')).toHaveText(/^\s*Фотограф\s*Ремонт[^Т]*$/);

  await expectHeld(page, {
    Accounts: [DOLLARS, 'deposit', SAVINGS],
    CardAccount: ROUBLES,
    Region: '46000000000',
    Term: 'Полгода',
    City: 'Москва',
    Activities: ['Фотограф', 'Ремонт бытовой техники'],
  });
});

test('an autocomplete shows what the form holds, however its search ends', async ({ page }) => {
  const bik = field(page, 'БИК');
  // Resolved anew at each use, so it serves the search box of whichever dialog is open, for both
  // fields of this test.
  const query = page.getByRole('dialog').getByRole('textbox');
  await bik.tap();
  await query.fill('повол');
  await expect(page.getByRole('option')).toHaveCount(1);
  await page.getByRole('option').tap();
  await expect(page.locator('.autocomplete__description')).toHaveText('Банк Поволжья');

  await bik.tap();
  await button(page, 'Очистить').tap();
  await query.fill('999');
  await dismiss(page);
  // Clearing and typing '999' affect the search alone; closed without a choice, the field keeps
  // its earlier value.
  await expect(bik).toHaveText('043601202');

  const street = field(page, 'Адрес регистрации');
  await street.tap();
  await query.fill('лесная 5');
  await option(page, 'г Москва, ул Лесная, д 5').tap();
  await expect(street).toHaveText('г Москва, ул Лесная, д 5');
  await street.tap();
  await query.fill('деревня Простая');
  // When no address fits, the typed text itself is offered as the single option, and Enter takes
  // it.
  await expect(page.getByRole('option')).toHaveText(['деревня Простая']);
  await query.press('Enter');
  await expect(street).toHaveText('деревня Простая');
  await expectHeld(page, { Bik: '043601202', Street: 'деревня Простая' });
});

test('an address is suggested after a pause, and again after a failure', async ({
  page,
  bank,
  expectError,
}) => {
  expectError(/500|suggest/);
  const address = field(page, 'Адрес доставки');
  await bank.next({ match: SUGGEST, answer: 'fail' });
  const failed = page.waitForResponse((reply) => reply.url().endsWith(SUGGEST));
  await address.fill('каз');
  // The failure must come back before more is typed. Text added within the pause would join the
  // first search, and the arranged failure would fall on 'казань 7' instead.
  await failed;
  await address.fill('казань 7');
  await option(page, 'Баумана').tap();
  const value = 'Респ Татарстан, г Казань, ул Баумана, д 7';
  await expect(address).toHaveValue(value);
  // A picked suggestion is held as an object with its parts, here house '7' from the typed 'казань
  // 7'.
  await expectHeld(page, { Address: { value, data: { house: '7' } } });

  await address.fill('москва');
  await expect(page.getByRole('option')).toHaveCount(3);
  for (const key of ['ArrowDown', 'ArrowDown', 'Enter']) await address.press(key);
  await expect(address).toHaveValue('г Москва, ул Сущёвский Вал');
  await address.press('End');
  await page.keyboard.insertText(', во дворе');
  // Editing a picked address turns the held value from an object back into a plain string, since
  // its parts no longer describe the text.
  await expectHeld(page, { Address: 'г Москва, ул Сущёвский Вал, во дворе' });
});

test('files are checked, deleted and picked again', async ({ page }) => {
  // Waits for the file chooser before the tap that opens it. Contents are zeros of the given size,
  // so the files differ by name and size alone.
  const pick = async (...files: [name: string, kilobytes: number][]): Promise<void> => {
    const dialog = page.waitForEvent('filechooser');
    await page.getByText('Загрузите страницы').tap();
    await (
      await dialog
    ).setFiles(
      files.map(([name, size]) => ({ name, mimeType: '', buffer: Buffer.alloc(size * 1024) })),
    );
  };
  await pick(['image.jpg', 300], ['заметки.txt', 1]);
  await expect(page.locator('.upload-item.is-error')).toHaveText(
    /заметки.txt\s*Недопустимый формат/,
  );
  // One wrong file makes the whole value 'invalid' instead of a list; deleting it is what lets the
  // others count again.
  await expectHeld(page, { Files: 'invalid' });
  await button(page, 'Удалить заметки.txt').tap();
  await pick(['image.jpg', 400]);
  await expect(button(page, '2 из 2')).toBeVisible();
  // 300 + 400 KB fit into 1 MB, but another 400 make 1100 KB against 1024, and the message is then
  // expected three times, with three files in the list.
  await pick(['SCAN.PDF', 400]);
  await expect(page.getByText('Размер всех файлов не должен превышать 1 МБ')).toHaveCount(3);
  // Two files share this name, so the last is chosen explicitly. Either one removed brings the
  // total under the limit: 800 or 700 KB remain.
  await button(page, 'Удалить image.jpg').last().tap();
  await expectHeld(page, { Files: ['SCAN.PDF', 'image.jpg'] });
  await button(page, 'Отменить все').tap();
  await expectHeld(page, { Files: [] });
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('a number is taken from the contacts once they are allowed', async ({ page }) => {
    const phone = new PhoneDesk(page);
    const contacts = button(page, 'Выбрать из контактов');
    await phone.set({ contacts: 'refused' });
    await contacts.tap();
    await expect(page.getByText('Нет доступа к контактам устройства')).toBeVisible();
    // Closes the notice of refused access before the permission is changed and the contacts are
    // asked for again.
    await phone.back();

    await phone.set({ contacts: 'ask' });
    await contacts.tap();
    await button(page, 'Разрешить').tap();
    await expect(option(page, 'Борис')).toHaveCount(1);
    await expect(option(page, 'Виктория')).toHaveCount(2);
    // The number is shown with +7, so a search that starts with 8 must find it as well.
    await page.getByLabel('Номер или имя получателя').fill('8926');
    await expect(page.getByRole('option')).toHaveText([
      /Илья \(сантехник\)\s*\+7 \(926\) 118-30-74/,
    ]);
    await page.getByRole('option').tap();
    await expect(page.getByLabel('Телефон получателя')).toHaveValue('+7 (926) 118-30-74');
    // Accepts the bare digits with +7, 7 or no prefix, but neither a leading 8 nor the spaces and
    // brackets shown in the field.
    await expectHeld(page, { Phone: expect.stringMatching(/^\+?7?9261183074$/) });
  });
});

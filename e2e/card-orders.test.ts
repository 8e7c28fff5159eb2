import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch } from './main-page.ts';
import { goTo, typeCode } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { button, heading, text } from './steps.ts';

const OFFERS = '/cabinet/main/card/create/new';

const next = (page: Page) => button(page, 'Продолжить').click();
const choice = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });

/** The tile of the main page with these words, and its button for a new card. */
const newCardOn = (page: Page, tile: string) =>
  page
    .locator('account-card-item')
    .filter({ hasText: tile })
    .getByRole('button', { name: 'Выпустить новую карту' });

async function pick(page: Page, name: string): Promise<void> {
  await page.getByText(name).filter({ visible: true }).click();
  await next(page);
}

async function expectOnMainPage(page: Page, books: Books, ending: string): Promise<void> {
  await button(page, 'На главную').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/cabinet/main');
  await expectTilesMatch(page, books);
  await expect(page.locator('account-card-item').getByText(ending)).toBeVisible();
}

const sent = async (bank: BankDesk, service: string) =>
  (await bank.calls(service)).map(({ fields }) => fields);

test('a client orders a drawn plastic card with a new account and paid notices', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  const before = await bank.books<Books>('demo');
  await newCardOn(page, 'Текущий счёт').click();
  await expect(page.getByRole('link', { name: /Дебетовая карта/ })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: /Дебетовая карта/ }).click();
  await expect(page.getByRole('tab', { name: 'Пластиковая' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await expect(text(page, 'Для покупок в интернете')).toHaveCount(0);
  await expectAccessible(page);

  await page.getByRole('link', { name: /На каждый день/ }).click();
  await page.getByRole('link', { name: 'Подробнее о карте' }).click();
  await expect(text(page, '1 000 000')).toBeVisible();
  await expectAccessible(page);
  await stepBack(page);
  await expect(heading(page, 'На каждый день')).toBeVisible();
  await expectAccessible(page);
  await next(page);
  await pick(page, 'Северное сияние');

  // The account whose tile the client has come from is chosen already.
  await expect(choice(page, /Текущий счёт/)).toBeChecked();
  await expectAccessible(page);
  await pick(page, 'Открыть новый счет');
  await page.getByText('Ленинградский').click();
  await stepBack(page);
  await expect(choice(page, /Открыть новый счет/)).toBeChecked();
  await next(page);
  await expect(heading(page, 'Отделение')).toBeVisible();
  await expect(choice(page, /Ленинградский/)).not.toBeChecked();
  await pick(page, 'Ленинградский');

  await expect(text(page, 'Новый счет для выпуска карты')).toBeVisible();
  await expect(text(page, '150 ₽')).toBeVisible();
  await button(page, 'Что дают оповещения').click();
  await expect(text(page, 'Не придет пуш, пришлем СМС')).toBeVisible();
  await page.keyboard.press('Escape');
  const notices = page.getByRole('checkbox', { name: /оповещения/ });
  await expect(notices).not.toBeChecked();
  await notices.check();
  await expectAccessible(page);

  await button(page, 'Подтвердить').click();
  await expect(page.getByRole('group', { name: 'Код' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await bank.calls('CB_CREATECARD')).toEqual([]);
  await button(page, 'Подтвердить').click();
  await typeCode(page);
  await page.getByRole('dialog').getByRole('button', { name: 'Подтвердить' }).click();
  await expect(text(page, 'Ваша заявка принята')).toBeVisible();
  await expectAccessible(page);

  const books = await bank.books<Books>('demo');
  const card = books.cards.at(-1);
  const account = books.accounts.at(-1);
  expect([books.cards.length, books.accounts.length]).toEqual([
    before.cards.length + 1,
    before.accounts.length + 1,
  ]);
  expect(card).toMatchObject({ account: account?.number, state: 'C', picture: 'mir-green' });
  expect(books.accounts[0].balance).toBe(before.accounts[0].balance - 15_000 - 6_900);
  expect(await sent(bank, 'CB_CREATECARD')).toEqual([
    expect.objectContaining({
      CARDPRODUCT: 'MIR_DAILY',
      BRANCHPART: 21,
      ACCOUNTCURRENCY: '810',
      ACCOUNTNO: '',
      NOTIFICATION: 1,
      CARDDESIGN: '3',
    }),
  ]);
  await expectOnMainPage(page, books, String(card?.pan.slice(-4)));
  await goTo(page, `/cabinet/main/card/${card?.hash}`);
  await expect(page.locator('card-plates-item').last()).toContainText(
    /Дата готовности карты\s+\d\d\.\d\d\.\d{4}\s*Ленинградский/,
  );
});

test('a client orders a virtual card for the account whose tile they have come from', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await newCardOn(page, 'На отпуск').click();
  await page.getByRole('link', { name: /Виртуальная карта/ }).click();
  await page.getByRole('link', { name: /готова сразу/ }).click();
  await next(page);
  await expect(choice(page, /На отпуск/)).toBeChecked();
  await next(page);
  await button(page, 'Подтвердить').click();
  await expect(text(page, 'Ваша карта готова')).toBeVisible();

  const books = await bank.books<Books>('demo');
  const card = books.cards.at(-1);
  expect(card).toMatchObject({ account: books.accounts[1].number, state: '1', form: 'virtual' });
  const [order] = await sent(bank, 'CB_CREATECARD');
  expect(order).toMatchObject({ BRANCHPART: '', CARDDESIGN: '' });
  expect(order).not.toHaveProperty('NOTIFICATION');
  await expectOnMainPage(page, books, String(card?.pan.slice(-4)));
});

const scan = (name: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.from(name.repeat(20)),
});

/** Leads to the school card's last question. */
async function toSchoolCard(page: Page): Promise<void> {
  await goTo(page, `${OFFERS}/MIR_SCHOOL/info`);
  await next(page);
}

async function toSchoolOrder(page: Page): Promise<void> {
  await pick(page, 'Лесная тропа');
  await pick(page, 'Профсоюзная');
}

test('a client orders a school card for a child whom the bank does not know, and one for another child', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await toSchoolCard(page);
  await expect(heading(page, 'Выбор учащегося')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Добавить учащегося').click();
  await page.getByText('Выберите школу').click();
  await page.getByPlaceholder('Введите номер или название школы').fill('лицей');
  await page.getByRole('option', { name: 'Лицей № 2030' }).click();
  await page.getByLabel('Класс').fill('1А');
  const [certificate, passport] = await page.locator('input[type=file]').all();
  await certificate.setInputFiles(scan('birth.png'));
  await passport.setInputFiles([scan('page-1.png'), scan('page-2.png')]);
  await expect(button(page, 'Продолжить')).toBeDisabled();
  await page.getByRole('checkbox').check();
  await expectAccessible(page);
  await next(page);
  await toSchoolOrder(page);
  await expect(text(page, 'Новый счет для школьной карты')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Подтвердить').click();
  await expect(text(page, 'Карта будет готова через 2 рабочих дня')).toBeVisible();

  const books = await bank.books<Books>('demo');
  const card = books.cards.at(-1);
  expect(card).toMatchObject({ type: 'school', state: 'C' });
  const [order] = (await sent(bank, 'CB_CREATESCHOOLCARD')) as Record<string, unknown>[];
  expect(order).toMatchObject({
    IDCHILD: '',
    CARD: '',
    SCHOOL: 2030,
    CLASS: '1А',
    CARDDESIGN: '12',
  });
  expect(order).not.toHaveProperty('SCHOOLCONTRACT');
  const documents = order['DOCUMENTS'] as { DOCUMENT: string }[];
  expect(documents.map(({ DOCUMENT }) => DOCUMENT)).toEqual([
    'birth.png',
    'page-1.png',
    'page-2.png',
  ]);
  await expectOnMainPage(page, books, String(card?.pan.slice(-4)));

  await toSchoolCard(page);
  await button(page, 'Соколов Тимофей Денисович').click();
  await expect(page.getByLabel('Класс')).toHaveValue('5Б');
  await next(page);
  await toSchoolOrder(page);
  await button(page, 'Подтвердить').click();
  await expect(text(page, 'Карта будет готова через 2 рабочих дня')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/cabinet/main');
  expect((await bank.books<Books>('demo')).cards).toHaveLength(books.cards.length + 1);

  await toSchoolCard(page);
  await button(page, 'Соколов Тимофей Денисович').click();
  await expect(text(page, 'еще не получена, приходите в отделение')).toBeVisible();
  await button(page, 'На главную').click();
  await expect(page).toHaveURL('/cabinet/main');
});

test('a client who is no resident orders a school card at a branch', async ({
  page,
  bank,
  enter,
}) => {
  await bank.tell('residence', { login: 'demo', isResident: false });
  await enter('demo');
  await toSchoolCard(page);
  await expect(text(page, 'Вам необходимо обратиться в любое отделение банка')).toBeVisible();
  await page.keyboard.press('Escape');
  await next(page);
  await button(page, 'На главную').click();
  await expect(page).toHaveURL('/cabinet/main');
  expect(await bank.calls('CB_GETSCHOOLCARDINFONEW')).toEqual([]);
});

const cardCount = ({ cards }: Books) => cards.length;

badEndings('ordering a card', {
  call: 'CB_CREATECARD',
  prepare: async (page) => {
    await goTo(page, `${OFFERS}/MIR_ONLINE/info`);
    await next(page);
    await pick(page, 'На отпуск');
    return button(page, 'Подтвердить');
  },
  measure: cardCount,
  movesMoney: true,
  done: 'Ваша карта готова',
  doneElsewhere: null,
});

badEndings('ordering a school card', {
  call: 'CB_CREATESCHOOLCARD',
  prepare: async (page) => {
    await toSchoolCard(page);
    await button(page, 'Соколов Тимофей Денисович').click();
    await next(page);
    await toSchoolOrder(page);
    return button(page, 'Подтвердить');
  },
  measure: cardCount,
  movesMoney: true,
  done: 'Ваша заявка принята',
  doneElsewhere: null,
});

/*
 * Follows a client through the bonus programme: converting bonuses, choosing a category, reading
 * the history, finding partners and asking the help. Numbers on the screen are read as plain
 * numbers and compared with earlier ones or with the bank's books, where money is in kopecks. Much
 * of it starts at the showcase and returns there, so the address is checked along with the
 * content. The badEndings calls at the end prepare a conversion and a choice of category, and
 * return the last button unpressed.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import type { Books } from './main-page.ts';
import { goTo } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { heading, text } from './steps.ts';
import { button, choose, dialog, field, tap } from './transfer-steps.ts';

const SHOWCASE = '/cabinet/main/loyalty';
const NOTICES = 'notify get_notify';
/** An address that the application starts at has nothing fetched ahead. */
const COLD_START = { timeout: 30_000 };

/**
 * Looks past elements that are in the document but not displayed, such as those of a page left
 * behind.
 */
const visible = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });
/** A number as the client reads it, whatever the blanks. */
const numberIn = async (page: Page, selector: string) =>
  Number((await visible(page, selector).innerText()).replace(/\s/g, ''));
/**
 * Read once, without repeating. After a change it has to be polled, since the new balance comes
 * with a later answer.
 */
const balance = (page: Page) => numberIn(page, '.showcase__amount');
/**
 * Reads the books anew at each call, so the result before a conversion can be compared with the
 * one after. Without an account of that title, the first one serves.
 */
const holiday = async (bank: BankDesk) => {
  const { accounts } = await bank.books<Books>('demo');
  return accounts.find(({ title }) => title === 'На отпуск') ?? accounts[0];
};

test('bonuses become roubles on an account, and every screen knows it', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  // Taken from the tile on the main page; the later balances are reckoned from it.
  const before = await numberIn(page, 'dashboard-loyalty balance-view');
  const account = await holiday(bank);
  await expectAccessible(page, 'dashboard-loyalty');
  await button(page, /Ваш кешбэк/).click();
  await expect(page).toHaveURL(SHOWCASE);
  expect(await balance(page)).toBe(before);
  await expectAccessible(page);

  await tap(page, 'Перевести');
  const bonuses = field(page, 'Бонусы для перевода');
  // One below the minimum of 100. The message is expected once the field has lost the focus.
  await bonuses.fill('99');
  await bonuses.blur();
  await expect(page.getByText('Минимальная сумма перевода 100 бонусов.')).toBeVisible();
  // One more than the client has, so the form must name the available number and keep the button
  // shut.
  await bonuses.fill(String(before + 1));
  await expect(page.getByText(/Доступно [\d\s]+ бонус/)).toBeVisible();
  await expect(button(page, 'Перевести')).toBeDisabled();
  // Gives 184 roubles on the form and in the result, which is 18 400 kopecks on the account.
  await bonuses.fill('205');
  // The key that puts a phone's keyboard away must not send them to the first account.
  await bonuses.press('Enter');
  // Comes after the Enter above, which must not have submitted the form with the account chosen
  // beforehand.
  await choose(page, 'Счет зачисления', 'На отпуск');
  await expect(page.getByText(/Сумма после перевода\s*184\s*₽/)).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Перевести');

  const done = dialog(page, 'В ближайшее время бонусы поступят на указанный счет');
  await expect(done).toContainText(/\+ 184\s₽/);
  // The form has already given way to the showcase beneath the result.
  await expect(page).toHaveURL(SHOWCASE);
  await expectAccessible(page, '[role=dialog]');
  await done.getByRole('button', { name: 'Назад' }).click();
  await expect(done).toHaveCount(0);
  // The showcase has to take the new balance without a reload, hence the polling.
  await expect.poll(() => balance(page)).toBe(before - 205);
  expect((await holiday(bank)).balance).toBe(account.balance + 18_400);

  await button(page, 'История бонусов').click();
  await expect(visible(page, '.bonus-statement-item').first()).toContainText(
    /Перевод бонусов в рубли.*- 205/,
  );
  await goTo(page, `/cabinet/main/account/${account.number}`);
  await expect(visible(page, 'product-loyalty')).toContainText(/Накоплено кешбэка/);
  // The account's page shows the same remainder as the showcase, not a number kept from before.
  expect(await numberIn(page, '.product-loyalty__sum')).toBe(before - 205);
  await expectAccessible(page);
  await button(page, 'История операций').click();
  await expect(visible(page, 'statement-item').first()).toContainText(
    /Перевод бонусов в рубли.*184/,
  );
  await goTo(page, '/cabinet/main');
  await expect.poll(() => numberIn(page, 'dashboard-loyalty balance-view')).toBe(before - 205);
});

test('a client who steps back from a conversion on its way is told of it there, and goes no further back', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', SHOWCASE);
  await tap(page, 'Перевести');
  await field(page, 'Бонусы для перевода').fill('1000');
  // Delays the reply by a second and a half, which leaves time to step back while the conversion
  // is on its way.
  await bank.next({ match: 'convert convert_bonus', answer: 'late', ms: 1500 });
  await tap(page, 'Перевести');
  // The order must have reached the bank before the step back; otherwise the test might merely
  // leave an unsent form.
  await expect.poll(() => bank.calls('convert convert_bonus')).toHaveLength(1);
  await page.goBack();
  await expect(page).toHaveURL(SHOWCASE);
  // Read before the delayed reply arrives, so it is the balance without the conversion.
  const before = await balance(page);
  await expect(dialog(page, 'Операция прошла успешно')).toContainText(/\+ 1 000\s₽/);
  await page.keyboard.press('Escape');
  await expect.poll(() => balance(page)).toBe(before - 1000);
  // Neither the result nor its closing may take a further step back in the browser's history.
  await expect(page).toHaveURL(SHOWCASE);
});

test('a category is chosen for the next month, and changed', async ({ page, enter }) => {
  await enter('demo', SHOWCASE);
  await button(page, /Выберите категорию/).click();
  await expect(heading(page, 'Кешбэк').last()).toBeVisible();
  await expectAccessible(page);
  // Serves the first choice and the change alike; `first` opens the list and `last` confirms. For
  // a change both have the same label, so the disabled state checked next also shows that the list
  // has opened.
  const order = async (first: string, category: string, last: string) => {
    await tap(page, first);
    // Nothing can be confirmed until a category is marked.
    await expect(button(page, last)).toBeDisabled();
    await expect(text(page, '3 бонуса за каждые').first()).toBeVisible();
    await page.getByRole('radio', { name: category }).click();
    await expectAccessible(page);
    await tap(page, last);
    const done = dialog(page, `Категория "${category}" успешно установлена`);
    await done.getByRole('button', { name: 'Назад' }).click();
    await expect(done).toHaveCount(0);
    await expect(visible(page, '.account-cashback')).toContainText(category);
  };
  await order('Выберите', 'Развлечения', 'Выбрать');
  // Changes the choice just made, so it depends on the order before it.
  await order('Изменить', 'Транспорт', 'Изменить');

  await tap(page, 'Назад');
  await expect(page).toHaveURL(SHOWCASE);
  const tile = visible(page, '.category-tile').last();
  // The current tile keeps its category, while the new choice is marked as the coming one.
  await expect(tile).toContainText('Кешбэк за все покупки');
  await expect(tile.locator('.is-next')).toBeVisible();
});

test('the history of bonuses is read to its end, by period and kind', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 500/);
  // Starts at the address of the history itself, hence the longer wait for the first entry.
  await enter('demo', `${SHOWCASE}/cashback/bonus-history`);
  const entries = visible(page, '.bonus-statement-item');
  await expect(entries.first()).toBeVisible(COLD_START);
  await expectAccessible(page);
  // The period set at first holds no entries of this kind, which brings up the empty message.
  await tap(page, 'Списание');
  await expect(page.getByText('По выбранному фильтру операций не найдено')).toBeVisible();

  // The button is labelled with the period itself, so it is found by a date at its beginning.
  await button(page, /^\d\d\.\d\d\.\d\d – /).click();
  await page.getByText('Год', { exact: true }).click();
  await expect(entries.first()).toContainText('Срок бонусов истёк');
  // No entry of another kind may be left among those filtered.
  await expect(entries.filter({ hasNotText: 'Срок бонусов истёк' })).toHaveCount(0);
  await entries.first().click();
  await expect(dialog(page, 'Бонусы действуют год')).toBeVisible();
  await expectAccessible(page, '[role=dialog]');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await tap(page, 'Все');
  await expect(entries).toHaveCount(20);
  // `count` is the number of entries that a full next page would bring: 40 after the first press,
  // then 60. The loop ends when the button is gone.
  for (let count = 40; await button(page, 'Показать ещё').count(); count += 20) {
    // The first further page fails once, so the repeat is tested within the same run.
    if (count === 40)
      await bank.next({ match: 'bonus_history get_bonus_statement', answer: 'fail' });
    await tap(page, 'Показать ещё');
    if (count === 40) {
      await expect(page.getByText('Что-то пошло не так. Попробуйте позже.')).toBeVisible();
      // A failed page must not cost the client the entries already read.
      await expect(entries).toHaveCount(20);
      await tap(page, 'Повторить');
    }
    // Asks just for more than before, since the last page may hold fewer than 20.
    await expect.poll(() => entries.count()).toBeGreaterThan(count - 20);
    // The button may be missing during loading, and the loop would then take that for the end of
    // the list.
    await expect(visible(page, 'loader > *')).toHaveCount(0);
  }
  // Gathers the index that each request starts from; the first page of a list is asked for without
  // one.
  const pages = (await bank.calls('bonus_history get_bonus_statement')).map(
    ({ fields }) => (fields as { payload: { index_from?: number } }).payload.index_from,
  );
  // The three calls before "Все" was chosen are skipped. Then come the first page, index 21 twice
  // for the failure and its repeat, and the pages from 41 and 61.
  expect(pages.slice(3, 8)).toEqual([undefined, 21, 21, 41, 61]);
  // Identical entries may occur on different days, so the heading of the section is made part of
  // the key.
  const seen = await entries.evaluateAll((rows) =>
    rows.map((row) => row.closest('section')?.firstElementChild?.textContent + row.innerHTML),
  );
  // A page that overlapped the one before would bring an entry twice and make the set smaller than
  // the list.
  expect(new Set(seen).size).toBe(seen.length);
});

test('a partner is found by name, its promo code copied, and its shop opened with the client’s mark', async ({
  page,
  context,
  enter,
}) => {
  // Without this permission the page could not read the clipboard back for the comparison below.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  // Set on the context, as the shop opens in a page of its own that a route of the first page
  // would not cover.
  await context.route(/\.example\//, (route) => route.fulfill({ body: 'shop' }));
  await enter('demo');
  // The tiles take no tap before it is known whether the client takes part.
  await expect(page.locator('dashboard-loyalty balance-view')).toBeVisible();
  await button(page, 'От партнеров').click();
  await expect(heading(page, 'Популярные')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Поиск').click();
  const search = page.getByPlaceholder('Поиск');
  await expect(search).toBeFocused();
  await expectAccessible(page);
  // A piece of the name in mixed case, which must still find the partner.
  await search.fill('кНИЖ');
  await expect(visible(page, '.partner-offer')).toHaveText([/Книжный на Лесной/]);
  await page.getByRole('tab', { name: 'Скидка' }).click();
  // The message names both the tab and the words as typed, so the filter and the search work
  // together.
  await expect(page.getByText('По фильтру "Скидка" партнер "кНИЖ" не найден')).toBeVisible();
  await expect(page).toHaveURL(`${SHOWCASE}/partners/search/discount`);
  await page.getByRole('tab', { name: 'Все' }).click();

  await visible(page, '.partner-offer').click();
  await button(page, /Скопировать промокод/).click();
  await expect(page.getByText('Скопировано')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('CHITAYU300');
  await expectAccessible(page);
  await tap(page, 'Назад');
  // Back from a partner found by search leads to the partners' main page, past the search.
  await expect(page).toHaveURL(`${SHOWCASE}/partners`);

  await button(page, /Ярмарка.Онлайн/).click();
  // The wait begins before the tap, or the new page could open unnoticed.
  const shop = context.waitForEvent('page');
  await tap(page, 'Перейти к покупкам');
  // A new page may have a blank address at first, so it is asked again until the shop's own
  // appears, with its query and fragment intact.
  await expect
    .poll(async () => (await shop).url())
    .toBe('https://yarmarka.example/?from=bank&subid=3148027#sale');
  await tap(page, 'Назад');
  await button(page, /Получено бонусов/).click();
  await expect(visible(page, '.partner-accruals__item').first()).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Назад');
  await tap(page, 'Назад');
  await expect(page).toHaveURL('/cabinet/main');
});

test('the partners are found as they were left, by a reload and by the browser’s Back', async ({
  page,
  enter,
}) => {
  const kind = (name: string) => page.getByRole('tab', { name });
  const offers = visible(page, '.partner-offer');
  await enter('demo', `${SHOWCASE}/partners`);
  await button(page, 'Все партнеры').click();
  // The page before has tabs of its own.
  await expect(kind('Все')).toBeVisible();
  await kind('Скидка').click();
  await expect(page).toHaveURL(`${SHOWCASE}/partners/search/discount`);
  // Kept in the order shown, to be compared after the reload.
  const discounts = await offers.allInnerTexts();
  await page.reload();
  await expect(kind('Скидка')).toHaveAttribute('aria-selected', 'true', COLD_START);
  // The texts were taken as displayed, so they are compared as displayed; the raw text content may
  // differ in blanks and line breaks.
  await expect(offers).toHaveText(discounts, { useInnerText: true });

  await offers.first().click();
  await expect(page).toHaveURL(/detail/);
  await page.goBack();
  await expect(page).toHaveURL(`${SHOWCASE}/partners/search/all`);
  await expect(kind('Все')).toHaveAttribute('aria-selected', 'true');
  // The whole list must be longer than that of the discounts, which shows that the filter has
  // really been lifted.
  await expect.poll(() => offers.count()).toBeGreaterThan(discounts.length);
  await kind('Промокод').click();
  await page.goBack();
  // One step back leaves the list altogether, instead of going through the tabs that were chosen.
  await expect(button(page, 'Все партнеры')).toBeVisible();
  await page.goForward();
  // Going forward finds the tab as it was left, and selected on one list alone.
  await expect(page.getByRole('tab', { name: 'Промокод', selected: true })).toHaveCount(1);
  await stepBack(page);
  await expect(page).toHaveURL(`${SHOWCASE}/partners`);
});

test.describe('with the messages of the programme', () => {
  test.use({ prompts: 'all' });

  test('they come once a session, one after the other, and only over the showcase', async ({
    page,
    bank,
    enter,
  }) => {
    await enter('demo', SHOWCASE);
    // The second message is looked for after the first has been closed, so the order matters.
    for (const title of ['Бонусы превращаются в рубли', 'Новые категории месяца']) {
      const notice = dialog(page, title);
      await expect(notice).toBeVisible(COLD_START);
      await expectAccessible(page, '[role=dialog]');
      await notice.getByRole('button', { name: 'Закрыть' }).click();
      await expect(notice).toHaveCount(0);
    }
    await tap(page, 'История бонусов');
    await expect(page).toHaveURL(`${SHOWCASE}/cashback/bonus-history`);
    // Loads the application afresh within the same session, the case in which the messages could
    // come again.
    await page.goto(SHOWCASE);
    await expect(visible(page, '.showcase__amount')).toBeVisible();
    // One request for notices in the whole test, the reload included.
    expect(await bank.calls(NOTICES)).toHaveLength(1);
  });
});

test('the help answers by topics, and its marked words lead on', async ({
  page,
  context,
  enter,
}) => {
  await context.route(/\.example\//, (route) => route.fulfill({ body: 'video' }));
  await enter('demo', SHOWCASE);
  await button(page, 'Подробнее о кешбэке').click();
  await expect(button(page, 'Как начисляются бонусы')).toBeVisible();
  await expectAccessible(page);
  // Waits for the request and not for a page, since the video does not open in the same way in
  // every browser.
  const video = context.waitForEvent('request', (one) =>
    /video\.example\/cashback$/.test(one.url()),
  );
  await button(page, 'Видео: кешбэк за две минуты').click();
  await video;
  // An iPhone's browser shows it in a frame over the page, others beside it.
  await page.keyboard.press('Escape');
  await button(page, 'Как начисляются бонусы').click();
  await button(page, 'За что я получаю бонусы?').click();
  // The rules open in a page of their own, awaited from before the click, while the help stays
  // where it was.
  const rules = context.waitForEvent('page');
  await page.getByText('правилах программы').click();
  await rules;
  await expectAccessible(page);
  await button(page, 'Когда они придут?').click();
  await page.getByText('истории бонусов').click();
  await expect(page).toHaveURL(`${SHOWCASE}/cashback/bonus-history`);

  await goTo(page, `${SHOWCASE}/additional-info/how-get-more`);
  await expect(button(page, /Выберите свою категорию/)).toBeVisible();
  await expectAccessible(page);
  await button(page, /Выберите свою категорию/).click();
  await expect(page.getByText('Одна категория на месяц')).toBeVisible();
  // A direct start at this address ends at the showcase.
  await page.goto(`${SHOWCASE}/additional-info/about/detail-info`);
  await expect(page).toHaveURL(SHOWCASE, COLD_START);
});

test('who takes no part is told why, by the tile and by the address; who may not convert stays on the showcase', async ({
  page,
  enter,
}) => {
  const reason = 'Выпустите карту, чтобы участвовать.';
  await enter('novice');
  // This client has no account and is met by an offer to open one, which would cover the tile.
  await dialog(page, 'Отсутствует счет').getByRole('button', { name: 'Закрыть' }).click();
  await expect(page.locator('dashboard-loyalty')).toContainText('Подробнее');
  await button(page, /Ваш кешбэк/).click();
  // The tile explains the refusal in a dialog; the address below gives the same reason as a page.
  await expect(dialog(page, 'Сервис недоступен')).toContainText(reason);
  await page.keyboard.press('Escape');
  await goTo(page, '/cabinet/loyalty');
  await expect(visible(page, '.empty-state')).toContainText(reason);
  await expectAccessible(page);

  // The address of the conversion must not get round the condition: it leads to the showcase, and
  // the button there tells the reason.
  await enter('second', `${SHOWCASE}/cashback/transfer`);
  await expect(page).toHaveURL(SHOWCASE);
  await tap(page, 'Перевести');
  await expect(dialog(page, 'Сервис не доступен')).toContainText('подтверждён ваш адрес');
});

badEndings('turning bonuses into roubles', {
  call: 'convert convert_bonus',
  prepare: async (page) => {
    await goTo(page, `${SHOWCASE}/cashback/transfer`);
    await field(page, 'Бонусы для перевода').fill('1000');
    return button(page, 'Перевести');
  },
  // Adds up the client's accounts, so the measure does not depend on which one the form has
  // chosen. The 1000 bonuses bring 100 000 kopecks.
  measure: ({ accounts }) => accounts.reduce((sum, { balance }) => sum + balance, 0),
  change: 100_000,
  isRepeatable: true,
  done: 'В ближайшее время бонусы поступят на указанный счет',
  refusal: { answer: 'declined', shown: 'Сервис временно недоступен' },
});

badEndings('choosing a category', {
  call: 'card set_category',
  prepare: async (page) => {
    await goTo(page, SHOWCASE);
    await button(page, /Выберите категорию/).click();
    await tap(page, 'Выберите');
    await page.getByRole('radio', { name: 'Дом' }).click();
    return button(page, 'Выбрать');
  },
  // Counts the choices recorded by the bank, as the client's books are not needed here.
  measure: async (_, bank) => (await bank.tell<unknown[]>('categories')).length,
  isRepeatable: true,
  done: 'Категория "Дом" успешно установлена',
  refusal: { answer: 'declined', shown: 'Сервис временно недоступен' },
});

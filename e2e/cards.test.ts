import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { finger } from './finger.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch } from './main-page.ts';
import { pullToRefresh } from './pull-to-refresh.ts';
import { shownPage } from './shown-page.ts';
import { goTo, typeCode } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { button, text } from './steps.ts';
import { swipeRow } from './swipe-row.ts';

const [DEBIT, VIRTUAL] = ['4417', '0932'];

const inDialog = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).last();
/** A card on its account's tile of the main page. */
const miniature = (page: Page, ending: string) =>
  page.locator('account-card-item').getByRole('button', { name: new RegExp(ending) });
const notices = (page: Page) => page.getByRole('switch', { name: /Уведомления/ });

const cardIn = ({ cards }: Books, ending: string) =>
  cards.filter(({ pan }) => pan.endsWith(ending))[0];
const booked = async (bank: BankDesk, ending: string) =>
  cardIn(await bank.books<Books>('demo'), ending);

async function openCard(page: Page, ending: string): Promise<void> {
  await miniature(page, ending).click();
  await expect(page.getByRole('heading', { name: 'Управление' })).toBeVisible();
  // While the page is on its way, a tap would search for its button by moving the row of cards.
  await shownPage(page);
}

async function expectMainPageMatches(page: Page, books: Books): Promise<void> {
  for (const ending of [DEBIT, VIRTUAL]) {
    const { closed, state } = cardIn(books, ending);
    const name = state === '1' ? new RegExp(`${ending}$`) : /заблокирована/;
    if (closed) await expect(miniature(page, ending)).toHaveCount(0);
    else await expect(miniature(page, ending)).toHaveAccessibleName(name);
  }
}

async function askToBlock(page: Page) {
  await button(page, /^Блокировать карту/).click();
  return inDialog(page, 'Заблокировать');
}

async function askToClose(page: Page) {
  await button(page, 'Закрыть карту').click();
  return page.locator('product-simple-info-modal').getByRole('button');
}

async function askToReissue(page: Page, reason: string) {
  await button(page, 'Перевыпустить карту').click();
  await page.getByText(reason).click();
  await button(page, 'Продолжить').click();
  await page.getByText('Ленинградский').click();
  await button(page, 'Продолжить').click();
  return inDialog(page, 'Продолжить');
}

async function tabTo(page: Page, name: string | RegExp): Promise<void> {
  await expect(async () => {
    await page.keyboard.press('Tab');
    await expect(button(page, name)).toBeFocused({ timeout: 200 });
  }).toPass({ intervals: [0] });
}

async function openLimit(page: Page) {
  await button(page, 'Настроить лимиты').click();
  await button(page, 'Изменить: Снятие наличных').click();
  return page.getByRole('textbox', { name: 'Новый лимит' });
}

test("a client swipes to the account's other card, blocks it and opens it again", async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openCard(page, DEBIT);
  await expect(notices(page)).toBeChecked();
  await expectAccessible(page);
  await swipeRow(page.locator('.product-slider'), 1);
  await expect(notices(page)).not.toBeChecked();

  await (await askToBlock(page)).click();
  await expect(text(page, 'Карта заблокирована!')).toBeVisible();
  await expectAccessible(page);
  await inDialog(page, 'OK').click();
  await expect(button(page, 'Разблокировать карту')).toBeVisible();
  expect([(await booked(bank, DEBIT)).state, (await booked(bank, VIRTUAL)).state]).toEqual([
    '1',
    '0',
  ]);
  await stepBack(page);
  await expectMainPageMatches(page, await bank.books('demo'));

  await openCard(page, VIRTUAL);
  await button(page, 'Разблокировать карту').click();
  await inDialog(page, 'Разблокировать').click();
  await inDialog(page, 'OK').click();
  await expect(notices(page)).toBeVisible();
  expect((await booked(bank, VIRTUAL)).state).toBe('1');
  await stepBack(page);
  await expectMainPageMatches(page, await bank.books('demo'));
});

test.describe('after a swipe the page shows the card of its address', () => {
  const expectShown = async (page: Page, ending: string, bank: BankDesk) => {
    const { hash } = await booked(bank, ending);
    await expect(page).toHaveURL(new RegExp(`/card/${hash}$`, 'i'));
    const shown = page.locator('.product-slider__slide:not(.is-held) .product-image__info');
    await expect(shown.filter({ visible: true })).toHaveText(`*${ending}`);
  };
  const turn = (page: Page, way: 1 | -1) =>
    swipeRow(page.locator('.product-slider').filter({ visible: true }), way);

  test('when the way onwards fails, and after a reload', async ({
    page,
    bank,
    enter,
    expectError,
  }) => {
    expectError(/ERR_FAILED|dynamically imported/);
    await enter('demo');
    await openCard(page, DEBIT);
    await turn(page, 1);
    await expectShown(page, VIRTUAL, bank);
    await page.route('**/chunk-*.js', (route) => route.abort());
    await button(page, 'История операций').click();
    await inDialog(page, 'Ок').click();
    await expectShown(page, VIRTUAL, bank);
    await page.unroute('**/chunk-*.js');
    await page.reload();
    await expectShown(page, VIRTUAL, bank);
  });

  test("when pages opened from it have been left, and the browser's Back leads on at once", async ({
    page,
    bank,
    enter,
  }) => {
    await enter('demo');
    await openCard(page, DEBIT);
    await turn(page, 1);
    for (let visit = 0; visit < 2; visit++) {
      await button(page, 'Настроить лимиты').click();
      await expect(page.getByRole('heading', { name: 'Лимиты' })).toBeVisible();
      await stepBack(page);
      await expectShown(page, VIRTUAL, bank);
    }
    await turn(page, -1);
    await expectShown(page, DEBIT, bank);
    await page.goBack();
    await expect(page).toHaveURL('/cabinet/main');
  });
});

test.describe('by a finger, with motion', () => {
  test.use({ phone: 'android', reducedMotion: 'no-preference' });

  test('nothing is done to a card that the client does not see', async ({ page, enter }) => {
    await enter('demo');
    // Whatever moves the row before the page has come to rest, it was not the client.
    await page.evaluate(() =>
      addEventListener(
        'ionViewWillEnter',
        () => document.querySelector('.product-slider')?.scrollBy(300, 0),
        true,
      ),
    );
    await openCard(page, DEBIT);
    await expect(notices(page)).toBeChecked();
    const plate = page.locator('card-plates-item').first();
    await expect(plate).toBeInViewport({ ratio: 1 });

    const press = async (row: Locator, meanwhile?: () => Promise<void>) => {
      const { touch, lift } = await finger(page);
      const box = await row.boundingBox();
      if (box) await touch(box.x + box.width / 2, box.y + box.height / 2);
      await meanwhile?.();
      await lift();
    };
    const [blocking, closing] = [/^Блокировать/, /^Закрыть/].map((name) => button(page, name));
    await closing.scrollIntoViewIfNeeded();
    const row = page.locator('.product-slider');
    await swipeRow(row, 1, async () => {
      // On a slow machine the row would come to rest before the finger does.
      const gliding = await row.evaluate((element) =>
        Number(setInterval(() => element.dispatchEvent(new Event('scroll')), 20)),
      );
      await press(blocking);
      await page.evaluate((timer) => clearInterval(timer), gliding);
    });
    await expect(notices(page)).not.toBeChecked();
    await expect(page.getByRole('dialog')).toHaveCount(0);

    await press(blocking, () =>
      closing.evaluate((row: HTMLElement) => void (row.style.marginTop = `-${row.offsetHeight}px`)),
    );
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await press(closing);
    await expect(page.getByRole('dialog')).toContainText('Закрыть карту');
  });
});

test('a pull shows that a card was reported stolen; it stays blocked, and the client reads why', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openCard(page, DEBIT);
  await bank.tell('card', { ending: DEBIT, state: '3' });
  await pullToRefresh(page);
  await button(page, 'Разблокировать карту').click();
  await inDialog(page, 'Разблокировать').click();
  await expect(text(page, 'украденную карту разблокировать нельзя')).toBeVisible();
  await expect(page.locator('product-simple-info-modal')).toHaveCount(0);
  await expect(page.locator('card-plates-item').first()).toContainText('Карта заблокирована');
});

test('a closed card leaves, and no step back leads to it', async ({ page, bank, enter }) => {
  await enter('demo');
  await openCard(page, VIRTUAL);
  await (await askToClose(page)).click();
  await expect(text(page, 'Карта закрыта!')).toBeVisible();
  await inDialog(page, 'OK').click();
  await expect(page).toHaveURL(/\/cabinet\/main$/);
  await expect(page.locator('.card-page')).toHaveCount(0);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect((await booked(bank, VIRTUAL)).closed).toBe('5');
  await expectMainPageMatches(page, await bank.books('demo'));
});

test('by keyboard, a client closes the card that she has opened, and no other', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openCard(page, DEBIT);
  await tabTo(page, 'Закрыть карту');
  await page.keyboard.press('Enter');
  // The cross has another name.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: 'Закрыть', exact: true })
    .press('Enter');
  await expect(text(page, 'Карта закрыта!')).toBeVisible();
  expect((await booked(bank, DEBIT)).closed).toBe('5');
  expect((await booked(bank, VIRTUAL)).closed).toBeUndefined();
});

test('by keyboard, a client turns to another card and blocks it, and no other', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openCard(page, DEBIT);
  // Rows glide only then, and bring the former card back if its plate is entered meanwhile.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await page.getByRole('group', { name: 'Продукт 1 из 2' }).press('ArrowRight');
  for (let frame = 0; frame < 3; frame++) await page.evaluate('new Promise(requestAnimationFrame)');
  await tabTo(page, /^Блокировать карту/);
  await page.keyboard.press('Enter');
  await inDialog(page, 'Заблокировать').press('Enter');
  await expect(text(page, 'Карта заблокирована!')).toBeVisible();
  expect([(await booked(bank, DEBIT)).state, (await booked(bank, VIRTUAL)).state]).toEqual([
    '1',
    '0',
  ]);
});

test("a late number never shows on another card's page; the CVC comes by SMS", async ({
  page,
  context,
  bank,
  enter,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const [first, second] = [await booked(bank, DEBIT), await booked(bank, VIRTUAL)];
  const copy = async () => {
    await button(page, 'Скопировать: Номер карты').click();
    await expect(text(page, 'Номер карты скопирован')).toBeInViewport();
    return page.evaluate(() => navigator.clipboard.readText());
  };
  await enter('demo');
  await openCard(page, DEBIT);
  await bank.next({ match: 'CB_GETCARDPAN', answer: 'late', ms: 2500 });
  const late = page.waitForResponse(
    (reply) =>
      !!reply.request().postData()?.includes('CB_GETCARDPAN') &&
      !!reply.request().postData()?.includes(first.hash),
  );
  await button(page, 'Реквизиты').click();
  await expect(text(page, 'Держатель карты')).toBeVisible();
  await goTo(page, `/cabinet/main/card/${second.hash}/secret-info`);
  await late;
  expect(await copy()).toBe(second.pan);
  await expectAccessible(page);

  await button(page, 'Отправить CVC/CVV').click();
  await expect(text(page, 'CVV-код отправлен на номер телефона +7******1234')).toBeVisible();
  await expect(button(page, 'Отправить CVC/CVV')).toBeDisabled();
  expect((await bank.messages())[0].text).toContain(`*${VIRTUAL}`);

  await goTo(page, `/cabinet/main/card/${first.hash}/secret-info`);
  await expect(text(page, new RegExp(`\\* ${DEBIT}`))).toBeVisible();
  expect(await copy()).toBe(first.pan);
  await goTo(page, '/cabinet/main');
  const traces = () =>
    page.evaluate(() =>
      JSON.stringify([document.body.textContent, localStorage, sessionStorage]).replaceAll(' ', ''),
    );
  await expect.poll(traces).not.toMatch(new RegExp(`${first.pan}|${second.pan}`));
});

test('a virtual card shows its number and CVV2 on "О карте"', async ({ page, bank, enter }) => {
  const card = await booked(bank, VIRTUAL);
  await enter('demo', `/cabinet/mainpage/card/${card.hash}/info`);
  await expect(text(page, 'Доступный баланс счета карты')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Показать номер и CVV2').click();
  await expect(page.getByRole('dialog')).toContainText(new RegExp(`CVV2\\s*\\d{3}.*${card.pan}`));
  await inDialog(page, 'Продолжить').click();
  await expect(page.getByText(card.pan)).toHaveCount(0);

  for (const [tail, words] of [
    ['cashback', 'Читать полностью'],
    ['requisites', 'Корр. счет'],
    ['setting', 'Сменить PIN-код'],
    ['setting/notifications', 'Добавить оповещение'],
  ]) {
    await goTo(page, `/cabinet/mainpage/card/${card.hash}/${tail}`);
    await expect(text(page, words)).toBeVisible();
    await expectAccessible(page);
  }
});

test("a card's history and requisites come as the bank's documents", async ({
  page,
  bank,
  enter,
}) => {
  const { hash, account } = await booked(bank, DEBIT);
  const firstPage = page.locator('pdf-page').first();
  await enter('demo', `/cabinet/mainpage/card/${hash}/requisites`);
  await button(page, 'Отправить реквизиты').click();
  await inDialog(page, 'Сформировать PDF').click();
  await expect(firstPage).toContainText(account, { timeout: 60_000 });

  await page.goto(`/cabinet/main/card/${hash.toLowerCase()}`);
  await button(page, 'История операций').click();
  await expect(page.locator('product-statement')).toContainText('₽');
  await button(page, 'Скачать выписку').click();
  await expect(firstPage).toContainText(/Выписка/, { timeout: 60_000 });
});

test('a client renames a card and changes its limit', async ({ page, bank, enter }) => {
  await enter('demo');
  await openCard(page, DEBIT);
  await button(page, 'Переименовать карту').first().click();
  await page.getByRole('textbox').fill('На каждый день');
  await button(page, 'Сохранить').click();
  await expect(text(page, 'Имя карты успешно изменено')).toBeVisible();
  await page.getByRole('dialog').getByRole('button').last().click();
  await expect(page.locator('card-plates-item').first()).toContainText('На каждый день');

  const field = await openLimit(page);
  for (const amount of ['', '300001']) {
    await field.fill(amount);
    await expect(button(page, 'Сохранить')).toBeDisabled();
  }
  await field.fill('20000');
  await goTo(page, '/cabinet/other');
  await page.goBack();
  await expect(field).toHaveValue(/^20\s000/);
  await expectAccessible(page);
  await button(page, 'Сохранить').click();
  await expect(page.locator('tv-card-limit').nth(1)).toContainText(/20\s000,00\s₽\s*$/);
  await expectAccessible(page);
  expect(await bank.tell('saved-limits')).toEqual([{ Max: 20_000, PeriodType: 'day' }]);

  // A link leads elsewhere while the bank is still saving: no step back is taken from there.
  await goTo(page, `/cabinet/main/card/${(await booked(bank, DEBIT)).hash}/rename`);
  await bank.next({ match: 'CB_SETTITLE', answer: 'late', ms: 1500 });
  await page.getByRole('textbox').fill('На отпуск');
  await button(page, 'Сохранить').click();
  await goTo(page, '/cabinet/main/accounts-and-cards');
  await page.getByRole('dialog').getByRole('button').last().click();
  await expect(page).toHaveURL('/cabinet/main/accounts-and-cards');
});

test('a client chooses a PIN that passes every rule', async ({ page, bank, enter }) => {
  const erase = async () => {
    for (let digit = 0; digit < 4; digit++) await button(page, 'Стереть').click();
  };
  await enter('demo');
  await openCard(page, DEBIT);
  await button(page, 'Сменить ПИН-код').click();
  await expect(text(page, 'Придумайте ПИН-код')).toBeVisible();
  for (const [pin, mistake] of [
    ['45678', 'Не используйте последовательные цифры'],
    ['9876', 'Не используйте последовательные цифры'],
    ['0000', 'Не используйте повторяющиеся цифры'],
  ]) {
    await page.keyboard.type(pin);
    await expect(text(page, mistake)).toBeVisible();
    await erase();
    await expect(text(page, mistake)).toHaveCount(0);
  }
  await page.keyboard.type('7305');
  await expect(text(page, 'Повторите ПИН-код')).toBeVisible();
  await page.keyboard.type('7306');
  await expect(text(page, 'ПИН-коды не совпадают')).toBeVisible();
  await expect(button(page, 'Сохранить')).toBeDisabled();
  await erase();
  await page.keyboard.type('7305');
  await expectAccessible(page);
  await button(page, 'Сохранить').click();
  await expect(text(page, 'Совершите любую операцию в банкомате')).toBeVisible();
  expect((await booked(bank, DEBIT)).pin).toBe('7305');
});

test('a lost card is reissued for its fee, and the new one waits at the branch', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openCard(page, DEBIT);
  const before = (await booked(bank, DEBIT)).balance;
  const confirm = await askToReissue(page, 'Карта потеряна');
  await expect(page.getByRole('dialog')).toContainText(/450,00\s₽.*Ленинградский/);
  await expectAccessible(page);
  await confirm.click();
  await expect(text(page, 'Ваша заявка принята')).toBeVisible();
  await inDialog(page, 'На главную').click();

  const books = await bank.books<Books>('demo');
  expect(cardIn(books, DEBIT).balance).toBe(before - 45_000);
  await expectTilesMatch(page, books);
  await expectMainPageMatches(page, books);
  await goTo(page, `/cabinet/main/card/${books.cards.at(-1)?.hash}`);
  await expect(page.locator('card-plates-item').last()).toContainText(
    /Дата готовности.*Ленинградский/s,
  );
  await expect(button(page, 'Закрыть карту')).toBeDisabled();
});

test("a client switches a card's notices on by a code", async ({ page, enter }) => {
  await enter('demo');
  await openCard(page, VIRTUAL);
  await notices(page).click();
  await expect(page.getByRole('dialog')).toContainText('69 ₽ в месяц');
  await expectAccessible(page);
  await inDialog(page, 'Подключить').click();
  await typeCode(page);
  await inDialog(page, 'Подтвердить').click();
  await expect(notices(page)).toBeChecked();
  await expect(notices(page)).toContainText('Подключены');
});

badEndings('blocking a card', {
  call: 'CB_SETSTATUS',
  prepare: (page) => openCard(page, DEBIT).then(() => askToBlock(page)),
  measure: ({ cards }) => cards.filter(({ state }) => state === '0').length,
  done: 'Карта заблокирована!',
  expectScreen: expectMainPageMatches,
});

badEndings('closing a card', {
  call: 'CB_SETSIGNSTATUS',
  prepare: (page) => openCard(page, VIRTUAL).then(() => askToClose(page)),
  measure: ({ cards }) => cards.filter(({ closed }) => closed).length,
  done: 'Карта закрыта!',
  expectScreen: expectMainPageMatches,
});

badEndings('reissuing a card', {
  call: 'CB_GETREMAKECARD',
  needsLists: true,
  prepare: (page) => openCard(page, DEBIT).then(() => askToReissue(page, 'Карта повреждена')),
  measure: ({ accounts }) => accounts[0].balance,
  change: -30_000,
  done: 'Ваша заявка принята',
});

badEndings('changing a limit', {
  call: 'models/limits server/saveLimit',
  prepare: async (page) => {
    await openCard(page, DEBIT);
    await (await openLimit(page)).fill('12345');
    return button(page, 'Сохранить');
  },
  measure: async (_, bank) => (await bank.tell<object[]>('saved-limits')).length,
  isRepeatable: true,
  done: /^12\s345,00/,
  doneElsewhere: 'Лимит карты изменен',
});

badEndings('changing a PIN', {
  call: 'models/cards server/setPIN',
  prepare: async (page) => {
    await openCard(page, DEBIT);
    await button(page, 'Сменить ПИН-код').click();
    for (const prompt of ['Придумайте ПИН-код', 'Повторите ПИН-код']) {
      await expect(text(page, prompt)).toBeVisible();
      await page.keyboard.type('7305');
    }
    return button(page, 'Сохранить');
  },
  measure: ({ cards }) => cards.filter(({ pin }) => pin === '7305').length,
  isRepeatable: true,
  done: 'Совершите любую операцию в банкомате',
});

/*
 * Drives the bank's chat in a real page and checks two sides of it: what the client sees, and what
 * the bank desk has recorded. The page is worked through the chat footer, while `talk` makes the
 * desk speak, fail or go away and returns its messages, ratings and number of open sockets. Desk
 * state changes a little after the page does, so it is mostly polled. The order of steps matters:
 * a mishap is set before the message it should hit, and a held upload is released after the client
 * has left.
 */
import type { Page, Route } from '@playwright/test';
import { pdf } from '../sandbox/web/pdf.ts';
import { badge } from '../sandbox/web/png.ts';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { button } from './steps.ts';

/**
 * Opens the chat directly. The test that leaves by going back enters at '/cabinet/chats' instead,
 * so that there is a page to return to.
 */
const CHAT = '/cabinet/chats/chat';

interface Talk {
  messages: { content?: string; name?: string }[];
  ratings: string[];
  sockets: number;
}

const field = (page: Page) => page.getByPlaceholder('Напишите сообщение');
/**
 * `hasText` matches any part of a message, so a count of 1 on this locator also proves that the
 * message is not shown twice.
 */
const bubble = (page: Page, text: string) => page.locator('chat-message', { hasText: text });
const talk = (bank: BankDesk, fields: object = {}) => bank.tell<Talk>('chat', fields);

/**
 * `fill` replaces whatever the field holds, so a draft typed before this call is overwritten, not
 * sent.
 */
async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await button(page, 'Отправить').click();
}

/**
 * Sets the file straight on the input, with no file chooser. A file that is accepted is not sent
 * yet: the tests press 'Отправить' for that.
 */
async function attach(page: Page, name: string, mimeType: string, buffer: Buffer): Promise<void> {
  await page.locator('chat-footer input').setInputFiles({ name, mimeType, buffer });
}

test('a client talks to the bot and the operator, sends files and rates the talk', async ({
  page,
  enter,
  bank,
}) => {
  await enter('second', '/cabinet/chats');
  await page.getByRole('button', { name: 'Чат с банком' }).click();
  await button(page, 'Карты').click();
  await expect(page.getByRole('link', { name: 'мои счета и карты' })).toBeVisible();
  await expect(button(page, 'Назад').last()).toBeVisible();
  // An array makes `toHaveText` demand exactly one match, so the earlier choices such as 'Карты'
  // must have gone from the button row.
  await expect(page.locator('.chat-buttons button')).toHaveText(['Назад']);
  await expectAccessible(page);

  await talk(bank, {
    login: 'second',
    say: 'Звоните: <a href="tel:88000001926">8 800 000-19-26</a>',
  });
  // The desk's markup has to become a real link to be found by role. The client's own `<b>` below
  // must stay literal text.
  await page.getByRole('link', { name: '8 800 000-19-26' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await write(page, '<b>Не могу</b> войти');
  await expect(bubble(page, '<b>Не могу</b> войти')).toHaveCount(1);
  await expect(page.getByText('Идет поиск свободного оператора.')).toBeVisible();
  await expect(bubble(page, 'Проверяю информацию')).toContainText('Анна');

  await attach(page, 'чек.txt', 'text/plain', Buffer.from('-'));
  await expect(page.getByText('Ошибка загрузки')).toBeVisible();
  // Going back clears the upload error but must stay in the chat, since the next file goes into
  // the same footer.
  await page.goBack();
  await attach(page, 'photo.png', 'image/png', badge([0, 114, 181]));
  await button(page, 'Отправить').click();
  // A picture that fails to load has a natural width of 0, so this proves that the image was
  // decoded and not merely placed on the page.
  await expect(button(page, 'photo.png').locator('img')).toHaveJSProperty('naturalWidth', 92);
  await button(page, 'photo.png').click();
  await expect(page.getByAltText('Изображение из чата')).toBeVisible();
  await page.goBack();
  await expect(page.getByAltText('Изображение из чата')).toBeHidden();

  await attach(page, 'bill.pdf', 'application/pdf', await pdf('Счет', ['К оплате']));
  await button(page, 'Отправить').click();
  await expect(bubble(page, 'bill.pdf')).toBeVisible();
  await expect(bubble(page, 'bill.pdf').getByLabel('Отправляется')).toHaveCount(0);
  // Listening starts before the click; a download that began earlier than the wait would be
  // missed.
  const saved = page.waitForEvent('download');
  await button(page, 'bill.pdf').click();
  expect((await saved).suggestedFilename()).toBe('bill.pdf');

  // Six lines grow the field to three times its 48px, and sending must shrink it back.
  await field(page).fill('Раз\nДва\nТри\nЧетыре\nПять\nШесть');
  await expect(field(page)).toHaveCSS('height', '144px');
  await write(page, 'Спасибо');
  await expect(field(page)).toHaveCSS('height', '48px');
  await button(page, 'Хорошо').click();
  await expect(page.getByText('Спасибо за оценку работы оператора.')).toBeVisible();
  await expect.poll(async () => (await talk(bank, { login: 'second' })).ratings).toEqual(['1']);
  await expect(page.getByText('TECH_MESSAGE')).toHaveCount(0);
});

test('neither history nor a new message moves the view of a client who reads', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', CHAT);
  await button(page, 'Карты').waitFor();
  const messages = page.locator('chat-message');
  const count = await messages.count();
  // Counted from the end with a zero-based index: of 12 messages this takes index 9, the third
  // from last.
  const read = messages.nth(count - 3).locator('.chat-bubble');
  // In a list that scrolls in reverse, 0 is the newest end and negative values lead to older
  // messages. The browser clamps the overshoot to the far end, which calls for more history.
  await page.getByRole('log').evaluate((list) => (list.scrollTop = -list.scrollHeight));
  const place = await read.boundingBox();
  // The handle stays on this one element. The locator would count again: after ten older messages
  // are put in front, the same index means another message.
  const anchor = await read.elementHandle();
  await expect(messages).toHaveCount(count + 10);
  // A precision of -1 allows a shift of less than 5 pixels.
  expect((await anchor?.boundingBox())?.y).toBeCloseTo(Number(place?.y), -1);

  await talk(bank, { say: 'Вы еще здесь?' });
  await expect(bubble(page, 'Вы еще здесь?')).toHaveCount(1);
  expect((await anchor?.boundingBox())?.y).toBeCloseTo(Number(place?.y), -1);
  await button(page, 'К новым сообщениям').click();
  await expect(bubble(page, 'Вы еще здесь?')).toBeInViewport();
});

test('a cut line loses and doubles nothing, and the chat is back when its service is', async ({
  page,
  enter,
  bank,
  expectError,
}) => {
  expectError(/503|WebSocket/);
  await enter('demo', CHAT);
  await button(page, 'Карты').waitFor();
  // The line is cut around one message at a time: 'Дошло' must count as delivered, 'Пропало' as
  // not sent.
  await talk(bank, { mishap: 'cut-after' });
  await write(page, 'Дошло');
  await expect(bubble(page, 'Дошло').getByRole('img')).toHaveCount(0);
  await talk(bank, { mishap: 'cut-before' });
  await write(page, 'Пропало');
  await expect(bubble(page, 'Пропало').getByLabel('Не отправлено')).toBeVisible();
  await expect(bubble(page, 'Дошло')).toHaveCount(1);
  await expect(field(page)).toBeFocused();
  const { messages, sockets } = await talk(bank);
  // The pattern matches both texts, so a length of 1 means 'Дошло' was stored once and 'Пропало'
  // not at all. A repeated delivery would make it 2.
  expect(messages.filter(({ content }) => /Дошло|Пропало/.test(content ?? ''))).toHaveLength(1);
  expect(sockets).toBe(1);

  await field(page).fill('Черновик');
  await talk(bank, { away: true });
  await expect(page.getByText('Чат временно недоступен')).toBeVisible();
  await expect(page.getByRole('link', { name: '8 800 000-19-26' })).toHaveAttribute(
    'href',
    'tel:+78000001926',
  );
  await expectAccessible(page);
  await button(page, 'Повторить').click();
  // The retry is made while the service is still away. Once the button is enabled again the
  // attempt is over, so the later recovery needs no further click.
  await expect(button(page, 'Повторить')).toBeEnabled();
  await talk(bank, { away: false });
  await expect(page.getByLabel('На связи')).toBeVisible();
  await expect(field(page)).toHaveValue('Черновик');
});

test('a file still on its way is sent though the client leaves the page, and shown when she returns', async ({
  page,
  enter,
  bank,
  expectError,
}) => {
  expectError(/ERR_FAILED/);
  const upload = async (name: string) => {
    // The handler only hands over the route, so the request hangs until the test continues or
    // aborts it. `times: 1` leaves the next upload to its own handler.
    const request = new Promise<Route>((take) => page.route('**/upload', take, { times: 1 }));
    await attach(page, name, 'application/pdf', Buffer.from('-'));
    await button(page, 'Отправить').click();
    return request;
  };
  const leave = async () => {
    await page.goBack();
    // Waits until the chat is really gone, so that the return builds it anew.
    await expect(page.locator('chat-messages')).toHaveCount(0);
  };
  const returns = () => page.getByRole('button', { name: 'Чат с банком' }).click();
  const stored = async (name: string) =>
    (await talk(bank)).messages.filter((message) => message.name === name).length;

  await enter('demo', '/cabinet/chats');
  await returns();
  await button(page, 'Карты').waitFor();
  const seen = await upload('seen.pdf');
  await leave();
  await returns();
  await expect(bubble(page, 'seen.pdf').getByLabel('Отправляется')).toBeVisible();
  // A single socket shows that leaving and returning during the upload did not leave a second
  // connection behind.
  await expect.poll(async () => (await talk(bank)).sockets).toBe(1);
  await seen.continue();
  await expect.poll(() => stored('seen.pdf')).toBe(1);
  await expect(bubble(page, 'seen.pdf').getByLabel('Отправляется')).toHaveCount(0);

  const unseen = await upload('unseen.pdf');
  await leave();
  await unseen.continue();
  await expect.poll(() => stored('unseen.pdf')).toBe(1);
  // With nobody on the page, the connection must close once the file is stored.
  await expect.poll(async () => (await talk(bank)).sockets).toBe(0);

  await returns();
  await expect(page.getByLabel('На связи')).toBeVisible();
  const failed = await upload('failed.pdf');
  await leave();
  await failed.abort();
  // The failure has to be dealt with before the return, so the mark 'Не отправлено' must come from
  // what was kept while the page was away.
  await expect.poll(async () => (await talk(bank)).sockets).toBe(0);
  await returns();
  await expect(bubble(page, 'failed.pdf').getByLabel('Не отправлено')).toBeVisible();
  expect([await stored('seen.pdf'), await stored('unseen.pdf')]).toEqual([1, 1]);
});

test('"Помощь" names the contacts of the bank before the sign-in', async ({ page, open }) => {
  await open();
  await button(page, 'Помощь').click();
  await expect(page.getByRole('link', { name: 'Телефон контакт-центра' })).toHaveAttribute(
    'href',
    /^tel:\+?\d+/,
  );
  await expectAccessible(page);
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('a file chosen while the application is paused is sent, and opens', async ({
    page,
    enter,
    bank,
  }) => {
    const phone = new PhoneDesk(page);
    await enter('demo', CHAT);
    await button(page, 'Карты').waitFor();
    await phone.pause();
    // The file is attached after the socket has closed, so choosing it cannot depend on a live
    // connection.
    await expect.poll(async () => (await talk(bank)).sockets).toBe(0);
    await attach(page, 'bill.pdf', 'application/pdf', await pdf('Счет', ['К оплате']));
    await phone.resume();
    await button(page, 'Отправить').click();
    await expect(bubble(page, 'Файл получила')).toBeVisible();
    await button(page, 'bill.pdf').click();
    // The array must match in length too: one file, opened once.
    await expect.poll(() => phone.files()).toMatchObject([{ way: 'opened' }]);
  });
});

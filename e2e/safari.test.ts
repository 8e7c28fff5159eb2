import { Key } from 'selenium-webdriver';
import { demoClients } from '../sandbox/demo-clients.ts';
import { safariWindow } from '../scripts/tools/browser.ts';
import { expect, test as journey } from './journey.ts';
import type { Books } from './main-page.ts';
import { type SafariPage, withSafari } from './safari.ts';
import { goTo } from './sign-in.ts';

const test = journey.extend<{ safari: SafariPage }>({
  // It would open a page in the other browser.
  expectError: ({}, use) => use(() => undefined),
  safari: ({ runningBank }, use, info) =>
    withSafari(async (page) => {
      await page.open(runningBank.url);
      await use(page);
      if (info.errors.length) await page.shoot(info.outputPath('safari.png'));
      expect(await page.faults(), 'errors in the browser').toEqual([]);
    }),
});

// CI installs it, and must not pass without.
test.skip(!safariWindow() && !process.env['CI'], "this machine lacks Safari's engine");
test.slow();

test("a client's day in Safari's engine: a document, the chat, a template and a transfer", async ({
  safari,
  bank,
}) => {
  await safari.tap('По логину');
  await safari.fill('Логин', 'demo');
  await safari.fill('Пароль', demoClients[0].password);
  await safari.tap('Войти');
  await safari.tap('Цифра # из #');
  await safari.press(await bank.code());

  const [{ title, number }] = (await bank.books<Books>('demo')).accounts;
  await safari.tap(title);
  await safari.tap('Реквизиты');
  await safari.tap('Отправить реквизиты');
  await safari.tap('Сформировать PDF');
  await safari.expectText(number, 'pdf-page');
  await safari.back();
  await safari.tap('Скопировать: Счёт');
  await safari.expectText('Скопировано в буфер обмена');
  await safari.back();
  await safari.expectText('О счете');

  await goTo(safari, '/cabinet/chats/chat');
  const isAtItsEnd = () =>
    safari.evaluate(() => {
      const offered = document.querySelector('.chat-buttons')?.getBoundingClientRect();
      return !!offered?.height && offered.bottom < innerHeight;
    });
  await expect.poll(isAtItsEnd, { timeout: 30_000 }).toBe(true);
  // Before anybody answers: a message that comes while the list begins to scroll takes it back.
  await safari.evaluate(() => document.querySelector<HTMLElement>('[role=log]')?.focus());
  await safari.press(Key.PAGE_UP);
  await safari.tap('К новым сообщениям');
  await safari.tap('Напишите сообщение');
  await safari.paste();
  await safari.tap('Отправить');
  await safari.expectText(number, '.chat-message.is-own');

  // A form that a switch has made longer gets shorter again.
  await goTo(safari, '/cabinet/template/list');
  await safari.tap('Мой телефон');
  const hasButtonsInSight = () =>
    safari.evaluate(() => {
      const buttons = [...document.querySelectorAll('.form-body__footer')].at(-1);
      return !!buttons && buttons.getBoundingClientRect().bottom <= innerHeight;
    });
  for (const isInSight of [false, true]) {
    await safari.tap('Автоплатеж');
    await expect.poll(hasButtonsInSight).toBe(isInSight);
  }

  await goTo(safari, '/cabinet/main');
  await safari.tap('Свои счета');
  await safari.tap('Счет зачисления');
  await safari.tap('На отпуск');
  await safari.fill('* Сумма', '1250,50');
  await safari.tap('Перевести');
  await safari.tap('Подтвердить');
  await safari.expectText('Операция прошла успешно');
  const { operations } = await bank.books<Books>('demo');
  expect(operations.slice(0, 2).map(({ amount }) => amount)).toEqual([125_050, -125_050]);
  await safari.back();
  await safari.tap('Мои кредиты и вклады');
});

import type { Page } from '@playwright/test';
import encodeQR from 'qr';
import { linkOf, shops } from '../sandbox/areas/fps/shops.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { goTo, typeCode, typePin } from './sign-in.ts';
import { text } from './steps.ts';

const SETTINGS = '/cabinet/main/settings';
const OWN_BANK = '100000000901';
const NORTH = '044099704';

interface Books {
  accounts: { number: string; balance: number }[];
}
interface Alias {
  account?: string;
  defaultBank: string;
  banks?: Record<string, boolean>;
}
interface Bindings {
  subscriptions: { shop: string; account: string; status: number }[];
  tokens: { account: string; status: number }[];
}

const link = (name: string) => linkOf(shops.filter((shop) => shop.name === name)[0]);
const button = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });
const aliasOf = (bank: BankDesk, login: string) => bank.tell<Alias>('phone-alias', { login });
const bindingsOf = (bank: BankDesk) => bank.tell<Bindings>('account-bindings', { login: 'demo' });
const balances = async (bank: BankDesk) =>
  (await bank.books<Books>('demo')).accounts.map(({ balance }) => balance);

async function confirm(page: Page): Promise<void> {
  await typeCode(page);
  await button(page, 'Подтвердить').click();
}

async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('dialog').getByRole('option', { name: option }).click();
  await expect(page.getByRole('combobox', { name: field })).toContainText(option);
}

/** A card with this code is held before the browser's camera, whose film is kept for a look. */
async function holdUp(page: Page, code: string): Promise<void> {
  const hold = (svg: string): void => {
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = 640;
    const card = new Image();
    card.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
    setInterval(() => {
      const picture = canvas.getContext('2d');
      if (!picture) return;
      picture.fillStyle = '#fff';
      picture.fillRect(0, 0, 640, 640);
      picture.drawImage(card, 160, 160, 320, 320);
    }, 50);
    navigator.mediaDevices.getUserMedia = async () => {
      const film = canvas.captureStream(20);
      Object.assign(globalThis, { film });
      return film;
    };
  };
  await page.evaluate(hold, encodeQR(code, 'svg', { ecc: 'medium' }));
}

const isFilming = (page: Page) =>
  page.evaluate(() =>
    (globalThis as unknown as { film: MediaStream }).film
      .getTracks()
      .some((track) => track.readyState === 'live'),
  );

test('a client connects the phone, makes this bank the default one, and disconnects it', async ({
  page,
  bank,
  enter,
}) => {
  await bank.tell('phone-alias', { login: 'second', defaultBank: '100000000004' });
  await enter('second', `${SETTINGS}/fast-payment-system-list`);
  await expectAccessible(page, 'ion-app');
  await text(page, 'Настройка переводов через СБП').click();
  await button(page, 'Добавить номер телефона').click();
  await choose(page, 'Счет для зачисления средств', 'Счёт для зарплаты');
  await expectAccessible(page, 'ion-app');
  await page.getByRole('checkbox', { name: 'Установить Банк' }).uncheck();
  await button(page, 'Сохранить').click();
  await confirm(page);
  await expect(text(page, 'успешно подключен для получения переводов')).toBeVisible();
  await button(page, 'Продолжить').click();

  await page.getByRole('checkbox', { name: 'Установить Банк' }).check();
  await button(page, 'Сохранить').click();
  await confirm(page);
  await expect(text(page, 'установлен по умолчанию для получения переводов')).toBeVisible();
  const { accounts } = await bank.books<Books>('second');
  expect(await aliasOf(bank, 'second')).toMatchObject({
    account: accounts[0].number,
    defaultBank: OWN_BANK,
  });

  await button(page, 'Продолжить').click();
  await button(page, 'Удалить').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Продолжить' }).click();
  await expect(text(page, 'Операция прошла успешно')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect((await aliasOf(bank, 'second')).account).toBeUndefined();
  await button(page, 'Продолжить').click();
  await expect(button(page, 'Добавить номер телефона')).toBeVisible();
});

test('a client allows a bank and takes the leave of another back, then answers two requests', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', `${SETTINGS}/me-to-me`);
  await page.getByRole('button', { name: 'Убрать: Банк «Берег»' }).click();
  await choose(page, 'Выберите Банк(и)', 'Северный банк');
  await expectAccessible(page, 'ion-app');
  await button(page, 'Сохранить').click();
  await expect(page.getByRole('button', { name: 'Убрать: Северный банк' })).toBeVisible();
  expect((await aliasOf(bank, 'demo')).banks).toEqual({ '044599708': false, [NORTH]: true });

  const before = await balances(bank);
  const { accounts } = await bank.books<Books>('demo');
  const ask = (amount: number) =>
    bank.tell('other-bank-request', { login: 'demo', amount, account: accounts[0].number });
  await ask(250_000);
  await goTo(page, '/cabinet/payment');
  const dialog = page.getByRole('dialog').filter({ hasText: 'Вы запросили перевод на свой счет' });
  await expect(dialog).toContainText('2 500,00 ₽');
  await expectAccessible(page, 'modal-places');
  await dialog.getByRole('button', { name: 'Перевести' }).click();
  await expect(text(page, 'Переводить без подтверждения?')).toBeVisible();
  await expectAccessible(page, 'modal-places');
  await button(page, 'Отмена').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await ask(100_000);
  await page.getByTestId('btn-bottom-menu-main').click();
  await expect(page).toHaveURL('/cabinet/main');
  await page.getByTestId('btn-bottom-menu-payment').click();
  await dialog.getByRole('button', { name: 'Отмена' }).click();
  await expect(dialog).toHaveCount(0);
  expect(await balances(bank)).toEqual([before[0] - 250_000, ...before.slice(1)]);
  const answers = await bank.tell<{ answer: string }[]>('other-bank-request', { login: 'demo' });
  expect(answers.map(({ answer }) => answer)).toEqual(['approved', 'declined']);
});

test("a browser's camera, once it is allowed, reads a code without an amount, and is off afterwards", async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', '/cabinet/payment');
  const [before] = await balances(bank);
  await button(page, 'Оплата по QR').click();
  await expect(text(page, 'Камера недоступна')).toBeVisible();
  await expectAccessible(page, 'ion-app');
  await holdUp(page, link('COFFEE'));
  await button(page, 'Повторить').click();
  await expect(text(page, 'ИП Орлова А. В. Кофейня «Зерно»')).toBeVisible();
  await expect.poll(() => isFilming(page)).toBe(false);
  const amount = page.getByRole('textbox', { name: 'Сумма' });
  await amount.fill('32');
  // The key that puts a phone's keyboard away must not pay.
  await amount.press('Enter');
  await amount.fill('320,50');
  await expectAccessible(page, 'ion-app');
  await button(page, 'Оплатить').click();
  await expect(text(page, 'Успешно оплачено!')).toBeVisible();
  await expectAccessible(page, 'modal-places');
  expect((await balances(bank))[0]).toBe(before - 32_050);
  await button(page, 'Вернуться на главную').click();
  await expect(page).toHaveURL('/cabinet/main');
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  const scan = async (page: Page, code: string) => {
    await button(page, 'Оплата по QR').click();
    await page.getByLabel('Текст кода').fill(code);
    await page.getByRole('button', { name: 'Считать' }).click();
  };

  test('a client pays a code with an amount, lets a shop debit an account, changes it and ends it', async ({
    page,
    bank,
    enter,
  }) => {
    await enter('demo', '/cabinet/payment');
    const [before] = await balances(bank);
    await scan(page, link('TEA1204'));
    await expect(text(page, 'ООО «Чайный дом» Чай и мята')).toBeVisible();
    await button(page, 'Оплатить').click();
    await expect(text(page, 'Успешно оплачено!')).toBeVisible();
    expect((await balances(bank))[0]).toBe(before - 64_950);
    await button(page, 'Закрыть').click();
    await expect(page).toHaveURL('/cabinet/payment');

    await scan(page, link('MUSIC'));
    await expect(text(page, 'Музыка «Волна»')).toBeVisible();
    await choose(page, 'Выберите источник средств', 'Текущий счёт');
    await page.getByRole('checkbox', { name: 'Принять' }).check();
    await expectAccessible(page, 'modal-places');
    await button(page, 'Привязать счет').click();
    await expect(text(page, 'Привязка счета оформлена')).toBeVisible();
    await button(page, 'Вернуться на главную').click();
    const music = async () =>
      (await bindingsOf(bank)).subscriptions.find(({ shop }) => shop === 'MUSIC');
    const { accounts } = await bank.books<Books>('demo');
    expect(await music()).toMatchObject({ account: accounts[0].number, status: 1 });

    await goTo(page, `${SETTINGS}/fps-subscribe-list`);
    await text(page, 'Музыка «Волна»').click();
    await choose(page, 'Выберите источник средств', 'На отпуск');
    await expectAccessible(page, 'ion-app');
    await button(page, 'Сохранить').click();
    await expect(text(page, 'Привязка счета для ТСП "Музыка «Волна»" изменена')).toBeVisible();
    expect(await music()).toMatchObject({ account: accounts[1].number });
    await button(page, 'Закрыть').click();
    await button(page, 'Отключить привязку счета').click();
    await expect(text(page, 'Привязка счета для ТСП "Музыка «Волна»" отключена')).toBeVisible();
    await button(page, 'Закрыть').click();
    await expect(page).toHaveURL(`${SETTINGS}/fps-subscribe-list`);
    await expect(text(page, 'Кинотеатр «Экран»')).toBeVisible();
    await expect(text(page, 'Музыка «Волна»')).toHaveCount(0);
    expect(await music()).toMatchObject({ status: 0 });
  });

  test('SBPay starts the application, which connects an account behind the PIN; later links are followed at once', async ({
    page,
    bank,
    enter,
  }) => {
    const phone = new PhoneDesk(page);
    await enter('demo');
    await phone.restart(`bank${OWN_BANK}://tokenIntent/5f0c`);
    await typePin(page);
    await page.waitForURL('**/cabinet/main');
    await expect(page).toHaveURL(`${SETTINGS}/fps-connection?tokenIntentId=5f0c`);
    await expect(button(page, 'Подключить')).toBeEnabled();
    await expectAccessible(page, 'ion-app');
    await button(page, 'Подключить').click();
    await expect(page).toHaveURL('/cabinet/main');
    expect((await bindingsOf(bank)).tokens).toEqual([expect.objectContaining({ status: 2 })]);
    await goTo(page, `${SETTINGS}/fps-connection`);
    await expect(button(page, 'Удалить связку')).toBeVisible();
    await expectAccessible(page, 'ion-app');

    await phone.openLink(`bank${OWN_BANK}://open?adPath=cabinet/main/settings`);
    await expect(page).toHaveURL(SETTINGS);
    await phone.openLink(`bank${OWN_BANK}://bank100000000004`);
    await expect(text(page, 'из Северный банк без подтверждения')).toBeVisible();
    await button(page, 'Подтвердить').click();
    await expect(text(page, 'Операция прошла успешно')).toBeVisible();
    expect((await aliasOf(bank, 'demo')).banks).toMatchObject({ [NORTH]: true });
    await button(page, 'Ок').click();

    await phone.openLink(link('MARKET').replace('https', `bank${OWN_BANK}`));
    await expect(text(page, 'Оплата не активирована')).toBeVisible();
    await button(page, 'Обновить').click();
    await expect(text(page, 'Покупка на рынке')).toBeVisible();
    await expect(page).toHaveURL('/cabinet/payment/pay-qr');
  });
});

badEndings("paying a shop's code", {
  call: 'models/lyvSbpService server/POSRequest',
  prepare: async (page) => {
    await holdUp(page, link('TEA1204'));
    await text(page, 'Платежи').click();
    await button(page, 'Оплата по QR').click();
    return button(page, 'Оплатить');
  },
  measure: ({ accounts }) => accounts[0].balance,
  change: -64_950,
  done: 'Успешно оплачено!',
  // The scanner behind it still sees the code.
  doneElsewhere: null,
});

badEndings("approving another bank's request", {
  call: 'payments/FpsNspk/Model server/approveMe2MeInvoice',
  prepare: async (page, bank) => {
    const { accounts } = await bank.books<Books>('demo');
    const account = accounts[0].number;
    await bank.tell('other-bank-request', { login: 'demo', amount: 70_000, account });
    await text(page, 'Платежи').click();
    return button(page, 'Перевести');
  },
  measure: ({ accounts }) => accounts[0].balance,
  change: -70_000,
  done: 'Переводить без подтверждения?',
  doneElsewhere: 'Операция прошла успешно',
});

/*
 * Follows documents from the bank or a showcase page onto the screen and out again, as they are
 * shown, zoomed, shared, saved, opened elsewhere or refused. A request ends in one of two ways,
 * which expectDrawn and expectMessage stand for: a page with text and ink, or a message that has
 * to be dismissed. What left the application is judged by its content, read back from the emulated
 * phone or from a browser download. Failures are staged through BankDesk, PhoneDesk or a route
 * before the tap that meets them.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { pdfText } from '../sandbox/web/pdf-text.ts';
import { expectAccessible } from './accessibility.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { routeOnce } from './route-once.ts';
import { goTo, signIn } from './sign-in.ts';
import { button } from './steps.ts';

const SHOWCASE = '/dev-tools/documents';
const STATEMENT = 'CB_GETSTATEMENTFILE';
const RECEIPT = 'Справка по операции на сумму 2500.50₽.pdf';
const NOT_SAVED = 'Не удалось сохранить файл';
const NOT_OPENED = 'Не удалось открыть документ';
const NO_APPLICATION = 'На вашем телефоне нет подходящих приложений, чтобы открыть этот файл.';

const tap = (page: Page, name: string) => button(page, name).click();
const viewer = (page: Page) => page.locator('pdf-viewer, png-viewer');
const sheet = (page: Page) => page.locator('pdf-page').first();
/**
 * Width on screen, or 0 when the page has no box because it is hidden. A number in both cases lets
 * a poll go on asking until the zoom has settled.
 */
const sheetWidth = async (page: Page) => (await sheet(page).boundingBox())?.width ?? 0;

/**
 * The first account card is awaited so that the sign-in is over before the address changes. The
 * account is taken from the bank's books and returned, which lets the caller compare the number
 * and balance in the file with their source.
 */
async function openInquiry(page: Page, bank: BankDesk) {
  await signIn(page, 'demo');
  await page.locator('account-card-item').first().waitFor();
  const { accounts } = await bank.books<{ accounts: { number: string; balance: number }[] }>(
    'demo',
  );
  await goTo(page, `/cabinet/main/account/${accounts[0].number}/operationsInquiry`);
  return accounts[0];
}

/** The first page says this, and has ink on it: a page can have its text and still be blank. */
async function expectDrawn(page: Page, text: string): Promise<void> {
  await expect(sheet(page)).toContainText(text, { timeout: 60_000 });
  // Canvas data holds four numbers to a pixel: red, green, blue and opacity. Taking each fourth
  // one from the start reads the red alone, so a pixel counts once, when its red is below 100.
  // White paper has 255 there and adds nothing. Without a drawing context the count is undefined,
  // and the comparison below fails.
  const dark = await sheet(page)
    .locator('canvas')
    .evaluate((canvas: HTMLCanvasElement) => {
      const picture = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height);
      return picture?.data.filter((value, index) => index % 4 === 0 && value < 100).length;
    });
  expect(dark).toBeGreaterThan(200);
}

/**
 * Closes the message by its last button and waits until it is gone. Otherwise it could cover the
 * next tap, or be taken for the next message where the same text comes twice in a row, as it does
 * with a refused storage.
 */
async function expectMessage(page: Page, text: string): Promise<void> {
  const message = page.getByRole('dialog').filter({ hasText: text });
  await expect(message).toHaveCount(1, { timeout: 60_000 });
  await message.getByRole('button').last().click();
  await expect(message).toHaveCount(0);
}

/** Two fingers that end twice as far apart as they began. */
async function pinchOut(page: Page): Promise<void> {
  // A trial does everything but the tap: it waits until the document could receive one. The raw
  // touches below are sent without such a wait.
  await page.getByRole('document', { name: 'Документ' }).tap({ trial: true });
  const screen = await page.context().newCDPSession(page);
  // The fingers stand to both sides of x = 195. With 40 they are at 155 and 235, 80 pixels from
  // each other; with 80 they are at 115 and 275, which is 160. The distance doubles, and so should
  // the width of the page.
  const fingers = (apart: number) => [195 - apart, 195 + apart].map((x) => ({ x, y: 300 }));
  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers(40) });
  for (const apart of [50, 60, 70, 80]) {
    await screen.send('Input.dispatchTouchEvent', {
      type: 'touchMove',
      touchPoints: fingers(apart),
    });
  }
  // An empty list says that no finger is left on the screen, which is how the protocol ends a
  // touch.
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

async function downloadBy(page: Page, name: string) {
  // The wait begins before the tap, or a download that starts at once could be missed. Asking for
  // its path waits until it has finished, so the content read is whole.
  const started = page.waitForEvent('download');
  await tap(page, name);
  const download = await started;
  return { name: download.suggestedFilename(), content: await readFile(await download.path()) };
}

test.describe('on an Android phone', () => {
  test.use({ phone: 'android' });

  test('a statement is ordered, zoomed, shared and saved', async ({ page, open, bank }) => {
    const phone = new PhoneDesk(page);
    await open();
    const account = await openInquiry(page, bank);

    await page.getByRole('combobox', { name: 'Период' }).click();
    await page.locator('#monthId').waitFor();
    // Back has to close the list of periods and not the page: the form beneath is checked and used
    // right after it.
    await phone.back();
    await expect(page.locator('#monthId')).toHaveCount(0);
    await expectAccessible(page, 'ion-content.operations-inquiry');

    await tap(page, 'Сформировать');
    await expectDrawn(page, 'Выписка по счёту');
    await expectAccessible(page, 'pdf-viewer');
    // The fitting width depends on the screen, so it is measured and not written down. The zoomed
    // width may differ from its double by less than half a pixel.
    const fitting = await sheetWidth(page);
    await pinchOut(page);
    await expect.poll(() => sheetWidth(page)).toBeCloseTo(fitting * 2, 0);

    await tap(page, 'Отправить');
    await page.getByRole('dialog', { name: 'Поделиться' }).getByText('Отправить').click();
    await tap(page, 'Сохранить');
    // Declines to open the saved file. With Да a third entry, an opened file, would follow the two
    // expected below.
    await tap(page, 'Нет');
    await expect(viewer(page)).toHaveCount(0);

    const name = `Выписка по счёту ${account.number.slice(-4)}.pdf`;
    const files = await phone.files();
    // Matching against an array fixes its length and order as well: one file shared, then one
    // saved, and nothing else.
    expect(files).toMatchObject([
      { way: 'shared', subject: 'вложения' },
      { way: 'saved', path: `/Download/${name}` },
    ]);
    const text = await pdfText(files[1].content);
    // The books are in kopecks: 123456 becomes 1234.56 and is written 1 234,56, with two digits
    // kept even for a round sum. The formatter separates thousands with a no-break space, which is
    // replaced by a plain one to match the text taken from the PDF.
    const balance = (account.balance / 100).toLocaleString('ru-RU', { minimumFractionDigits: 2 });
    expect(text).toContain(account.number);
    expect(text).toContain(`Исходящий остаток ${balance.replace(/\s/g, ' ')} ₽`);
    expect(text).toContain('Операции');
  });

  test('a refused storage says so, and one granted in the settings saves', async ({
    page,
    open,
  }) => {
    const phone = new PhoneDesk(page);
    await open(SHOWCASE);
    await phone.set({ android: '12' });
    await tap(page, 'Чек');
    await expectDrawn(page, 'ИТОГО');

    // The phone's second refusal is for good.
    for (let refusals = 0; refusals < 2; refusals++) {
      await tap(page, 'Сохранить');
      await tap(page, 'Запретить');
      await expectMessage(page, NOT_SAVED);
    }
    // From now on the way leads through the settings. Coming back without having granted anything
    // must end like a refusal, and the empty list of files proves that none of the three attempts
    // wrote something.
    await tap(page, 'Сохранить');
    await tap(page, 'Перейти к настройкам');
    await tap(page, 'Вернуться в приложение');
    await expectMessage(page, NOT_SAVED);
    expect(await phone.files()).toEqual([]);

    await tap(page, 'Сохранить');
    await tap(page, 'Перейти к настройкам');
    await tap(page, 'Разрешить доступ к файлам');
    await button(page, 'Да').waitFor();
    // Set between the question and its answer: the file is already stored by then, so just the
    // opening can fail. The list below accordingly has one saved file and no opened one.
    await phone.set({ files: 'no viewer' });
    await tap(page, 'Да');
    await expectMessage(page, NO_APPLICATION);
    await expect(viewer(page)).toBeVisible();

    const files = await phone.files();
    expect(files).toMatchObject([{ way: 'saved', path: `/Download/Documents LYV/${RECEIPT}` }]);
    const text = await pdfText(files[0].content);
    expect(text).toContain('ИТОГО 2 500,50 ₽');
    expect(text).toContain('Счёт списания: 40817810000000000001');
    expect(text).toContain('Итого: 2 525,50 ₽');
  });

  test('a picture is saved and opened, and so is a file by its address', async ({ page, open }) => {
    const phone = new PhoneDesk(page);
    await open(SHOWCASE);
    await tap(page, 'Чек-картинка');
    await expect(page.getByRole('img', { name: 'Платёжное поручение' })).toBeVisible();
    await expectAccessible(page, 'png-viewer');
    await tap(page, 'Сохранить');
    await tap(page, 'Да');
    await expect(page.getByText('Открыть его для просмотра?')).toHaveCount(0);
    // The first Back leaves the opened picture and finds the viewer still in place. The second
    // leaves the viewer, so that the showcase button for the next file can be reached.
    await phone.back();
    await expect(viewer(page)).toBeVisible();
    await phone.back();

    await tap(page, 'Файл по адресу (на телефоне)');
    // Three entries are due: the picture saved, the same picture opened, and the file fetched by
    // its address. The last one arrives in its own time, hence the poll.
    await expect.poll(() => phone.files()).toHaveLength(3);
    const [saved, opened, fetched] = await phone.files();
    // Compared byte for byte, since a picture must pass through the viewer and the storage
    // unchanged.
    expect(saved.content).toEqual(await readFile('public/static/documents/sample-order.png'));
    expect(opened).toMatchObject({ way: 'opened', path: '/Download/Поручение 128.png' });
    expect(fetched).toMatchObject({ way: 'opened', path: "/Tarify'_banka.pdf" });
    expect(await pdfText(fetched.content)).toContain('Тарифы для частных клиентов');
  });
});

test.describe('on an iPhone', () => {
  test.use({ phone: 'ios' });

  test('a PDF goes to the opener, and leaves the cache with the client', async ({ page, open }) => {
    const phone = new PhoneDesk(page);
    await open();
    await signIn(page, 'demo');
    await page.locator('account-card-item').first().waitFor();
    await goTo(page, SHOWCASE);
    await tap(page, 'Реквизиты из банка (после входа)');
    await tap(page, 'Закрыть');
    await expect(viewer(page)).toHaveCount(0);
    const [opened] = await phone.files();
    expect(await pdfText(opened.content)).toMatch(/Номер счёта 40817\d{15}/);

    // Two failures at different points. Without a viewer the receipt is written and cannot be
    // opened; on a full phone it cannot be written at all. That is why three documents leave two
    // files in the cache below.
    await phone.set({ files: 'no viewer' });
    await tap(page, 'Чек');
    await expectMessage(page, NO_APPLICATION);
    await phone.set({ files: 'full' });
    await tap(page, 'Чек');
    await expectMessage(page, NOT_SAVED);

    expect(await phone.cache()).toHaveLength(2);
    await goTo(page, '/account/login');
    await signIn(page, 'second');
    // The documents in the cache belonged to the client before, so they have to be gone once
    // another one has signed in.
    expect(await phone.cache()).toEqual([]);
  });
});

test('a browser zooms a receipt, and both buttons download it', async ({ page, open, bank }) => {
  const elsewhere: string[] = [];
  // Gathers requests that go anywhere but to the bank. Addresses such as blob: and data: do not
  // begin with http and are passed over. Listening starts before the page opens, and the list is
  // compared at the very end, when the viewer, the downloads and the broken file have had their
  // turn.
  page.context().on('request', (request) => {
    if (!request.url().includes(bank.url) && /^http/.test(request.url()))
      elsewhere.push(request.url());
  });
  await open(SHOWCASE);
  await tap(page, 'Чек');
  await expectDrawn(page, 'Оплата отопления');
  const fitting = await sheetWidth(page);
  await tap(page, 'Увеличить');
  await expect.poll(() => sheetWidth(page)).toBeCloseTo(fitting * 1.5, 0);

  for (const name of ['Отправить', 'Сохранить']) {
    const download = await downloadBy(page, name);
    expect(download.name).toBe(RECEIPT);
    expect(await pdfText(download.content)).toContain('Реквизиты получателя');
  }
  await page.goBack();

  await tap(page, 'Повреждённый файл');
  await expectMessage(page, NOT_OPENED);
  await expect(viewer(page)).toHaveCount(0);

  // The reader has outlived the broken file, and draws inside a page too.
  await tap(page, 'Документ на странице');
  await sheet(page).scrollIntoViewIfNeeded();
  await expectDrawn(page, 'Корреспондентский счёт');
  expect(elsewhere).toEqual([]);
});

test('a receipt whose builder has not come is built at the next tap', async ({ page, open }) => {
  await open(SHOWCASE);
  const broken = { contentType: 'text/javascript', body: 'throw new Error()' };
  // The script that throws is served for a single request. The second tap can draw the receipt
  // just if the failed start was not kept and the builder is asked for again.
  await routeOnce(page.context(), '**/worker-chunk-*.js', (route) => route.fulfill(broken));
  await tap(page, 'Чек');
  await expectMessage(page, NOT_OPENED);
  await tap(page, 'Чек');
  await expectDrawn(page, 'ИТОГО');
});

test('a receipt opens on a page opened anew after its reader could not be loaded', async ({
  page,
  open,
  expectError,
}) => {
  // The requests aborted below make the browser report errors, so they are announced as expected
  // before they happen.
  expectError(/net::ERR_|dynamically imported/);
  await open(SHOWCASE);
  // The page has to be complete before its chunks are cut off. Otherwise the route could abort
  // those it needs to show the button.
  await button(page, 'Чек').waitFor();
  // An upgrade has deleted the file: only a page that is opened anew names the one of today.
  let isOldPage = true;
  // The first navigation request turns the flag false, and &&= keeps it so. Chunks are aborted up
  // to that moment and let through from then on, which is how the reopened page differs from the
  // old one.
  page.on('request', (request) => (isOldPage &&= !request.isNavigationRequest()));
  await page.route('**/chunk-*.js', (route) => (isOldPage ? route.abort() : route.fallback()));
  await tap(page, 'Чек');
  await expectMessage(page, 'Проверьте подключение к интернету');
  // This tap loads the page anew instead of showing the receipt, so a further tap is needed to
  // draw it. The wait for the load starts together with the tap so as not to miss it.
  await Promise.all([page.waitForEvent('load'), tap(page, 'Чек')]);
  await tap(page, 'Чек');
  await expectDrawn(page, 'ИТОГО');
});

test('a statement that is empty, refused or left behind is not shown', async ({
  page,
  open,
  bank,
}) => {
  await open();
  await openInquiry(page, bank);

  await bank.next({ match: STATEMENT, answer: 'empty' });
  await tap(page, 'Сформировать');
  await expectMessage(page, NOT_OPENED);

  await bank.next({ match: STATEMENT, answer: 'fail', errorCode: -1, errorText: 'Архив закрыт' });
  await page.getByText('Без списка операций').click();
  await tap(page, 'Сформировать');
  await expectMessage(page, 'Архив закрыт');
  // The bank's record of both requests shows that the box ticked between them reached it: full
  // became short.
  const kinds = (await bank.calls(STATEMENT)).map(({ fields }) => fields);
  expect(kinds).toMatchObject([{ STATEMENTTYPE: 'full' }, { STATEMENTTYPE: 'short' }]);

  await bank.next({ match: STATEMENT, answer: 'late', ms: 2500 });
  // The request itself is kept, so that its own end can be awaited below and not that of another
  // one.
  const asked = page.waitForRequest((request) => !!request.postData()?.includes(STATEMENT));
  await tap(page, 'Сформировать');
  const statement = await asked;
  // Leaving the page may cancel the request or let it finish, and either counts as its end. The
  // listeners are set before going back, since a cancelled request could end at once. The cast is
  // for the type checker: the overloads take one event name, not a union of two.
  const ended = Promise.race(
    (['requestfinished', 'requestfailed'] as const).map((end) =>
      page.waitForEvent(end as 'requestfinished', (request) => request === statement),
    ),
  );
  await page.goBack();
  // Without this wait the check for no viewer would pass too early, before the late answer had its
  // chance to open one.
  await ended;
  await expectAccessible(page, 'account-card-item');
  await expect(viewer(page)).toHaveCount(0);
});

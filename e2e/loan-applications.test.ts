/*
 * Leads a client through an application for a loan in the browser, then asks the bank's side what
 * has reached it. The helpers carry the form from step to step, each waiting for the next heading,
 * up to the code that signs it. An answer out of the ordinary is ordered from the bank before the
 * step that calls for it, while recorded calls and cases are read after the page has shown the
 * outcome. The last block hands the same path to a shared set of bad endings, stopping just before
 * the final press.
 */
import type { Page } from '@playwright/test';
import { badge } from '../sandbox/web/png.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { goTo, typeCode } from './sign-in.ts';
import { button, shown } from './steps.ts';

/**
 * The number of a program is appended to this path, and /create-order after it opens the form
 * itself.
 */
const LIST = '/cabinet/main/credit-create-list';
const CREATION = 'CB_CREDITCASECREATECASE';
const UPLOAD = 'models/lyvFileService server/uploadFile';
const SENT = 'Заявка успешно отправлена';

/**
 * The bank's record as far as the tests compare it. The sum is in whole roubles: 300_000 here is
 * 300 000 on the page.
 */
interface Case {
  id: string;
  program: string;
  wish: { sum: number; months: number };
  scans: string[];
}

const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const cases = (bank: BankDesk) => bank.tell<Case[]>('credit-cases');
/**
 * Covers two steps with one locator: the conditions show their figures under the first class or
 * the second, and so does the summary.
 */
const figures = (page: Page) => shown(page, '.preconditions, .overall__field');

async function choose(page: Page, name: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name }).click();
  await page.getByRole('dialog').getByText(option, { exact: true }).click();
  // Until the old dialog is gone, a second choice could find two of them or click beneath the
  // first.
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/**
 * A picture made in memory, so no file on disk is needed. Its colour lets a test recognise the
 * page after the application has converted it.
 */
const scan = (name: string, colour: Parameters<typeof badge>[0]) => ({
  name,
  mimeType: 'image/png',
  buffer: badge(colour),
});

/** What prevails in the middle of each half of a JPEG, from the left. */
function colours(page: Page, base64: string): Promise<string[]> {
  // Runs in the browser, which can decode a JPEG. The content goes in as an argument, because this
  // function cannot see variables of the test.
  return page.evaluate(async (content) => {
    // atob returns a string with one character for each byte, and their codes restore the bytes.
    const bytes = Uint8Array.from(atob(content), (sign) => sign.charCodeAt(0));
    const picture = await createImageBitmap(new Blob([bytes], { type: 'image/jpeg' }));
    const { width, height } = picture;
    const drawing = new OffscreenCanvas(width, height).getContext('2d');
    drawing?.drawImage(picture, 0, 0);
    // For a picture 400 wide the samples lie at x = 100 and x = 300, both at half the height, away
    // from the seam between the pages.
    return [0.25, 0.75].map((part) => {
      // A pixel comes as red, green, blue and opacity; green is skipped.
      const [red = 0, , blue = 0] =
        drawing?.getImageData(width * part, height / 2, 1, 1).data ?? [];
      // Only the larger of the two counts, as compression shifts colours a little: about (200, 40,
      // 60) gives red, about (30, 90, 200) gives blue.
      return red > blue ? 'red' : 'blue';
    });
  }, base64);
}

/** On to the step with this title. */
async function next(page: Page, title: string): Promise<void> {
  await button(page, 'Продолжить').click();
  // Steps share the same button, so without this wait a second call could press it on the step
  // that is about to leave.
  await expect(page.getByRole('heading', { name: title })).toBeVisible();
}

/**
 * Fills the step of additional information. The form keeps these answers, so a test that returns
 * to the step need not call this again.
 */
async function tellOfOneself(page: Page): Promise<void> {
  await choose(page, 'Образование', 'Высшее');
  await choose(page, 'Занятость', 'Свой бизнес');
  await page.getByText('Согласен на обработку').click();
  await page.getByText('Согласен на запрос').click();
}

/** From the conditions to the document, which the client can read then. */
async function comeToSign(page: Page): Promise<void> {
  // Goes from the conditions straight to the address, so it suits a client whose passport is
  // valid; an expired one puts the personal data in between.
  await next(page, 'Адрес');
  await next(page, 'Дополнительная информация');
  await tellOfOneself(page);
  await next(page, 'Итоговые условия');
  await page.getByText('Подтверждаю, что сведения').click();
  await next(page, 'Подписание заявления');
  await expect(button(page, 'Подписать')).toBeEnabled();
}

/**
 * A code is passed only to try a wrong one; otherwise typeCode supplies it.
 */
async function sign(page: Page, code?: string): Promise<void> {
  await button(page, 'Подписать').click();
  await typeCode(page, code);
  await button(page, 'Подтвердить').click();
}

test('a loan is applied for from the list to its place among the loans', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of [45]\d\d/);
  // Has to precede the application: the expired passport is what brings up the step where a new
  // one is entered and scanned.
  await bank.tell('passport', { login: 'demo', isExpired: true });
  await enter('demo', '/cabinet/main/credits-and-deposits');
  await button(page, 'Оформить кредит').click();
  await expect(page.getByRole('heading', { name: 'Деньги на авто' })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Кредит наличными' }).click();
  await expect(page.getByText('Полная стоимость кредита')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Перейти к оформлению').click();

  await page.getByText('Финансовая защита').click();
  // The dots stand for separators, which may be spaces of any kind, and the s flag lets the
  // pattern run over line breaks between the figures.
  await expect(figures(page)).toContainText(/11.057,58.₽.*19\.4%/s);
  await button(page, 'Увеличить платеж').click();
  // This term is followed from here to the summary and to the bank's record.
  await expect(figures(page)).toContainText('35 мес');
  await expectAccessible(page);
  await button(page, 'График платежей').click();
  await expect(page.locator('pdf-page').first()).toBeVisible();
  await page.goBack();
  await next(page, 'Персональные данные');

  await expect(field(page, 'Фамилия')).toHaveValue('Соколова Мария Андреевна');
  await field(page, 'Серия и номер').fill('4511305482');
  await page.getByRole('combobox', { name: 'Дата выдачи' }).click();
  await page.getByRole('dialog').locator('[aria-current=date]').click();
  await field(page, 'Код подразделения').fill('770094');
  await field(page, 'Кем выдан').fill('ГУ МВД России по г. Москве');
  // All fields are filled by now; what still holds the step back is the missing scans.
  await expect(button(page, 'Продолжить')).toBeDisabled();
  // Two colours, so that the order of the pages can be read from the joined file at the end.
  const scans = [scan('1.png', [200, 40, 60]), scan('2.png', [30, 90, 200])];
  await page.locator('input[type=file]').setInputFiles(scans);
  await expectAccessible(page);
  await next(page, 'Адрес');
  await expect(page.getByText('г Москва, ул Сущёвский Вал, д 23, кв 84')).toBeVisible();
  await expectAccessible(page);
  await next(page, 'Дополнительная информация');
  await tellOfOneself(page);
  await expectAccessible(page);
  await next(page, 'Итоговые условия');
  // One step back and forth shows that the answers outlive the step on which they were given.
  await page.goBack();
  await expect(page.getByRole('combobox', { name: 'Занятость' })).toContainText('Свой бизнес');
  await next(page, 'Итоговые условия');
  // With an array, each pattern needs a field of its own, in this order; on the conditions a
  // single block held them together.
  await expect(figures(page)).toContainText([/платеж/, /300.000/, /19\.4%/, /35 мес/, /18\.3/]);
  await page.getByText('Подтверждаю, что сведения').click();
  await expect(button(page, 'Продолжить')).toBeEnabled();
  await expectAccessible(page);
  await next(page, 'Подписание заявления');
  await expect(button(page, 'Подписать')).toBeEnabled();
  await expectAccessible(page);

  await button(page, 'Подписать').click();
  await expect(page.getByRole('dialog')).toContainText('12 34');
  await page.goBack();
  await expect(page.getByText('Заявка не подписана и не отправлена')).toBeVisible();
  // Two candidates are enough, since the true code can equal only one: for 0000 this types 1111,
  // for anything else 0000.
  await sign(page, (await bank.code()) === '0000' ? '1111' : '0000');
  await expect(page.getByRole('dialog')).toContainText('Введен неверный код');
  await button(page, 'Отправить новый код').click();
  await expect(page.getByRole('dialog')).toContainText('Код активен');
  // The refusal travels inside an answer that is otherwise a success, and its flag is the text
  // 'false', which a plain truth test would take for true.
  const response = { success: 'false', responseText: 'Файл поврежден' };
  // Ordered before the press that starts the upload; it applies to the next matching call, so the
  // later attempt gets through.
  await bank.next({ match: UPLOAD, answer: 'body', body: { data: { response } } });
  await typeCode(page);
  await button(page, 'Подтвердить').click();
  const refusal = page.getByRole('dialog').filter({ hasText: 'Файл поврежден' });
  await refusal.getByRole('button').last().click();
  await expect(refusal).toBeHidden();
  // The code was right, but an upload that was refused must leave no application behind.
  expect(await cases(bank)).toEqual([]);

  await sign(page);
  await expect(page.getByText(SENT)).toBeVisible();
  // The warning from the interrupted signing has to go once the application is sent.
  await expect(page.getByText('не отправлена')).toHaveCount(0);
  await expectAccessible(page);
  await button(page, 'Заявление на кредит').click();
  await expect(page.locator('pdf-page').first()).toBeVisible();
  await page.goBack();
  await expect(page.locator('pdf-page')).toHaveCount(0);
  await button(page, 'Вернуться на главную').click();
  await expect(page).toHaveURL(/\/cabinet\/main$/);
  // Counted, not just hidden: the finished form must leave the document altogether.
  await expect(page.locator('credit-create-form')).toHaveCount(0);

  // After an abandoned, a mistyped and a refused attempt there is exactly one case, as an array
  // here must match in length too. The two scans have become one file.
  expect(await cases(bank)).toMatchObject([
    { program: '1101', wish: { sum: 300_000, months: 35 }, scans: ['PASSPORT_UUID.jpg'] },
  ]);
  // The first recorded upload is the refused one, so the second is taken.
  const [, { fields }] = await bank.calls(UPLOAD);
  // Both pages in one JPEG, in their order.
  expect(await colours(page, (fields as { base64: string }).base64)).toEqual(['red', 'blue']);
  await page.getByText('Мои кредиты и вклады').click();
  await expect(shown(page, 'credit-case-dashboard-item-new')).toContainText(
    /300 000.*На проверке/s,
  );
});

test('a chosen rate brings its services along, and a purchase and a refinancing their bounds', async ({
  page,
  bank,
  enter,
}) => {
  // The heading reads the same for every program, so the address is checked first; otherwise the
  // form of the previous program could satisfy the wait.
  const conditions = async (program: string) => {
    await goTo(page, `${LIST}/${program}/create-order`);
    await expect(page).toHaveURL(new RegExp(program));
    await expect(page.getByRole('heading', { name: 'Условия кредита' })).toBeVisible();
  };
  await enter('demo', LIST);
  await expect(page.getByRole('heading', { name: 'Кредитные продукты' })).toBeVisible();
  await conditions('1102');
  const options = shown(page, '.choose-rate__item');
  await expect(options).toHaveCount(3);
  // Here the button can be pressed without a rate; the answer is a message, not the next step.
  await button(page, 'Продолжить').click();
  await expect(page.getByText('Выберите комфортные услуги')).toBeVisible();
  // Counting starts at zero, so this is the middle of the three rates.
  await options.nth(1).click();
  await shown(page, '.about-service__item').first().click();
  await expect(page.getByRole('heading', { name: 'Финансовая защита' })).toBeVisible();
  await expect(shown(page, '.service-info__text')).toContainText('12 000 ₽');
  await expectAccessible(page);
  await page.goBack();
  // Opening a service's description and coming back must not undo the choice of the rate.
  await expect(options.nth(1)).toHaveAttribute('aria-pressed', 'true');
  await expectAccessible(page);
  await next(page, 'Адрес');
  await next(page, 'Дополнительная информация');
  await tellOfOneself(page);
  await next(page, 'Итоговые условия');
  await expect(shown(page, '.overall__commission-info')).toContainText('12 000 ₽');
  // The payment is accepted in either of two spellings, and of the last figure only the percent
  // sign is asked.
  await expect(figures(page)).toContainText([
    /25.668,28|25668\.28/,
    /500.000/,
    /20\.9%/,
    /24 мес/,
    /%/,
  ]);

  /** In any order: a request that a newer one has replaced may come to the bank after it. */
  const expectComputed = async (wish: Record<string, unknown>) =>
    expect((await bank.calls('CB_GETMONTHLYPAYMENT')).map(({ fields }) => fields)).toContainEqual(
      expect.objectContaining(wish),
    );
  await conditions('1201');
  await field(page, 'Стоимость автомобиля').fill('2000000');
  await field(page, 'Первый взнос').fill('100000');
  await field(page, 'Срок кредита').fill('48');
  // Takes the focus out of the last field, so that the form has finished with what was typed
  // before its figures are read.
  await page.getByRole('heading', { name: 'Условия кредита' }).click();
  // A client whose salary comes to the bank brings a tenth.
  await expect(field(page, 'Первый взнос')).toHaveValue('200 000');
  // The price less the corrected payment: 2 000 000 - 200 000 = 1 800 000, not the 1 900 000 that
  // the typed 100 000 would give.
  await expect(figures(page)).toContainText(/1.800.000.₽/);
  await expectComputed({
    CREDITSUM: 1_800_000,
    INITSUM: 200_000,
    CREDITDURATION: 48,
  });

  await conditions('1103');
  await page.getByRole('switch', { name: 'Получить' }).click();
  await field(page, 'Сколько получить наличными').fill('500000');
  await page.getByRole('heading', { name: 'Условия кредита' }).click();
  // Nine tenths of 600 000, less the 500 000 that repay the other loans.
  await expect(field(page, 'Сколько получить наличными')).toHaveValue('40 000');
  // 500 000 for the other loans and 40 000 in hand make the new loan of 540 000.
  await expect(figures(page)).toContainText(/540.000.₽/);
  await expectComputed({ CREDITSUM: 540_000, REFSUM: 600_000, INITSUM: 100_000 });
});

test('a client whose data did not come writes them, and applies all the same', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/status of 5\d\d/);
  // Used on two steps with the same file, which is why the bank later lists the same name twice.
  const attach = () => page.locator('input[type=file]').setInputFiles(scan('1.png', [200, 40, 60]));
  await bank.next({ match: 'CB_CREDITCASEGETCLIENTINFO', answer: 'fail' });
  await enter('demo', `${LIST}/1101`);
  await button(page, 'Перейти к оформлению').click();
  await page.getByText('Не удалось загрузить данные').waitFor();
  await next(page, 'Адрес');
  await page.getByRole('combobox', { name: 'Адрес регистрации' }).click();
  await page.getByRole('dialog').getByRole('textbox').fill('лесная 5');
  await page.getByRole('option', { name: 'г Москва, ул Лесная, д 5' }).click();
  // The chosen address alone does not open the next step; it wants a scan as well.
  await expect(button(page, 'Продолжить')).toBeDisabled();
  await attach();
  await next(page, 'Дополнительная информация');
  // With the client's data missing, the address and these two fields are left to be typed by hand.
  await field(page, 'Электронная почта').fill('maria@example.com');
  await field(page, 'Средний доход').fill('100000');
  await attach();
  await tellOfOneself(page);
  // One Back too many leads out of the form, and costs nothing of it.
  for (const step of ['Адрес', 'Условия кредита']) {
    await page.goBack();
    await expect(page.getByRole('heading', { name: step })).toBeVisible();
  }
  // The two steps back above stayed within the form; this third one leaves it for the page of the
  // product.
  await page.goBack();
  await button(page, 'Перейти к оформлению').click();
  // From here to the summary nothing is filled in again, so every step has to open with the
  // answers and scans it had before.
  await next(page, 'Адрес');
  await next(page, 'Дополнительная информация');
  await next(page, 'Итоговые условия');
  await page.getByText('Подтверждаю, что сведения').click();
  await next(page, 'Подписание заявления');
  // Holds back the answer for 1.5 seconds, which leaves time to go to another page before the
  // result arrives.
  await bank.next({ match: CREATION, answer: 'late', ms: 1500 });
  await sign(page);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Whoever goes elsewhere meanwhile is not fetched back.
  await goTo(page, '/cabinet/main/accounts-and-cards');
  // The news reaches the client on the other page, while the address stays where the client went.
  await expect(page.getByText(SENT)).toBeVisible();
  await expect(page).toHaveURL('/cabinet/main/accounts-and-cards');
  await button(page, 'Вернуться на главную').click();
  await expect(page).toHaveURL(/\/cabinet\/main$/);

  // These scans stay separate and keep their names, unlike the pages of a passport, which are
  // joined into a JPEG.
  expect(await cases(bank)).toMatchObject([{ program: '1101', scans: ['1.png', '1.png'] }]);
  const [{ fields }] = await bank.calls('CB_GETDADATAADDRESS');
  // Only the address of registration was chosen, and it has to serve as the address of residence
  // too.
  const address = expect.objectContaining({ house: '5' });
  expect(fields).toMatchObject({ REGADDRESSDADATA: address, LIVEADDRESSDADATA: address });
});

test('nobody fills in an application whose document could not be read at its end', async ({
  page,
  enter,
  expectError,
}) => {
  expectError(/net::ERR_|dynamically imported/);
  // Read by the handler at each request, so clearing it later lets the same chunk through.
  let isOldPage = true;
  await page.route('**/chunk-*.js', async (route) => {
    // Names of chunks tell nothing of their content, so each is fetched and searched for the
    // reader's text; only that one is refused, and the rest pass unchanged.
    const response = await route.fetch();
    const isReader = (await response.text()).includes('PDFWorker');
    await (isOldPage && isReader ? route.abort() : route.fulfill({ response }));
  });
  await enter('demo');
  await page.getByText('Вам одобрено').click();
  await expect(page.getByText('Проверьте подключение к интернету')).toBeVisible();
  await button(page, 'Ок').click();
  await expect(page).toHaveURL('/cabinet/main');
  isOldPage = false;
  // Listening starts before the click, or a quick load could be missed. The load itself is part of
  // the check: the second try has to begin with a fresh page.
  await Promise.all([page.waitForEvent('load'), page.getByText('Вам одобрено').click()]);
  await expect(field(page, 'Сумма кредита')).toHaveValue('450 000');
  // Ends with the signing button enabled, which shows that the document can now be read.
  await comeToSign(page);
});

test('an offer takes the place of a half-filled application only at the word of its client', async ({
  page,
  enter,
}) => {
  await enter('demo', `${LIST}/1101/create-order`);
  await next(page, 'Адрес');
  await next(page, 'Дополнительная информация');
  // The mark by which the earlier application is recognised after the client returns to it.
  await field(page, 'Электронная почта').fill('m@example.com');
  await goTo(page, '/cabinet/main');
  await page.getByText('Вам одобрено').click();
  await button(page, 'Продолжить прежнюю').click();
  await expect(field(page, 'Электронная почта')).toHaveValue('m@example.com');
  await goTo(page, '/cabinet/main');
  await page.getByText('Вам одобрено').click();
  await button(page, 'Начать новую').click();
  // This sum belongs to the offer, so it tells the new application from the one that was continued
  // above.
  await expect(field(page, 'Сумма кредита')).toHaveValue('450 000');
});

badEndings('an application for a loan', {
  call: CREATION,
  // Returns the confirming button unpressed with the code already typed, so the call named above
  // is still to be made.
  prepare: async (page) => {
    await page.getByText('Вам одобрено').click();
    // This wait follows the time limit for actions and the next line that for assertions, so a
    // slow opening is not charged to the check of the value.
    await field(page, 'Сумма кредита').waitFor();
    await expect(field(page, 'Сумма кредита')).toHaveValue('450 000');
    await comeToSign(page);
    await button(page, 'Подписать').click();
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  // Counts the cases at the bank, so a lost application and a doubled one both show in the number.
  measure: async (_, bank) => (await cases(bank)).length,
  done: SENT,
  doneElsewhere: null,
});

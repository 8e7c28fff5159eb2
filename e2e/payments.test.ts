/*
 * Plays a client who pays vendors, from the landing page, the search, a scanned code or the
 * history, through the steps of a form to the confirmation and the result. The helpers split that
 * path: expectToConfirm reads the sums before paying, pay presses the last button, and expectPaid
 * reads the result. Sums are whole kopecks throughout, so they can be added and compared with the
 * balance of the first account, which a test reads before and after. Calls recorded by the bank
 * show how often a payment was really sent.
 */
import type { Locator, Page } from '@playwright/test';
import { paymentCodes } from '../sandbox/areas/vendors/codes.ts';
import { pdfText } from '../sandbox/web/pdf-text.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { doubleTap } from './double-tap.ts';
import { expect, test } from './journey.ts';
import type { Books } from './main-page.ts';
import { PhoneDesk } from './phone.ts';
import { goTo } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { swipe } from './swipe.ts';

const EXECUTION = 'models/lyvVendrix server/lyvExecutePayment';
/**
 * Opens a vendor's form directly, without the landing page; the group and the vendor each get the
 * prefix "Direct||".
 */
const formOf = (group: string, vendor: string) =>
  `/cabinet/payment/create/Direct||${group}/Direct||${vendor}`;

/**
 * Takes the last visible match in the document, so that a layer placed later wins over the page
 * beneath it. A string matches any part of the name, regardless of case; a regular expression
 * narrows it.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).last();
const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name }).filter({ visible: true }).last();
const confirmation = (page: Page) => page.locator('payment-confirmation');
const result = (page: Page) => page.locator('payment-details');
const balanceOf = ({ accounts }: Books) => accounts[0].balance;
const balance = async (bank: BankDesk) => balanceOf(await bank.books<Books>('demo'));

/** Sum, fee and total of a check or a result, in kopecks. */
async function sumsIn(place: Locator): Promise<number[]> {
  // Takes the value right after a label that is exactly one of the four words, in the order of the
  // page. Stripping all but digits turns "750,55 ₽" into 75055, which holds as long as both
  // decimals are printed: "750 ₽" would read as 750.
  const amounts = place.locator('dt:text-matches("^(Сумма|Комиссия|Итого|Оплачено)$") + dd');
  return (await amounts.allInnerTexts()).map((text) => Number(text.replace(/\D/g, '')));
}

async function expectToConfirm(page: Page, sum: number, fee: number): Promise<void> {
  // Polls, because the fee may still be on its way; until the confirmation is there the list is
  // empty and simply does not match.
  await expect.poll(() => sumsIn(confirmation(page))).toEqual([sum, fee, sum + fee]);
}

async function pay(page: Page): Promise<void> {
  const last = confirmation(page).getByRole('button', { name: 'Оплатить' });
  // The trial waits until the button can be clicked but does not click it, so that both taps fall
  // on a button that is ready. Tests that count the calls expect one per bill in spite of the
  // second tap.
  await last.click({ trial: true });
  await doubleTap(last);
}

async function expectPaid(page: Page, sum: number, fee: number): Promise<void> {
  await expect(result(page).getByRole('heading')).toHaveText('Платеж принят');
  // The result of a single payment lists the sum and the fee but no total, unlike the
  // confirmation.
  await expect.poll(() => sumsIn(result(page))).toEqual([sum, fee]);
}

async function closeResult(page: Page): Promise<void> {
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  // Waits until the result is gone, so that the next step does not hit a button in the closing
  // dialog.
  await expect(result(page)).toHaveCount(0);
}

/** On the phone, which keeps what is shared. */
async function certificate(page: Page): Promise<{ path: string; text: string }> {
  await button(page, 'Поделиться').click();
  // The document has to be drawn before it can be sent on, and that may take far longer than an
  // ordinary step.
  await page.locator('pdf-page canvas').first().waitFor({ timeout: 30_000 });
  await button(page, 'Отправить').click();
  await page.getByRole('dialog', { name: 'Поделиться' }).getByText('Отправить').click();
  const phone = new PhoneDesk(page);
  // Sharing ends after the tap, hence the poll. It expects exactly one file, so a test can call
  // this once on its phone.
  await expect.poll(async () => (await phone.files()).length).toBe(1);
  const [{ path, content }] = await phone.files();
  return { path, text: await pdfText(content) };
}

test('a phone is topped up by its number, and Enter only leads to the confirmation', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', '/cabinet/payment');
  const before = await balance(bank);
  await expect(button(page, 'Мой дом')).toBeVisible();
  await expectAccessible(page, 'payment-landing-page');
  await button(page, 'Мобильная связь').click();
  await expect(page.getByRole('heading', { name: 'Мобильная связь' })).toBeVisible();
  await expect(button(page, 'Радуга Связь')).toBeVisible();
  await expectAccessible(page, 'payment-group-page');
  await button(page, /^По номеру телефона/).click();

  // A number whose operator is not known has to stop at a message; with the next number the form
  // moves on and names the operator.
  await field(page, 'Номер телефона').fill('8 (970) 123-45-67');
  await expectAccessible(page, 'payment-page');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Не определен оператор сотовой связи')).toBeVisible();
  await page.getByRole('dialog').getByRole('button').last().click();
  await field(page, 'Номер телефона').fill('8 (950) 123-45-67');
  await button(page, 'Продолжить').click();

  await expect(page.locator('payment-header')).toContainText('Алло-Регион');
  await field(page, 'Сумма').fill('750,55');
  // Has to be set before Enter asks for the fee. The 700 ms leave time for a second Enter and for
  // more typing while the loader is shown.
  await bank.next({ match: '/lyv-vendrix/pupay-commission', answer: 'late', ms: 700 });
  await field(page, 'Сумма').press('Enter');
  await page.keyboard.press('Enter');
  // What is typed while the fee is on its way must not reach the confirmation.
  await expect(page.locator('payment-create .loader')).toBeVisible();
  // Were these keys to reach the field, the sum would become 1750,55; the confirmation must still
  // say 750,55. Its fee is 2%, 15.011 roubles, rounded to 1501 kopecks.
  await page.keyboard.press('Home');
  await page.keyboard.type('1');
  await expectToConfirm(page, 75_055, 1501);
  await expectAccessible(page, 'payment-confirmation');
  // Enter was pressed twice, yet nothing has been paid before the button of the confirmation.
  expect(await bank.calls(EXECUTION)).toHaveLength(0);

  await pay(page);
  await expectPaid(page, 75_055, 1501);
  await expectAccessible(page, 'payment-details');
  await expect(page).toHaveURL('/cabinet/payment');
  await closeResult(page);
  // One call in spite of the double tap, and one charge: 75 055 and 1501 make 76 556.
  expect([await bank.calls(EXECUTION), before - (await balance(bank))]).toMatchObject([
    { length: 1 },
    76_556,
  ]);

  await goTo(page, formOf('Mobile', 'getProviderByPhone'));
  // A form opened anew must not bring back the number of the payment just made.
  await expect(field(page, 'Номер телефона')).not.toHaveValue(/950/);
});

test("a policy's number is paid with the hyphen that was typed", async ({ page, enter, bank }) => {
  await enter('demo', formOf('Insurance', 'zontik'));
  await field(page, 'Номер полиса').pressSequentially('1234567-8');
  await button(page, 'Продолжить').click();
  // The sum comes from the vendor here; going on before it has arrived would send an empty field.
  await expect(field(page, 'Сумма')).not.toHaveValue('');
  await button(page, 'Продолжить').click();
  await pay(page);
  await expect(result(page).getByRole('heading')).toHaveText('Платеж принят');
  // The first operation in the books is taken as the latest one. The number is read there and not
  // on the screen, to see that the hyphen reached the bank.
  const [{ vendor }] = (await bank.books<Books>('demo')).operations;
  expect(vendor?.attributes).toMatchObject({ POLICY: '1234567-8' });
});

test('back goes through the steps of a form, then past the search to the payments of the chosen account', async ({
  page,
  enter,
  bank,
}) => {
  const { accounts } = await bank.books<Books>('demo');
  const landing = `/cabinet/payment?srcId=${accounts[0].number}`;
  await enter('demo', landing);
  await button(page, 'Коммунальные услуги').click();
  await button(page, 'Услуга или данные получателя').click();
  await page.locator('search-control input').fill('родник');
  await button(page, 'Водоканал «Родник»').click();
  // The chosen account has to stay in the address even when the vendor is reached through the
  // search.
  await expect(page).toHaveURL(/rodnik\?srcId=/);
  await field(page, 'Лицевой счёт').fill('5104428817');
  await button(page, 'Продолжить').click();
  await expect(field(page, 'Сумма')).toBeVisible();
  // Kept to be compared with the debt of another account further down.
  const debt = await field(page, 'Сумма').inputValue();

  await stepBack(page);
  await expect(field(page, 'Лицевой счёт')).toHaveValue('5104428817');
  await field(page, 'Лицевой счёт').fill('5104421111');
  await button(page, 'Продолжить').click();
  // With a different account number the form must ask for the debt again; the sum of the first
  // account left standing would be a wrong bill.
  await expect(field(page, 'Сумма')).not.toHaveValue(debt);

  // Leaves the whole form at once, while stepBack went back by one step. The search that led here
  // must not come up again either.
  await button(page, 'Отменить').click();
  const vendors = page.getByRole('heading', { name: 'Коммунальные услуги' });
  await expect(vendors).toBeVisible();
  await expect(page.locator('payment-page')).toHaveCount(0);
  // The browser's own Back shows them no second time.
  await page.goBack();
  await expect(page).toHaveURL(landing);
  await button(page, 'Коммунальные услуги').click();
  await expect(vendors).toBeVisible();
  // The application's own way back has to end on the same landing address, with the account still
  // chosen.
  await stepBack(page);
  await expect(page).toHaveURL(landing);
});

test.describe('on an iPhone', () => {
  test.use({ phone: 'ios' });

  test('a swipe leaves the search among vendors for good', async ({ page, enter }) => {
    await enter('demo', '/cabinet/payment');
    await button(page, 'Коммунальные услуги').click();
    await button(page, 'Услуга или данные получателя').click();
    await page.locator('search-control input').fill('родник');
    await expect(button(page, 'Водоканал «Родник»')).toBeVisible();
    await swipe(page);
    await expect(page.getByRole('heading', { name: 'Коммунальные услуги' })).toBeVisible();
    // After the swipe one step back reaches the landing page; had the search stayed in the
    // history, it would come up here instead.
    await stepBack(page);
    await expect(page).toHaveURL('/cabinet/payment');
  });
});

test('a fine is paid in the steps that the service sends', async ({ page, enter, bank }) => {
  await enter('demo', formOf('Group_Gos', 'fines'));
  const before = await balance(bank);
  await field(page, 'Серия и номер').fill('7712345678');
  await button(page, 'Продолжить').click();
  const decree = page.getByRole('combobox', { name: 'Постановление' });
  await expect(decree).toBeVisible();
  // The fields have changed under the button, and nothing else tells a screen reader of it.
  await expect(page.getByRole('heading', { name: 'Платёж' })).toBeFocused();
  // Returning to the first step keeps what was typed, and the service sends its second step again
  // afterwards.
  await stepBack(page);
  await expect(field(page, 'Серия и номер')).toHaveValue('7712345678');
  await button(page, 'Продолжить').click();
  await decree.click();
  await page.getByText('Остановка под знаком').click();
  await button(page, 'Продолжить').click();
  // \s also matches a no-break space, which may separate the thousands.
  await expect(field(page, 'Сумма')).toHaveValue(/2\s250/);
  await expectAccessible(page, 'payment-page');

  await button(page, 'Продолжить').click();
  await expectToConfirm(page, 225_000, 2250);
  // Closing the confirmation must cost nothing and leave the form usable: it opens again with the
  // same sums, and the balance at the end falls by one payment, 225 000 and 2250.
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();
  await expect(confirmation(page)).toHaveCount(0);
  await button(page, 'Продолжить').click();
  await expectToConfirm(page, 225_000, 2250);
  await pay(page);
  await expectPaid(page, 225_000, 2250);
  await expect(button(page, 'В шаблоны')).toHaveCount(0);
  expect(before - (await balance(bank))).toBe(227_250);
});

test('a payment is repeated from the history, and leads back there', async ({
  page,
  enter,
  bank,
}) => {
  // Read before the first of the two payments, so the difference at the end covers both.
  const books = await bank.books<Books>('demo');
  const history = `/cabinet/main/account/${books.accounts[0].number}/history`;
  await enter('demo', formOf('Internet', 'pautinka'));
  await field(page, 'Номер договора').fill('40118826');
  await button(page, 'Продолжить').click();
  await field(page, 'Сумма').fill('100');
  await button(page, 'Продолжить').click();
  await pay(page);
  // The first payment began on a form opened directly and ends on the payments page; the repeated
  // one below has to end in the history it came from.
  await expect(page).toHaveURL('/cabinet/payment');
  await closeResult(page);

  await goTo(page, history);
  await page.locator('statement-item').filter({ hasText: 'Паутинка' }).first().click();
  await button(page, 'Повторить').click();
  // The contract number comes from the old payment, while the sum is entered anew: 690 after 100.
  await expect(field(page, 'Номер договора')).toHaveValue('40118826');
  await button(page, 'Продолжить').click();
  await field(page, 'Сумма').fill('690');
  await button(page, 'Продолжить').click();
  await expectToConfirm(page, 69_000, 0);
  await pay(page);
  await expectPaid(page, 69_000, 0);
  await expect(page).toHaveURL(history);
  expect(balanceOf(books) - (await balance(bank))).toBe(10_000 + 69_000);
});

test.describe('on the phone', () => {
  test.use({ phone: 'android' });

  // Shared by the tests on this phone; the code is typed in as text instead of being held before a
  // camera.
  async function scan(page: Page, code: string): Promise<void> {
    await button(page, 'Оплата по QR').click();
    await page.getByLabel('Текст кода').fill(code);
    await page.getByRole('button', { name: 'Считать' }).click();
  }

  test('a utility is found by the search and paid; the certificate agrees with the books', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', '/cabinet/payment');
    const before = await balance(bank);
    await button(page, 'Поиск').click();
    await expect(page.locator('search-control input')).toBeFocused();
    await page.keyboard.insertText('свет');
    // The query is in lower case, but the mark keeps the letters as the vendor's name has them.
    await expect(button(page, 'Энергосбыт «Светоч»').locator('mark')).toHaveText('Свет');
    await expectAccessible(page, 'smart-search');
    await button(page, 'Энергосбыт «Светоч»').click();

    await field(page, 'Лицевой счёт').fill('5104428817');
    await button(page, 'Реквизиты получателя').click();
    await expect(page.locator('tv-payment-create-info')).toContainText('Корреспондентский счет');
    await expectAccessible(page, 'tv-payment-create-info');
    // The phone's own Back closes the details and has to leave the form beneath them, with the
    // account number still filled in.
    await new PhoneDesk(page).back();
    await button(page, 'Продолжить').click();
    await field(page, 'Сумма').fill('1500,55');
    await field(page, 'Показания счётчика').fill('4821');
    await expectAccessible(page, 'payment-page');
    await button(page, 'Продолжить').click();
    // The fee is 1%: 15.0055 roubles, rounded to 1501 kopecks, for a total of 151 556.
    await expectToConfirm(page, 150_055, 1501);
    await pay(page);
    await expectPaid(page, 150_055, 1501);

    const { path, text } = await certificate(page);
    expect(path).toContain('Справка по платежу на сумму 1500.55₽');
    // One pattern fixes the order as well: total, vendor, sum, fee, account number and meter
    // reading. The s flag lets the dots run across line breaks.
    expect(text).toMatch(/1 515,56.*Энергосбыт «Светоч».*1 500,55.*15,01.*5104428817.*4821/s);
    expect(before - (await balance(bank))).toBe(151_556);
  });

  test('of several bills one is refused and one loses its reply: each has its own outcome', async ({
    page,
    enter,
    bank,
    expectError,
  }) => {
    // The request aborted below leaves a network error in the browser, which has to be announced
    // or the test would fail on it.
    expectError(/net::ERR_/);
    await enter('demo', formOf('CommunalServicesD', 'smart_city'));
    const before = await balance(bank);
    await field(page, 'Единый лицевой счёт').fill('7702189999');
    await button(page, 'Продолжить').click();
    // The checkboxes beside the bills are inputs too, and counting them would shift the places.
    const bills = page.locator('sub-payments input:not([type=checkbox])');
    for (const [place, amount] of ['100,10', '200,20', '150,50', '300'].entries()) {
      await bills.nth(place).fill(amount);
    }
    await expectAccessible(page, 'payment-page');
    await button(page, 'Продолжить').click();
    // The four bills make 750.80, and 1% of that is 7.508, rounded to 751 kopecks.
    await expectToConfirm(page, 75_080, 751);
    await expectAccessible(page, 'payment-confirmation');

    // Must be in place before pay. It picks out the third bill by its total, 150.50 with a fee of
    // 1.51, which is 152.01; other requests pass on. The fetch lets the bank carry out the
    // payment, and the abort then withholds the reply, so the money is gone while the application
    // cannot know it.
    await page.route('**/api/**', async (route) => {
      const sent = route.request().postData() ?? '';
      if (!sent.includes('lyvExecutePayment') || !sent.includes('152.01')) return route.fallback();
      await route.fetch();
      await route.abort();
    });
    await pay(page);
    await expect(result(page).getByRole('heading')).toHaveText('Платеж в обработке');
    await expect(result(page)).toContainText('результат операции неизвестен');
    await expect(result(page)).toContainText('Источник списания');
    const marks = await result(page)
      .locator('dd [role=img]')
      .evaluateAll((all) => all.map((mark) => mark.ariaLabel));
    // The marks follow the order of the bills: the second was refused and the third has lost its
    // reply.
    expect(marks).toEqual(['Оплачено', 'Не оплачено', 'В обработке', 'Оплачено']);
    // Counts just the two bills known to be paid: 100.10 and 300 with fees of 1 and 3 make a fee
    // of 400 and a total of 40 410 kopecks.
    expect(await sumsIn(result(page))).toEqual([400, 40_410]);
    await expectAccessible(page, 'payment-details');

    const { text } = await certificate(page);
    expect(text).toMatch(/404,10.*400,10.*4,00.*100,10.*300,00/s);
    // A certificate must not vouch for a bill that was refused or whose outcome is unknown.
    expect(text).not.toMatch(/200,20|150,50/);
    expect(await bank.calls(EXECUTION)).toHaveLength(4);
    // The books also hold the bill without a reply, 15 201, beyond the 40 410 that the result
    // reports.
    expect(before - (await balance(bank))).toBe(40_410 + 15_201);
  });

  test("a home's scanned bill is paid for the recipient that the client chooses", async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', '/cabinet/payment');
    await scan(page, paymentCodes.home);
    await button(page, 'Гусев Павел Олегович').click();
    await button(page, 'Продолжить').click();
    await pay(page);
    await expect(result(page).getByRole('heading')).toHaveText('Платеж принят');
    const payers = (await bank.calls(EXECUTION)).map(({ fields }) => JSON.stringify(fields));
    // The count comes first, since the check of the names below would also pass on an empty list.
    expect(payers).toHaveLength(4);
    expect(payers.every((bill) => bill.includes('Гусев Павел Олегович'))).toBe(true);
    // The request for the bills has to say that they came from a scanned code.
    expect((await bank.calls('/lyv-vendrix/multi-pay-info-v2')).at(-1)?.fields).toMatchObject({
      Id: expect.any(String),
      ClientInfo: { PaymentType: 'QR' },
    });
  });

  test('a scanned fine is paid in the steps that the service sends', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', '/cabinet/payment');
    const before = await balance(bank);
    await scan(page, paymentCodes.fine);
    // The code fills the first step; the decree still has to be chosen by the client.
    await expect(field(page, 'Серия и номер')).toHaveValue('7712345678');
    await button(page, 'Продолжить').click();
    await page.getByRole('combobox', { name: 'Постановление' }).click();
    await page.getByText('Превышение скорости').click();
    await button(page, 'Продолжить').click();
    await expect(field(page, 'Сумма')).toHaveValue(/750/);
    await button(page, 'Продолжить').click();
    // The fee is 20 roubles here, more than the 1% paid on the larger fine, which would give 7.50.
    await expectToConfirm(page, 75_000, 2000);
    await pay(page);
    await expectPaid(page, 75_000, 2000);
    expect(before - (await balance(bank))).toBe(77_000);
  });

  test('a scanned bill fills the form, and its check names the code', async ({
    page,
    enter,
    bank,
  }) => {
    await enter('demo', '/cabinet/payment');
    const before = await balance(bank);
    await scan(page, paymentCodes.broken);
    // A code without payment details ends in a message, and closing it leaves the client on the
    // payments page, ready to scan again.
    await expect(page.getByText('В этом коде нет реквизитов платежа')).toBeVisible();
    await page.getByRole('dialog').getByRole('button').last().click();
    await expect(page).toHaveURL(/\/cabinet\/payment(\?|$)/);

    await scan(page, paymentCodes.utf8);
    await expect(field(page, 'Сумма')).toHaveValue(/690/);
    // One step back from a scanned form leads to the payments page, not to the scanner.
    await stepBack(page);
    await expect(page).toHaveURL(/\/cabinet\/payment(\?|$)/);

    // Used twice, before and after paying, to compare what the same paper bill leads to. The code
    // fits more than one target, so the client has to choose the vendor.
    const openBill = async () => {
      await scan(page, paymentCodes.windows1251);
      await expect(button(page, 'Единый платёжный документ')).toBeVisible();
      await expectAccessible(page, 'qr-targets-page');
      await button(page, 'Энергосбыт «Светоч»').click();
    };
    await openBill();
    await button(page, 'Продолжить').click();
    // 1% of 1234.56 is 12.3456, rounded to 1235 kopecks; together they make the 124 691 that
    // leaves the account.
    await expectToConfirm(page, 123_456, 1235);
    await pay(page);
    await expectPaid(page, 123_456, 1235);
    // The last check sent to the service has to carry an Id and name the QR code as the origin of
    // the payment.
    expect((await bank.calls('/lyv-vendrix/pupay-check')).at(-1)?.fields).toMatchObject({
      Id: expect.any(String),
      ClientInfo: { PaymentType: 'QR' },
    });
    expect(before - (await balance(bank))).toBe(124_691);

    // The paper still names its sum, but the client reads that it has been paid.
    await closeResult(page);
    await openBill();
    await expect(page.getByText('Сейчас задолженности нет')).toBeVisible();
    await expect(field(page, 'Сумма')).toHaveValue(/1\s234,56/);
  });
});

badEndings('a payment to a vendor', {
  call: EXECUTION,
  // Stops at the open confirmation and returns its button unpressed, since the press is what sends
  // the call named above.
  prepare: async (page) => {
    await goTo(page, formOf('Electricity', 'svetoch'));
    await field(page, 'Лицевой счёт').fill('5104428817');
    await button(page, 'Продолжить').click();
    await field(page, 'Сумма').fill('500,55');
    await button(page, 'Продолжить').click();
    return confirmation(page).getByRole('button', { name: 'Оплатить' });
  },
  measure: balanceOf,
  change: -50_556,
  done: 'Платеж принят',
});

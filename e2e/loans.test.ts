/*
 * Walks the loan pages in a browser and holds what they show against the bank's own books, read
 * through `bank`. A repayment runs from openLoan through startRepayment and typeCode to the
 * confirming button; a restructuring runs through drawUpStatement to the button that sends it.
 * Where money moves, the books are read before and after and the difference is compared in
 * kopecks. The calls of badEndings reuse the same steps, but stop short of the last button and
 * return it.
 */
import type { Page } from '@playwright/test';
import { badge } from '../sandbox/web/png.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch, money } from './main-page.ts';
import { PhoneDesk } from './phone.ts';
import { pullToRefresh } from './pull-to-refresh.ts';
import { shownPage } from './shown-page.ts';
import { goTo, typeCode } from './sign-in.ts';
import { button, shown } from './steps.ts';

type Loan = Books['loans'][number];

/**
 * Places in the demo client's `loans`. The tests rely on this order of the books: a loan put in
 * front of another would silently send a test to the wrong product.
 */
const [MORTGAGE, LOAN, CARD] = [0, 1, 2];
const PAYMENT = 'CB_EARLYPAYMENT';
/**
 * Fits an error message with a 4xx or 5xx status, such as "status of 403". The repayment tests
 * announce it through expectError before they enter.
 */
const REFUSED = /status of [45]\d\d/;

/**
 * Reads the books anew at each call, so the loan is as it stands at that moment. To compare before
 * and after, keep the earlier result.
 */
const loanOf = async (bank: BankDesk, place: number) =>
  (await bank.books<Books>('demo')).loans[place];
const dots = (date: Date | string) => new Date(date).toLocaleDateString('ru-RU');
/** An amount, however its blanks are written. */
const sum = (kopecks: number, mark = '.') =>
  new RegExp(money(kopecks, '810', mark).replace(/ |(?=₽)/g, '\\s?'));

/**
 * The option is looked for by a part of its text, without regard to case, so a short piece of a
 * label is enough as long as it fits one element of the dialog.
 */
async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('dialog').getByText(option).click();
  // Waits for the list to go, since the next step may open a dialog of its own and would otherwise
  // find two.
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/**
 * Counts as opened once the debt of the given loan can be read on the page. The loan must
 * therefore come from fresh books: after a repayment, an object read earlier still carries the old
 * debt and the wait would fail.
 */
async function openLoan(page: Page, loan: Loan): Promise<void> {
  await goTo(page, `/cabinet/main/credit/${loan.id}`);
  await expect(shown(await shownPage(page), 'credit-plates-item')).toContainText(sum(loan.owed));
}

/**
 * The history button stands on the loan's own page, so its return shows that the inner page has
 * been left.
 */
async function stepBack(page: Page): Promise<void> {
  await page.goBack();
  await expect(button(page, 'История операций')).toBeVisible();
}

/** From the loan's page to the dialog of the code. */
async function startRepayment(page: Page, kind: string, amount?: string): Promise<void> {
  // Expects the loan's page to be open already, as openLoan or a closed form leaves it.
  await button(page, 'Погасить досрочно').click();
  await choose(page, 'Вид погашения', kind);
  // A full repayment gives no amount, and the field is then left untouched.
  if (amount) await page.getByRole('textbox', { name: 'Сумма погашения' }).fill(amount);
  // The loan's page has a button of the same name, pressed above, so the search is limited to the
  // form.
  await shown(page, 'credit-early-pay').getByRole('button', { name: 'Погасить досрочно' }).click();
}

/** The open year of the schedule lists what the books plan for it. */
async function expectYear(page: Page, { schedule }: Loan, year: number): Promise<void> {
  // The year is taken in the time zone of the test's own process, as are the dates that `dots`
  // writes.
  const rows = schedule.filter(({ date }) => new Date(date).getFullYear() === year);
  // A list given to toHaveText demands as many rows as it has entries, in the same order, so a
  // missing or surplus payment fails too. Every row must hold the date, the whole payment, its
  // principal, its interest and the remaining debt, one after another. With a principal of 100 000
  // kopecks and interest of 5 000, the first sum sought is that of 105 000. The flag "s" lets the
  // gaps between them span line breaks.
  await expect(shown(page, '.payment-schedule__payment')).toHaveText(
    rows.map(
      ({ date, principal, interest, left }) =>
        new RegExp(
          [
            dots(date),
            ...[principal + interest, principal, interest, left].map((one) => sum(one).source),
          ].join('.*'),
          's',
        ),
    ),
  );
}

for (const [name, place] of [
  ['a mortgage', MORTGAGE],
  ['a loan', LOAN],
] as const) {
  test(`${name} shows its schedule by years, its facts, documents and history`, async ({
    page,
    bank,
    enter,
  }) => {
    await enter('demo');
    const loan = await loanOf(bank, place);
    await openLoan(page, loan);
    await expectAccessible(page);

    await button(page, 'График платежей').click();
    const year = new Date().getFullYear();
    await expectYear(page, loan, year);
    await expectAccessible(page);
    await page.getByRole('tab', { name: String(year + 1) }).click();
    // The year's heading is a button apart from the tab of the same name. Pressing it when it is
    // already open would fold the rows away, hence the look at aria-expanded.
    const next = button(page, String(year + 1));
    // A tab's only year is open by itself.
    if ((await next.getAttribute('aria-expanded')) === 'false') await next.click();
    await expectYear(page, loan, year + 1);
    await stepBack(page);

    await button(page, 'Дополнительная информация').click();
    await expect(shown(page, 'credit-additional-info')).toContainText(sum(loan.sum));
    await expectAccessible(page);
    await stepBack(page);

    await button(page, 'История операций').click();
    const operations = await bank.operations('demo');
    // Takes the first operation in the bank's list that belongs to the loan's account.
    const last = operations.find(({ account }) => account === loan.account);
    await expect(shown(page, 'product-statement')).toContainText('Погашение кредита');
    // The statement shows principal and interest as one sum, with a comma before the kopecks
    // instead of the default point. NaN stands in for a missing operation, because a zero would
    // turn it into a search for an ordinary amount.
    await expect(shown(page, 'product-statement')).toContainText(
      sum((last?.amount ?? NaN) + (last?.interest ?? NaN), ','),
    );
    await expectAccessible(page);
    await stepBack(page);

    await button(page, 'Документы').click();
    // The loan's page has to be out of sight first, or the accessibility check could examine it
    // instead of the documents.
    await expect(button(page, 'История операций')).toBeHidden();
    await expectAccessible(page);
    await button(page, 'Индивидуальные условия договора').click();
    await expect(page.locator('pdf-page').first()).toBeVisible();
  });
}

test('a loan is read anew at a pull, and its history gives a filter and a file', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openLoan(page, await loanOf(bank, LOAN));
  // Counts the calls so far of the two services, in a fixed order that the comparison by place
  // below depends on.
  const reads = () =>
    Promise.all(
      ['CB_GETCREDITINFO_BASE', 'CB_GETDETAILEDCREDITINFO'].map(
        async (service) => (await bank.calls(service)).length,
      ),
    );
  const before = await reads();
  await pullToRefresh(page);
  // Asks for growth in both counts, not for an exact number, so further reads of the same service
  // do no harm.
  expect((await reads()).map((count, place) => count > before[place])).toEqual([true, true]);

  await button(page, 'История операций').click();
  await expect(shown(page, 'product-statement')).toContainText('Погашение кредита');
  await button(page, 'Фильтр').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  // Back must close the filter and leave the history open: the download button pressed next
  // belongs to it.
  await page.goBack();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Скачать выписку').click();
  await expect(page.locator('pdf-page').first()).toBeVisible();
});

test('a credit card shows its grace periods, which together are its debt', async ({
  page,
  bank,
  enter,
}) => {
  // Read before entering, since the card's id is part of the address to start at.
  const card = await loanOf(bank, CARD);
  // The id is put in capitals on purpose, so the page must find the card whatever the case of the
  // address.
  await enter('demo', `/cabinet/main/credit/${card.id.toUpperCase()}`);
  await button(page, 'Льготный период').click();
  // One period is unfolded at the start; the others show no debt until they are opened.
  await expect(shown(page, '.free-periods__debt')).toHaveCount(1);
  await expectAccessible(page);

  const closed = shown(page, 'accordion-item').getByRole('button', { expanded: false });
  // The locator is evaluated anew at each turn, so an opened item drops out of it and `first`
  // moves on to the next. The loop ends because opening one item leaves the others open.
  while (await closed.count()) await closed.first().click();
  const debts = await shown(page, '.free-periods__debt').allTextContents();
  // Dropping everything but digits turns roubles into kopecks: "1 234,56 ₽" becomes 123456. This
  // holds as long as both digits of the kopecks are written out.
  expect(debts.reduce((total, text) => total + Number(text.replace(/\D/g, '')), 0)).toBe(card.owed);

  await button(page, 'Подсказка').first().click();
  await expect(page.getByText(/Определение задолженности: 01\.\d\d\.\d{4}/)).toBeVisible();
});

test("a credit card's facts lead to the account that repays it", async ({ page, bank, enter }) => {
  const card = await loanOf(bank, CARD);
  await enter('demo', `/cabinet/mainpage/credit/${card.id}/info`);
  await button(page, 'Читать полностью').click();
  await expect(button(page, 'Свернуть')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Источник средств погашения кредита' }).click();
  // The client came by an address with "mainpage", and the link has to stay under it instead of
  // switching to "main".
  await expect(page).toHaveURL(`/cabinet/mainpage/account/${card.repaidFrom}`);
});

test('a partial repayment, after a wrong code, lessens debt, schedule and balance', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(REFUSED);
  await enter('demo');
  // Kept whole, since the debt and the balance are both compared with it at the end.
  const before = await bank.books<Books>('demo');
  await openLoan(page, before.loans[LOAN]);
  await startRepayment(page, 'уменьшить платеж', '20000,55');
  // Makes sure that the code is wrong: zeros, unless the bank happened to issue just those.
  await typeCode(page, (await bank.code()) === '0000' ? '1111' : '0000');
  await button(page, 'Подтвердить').click();
  await expect(page.getByRole('dialog')).toContainText('Введен неверный код');
  await button(page, 'Отправить новый код').click();
  // Waits until the form speaks of the new code before the second attempt is typed.
  await expect(page.getByRole('dialog')).toContainText(/нового кода:\s1/);
  await typeCode(page);
  await button(page, 'Подтвердить').click();

  await expect(page.getByRole('dialog')).toContainText(`по состоянию на ${dots(new Date())}`);
  await expect(page.getByRole('dialog')).toContainText(`договоре №${before.loans[LOAN].no}`);
  await expectAccessible(page);
  // Closing the result must also take the form away and lead to the main page, not back to a form
  // that could be sent again.
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(/\/cabinet\/main$/);
  await expect(page.locator('credit-early-pay')).toHaveCount(0);

  const after = await bank.books<Books>('demo');
  // The typed "20000,55" is 2 000 055 kopecks. The debt falls by exactly that, and so does the
  // first account, from which the loan is repaid here.
  expect(before.loans[LOAN].owed - after.loans[LOAN].owed).toBe(2_000_055);
  expect(before.accounts[0].balance - after.accounts[0].balance).toBe(2_000_055);
  const sent = async (service: string) => (await bank.calls(service)).map(({ fields }) => fields);
  // The attempt goes out as a number when a code is ordered and as a string when it is checked.
  // Both must move from 1 to 2 with the second code.
  expect(await sent('CB_EARLYPAYSENDSMS')).toMatchObject([{ TRYING: 1 }, { TRYING: 2 }]);
  expect(await sent('CB_EARLYPAYCHECKSMSCODE')).toMatchObject([{ TRYING: '1' }, { TRYING: '2' }]);
  await expectTilesMatch(page, after);
  // Opened with the new books, so the page must show the lessened debt before the schedule is
  // compared.
  await openLoan(page, after.loans[LOAN]);
  await button(page, 'График платежей').click();
  await expectYear(page, after.loans[LOAN], new Date().getFullYear());
});

test('a full repayment is refused without the money, and closes the loan with it', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(REFUSED);
  await enter('demo');
  await openLoan(page, await loanOf(bank, MORTGAGE));
  await startRepayment(page, 'Полное погашение');
  await expect(page.getByText('На счёте недостаточно средств')).toBeVisible();
  // The lack of money is found before a code is ordered: no request for an SMS has reached the
  // bank.
  expect(await bank.calls('CB_EARLYPAYSENDSMS')).toEqual([]);

  // Amounts are in kopecks, so this adds 5 000 000 roubles.
  await bank.tell('windfall', { client: 'demo', amount: 500_000_000 });
  await enter('demo');
  // Read after the windfall, so that the difference in balance below is the repayment alone.
  const before = await bank.books<Books>('demo');
  await openLoan(page, before.loans[MORTGAGE]);
  await startRepayment(page, 'Полное погашение');
  await typeCode(page);
  await button(page, 'Подтвердить').click();
  await expect(
    page.getByRole('heading', { name: 'Полное досрочное погашение выполнено' }),
  ).toBeVisible();
  await button(page, 'Ок').click();

  const after = await bank.books<Books>('demo');
  expect(before.accounts[0].balance - after.accounts[0].balance).toBe(before.loans[MORTGAGE].owed);
  expect(after.loans[MORTGAGE].owed).toBe(0);
  await expectTilesMatch(page, after);
  await openLoan(page, after.loans[MORTGAGE]);
  // A loan with nothing owed still has its page, but offers no further repayment.
  await expect(button(page, 'Погасить досрочно')).toHaveCount(0);
});

test('nothing is paid once the dialog has been closed during the check', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openLoan(page, await loanOf(bank, LOAN));
  await startRepayment(page, 'сократить срок', '20000');
  await typeCode(page);
  await expectAccessible(page);
  let letThrough = () => {};
  // The function given to a promise runs at once, so `letThrough` is already the real release when
  // the route below is set.
  const isClosed = new Promise<void>((resolve) => (letThrough = resolve));
  // Holds back whatever the page sends to this address until the release, which keeps the check of
  // the code on its way while the dialog is closed.
  await page.route('**/http-json', (route) => isClosed.then(() => route.continue()));
  // The wait begins before the click, or a quick request could be missed. A request without a body
  // has null for postData, hence the optional call.
  const check = page.waitForRequest((request) => !!request.postData()?.includes('CHECKSMSCODE'));
  await button(page, 'Подтвердить').click();
  const request = await check;
  await page.goBack();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  letThrough();
  // Waits for the reply to the check, the moment at which a form still at work would go on to pay.
  await request.response();

  await button(page, 'Посмотреть график').click();
  await expect(page.locator('pdf-page').first()).toBeVisible();
  // Looked at after a further page has opened, which leaves time for a payment to show itself.
  expect(await bank.calls(PAYMENT)).toEqual([]);
});

badEndings('an early repayment', {
  call: PAYMENT,
  // Goes as far as a typed code and returns the confirming button unpressed; its press is what
  // sends the payment.
  prepare: async (page, bank) => {
    await openLoan(page, await loanOf(bank, LOAN));
    await startRepayment(page, 'сократить срок', '20000');
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  // The debt in kopecks: 20 000 roubles repaid lower it by 2 000 000, the `change` below.
  measure: ({ loans }) => loans[LOAN].owed,
  change: -2_000_000,
  done: 'Досрочное гашение произведено',
  // openLoan itself waits for the debt that the books name, so opening the page is the whole
  // check.
  expectScreen: (page, { loans }) => openLoan(page, loans[LOAN]),
});

/** From the main page to the statement, with two scans attached. */
async function drawUpStatement(page: Page, bank: BankDesk): Promise<void> {
  // Starts from any page, since openLoan goes by address. It ends with the press that draws up the
  // statement and waits for no result, because the callers expect different ones.
  await openLoan(page, await loanOf(bank, LOAN));
  await button(page, 'Реструктуризация').click();
  await button(page, 'Оставить заявку').click();
  await choose(page, 'Причина обращения', 'Снижение дохода');
  await page.getByRole('textbox', { name: 'Прежний доход' }).fill('40000');
  await page.getByRole('textbox', { name: 'Нынешний доход' }).fill('30000');
  await choose(page, 'Льготный период', '6 месяцев');
  await page.getByRole('combobox', { name: 'Начало льготного периода' }).click();
  // Picks today in the calendar, so the form gets a date that does not go stale.
  await page.getByRole('dialog').locator('[aria-current=date]').click();
  await page.getByText('Подтверждаю, что сведения верны').click();
  // Both files are made in memory from one and the same picture and differ by name alone, which is
  // what the tests tell them apart by.
  await page.locator('input[type=file]').setInputFiles(
    ['справка.png', 'выписка.png'].map((name) => ({
      name,
      mimeType: 'image/png',
      buffer: badge([0, 0, 0]),
    })),
  );
  await button(page, 'Сформировать заявление').click();
}

/**
 * The applications that have reached the bank, as its control desk lists them.
 */
const applications = (bank: BankDesk) => bank.tell<object[]>('restructurings');

test('a restructuring goes with its scans and its statement, also after a failed upload', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/net::ERR_/);
  await enter('demo');
  await drawUpStatement(page, bank);
  await expect(button(page, 'Отправить заявку в банк')).toBeEnabled();
  await expectAccessible(page);
  // Back leads from the statement to the form, which must still hold its fields and scans.
  await page.goBack();
  // Worked out by the form from the two incomes: (30000 − 40000) / 40000 is −25 percent.
  await expect(page.getByRole('textbox', { name: 'Изменение дохода' })).toHaveValue('-25.0');
  await expect(page.getByText('выписка.png')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Сформировать заявление').click();

  // Set before the press, for the next upload. The reply gets lost, so the page cannot know that
  // the file arrived.
  await bank.next({ match: 'models/lyvFileService server/uploadFile', answer: 'lose-reply' });
  await button(page, 'Отправить заявку в банк').click();
  const failure = page.getByRole('dialog').filter({ hasText: 'заявка не отправлена' });
  await failure.getByRole('button').last().click();
  await expect(failure).toBeHidden();
  await button(page, 'Отправить заявку в банк').click();
  await expect(page.getByText('Заявка успешно отправлена')).toBeVisible();
  await button(page, 'Ок').click();
  await expect(button(page, 'История операций')).toBeVisible();

  // One application with three names: the failed attempt has left neither an application of its
  // own nor a second copy of a scan.
  expect(await applications(bank)).toEqual([
    {
      contract: (await loanOf(bank, LOAN)).no,
      files: [
        'справка.png',
        'выписка.png',
        'Заявление об изменении условий кредитного договора.pdf',
      ],
    },
  ]);

  // The next one begins anew.
  await button(page, 'Реструктуризация').click();
  await button(page, 'Оставить заявку').click();
  await expect(page.getByRole('heading', { name: 'Документы' })).toBeVisible();
  // The scans of the application already sent must not turn up in a new form.
  await expect(page.getByText('выписка.png')).toHaveCount(0);
});

test('only a statement that can be read is sent, and nobody is fetched back from elsewhere', async ({
  page,
  bank,
  enter,
}) => {
  const Value = { ERRORCODE: 0 };
  // Queues one answer for the next fitting call, wrapped in the envelope `data.response`. The
  // calls after it are answered by the bank as usual.
  const answer = (match: string, response: object) =>
    bank.next({ match, answer: 'body', body: { data: { response } } });
  // The first attempt is approved, yet the reply holds nothing beyond an ERRORCODE of 0, and the
  // page must report that no statement was drawn up.
  await answer('CB_CREDITRESTRUCTING', {
    mcp: { Body: { ActionRs: { ActionResult: { Result: 'Approved', Value } } } },
  });
  // Waits in the queue for the second attempt, the first to get as far as a download. The content
  // decodes to plain text, not to a PDF.
  await answer('models/lyvFileService server/downloadFile', {
    success: 'true',
    base64: btoa('no PDF'),
  });
  await enter('demo');
  await drawUpStatement(page, bank);
  await page
    .getByRole('dialog')
    .filter({ hasText: 'Не удалось сформировать заявление' })
    .getByRole('button')
    .last()
    .click();
  await expect(page.getByText('выписка.png')).toBeVisible();

  await button(page, 'Сформировать заявление').click();
  await expect(page.getByText('Не удалось показать заявление')).toBeVisible();
  // What the client cannot read must not be sent either. The third attempt below meets no prepared
  // answer and frees the button.
  await expect(button(page, 'Отправить заявку в банк')).toBeDisabled();
  await page.goBack();
  await button(page, 'Сформировать заявление').click();
  await expect(button(page, 'Отправить заявку в банк')).toBeEnabled();

  // Holds the reply for a second and a half, long enough to leave for another page.
  await bank.next({ match: 'CB_SENDMAILRESTRUCTDOCS', answer: 'late', ms: 1500 });
  await button(page, 'Отправить заявку в банк').click();
  await goTo(page, '/cabinet/main/accounts-and-cards');
  // The result is still told on the page the client has moved to; closing it must leave them
  // there.
  await button(page, 'Ок').click();
  await expect(page.getByText('Заявка успешно отправлена')).toHaveCount(0);
  await expect(page).toHaveURL('/cabinet/main/accounts-and-cards');
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('the button closes either result, and its form with it', async ({ page, bank, enter }) => {
    const phone = new PhoneDesk(page);
    await enter('demo');
    // Lets animations run, so that the back button meets forms that take time to open and close.
    await page.emulateMedia({ reducedMotion: 'no-preference' });
    await drawUpStatement(page, bank);
    await button(page, 'Отправить заявку в банк').click();
    // A trial click waits until the button could be pressed but does not press it. The result is
    // then in place for the phone's back button to close.
    await button(page, 'Ок').click({ trial: true });
    await phone.back();
    await expect(page.locator('.restructuring__statement')).toHaveCount(0);

    // Needs the loan's page beneath: the back button must have closed the result and the form, and
    // nothing more.
    await startRepayment(page, 'сократить срок', '20000');
    // The code comes by SMS, and fills itself in.
    await button(page, 'Подтвердить').click();
    await button(page, 'Ок').click({ trial: true });
    await phone.back();
    await expect(page).toHaveURL(/\/cabinet\/main$/);
    await expect(page.locator('credit-early-pay')).toHaveCount(0);
    await expectTilesMatch(page, await bank.books<Books>('demo'));
    // Going back from the result has not sent the payment a second time.
    expect(await bank.calls(PAYMENT)).toHaveLength(1);
  });
});

badEndings('a restructuring', {
  call: 'CB_SENDMAILRESTRUCTDOCS',
  prepare: async (page, bank) => {
    await drawUpStatement(page, bank);
    return button(page, 'Отправить заявку в банк');
  },
  // The books say nothing of applications, so the first argument is passed over and the bank's
  // list is counted.
  measure: async (_, bank) => (await applications(bank)).length,
  done: 'Заявка успешно отправлена',
  doneElsewhere: null,
});

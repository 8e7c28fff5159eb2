/*
 * Takes applications that the bank has already moved on and has the client sign them, in two steps
 * or as a single contract, depending on the status. Each test first creates the application on the
 * bank's side, then works through the pages, and at the end compares the bank's record of the
 * contract with what the client did. Interrupted signing, a wrong code and a cancelled request lie
 * on the way, and the final success must not be spoilt by them. The last block offers the contract
 * to the shared set of bad endings.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { badEndings } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { goTo, typeCode } from './sign-in.ts';
import { button } from './steps.ts';

interface Case {
  id: string;
  contract?: { isSigned: boolean; mayBeAssigned?: boolean };
}

/**
 * The balance counts in hundredths, unlike the sum with which an application is made.
 */
interface Books {
  accounts: { balance: number }[];
  loans: { sum: number }[];
}

const cases = (bank: BankDesk) => bank.tell<Case[]>('credit-cases');
/**
 * The order names the client and a status but no case, so the tests here give the client a single
 * application.
 */
const move = (bank: BankDesk, status: string) =>
  bank.tell('credit-case', { client: 'demo', status });

/** An application that the bank has moved on to this status. */
async function applied(bank: BankDesk, status: string): Promise<string> {
  const loan = { client: 'demo', program: '1101', sum: 450_000, months: 36 };
  const { id } = await bank.tell<{ id: string }>('credit-application', loan);
  // An application passes through this status before it takes the one the test asks for.
  await move(bank, 'ПРОВЕРЕН');
  await move(bank, status);
  return id;
}

async function confirm(page: Page, code?: string): Promise<void> {
  await typeCode(page, code);
  await button(page, 'Подтвердить').click();
}

/**
 * For the code 0000 this gives 1111, for any other 0000, so the result can never be right by
 * chance.
 */
const wrong = async (bank: BankDesk) => ((await bank.code()) === '0000' ? '1111' : '0000');

test('an approved loan is signed in two steps, and its money comes', async ({
  page,
  bank,
  enter,
}) => {
  const id = await applied(bank, 'НА ОФОРМЛЕНИИ');
  // Taken before the signing, so that the test depends on the difference and not on the balance
  // the client starts with.
  const before = await bank.books<Books>('demo');
  await enter('demo', '/cabinet/main/credits-and-deposits');
  await page.locator('credit-case-dashboard-item-new').getByText('Подписание').click();
  await expect(page.getByText('Одобрено:')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Продолжить').click();

  await expect(page.getByRole('heading', { name: 'Шаг 1 из 2' })).toBeVisible();
  await expect(page.locator('pdf-page').first()).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Прервать подписание документов?')).toBeVisible();
  await expectAccessible(page);
  // The first Back asks whether to stop; the second withdraws that question and leaves the
  // documents open, so they can still be signed.
  await page.goBack();
  await expect(page.getByText('Прервать подписание документов?')).toBeHidden();
  await button(page, 'Подписать').click();
  await confirm(page, await wrong(bank));
  await expect(page.getByRole('dialog')).toContainText('Введен неверный код');
  await button(page, 'Отправить новый код').click();
  await expect(page.getByRole('dialog')).toContainText('Код активен');
  await confirm(page);

  await expect(page.getByRole('heading', { name: 'Шаг 2 из 2' })).toBeVisible();
  await expectAccessible(page);
  await expect(button(page, 'Подписать')).toBeDisabled();
  // This consent is what the bank records as mayBeAssigned.
  await page.getByRole('checkbox', { name: 'Согласие на уступку' }).check();
  await page.getByRole('checkbox', { name: 'Ознакомление' }).check();
  await button(page, 'Подписать').click();
  await confirm(page);
  await expect(page.getByText('Документы по кредиту подписаны')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'На главную').click();
  await expect(page).toHaveURL(/\/cabinet\/main$/);
  expect(await cases(bank)).toMatchObject([
    { id, contract: { isSigned: true, mayBeAssigned: true } },
  ]);

  // Signing alone does not finish the loan: the bank has to take this last step before the books
  // are compared.
  await move(bank, 'ОФОРМЛЕН');
  const after = await bank.books<Books>('demo');
  // 450 000 times 100, as balances are kept in hundredths.
  expect(after.accounts[0].balance - before.accounts[0].balance).toBe(45_000_000);
  await page.getByText('Мои кредиты и вклады').click();
  await expect(page).toHaveURL(/credits-and-deposits/);
  // Compared with the bank's own number of loans, so loans the client had before do not matter;
  // the new one comes last.
  await expect(page.locator('credit-dashboard-item-new')).toHaveCount(after.loans.length);
  await expect(page.locator('credit-dashboard-item-new').last()).toContainText('450 000');
});

/** From the case's page to the code. */
async function conclude(page: Page): Promise<void> {
  // Stops once the code has been requested, which leaves it to the caller to confirm, go back or
  // only type it.
  await button(page, 'Продолжить оформление').click();
  await page.getByText('Общими условиями договора').waitFor();
  for (const name of [/договора потребительского/, /электронного документооборота/]) {
    await page.getByRole('checkbox', { name }).check();
  }
  await button(page, 'Подписать договор').click();
  await button(page, 'Получить код').click();
}

test('a contract is concluded after second thoughts', async ({ page, bank, enter }) => {
  const id = await applied(bank, 'ГОТОВ ДЛЯ ОФОРМЛЕНИЯ');
  await enter('demo', '/cabinet/main/credits-and-deposits');
  await page.locator('credit-case-dashboard-item-new').waitFor();
  // The identifier is written in small letters on purpose of the check: the page must find the
  // case all the same.
  await goTo(page, `/cabinet/mainpage/credit/my-cases/${id.toLowerCase()}`);
  await button(page, 'Продолжить оформление').waitFor();
  await expect(page.getByText('Полная стоимость кредита')).toBeHidden();
  await expectAccessible(page);
  await conclude(page);
  await expect(page.getByRole('dialog')).toContainText('12 34');
  await page.goBack();
  await expect(page.getByText('Кредитный договор не подписан!')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Подписать договор').click();
  // Cancelled before a code was requested, so this attempt does not count in the numbers compared
  // below.
  await button(page, 'Отмена').click();
  await expect(page.getByRole('dialog')).toContainText('Вы останетесь на текущей странице');
  await button(page, 'Ок').click();
  await button(page, 'Подписать договор').click();
  // The consents need no second tick: after the interruption the client only asks for another
  // code.
  await button(page, 'Получить код').click();
  await confirm(page);
  await expect(page.getByText('Документы успешно подписаны')).toBeVisible();
  await expect(page.getByText('Кредитный договор не подписан!')).toHaveCount(0);
  await button(page, 'Ок').click();
  await expect(button(page, 'Подписать договор')).toHaveCount(0);
  await expect(page.getByText('Подписанные Вами индивидуальные условия')).toBeVisible();
  const sent = await bank.calls('CB_CONTRACTSENDSMS');
  // One message from conclude and one from the second request make '1' and '2'. Had the cancelled
  // attempt sent its own, there would be a third.
  expect(sent.map(({ fields }) => (fields as { TRYING: string }).TRYING)).toEqual(['1', '2']);
  // No consent to assignment was ticked on this path, hence false, where signing in two steps gave
  // true.
  expect(await cases(bank)).toMatchObject([
    { id, contract: { isSigned: true, mayBeAssigned: false } },
  ]);
  await page.goBack();
  await expect(page.getByText('Ожидает зачисления')).toBeVisible();
});

badEndings('a contract of a loan', {
  call: 'CB_CONTRACTCHECKSMSCODE',
  prepare: async (page, bank) => {
    const id = await applied(bank, 'ГОТОВ ДЛЯ ОФОРМЛЕНИЯ');
    await goTo(page, `/cabinet/mainpage/credit/my-cases/${id}`);
    await conclude(page);
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  // The case exists before the test presses anything, so only signed contracts are counted: none
  // before, one after a success.
  measure: async (_, bank) =>
    (await cases(bank)).filter(({ contract }) => contract?.isSigned).length,
  done: 'Документы успешно подписаны',
});

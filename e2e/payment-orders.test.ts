/*
 * Plays a client who pays by bank details, and checks the screen, the request sent and the bank's
 * books against each other. A test enters the payee, bank first, reads the check dialog and hands
 * it to payAsShown, which confirms, gives the code and returns the fields that the bank got. Those
 * fields carry what the dialog does not print, so the tests match them afterwards. Balances in the
 * books are in kopecks. The last block stops just before the final button, because badEndings has
 * to press it under its own conditions.
 */
import type { Page } from '@playwright/test';
import { organisations } from '../sandbox/areas/payment-orders/organisations.ts';
import { paymentCodes } from '../sandbox/areas/vendors/codes.ts';
import { accountAt } from '../sandbox/books/numbers.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings, CODE_ANSWER } from './bad-endings.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch } from './main-page.ts';
import { ORDER, payAsShown, pick } from './payment-order-steps.ts';
import { goTo, typeCode } from './sign-in.ts';
import { button, choose, dialog, DONE, expectIn, field, send, tap } from './transfer-steps.ts';

const PAGE = '/cabinet/transfer/payment-order';
const FIELDS = 'models/lyvPaymentService server/GetPaymentOrderFields';
const BEREG = '044599708';
const PERSON = accountAt(BEREG, '40817', '00000042581');
/**
 * Payees are taken by position: index 1 is the branch, and 4, 5 and 6 are the kindergarten, the
 * tax service and the customs. Reordering the list in the sandbox changes who is paid here without
 * any type error.
 */
const [, branch, , , kindergarten, taxService, customs] = organisations;

/**
 * The BIC is both the query and the text that the suggestion must hold. Once the account is in
 * too, the form can learn from the bank which further fields this payee needs, so the tests fill
 * those after this call.
 */
async function enterPayee(page: Page, bic: string, account: string): Promise<void> {
  await pick(page, 'БИК банка получателя', bic, bic);
  await field(page, 'Счет получателя').fill(account);
}

test('money goes by bank details to a person, to a company with VAT, and to oneself without a fee', async ({
  page,
  bank,
  enter,
}) => {
  // Read before the first payment, since the end of the test compares the balance over all three.
  const before = await bank.books<Books>('demo');
  await enter('demo', '/cabinet/transfer');
  await tap(page, 'Перевод по реквизитам');
  await tap(page, 'По реквизитам');
  await enterPayee(page, BEREG, PERSON);
  await field(page, 'ФИО получателя').fill('Сорокин Андрей Николаевич');
  await expectAccessible(page);
  await send(page, '1000');
  await expectIn(page, ORDER, 'Платеж физическому лицу', 'Комиссия30,00 ₽');
  await expectAccessible(page);
  // No purpose and no VAT were entered, so the purpose matched here is the form's own default.
  // FIELD_60 stays "0" for a payment to somebody else, unlike in the transfer to oneself below.
  expect(await payAsShown(page, bank, '1 000', 'Сорокин Андрей Николаевич')).toMatchObject({
    RECIPIENT_TYPE: 'physical',
    PAYMENT_DIRECTION: 'INDIVIDUAL',
    FIELD_17: PERSON,
    FIELD_24: 'Перевод собственных средств',
    FIELD_60: '0',
    FIELD_482: '0',
  });
  await tap(page, 'Вернуться на главную');

  await goTo(page, PAGE);
  // Must be set before the payee is entered, as that is what makes the form ask for its fields.
  // Eight digits at 250 ms apiece take about two seconds, so the answer, late by 1.5 seconds,
  // arrives in the middle of the typing.
  await bank.next({ match: FIELDS, answer: 'late', ms: 1500 });
  await enterPayee(page, branch.bic, branch.account);
  // The client types on while the bank decides which fields there are.
  await field(page, 'Сумма').pressSequentially('12345678', { delay: 250 });
  await expect(page.getByRole('combobox', { name: 'ИНН получателя' })).toBeVisible();
  // All eight digits have to survive the arrival of the new fields; a form drawn anew would lose
  // the focus or some of them. The sum must not be pushed out of view either.
  await expect(field(page, 'Сумма')).toHaveValue('12 345 678');
  await expect(field(page, 'Сумма')).toBeInViewport();
  await pick(page, 'ИНН получателя', branch.inn, branch.name);
  // Nobody typed the KPP: it comes with the suggestion picked for the INN.
  await expect(page.locator('payment-order')).toContainText(`КПП ${branch.kpp}`);
  await page.getByText('НДС', { exact: true }).click();
  await choose(page, 'Ставка НДС', '20%');
  await send(page, '1234,56');
  await expectIn(page, ORDER, 'Платеж юридическому лицу', 'НДС20%');
  // The VAT goes out unrounded: 20% of 1234.56 is 246.912, with three decimals.
  expect(await payAsShown(page, bank, branch.name)).toMatchObject({
    FIELD_16: branch.name,
    FIELD_103: branch.kpp,
    FIELD_24: 'Оплата по договору',
    NDS_AMOUNT: '246.912',
    NDS_PERCENTAGE: '20',
  });
  await tap(page, 'Вернуться на главную');

  await goTo(page, PAGE);
  await enterPayee(page, BEREG, PERSON);
  // With the blank that a phone puts behind a suggested word.
  await field(page, 'ФИО получателя').fill('соколова м.а. ');
  // Leaving the field brings up the offer. The name was typed in lower case, with initials and a
  // trailing blank, and still has to be recognised as the client's own; accepting the offer then
  // puts the full name in its place.
  await field(page, 'ФИО получателя').blur();
  await expectIn(page, 'Переводите себе?', 'перевести без комиссии');
  await tap(page, 'Перевести без комиссии');
  await expect(field(page, 'ФИО получателя')).toHaveValue('Соколова Мария Андреевна');
  await page.getByRole('combobox', { name: 'Назначение платежа' }).click();
  // This purpose is the client's own wording and not a suggestion, so the list is closed instead
  // of an option being picked. FIELD_24 below shows that the text was kept.
  await field(page, 'Назначение платежа').fill('На ремонт дачи');
  await tap(page, 'Закрыть');
  await send(page, '500');
  await expectIn(page, ORDER, 'Комиссия0 ₽');
  const sent = await payAsShown(page, bank, 'Соколова');
  expect(sent).toMatchObject({
    FIELD_24: 'На ремонт дачи',
    FIELD_482: '1',
    FIELD_60: expect.stringMatching(/^\d{12}$/),
  });
  // Payer and payee are one person, so the same twelve-digit number stands in both fields.
  expect(sent['FIELD_61']).toBe(sent['FIELD_60']);
  await tap(page, 'Вернуться на главную');

  const after = await bank.books<Books>('demo');
  // In kopecks: 1000 with a fee of 30 makes 103 000, 1234.56 with a fee of 30 makes 126 456, and
  // 500 to oneself costs no fee.
  expect(before.accounts[0].balance - after.accounts[0].balance).toBe(103_000 + 126_456 + 50_000);
  await expectTilesMatch(page, after);
});

test('a bill of a kindergarten is paid by its UIN, and a past payment is repeated to another bank', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  // The treasury has no logo.
  expectError(/BankBIK\/017003944/);
  await enter('demo', PAGE);
  await enterPayee(page, kindergarten.bic, kindergarten.account);
  await pick(page, 'ИНН получателя', kindergarten.inn, 'Детский сад');
  // This UIN is one the form turns down: it points to the taxpayer's own service and keeps the
  // button disabled although the sum is filled in. Replacing the UIN alone lifts the block.
  await field(page, 'УИН').fill('18200000000000000013');
  await pick(page, 'Назначение платежа', 'Родительская плата за май', 'Родительская');
  await field(page, 'Сумма').fill('3200');
  await expect(page.getByText('только в личном кабинете налогоплательщика')).toBeVisible();
  await expect(button(page, 'Перевести')).toBeDisabled();
  await field(page, 'УИН').fill('07301234567890123456');
  await send(page, '3200');
  await expectIn(page, ORDER, 'Платеж в бюджетную организацию', 'Комиссия0 ₽');
  expect(await payAsShown(page, bank, 'Детский сад')).toMatchObject({
    IS_BUDGET_PAYMENT: true,
    FIELD_22: '07301234567890123456',
    FIELD_22_ROLE: 'UIN',
  });
  await tap(page, 'Вернуться на главную');

  // The past payment is looked up in the bank's data, so its account, message and INN are compared
  // with whatever the sandbox holds and are not repeated here.
  const lessons = (await bank.operations('demo')).find(
    ({ title }) => title === 'Школа иностранных языков',
  );
  await goTo(page, `/cabinet/main/account/${lessons?.account}/history`);
  await page.locator('.filter-options__period').click();
  // The period is widened to a year before the search, so that an older payment is found as well.
  await tap(page, 'Год');
  await page.getByPlaceholder('Поиск по операциям').fill('Школа иностранных');
  await tap(page, 'Найти');
  await page.locator('statement-item').first().click();
  await tap(page, 'Повторить');
  await expect(field(page, 'Сумма')).toHaveValue(/4 800/);
  await expect(page.locator('payment-order')).toContainText('ООО «Школа иностранных языков»');
  const account = accountAt(BEREG, '40702', '00000003415');
  // Changing the account throws away the INN that the repeated payment had brought along, and the
  // button stays disabled until one is picked again. The sum and the purpose are kept, as the
  // fields sent below show.
  await enterPayee(page, BEREG, account);
  // A new account may be anybody's.
  await expect(page.getByRole('combobox', { name: 'ИНН получателя' })).toHaveText('Введите ИНН');
  await expect(button(page, 'Перевести')).toBeDisabled();
  await pick(page, 'ИНН получателя', lessons?.party?.inn ?? '', 'Школа');
  await tap(page, 'Перевести');
  expect(await payAsShown(page, bank, '4 800')).toMatchObject({
    Amount: '4800',
    FIELD_13: 'Банк «Берег»',
    FIELD_14: BEREG,
    FIELD_16: lessons?.party?.name,
    FIELD_17: account,
    FIELD_24: lessons?.message,
    FIELD_61: lessons?.party?.inn,
  });
  // A payment begun from the history leads back to the history and not to the main page.
  await expect(page).toHaveURL(/account\/\d+\/history/);
});

test('an account, a tax and a customs duty are paid on the fixed forms', async ({
  page,
  bank,
  enter,
}) => {
  // On these forms the bank's field has another label, so enterPayee does not fit.
  const bankOf = async (bic: string) => pick(page, 'БИК (14)', bic, bic);
  await enter('demo', `${PAGE}/create`);
  await field(page, 'Сумма').fill('700');
  await field(page, 'ФИО получателя').fill('Сорокин Андрей Николаевич');
  await field(page, 'Счёт получателя').fill(PERSON);
  // A payee without an INN is entered as "0". Being a non-empty string, it counts as a value in
  // payAsShown, so the check has to show it.
  await field(page, 'ИНН получателя').fill('0');
  await bankOf(BEREG);
  await field(page, 'Назначение платежа').fill('Возврат долга');
  await expectAccessible(page);
  await tap(page, 'Перевести');
  expect(await payAsShown(page, bank, 'Возврат долга')).toMatchObject({
    Comment: 'Без описания',
    FIELD_13: 'Банк «Берег»',
    NDS_AMOUNT: '0',
  });
  await tap(page, 'Вернуться на главную');

  // The third value is the ground of payment, which the test never enters: the form has to show it
  // by itself once the other fields are filled.
  for (const [payee, kbk, ground] of [
    [taxService, '18210601020041000110', 'ТП'],
    [customs, '15311009000011000180', '00'],
  ] as const) {
    await goTo(page, `${PAGE}/create/tax`);
    await field(page, 'Сумма').fill('2500');
    await field(page, 'ИНН плательщика').fill('0');
    await field(page, 'Наименование юр. лица').fill(payee.name);
    await field(page, 'Счёт получателя').fill(payee.account);
    await field(page, 'ИНН получателя').fill(payee.inn);
    await field(page, 'КПП').fill(payee.kpp ?? '');
    await bankOf(payee.bic);
    await field(page, 'Назначение платежа').fill('Платёж в бюджет');
    await pick(page, 'Код бюджетной классификации', kbk, kbk);
    await field(page, 'Код УИН').fill('07301234567890123456');
    await pick(page, 'ОКТМО', '1701000', '1701000');
    await choose(page, 'Статус плательщика', '13');
    await expect(page.getByRole('combobox', { name: 'Показатель основания' })).toContainText(
      ground,
    );
    // The customs form asks for one more code, which is sent as FIELD_107; for the tax the same
    // field goes out as "0".
    if (payee === customs) await field(page, 'Код таможенного органа').fill('10702000');
    else await expectAccessible(page);
    await tap(page, 'Перевести');
    expect(await payAsShown(page, bank, payee.name)).toMatchObject({
      IS_BUDGET_PAYMENT: true,
      FIELD_106: ground,
      FIELD_107: ground === '00' ? '10702000' : '0',
    });
    await tap(page, 'Вернуться на главную');
  }
});

test.describe('on a phone', () => {
  test.use({ phone: 'android' });

  test('a scanned bill of nobody in the catalogue is paid by its details', async ({
    page,
    bank,
    enter,
  }) => {
    await enter('demo', '/cabinet/payment');
    await button(page, 'Оплата по QR').click();
    // The code is given as text, in place of a picture from the camera.
    await page.getByLabel('Текст кода').fill(paymentCodes.noVendor);
    await page.getByRole('button', { name: 'Считать' }).click();
    // The code is read by two services, and then the form keeps to itself for a while.
    await field(page, 'Сумма').waitFor();
    await expect(field(page, 'Сумма')).toHaveValue(/4 800/);
    await tap(page, 'Перевести');
    // Nothing was typed into the form, so the sum, the payee and the purpose all come from the
    // code.
    expect(await payAsShown(page, bank, 'Стройдвор')).toMatchObject({
      Amount: '4800',
      FIELD_16: 'ООО «Стройдвор»',
      FIELD_24: 'Оплата по счёту № 17',
    });
  });
});

badEndings('a payment by bank details', {
  call: CODE_ANSWER,
  // Goes as far as the typed code and returns the button that sends it, without pressing it.
  // payAsShown cannot be used here, as it would complete the payment.
  prepare: async (page) => {
    await goTo(page, PAGE);
    await enterPayee(page, BEREG, PERSON);
    await field(page, 'ФИО получателя').fill('Сорокин Андрей Николаевич');
    await send(page, '100');
    await dialog(page, ORDER).getByRole('button', { name: 'Подтвердить' }).click();
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  // The payment of 100 with its fee of 30 takes 13 000 kopecks from the first account.
  measure: ({ accounts }) => accounts[0].balance,
  change: -13_000,
  done: DONE,
  doneElsewhere: null,
});

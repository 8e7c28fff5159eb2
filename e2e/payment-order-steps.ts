import type { Page } from '@playwright/test';
import type { BankDesk } from './bank.ts';
import { expect } from './journey.ts';
import { dialog, DONE, expectIn, field, giveCode, lastOperation } from './transfer-steps.ts';

const EXECUTE = 'models/PaymentOrders server/executePayment';
export const ORDER = 'Новое платёжное поручение';

/** Searches in a field with suggestions, and takes the one that holds these words. */
export async function pick(
  page: Page,
  label: string,
  query: string,
  option: string,
): Promise<void> {
  await page.getByRole('combobox', { name: label }).click();
  await field(page, label).last().fill(query);
  await page.getByRole('option').filter({ hasText: option }).first().click();
  await expect(page.getByRole('listbox')).toHaveCount(0);
}

const kopecksIn = (text: string) =>
  Math.round(Number(text.replace(/[^\d,]/g, '').replace(',', '.')) * 100);

/** The rows that the check has to show of a request, in their order, but for the direction and the fee. */
function rowsOf(sent: Record<string, unknown>): unknown[] {
  const [number, type] = String(sent['FIELD_108'] ?? '')
    .split(';')
    .reverse();
  const rows = [
    ['Получатель', sent['FIELD_16']],
    ['Счёт получателя платежа', sent['FIELD_17']],
    ['ИНН получателя платежа', sent['FIELD_61']],
    ['КПП получателя платежа', sent['FIELD_103']],
    ['Название банка', sent['FIELD_13']],
    ['БИК', sent['FIELD_14']],
    ['Корреспондентский счет', sent['FIELD_15']],
    ['Назначение платежа', sent['FIELD_24']],
    ['НДС', `${String(sent['NDS_PERCENTAGE'] ?? 0)}%`],
    ['Код бюджетной классификации', sent['FIELD_104']],
    ['Код УИН', sent['FIELD_22']],
    ['Код ОКТМО', sent['FIELD_105']],
    ['Статус плательщика', sent['FIELD_101']],
    ['Показатель основания платежа', sent['FIELD_106']],
    ['Дата', sent['FIELD_107']],
    ['Тип документа', type],
    ['Номер документа', number],
    ['Дата документа', sent['FIELD_109']],
    ['Источник списания', sent['SourceAccount']],
    ['Сумма перевода', Math.round(Number(sent['Amount']) * 100)],
  ];
  return rows.filter(([, value]) => value);
}

/**
 * Confirms the check, gives the code and waits for the result with these texts. What the check has
 * shown is what the bank gets, no more and no less, and what its books say afterwards.
 */
export async function payAsShown(
  page: Page,
  bank: BankDesk,
  ...done: string[]
): Promise<Record<string, unknown>> {
  const check = dialog(page, ORDER);
  await check.getByRole('button', { name: 'Подтвердить' }).click({ trial: true });
  const names = await check.locator('dt').allInnerTexts();
  // Below the name of an own account stands its number.
  const values = (await check.locator('dd').allInnerTexts()).map((one) => one.replace(/.*\n/, ''));
  const rows = names.map((name, index) => [name, values[index]]);
  // Its words are the application's own.
  const shown = rows.filter(([name]) => name !== 'Направление платежа');
  const [amount, fee] = shown.splice(-2).map(([, sum]) => kopecksIn(sum));
  expect(names.slice(-2)).toEqual(['Сумма перевода', 'Комиссия']);

  const former = await lastOperation(bank);
  const before = (await bank.calls(EXECUTE)).length;
  await check.getByRole('button', { name: 'Подтвердить' }).click();
  await giveCode(page);
  await expectIn(page, DONE, ...done);
  const calls = await bank.calls(EXECUTE);
  expect(calls).toHaveLength(before + 1);
  const sent = calls.at(-1)?.fields as Record<string, unknown>;
  expect([...shown, ['Сумма перевода', amount]], 'what the check has shown').toEqual(rowsOf(sent));

  const paid = await lastOperation(bank);
  expect(paid.id).not.toBe(former.id);
  expect(paid, "the bank's books").toMatchObject({
    account: sent['SourceAccount'],
    amount: -(amount + fee),
    way: 'details',
    message: sent['FIELD_24'],
    party: { name: sent['FIELD_16'], account: sent['FIELD_17'], bic: sent['FIELD_14'] },
  });
  return sent;
}

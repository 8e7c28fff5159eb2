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

/** The rows of the check, by the fields in which they are sent. */
const sentAs: Record<string, string> = {
  Получатель: 'FIELD_16',
  'Счёт получателя платежа': 'FIELD_17',
  'ИНН получателя платежа': 'FIELD_61',
  'КПП получателя платежа': 'FIELD_103',
  'Название банка': 'FIELD_13',
  БИК: 'FIELD_14',
  'Корреспондентский счет': 'FIELD_15',
  'Назначение платежа': 'FIELD_24',
  'Код бюджетной классификации': 'FIELD_104',
  'Код УИН': 'FIELD_22',
  'Код ОКТМО': 'FIELD_105',
  'Статус плательщика': 'FIELD_101',
  'Показатель основания платежа': 'FIELD_106',
  Дата: 'FIELD_107',
  'Дата документа': 'FIELD_109',
  'Источник списания': 'SourceAccount',
};

const kopecksIn = (text: string) =>
  Math.round(Number(text.replace(/[^\d,]/g, '').replace(',', '.')) * 100);

/** What the check has to show of a request, but for the direction and the fee. */
function rowsOf(sent: Record<string, unknown>): Record<string, unknown> {
  const [number, type] = String(sent['FIELD_108'] ?? '')
    .split(';')
    .reverse();
  const rows = {
    ...Object.fromEntries(Object.entries(sentAs).map(([row, name]) => [row, sent[name]])),
    НДС: `${String(sent['NDS_PERCENTAGE'] ?? 0)}\u00a0%`,
    'Тип документа': type,
    'Номер документа': number,
    'Сумма перевода': Math.round(Number(sent['Amount']) * 100),
  };
  return Object.fromEntries(Object.entries(rows).filter(([, value]) => value));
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
  const rows = Object.fromEntries(names.map((name, index) => [name, values[index]]));
  const { 'Сумма перевода': amount, Комиссия: fee, Итого: total, ...shown } = rows;
  // Its words are the application's own.
  delete shown['Направление платежа'];

  expect(kopecksIn(total)).toBe(kopecksIn(amount) + kopecksIn(fee));

  const former = await lastOperation(bank);
  const before = (await bank.calls(EXECUTE)).length;
  await check.getByRole('button', { name: 'Подтвердить' }).click();
  await giveCode(page);
  await expectIn(page, DONE, ...done);
  const calls = await bank.calls(EXECUTE);
  expect(calls).toHaveLength(before + 1);
  const sent = calls.at(-1)?.fields as Record<string, unknown>;
  expect({ ...shown, 'Сумма перевода': kopecksIn(amount) }, 'what the check has shown').toEqual(
    rowsOf(sent),
  );

  const paid = await lastOperation(bank);
  expect(paid.id).not.toBe(former.id);
  expect(paid, "the bank's books").toMatchObject({
    account: sent['SourceAccount'],
    amount: -kopecksIn(total),
    way: 'details',
    message: sent['FIELD_24'],
    party: { name: sent['FIELD_16'], account: sent['FIELD_17'], bic: sent['FIELD_14'] },
  });
  return sent;
}

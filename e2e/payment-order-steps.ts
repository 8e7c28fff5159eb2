import type { Page } from '@playwright/test';
import type { BankDesk } from './bank.ts';
import { expect } from './journey.ts';
import { dialog, field } from './transfer-steps.ts';

export const EXECUTE = 'models/PaymentOrders server/executePayment';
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

/** Confirms the check. What it has shown is what the bank gets, no more and no less. */
export async function confirmAsShown(page: Page, bank: BankDesk): Promise<Record<string, unknown>> {
  const check = dialog(page, ORDER);
  await check.getByRole('button', { name: 'Подтвердить' }).click({ trial: true });
  const names = await check.locator('dt').allInnerTexts();
  const values = await check.locator('dd').allInnerTexts();
  const shown = Object.fromEntries(names.map((name, index) => [sentAs[name], values[index]]));
  delete shown['undefined'];

  const before = (await bank.calls(EXECUTE)).length;
  await check.getByRole('button', { name: 'Подтвердить' }).click();
  await expect.poll(async () => (await bank.calls(EXECUTE)).length).toBe(before + 1);
  const sent = (await bank.calls(EXECUTE)).at(-1)?.fields as Record<string, unknown>;
  const named = Object.entries(sent).filter(
    ([name, value]) => value && Object.values(sentAs).includes(name),
  );
  expect(shown, 'what the check has shown').toEqual(Object.fromEntries(named));
  return sent;
}

import type { Page } from '@playwright/test';
import { cardNumber } from '../sandbox/books/numbers.ts';
import type { BankDesk } from './bank.ts';
import { expect } from './journey.ts';
import type { Books } from './main-page.ts';
import { goTo, typeCode } from './sign-in.ts';

export const DONE = 'Операция прошла успешно';
export const CHECK = 'Проверьте введенные данные';
export const FOREIGN_CARD = cardNumber('220070', '5206');
export const PARTNER_CARD = cardNumber('220220', '3015');

export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' }).filter({ visible: true });

export const tap = (page: Page, name: string | RegExp) => button(page, name).last().click();

export const dialog = (page: Page, text: string) =>
  page.getByRole('dialog').filter({ hasText: text });

export const field = (page: Page, label: string) =>
  page.getByLabel(label).and(page.locator('input, textarea')).filter({ visible: true });

export async function choose(page: Page, label: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: label }).click();
  await page.getByRole('option', { name: option }).click();
}

/** Enters the amount and taps the form's button. */
export async function send(page: Page, amount: string, name = 'Перевести'): Promise<void> {
  // The form takes nothing until the last dialog has gone; a tap waits for that.
  await field(page, 'Сумма').click();
  await field(page, 'Сумма').fill(amount);
  await tap(page, name);
}

/** From the page "Кому" on, with a typed phone or card. */
export async function enterTarget(page: Page, number: string): Promise<void> {
  await goTo(page, '/cabinet/transfer/select-target');
  // The page empties its field on the way in. Before that, a tap goes through to it: the former page
  // takes none while it is still sliding in.
  await page.locator('transfer-select-target.ion-page:not(.ion-page-invisible)').waitFor();
  await field(page, 'Номер телефона или карты').click();
  await field(page, 'Номер телефона или карты').pressSequentially(number);
  await tap(page, 'Продолжить');
}

export async function giveCode(page: Page, code?: string): Promise<void> {
  await typeCode(page, code);
  await tap(page, 'Подтвердить');
}

export async function giveWrongCode(page: Page, bank: BankDesk): Promise<void> {
  await page.getByRole('group', { name: 'Код' }).waitFor();
  await giveCode(page, (await bank.code()) === '0000' ? '1111' : '0000');
}

/** The newest line of a client's books. */
export async function lastOperation(bank: BankDesk, login = 'demo') {
  return (await bank.books<Books>(login)).operations[0];
}

/** The dialog holds these texts; every kind of blank counts alike. */
export async function expectIn(page: Page, title: string, ...texts: string[]): Promise<void> {
  for (const text of texts) await expect(dialog(page, title)).toContainText(text);
}

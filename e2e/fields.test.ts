import type { Locator } from '@playwright/test';
import { expect, test } from './journey.ts';

/** The text of a field with its caret as "|". */
const shown = (field: Locator): Promise<string> =>
  field.evaluate((element: HTMLInputElement) => {
    const { value, selectionStart } = element;
    return `${value.slice(0, selectionStart ?? 0)}|${value.slice(selectionStart ?? 0)}`;
  });

test.beforeEach(async ({ open }) => {
  await open('/dev-tools/fields');
});

test('a phone number keeps its shape and caret while it is corrected', async ({ page }) => {
  const phone = page.getByLabel('Телефон', { exact: true });
  await phone.click();
  await phone.pressSequentially('9135551234');
  expect(await shown(phone)).toBe('+7 (913) 555-12-34|');
  for (let step = 0; step < 8; step++) await phone.press('ArrowLeft');
  await phone.press('Backspace');
  expect(await shown(phone)).toBe('+7 (913) |55-12-34');
  await phone.press('6');
  expect(await shown(phone)).toBe('+7 (913) 6|55-12-34');
  await phone.press('ControlOrMeta+a');
  await phone.press('Delete');
  expect(await shown(phone)).toBe('+7 (|');
  await phone.pressSequentially('89135551234');
  expect(await shown(phone)).toBe('+7 (913) 555-12-34|');
});

test('a pasted number is fitted when it is Russian, and refused aloud when it is not', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const paste = async (field: Locator, text: string): Promise<void> => {
    await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
    await field.press('ControlOrMeta+a');
    await field.press('ControlOrMeta+v');
  };
  for (const label of ['Телефон', 'Телефон с кодом страны']) {
    const phone = page.getByLabel(label, { exact: true });
    for (const text of ['8 (900) 111-22-33', '+7 900 111-22-33', '9001112233']) {
      await phone.fill('');
      await paste(phone, text);
      expect(await shown(phone)).toBe('+7 (900) 111-22-33|');
    }
    await expect(phone).not.toHaveAttribute('aria-invalid');
    await paste(phone, '+375 29 111-22-33');
    expect(await shown(phone)).toBe('+7 (900) 111-22-33|');
    await expect(phone).toHaveAccessibleDescription('Неверный формат номера телефона');
  }
  const account = page.getByLabel('Номер счёта');
  await paste(account, '40817 810 9 0000 0000001');
  expect(await shown(account)).toBe('40817810900000000001|');
});

test('a field that the browser fills is understood, focus or not', async ({ page }) => {
  const phone = page.getByLabel('Телефон', { exact: true });
  await phone.evaluate((element: HTMLInputElement) => {
    element.value = '+79001112233';
    element.dispatchEvent(new Event('input', { bubbles: true }));
  });
  await expect(phone).toHaveValue('+7 (900) 111-22-33');
});

test('dates and cards are corrected in the middle', async ({ page }) => {
  const date = page.getByLabel('Дата');
  await date.pressSequentially('12042024');
  for (let step = 0; step < 5; step++) await date.press('ArrowLeft');
  await date.press('Backspace');
  await date.press('5');
  expect(await shown(date)).toBe('12.05.|2024');

  const card = page.getByLabel('Карта');
  await card.pressSequentially('4111111111111111');
  expect(await shown(card)).toBe('4111 1111 1111 1111|');
  for (let step = 0; step < 15; step++) await card.press('ArrowLeft');
  await card.press('Delete');
  await card.press('2');
  expect(await shown(card)).toBe('4111 2|111 1111 1111');
});

test('a secret is revealed in place and hides itself', async ({ page }) => {
  const password = page.getByLabel('Пароль', { exact: true });
  await password.click();
  await password.press('Home');
  await password.press('ArrowRight');
  await page.getByRole('button', { name: 'Показать' }).first().click();
  await expect(password).toHaveAttribute('type', 'text');
  await expect(password).toBeFocused();
  await password.press('X');
  await expect(password).toHaveValue('sXecret12');
  const hidden = page.getByLabel('Скрытый номер');
  await expect(hidden).toHaveValue('40****************01');
  await hidden.click();
  await expect(hidden).toHaveValue('40817810900000000001');
});

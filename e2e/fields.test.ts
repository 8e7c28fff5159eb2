import { expect, test } from './journey.ts';
import { autofill, paste, shown } from './typing.ts';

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
}) => {
  for (const label of ['Телефон', 'Телефон с кодом страны']) {
    const phone = page.getByLabel(label, { exact: true });
    for (const text of ['+7 900 111-22-33', '9001112233', '8 (900) 111-22-33']) {
      await phone.fill('');
      await paste(phone, text);
      expect(await shown(phone)).toBe('+7 (900) 111-22-33|');
    }
    for (let place = 0; place <= 4; place++) {
      await phone.fill('');
      await phone.press('Home');
      for (let step = 0; step < place; step++) await phone.press('ArrowRight');
      await phone.press('ControlOrMeta+v');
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
  const card = page.getByLabel('Карта');
  await paste(card, '8600-1234-5678-9012');
  expect(await shown(card)).toBe('8600 1234 5678 9012|');
});

test('a field that the browser fills is understood, focus or not', async ({ page }) => {
  const phone = page.getByLabel('Телефон', { exact: true });
  await autofill(phone, '+79001112233');
  await expect(phone).toHaveValue('+7 (900) 111-22-33');
  const card = page.getByLabel('Карта');
  await autofill(card, '2200123456789019');
  await expect(card).toHaveValue('2200 1234 5678 9019');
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

test('a code takes its digits however they come', async ({ page }) => {
  const code = page.getByLabel('Код', { exact: true });
  await code.pressSequentially('8a12');
  await code.press('ArrowLeft');
  await code.press('Backspace');
  expect(await shown(code)).toBe('8|2');
  await code.blur();
  await expect(code).toHaveAccessibleDescription('Введите в поле 4 цифры');
  await paste(code, 'Код: 80 47');
  expect(await shown(code)).toBe('8047|');
  await code.blur();
  await autofill(code, '1593');
  await expect(code).toHaveValue('1593');
  await expect(code).not.toHaveAttribute('aria-invalid');
});

test('fields of one model show one text, each under its own label', async ({ page, open }) => {
  await open('/dev-tools/controls');
  await page.getByRole('link', { name: 'text-control', exact: true }).click();
  const fields = page.locator('[data-name="Text"]').getByLabel('Лейбл');
  await expect(fields).toHaveCount(4);
  await fields.nth(1).fill('Одно на всех');
  for (const field of await fields.all()) await expect(field).toHaveValue('Одно на всех');
  await open('/dev-tools/controls/text');
  await expect(page.getByText('запросили несуществующий контрол')).toBeVisible();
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

import { expect, test } from './journey.ts';
import { autofill, paste, shown } from './typing.ts';

test.beforeEach(async ({ open }) => {
  await open('/dev-tools/payment');
});

test('an amount keeps its caret among the digits while it is corrected', async ({ page }) => {
  const amount = page.getByLabel('Сумма перевода');
  const sent = page.getByLabel('Перевод', { exact: true });
  await amount.click();
  await amount.pressSequentially('1850');
  const steps = [
    ['ArrowLeft ArrowLeft ArrowLeft', '1 |850', '1850'],
    ['Backspace 2', '2| 850', '2850'],
    ['Delete 0', '2 0|50', '2050'],
    ['ControlOrMeta+a 1 0 0 0 Home ArrowRight', '1| 000', '1000'],
    ['2', '12| 000', '12000'],
    ['3 4', '1 234| 000', '1234000'],
    ['Backspace', '123| 000', '123000'],
    ['x', '123| 000', '123000'],
    ['. 5', '123,5|0', '123.5'],
    ['7 9', '123,57|', '123.57'],
    ['Home 0', '|123,57', '123.57'],
    ['Delete Delete Delete', '0|,57', '0.57'],
    ['8', '8|,57', '8.57'],
    ['Delete', '8|57', '857'],
  ];
  for (const [keys, text, value] of steps) {
    for (const key of keys.split(' ')) await page.keyboard.press(key);
    expect(await shown(amount), keys).toBe(text);
    await expect(sent).toHaveText(value);
  }
  await page.keyboard.press('Enter');
  await expect(amount).not.toBeFocused();
  await expect(amount).toHaveValue('857,00');

  // Whoever comes back by the keyboard types over the whole amount.
  await page.getByRole('button', { name: '+ 100' }).first().focus();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('42');
  await expect(sent).toHaveText('42');
});

test('a pasted or filled amount is read to the kopeck, and the balance is its limit', async ({
  page,
}) => {
  const amount = page.getByLabel('Сумма перевода');
  const sent = page.getByLabel('Перевод', { exact: true });
  for (const [text, typed, value] of [
    ['5.678,90', '5 678,90|', '5678.9'],
    ['1,234.56', '1 234,56|', '1234.56'],
    ['5\u00a0678,90 руб.', '5 678,90|', '5678.9'],
    ['руб. 1500', '1 500|', '1500'],
  ]) {
    await paste(amount, text);
    expect(await shown(amount)).toBe(typed);
    await expect(sent).toHaveText(value);
  }
  await page.getByRole('button', { name: '+ 500' }).first().click();
  await expect(amount).toHaveValue('2 000');
  await expect(amount).toBeFocused();

  await amount.blur();
  await autofill(amount, '184320.6');
  await expect(amount).toHaveValue('184 320,60');
  await expect(amount).toHaveAccessibleDescription(/может быть не более 184320\.57/);
  await page.getByRole('button', { name: 'Всю сумму' }).click();
  await expect(amount).toHaveValue('184 320,57');
  await expect(sent).toHaveText('184320.57');
  await expect(amount).not.toHaveAttribute('aria-invalid');
});

test('the largest amount fits a narrow phone, and a dragged sum is sent when it is let go', async ({
  page,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const largest = page.getByLabel('Самая большая');
  await expect(largest).toHaveValue('9 876 543 210 987,65');
  expect(await largest.evaluate((field) => field.scrollWidth - field.clientWidth)).toBe(0);

  const sum = page.getByRole('textbox', { name: 'Сумма кредита' });
  const sent = page.getByLabel('Кредит', { exact: true });
  const slider = page.getByRole('slider', { name: 'Сумма кредита' });
  await slider.hover();
  await page.mouse.down();
  await expect(sum).not.toHaveValue('750 000');
  await expect(sent).toHaveText('750000');
  await page.mouse.up();
  await expect(sent).toHaveText((await sum.inputValue()).replaceAll(' ', ''));
});

test('the longest amount is seen whole, also in text of double size', async ({ page }) => {
  const longest = page.getByRole('textbox', { name: 'Самая большая' });
  const hidden = () => longest.evaluate((field) => field.scrollWidth - field.clientWidth);
  await expect.poll(hidden).toBe(0);
  await page.addStyleTag({ content: '* { text-size-adjust: 200% !important }' });
  await expect.poll(hidden).toBe(0);
});

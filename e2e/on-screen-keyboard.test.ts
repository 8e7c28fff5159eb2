/*
 * Imitates an on-screen keyboard by lowering the viewport after a field is tapped, then checks
 * that the page stays usable in the height that is left. One group looks at the amount field on
 * three screen sizes, the last test at the sign-in button.
 */
import { expect, test } from './journey.ts';
import { button, field } from './transfer-steps.ts';

/** Phones, and the height that their keyboard leaves to the page. */
const phones = [
  { width: 390, height: 844, left: 500 },
  { width: 360, height: 640, left: 330 },
  { width: 844, height: 390, left: 190 },
];

for (const { width, height, left } of phones) {
  test(`with ${left} px beside the keyboard, the amount is typed in sight`, async ({
    page,
    enter,
  }) => {
    await page.setViewportSize({ width, height });
    await enter('demo', '/cabinet/transfer/payment-order/create-new');
    const amount = field(page, 'Сумма');
    // Probes two points, 6 px inside the top and bottom edges: for a field from 100 to 140 these
    // are 106 and 134. A point that is covered or outside the viewport yields another element or
    // null, and the check fails.
    const isWholeInView = () =>
      amount.evaluate((input) => {
        const { left: start, top, bottom } = input.getBoundingClientRect();
        return [top + 6, bottom - 6].every(
          (y) => document.elementFromPoint(start + 16, y) === input,
        );
      });
    // What watches the keyboard comes a moment after the page.
    await expect(async () => {
      // Each retry restores the full height first, since the shrinking has to follow the tap.
      await page.setViewportSize({ width, height });
      await amount.tap();
      await page.setViewportSize({ width, height: left });
      expect(await isWholeInView()).toBe(true);
    }).toPass();
  });
}

test('one tap on "Войти" is enough with the keyboard open', async ({ page, open, expectError }) => {
  expectError(/status of 400/);
  await page.setViewportSize({ width: 360, height: 640 });
  await open();
  await page.getByText('По логину').tap();
  await page.getByLabel('Логин', { exact: true }).fill('demo');
  await page.getByLabel('Пароль', { exact: true }).tap();
  await page.setViewportSize({ width: 360, height: 330 });
  await page.keyboard.type('wrong');
  // A tap by coordinates does not scroll, so the button is brought into view before it is
  // measured.
  await button(page, 'Войти').scrollIntoViewIfNeeded();
  const box = await button(page, 'Войти').boundingBox();
  if (!box) throw new Error('The button is not to be seen');
  // Where the tab bar comes back once the field has lost the focus.
  await page.touchscreen.tap(box.x + box.width / 2, box.y + box.height - 4);
  await expect(page.getByText('Неверный логин или пароль')).toBeVisible();
});

import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';

const frames = (page: Page) => page.getByRole('dialog');

/** A code modal, over it a list, and over both an error. */
async function openThree(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Код', exact: true }).click();
  await page.getByRole('button', { name: 'Открыть список' }).click();
  await page.getByRole('button', { name: 'Вызвать ошибку' }).click();
  await expect(page.getByRole('dialog', { name: 'Операция не удалась' })).toBeVisible();
  await expect(frames(page)).toHaveCount(3);
}

test('the browser goes back through an error and two modals to the page below, then on', async ({
  page,
  open,
}) => {
  await open('/dev-tools/buttons');
  await page.getByRole('button', { name: 'Меню' }).click();
  await page.getByRole('link', { name: 'Окна и сообщения' }).click();
  await openThree(page);

  for (const title of ['Банк получателя', 'Подтверждение']) {
    await page.goBack();
    await expect(page.getByRole('dialog', { name: title })).toBeVisible();
    await expect(page).toHaveURL(/modals$/);
  }
  await page.goBack();
  await expect(frames(page)).toHaveCount(0);
  await expect(page).toHaveURL(/modals$/);
  await expect(page.getByRole('button', { name: 'Код', exact: true })).toBeVisible();

  await page.goBack();
  await expect(page).toHaveURL(/buttons$/);
});

test('on the very first page of a visit, Back closes what lies over it and does not leave', async ({
  page,
  open,
}) => {
  await open('/dev-tools/modals');
  await openThree(page);
  for (const left of [2, 1, 0]) {
    await page.goBack();
    await expect(frames(page)).toHaveCount(left);
    await expect(page).toHaveURL(/modals$/);
  }
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test('keyboard focus stays in the topmost modal and returns to where it was', async ({
  page,
  open,
}) => {
  await open('/dev-tools/modals');
  const opener = page.getByRole('button', { name: 'Код', exact: true });
  await opener.focus();
  await page.keyboard.press('Enter');
  const modal = page.getByRole('dialog', { name: 'Подтверждение' });
  await expect(modal).toBeFocused();
  for (let step = 0; step < 8; step++) {
    await page.keyboard.press('Tab');
    const outside = await page.evaluate(
      () => !document.activeElement?.matches('body, [role="dialog"] *, [role="dialog"]'),
    );
    expect(outside, 'focus has left the modal').toBe(false);
  }
  await page.keyboard.press('Escape');
  await expect(modal).toHaveCount(0);
  await expect(opener).toBeFocused();
});

import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';

test.describe('an Android phone', () => {
  test.use({ phone: 'android' });

  test('stays the phone it is through a restart', async ({ page, open }) => {
    await open();
    const phone = new PhoneDesk(page);
    await phone.set({ biometrics: 'face' });
    await phone.restart();

    expect(new URL(page.url()).search).toBe('');
    expect(await phone.settings()).toMatchObject({ biometrics: 'face' });
  });

  test('covers the application while it is in the background', async ({ page, open }) => {
    await open();
    const phone = new PhoneDesk(page);
    await phone.pause();
    await phone.push('Зачислено 1 500 ₽');
    await page.getByRole('button', { name: 'Зачислено 1 500 ₽' }).click();
    await expect(page.getByRole('button', { name: 'Приложение свёрнуто' })).toBeHidden();

    // Nobody listens to the back button on this page yet: the phone ends the application.
    await phone.back();
    await page.getByRole('button', { name: 'Приложение закрыто' }).click();
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  });
});

test('a browser loads nothing of the emulated phone', async ({ page, open }) => {
  await open();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  expect(await page.evaluate(() => 'phone' in globalThis)).toBe(false);
});

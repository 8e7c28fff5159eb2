import { expect, test } from './journey.ts';

test('a newcomer sees the sign-in page', async ({ page, open }) => {
  await open();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
});

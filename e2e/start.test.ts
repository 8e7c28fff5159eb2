import { expect, test } from './journey.ts';

test('the application says that it could not start, and starts at the next try', async ({
  page,
  open,
  expectError,
}) => {
  expectError(/404/);
  await page.route('**/settings/*.json', (route) => route.fulfill({ status: 404 }), { times: 1 });
  await open();
  await expect(page.getByRole('alert')).toContainText('Не удалось запустить приложение');
  await page.getByRole('button', { name: 'Повторить попытку' }).click();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
});

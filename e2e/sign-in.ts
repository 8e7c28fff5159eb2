import type { Page } from '@playwright/test';
import { demoClients } from '../sandbox/demo-clients.ts';

/** Signs a demo client in on the open sign-in page; ends when the bank has let them in. */
export async function signIn(page: Page, login: string): Promise<void> {
  const client = demoClients.find((one) => one.login === login);
  if (!client) throw new Error(`There is no demo client "${login}"`);
  await page.getByText('По логину').click();
  await page.getByLabel('Логин', { exact: true }).fill(login);
  await page.getByLabel('Пароль', { exact: true }).fill(client.password);
  await page.getByRole('button', { name: 'Войти' }).click();
  await page.waitForURL('**/cabinet/**');
}

import { expect, type Page } from '@playwright/test';
import { demoClients } from '../sandbox/demo-clients.ts';
import { BankDesk } from './bank.ts';

/**
 * Signs a demo client in on the open sign-in page, with the code when the bank asks for one, and
 * ends in the cabinet.
 */
export async function signIn(page: Page, login: string): Promise<void> {
  const client = demoClients.find((one) => one.login === login);
  if (!client) throw new Error(`There is no demo client "${login}"`);
  await sendPassword(page, login, client.password);

  const isIn = () => /\/cabinet\/|\/account\/pincode/.test(page.url());
  const code = page.getByRole('group', { name: 'Код' });
  // On a phone the SMS may fill the code in at any moment, and the fields are gone then.
  await expect(async () => {
    if (!isIn() && (await code.isVisible())) await typeCode(page, undefined, 2000);
    expect(isIn(), 'the client is signed in').toBe(true);
  }).toPass({ intervals: [200] });
  if (page.url().includes('/account/pincode')) await keepPin(page);
  await page.waitForURL('**/cabinet/**');
}

export async function sendPassword(page: Page, login: string, password: string): Promise<void> {
  await page.getByText('По логину').click();
  await page.getByLabel('Логин', { exact: true }).fill(login);
  await page.getByLabel('Пароль', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Войти' }).click();
}

/** Types the newest code, or this one, into the open dialog. */
export async function typeCode(page: Page, code?: string, timeout?: number): Promise<void> {
  const first = page.getByRole('group', { name: 'Код' }).getByRole('textbox').first();
  await first.waitFor({ timeout });
  await first.fill(code ?? (await new BankDesk(new URL(page.url()).origin).code()), { timeout });
}

/** There is no page for choosing a PIN yet, so it goes straight into the emulated phone's store. */
async function keepPin(page: Page): Promise<void> {
  await page.evaluate(`(async () => {
    const key = 'USER_CREDENTIALS_STORE_KEY';
    const record = JSON.parse(await phone.secure.get(key));
    await phone.secure.set(key, JSON.stringify({ ...record, Pin: '2580', PinLength: 4 }));
  })()`);
  await page.getByRole('button', { name: 'На главную' }).click();
}

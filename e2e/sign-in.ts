import { expect, type Page } from '@playwright/test';
import { demoClients } from '../sandbox/demo-clients.ts';
import { BankDesk } from './bank.ts';

/** What `signIn` chooses on a phone. */
export const PIN = '2580';

/**
 * Signs a demo client in on the open sign-in page, with the code when the bank asks for one, and
 * ends in the cabinet.
 */
export async function signIn(page: Page, login: string): Promise<void> {
  const client = demoClients.find((one) => one.login === login);
  if (!client) throw new Error(`There is no demo client "${login}"`);
  await sendPassword(page, login, client.password);
  await passCode(page);
  if (page.url().includes('/account/pincode')) await choosePin(page);
  await page.waitForURL('**/cabinet/**');
}

/** Gives the code if the bank asks for one, and waits for the page behind the door. */
export async function passCode(page: Page): Promise<void> {
  const isIn = () => /\/cabinet\/|\/account\/pincode/.test(page.url());
  const code = page.getByRole('group', { name: 'Код' });
  // On a phone the SMS may fill the code in at any moment, and the fields are gone then.
  await expect(async () => {
    if (!isIn() && (await code.isVisible())) await typeCode(page, undefined, 2000);
    expect(isIn(), 'the client is signed in').toBe(true);
  }).toPass({ intervals: [200] });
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

/** Types these digits into the keypad, once it is empty and takes them. */
export async function typePin(page: Page, pin = PIN): Promise<void> {
  await page.getByText('Введено цифр: 0 из').waitFor({ state: 'attached' });
  // One tap waits until nothing covers the keys; the rest need not.
  await page.getByRole('button', { name: pin[0], exact: true }).click();
  await page.keyboard.type(pin.slice(1));
}

/** Types a new PIN, and once more when asked to. */
export async function choosePin(page: Page, pin = PIN): Promise<void> {
  await typePin(page, pin);
  await page.getByRole('heading', { name: 'Повторите код доступа' }).waitFor();
  await typePin(page, pin);
}

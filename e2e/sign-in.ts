import { expect, type Page } from '@playwright/test';
import { demoClients } from '../sandbox/demo-clients.ts';
import type { RunningBank } from '../sandbox/server.ts';
import { TestClient } from '../sandbox/test-client.ts';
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

/**
 * Opens an address as a signed-in client. A browser takes over a session opened at the bank; a
 * phone lets nobody in without a PIN, so there the way leads through the form.
 */
export async function enterCabinet(
  page: Page,
  bank: RunningBank,
  login: string,
  path = '/cabinet/main',
  phone?: string,
): Promise<void> {
  if (phone) {
    await page.goto(`${bank.url}/?phone=${phone}`);
    await signIn(page, login);
    if (path !== '/cabinet/main') await goTo(page, path);
    return;
  }
  const client = new TestClient(bank);
  await client.signIn(login);
  const { sessionId, customerId } = client;
  await page.context().addCookies([{ name: 'bank_session', value: sessionId, url: bank.url }]);
  const handOver = await page.addInitScript(
    (kept) => {
      for (const [key, id] of Object.entries(kept)) {
        sessionStorage.setItem(`myApp_storage__${key}`, JSON.stringify(id));
      }
    },
    { SESSION_ID_STORAGE_KEY: sessionId, CUSTOMER_ID_STORAGE_KEY: customerId },
  );
  await page.goto(bank.url + path);
  // A later start finds only what the application itself has left.
  await handOver.dispose();
  await page.locator('app-root .ion-page:not(.ion-page-invisible)').first().waitFor();
}

/** From the main page, through the settings. */
export async function signOut(page: Page): Promise<void> {
  await page.locator('.profile').click();
  await page.getByRole('button', { name: 'Выход', exact: true }).click();
  await expect(page).toHaveURL(/\/account\/login/);
}

/** Opens an address within the running application: after a new start a phone would ask for the PIN. */
export async function goTo(page: Pick<Page, 'evaluate'>, path: string): Promise<void> {
  await page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** Gives the code if the bank asks for one, and waits for the page behind the door. */
export async function passCode(page: Page): Promise<void> {
  const isIn = () => /\/cabinet\/|\/account\/(pincode|set-new-password)/.test(page.url());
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
  const first = page
    .getByRole('group', { name: 'Код' })
    .getByRole('textbox')
    .or(page.getByRole('textbox', { name: 'Код', exact: true }))
    .first();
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

/*
 * Plays an app update on a simulated Android phone, once forced and once merely suggested.
 * `release` answers the app's request for version settings, and `PhoneDesk` decides how downloads
 * end, which version is installed and when the app restarts. The critical version makes the
 * difference: at 8.0.0 it blocks an installed 8.0.0, at 0.1 it leaves the client free to go on.
 * The steps within a test build on each other, since a downloaded package or a failure carries
 * over into the next step.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { signIn } from './sign-in.ts';
import { button } from './steps.ts';

test.use({ phone: 'android' });
// Several downloads and restarts each.
test.slow();

/** The bank offers version 9.0.0 as a package of its own. */
async function release(page: Page, criticalVersion: string): Promise<void> {
  const json = {
    actualVersion: '9.0.0',
    criticalVersion,
    app_url_download: 'https://bank.example/bank-9.0.0.apk',
    available_playstore: 'false',
  };
  // Takes effect only for requests made afterwards, so both tests call this before they open the
  // app.
  await page.route('**/settings_update.json', (route) => route.fulfill({ json }));
}

test('an outdated version opens nothing but its update, until that is installed', async ({
  page,
  open,
}) => {
  const phone = new PhoneDesk(page);
  await release(page, '8.0.0');
  await open();
  // Without a screen lock the start goes straight for the sign-in page.
  await phone.set({ installedVersion: '8.0.0', download: 'stalls', screenLock: false });
  // The restart makes the app start anew with the version just set. Installed and critical version
  // are equal here, so reaching the critical one is not enough to get in.
  await phone.restart();
  await expect(page.getByText('Текущая версия приложения 8.0.0')).toBeVisible();
  await phone.set({ screenLock: true });
  await phone.restart();
  await expect(page.getByText('Текущая версия приложения 8.0.0')).toBeVisible();
  // The update page stands in front without its own address showing, so the address cannot be used
  // to tell that it is open.
  expect(page.url()).not.toContain('critical-update');

  await test.step('a download is stopped, fails, and succeeds', async () => {
    await button(page, 'Загрузить').click();
    await expect(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '50');
    await button(page, /Остановить загрузку/).click();
    await button(page, 'Загрузить').click();
    await expect(page.getByRole('progressbar')).toBeVisible();
    // Changed while the second download is stalled: that running download fails, and the button to
    // start one comes back.
    await phone.set({ download: 'fails' });
    await expect(button(page, 'Загрузить')).toBeVisible();
    await phone.set({ download: 'succeeds' });
    await button(page, 'Загрузить').click();
    await button(page, 'Установить').click();
  });

  await test.step('the permission is refused, then given, and the installer is cancelled', async () => {
    await expect(page.getByText('Разрешите установку', { exact: true })).toBeVisible();
    await button(page, 'Понятно').click();
    // Refusing the permission must lead back to the explanation, from where it can be asked for
    // again.
    await button(page, 'Запретить').click();
    await button(page, 'Понятно').click();
    await button(page, 'Разрешить').click();
    await expect(page.getByText('Нажмите установить на следующем экране')).toBeVisible();
    await button(page, 'Понятно').click();
    await button(page, 'Отмена').click();
    await expect(page.getByText('Не удалось обновить приложение')).toBeVisible();
  });

  // The first step back only takes the message away. The second closes the app, as there is no
  // other page to return to.
  await phone.back();
  await expect(page.getByText('Не удалось обновить приложение')).toBeHidden();
  await phone.back();
  await expect(page.getByText('Приложение закрыто')).toBeVisible();

  await test.step('the package waits through a restart, and the new version lets the client in', async () => {
    await phone.restart();
    // No download comes before this: the package from before the restart is still there to
    // install.
    await button(page, 'Установить').click();
    await button(page, 'Понятно').click();
    // The app and the phone's installer both have a button of this name, so the search is narrowed
    // to the installer's dialog.
    await page
      .getByRole('dialog')
      .filter({ hasText: 'Установить версию 9.0.0?' })
      .getByRole('button', { name: 'Установить' })
      .click();
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  });
});

test('a suggested update can wait, and the banner follows it through every failure', async ({
  page,
  open,
}) => {
  const phone = new PhoneDesk(page);
  const banner = page.locator('update-banner').getByRole('button');
  // Far below the installed version, so the update is offered but not forced.
  await release(page, '0.1');
  await open();
  await phone.set({ installs: true, download: 'stalls' });
  await signIn(page, 'demo');
  await expect(banner).toContainText('Обновите приложение');

  await test.step('later: the client looks and goes on without it', async () => {
    await banner.click();
    await expect(page).toHaveURL('/cabinet/main/update-suggestion');
    await expect(page.getByText('Вышла новая версия')).toBeVisible();
    await phone.back();
    await expect(page.getByText('Вышла новая версия')).toBeHidden();
    await expect(banner).toContainText('Нажмите, чтобы узнать подробнее');
  });

  await test.step('the download goes on behind the main page, and fails', async () => {
    await banner.click();
    await button(page, 'Загрузить').click();
    await phone.back();
    await expect(banner.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '50');
    // The client is back on the main page while the download stands at 50. Its failure has to
    // reach the banner there.
    await phone.set({ download: 'fails' });
    await expect(banner).toContainText('Ошибка загрузки обновления');
  });

  await test.step('a package that somebody else has signed never reaches the installer', async () => {
    await phone.set({ download: 'forged' });
    // After a failure, a tap on the banner starts the download again; once the package is there,
    // the next tap goes on to installing it.
    await banner.click();
    await expect(banner).toContainText('Обновление скачано');
    await banner.click();
    await button(page, 'Понятно').click();
    await expect(banner).toContainText('Ошибка загрузки обновления');
    expect(await phone.settings()).toMatchObject({ downloadedVersion: '' });
  });

  await phone.set({ download: 'succeeds' });
  await banner.click();
  await expect(banner).toContainText('Обновление скачано');
  await banner.click();
  await button(page, 'Понятно').click();
  await button(page, 'Отмена').click();
  // Cancelling the installer opens a page of its own. Going back leads to the main page, where the
  // banner now speaks of a failed installation and no longer of a failed download.
  await expect(page).toHaveURL('/cabinet/main/update-failed');
  await phone.back();
  await expect(page).toHaveURL('/cabinet/main');
  await expect(banner).toContainText('Ошибка установки обновления');
});

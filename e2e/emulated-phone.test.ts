/*
 * Puts the emulated phone itself to the test: it remembers its settings, covers and closes the
 * application, and answers as its panel tells it, while an ordinary browser gets none of it. On a
 * small screen the tests steer it through PhoneDesk. In a wide window the application runs in an
 * iframe next to a panel, so the two are addressed apart. Settings and stored data carry on from
 * step to step, which makes the order of steps matter.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { PIN } from './sign-in.ts';

test.describe('an Android phone', () => {
  test.use({ phone: 'android' });

  test('stays the phone it is through a restart', async ({ page, open }) => {
    await open();
    const phone = new PhoneDesk(page);
    await phone.set({ biometrics: 'face' });
    await phone.restart();

    // The address has no query after the restart, so the kind of phone cannot come from there and
    // has to be remembered.
    expect(new URL(page.url()).search).toBe('');
    expect(await phone.settings()).toMatchObject({ biometrics: 'face' });
  });

  test('covers the application while it is in the background', async ({ page, open }) => {
    await open();
    const phone = new PhoneDesk(page);
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
    await phone.pause();
    // The message arrives while the application is covered. Tapping it has to bring the
    // application back, so the cover must be gone afterwards.
    await phone.push('Зачислено 1 500 ₽');
    await page.getByRole('button', { name: 'Зачислено 1 500 ₽' }).click();
    await expect(page.getByRole('button', { name: 'Приложение свёрнуто' })).toBeHidden();

    // Nothing lies behind the sign-in page: Back ends the application.
    await phone.back();
    await page.getByRole('button', { name: 'Приложение закрыто' }).click();
    await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  });
});

test.describe('in a wide window', () => {
  test.use({ phone: 'android', viewport: { width: 1280, height: 900 }, isMobile: false });

  test('the panel decides what the phone answers, and shows what it holds', async ({
    page,
    open,
  }) => {
    // Triples the time limit, as this one test includes two restarts and a full sign-in.
    test.slow();
    await open('/dev-tools/device');
    const screen = page.frameLocator('iframe');
    const panel = page.getByRole('complementary');
    // Taps the named buttons in order, those of the page and those of the phone's own dialogs
    // alike, then waits for the answer. A wrong finger followed by the right one, for example, has
    // to end in Готово.
    const answers = async (taps: string[], answer: string): Promise<void> => {
      for (const name of taps) await screen.getByRole('button', { name, exact: true }).click();
      await expect(screen.getByRole('status', { name: 'Ответ' })).toContainText(answer);
    };

    await answers(['Проверить биометрию', 'Чужой палец', 'Приложить палец'], 'Готово');
    await panel.getByLabel('Биометрия').selectOption('Заблокирована');
    await answers(['Проверить биометрию'], 'Слишком много попыток');
    await answers(['Сосчитать контакты', 'Разрешить'], 'Готово 12');
    // The permission was granted inside the phone, and the panel has to follow: settings go both
    // ways.
    await expect(panel.getByLabel('Контакты')).toHaveValue('allowed');

    await answers(['Сохранить файл'], '/Download/Rekvizity.txt');
    const download = page.waitForEvent('download');
    await panel.getByRole('link', { name: 'Rekvizity.txt' }).click();
    expect(readFileSync(await (await download).path(), 'utf8')).toContain('Счёт 40817');
    await answers(['Поделиться файлом', 'Отмена'], 'false');
    await answers(['Поделиться текстом', 'Отправить'], 'true');
    // The array form fixes the count at one, so the file whose sharing was cancelled must not be
    // listed.
    await expect(panel.getByText('Отправлено:')).toHaveText([/Счёт 40817/]);
    await panel.getByLabel('Файлы').selectOption('Нечем открыть');
    await answers(['Открыть файл'], 'Отказ');

    for (const name of ['SMS', 'Push']) {
      await panel.getByLabel('Текст сообщения').fill(`Пришло ${name}`);
      await panel.getByRole('button', { name }).click();
      await screen.getByRole('button', { name: `Пришло ${name}` }).click();
    }

    await panel.getByRole('button', { name: 'Перезапустить' }).click();
    await screen.getByText('По логину').click();
    await screen.getByLabel('Логин', { exact: true }).fill('second');
    await screen.getByLabel('Пароль', { exact: true }).fill('Second-2026');
    await screen.getByRole('button', { name: 'Войти' }).click();
    await panel.getByText('USER_CREDENTIALS_STORE_KEY').waitFor();
    await expect(panel).toContainText('"Login":"second"');

    // The code is entered twice under two headings. Waiting for the heading keeps the digits of
    // the second round from running into the first.
    for (const step of ['Придумайте код доступа', 'Повторите код доступа']) {
      await expect(screen.getByRole('heading', { name: step })).toBeVisible();
      for (const name of PIN) await screen.getByRole('button', { name, exact: true }).click();
    }
    await expect(screen.getByRole('button', { name: 'Главная' })).toBeVisible();
    await panel.getByLabel('Биометрия').selectOption('Лицо');
    // The face and the switch are set before the restart, so that the next start asks for a face
    // and leads to the main page without a login or code.
    await panel.getByLabel('Вход по биометрии').check();
    await panel.getByRole('button', { name: 'Перезапустить' }).click();
    await screen.getByRole('button', { name: 'Показать лицо' }).click();
    await expect(screen.getByRole('button', { name: 'Главная' })).toBeVisible();
  });
});

test('a browser loads nothing of the emulated phone', async ({ page, open }) => {
  await open();
  await expect(page.getByRole('heading', { name: 'Вход' })).toBeVisible();
  // The in operator looks for the name alone, so even a global left undefined would be found.
  expect(await page.evaluate(() => 'phone' in globalThis)).toBe(false);
});

/*
 * Checks the period picker and the date picker by touch, typing, pasting and keyboard. The clock
 * stands still at one moment for the whole file, so today, the closed days and the presets are
 * fixed and the expected dates can be written out. The helpers look inside the open dialog without
 * naming it, which is why one picker has to be closed before the next is opened. Results are read
 * in two places: the field as the client sees it, and the value the form holds.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './journey.ts';

const field = (page: Page, name: string) => page.getByRole('combobox', { name });
const sheet = (page: Page) => page.getByRole('dialog');
const button = (page: Page, name: string) => sheet(page).getByRole('button', { name, exact: true });
/**
 * A day's accessible name begins with its date and a comma, and may go on with words such as
 * начало периода. The anchor matters: without it 5 марта 2024 would also match the 15th and the
 * 25th.
 */
const day = (page: Page, date: string) =>
  sheet(page).getByRole('gridcell', { name: new RegExp(`^${date},`) });
/** What the form holds for the field of this name. */
const held = (page: Page, name: string) => page.locator(`[data-value="${name}"]`);

/**
 * Takes the dates as shown; iso reverses their parts, so 29.02.2024 becomes 2024-02-29. The held
 * period runs from the first second of the first day to the last second of the last, which
 * includes both days in full.
 */
async function expectPeriod(page: Page, from: string, to: string): Promise<void> {
  const iso = (date: string): string => date.split('.').reverse().join('-');
  await expect(sheet(page)).toHaveCount(0);
  await expect(field(page, 'Период выписки')).toHaveText(`${from} — ${to}`);
  await expect(held(page, 'Statement')).toHaveText(`${iso(from)} 00:00:00 … ${iso(to)} 23:59:59`);
}

test.beforeEach(async ({ page, open }) => {
  // Friday has just begun in Moscow; in UTC it is still Thursday.
  await page.clock.setFixedTime('2024-03-15T00:30:00+03:00');
  // Opened after the clock is set, so that the page's first look at the date already finds the
  // fixed one.
  await open('/dev-tools/dates');
});

test('a period is chosen by two taps, by typing, by a month of long ago and by a preset', async ({
  page,
  context,
}) => {
  const period = field(page, 'Период выписки');
  await period.tap();
  await expect(day(page, '15 марта 2024')).toBeInViewport();
  await expect(day(page, '16 марта 2024')).toBeDisabled();
  await day(page, '5 марта 2024').tap();
  await expect(day(page, '5 марта 2024')).toHaveAccessibleName(/начало периода/);
  // This tap lies before the first one, so the ends change places and the 5th becomes the end. The
  // period counts both ends: one day of February and five of March make the six selected cells.
  await day(page, '29 февраля 2024').tap();
  await expect(sheet(page).getByRole('status')).toHaveText('29.02.2024 — 05.03.2024');
  await expect(sheet(page).getByRole('gridcell', { selected: true })).toHaveCount(6);
  await button(page, 'Выбрать').tap();
  await expectPeriod(page, '29.02.2024', '05.03.2024');

  await period.tap();
  // The digits are typed without dots. Both names are locators and not found elements, so start
  // can be used again below, in the sheet of another picker.
  const [start, end] = [0, 1].map((place) => sheet(page).getByRole('textbox').nth(place));
  await start.tap();
  await start.pressSequentially('31122023');
  await end.tap();
  await end.pressSequentially('01012024');
  await button(page, 'Выбрать').tap();
  await expectPeriod(page, '31.12.2023', '01.01.2024');

  await period.tap();
  // Counted back from March 2024, that month included, 120 months reach April 2014, so the next
  // tap takes the oldest month on offer.
  await expect(sheet(page).locator('calendar-month')).toHaveCount(120);
  await button(page, 'апрель 2014').tap();
  await expect(day(page, '30 апреля 2014')).toHaveAccessibleName(/конец периода/);
  await expect(day(page, '30 апреля 2014')).toBeInViewport();
  // The 120 months have their places in the list, but just those near the screen should have a
  // grid of days. A higher count means that the sheet draws far more than can be seen.
  expect(await sheet(page).getByRole('grid').count()).toBeLessThan(15);
  // April 2014 was marked but not confirmed with Выбрать. Going back drops it, and the period
  // chosen before stays.
  await page.goBack();
  await expectPeriod(page, '31.12.2023', '01.01.2024');

  await period.tap();
  // A preset is applied at once, without Выбрать. The month before the fixed March is February of
  // a leap year, so it ends on the 29th.
  await button(page, 'Прошлый месяц').tap();
  await expectPeriod(page, '01.02.2024', '29.02.2024');

  // A pasted year of four digits, in a field that shows two.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.evaluate(() => navigator.clipboard.writeText('05.03.2024'));
  await page.getByRole('button', { name: 'Кешбэк: Неделя' }).tap();
  // The paste goes into the start box while the end stays at today, the 15th.
  await start.press('ControlOrMeta+v');
  await button(page, 'Выбрать').tap();
  await expect(page.getByRole('button', { name: 'Кешбэк: 05.03.24 – 15.03.24' })).toBeVisible();
});

test('a date is picked within its limits, cleared, and found through years and months', async ({
  page,
}) => {
  const payment = field(page, 'Дата платежа');
  await payment.tap();
  // The limits follow from the fixed date: the month before is closed, and so is today. Two months
  // on, 14 May can be taken and 15 May cannot. The 23rd is closed although it lies between the
  // limits.
  await expect(button(page, 'Предыдущий месяц')).toBeDisabled();
  await expect(day(page, '15 марта 2024')).toBeDisabled();
  await expect(day(page, '23 марта 2024')).toBeDisabled();
  await button(page, 'Следующий месяц').tap();
  await button(page, 'Следующий месяц').tap();
  await expect(button(page, 'Следующий месяц')).toBeDisabled();
  await expect(day(page, '15 мая 2024')).toBeDisabled();
  await day(page, '14 мая 2024').tap();
  await expect(payment).toHaveValue('14.05.2024');
  await expect(held(page, 'Payment')).toHaveText('2024-05-14 00:00:00');

  await page.locator('[data-name="Payment"]').getByRole('button', { name: 'Очистить' }).tap();
  await expect(held(page, 'Payment')).toHaveText('Не выбрано');
  await expect(payment).toHaveAccessibleDescription(/обязательно для заполнения/);

  await field(page, 'Дата рождения').tap();
  // The order matters: two pages of years back, then the year, then the month. 2000 divides by 400
  // and so is a leap year, which makes the 29th a real day.
  for (const name of ['Предыдущие годы', 'Предыдущие годы', '2000', 'Февраль 2000']) {
    await button(page, name).tap();
  }
  await day(page, '29 февраля 2000').tap();
  await expect(field(page, 'Дата рождения')).toHaveValue('29-02-2000');
  await expect(held(page, 'Birthday')).toHaveText('2000-02-29 00:00:00');
});

test('both calendars work by keyboard and screen reader', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  /** Each key with the day that has the focus after it. */
  const walk = async (...steps: [key: string, date: string][]): Promise<void> => {
    for (const [key, date] of steps) {
      await page.keyboard.press(key);
      await expect(day(page, date)).toBeFocused();
      await expect(day(page, date)).toBeInViewport();
    }
  };

  await field(page, 'Период выписки').press('Enter');
  await expect(sheet(page)).toBeFocused();
  await expectAccessible(page, '[role="dialog"]');
  await button(page, 'март 2024').focus();
  // ArrowRight stays on the 15th because the next day is closed. Home goes to Monday of the same
  // week, Shift+PageUp a year back, ArrowUp a week back: from 4 March 2023 seven days lead to 25
  // February, across the edge of the month.
  await walk(
    ['Tab', '15 марта 2024'],
    ['ArrowRight', '15 марта 2024'],
    ['Home', '11 марта 2024'],
    ['Enter', '11 марта 2024'],
    ['Shift+PageUp', '11 марта 2023'],
    ['ArrowUp', '4 марта 2023'],
    ['ArrowUp', '25 февраля 2023'],
    ['Space', '25 февраля 2023'],
  );
  await expect(sheet(page).getByRole('status')).toHaveText('25.02.2023 — 11.03.2024');
  // Confirms by keyboard alone. Afterwards the focus has to be on the field that opened the sheet,
  // or a keyboard user would lose their place.
  for (const key of ['Tab', 'Tab', 'Enter']) await page.keyboard.press(key);
  await expectPeriod(page, '25.02.2023', '11.03.2024');
  await expect(field(page, 'Период выписки')).toBeFocused();

  const payment = field(page, 'Дата платежа');
  await payment.press('Enter');
  await expect(sheet(page)).toBeFocused();
  await expectAccessible(page, '[role="dialog"]');
  await button(page, 'Следующий месяц').focus();
  // Enter on the closed 17th picks nothing and leaves the sheet open, so the keys after it still
  // move the focus. PageDown keeps the day and changes the month; a week after 24 April is 1 May.
  await walk(
    ['Tab', '17 марта 2024'],
    ['Enter', '17 марта 2024'],
    ['PageDown', '17 апреля 2024'],
    ['ArrowDown', '24 апреля 2024'],
    ['ArrowDown', '1 мая 2024'],
    ['ArrowLeft', '30 апреля 2024'],
  );
  // An open day is taken at once and closes the sheet, with no button to confirm it as a period
  // needs.
  await page.keyboard.press('Enter');
  await expect(held(page, 'Payment')).toHaveText('2024-04-30 00:00:00');
  await expect(sheet(page)).toHaveCount(0);
  await expect(payment).toBeFocused();
});

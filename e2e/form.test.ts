import type { Locator, Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { layoutShiftSince } from './layout-shift.ts';

/** How a client fills the control of one type name, what they see then, and what the form must send. */
interface Filling {
  /** The element that takes the focus. */
  field(page: Page): Locator;
  /** Begins with the focus in the field. */
  byKeys(page: Page): Promise<void>;
  byTouch(field: Locator, page: Page): Promise<void>;
  shows(field: Locator, page: Page): Promise<void>;
  sends: unknown;
}

const typed = (label: string, keys: string, shown: string, sends: unknown): Filling => ({
  field: (page) => page.getByRole('textbox', { name: label, exact: true }),
  byKeys: (page) => page.keyboard.type(keys),
  byTouch: async (field, page) => {
    await field.tap();
    // As a keyboard on the screen does it: text without key events.
    for (const char of keys) await page.keyboard.insertText(char);
  },
  shows: (field) => expect(field).toHaveValue(shown),
  sends,
});

const ticked = (role: 'checkbox' | 'switch', name: string): Filling => ({
  field: (page) => page.getByRole(role, { name }),
  byKeys: (page) => page.keyboard.press('Space'),
  byTouch: (field) => field.tap(),
  shows: (field) => expect(field).toBeChecked(),
  sends: true,
});

const secondRadio = (first: string, second: string, sends: string): Filling => ({
  field: (page) => page.getByRole('radio', { name: first }),
  byKeys: (page) => page.keyboard.press('ArrowDown'),
  byTouch: (_, page) => page.getByText(second, { exact: true }).tap(),
  shows: (_, page) => expect(page.getByRole('radio', { name: second })).toBeChecked(),
  sends,
});

const leapDay: Filling = {
  field: (page) => page.getByRole('combobox', { name: 'Дата договора' }),
  byKeys: async (page) => {
    await page.keyboard.press('Enter');
    await tabTo(page, page.getByRole('gridcell', { name: '28 февраля' }));
    await page.keyboard.press('ArrowRight');
    await expect(page.getByRole('gridcell', { name: '29 февраля' })).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(leapDay.field(page)).toBeFocused();
  },
  byTouch: async (field, page) => {
    await field.tap();
    await page.getByRole('gridcell', { name: '29 февраля' }).tap();
  },
  shows: (field) => expect(field).toHaveValue('29.02.2024'),
  // Midnight in Moscow.
  sends: '2024-02-28T21:00:00.000Z',
};

const periodEnds = { 'Начало периода': '01022024', 'Конец периода': '29022024' };

const typedPeriod: Filling = {
  field: (page) => page.getByRole('combobox', { name: 'Период оплаты' }),
  byKeys: async (page) => {
    await page.keyboard.press('Enter');
    for (const [name, keys] of Object.entries(periodEnds)) {
      await tabTo(page, page.getByRole('textbox', { name }));
      await page.keyboard.type(keys);
    }
    await tabTo(page, page.getByRole('button', { name: 'Выбрать', exact: true }));
    await page.keyboard.press('Enter');
    await expect(typedPeriod.field(page)).toBeFocused();
  },
  byTouch: async (field, page) => {
    await field.tap();
    for (const [name, keys] of Object.entries(periodEnds)) {
      await page.getByRole('textbox', { name }).tap();
      for (const char of keys) await page.keyboard.insertText(char);
    }
    await page.getByRole('button', { name: 'Выбрать', exact: true }).tap();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  },
  shows: (field) => expect(field).toHaveText('01.02.2024 — 29.02.2024'),
  sends: {
    From: '2024-01-31T21:00:00.000Z',
    To: '2024-02-29T20:59:59.999Z',
    Value: '01.02.2024 — 29.02.2024',
  },
};

/** The second row of a list that opens over the page. */
const secondOption = (label: string, name: string, sends: string): Filling => ({
  field: (page) => page.getByRole('combobox', { name: label, exact: true }),
  byKeys: async (page) => {
    await page.keyboard.press('ArrowDown');
    await expect(page.getByRole('dialog').locator(':scope:focus-within')).toBeVisible();
    for (const key of ['ArrowDown', 'ArrowDown', 'Enter']) await page.keyboard.press(key);
    await expect(page.getByRole('combobox', { name: label, exact: true })).toBeFocused();
  },
  byTouch: async (field, page) => {
    await field.tap();
    await page.getByRole('option', { name }).tap();
  },
  shows: (field) => expect(field).toContainText(name),
  sends,
});

async function chooseReceipt(page: Page, openDialog: () => Promise<void>): Promise<void> {
  const dialog = page.waitForEvent('filechooser');
  await openDialog();
  const buffer = Buffer.from('%PDF');
  await (await dialog).setFiles({ name: 'чек.pdf', mimeType: 'application/pdf', buffer });
}

/** In the form's order. */
const fillings: Record<string, Filling> = {
  Text: typed('Получатель', 'Иван Петров', 'Иван Петров', 'Иван Петров'),
  Phone: typed('Телефон', '79135551234', '+7 (913) 555-12-34', '79135551234'),
  Number: typed('Количество', '12', '12', '12'),
  Amount: typed('Сумма', '12500.7', '12 500,70', 12500.7),
  TextArea: typed('Сообщение получателю', 'За билеты', 'За билеты', 'За билеты'),
  AmountSlider: {
    field: (page) => page.getByRole('slider', { name: 'Срок' }),
    byKeys: (page) => page.keyboard.press('End'),
    byTouch: async (field) => {
      const { width, height } = (await field.boundingBox()) ?? { width: 0, height: 0 };
      await field.tap({ position: { x: width - 2, y: height / 2 } });
    },
    shows: (_, page) => expect(page.getByRole('textbox', { name: 'Срок' })).toHaveValue('84'),
    sends: 84,
  },
  RadioButton: secondRadio('Сегодня', 'Завтра', 'tomorrow'),
  RadioButtonSmall: secondRadio('СМС', 'Письмом', 'mail'),
  Date: leapDay,
  DateRange: typedPeriod,

  SelectProduct: secondOption('Откуда', 'Кредитная карта', 'card-0932'),
  SelectBank: secondOption('Банк', 'Банк Поволжья', '100000000002'),
  Select: secondOption('Вид платежа', 'Срочный', 'urgent'),
  StringAutocompleteInput: secondOption('Категория', 'Обучение', 'Обучение'),
  DadataAddress: {
    ...typed('Адрес', 'До востребования', 'До востребования', 'До востребования'),
    field: (page) => page.getByRole('combobox', { name: 'Адрес' }),
  },
  UploadFiles: {
    field: (page) => page.getByRole('button', { name: 'Квитанция' }),
    byKeys: (page) => chooseReceipt(page, () => page.keyboard.press('Enter')),
    byTouch: (field, page) => chooseReceipt(page, () => field.tap()),
    shows: (_, page) => expect(page.locator('.upload-item')).toHaveText('чек.pdf'),
    sends: ['чек.pdf'],
  },
  Toggle: ticked('switch', 'Сохранить как шаблон'),
  Checkbox: ticked('checkbox', 'Согласен с условиями'),
};

async function tabTo(page: Page, target: Locator): Promise<void> {
  for (let step = 0; step < 40; step++) {
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press('Tab');
  }
  await expect(target, 'reached by the Tab key').toBeFocused();
}

async function expectSentAsShown(page: Page): Promise<void> {
  const sent = JSON.parse(await page.getByLabel('Отправлено').innerText());
  expect(Object.keys(sent), 'every control is filled').toEqual(Object.keys(fillings));
  for (const [type, { field, shows, sends }] of Object.entries(fillings)) {
    await shows(field(page), page);
    expect(sent[type], type).toEqual(sends);
  }
}

test.beforeEach(async ({ page, open }) => {
  // Catching file dialogs takes a moment to begin, and a key press would be quicker.
  page.on('filechooser', () => undefined);
  await open('/dev-tools/form');
  await page.getByRole('button', { name: 'Отправить' }).waitFor();
});

test('a form comes whole: no control follows later and moves the others', async ({ page }) => {
  const drawn = await page.locator('generic-control:has([data-name])').count();
  expect(drawn).toBe(Object.keys(fillings).length);
  expect(await layoutShiftSince(page, 0)).toBeLessThan(0.01);
});

test('a form of every control is filled by keyboard alone', async ({ page }) => {
  for (const { field, byKeys } of Object.values(fillings)) {
    await tabTo(page, field(page));
    await byKeys(page);
  }
  await tabTo(page, page.getByRole('button', { name: 'Отправить' }));
  await page.keyboard.press('Enter');
  await expectSentAsShown(page);
});

test.describe('on a touch screen', () => {
  test.use({ hasTouch: true });

  test('a form of every control says what is missing, is filled and emptied', async ({ page }) => {
    const send = page.getByRole('button', { name: 'Отправить' });
    await send.tap();
    await expect(page.getByText('Нужно ваше согласие')).toBeVisible();
    await expect(fillings['Text'].field(page)).toHaveAccessibleDescription(
      'Поле "Получатель" обязательно для заполнения',
    );
    await expect(page.getByLabel('Отправлено')).toHaveCount(0);

    for (const { field, byTouch } of Object.values(fillings)) await byTouch(field(page), page);
    await send.tap();
    await expectSentAsShown(page);

    await page.getByRole('button', { name: 'Сбросить' }).tap();
    await expect(fillings['Text'].field(page)).toHaveValue('');
    await expect(fillings['Toggle'].field(page)).not.toBeChecked();
    await expect(page.locator('#showcase input:checked')).toHaveCount(0);
    await expect(page.locator('.form__validation_invalid')).toHaveCount(0);
  });
});

/*
 * Drives the notification settings in a browser and then compares what the screen shows with what
 * the bank desk recorded. The helpers build on one another: flip orders a change and passes it to
 * confirm, which types the code, while addEmail stops short of the code so that a test can choose
 * what follows. Faults are queued at the bank before the click that meets them. Balances and calls
 * are read from the bank, so a screen that merely looks right is not enough.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { CODE_ANSWER } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import { goTo, typeCode } from './sign-in.ts';
import { stepBack } from './step-back.ts';
import { button } from './steps.ts';

const NOTICES = '/cabinet/main/settings/notifications';

interface Books {
  accounts: { number: string; balance: number }[];
  cards: { hash: string }[];
}

/**
 * Hidden elements are filtered out before the first is taken, so a hidden copy of the same words
 * cannot be picked.
 */
const text = (page: Page, words: string) => page.getByText(words).filter({ visible: true }).first();
const switches = (page: Page) => page.locator('button[role=switch]');
const addresses = (page: Page) => page.locator('notification-abonent input');
const address = (page: Page) => page.locator('abonent-add-edit-modal input');
const total = ({ accounts }: Books) => accounts.reduce((sum, { balance }) => sum + balance, 0);

async function openAccount(page: Page): Promise<void> {
  await goTo(page, NOTICES);
  await page.locator('.notification-settings__account').first().click();
}

/**
 * The place counts from zero among the switches on the page. The closing check waits for the new
 * state, so the next flip does not start while the switch is still changing.
 */
async function flip(page: Page, place: number, action: 'Подключить' | 'Отключить'): Promise<void> {
  await switches(page).nth(place).click();
  await button(page, action).click();
  await confirm(page);
  await expect(switches(page).nth(place)).toBeChecked({ checked: action === 'Подключить' });
}

/**
 * The hash in the address comes from the bank's first card, so it need not be written down here.
 * The final check also requires exactly one recipient, because the locator has to match a single
 * input.
 */
async function openRecipients(page: Page, bank: BankDesk): Promise<void> {
  const [card] = (await bank.books<Books>('demo')).cards;
  await goTo(page, `/cabinet/main/card/${card.hash}/setting/notifications`);
  await expect(addresses(page)).toHaveValue('+7 (913) 555-12-34');
}

async function addEmail(page: Page, email: string): Promise<void> {
  await button(page, 'Добавить телефон или e-mail').click();
  await button(page, 'E-mail').click();
  await address(page).fill(email);
  await button(page, 'Сохранить').click();
}

async function confirm(page: Page): Promise<void> {
  await typeCode(page);
  await button(page, 'Подтвердить').click();
}

// Switch 0 stands for the account and switch 1 for a card under it: ordering the first turns on
// the second, and closing the first turns it off.
test('notices are switched on for an account, off and on for its card, and off again; the month is paid once', async ({
  page,
  bank,
  enter,
}) => {
  await enter('second');
  const before = total(await bank.books('second'));
  await openAccount(page);
  await flip(page, 0, 'Подключить');
  await expect(switches(page).nth(1)).toBeChecked();
  await expectAccessible(page, 'ion-app');
  await flip(page, 1, 'Отключить');
  await flip(page, 1, 'Подключить');
  await stepBack(page);
  await page.getByRole('button', { name: 'Активно для всех карт' }).click();
  await flip(page, 0, 'Отключить');
  await expect(switches(page).nth(1)).not.toBeChecked();

  // The first two field names of each call are dropped and the rest compared in order. The card's
  // closing carries HASHPAN, the account's carries ACCOUNTNO and ALL.
  const closed = (await bank.calls('CB_CLOSE_SMS_PACKET')).map(({ fields }) =>
    Object.keys(fields as object).slice(2),
  );
  expect(closed).toEqual([
    ['GUID', 'HASHPAN'],
    ['GUID', 'ACCOUNTNO', 'ALL'],
  ]);
  // The packet was ordered twice, for the account and again for the card, yet the sum of all
  // balances falls by 6900 once.
  expect(total(await bank.books('second'))).toBe(before - 6900);
});

test('a recipient of a card is added, changed and removed, each with a code', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await openRecipients(page, bank);
  await addEmail(page, 'maria@example.com');
  await confirm(page);
  await expect(addresses(page).last()).toHaveValue('maria@example.com');
  await expectAccessible(page, 'ion-app');

  // A repeated address brings up a message instead of the code, so confirm is not called and the
  // count stays at two.
  await addEmail(page, 'maria@example.com');
  await page
    .getByRole('dialog')
    .filter({ hasText: 'Этот адрес уже получает' })
    .getByRole('button')
    .last()
    .click();
  await expect(addresses(page)).toHaveCount(2);

  await button(page, 'Действия').first().click();
  await button(page, 'Изменить').click();
  await address(page).fill('9215550000');
  await button(page, 'Сохранить').click();
  await confirm(page);
  await expect(addresses(page).first()).toHaveValue('+7 (921) 555-00-00');

  await button(page, 'Действия').last().click();
  await button(page, 'Удалить').click();
  // The code field must be there before the dialog is closed, so that the removal is given up at
  // the code step. The same removal is then started afresh and confirmed.
  await page.getByRole('textbox', { name: 'Код', exact: true }).waitFor();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).last().click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Действия').last().click();
  await button(page, 'Удалить').click();
  await confirm(page);
  await expect(addresses(page)).toHaveCount(1);

  // A reload drops what the page held in memory, so the changed number has to come back from
  // outside it.
  await page.reload();
  await expect(addresses(page)).toHaveValue('+7 (921) 555-00-00');
});

for (const [answer, shown, isOn] of [
  ['declined', 'Пакет недоступен', false],
  ['empty', 'Результат операции неизвестен', true],
  ['lose-reply', 'Результат операции неизвестен', true],
] as const) {
  test(`after the answer "${answer}" to the order the switch shows what the bank holds`, async ({
    page,
    bank,
    enter,
    expectError,
  }) => {
    expectError(/net::ERR_/);
    await enter('second');
    await openAccount(page);
    await bank.next({ match: 'CB_CREATE_SMS_PACKET', answer, errorText: 'Пакет недоступен' });
    await switches(page).first().click();
    await button(page, 'Подключить').click();
    await typeCode(page);
    // The double click must still produce one order, as the count of calls below checks.
    await button(page, 'Подтвердить').dblclick();
    await expect(text(page, shown)).toBeVisible();
    await expect(
      page.getByText(isOn ? 'Уведомления подключены' : 'Уведомления отключены'),
    ).toBeAttached();
    expect(await bank.calls('CB_CREATE_SMS_PACKET')).toHaveLength(1);
  });
}

test('after a lost reply to the code the recipients are read anew', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  expectError(/net::ERR_/);
  await enter('demo');
  await openRecipients(page, bank);
  await addEmail(page, 'maria@example.com');
  await bank.next({ match: CODE_ANSWER, answer: 'lose-reply' });
  await confirm(page);
  await page
    .getByRole('dialog')
    .filter({ hasText: 'неизвестен' })
    .getByRole('button', { name: 'Закрыть' })
    .first()
    .click();
  // The reply was lost, yet the new address appears without the test reloading the page.
  await expect(addresses(page).last()).toHaveValue('maria@example.com');
});

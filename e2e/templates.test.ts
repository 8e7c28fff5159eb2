/*
 * Drives saved templates of payments and transfers through the browser: they are created, edited,
 * scheduled, paid and deleted. What the page shows is then compared with what the bank desk holds,
 * where vendor payments and platform transfers lie in two separate lists with different shapes.
 * The list page is the meeting point, since the helpers open a template from there and come back
 * to it after a deletion. Steps within a test build on one another: a name or amount saved early
 * is what later steps look for. The two calls at the end hand their flows to `badEndings` for
 * answers that go wrong.
 */
import type { Page } from '@playwright/test';
import { accountAt } from '../sandbox/books/numbers.ts';
import { accounts } from '../sandbox/books/seed/products.ts';
import { expectAccessible } from './accessibility.ts';
import { badEndings, REFUSAL } from './bad-endings.ts';
import type { BankDesk } from './bank.ts';
import { expect, test } from './journey.ts';
import type { Books } from './main-page.ts';
import { pick } from './payment-order-steps.ts';
import { goTo, signIn, signOut, typeCode } from './sign-in.ts';
import { heading } from './steps.ts';
import {
  button,
  CHECK,
  choose,
  dialog,
  DONE,
  enterTarget,
  expectIn,
  field,
  FOREIGN_CARD,
  giveCode,
  giveWrongCode,
  lastOperation,
  send,
  tap,
} from './transfer-steps.ts';

const LIST = '/cabinet/template/list';
const SAVED = 'Изменения в шаблоне сохранены';
const CURRENT = accounts.current.number;
const BEREG = '044599708';
/**
 * Built from the same bank code that the form is given, so bank and account belong together. The
 * test of bank details later expects this value unchanged in `FIELD_17`.
 */
const PERSON = accountAt(BEREG, '40817', '00000042581');

/**
 * `hasText` matches part of the text and ignores case, so "Дача" would also find a row called
 * "Дача <b>интернет</b>". Names used in one test must be distinct enough to leave a single row.
 */
const row = (page: Page, name: string) =>
  page.locator('template-item').filter({ hasText: name, visible: true });
const sheet = (page: Page) => page.locator('result-modal');
const flip = (page: Page, name: string) =>
  page.getByRole('switch', { name, exact: true }).filter({ visible: true }).click();

/** The field shows another text while it has the focus. */
async function enterAmount(page: Page, amount: string): Promise<void> {
  // The click gives the field its focus first, so that `fill` replaces the text meant for editing
  // and not the one shown at rest.
  await field(page, 'Сумма').click();
  await field(page, 'Сумма').fill(amount);
}

/**
 * The row is found by part of its text, but the heading must equal the name, so opening a wrong
 * row fails here. Waiting for the delete button as well keeps callers from acting on a form that
 * is still loading.
 */
async function openTemplate(page: Page, name: string): Promise<void> {
  await goTo(page, LIST);
  await row(page, name).getByRole('button').first().click();
  await expect(heading(page, name)).toBeVisible();
  await expect(button(page, 'Удалить шаблон')).toBeVisible();
}

/** The fields take a code again once the new one has gone out. */
async function askForNewCode(page: Page): Promise<void> {
  // Waiting for the first box to become editable keeps the next code from being typed into fields
  // that are still locked.
  await tap(page, 'Отправить новый код');
  await expect(
    page.getByRole('group', { name: 'Код' }).getByRole('textbox').first(),
  ).toBeEditable();
}

/**
 * Presses the last button whatever it is called, then waits until the dialog is gone, so that it
 * cannot cover the next tap.
 */
async function closeDialog(page: Page, text: string): Promise<void> {
  await dialog(page, text).getByRole('button').last().click();
  await expect(dialog(page, text)).toHaveCount(0);
}

/** The form has a button of the same name. */
async function saveOnLeaving(page: Page): Promise<void> {
  // Needs an unsaved change in the form. Without one, leaving asks nothing and the wait for the
  // dialog's button would time out.
  await tap(page, 'Назад');
  await dialog(page, 'Сохранить шаблон').getByRole('button', { name: 'Сохранить' }).click();
}

/**
 * Works for both kinds of template, as long as the name is the one now saved. It asks for no code,
 * even when a transfer still has its schedule.
 */
async function remove(page: Page, name: string): Promise<void> {
  await openTemplate(page, name);
  await tap(page, 'Удалить шаблон');
  await tap(page, 'Да');
  await expect(sheet(page)).toContainText('Шаблон удален');
  await tap(page, 'К шаблонам');
  await expect(page).toHaveURL(LIST);
  // A list that has not loaded also has no row of the deleted name. Seeing a template that stays
  // proves that the list is drawn before the absence is checked.
  await expect(row(page, 'Мой телефон')).toBeVisible();
  await expect(row(page, name)).toHaveCount(0);
}

/**
 * The fields of a vendor payment that the tests read. `Amount` is in whole units, as typed into
 * the form. `PaymentType` is 0 without an autopayment, 1 for one with a set amount and 2 for one
 * that pays the sum owed.
 */
interface Template {
  Name?: string;
  Amount?: number;
  PaymentType?: number;
  AttrValues?: { AttrValuesItem: { AttrValuesKey: string }[] };
}

/**
 * Compares the whole name and returns undefined when nothing matches. That serves both ways:
 * `toBeUndefined` proves a deletion, while `toMatchObject` fails if the template is missing.
 */
async function kept(bank: BankDesk, name: string): Promise<Template | undefined> {
  const list = await bank.tell<Template[]>('vendorTemplates', { login: 'demo' });
  return list.find(({ Name }) => Name === name);
}

/**
 * Transfers keep their name in `Comment`, not in a field called name. `ScheduleAttributes` is
 * absent while the transfer has no schedule.
 */
interface PlatformTemplate {
  id: string;
  properties: { Comment?: string; Amount?: number; ScheduleAttributes?: object };
}

/**
 * The counterpart of `kept` for transfers. After a rename the old name must give undefined here,
 * otherwise the change was saved as a second template.
 */
async function keptTransfer(bank: BankDesk, name: string): Promise<PlatformTemplate | undefined> {
  const list = await bank.tell<PlatformTemplate[]>('platformTemplates', { login: 'demo' });
  return list.find(({ properties }) => properties.Comment === name);
}

test('a payment becomes a template, which is changed, paid and deleted', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', '/cabinet/payment/create/Direct||Internet/Direct||pautinka');
  await field(page, 'Номер договора').fill('40118826');
  await tap(page, 'Продолжить');
  await enterAmount(page, '690');
  await tap(page, 'Продолжить');
  await tap(page, 'Оплатить');
  await tap(page, 'В шаблоны');

  await expect(heading(page, 'Новый шаблон платежа')).toBeVisible();
  // The markup must come back as plain characters in the dialog, the row and the heading. If a
  // page rendered it as HTML, the tags would vanish from the text and the lookups by this name
  // would fail.
  await field(page, 'Имя шаблона').fill('Дача <b>интернет</b>');
  await field(page, 'Сумма').press('Enter');
  await expectAccessible(page);
  await tap(page, 'Создать шаблон');
  await closeDialog(page, 'Шаблон "Дача <b>интернет</b>" создан');
  await expect(page).toHaveURL('/cabinet/payment');
  // Signing out and in again between creating and opening shows that the template outlasts the
  // session in which it was made.
  await goTo(page, '/cabinet/main');
  await signOut(page);
  await signIn(page, 'demo');

  // Nothing has changed yet, so nobody is asked.
  await openTemplate(page, 'Дача <b>интернет</b>');
  await expect(button(page, 'Сохранить')).toBeDisabled();
  await tap(page, 'Назад');
  await openTemplate(page, 'Дача <b>интернет</b>');
  await field(page, 'Имя шаблона').fill('Дача');
  await enterAmount(page, '710');
  // The question quotes the saved name, not the retyped one. "Отмена" throws both edits away and
  // still leaves the form, so the bank must go on holding the old name with 690.
  await tap(page, 'Назад');
  await expect(dialog(page, 'были внесены изменения')).toContainText('"Дача <b>интернет</b>"');
  await tap(page, 'Отмена');
  await expect(page).toHaveURL(LIST);
  expect(await kept(bank, 'Дача <b>интернет</b>')).toMatchObject({ Amount: 690 });

  await openTemplate(page, 'Дача <b>интернет</b>');
  await field(page, 'Имя шаблона').fill('Дача');
  await enterAmount(page, '710');
  // Going to pay with unsaved edits asks whether to save them. "Да" stores the new name and 710
  // before the payment begins; the answer "Нет" is tried in the transfer tests below.
  await tap(page, 'К оплате');
  await tap(page, 'Да');
  await expect(sheet(page)).toContainText(SAVED);
  expect(await kept(bank, 'Дача')).toMatchObject({ Amount: 710, PaymentType: 0 });
  await tap(page, 'Перейти к оплате');
  await tap(page, 'Оплатить');
  await expect(page.getByText('Платеж принят')).toBeVisible();
  await expect(page).toHaveURL(LIST);
  // Operations count in hundredths and are negative when money leaves: 710 becomes -71_000.
  expect(await lastOperation(bank)).toMatchObject({ amount: -71_000 });
  await tap(page, 'Закрыть');

  await remove(page, 'Дача');
  expect(await kept(bank, 'Дача')).toBeUndefined();
});

test('an autopayment begins with a code, can be switched off, and waits for a valid passport', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', LIST);
  await row(page, 'Мой телефон').waitFor();
  await expectAccessible(page);
  await tap(page, 'Создать шаблон');
  await expect(button(page, 'Интернет и ТВ')).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Интернет и ТВ');
  await tap(page, /Паутинка/);
  await field(page, 'Номер договора').fill('40115555');
  await tap(page, 'Продолжить');
  await field(page, 'Имя шаблона').fill('Гараж');
  await enterAmount(page, '300');
  await flip(page, 'Автоплатеж');
  // The 31st is missing from some months, which is what brings up the note expected next.
  await choose(page, 'Дата платежа', '31');
  await expect(page.getByText('Если в месяце нет выбранной даты')).toBeVisible();
  await flip(page, 'Бессрочно');
  await page.getByText('Подключить смс-информирование').click();
  await expectAccessible(page);
  await tap(page, 'Продолжить');
  await expect(dialog(page, 'Проверьте введенные данные')).toContainText('Раз в месяц');
  await tap(page, 'Сохранить');
  await giveWrongCode(page, bank);
  await expect(page.getByText(/неверн|некоррект/i).first()).toBeVisible();
  // The text messages chosen in the form may be ordered only after the right code. The count is
  // therefore 0 after the wrong one and 1 further down.
  expect(await bank.calls('CB_ADDNOTIFICATION')).toHaveLength(0);
  await askForNewCode(page);
  await giveCode(page);
  await expect(page.getByText('Автоплатеж сохранен')).toBeVisible();
  await expect(page).toHaveURL(LIST);
  expect(await kept(bank, 'Гараж')).toMatchObject({ PaymentType: 1, Amount: 300 });
  // Polled because the request may still be under way when the success message is already on the
  // screen.
  await expect.poll(() => bank.calls('CB_ADDNOTIFICATION')).toHaveLength(1);
  await tap(page, 'Закрыть');

  // The passport runs out while an autopayment exists. Switching it off must still work, and takes
  // no code, whereas switching it on again is refused.
  await bank.tell('passport', { login: 'demo', isExpired: true });
  await page.getByRole('tab', { name: 'Автоплатежи' }).click();
  await expect(row(page, 'Мой телефон')).toHaveCount(0);
  await openTemplate(page, 'Гараж');
  await flip(page, 'Автоплатеж');
  await expect(page.locator('payment-template-plan')).toHaveCount(0);
  await tap(page, 'Сохранить');
  await expect(sheet(page)).toContainText(SAVED);
  expect(await kept(bank, 'Гараж')).toMatchObject({ PaymentType: 0 });
  await tap(page, 'На главную');
  await expect(page).toHaveURL('/cabinet/main');

  // Starts the page afresh, so that it does not go on with client data loaded before the passport
  // expired.
  await page.reload();
  await openTemplate(page, 'Гараж');
  await flip(page, 'Автоплатеж');
  await expect(dialog(page, 'Автоплатеж недоступен')).toBeVisible();
  // The plan's fields must stay away after the refusal: the switch may not open them behind the
  // dialog.
  await expect(page.locator('payment-template-plan')).toHaveCount(0);
  await tap(page, 'здесь');
  await expect(page).toHaveURL(/client-info\/passport/);
});

test('an autopayment of several debts takes none twice, and can be changed while nothing is owed', async ({
  page,
  enter,
  bank,
}) => {
  const name = 'Квартира на Сущёвском';
  // Counts the operations of this one vendor. The history may already hold some, so the test
  // compares two counts and not a total.
  const payments = async () =>
    (await bank.operations('demo')).filter(({ vendor }) => vendor?.id === 'Direct||smart_city')
      .length;
  await enter('demo', LIST);
  await openTemplate(page, name);
  await flip(page, 'Автоплатеж');
  await page.getByText('На сумму задолженности').click();
  await flip(page, 'Бессрочно');
  await tap(page, 'Сохранить');
  await dialog(page, CHECK).getByRole('button', { name: 'Сохранить' }).click();
  await giveCode(page);
  await expect(page.getByText('Автоплатеж сохранен')).toBeVisible();
  await tap(page, 'Закрыть');
  const before = await payments();

  await openTemplate(page, name);
  await tap(page, 'К оплате');
  await tap(page, 'Оплатить');
  await expect(page.getByText('Платеж принят')).toBeVisible();
  await expect(page).toHaveURL(LIST);
  await tap(page, 'Закрыть');
  // Two debts make two operations, in step with the two "Sub" entries checked at the end. A debt
  // taken twice would raise the difference above 2.
  expect((await payments()) - before).toBe(2);

  // The payment has just cleared the debts, so paying is closed. Renaming and saving must remain
  // possible all the same.
  await openTemplate(page, name);
  await expect(page.getByText('Сейчас задолженности нет')).toBeVisible();
  await expect(button(page, 'К оплате')).toBeDisabled();
  await field(page, 'Имя шаблона').fill('Квартплата');
  await tap(page, 'Сохранить');
  await dialog(page, CHECK).getByRole('button', { name: 'Сохранить' }).click();
  await giveCode(page);
  await expect(page.getByText('Автоплатеж сохранен')).toBeVisible();
  // The empty object lets a missing template reach the assertion as [undefined, undefined], which
  // fails with a readable difference instead of an error while destructuring.
  const { PaymentType, AttrValues } = (await kept(bank, 'Квартплата')) ?? {};
  const services = AttrValues?.AttrValuesItem.filter((one) => one.AttrValuesKey.includes('Sub'));
  expect([PaymentType, services?.length]).toEqual([2, 2]);
});

test.describe('with motion', () => {
  // Holds for this block alone, so that the button comes and goes with its animation running.
  test.use({ reducedMotion: 'no-preference' });

  test("the button to a form's end goes with the autopayment that has made it long", async ({
    page,
    enter,
  }) => {
    await enter('demo', LIST);
    await openTemplate(page, 'Мой телефон');
    const toEnd = button(page, 'К концу страницы');
    // The second round shows that the button can return after it has once been hidden. Nothing is
    // saved, and the switch ends as it began.
    for (let turn = 0; turn < 2; turn++) {
      await flip(page, 'Автоплатеж');
      await expect(toEnd).toBeVisible();
      await flip(page, 'Автоплатеж');
      await expect(toEnd).toBeHidden();
    }
  });
});

test('a transfer is kept from its result, found by the search and changed on the way out', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo');
  await enterTarget(page, FOREIGN_CARD);
  await send(page, '500');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expect(page.getByText(DONE)).toBeVisible();
  await tap(page, 'Создать шаблон');
  // The `heading` helper would demand the full title. Here a part is enough, so a longer one such
  // as "Новый шаблон перевода по номеру карты" also passes.
  await expect(page.getByRole('heading', { name: 'Новый шаблон перевода' })).toBeVisible();
  await field(page, 'Имя шаблона').fill('Брату');
  await tap(page, 'Создать шаблон');
  await tap(page, 'Подтвердить');
  await closeDialog(page, 'Шаблон "Брату" создан');
  expect(await keptTransfer(bank, 'Брату')).toMatchObject({ properties: { Amount: 500 } });

  await goTo(page, LIST);
  await tap(page, 'Название шаблона');
  // `insertText` goes to whatever has the focus, so the search field must hold it first. The small
  // letters typed next must still find "Брату".
  await expect(page.locator('search-control input')).toBeFocused();
  await page.keyboard.insertText('брат');
  await tap(page, /Брату/);
  await expect(heading(page, 'Брату')).toBeVisible();
  await field(page, 'Имя шаблона').fill('Сестре');
  await enterAmount(page, '700');
  await saveOnLeaving(page);
  await expect(sheet(page)).toContainText(SAVED);
  expect(await keptTransfer(bank, 'Брату')).toBeUndefined();
  expect(await keptTransfer(bank, 'Сестре')).toMatchObject({ properties: { Amount: 700 } });

  await tap(page, 'Перейти к переводу');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expect(page.getByText(DONE)).toBeVisible();
  await expect(page).toHaveURL(LIST);
  // The amount includes the fee, which may be absent. With a fee of 10, for example, sending 700
  // gives an amount of -71_000 and a fee of 1_000, and 71_000 - 1_000 leaves 70_000.
  const { amount, fee = 0 } = await lastOperation(bank);
  expect(-amount - fee).toBe(70_000);
  await tap(page, 'Закрыть');
  await expect(row(page, 'Сестре')).toBeVisible();
});

test('a transfer is made a template, scheduled, freed of its schedule and paid', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', '/cabinet/template/create');
  await tap(page, 'Клиенту другого банка');
  await expect(heading(page, 'Новый шаблон перевода по номеру карты')).toBeVisible();
  await field(page, 'Имя шаблона').fill('Сестре');
  await field(page, 'Карта зачисления').fill(FOREIGN_CARD);
  await enterAmount(page, '1 500');
  await expectAccessible(page);
  await tap(page, 'Создать шаблон');
  await tap(page, 'Подтвердить');
  await closeDialog(page, 'Шаблон "Сестре" создан');
  // Creating a template must not send the transfer: an operation of 1 500 at the top of the
  // history would mean that it had.
  expect(await lastOperation(bank)).not.toMatchObject({ amount: -150_000 });

  await openTemplate(page, 'Сестре');
  await flip(page, 'Задать периодичность');
  await choose(page, 'Период', 'Раз в неделю');
  await expectAccessible(page);
  await tap(page, 'Сохранить');
  await giveCode(page);
  await expect(sheet(page)).toContainText(SAVED);
  await tap(page, 'Перейти к шаблонам');
  await page.getByRole('tab', { name: 'Автопереводы' }).click();
  await expect(row(page, 'Сестре').getByLabel('По расписанию')).toBeVisible();
  expect((await keptTransfer(bank, 'Сестре'))?.properties.ScheduleAttributes).toMatchObject({
    Properties: { Period: 'week' },
  });

  // Lifting the schedule needs a code just as setting it did, unlike switching off the autopayment
  // of a vendor payment.
  await openTemplate(page, 'Сестре');
  await flip(page, 'Задать периодичность');
  await tap(page, 'Сохранить');
  await giveCode(page);
  await expect(sheet(page)).toContainText(SAVED);
  await tap(page, 'Перейти к шаблонам');
  const free = await keptTransfer(bank, 'Сестре');
  // The two values are checked together because a missing template would also have no schedule. It
  // would give undefined in the first place, where true is expected.
  expect([free?.id.endsWith('_'), free?.properties.ScheduleAttributes]).toEqual([true, undefined]);
  // "Автопереводы" was the tab chosen last; the transfer no longer has a schedule, so it is looked
  // for among all templates.
  await page.getByRole('tab', { name: 'Все', exact: true }).click();

  await openTemplate(page, 'Сестре');
  await enterAmount(page, '1 600');
  await tap(page, 'Перевести');
  // "Нет" pays with the edited amount but leaves the template alone: 1 600 goes out while the bank
  // still keeps 1500.
  await tap(page, 'Нет');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expect(page.getByText('Операция прошла успешно')).toBeVisible();
  await expect(page).toHaveURL(LIST);
  expect(await keptTransfer(bank, 'Сестре')).toMatchObject({ properties: { Amount: 1500 } });
  const { amount, fee = 0 } = await lastOperation(bank);
  expect(-amount - fee).toBe(160_000);
  await tap(page, 'Закрыть');
  await remove(page, 'Сестре');
});

test('on the day of its schedule, a transfer is also paid by hand', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', LIST);
  // Inside this test the name hides the `kept` function above and stands for the transfer's stored
  // properties.
  const kept = (await keptTransfer(bank, 'Коплю на отпуск'))?.properties;
  const { Properties: plan } = kept?.ScheduleAttributes as {
    Properties: { NextExecutionDate: string };
  };
  // The stored time carries no zone, so "Z" makes it count as UTC wherever the test runs. Nine
  // days are taken off in milliseconds: midnight on the 20th becomes midnight on the 11th. Cutting
  // to 19 characters then drops the fraction and the "Z", which restores the stored format.
  const today = new Date(Date.parse(`${plan.NextExecutionDate}Z`) - 9 * 86_400_000);
  const NextExecutionDate = today.toISOString().slice(0, 19);
  const ScheduleAttributes = { Properties: { ...plan, NextExecutionDate } };
  const ReadRs = { Properties: { ...kept, ScheduleAttributes } };
  const body = { code: '1', data: { response: { mcp: { Body: { ReadRs } } } } };
  // Must be set before the row is clicked, since opening the template fetches this answer. The
  // spreads copy the stored properties and replace just the date.
  await bank.next({ match: 'models/transfers server/getTemplateData', answer: 'body', body });
  await row(page, 'Коплю на отпуск').getByRole('button').first().click();
  await expect(page.getByText('Дата не может быть ранее')).toBeVisible();
  await tap(page, 'Перевести');
  await tap(page, 'Подтвердить');
  await expect(page.getByText('Операция прошла успешно')).toBeVisible();
  // The amount is positive because this is the arrival on the holiday account: 12 000 in
  // hundredths.
  expect(await lastOperation(bank)).toMatchObject({
    account: accounts.holiday.number,
    amount: 1_200_000,
  });
});

test('a payment by bank details is kept, paid with another amount, scheduled and deleted', async ({
  page,
  enter,
  bank,
}) => {
  const [name, renamed] = ['Андрею за стройку', 'Андрею за ремонт'];
  await enter('demo', LIST);
  await tap(page, 'Создать шаблон');
  await tap(page, 'Перевод по реквизитам');
  await field(page, 'Имя шаблона').fill(name);
  await pick(page, 'БИК банка получателя', BEREG, BEREG);
  await field(page, 'Счет получателя').fill(PERSON);
  await field(page, 'ФИО получателя').fill('Сорокин Андрей Николаевич');
  await enterAmount(page, '1000');
  await expectAccessible(page);
  await tap(page, 'Создать шаблон');
  await closeDialog(page, `Шаблон "${name}" создан`);
  await expect(page).toHaveURL(LIST);
  expect(await keptTransfer(bank, name)).toMatchObject({ properties: { Amount: 1000 } });
  await page.getByRole('tab', { name: 'Платежные поручения' }).click();

  await openTemplate(page, name);
  // Paying is open at once, while saving waits for an edit. Both states are checked before and
  // after the amount changes.
  await expect(button(page, 'К оплате')).toBeEnabled();
  await expect(button(page, 'Сохранить')).toBeDisabled();
  await expectAccessible(page);
  await enterAmount(page, '1200');
  await expect(button(page, 'Сохранить')).toBeEnabled();
  await tap(page, 'К оплате');
  await tap(page, 'Нет');
  await expect(dialog(page, 'Проверьте введенные данные')).toContainText(name);
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expect(page.getByText('Операция прошла успешно')).toBeVisible();
  await expect(page).toHaveURL(LIST);
  const { amount, fee = 0 } = await lastOperation(bank);
  expect(-amount - fee).toBe(120_000);
  // 1200 was paid after "Нет", so the saved 1000 must be untouched.
  expect(await keptTransfer(bank, name)).toMatchObject({ properties: { Amount: 1000 } });
  await tap(page, 'Закрыть');
  // The list begins anew, and its chips show where.
  await expect(page.getByRole('tab', { name: 'Все', selected: true })).toBeInViewport();

  await openTemplate(page, name);
  await field(page, 'Имя шаблона').fill(renamed);
  await enterAmount(page, '1100');
  await expect(button(page, 'Сохранить')).toBeEnabled();
  await saveOnLeaving(page);
  await expect(sheet(page)).toContainText(SAVED);
  expect(await keptTransfer(bank, renamed)).toMatchObject({
    properties: { Amount: 1100, FIELD_17: PERSON },
  });
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(LIST);

  await openTemplate(page, renamed);
  await flip(page, 'Задать периодичность');
  await tap(page, 'Сохранить');
  // The label and its value are separate elements with no space between their texts, hence the
  // words run together.
  await expectIn(page, 'Проверьте введенные данные', 'ПериодРаз в месяц', 'Следующая дата');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expect(sheet(page)).toContainText(SAVED);
  await tap(page, 'Перейти к шаблонам');
  await expect(row(page, renamed).getByLabel('По расписанию')).toBeVisible();
  await remove(page, renamed);
  expect(await keptTransfer(bank, renamed)).toBeUndefined();
});

test('an authorisation ends with the right code only, also for the next sign-in', async ({
  page,
  open,
  bank,
}) => {
  // Signs in by hand, as the test does again at its end, to see that the ended authorisation does
  // not come back with a new session.
  await open();
  await signIn(page, 'demo');
  await goTo(page, LIST);
  // Not opened with `openTemplate`, which waits for a "Удалить шаблон" button; the control needed
  // here is "Удалить автоплатеж".
  await row(page, 'Водоканал').getByRole('button').first().click();
  await expect(field(page, 'Номер лицевого счета')).toHaveValue('3017745208');
  await expectAccessible(page);
  await tap(page, 'Удалить автоплатеж');
  await tap(page, 'Удалить');
  await tap(page, 'Подписать');
  await giveWrongCode(page, bank);
  await expect(page.getByText(/неверн|некоррект/i).first()).toBeVisible();
  // A wrong code must leave both authorisations in force. The right one then brings the count from
  // 2 to 1.
  expect(await bank.tell('authorisations', { login: 'demo' })).toHaveLength(2);
  await askForNewCode(page);
  await giveCode(page);
  await expect(page.getByText('Автоплатеж удален')).toBeVisible();
  await expect(page).toHaveURL(LIST);
  await tap(page, 'К шаблонам');
  await expect(row(page, 'Газоснабжение')).toBeVisible();
  await expect(row(page, 'Водоканал')).toHaveCount(0);
  expect(await bank.tell('authorisations', { login: 'demo' })).toHaveLength(1);

  await goTo(page, '/cabinet/main');
  await signOut(page);
  await signIn(page, 'demo');
  await goTo(page, LIST);
  await expect(row(page, 'Газоснабжение')).toBeVisible();
  await expect(row(page, 'Водоканал')).toHaveCount(0);
});

test('an operation of the statement becomes a template of its kind', async ({
  page,
  enter,
  bank,
}) => {
  await enter('demo', `/cabinet/main/account/${CURRENT}/history`);
  // Returns to the history on each call, so the three kinds can follow one another. It takes the
  // first operation found, so the search words must bring the wanted kind to the top.
  const make = async (operation: string) => {
    await goTo(page, `/cabinet/main/account/${CURRENT}/history`);
    await page.getByPlaceholder('Поиск по операциям').fill(operation);
    await tap(page, 'Найти');
    await page.locator('statement-item').first().click();
    await tap(page, 'В шаблоны');
  };

  await make('Мобильная связь');
  await expect(heading(page, 'Новый шаблон платежа')).toBeVisible();
  await tap(page, 'Продолжить');
  await field(page, 'Имя шаблона').fill('Из выписки');
  await enterAmount(page, '200');
  await tap(page, 'Создать шаблон');
  await closeDialog(page, 'Шаблон "Из выписки" создан');
  expect(await kept(bank, 'Из выписки')).toMatchObject({ Amount: 200 });

  await make('Перевод на карту');
  await expect(page.getByRole('heading', { name: 'Новый шаблон перевода' })).toBeVisible();
  await field(page, 'Имя шаблона').fill('Ещё раз');
  await enterAmount(page, '900');
  await tap(page, 'Создать шаблон');
  await tap(page, 'Подтвердить');
  await closeDialog(page, 'Шаблон "Ещё раз" создан');
  expect(await keptTransfer(bank, 'Ещё раз')).toMatchObject({ properties: { Amount: 900 } });

  await make('Школа иностранных языков');
  await expect(heading(page, 'Шаблон перевода по реквизитам')).toBeVisible();
  await field(page, 'Имя шаблона').fill('Уроки');
  await tap(page, 'Создать шаблон');
  await closeDialog(page, 'Шаблон "Уроки" создан');
  // No amount was typed this time: 4800 has to come from the operation itself.
  expect(await keptTransfer(bank, 'Уроки')).toMatchObject({ properties: { Amount: 4800 } });
});

badEndings('creating a payment template', {
  call: 'models/lyvVendrix server/lyvSaveTemplate',
  // Stops one tap short and returns the button that sends the call, so that the answer can be
  // arranged before it is pressed.
  prepare: async (page) => {
    await goTo(page, '/cabinet/template/create/payment/Direct||Internet/Direct||pautinka');
    await field(page, 'Номер договора').fill('40118826');
    await tap(page, 'Продолжить');
    await enterAmount(page, '690');
    return button(page, 'Создать шаблон');
  },
  // Success shows in the length of the vendor list, which a created template makes longer by one.
  measure: async (_books: Books, bank) =>
    (await bank.tell<Template[]>('vendorTemplates', { login: 'demo' })).length,
  refusal: {
    answer: 'body',
    body: { data: { response: { Error: '5', Message: REFUSAL } } },
  },
  done: 'создан',
});

badEndings('ending an authorisation', {
  call: 'CB_PAYERCHECKSMSCODE',
  // The code is already typed here, because the call under test goes out when it is confirmed.
  prepare: async (page) => {
    await goTo(page, LIST);
    await row(page, 'Водоканал').getByRole('button').first().click();
    await tap(page, 'Удалить автоплатеж');
    await tap(page, 'Удалить');
    await tap(page, 'Подписать');
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  // Ending an authorisation shortens this list, hence the change of -1, and no account balance is
  // involved.
  measure: async (_books: Books, bank) =>
    (await bank.tell<object[]>('authorisations', { login: 'demo' })).length,
  change: -1,
  movesMoney: false,
  done: 'Автоплатеж удален',
});

/*
 * Drives whole transfers through the browser and holds what the client sees against what the bank
 * has written down. A typical test signs in with `enter`, fills the form, confirms with a code,
 * and then compares the closing dialog with the newest line of the books. The fixture `bank`
 * stands for the server's side: it gives books, codes and recorded calls, and can be told to
 * refuse or to hold an answer. Amounts are typed in roubles with a comma but stand in the books as
 * hundredths, negative for money that leaves. As the books are read newest first, a check of the
 * last operation has to come before the next transfer of the same client.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { pdfText } from '../sandbox/web/pdf-text.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch } from './main-page.ts';
import { PhoneDesk } from './phone.ts';
import { goTo, signIn } from './sign-in.ts';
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
  PARTNER_CARD,
  send,
  tap,
} from './transfer-steps.ts';

/**
 * Server methods whose recorded calls are counted. The count shows what the page cannot: that a
 * cancelled transfer was not sent, or that an impatient client sent it only once.
 */
const HUB = 'models/lyvSberHubService server/Transfer';
const EXECUTE = 'models/transfers server/executeTransfer';
/**
 * The client "second" as a sender sees him, with the surname cut to a letter. Tests that pay him
 * check the result in the books of that login.
 */
const PYOTR = 'Пётр Сергеевич И.';

/**
 * The text matches as a part of the title, so "Перевод: Елена" finds a longer line too. `first()`
 * settles on the topmost match, since a click on several matches would throw.
 */
async function openHistory(page: Page, account: string, operation: string): Promise<void> {
  await goTo(page, `/cabinet/main/account/${account}/history`);
  await page.getByText(operation).filter({ visible: true }).first().click();
}

test('money goes between own accounts, once, and never by a second Enter', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await page.getByText('Свои счета').click();
  await choose(page, 'Счет зачисления', 'На отпуск');
  await field(page, 'Сумма').fill('1250,50');
  await expectAccessible(page);
  await page.keyboard.press('Enter');
  // The first Enter opens the check dialog. The second comes at once, as from a client who presses
  // twice, and must not confirm what nobody has read yet; the zero calls further down prove it.
  await page.keyboard.press('Enter');
  await expectIn(page, CHECK, 'Счет зачисленияНа отпуск', 'Сумма1 250,50 ₽Комиссия0 ₽');
  await expectAccessible(page);

  // Enter on the cancel button must close the dialog and do no more. If the key also reached the
  // form behind, the check dialog would open again.
  await button(page, 'Отменить').press('Enter');
  await expect(dialog(page, CHECK)).toHaveCount(0);
  expect(await bank.calls(EXECUTE)).toHaveLength(0);

  await tap(page, 'Перевести');
  // A trial click waits until the button could take a real one, but does not click. Only then do
  // the two Enters test the confirmation itself rather than a dialog that is still opening.
  await button(page, 'Подтвердить').click({ trial: true });
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  await expectIn(
    page,
    DONE,
    '1 250,50 ₽',
    'Между своими счетами',
    'Без комиссии',
    'Создать шаблон',
  );
  await expectAccessible(page);
  // The form has to leave the page altogether, not just lie hidden under the dialog, or its old
  // values could be sent again.
  await expect(page.locator('transfer-page')).toHaveCount(0);
  await tap(page, 'Вернуться на главную');

  const books = await bank.books<Books>('demo');
  await expectTilesMatch(page, books);
  // One transfer writes two lines, and the incoming one is the newer: 1250,50 gives 125_050 for
  // the target account, then -125_050 for the source.
  expect(books.operations.slice(0, 2).map(({ amount }) => amount)).toEqual([125_050, -125_050]);
  expect(await bank.calls(EXECUTE)).toHaveLength(1);
});

test("the browser's Back leads past a sent transfer, never to its form", async ({
  page,
  enter,
}) => {
  // Starting on another page puts a known entry behind the main page. After the transfer a single
  // step back must reach exactly this one, which shows that the form has left no entry of its own.
  await enter('demo', '/cabinet/other');
  await goTo(page, '/cabinet/main');
  await expect(page.getByText('Свои счета')).toBeVisible();
  await enterTarget(page, FOREIGN_CARD);
  await send(page, '100');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, '100,00 ₽');
  await tap(page, 'Вернуться на главную');
  await expect(page).toHaveURL('/cabinet/main');
  await expect(dialog(page, DONE)).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL('/cabinet/other');
});

test('a client of the bank gets money by phone and by card, and sees it', async ({
  page,
  bank,
  enter,
  expectError,
}) => {
  // Browsers log a refused request as an error with its status. The test announces this one
  // beforehand because it gives a wrong code on purpose.
  expectError(/status of 400/);
  // Taken before any money moves: the account's number, the card's number and the starting balance
  // are all compared later with what the sender and the recipient see.
  const before = await bank.books<Books>('second');
  await enter('demo');
  await enterTarget(page, '+79215554418');
  await expect(page.getByText('Внутри банка', { exact: true })).toBeVisible();
  await expectAccessible(page);
  await tap(page, /Травен Банк/);
  await send(page, '700,25');
  await expectIn(
    page,
    'Подтверждение операции',
    `Получатель перевода - ${PYOTR}`,
    'Источник списания: Текущий счёт',
  );
  await tap(page, 'Подтвердить');
  await giveWrongCode(page, bank);
  await dialog(page, 'Введен неверный код').getByRole('button', { name: 'Закрыть' }).click();
  // After a wrong code the transfer starts over from the form, which still holds the amount:
  // 700,25 is not typed again.
  await tap(page, 'Перевести');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(
    page,
    DONE,
    'Клиенту банка по номеру счета',
    before.accounts[0].number,
    '700,25 ₽',
  );
  await tap(page, 'Вернуться на главную');

  // The same client is now paid by card number. It is a card of this bank, so the receipt must
  // show no fee.
  await enterTarget(page, before.cards[0].pan);
  await send(page, '300');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, `* ${before.cards[0].pan.slice(-4)}`, 'Без комиссии');

  await tap(page, 'Вернуться на главную');
  // The sender signs out and the recipient signs in on the same page, so the tiles must show his
  // balances and nothing of the former client's.
  await page.locator('.profile').click();
  await tap(page, 'Выход');
  await signIn(page, 'second');
  const after = await bank.books<Books>('second');
  // Both transfers arrive in the first account: 700,25 and 300 make 1000,25, or 100_025.
  expect(after.accounts[0].balance).toBe(before.accounts[0].balance + 100_025);
  await expectTilesMatch(page, after);
  await openHistory(page, after.accounts[0].number, 'Перевод от: Мария');
});

test('a transfer to another bank shows its fee before the code, and is repeated from the history', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await page.getByText('По телефону').click();
  await expect(button(page, /Елена Викторовна/)).toBeVisible();
  await expectAccessible(page);
  await tap(page, /Елена Викторовна/);
  await tap(page, /Все банки/);
  // A part of the name in small letters is enough to find "Купеческий банк", and it has to be the
  // only row left.
  await field(page, 'Название банка').fill('купеч');
  await expect(page.locator('transfer-select-bank bank-row')).toHaveCount(1);
  await expectAccessible(page);
  await tap(page, /Купеческий банк/);
  await field(page, 'Сообщение получателю').fill('Всё на Ёлку');
  // More than goes free of charge in a month that has just begun.
  await send(page, '101000');
  // The dialog's text is kept before confirming, because the fee is only known from the books
  // afterwards. `innerText` preserves line breaks, so a label and its value can be matched as two
  // neighbouring lines.
  const summary = await dialog(page, 'Елена Викторовна С.').innerText();
  await tap(page, /Подтвердить|Продолжить|Перевести/);
  await giveCode(page);
  // The message was typed with ё and Ё, and the receipt shows it without the dots.
  await expectIn(page, DONE, '+7 (913) 555-70-81', 'Купеческий банк', 'Всe на Елку');

  // A missing fee becomes 0 and fails the next check plainly, instead of turning the sums into
  // NaN.
  const { amount, fee = 0, account } = await lastOperation(bank);
  // The form a client reads: a fee of 500 would become "5,00".
  const feeText = (fee / 100).toFixed(2).replace('.', ',');
  expect(fee).toBeGreaterThan(0);
  // The amount in the books includes the fee: 101 000 roubles are 10_100_000, and the fee goes off
  // on top.
  expect(amount).toBe(-10_100_000 - fee);
  expect(summary).toContain(`Комиссия\n${feeText} руб`);
  expect(summary).toContain(`Текущий счёт\n${account}`);
  await expectIn(page, DONE, `Комиссия${feeText} ₽`);
  await expect(button(page, 'Создать шаблон')).toHaveCount(0);
  await tap(page, 'Вернуться на главную');

  await openHistory(page, account, 'Перевод: Елена');
  await tap(page, /Повторить/);
  await expect(field(page, 'Телефон получателя')).toHaveValue('+7 (913) 555-70-81');
  // A repeated transfer keeps its recipient. The number is filled in but locked, and only the
  // amount is asked for.
  await expect(field(page, 'Телефон получателя')).not.toBeEditable();
  await send(page, '10');
  await expectIn(page, 'Елена Викторовна С.', 'Купеческий банк');
  await tap(page, /Подтвердить|Продолжить|Перевести/);
  await giveCode(page);
  await expectIn(page, DONE, '10,00 ₽');
  // The repeat was started from the account's history, and the client is still at that account
  // when it is done.
  await expect(page).toHaveURL(new RegExp(`/account/${account}`));
});

test('a card of another bank: too little for the fee, a closed code dialog, then a repeat', async ({
  page,
  bank,
  enter,
}) => {
  const { accounts } = await bank.books<Books>('demo');
  // Kept from before the first try, both to recognise the newest line later and to find an older
  // card transfer to repeat.
  const operations = await bank.operations('demo');
  await enter('demo');
  await enterTarget(page, FOREIGN_CARD);
  // The whole available sum, turned from hundredths into roubles. It would cover the transfer
  // itself but not the fee on top, so the check has to refuse it.
  await send(page, String(accounts[0].available / 100));
  await expectIn(page, CHECK, 'Недостаточно средств для совершения платежа.');
  await expect(button(page, 'Подтвердить')).toBeDisabled();
  // Waits until the dialog takes input. The Enter that follows must not get past the disabled
  // confirmation, and the dialog must still be there to be cancelled.
  await button(page, 'Отменить').click({ trial: true });
  await page.keyboard.press('Enter');
  await tap(page, 'Отменить');
  expect(await bank.calls(EXECUTE)).toHaveLength(0);

  await send(page, '5000');
  await tap(page, 'Подтвердить');
  await expectIn(page, 'код', 'на номер +7 *** *** 12 34');
  await dialog(page, 'код').getByRole('button', { name: 'Закрыть' }).last().click();
  await expect(button(page, 'Перевести')).toBeEnabled();
  // The same id as at the start: closing the code dialog has left no line in the books.
  expect((await lastOperation(bank)).id).toBe(operations[0].id);

  await openHistory(
    page,
    accounts[0].number,
    operations.find(({ way }) => way === 'card')?.title ?? '',
  );
  await tap(page, /Повторить/);
  // The form shows just the last four digits, yet the transfer must go to the full number; the
  // books confirm that at the end.
  await expect(field(page, 'Карта зачисления')).toHaveValue('*5206');
  await send(page, '5000');
  await expectIn(page, CHECK, 'Комиссия50,00 ₽');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, 'Комиссия: 50,00 ₽');
  // 5000 and the fee of 50 leave the account together, as -505_000.
  expect(await lastOperation(bank)).toMatchObject({
    amount: -505_000,
    party: { card: FOREIGN_CARD },
  });
});

test("the partner's hub takes a card, and a refused check leads to the ordinary road", async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await enterTarget(page, PARTNER_CARD);
  await field(page, 'Сообщение получателю').fill('За билеты');
  await send(page, '2000');
  await expectIn(
    page,
    CHECK,
    'Алексей Сергеевич В.',
    'Сумма2 000,00 ₽Комиссия10,00 ₽К переводу2 010,00 ₽Сообщение получателюЗа билеты',
  );
  await tap(page, 'Подтвердить');
  await giveWrongCode(page, bank);
  // Counted before a new code is requested. The poll then waits for exactly one more message, so
  // that the next code is not typed before the new one has been sent.
  const sent = (await bank.messages()).length;
  await tap(page, 'Отправить новый код');
  await expect.poll(async () => (await bank.messages()).length).toBe(sent + 1);
  await giveCode(page);
  await expectIn(page, DONE, 'Сбербанк', 'За билеты', 'Комиссия10,00 ₽');
  const operation = await lastOperation(bank);
  // Through the hub 2000 costs 10,00, hence -201_000. The same sum by the ordinary road further
  // down costs 30,00, hence -203_000, so the fee alone tells which road was taken.
  expect(operation).toMatchObject({ way: 'hub', amount: -201_000 });
  await tap(page, 'Вернуться на главную');
  await openHistory(page, operation.account, 'Алексей Сергеевич В.');
  await expect(page.getByRole('dialog').getByText('Номер карты')).toHaveCount(1);
  await tap(page, 'Закрыть');

  await enterTarget(page, PARTNER_CARD);
  await field(page, 'Сообщение получателю').fill('За билеты');
  // The hub goes offline after the form is open but before it is sent, so the refusal meets the
  // check. The client sees no error, only the other fee, and confirms as usual.
  await bank.tell('hub', { isOnline: false });
  await send(page, '2000');
  await expectIn(page, CHECK, 'Комиссия30,00 ₽');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, 'По номеру карты');
  expect(await lastOperation(bank)).toMatchObject({ way: 'card', amount: -203_000 });
  expect(await bank.calls(HUB)).toHaveLength(3);
});

test.describe('on a phone', () => {
  // Holds for this group alone; the other tests of the file run without a phone.
  test.use({ phone: 'android' });

  test('a contact is paid through the hub, and the receipt holds the fee once', async ({
    page,
    bank,
    enter,
  }) => {
    const phone = new PhoneDesk(page);
    await enter('demo', '/cabinet/transfer/select-target');
    // Access to the contacts is refused first, so the page has to explain what it wants them for.
    // The phone's answer is changed before the second request, which then brings the contacts in.
    await tap(page, 'Запретить');
    await expect(page.getByText('доступ к контактам для быстрого поиска')).toBeVisible();
    await phone.set({ contacts: 'allowed' });
    await tap(page, 'Разрешите');
    await expect(button(page, /Пётр Ильин/)).toBeVisible();
    await expect(button(page, /Нурлан/)).toHaveCount(0);
    await field(page, 'Номер телефона или карты').fill('мам');
    await tap(page, /Мама/);
    await tap(page, /Сбербанк/);
    await send(page, '1000');
    await expectIn(page, CHECK, '+7 (910) 442-75-81', 'Галина Петровна С.', 'К переводу1 005,00 ₽');
    await tap(page, 'Подтвердить');
    // The message may fill the code in by itself.
    await expect(async () => {
      // Typing can fail halfway if the message fills the code in and the dialog closes. The next
      // round then finds the transfer done and types nothing; otherwise it tries again.
      if (!(await dialog(page, DONE).count())) await giveCode(page);
    }).toPass();
    await expectIn(page, DONE, 'Комиссия5,00 ₽');
    expect(await lastOperation(bank)).toMatchObject({ way: 'hub', amount: -100_500 });

    await tap(page, 'Поделиться');
    await page.locator('pdf-pages canvas').first().waitFor();
    await tap(page, 'Сохранить');
    // Saving goes on after the tap, so the phone's files are polled until the receipt is there.
    await expect.poll(async () => (await phone.files()).length).toBeGreaterThan(0);
    const [receipt] = await phone.files();
    // The file's name carries the amount without the fee, 1000, whereas the total inside is 1
    // 005,00.
    expect(receipt.path).toContain('Справка по переводу на сумму 1000₽');
    expect(await pdfText(receipt.content)).toMatch(
      /ИТОГО 1 005,00 ₽.*Сумма: 1 000,00 ₽.*Комиссия: 5,00 ₽/,
    );
    await tap(page, 'Нет');
    await expect(page.locator('pdf-pages')).toHaveCount(0);
    await tap(page, 'Вернуться на главную');
    await expect(page).toHaveURL('/cabinet/main');
  });
});

test('money is pulled from another bank, and a client without the service is led to it', async ({
  page,
  bank,
  enter,
}) => {
  // Both clients take the same two taps; what follows depends on whether the service is connected
  // for them.
  const pull = async () => {
    await tap(page, 'По номеру телефона');
    await tap(page, 'Пополнить со счета в другом банке');
  };
  await enter('demo', '/cabinet/transfer');
  await expectAccessible(page);
  await pull();
  await choose(page, 'Из банка', 'Северный банк');
  // This form's button has another name than the default of `send`.
  await send(page, '500000', 'Далее');
  await expectIn(
    page,
    'Запрос на пополнение со своего счета принят',
    '500 000,00 ₽',
    'Из банкаСеверный банк',
  );
  await expect(button(page, 'Поделиться')).toHaveCount(0);
  expect((await lastOperation(bank)).amount).toBe(50_000_000);

  // A second sign-in within the same test: this client has not connected the service and must be
  // led to its settings instead of the form.
  await enter('second', '/cabinet/transfer');
  await pull();
  await expectIn(page, 'Сервис не подключен.', 'Для подключения в разделе "Настройки"');
  await tap(page, 'Продолжить');
  await expect(page).toHaveURL(/settings\/me-to-me/);
});

test('a transfer abroad names the recipient and the rate, and takes a second try of the code', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo');
  await tap(page, 'Переводы');
  await tap(page, 'За рубеж');
  // Only the beginning of a number, which belongs to nobody. After the message just the number is
  // corrected, and the amount of 2500 has to survive in the form.
  await field(page, 'Номер телефона получателя').fill('996555');
  await send(page, '2500');
  await dialog(page, 'Получатель с таким номером не найден').getByRole('button').last().click();
  await field(page, 'Номер телефона получателя').fill('996555214365');
  await tap(page, 'Перевести');
  await expectIn(
    page,
    'Подтверждение операции',
    'Источник списания: Текущий счёт',
    'Получатель: Нурлан Асанович Т.',
    'Курс, по которому будет произведен перевод: 0.9420',
  );
  await tap(page, 'Продолжить');
  await expectIn(page, 'Подтверждение операции', 'Мы отправили код подтверждения на +7');
  // Sent while the code field is still untouched, which counts as a wrong code. The dialog must
  // stay open for the second try.
  await tap(page, 'Отправить');
  await expectIn(page, 'Подтверждение операции', 'Неверный код');
  await expectAccessible(page);
  await field(page, 'Sms-код').fill(await bank.code());
  await tap(page, 'Отправить');
  await expectIn(page, DONE, '2 500,00 ₽', 'Без комиссии');
  await expect(page).toHaveURL(/cabinet\/payment/);
  const operation = await lastOperation(bank);
  expect(operation).toMatchObject({ way: 'abroad', amount: -250_000 });

  await tap(page, 'Вернуться на главную');
  await openHistory(page, operation.account, 'Перевод в Кыргызстан');
  await tap(page, 'Поделиться');
  // The wait starts before the tap and is awaited after it. Begun later, it could miss a download
  // that starts at once.
  const saved = page.waitForEvent('download');
  await tap(page, 'Сохранить');
  const receipt = await pdfText(await readFile(await (await saved).path()));
  // The same rate has a point in the dialog, 0.9420, and a comma in the receipt.
  expect(receipt).toMatch(/Получатель: Нурлан Асанович Т\..*Курс: 0,9420/);
});

test('a recent recipient without a phone is paid by the account', async ({ page, bank, enter }) => {
  await enter('demo', '/cabinet/transfer/select-target');
  await tap(page, /Внутри банка ЛЮВ/);
  await send(page, '450');
  await expectIn(page, CHECK, PYOTR);
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, '450,00 ₽');
  // Read from the recipient's books, where the 450 arrive as a positive amount.
  expect((await lastOperation(bank, 'second')).amount).toBe(45_000);
});

test("a credit card is refilled, but no address makes another's card the target", async ({
  page,
  bank,
  enter,
}) => {
  const card = (await bank.books<Books>('demo')).cards.find(({ type }) => type === 'credit');
  const [others] = (await bank.books<Books>('second')).cards;
  // The address names a card that belongs to the other client. The form must take neither its hash
  // nor the digits given with it, and stays empty and editable.
  await enter('demo', `/cabinet/transfer/internal/to-card?tgtId=${others.hash}&pan=*3108`);
  await expect(field(page, 'Карта зачисления')).toBeEditable();
  await expect(field(page, 'Карта зачисления')).toHaveValue('');
  await page.getByRole('tab', { name: 'По номеру счёта' }).click();
  // The other client's account remains a valid target when it is typed by hand.
  await field(page, 'Счет зачисления').fill(others.account);
  await send(page, '1');
  await expectIn(page, CHECK, others.account);

  // The hash now belongs to the client's own card, but the digits in the address are wrong on
  // purpose. The field must show the card's real last four, so they have to come from the client's
  // cards and not from the address.
  await enter('demo', `/cabinet/transfer/internal/to-card?tgtId=${card?.hash}&pan=*0000`);
  await expect(field(page, 'Карта зачисления')).toHaveValue(`*${card?.pan.slice(-4)}`);
  await expect(page.getByRole('tab', { name: 'По номеру счёта' })).toBeDisabled();
  await choose(page, 'Источник списания', 'Текущий счёт');
  await send(page, '1000');
  await expectIn(page, CHECK, `* ${card?.pan.slice(-4)}`);
  await tap(page, 'Подтвердить');
  await expectIn(page, 'В обработке', 'После завершения обработки операции баланс будет обновлен');
  // The newest line is the incoming one on the credit card's account: 1000 arrives whole, as
  // 100_000.
  expect(await lastOperation(bank)).toMatchObject({ account: card?.account, amount: 100_000 });
});

test("the card network's alias is connected and removed, and money is sent to one", async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', '/cabinet/main/settings/visa');
  await tap(page, 'Добавить номер телефона');
  // Nothing can be saved until a card is chosen to receive the money.
  await expect(button(page, 'Сохранить')).toBeDisabled();
  await choose(page, 'Карта для зачисления средств', '4417');
  await expectAccessible(page);
  await tap(page, 'Сохранить');
  await tap(page, 'Продолжить');
  await dialog(page, 'Подключить номер')
    .getByRole('button', { name: /Подтвердить|Продолжить/ })
    .click();
  await expect(page.getByText('будут зачисляться на выбранную карту')).toBeVisible();
  await tap(page, 'Вернуться на главную');
  await expect(page.getByText('+7 (913) 555-12-34')).toBeVisible();
  await expect(page.getByText('Привязанная карта: ****4417')).toBeVisible();
  // Removing the alias must bring back the button to add one, as before the test connected it.
  await tap(page, 'Удалить');
  await tap(page, 'Вернуться на главную');
  await expect(button(page, 'Добавить номер телефона')).toBeVisible();

  await goTo(page, '/cabinet/transfer/visa/visa-service');
  // Typed key by key, so the field formats the number as it grows, as it would for a client.
  await field(page, 'Телефон получателя').pressSequentially('79215554418');
  await send(page, '120');
  await dialog(page, PYOTR)
    .getByRole('button', { name: /Подтвердить|Продолжить|Перевести/ })
    .click();
  await giveCode(page);
  await expectIn(page, DONE, '+7 (921) 555-44-18', PYOTR);
  await expect(button(page, 'Создать шаблон')).toHaveCount(0);
  expect((await lastOperation(bank, 'second')).amount).toBe(12_000);
});

test('money goes to the number that was corrected while the former one was looked up, and as much as was copied', async ({
  page,
  bank,
  enter,
}) => {
  await enter('demo', '/cabinet/transfer/select-target');
  const number = field(page, 'Номер телефона или карты');
  // What keeps unseen marks out of fields starts after the first page.
  await expect(async () => {
    // A number as copied from elsewhere: invisible direction marks around it and non-breaking
    // hyphens inside. The field must drop the marks and make the hyphens plain. The short timeout
    // lets a fill that came too early be repeated soon.
    await number.fill('\u202a+7 (913) 555\u201170\u201181\u202c');
    await expect(number).toHaveValue('+7 913 555-70-81', { timeout: 100 });
  }).toPass();
  // Has to be set before the tap, as it holds back the answer to the next request for the list of
  // banks.
  await bank.next({
    match: 'payments/FpsNspk/Model server/getServiceMemberList',
    answer: 'held',
  });
  await tap(page, 'Продолжить');
  // Proves that the first number is being looked up at this moment; only then is it replaced.
  await expect(page.getByRole('status', { name: 'Загрузка' })).toBeVisible();
  await number.fill('\u202a+7 (921) 555\u201144\u201118\u202c');
  // The answer for the former number arrives now, after the correction. It must not carry the old
  // recipient into the transfer, so the money is checked in the books of the corrected one.
  await bank.release();
  await tap(page, 'Продолжить');
  await tap(page, /Травен Банк/);
  // A zero-width space sits behind the 1. If it cut the number short, 1 would be sent instead of
  // 1200,50.
  await send(page, '1\u200b200,50');
  await tap(page, 'Подтвердить');
  await giveCode(page);
  await expectIn(page, DONE, '1 200,50 ₽');
  expect((await lastOperation(bank, 'second')).amount).toBe(120_050);
});

test('a step back keeps the banks, and the next phone shows nothing of the former recipient', async ({
  page,
  enter,
}) => {
  await enter('demo');
  await enterTarget(page, '9215554418');
  await tap(page, /Травен Банк/);
  await expect(page.locator('transfer-form')).toContainText(PYOTR);
  await tap(page, 'Назад');
  await expect(button(page, /Травен Банк/)).toBeVisible();
  await expect(page.locator('transfer-form')).toHaveCount(0);
  // The second step back leaves the list of banks for the page of recipients, where another person
  // is chosen.
  await tap(page, 'Назад');
  await tap(page, /Ольга Дмитриевна/);
  await tap(page, /Берег/);
  // Waits until the form belongs to the new recipient. Without it the check for the former name
  // could pass on a form that is not filled yet.
  await expect(field(page, 'Телефон получателя')).toHaveValue('+7 (926) 555-03-16');
  await expect(page.locator('transfer-form')).not.toContainText(PYOTR);
});

/*
 * Drives the payment order pages as a client would, by opening addresses, filling fields and
 * tapping buttons, against a test bank whose next answer a test can choose. The tests share one
 * `cabinet`, and each enters it anew before doing anything else. The helpers fill a complete order
 * of one kind, and `sendToAccount` also stops it halfway, so that a test decides when the approval
 * comes. An instruction to the bank has to be given before the step that causes the request.
 * Outcomes are read from the screen, the address, the calls to services and the bank's own books.
 */
import { TestBed } from '@angular/core/testing';
import { RouteReuseStrategy } from '@angular/router';
import { firstValueFrom, Subject } from 'rxjs';
import { AppOptions } from '@bank/core/settings/app-options';
import { AppOptionsPreset } from '@bank/core/settings/app-options-preset';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { TemplateService } from '@bank/templates/template.service';
import { lastCode } from '@bank/transfers/testing/client-steps';
import { TransferAnswer } from '@bank/transfers/transfer.service';
import { PaymentOrderSelfFormModel } from '../model/payment-order-self-form-model';
import { PaymentOrderService } from '../payment-order.service';
import { PaymentOrderSelfFormManagerService } from '../payment-order-self-form-manager.service';

const PAGE = '/cabinet/transfer/payment-order';
const FEE = 'models/PaymentOrders server/preCalcFee';
const FIELDS = 'models/lyvPaymentService server/GetPaymentOrderFields';
/**
 * It has to be a code that `kindOfCode` takes for payment data, because the page ignores a scanned
 * code of another kind.
 */
const BILL = 'ST00012|Name=ИП Карпов|PersonalAcc=40802810100000019527|BIC=044599707';
const SAVE = 'models/PaymentOrders server/saveTemplate';
const CHECK = 'Новое платёжное поручение';
const DONE = 'Операция прошла успешно';
const UNKNOWN = 'результат операции неизвестен';

describe('the pages of payment orders', () => {
  const cabinet = new Cabinet();

  beforeEach(() => AppOptions.setOptions(AppOptionsPreset));

  /** Searches in a field with suggestions, and takes what is found. */
  async function pick(label: string, query: string): Promise<void> {
    // The field may not be drawn yet: throwing makes `until` try again, and the text of the error
    // tells which label was missing.
    const field = await cabinet.until(() => {
      const found = cabinet
        .all<HTMLElement>('[role="combobox"]')
        .find(
          (one) =>
            one.ariaLabel?.includes(label) || one.closest('.form')?.textContent.includes(label),
        );
      if (!found) throw new Error(`There is no "${label}"`);
      return found;
    });
    field.click();
    await cabinet.fill(label, query);
    // Suggestions come some time after the typing. Finding and clicking in one attempt keeps the
    // click from landing on an element of an older list.
    await cabinet.until(() => {
      const option = cabinet
        .all('.autocomplete-control__data-desc')
        .map((note) => note.closest<HTMLElement>('button, [role="option"]') ?? note)
        .find(({ textContent }) => textContent.includes(query));
      if (!option) throw new Error(`Nothing is found by "${query}"`);
      option.click();
    });
  }

  async function fillToAccount(): Promise<void> {
    // This address ends at `/create/self`, which the template test checks after using this helper.
    await cabinet.enter('demo', `${PAGE}/create`);
    await cabinet.fill('Сумма', '100');
    await cabinet.fill('ФИО получателя', 'Сорокин Андрей');
    await cabinet.fill('Счёт получателя', '40817810600000042581');
    await cabinet.fill('ИНН получателя', '0');
    await cabinet.fill('Назначение платежа', 'Возврат долга');
    await pick('БИК', '044599708');
  }

  /** The order is on its way; the answer is for the test to give. */
  async function sendToAccount(): Promise<Subject<TransferAnswer>> {
    await fillToAccount();
    // A subject keeps the order on its way for as long as the test likes. As `executePayment` is
    // replaced, no payment reaches the bank and no code has to be entered.
    const answer = new Subject<TransferAnswer>();
    vi.spyOn(TestBed.inject(PaymentOrderService), 'executePayment').mockReturnValue(answer);
    await cabinet.tap('Перевести');
    await cabinet.sees('Комиссия');
    await cabinet.tap('Подтвердить');
    // A subject does not replay its values, so an answer given before the page has subscribed
    // would be lost and the order would hang.
    await cabinet.until(() => expect(answer.observed).toBe(true));
    return answer;
  }

  async function fillDuty(): Promise<void> {
    await cabinet.enter('demo', `${PAGE}/create/tax`);
    await cabinet.fill('Сумма', '2500');
    await cabinet.fill('ИНН плательщика', '0');
    await cabinet.fill('Наименование юр. лица', 'Поморская таможня');
    await cabinet.fill('Счёт получателя', '03100643000000012400');
    await cabinet.fill('ИНН получателя', '2901103661');
    await cabinet.fill('КПП', '290101001');
    await pick('БИК', '011117955');
    await cabinet.fill('Назначение платежа', 'Таможенная пошлина');
    await pick('Код бюджетной классификации', '15311009000011000180');
    await cabinet.fill('Код УИН', '07301234567890123456');
    await pick('ОКТМО', '1701000');
    await cabinet.tap('Выберите статус плательщика');
    // While the list is still closed, `[0]` is undefined and the click throws, which makes `until`
    // try again.
    await cabinet.until(() => {
      const options = cabinet.all('[role="option"]');
      options.filter(({ textContent }) => textContent.includes('13'))[0].click();
    });
    await cabinet.fill('Код таможенного органа', '10702000');
  }

  it('lead from their root to the payment by details, and show the tab of the address', async () => {
    await cabinet.enter('demo', PAGE);
    await cabinet.sees('Перевод по реквизитам');
    await cabinet.open(`${PAGE}/create/tax`);
    await cabinet.sees('Уплата налогов');
    const [active] = cabinet.all('[role="tab"][aria-selected="true"], .tabs .is-active');
    expect(active.textContent).toContain('Платеж в бюджет');
    await cabinet.tap('Платеж на счет');
    await cabinet.sees('Платёж на собственный счет');
    expect(cabinet.url).toBe(`${PAGE}/create/self`);
  });

  it('keep a scanned bill until its form has come, and take no link for one', async () => {
    // Starts on another page, so that the spy is in place before the page under test asks for its
    // fields for the first time.
    await cabinet.enter('demo', `${PAGE}/create`);
    const scanner = TestBed.inject(QrScannerService);
    const ask = vi.spyOn(TestBed.inject(PaymentOrderService), 'getPaymentOrderFields');
    // The scanned code is the third argument of the call; the other two do not matter here.
    const asked = () => ask.mock.calls.map(([, , code]) => code);
    scanner.qrCode = BILL;
    await cabinet.bank.next({ match: FIELDS, answer: 'fail' });
    await cabinet.open(PAGE);
    await cabinet.sees('Не удалось получить форму платежа');
    await cabinet.tap('Повторить');
    // Entry takes the bill and clears the scanner, so the retry can only have it from the page. A
    // retry does not run `begins`, hence the same bill twice and not the bill followed by
    // undefined.
    await cabinet.until(() => expect(asked()).toEqual([BILL, BILL]));
    // Leaves the page, so that opening it below is a new entry, which looks into the scanner
    // again.
    await cabinet.open(`${PAGE}/create`);
    ask.mockClear();
    scanner.qrCode = 'https://example.com/';
    await cabinet.open(PAGE);
    await cabinet.until(() => expect(asked()).toEqual([undefined]));
  });

  it('take a tap while the bank looks at the fields, and go on with its answer', async () => {
    await cabinet.enter('demo', PAGE);
    await pick('БИК', '044599708');
    await cabinet.fill('Счет получателя', '40817810600000042581');
    await cabinet.sees('ФИО получателя');
    await cabinet.fill('Сумма', '100');
    // Earlier fields have already caused such requests. Only a count above this one proves that
    // the request caused by the name has gone out.
    const asked = await cabinet.bank.received('server/GetPaymentOrderFields');
    await cabinet.bank.next({ match: FIELDS, answer: 'late', ms: 1000 });
    await cabinet.fill('ФИО получателя', 'Сорокин Андрей');
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('server/GetPaymentOrderFields')).toBeGreaterThan(asked),
    );
    // The answer is held back for a second, so the check of the fields is still running here.
    // `canSend` accepts a form that is being checked, and the tap below must not be lost.
    expect(cabinet.button('Перевести')?.disabled).toBe(false);
    // A fee that her money does not cover.
    const ActionResult = { Result: 'Approved', IssuerFee: 1e9 };
    const body = { data: { response: { mcp: { Body: { ActionRs: { ActionResult } } } } } };
    await cabinet.bank.next({ match: FEE, answer: 'body', body });
    await cabinet.tap('Перевести');
    await cabinet.sees('Комиссия');
    await cabinet.sees('Недостаточно средств');
  });

  it('let the client try again after a refused pricing, which shows no fee of nothing', async () => {
    await fillToAccount();
    // Holds for one request only: the second tap is priced as usual and brings the fee.
    await cabinet.bank.next({ match: FEE, answer: 'declined', errorText: 'Тариф не найден' });
    await cabinet.tap('Перевести');
    await cabinet.sees('Тариф не найден');
    // Looks for the title with this label directly behind it, so the title alone, wherever else it
    // stands, does not fail the test.
    expect(cabinet.text).not.toContain(CHECK + 'Направление');
    // Closes what the refusal has opened, so that the button of the form can be tapped again.
    cabinet.back();
    await cabinet.tap('Перевести');
    await cabinet.sees('Комиссия');
  });

  it('send what the client has confirmed, whatever becomes of the form beneath the check', async () => {
    await fillToAccount();
    const execute = vi.spyOn(TestBed.inject(PaymentOrderService), 'executePayment');
    // The spy lets the call through. It is here to get hold of the page's own form, which is the
    // first argument of `preCalcFee`.
    const price = vi.spyOn(TestBed.inject(PaymentOrderSelfFormManagerService), 'preCalcFee');
    await cabinet.tap('Перевести');
    await cabinet.sees('Комиссия');
    // As a late search for a bank does.
    price.mock.calls[0][0].setFormValue('BankName', 'Другой банк');
    price.mock.calls[0][0].setFormValue('Bik', '044599707');
    await cabinet.tap('Подтвердить');
    await cabinet.until(() => expect(execute).toHaveBeenCalledOnce());
    // The form says 044599707 by now, but `submit` prefers the confirmed request to a new
    // `toModel()`, so the bank shown in the check, 044599708, is the one that goes.
    expect(execute.mock.calls[0][0].FIELD_14).toBe('044599708');
  });

  it('give the rate of a tax back that was switched off by mistake', async () => {
    await cabinet.enter('demo', `${PAGE}/create`);
    const form = new PaymentOrderSelfFormModel();
    await firstValueFrom(TestBed.inject(PaymentOrderSelfFormManagerService).initOperation(form));
    form.setFormValue('WithNds', true);
    form.setFormValue('Nds', '20');
    form.setFormValue('WithNds', false);
    // Switching the tax off turns 20 into 0. The rate must be remembered apart from that, or
    // switching it on again would give 0.
    expect(form.getFormValue('Nds')).toBe('0');
    form.setFormValue('WithNds', true);
    expect(form.getFormValue('Nds')).toBe('20');
  });

  it('leave an order alone that the client has begun before the bank approved the last one', async () => {
    const answer = await sendToAccount();
    await cabinet.open(`${PAGE}/create/self?amount=700`);
    // A function, because the input may be replaced when the new form comes.
    const amount = () => cabinet.all<HTMLInputElement>('amount-control input').at(0)?.value;
    await cabinet.until(() => expect(amount()).toContain('700'));
    answer.next({ Result: 'Approved', TransactionId: '1' });
    await cabinet.sees('Вернуться на главную');
    // The approval belongs to the first form, and its result is shown all the same. Only the form
    // on the page must not be touched: the address and the 700 stay.
    expect([cabinet.url, amount()]).toEqual([
      `${PAGE}/create/self?amount=700`,
      expect.stringContaining('700'),
    ]);
  });

  it('take the next order only once the last one is over, instead of losing it', async () => {
    const answer = await sendToAccount();
    await cabinet.open('/cabinet/transfer');
    await cabinet.open(`${PAGE}/create/self`);
    const isHeld = () => cabinet.has('.order-page [inert] payment-order-self');
    // The page is a new one, but the manager is shared and its `isSending` still tells of the
    // order that was left, so the new form waits inert.
    await cabinet.until(() => expect(isHeld()).toBe(true));
    answer.next({ Result: 'Approved', TransactionId: '1' });
    await cabinet.until(() => expect(isHeld()).toBe(false));
    // `isHeld` is also false when there is no form at all, so its presence needs a check of its
    // own.
    expect(cabinet.has('payment-order-self')).toBe(true);
  });

  it('leave a client alone whose next page is just coming in when the bank approves', async () => {
    const answer = await sendToAccount();
    // As in a transition: the former page is still there.
    vi.spyOn(TestBed.inject(RouteReuseStrategy), 'shouldReuseRoute').mockReturnValue(true);
    await cabinet.open(`${PAGE}/create/tax`);
    answer.next({ Result: 'Approved', TransactionId: '1' });
    await cabinet.sees('Вернуться на главную');
    // Waits for the result to finish opening, so that the step back closes it instead of coming in
    // the middle.
    await cabinet.until(() => expect(cabinet.has('.is-opening')).toBe(false));
    cabinet.back();
    // The flow ends the order only after the result is closed, so a wrong step away from the tax
    // page could not show any earlier.
    await cabinet.until(() => expect(cabinet.has('[role="dialog"]')).toBe(false));
    expect(cabinet.url).toBe(`${PAGE}/create/tax`);
  });

  // Each row gives the outcome, the bank's instruction, the text to be seen and the number of
  // templates added. With a lost reply the template is saved although the client is told that the
  // result is unknown.
  it.each([
    ['an approval', {}, 'Шаблон создан', 1],
    [
      'a refusal',
      { answer: 'declined', errorText: 'Шаблонов слишком много' },
      'Шаблонов слишком много',
      0,
    ],
    ['a lost reply', { answer: 'lose-reply' }, 'результат операции неизвестен', 1],
  ])('save a template once, and tell of %s', async (_, instruction, shown, saved) => {
    await fillToAccount();
    const templates = async () =>
      (await firstValueFrom(TestBed.inject(TemplateService).getTemplates('payment-order'))).length;
    const before = await templates();
    await cabinet.tap('Сохранить шаблон поручения');
    await cabinet.sees('Комиссия');
    if ('answer' in instruction) await cabinet.bank.next({ match: SAVE, ...instruction });
    await cabinet.tap('Подтвердить');
    await cabinet.sees(shown);
    expect(await cabinet.bank.received('server/saveTemplate')).toBe(1);
    expect(await templates()).toBe(before + saved);
    // Saving a template does not end the order: only the action `pay` leads off the page, in doubt
    // as well as on success.
    expect(cabinet.url).toBe(`${PAGE}/create/self`);
  });

  // The last column tells whether money has left the account, which may differ from what the
  // client is told: after an empty or a lost reply the payment is made, yet its result is shown as
  // unknown.
  it.each([
    ['to an account', 'a double tap', fillToAccount, 'late', DONE, true],
    ['to an account', 'a refusal', fillToAccount, 'declined', 'Запрещено правилами', false],
    ['to an account', 'an empty reply', fillToAccount, 'empty', UNKNOWN, true],
    ['to an account', 'a lost reply', fillToAccount, 'lose-reply', UNKNOWN, true],
    ['a customs duty', 'a double tap', fillDuty, 'late', DONE, true],
    ['a customs duty', 'a refusal', fillDuty, 'declined', 'Запрещено правилами', false],
    ['a customs duty', 'a lost reply', fillDuty, 'lose-reply', UNKNOWN, true],
  ])(
    'pay %s once, and say what is known after %s',
    async (_to, _ending, fill, reply, shown, isPaid) => {
      const match = 'system/refinements server/processRefinement';
      const balance = async () =>
        (await cabinet.bank.look<{ accounts: { balance: number }[] }>('books/demo')).accounts[0]
          .balance;
      await fill();
      await cabinet.tap('Перевести');
      await cabinet.sees('Комиссия');
      await cabinet.tap('Подтвердить');
      await cabinet.sees('Мы отправили код');
      await cabinet.fill('Цифра 1', await lastCode(cabinet));
      // Taken after the code has been asked for, so that only the final confirmation counts. If
      // both taps went through, the bank would have received `sent + 2`.
      const [before, sent] = [
        await balance(),
        await cabinet.bank.received('server/processRefinement'),
      ];
      // The delay matters for the double tap: the second tap comes while the first is still
      // unanswered.
      await cabinet.bank.next({ match, answer: reply, ms: 100, errorText: 'Запрещено правилами' });
      await cabinet.doubleTap('Подтвердить');
      await cabinet.sees(shown);
      // Success may be claimed only on a real approval, so the word must be absent after a refusal
      // and after an unknown result.
      expect(cabinet.text.includes('успешно')).toBe(reply === 'late');
      expect(await cabinet.bank.received('server/processRefinement')).toBe(sent + 1);
      expect((await balance()) < before).toBe(isPaid);
    },
  );
});

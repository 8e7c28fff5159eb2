import { getDebugNode } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, firstValueFrom, Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { QrScanner } from '@bank/device/qr-scanner';
import { HistoryService } from '@bank/history/history.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { TemplateService } from '@bank/templates/template.service';
import { LastTransfersService } from '@bank/transfers/last-transfers.service';
import { TransferChoiceManagerService } from '@bank/transfers/transfer-choice-manager.service';
import { NoConnectionModalComponent } from '@bank/ui-kit/dialogs/no-connection-modal';
import { setFieldText } from '../engine/model/vendor-field-control';
import { PaymentService } from '../engine/payment.service';
import { providePaymentNavigation } from '../engine/payment-navigation.service';
import { PaymentOrigin } from '../engine/payment-origin';
import { QrScannerService } from '../engine/qr-scanner.service';
import { VendorCatalogueService } from '../engine/vendor-catalogue.service';
import { PaymentCreateBase } from '../engine/widgets/payment-create-base';
import { PaymentPageComponent } from './pages/payment-page/payment-page';

const EXECUTION = 'models/lyvVendrix server/lyvExecutePayment';
const INTERNET = '/cabinet/payment/create/Direct||Internet/Direct||pautinka';
const BILLS = '/cabinet/payment/create/Direct||CommunalServicesD/Direct||smart_city';

describe('the screens of payments', () => {
  const cabinet = new Cabinet();

  async function askForFee(contract = '40118826'): Promise<void> {
    await cabinet.fill('Номер договора', contract);
    await cabinet.tap('Продолжить');
    await cabinet.fill('Сумма', '690');
    await cabinet.tap('Продолжить');
  }

  it.each([
    ['9999', 'Платеж отклонен', false],
    ['8888', 'Платеж в обработке', true],
  ])('the account in %s ends in "%s"; a certificate: %s', async (ending, title, isOffered) => {
    await cabinet.enter('demo', INTERNET);
    await askForFee(`4011${ending}`);
    await cabinet.tap('Оплатить');
    await cabinet.sees(title);
    expect(!!cabinet.button('Поделиться')).toBe(isOffered);
    await cabinet.sees('Счет списания');
  });

  it('Enter sends a suggested word without the blank behind it, as a tap on the button does', async () => {
    await cabinet.enter('demo', '/cabinet/payment/create/Direct||Leisure/Direct||kinozal');
    await cabinet.fill('Логин', 'maria');
    const [field] = cabinet.all<HTMLInputElement>('payment-create text-control input');
    field.value = 'maria ';
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    expect(field.value).toBe('maria');
    await cabinet.sees('Сумма');
  });

  it.each([
    ['платеж', INTERNET],
    ['шаблон', INTERNET.replace('payment/create', 'template/create/payment')],
  ])('past the main page, a %s has reduced fees, too, also after a failure', async (what, page) => {
    await cabinet.enter('second', '/cabinet/other');
    cabinet.bank.outage = 'failed';
    await cabinet.open(page);
    await cabinet.sees(`Не удалось открыть ${what}`);
    cabinet.bank.outage = undefined;
    await cabinet.tap('Повторить');
    await cabinet.sees('Номер договора');
    expect(TestBed.inject(PaymentOrigin).hasBenefit).toBe(true);
  });

  it('a fee that fails is told, confirms nothing, and can be asked for again', async () => {
    await cabinet.enter('demo', INTERNET);
    const body = { Error: '9', Message: 'Тариф недоступен' };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-commission', answer: 'body', body });
    await askForFee();
    await cabinet.sees('Тариф недоступен');
    expect(cabinet.text).not.toContain('Проверьте введенные данные');
    cabinet.back();
    await cabinet.tap('Продолжить');
    await cabinet.sees('Проверьте введенные данные');
    expect(await cabinet.bank.received('server/lyvExecutePayment')).toBe(0);
  });

  it('a step back calls off a fee that is slow to come, and leads to what was typed before', async () => {
    await cabinet.enter('demo', INTERNET);
    const fee = new Subject<never>();
    vi.spyOn(TestBed.inject(PaymentService), 'getPaymentCommisVX').mockReturnValue(fee);
    await askForFee();
    await cabinet.until(() => expect(fee.observed).toBe(true));
    cabinet.back();
    await cabinet.until(() => {
      const [field] = cabinet.all<HTMLInputElement>('payment-create text-control input');
      expect(field?.value).toBe('40118826');
    });
    expect(fee.observed).toBe(false);
  });

  it('after a lost reply the form shows what is left on the account', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    const balance = () => parseAmount(cabinet.texts('payment-create product-amount').at(0));
    await cabinet.until(() => expect(balance()).toBeGreaterThan(690));
    const before = balance();
    await cabinet.bank.next({ match: EXECUTION, answer: 'lose-reply' });
    await cabinet.tap('Оплатить');
    await cabinet.sees('Результат операции неизвестен');
    await cabinet.until(() => expect(balance()).toBe(addAmounts(before, -690)));
    // A form that is found again offers that debt no more.
    const { Model } = getDebugNode(cabinet.all('payment-create')[0])
      ?.componentInstance as PaymentCreateBase;
    expect(Model.mayBePaid).toBe(true);
  });

  it('the result stands when the history cannot be read', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.bank.next({
      match: 'models/transaction-history server/getTransactionData',
      answer: 'empty',
    });
    await cabinet.tap('Оплатить');
    await cabinet.sees('Произошла ошибка при загрузке подробностей операции');
    expect(cabinet.text).toContain('Платеж принят');
    expect(cabinet.texts('.action-buttons__title')).toEqual([
      'В шаблоны',
      'Поделиться',
      'На главную',
    ]);
  });

  it.each([
    ['the client has closed the result', false, () => cabinet.back()],
    [
      'the dialog of a lost connection lies over it',
      true,
      () => {
        const modals = TestBed.inject(ModalService);
        void modals.showModal(NoConnectionModalComponent, { isHttpError: true })?.open();
      },
    ],
  ])('once %s, the result and its certificate are still there: %s', async (_, isThere, happen) => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.tap('Оплатить');
    await cabinet.sees('Платеж принят');
    const details = new Subject<never>();
    vi.spyOn(TestBed.inject(HistoryService), 'getById').mockReturnValue(details);
    await cabinet.tap('Поделиться');
    expect(details.observed).toBe(true);
    happen();
    await cabinet.until(() =>
      expect([cabinet.has('payment-details'), details.observed]).toEqual([isThere, isThere]),
    );
  });

  it('the result comes up although the client has left the form meanwhile', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.bank.next({ match: EXECUTION, answer: 'late', ms: 1000 });
    await cabinet.tap('Оплатить');
    await cabinet.open('/cabinet/payment/create/Direct||Charity');
    await cabinet.sees('Платеж принят');
  });

  it('a second form waits for the order of the first, whose guard would drop its own', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.bank.next({ match: EXECUTION, answer: 'late', ms: 2000 });
    await cabinet.tap('Оплатить');
    await cabinet.open('/cabinet/payment/create/Direct||Charity');
    await cabinet.open(BILLS);
    await cabinet.sees('Единый лицевой счёт');
    expect(cabinet.has('payment-create .loader')).toBe(true);
    await cabinet.sees('Платеж принят');
    expect(cabinet.has('payment-create .loader')).toBe(false);
  });

  it('a page that is opened for the next payment to the same vendor keeps it', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.bank.next({ match: EXECUTION, answer: 'late', ms: 1500 });
    await cabinet.tap('Оплатить');
    await cabinet.open(`${INTERNET}?srcId=17`);
    const page = getDebugNode(cabinet.all('payment-page')[0])
      ?.componentInstance as PaymentPageComponent;
    page.ionViewWillEnter();
    const leave = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    await cabinet.sees('Платеж принят');
    await cabinet.until(() => expect(cabinet.has('.is-opening')).toBe(false));
    expect(leave).not.toHaveBeenCalled();
  });

  it.each([
    ['40118826', false],
    ['40110000', true],
  ])('once %s is paid elsewhere, a form of 40118826 is found again: %s', async (paid, isKept) => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.sees('Проверьте введенные данные');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.text).not.toContain('Проверьте введенные данные'));
    const page = getDebugNode(cabinet.all('payment-page')[0])
      ?.componentInstance as PaymentPageComponent;
    const { Model } = getDebugNode(cabinet.all('payment-create')[0])
      ?.componentInstance as PaymentCreateBase;
    const { paid$ } = TestBed.inject(PaymentService);
    // Another payment after that one changes nothing.
    [`${Model.TargetId} ${paid}`, 'Direct||raduga 9135551234'].forEach((one) => paid$.next(one));
    page.ionViewWillEnter();
    await cabinet.until(() => expect(cabinet.has('payment-create text-control')).toBe(!isKept));
    expect(cabinet.text.includes('40118826')).toBe(isKept);
  });

  async function confirmBills(): Promise<void> {
    await cabinet.enter('demo', BILLS);
    await cabinet.fill('Единый лицевой счёт', '7702181234');
    await cabinet.tap('Продолжить');
    await cabinet.sees('Итого');
    await cabinet.tap('Продолжить');
  }

  it('the total of bills bears no fee any more once their confirmation is closed', async () => {
    const body = { Error: '0', Id: '1', Commis: '15,00' };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-commission', answer: 'body', body });
    await confirmBills();
    await cabinet.sees('Проверьте введенные данные');
    const { Model } = getDebugNode(cabinet.all('payment-create')[0])
      ?.componentInstance as PaymentCreateBase;
    const bills = Model.AcceptedSubPayments.map((bill) => bill.CurrentValue);
    expect(Model.TotalSum).toBeGreaterThanOrEqual(addAmounts(...bills, 15));
    cabinet.back();
    await cabinet.until(() => expect(Model.TotalSum).toBe(addAmounts(...bills)));
  });

  it('bills whose replies are all lost name their source, and no sum that was or was not paid', async () => {
    await confirmBills();
    const bills = cabinet.all('payment-create sub-payments input:not([type=checkbox])').length;
    for (let bill = 0; bill < bills; bill++) {
      await cabinet.bank.next({ match: EXECUTION, answer: 'lose-reply' });
    }
    await cabinet.tap('Оплатить');
    await cabinet.sees('Платеж в обработке');
    const rows = await cabinet.until(() => {
      const names = cabinet.texts('payment-details dt');
      expect(names).toContain('Источник списания');
      return names;
    });
    expect(rows.join()).not.toMatch(/Комиссия|Оплачено/);
  });

  it("a bill that the bank refuses is shown with the bank's reason", async () => {
    await confirmBills();
    await cabinet.bank.next({ match: EXECUTION, answer: 'declined' });
    await cabinet.tap('Оплатить');
    await cabinet.sees('Не все услуги были оплачены');
    expect(cabinet.texts('.operation-facts__reason')).toEqual([expect.stringMatching(/[а-я]/)]);
  });

  it('an account without bills says so, and nothing can be paid', async () => {
    await cabinet.enter('demo', BILLS);
    await cabinet.fill('Единый лицевой счёт', '7702181234');
    const body = { Error: '0', Id: '1', Data: [] };
    await cabinet.bank.next({ match: '/lyv-vendrix/multi-pay-info-v2', answer: 'body', body });
    await cabinet.tap('Продолжить');
    await cabinet.sees('Начислений нет');
    expect(cabinet.text).not.toContain('Итого');
    expect(cabinet.button('Продолжить')?.disabled).toBe(true);
  });

  it('the result names a choice from a list as the confirmation did', async () => {
    await cabinet.enter('demo', '/cabinet/payment/create/Direct||Group_Gos/Direct||duties');
    await cabinet.sees('За что');
    const { Model } = getDebugNode(cabinet.all('payment-create')[0])
      ?.componentInstance as PaymentCreateBase;
    const choice = Model.OperationModel?.Fields.find(({ Name }) => Name === 'DUTY')
      ?.SelectListItems[1];
    const values = { PASSPORT: '5012345678', DUTY: choice?.Value ?? '', APPLIED: '01.12.2026' };
    for (const [name, text] of Object.entries(values))
      setFieldText(Model.getGenericControl(name), text);
    await cabinet.until(() => expect(Model.Valid).toBe(true));
    await cabinet.tap('Продолжить');
    await cabinet.fill('Сумма', '690');
    await cabinet.tap('Продолжить');
    await cabinet.tap('Оплатить');
    await cabinet.sees('Счет списания');
    expect(cabinet.texts('.operation-facts__row dd')).toContain('Заграничный паспорт');
  });

  it('`instantPay` leads a template to its confirmation, and no further', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const templates = await firstValueFrom(TestBed.inject(TemplateService).getTemplatesVx());
    const template = templates.find(({ VendorId }) => VendorId === 'Direct||pautinka');
    const router = TestBed.inject(Router);
    const page = { component: PaymentPageComponent, providers: providePaymentNavigation() };
    router.resetConfig([{ path: 'template/payment/:templateId', ...page }]);
    await cabinet.open(`/template/payment/${template?.Id}?instantPay=true`);
    await cabinet.sees('Проверьте введенные данные');
    expect(parseAmount(cabinet.texts('.check-footer__sums dd')[0].replace('₽', ''))).toBe(
      parseAmount(template?.Amount),
    );
    expect(await cabinet.bank.received('server/lyvExecutePayment')).toBe(0);
  });

  it('a template without a required value is not paid, and leads back to the payments from the chosen account', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open('/cabinet/payment?srcId=17');
    await cabinet.open('/cabinet/template/payment/5001');
    await cabinet.sees('К оплате');
    const { Model } = getDebugNode(cabinet.all('tv-payment-template-create')[0])
      ?.componentInstance as PaymentCreateBase;
    setFieldText(Model.getGenericControl(Model.AccountFieldName), '');
    await cabinet.tap('К оплате');
    await cabinet.sees('Оплата данного шаблона невозможна');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment?srcId=17'));
  });

  it('a bill of no vendor is handed to the payment order', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const code = 'ST00012|Name=Стройдвор|PersonalAcc=40702810900000000001|PayeeINN=7728168971';
    TestBed.inject(QrScannerService).setQRCode(code);
    await cabinet.until(() =>
      expect(cabinet.url).toBe('/cabinet/transfer/payment-order/create-new'),
    );
    await cabinet.until(async () =>
      expect(JSON.stringify(await cabinet.bank.look('calls'))).toContain(code),
    );
  });

  it('what the service says against a code has a line for each message', async () => {
    await cabinet.enter('demo', '/cabinet/main');
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open('/cabinet/other');
    const body = { Error: '5', Messages: ['Код устарел', 'Возьмите новый счёт'] };
    await cabinet.bank.next({ match: '/lyv-vendrix/qr-vendors', answer: 'body', body });
    TestBed.inject(QrScannerService).setQRCode('ST00012|Name=Свет');
    await cabinet.until(() => expect(cabinet.has('.modal__text br')).toBe(true));
    expect(cabinet.text).toContain('Возьмите новый счёт');
  });

  it.each([
    ['Мой дом', '/cabinet/template/my-house'],
    ['Между своими', '/cabinet/transfer/create/my-account?srcId=17'],
    ['По номеру карты', '/cabinet/transfer/external/to-card?srcId=17'],
    ['В ЛЮВ или в другой банк', '/cabinet/transfer/select-target?srcId=17'],
    ['По реквизитам > В бюджет', '/cabinet/payment/create/Direct||Group_Gos?srcId=17'],
    ['Система быстрых платежей > Перевести по номеру', '/cabinet/transfer/select-target?srcId=17'],
  ])('on the tab, %s opens %s', async (taps, address) => {
    await cabinet.enter('demo', '/cabinet/payment?srcId=17');
    for (const name of taps.split(' > ')) await cabinet.tap(name);
    await cabinet.until(() => expect(decodeURIComponent(cabinet.url)).toBe(address));
  });

  it('two taps on the scanner start the camera once', async () => {
    const scan = vi.fn(() => new Promise<null>((resolve) => setTimeout(resolve, 100, null)));
    TestBed.overrideProvider(QrScanner, { useValue: { isAvailable: true, scan } });
    await cabinet.enter('demo', '/cabinet/payment');
    await cabinet.tap('Оплата по QR');
    await cabinet.tap('Оплата по QR');
    expect(scan).toHaveBeenCalledTimes(1);
  });

  it('a scanner with no page behind it closes to the payments', async () => {
    TestBed.overrideProvider(QrScanner, {
      useValue: { isAvailable: true, scan: async () => null },
    });
    await cabinet.enter('demo', '/cabinet/qr-scanner');
    await cabinet.tap('Закрыть');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment'));
  });

  it('a recent recipient on the tab leads to a transfer from the same source', async () => {
    await cabinet.enter('demo', '/cabinet/payment?srcId=17');
    await cabinet.until(() => expect(cabinet.has('last-transfers button')).toBe(true));
    cabinet.all<HTMLElement>('last-transfers button')[0].click();
    await cabinet.until(() => expect(cabinet.url).toMatch(/^\/cabinet\/transfer\/.+srcId=17/));
  });

  it.each([
    ["before other banks'", false],
    ['also while the list of partners fails', true],
  ])('a recent recipient at this bank is offered it, %s', async (_, isFailing) => {
    await cabinet.enter('demo', '/cabinet/payment');
    const match = 'resources/BankPartner/Config.json';
    if (isFailing) await cabinet.bank.next({ match, answer: 'fail' });
    const contact = { self: false, fio: 'Пётр', phone: '79215554418' };
    TestBed.inject(LastTransfersService).selectContact(contact);
    await cabinet.sees('Внутри банка');
    expect(cabinet.texts('bank-row')[0]).toContain('Травен Банк');
  });

  it('a recent recipient who is still looked up fetches nobody back to the tab', async () => {
    await cabinet.enter('demo', '/cabinet/payment');
    await cabinet.sees('Между своими');
    const opened = new Subject<boolean>();
    vi.spyOn(TestBed.inject(TransferChoiceManagerService), 'openRecipient').mockReturnValue(opened);
    const contact = { self: false, fio: 'Ольга', phone: '79135557081' };
    TestBed.inject(LastTransfersService).selectContact(contact);
    expect(opened.observed).toBe(true);
    const leaving = cabinet.open('/cabinet/other');
    // At once: the tab's page lives on, and does not end what it has begun.
    expect(opened.observed).toBe(false);
    await leaving;
  });

  it('recent recipients that did not come are asked for when the tab is shown again', async () => {
    await cabinet.bank.next({ match: 'SN_GETLASTTRANSFERS', answer: 'fail' });
    await cabinet.enter('demo', '/cabinet/payment');
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('SN_GETLASTTRANSFERS')).toBe(1),
    );
    await cabinet.until(() => expect(cabinet.has('.last-transfers__placeholder')).toBe(false));
    expect(cabinet.text).not.toContain('Ольга');
    // The tab's page lives on.
    TestBed.inject(LastTransfersService).retry();
    await cabinet.sees('Ольга');
    TestBed.inject(LastTransfersService).retry();
    await cabinet.open('/cabinet/transfer/select-target');
    await cabinet.sees('Ольга');
    expect(await cabinet.bank.received('SN_GETLASTTRANSFERS')).toBe(2);
  });

  it('the search says which templates it lacks, not that there are none, and finds them at a retry', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    await cabinet.bank.next({
      match: 'models/lyvVendrix server/lyvListTemplate-v3',
      answer: 'fail',
    });
    await cabinet.open('/cabinet/smart-search/find?searchSubjects=templates');
    await cabinet.sees('Шаблоны платежей временно не доступны');
    await cabinet.fill('Услуга или данные получателя', 'мой телефон');
    await new Promise((resolve) => setTimeout(resolve, 1000));
    expect(cabinet.text).not.toMatch(/Ничего не найдено|Операция не удалась/);
    await cabinet.tap('Повторить');
    await cabinet.until(() =>
      expect(cabinet.texts('.smart-search-group__data-title')).toEqual(['Мой телефон']),
    );
    expect(cabinet.text).not.toContain('временно не доступны');
  });

  it('the search asks for the name of a group once', async () => {
    await cabinet.enter('demo', '/cabinet/smart-search/find?searchSubjects=payment');
    await cabinet.fill('Услуга или данные получателя', 'паутинка');
    await cabinet.sees('Паутинка');
    await cabinet.fill('Услуга или данные получателя', 'щщщ');
    await cabinet.sees('Ничего не найдено');
    await cabinet.fill('Услуга или данные получателя', 'паутинк');
    await cabinet.sees('Паутинка');
    const calls = await cabinet.bank.look<{ path: string }[]>('calls');
    expect(calls.filter(({ path }) => path.endsWith('/vendor-group-data'))).toHaveLength(1);
  }, 30_000);

  it('the search asks again for the name of a group that was lost with the connection', async () => {
    await cabinet.enter('demo', '/cabinet/smart-search/find?searchSubjects=payment');
    const ask = vi.spyOn(TestBed.inject(VendorCatalogueService), 'getVendorGroupData');
    ask.mockReturnValueOnce(EMPTY);
    await cabinet.fill('Услуга или данные получателя', 'паутинка');
    await cabinet.sees('Паутинка');
    await cabinet.fill('Услуга или данные получателя', 'щщщ');
    await cabinet.sees('Ничего не найдено');
    await cabinet.fill('Услуга или данные получателя', 'паутинк');
    await cabinet.sees('Паутинка');
    expect(ask).toHaveBeenCalledTimes(2);
  }, 30_000);

  it('a step with the amount is left only once its required box is ticked', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const FormConstructor = [
      { ID: 'AGREE', Name: 'Согласен с офертой', Type: 'CheckBox', Req: true, Visible: true },
      { ID: 'SumSTrs', Name: 'Сумма', Type: 'Input', Value: '100', Req: true, Visible: true },
    ];
    const body = { Error: '0', Id: '1', Step: '1', FormConstructor };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-step', answer: 'body', body });
    await cabinet.open('/cabinet/payment/create/Direct||Transport/Direct||travel_card');
    await cabinet.sees('Согласен с офертой');
    expect(cabinet.button('Продолжить')?.disabled).toBe(true);
    cabinet.all<HTMLInputElement>('payment-create input[type=checkbox]')[0].click();
    await cabinet.until(() => expect(cabinet.button('Продолжить')?.disabled).toBe(false));
  });

  it('a form whose steps the service has lost starts anew, once', async () => {
    await cabinet.enter('demo', '/cabinet/payment/create/Direct||Group_Gos/Direct||fines');
    await cabinet.fill('Серия и номер', '7712345678');
    const body = { Error: '7', Message: 'Начните заново', NeedResetForm: true };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-step', answer: 'body', body });
    await cabinet.tap('Продолжить');
    await cabinet.sees('Начните заново');
    await cabinet.until(() =>
      expect(cabinet.all<HTMLInputElement>('text-control input').at(-1)?.value).toBe(''),
    );
    const calls = await cabinet.bank.look<{ path: string }[]>('calls');
    expect(calls.filter(({ path }) => path.endsWith('/pupay-step'))).toHaveLength(3);
  });

  it.each([
    ['/cabinet/payment', '/lyv-vendrix/vendor-groups', 'список услуг', 'Мобильная связь'],
    ['/cabinet/payment/create/Direct||Mobile', '/lyv-vendrix/vendors', 'получателей', 'Радуга'],
    [INTERNET, '/lyv-vendrix/vendor-data', 'открыть платеж', 'Номер договора'],
  ])('%s says that %s has failed, and reads it again', async (address, match, missing, shown) => {
    await cabinet.enter('novice', '/cabinet/other');
    await cabinet.bank.next({ match, answer: 'empty' });
    await cabinet.open(address);
    await cabinet.sees(missing);
    await cabinet.tap('Повторить');
    await cabinet.sees(shown);
  });

  it("the account's search draws no vendors, and opens a kind of transfer for the same source", async () => {
    const query = 'searchSubjects=transfer&searchSubjects=payment&srcId=17';
    await cabinet.enter('demo', `/cabinet/main/account/history/search?${query}`);
    await cabinet.fill('Услуга или данные получателя', 'паутинка');
    await cabinet.sees('Ничего не найдено');
    await cabinet.fill('Услуга или данные получателя', 'между');
    await cabinet.tap('своими счетами');
    await cabinet.until(() =>
      expect(cabinet.url).toBe('/cabinet/transfer/create/my-account?srcId=17'),
    );
  });
});

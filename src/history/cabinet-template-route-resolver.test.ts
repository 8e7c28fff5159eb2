import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { HttpError } from '@bank/core/requests/http-error';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PngService } from '@bank/files/png.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { TemplateService } from '@bank/templates/template.service';
import { BankMember } from '@bank/transfers/model/banks';
import { TransferService } from '@bank/transfers/transfer.service';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { HistoryService } from './history.service';
import { StatementRecord } from './model/statement-record';
import { StatementRow } from './model/statement-row';
import { TemplateRouteResolver } from './template-route-resolver';

@Component({ template: '' })
class AnyPage {}

@Component({ template: '' })
class Details extends ModalComponentBase {}

describe('the actions of operations and templates', () => {
  const cabinet = new Cabinet();
  const deleteTemplate = vi.fn();
  const templates = {
    deleteTemplate,
    getSimpleTemplateById: (Id: string) =>
      of(Id === '6' ? undefined : { Id, Type: 'transfer', Comment: '<i>Маме' }),
  };
  let resolver: TemplateRouteResolver;

  beforeEach(async () => {
    deleteTemplate.mockReset();
    await cabinet.enter('demo', '/cabinet/main/credits-and-deposits', [
      { provide: TemplateService, useValue: templates },
    ]);
    await cabinet.sees('Мои кредиты и вклады');
    TestBed.inject(Router).resetConfig([{ path: '**', component: AnyPage }]);
    resolver = TestBed.inject(TemplateRouteResolver);
  });

  const act = (row: StatementRow, action: string) =>
    resolver.toExecuteAction(
      new StatementRecord({ FRONTID: '7', ...row }, { AccountId: '408' }),
      action,
    );
  const payment = (IBTRANSACTIONTYPE: string, more?: StatementRow) => ({
    OPERTYPE: 'PAYMENT',
    IBTRANSACTIONTYPE,
    ...more,
  });
  const PAYMENTREQUISITS = { REQUISITNAME: 'Номер телефона', REQUISITVALUE: '79135557081' };

  it('lead to the screen of the kind, by the identifier that it knows', async () => {
    const cases: [StatementRow, string, string][] = [
      [payment('payment-VX', { ANYWAYID: 'A' }), 'repeat', 'payment/repeat/A?type=payment-VX'],
      [payment('payment-VX'), 'repeat', 'payment/repeat/7?type=payment-VX'],
      [
        payment('payment-VX'),
        'create-template',
        'template/create/payment/transaction/false/7?type=payment-VX',
      ],
      [payment('common'), 'repeat', 'payment/repeat/7'],
      [payment('payment-order'), 'repeat', 'transfer/payment-order/repeat/new/7'],
      [payment('payment-order'), 'create-template', 'template/create/payment-order/new/7'],
      [{ OPERTYPE: 'PAN_TRANSFER' }, 'repeat', 'transfer/repeat/7'],
      [
        { OPERTYPE: 'PAN_TRANSFER' },
        'create-template',
        'template/create/transfer/transaction/ToCard/7',
      ],
      [
        { OPERTYPE: 'OWN_TRANSFER' },
        'create-template',
        'template/create/transfer/transaction/ToMyAccount/7',
      ],
      [
        { OPERTYPE: 'SBP_TRANSFER' },
        'repeat',
        'transfer/phone/fast-payment-system/7?type=SBP_TRANSFER',
      ],
    ];
    for (const [row, action, address] of cases) {
      act(row, action);
      await cabinet.until(() => expect(cabinet.url).toBe(`/cabinet/${address}`));
    }
    resolver.toDetail('5', { amount: 1500 });
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/template/transfer/5?amount=1500'));
  });

  it('refuse to repeat a payment order that the bank still works on', async () => {
    act(payment('payment-order', { STATUS: 'InProcess' }), 'repeat');
    await cabinet.sees('Повтор данного перевода временно недоступен.');
    expect(cabinet.url).toContain('credits-and-deposits');
  });

  it('repeat a transfer through the hub with its source, phone and amount, or say that it has no phone', async () => {
    const transfers = TestBed.inject(TransferService);
    vi.spyOn(transfers, 'canTransferSberHub').mockReturnValue(of(true));
    vi.spyOn(transfers, 'getServiceMemberList').mockReturnValue(
      of([{ Pid: { Id: '1' }, Properties: { Title: 'Берег' } }]),
    );
    act({ OPERTYPE: 'SBERHUB', AMOUNT: -700, PAYMENTREQUISITS }, 'repeat');
    await cabinet.until(() =>
      expect(cabinet.url).toBe('/cabinet/transfer/phone/fast-payment-system?srcId=408'),
    );
    expect(TestBed.inject(Router).lastSuccessfulNavigation()?.extras.state).toMatchObject({
      phone: '79135557081',
      amount: 700,
      sberHubEnabled: true,
      bankList: [{ Id: '1', Title: 'Берег', Phone: '+7 913 555-70-81', showFpsIcon: true }],
    });

    act({ OPERTYPE: 'SBERHUB' }, 'repeat');
    await cabinet.sees('Повтор данного перевода недоступен.');
  });

  it('lead nowhere once the client has gone elsewhere', async () => {
    const transfers = TestBed.inject(TransferService);
    const members = new Subject<BankMember[]>();
    vi.spyOn(transfers, 'canTransferSberHub').mockReturnValue(of(true));
    const asked = vi.spyOn(transfers, 'getServiceMemberList').mockReturnValue(members);
    act({ OPERTYPE: 'SBERHUB', PAYMENTREQUISITS }, 'repeat');
    await cabinet.until(() => expect(asked).toHaveBeenCalledOnce());

    await cabinet.open('/cabinet/payment');
    const led = vi.spyOn(TestBed.inject(Router), 'navigate');
    members.next([{ Pid: { Id: '1' }, Properties: { Title: 'Берег' } }]);
    members.complete();
    expect(led).not.toHaveBeenCalled();
  });

  it('say so when the picture of a receipt does not come', async () => {
    await cabinet.bank.next({
      match: 'models/transaction-history server/getReceiptImage',
      answer: 'fail',
    });
    const toasts = TestBed.inject(ToastsService);
    const shown = vi.spyOn(toasts, 'showAttentionToast');
    act(payment('payment-order'), 'share');
    await cabinet.until(() =>
      expect(shown).toHaveBeenCalledWith(expect.stringContaining('Сервис временно недоступен')),
    );
  });

  it('show a late picture once, and not over the page that the client has gone to', async () => {
    const picture = new Subject<{ base64: string }>();
    const asked = vi.spyOn(TestBed.inject(HistoryService), 'getReceipt').mockReturnValue(picture);
    const shown = vi.spyOn(TestBed.inject(PngService), 'showPng').mockReturnValue();
    act(payment('payment-order'), 'share');
    act(payment('payment-order'), 'share');
    await cabinet.until(() => expect(asked).toHaveBeenCalledOnce());
    picture.next({ base64: 'AA==' });
    expect(shown).toHaveBeenCalledOnce();
    picture.complete();

    asked.mockReturnValue(new Subject());
    act(payment('payment-order'), 'share');
    await cabinet.until(() => expect(asked).toHaveBeenCalledTimes(2));
    act(payment('payment-order'), 'repeat');
    await cabinet.until(() => expect(cabinet.url).toContain('payment-order/repeat'));
    expect(resolver.receiptAwaitedBy()).toBeUndefined();
  });

  it('show no late picture over what the client has opened since', async () => {
    const pictures = [new Subject<{ base64: string }>(), new Subject<{ base64: string }>()];
    const read = vi.spyOn(TestBed.inject(HistoryService), 'getReceipt');
    const shown = vi.spyOn(TestBed.inject(PngService), 'showPng').mockReturnValue();
    for (const picture of pictures) {
      read.mockReturnValue(picture);
      TestBed.inject(ModalService).showModal(Details);
      act(payment('payment-order'), 'share');
      await cabinet.until(() => expect(picture.observed).toBe(true));
    }
    pictures[0].next({ base64: 'AA==' });
    expect(shown).not.toHaveBeenCalled();
    pictures[0].complete();
    expect(resolver.receiptAwaitedBy()).toBeInstanceOf(Details);
    pictures[1].next({ base64: 'AA==' });
    expect(shown).toHaveBeenCalledOnce();
  });

  it('show no receipt whose code has come late over another operation either', async () => {
    const shown = vi.spyOn(TestBed.inject(PdfMobileService), 'showPdf').mockReturnValue();
    for (const AMOUNT of [-1, -2]) {
      TestBed.inject(ModalService).showModal(Details);
      act({ OPERTYPE: 'PAN_TRANSFER', AMOUNT }, 'share');
    }
    await cabinet.until(() => expect(shown).toHaveBeenCalled());
    expect(shown.mock.calls.map(([, name]) => name)).toEqual([expect.stringContaining('сумму 2')]);
  });

  it('delete a template after "Да", and answer only when the bank has', async () => {
    const order = new Subject<boolean>();
    deleteTemplate.mockReturnValue(order);
    const answers: boolean[] = [];
    resolver.deleteTemplate('5').subscribe((answer) => answers.push(answer));
    await cabinet.sees('Вы действительно хотите удалить шаблон "<i>Маме"?');
    await cabinet.tap('Да');
    await cabinet.until(() => expect(cabinet.text).not.toContain('Удалить шаблон'));
    expect(answers).toEqual([]);

    order.next(true);
    await cabinet.sees('Шаблон удален');
    expect(answers).toEqual([true]);
    await cabinet.tap('К шаблонам');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/template/list'));
  });

  it('tell of a deleted template in no place of what the client has opened since', async () => {
    const order = new Subject<boolean>();
    deleteTemplate.mockReturnValue(order);
    resolver.deleteTemplate('5').subscribe();
    await cabinet.tap('Да');
    const modals = TestBed.inject(ModalService);
    const opened = modals.showModal(Details)?.InnerComponent?.instance;
    order.next(true);
    await cabinet.sees('Шаблон удален');
    expect(opened).toBeDefined();
    expect(modals.InnerComponentInstanse).toBe(opened);
  });

  it('delete another template also while the bank has not answered about the first', async () => {
    deleteTemplate.mockReturnValue(new Subject<boolean>());
    for (const id of ['5', '7']) {
      resolver.deleteTemplate(id).subscribe();
      await cabinet.tap('Да');
      expect(deleteTemplate).toHaveBeenLastCalledWith(id, 'transfer');
      await cabinet.until(() => expect(cabinet.text).not.toContain('Удалить шаблон'));
    }
  });

  it('delete nothing after a step back or for a stranger, and show a refusal', async () => {
    expect(await firstValueFrom(resolver.deleteTemplate('6'))).toBe(false);
    const dismissed = firstValueFrom(resolver.deleteTemplate('5'));
    await cabinet.sees('Удалить шаблон');
    cabinet.back();
    expect(await dismissed).toBe(false);
    expect(deleteTemplate).not.toHaveBeenCalled();

    deleteTemplate.mockReturnValue(throwError(() => HttpError.create('Шаблон занят')));
    const refused = firstValueFrom(resolver.deleteTemplate('5')).catch(
      (error: HttpError) => error.ErrorText,
    );
    await cabinet.tap('Да');
    expect(await refused).toBe('Шаблон занят');
    await cabinet.sees('Шаблон занят');
  });
});

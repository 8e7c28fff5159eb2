import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { Layers } from '@bank/core/navigation/layers';
import { codeItems, record, request, Stage } from '../testing/stage';
import { ConfirmationManagerService } from './confirmation-manager.service';
import { ConfirmationViewModel } from './confirmation-view-model';

describe('the older confirmation', () => {
  const cancelled = (OutcomeUnknown = false) => [
    { error: expect.objectContaining({ ErrorText: 'Подтверждение отменено', OutcomeUnknown }) },
  ];
  let stage: Stage;
  let manager: ConfirmationManagerService;

  const confirmCode = async () => {
    const seen = record(manager.openConfirm(request(...codeItems)), (model) => model.TransactionId);
    await stage.pass(300);
    stage.sms.next('Код 2468');
    await stage.pass();
    stage.network.verify();
    await stage.tap('Подтвердить');
    return seen;
  };
  const goBack = async () => {
    TestBed.inject(Layers).goBack();
    await stage.pass(300);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    const info = { getBankInfo: () => of({ formatTel: '8 800 555-00-00' }) };
    stage = new Stage({ provide: BankInfoService, useValue: info });
    manager = TestBed.inject(ConfirmationManagerService);
  });

  afterEach(() => {
    stage.network.verify();
    vi.useRealTimers();
  });

  it('fills a code in, sends it when the client confirms, and completes', async () => {
    const seen = await confirmCode();
    await stage.approve();
    expect(stage.answers).toEqual([
      { thisTranId: 'T1', refinements: { type: 'OTP', OTP: '2468' } },
    ]);
    expect(seen).toEqual(['77', 'end']);
  });

  it.each([
    ['InvalidDynamicPassword', /попыток: 2.*Банк против/],
    ['UndefinedSecretCode', /Банк против/],
    ['AuthenticationErrorByBlockingUser', /заблокирован.*контакт-центр 8 800 555-00-00/],
  ])('keeps the failure %s in its dialog until the client leaves', async (code, text) => {
    const seen = await confirmCode();
    await stage.refuse(code);
    expect(stage.text).toMatch(text);
    expect([stage.button('Подтвердить'), stage.cells, seen]).toEqual([undefined, [], []]);
    await goBack();
    expect(seen).toEqual(cancelled());
  });

  it('tells client and caller of a lost reply', async () => {
    const seen = await confirmCode();
    await stage.reply({}, 0);
    expect(stage.text).toContain('Результат операции неизвестен');
    await goBack();
    expect(seen).toEqual(cancelled(true));
  });

  it('locks a code that has run out', async () => {
    manager.openConfirm(request(...codeItems));
    await stage.pass(300);
    await stage.type('2468');
    await stage.pass(120_000);
    expect(stage.text).toContain('Время жизни динамического пароля истекло');
    expect([stage.cells[0].readOnly, stage.button('Подтвердить')]).toEqual([true, undefined]);
  });

  it.each([
    ['Подтвердить', [true, 'end']],
    ['Отменить', cancelled()],
  ])('takes "%s" as the answer to a plain consent, and sends nothing', async (button, expected) => {
    const asked = request('CustomerConfirmationText=Разрешить?');
    const consent$ = manager.openConfirm(asked, {
      transferType: 'Me2Me',
      acceptWithoutSending: true,
    });
    const seen = record(consent$, ({ Success }) => Success);
    await stage.pass(300);
    await stage.tap(button);
    expect(seen).toEqual(expected);
  });

  it('leads a ready model through its steps, and does not ask about it again once it is confirmed', async () => {
    const model = new ConfirmationViewModel(request('CustomerConfirmationState'));
    const seen = record(manager.openRefinement(model, 'requisites'));
    await stage.pass(300);
    await stage.tap('Подтвердить');
    expect(record(manager.openRefinement(model))).toEqual(['end']);
    await stage.ask('OTP', ...codeItems);
    await stage.type('2468');
    await stage.tap('Подтвердить');
    await stage.approve();

    expect(seen).toEqual([model, 'end']);
    expect(model).toMatchObject({ TransactionId: '77', RequisitesResult: 'requisites' });
    expect(record(manager.openRefinement(model))).toEqual([model, 'end']);
    expect(stage.answers).toMatchObject([{ thisTranId: 'T1' }, { thisTranId: 'T2' }]);
  });

  it('delivers nothing of a ready model that the bank refuses', async () => {
    const model = new ConfirmationViewModel(request('CustomerConfirmationState'));
    const seen = record(manager.openRefinement(model));
    await stage.pass(300);
    await stage.tap('Подтвердить');
    await stage.refuse('Transfer.Funds');
    expect(stage.text).toContain('Банк против');
    await stage.tap('Отменить');
    expect(seen).toEqual(['end']);
  });

  it('reads a request for its fee without asking client or bank', async () => {
    const asked = request('IssuerFee=12,5', 'CustomerConfirmationState');
    const [model] = record(manager.checkTransferComission(asked));
    await stage.pass(300);
    expect(model).toMatchObject({ ThisTranId: 'T1', ConfirmData: asked.ConfirmData });
    expect(stage.text).toBe('');
  });

  it('collects a code for its caller, and offers no new one that it could not send', async () => {
    const first = record(manager.openOtpConfirm());
    await stage.pass(181_000);
    expect(stage.text).toContain('Закройте окно и повторите');
    await goBack();
    const second = record(manager.openOtpConfirm('9135552233'));
    await stage.pass(300);
    await stage.type('1357');
    await stage.tap('Подтвердить');
    expect([first, second]).toEqual([cancelled(), ['1357', 'end']]);
  });
});

import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { Layers } from '@bank/core/navigation/layers';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { ResultModalComponent } from '@bank/ui-kit/result/result-modal';
import { CONFIRMING_CLIENT } from '../confirmation/confirming-client';
import { codeItems, items, record, request, Stage } from '../testing/stage';
import { OtpConfirmationConfig } from './otp-confirmation-config';
import { OtpConfirmationManagerService } from './otp-confirmation-manager.service';
import { OtpConfirmationViewModel } from './otp-confirmation-view-model';

@Component({ template: '<h2>Другое окно</h2>' })
class OtherModal extends ModalComponentBase {}

const outcome = (model: OtpConfirmationViewModel): string => {
  if (model.isUndefinedSecretCode) return 'new password';
  if (model.Success) return `approved ${model.TransactionId}`;
  return model.OutcomeUnknown ? 'unknown' : 'not confirmed';
};

describe('a confirmation by code', () => {
  let stage: Stage;
  let modals: ModalService;
  let codeWord: string | undefined;

  const open = async (config: OtpConfirmationConfig = {}, lines = codeItems, read = outcome) => {
    const manager = TestBed.inject(OtpConfirmationManagerService);
    const seen = record(manager.openOtpConfirm(request(...lines), config), read);
    await stage.pass(300);
    return seen;
  };
  const confirm = async (code = '1234') => {
    await stage.type(code);
    if (stage.button('Подтвердить')) await stage.tap('Подтвердить');
  };
  const showOther = () => void modals.showModal(OtherModal)?.open();
  const goBack = () => void TestBed.inject(Layers).goBack();

  beforeEach(() => {
    vi.useFakeTimers();
    codeWord = undefined;
    const client = {
      phoneNo: () => '9135552233',
      codeWord: () => of(codeWord),
      forgetCodeWord: () => (codeWord = undefined),
    };
    stage = new Stage({ provide: CONFIRMING_CLIENT, useValue: client });
    modals = TestBed.inject(ModalService);
  });

  afterEach(() => {
    stage.network.verify();
    vi.useRealTimers();
  });

  it('delivers an approval once, and hears nothing of later modals or messages', async () => {
    const seen = await open();
    expect(stage.text).toContain('+7 *** *** 22 33');
    await confirm();
    await stage.approve();
    showOther();
    await modals.closeAll();
    await stage.pass(1000);

    expect(seen).toEqual(['approved 77', 'end']);
    expect(stage.answers).toEqual([
      { thisTranId: 'T1', refinements: { type: 'OTP', OTP: '1234' } },
    ]);
    expect([stage.sms.observed, stage.push.observed, vi.getTimerCount()]).toEqual([
      false,
      false,
      0,
    ]);
  });

  it.each<[string, () => unknown, string[], boolean?]>([
    ['the cross', () => stage.tap('Закрыть'), ['not confirmed', 'end']],
    ['Back', goBack, ['not confirmed', 'end']],
    ['another modal', showOther, ['not confirmed', 'end'], true],
    ['a second confirmation', () => open(), ['not confirmed', 'end'], true],
    ['"Отменить"', () => stage.tap('Отменить'), ['end']],
    ['the end of the session', () => TestBed.inject(SessionEnds).end('session'), ['end']],
  ])('ends unconfirmed by %s, and tells who has not closed it', async (_, leave, end, says) => {
    const seen = await open({}, ['CustomerConfirmationState']);
    await leave();
    await stage.pass(1000);
    expect(seen).toEqual(end);
    expect(stage.text.includes('не выполнена')).toBe(!!says);
  });

  it('outlasts the result of another order, but not the way from there to the main page', async () => {
    const seen = await open();
    const showResult = async () => {
      const toMain = [{ title: 'На главную', action: OperationAction.toMain }];
      openModal(modals, ResultModalComponent, ['Шаблон удален', null, toMain], AsResult);
      await stage.pass(300);
    };
    await showResult();
    goBack();
    await stage.pass(1000);
    await confirm();
    await stage.refuse('InvalidDynamicPassword');
    expect([seen, stage.text]).toEqual([[], expect.stringContaining('Введен неверный код')]);

    await showResult();
    await stage.tap('На главную');
    await stage.pass(1000);
    expect([seen, modals.IsOpenModal]).toEqual([['not confirmed', 'end'], false]);
    expect(stage.text).toContain('не выполнена');
  });

  it.each([
    ['Back', goBack, ''],
    ['another modal', showOther, 'Другое окно'],
    ['a step to another page', () => void stage.goTo('/cabinet/main'), ''],
  ])('waits for an answer on its way after %s', async (_, leave, left) => {
    const seen = await open();
    await confirm();
    leave();
    await stage.pass(1000);
    expect(seen).toEqual([]);
    await stage.approve();
    expect(seen).toEqual(['approved 77', 'end']);
    expect(stage.text).toBe(left);
  });

  it.each<[string, () => Promise<void>, string, string?]>([
    ['a wrong code', () => stage.refuse('InvalidDynamicPassword'), 'Введен неверный код'],
    ['an error without a code', () => stage.refuse(), 'Введен неверный код'],
    ['a refusal', () => stage.refuse('Transfer.Funds'), 'Операция отклоненаБанк против'],
    ['a missing password', () => stage.refuse('UndefinedSecretCode'), 'Операция отклонена'],
    ['another result', () => stage.result({ Result: 'Declined' }), 'Банк не подтвердил'],
    [
      "an approval around the service's no",
      () => stage.result({ Result: 'Approved', Value: { ERRORCODE: 1, ERRORMESSAGE: 'Лимит' } }),
      'Операция отклоненаЛимит',
    ],
    ['a question that asks nothing', () => stage.ask('Nothing'), 'Банк не подтвердил'],
    ['an empty result', () => stage.result({}), 'Результат операции неизвестен', 'unknown'],
    ['an empty reply', () => stage.reply({}), 'Результат операции неизвестен', 'unknown'],
    ['a crash', () => stage.reply({}, 500), 'Результат операции неизвестен', 'unknown'],
    ['a lost reply', () => stage.reply({}, 0), 'Результат операции неизвестен', 'unknown'],
  ])('never takes %s for a success', async (_, answer, text, result = 'not confirmed') => {
    const seen = await open();
    await confirm();
    await answer();
    expect(stage.text).toContain(text);
    expect(seen).toEqual([]);
    await stage.tap('Закрыть');
    await stage.pass(300);
    expect(seen).toEqual([result, 'end']);
  });

  it('confirms a sign-in by its last digit, and lets it ask for a new password', async () => {
    const seen = await open({ autoConfirm: true });
    expect(stage.button('Подтвердить')).toBeUndefined();
    for (const [index, digit] of [...'4071'].entries()) await stage.type(digit, index);
    await stage.refuse('UndefinedSecretCode');
    expect(stage.answers).toMatchObject([{ refinements: { OTP: '4071' } }]);
    expect(seen).toEqual(['new password', 'end']);
  });

  it('delivers the new password that a step on the way has asked for', async () => {
    const seen = await open({}, ['?NewPassword'], ({ newPassword = '' }) => newPassword);
    TestBed.inject(OtpConfirmationManagerService).otpConfirmationViewModel?.setFormValue(
      'NewPassword',
      'Spring-2027',
    );
    await stage.pass();
    await stage.tap('Подтвердить');
    await stage.ask('OTP', ...codeItems);
    await confirm();
    await stage.approve();
    expect(seen).toEqual(['Spring-2027', 'end']);
  });

  it.each(['i***@mail.ru', '+7 *** *** 4455'])('says that the code went to %s', async (to) => {
    await open({}, ['?OTP', `Address=${to}`]);
    expect(stage.text).toContain(`Мы отправили код подтверждения на ${to}`);
  });

  it('sends nobody who is signing in to the history of operations', async () => {
    await open({ autoConfirm: true });
    await confirm();
    await stage.reply({}, 0);
    expect(stage.text).toContain('результат операции неизвестен. Повторите попытку.');
  });

  it('hides the way to the main page only for the confirmation that asks for it', async () => {
    for (const hideActionsOnError of [true, false]) {
      await open({ hideActionsOnError });
      await confirm();
      await stage.refuse('AuthenticationErrorByBlockingUser');
      expect(!stage.button('На главную')).toBe(hideActionsOnError);
    }
  });

  it('answers each step under its own number; only an outside code keeps its length', async () => {
    const seen = await open({ oneTimePasswordLength: 6 }, ['CustomerConfirmationState']);
    await stage.tap('Подтвердить');
    await stage.ask('OTP', ...codeItems);
    expect(stage.cells).toHaveLength(4);
    expect(stage.text).toContain('22 33');
    await confirm();
    await stage.ask('CustomerConfirmation', 'ExternalOtp', 'Alias=79135552233');
    await confirm('654321');
    await stage.result({ invalidDynamicPassword: true, ConfirmData: items(...codeItems) });
    expect(stage.text).toContain('Динамический код введен неверно');
    await confirm('4321');
    await stage.approve();

    expect(stage.answers).toMatchObject([
      { thisTranId: 'T1', refinements: { CustomerConfirmationState: '1' } },
      { thisTranId: 'T2', refinements: { OTP: '1234' } },
      { refinements: { type: 'NeedExternalOtp', Alias: '79135552233', ExternalOtp: '654321' } },
      { thisTranId: 'T2', refinements: { OTP: '4321' } },
    ]);
    expect(seen).toEqual(['approved 77', 'end']);
  });

  it('gives a second question a button of its own, which takes no taps at first', async () => {
    await open({}, ['CustomerConfirmationState']);
    const first = stage.button('Подтвердить');
    await stage.tap('Подтвердить');
    await stage.ask('CustomerConfirmation', 'CustomerConfirmationText=Комиссия 50 ₽');
    expect(stage.text).toContain('Комиссия 50 ₽');
    expect(stage.button('Подтвердить')).not.toBe(first);
  });

  it('asks nobody to correct an outside code that can only be given up', async () => {
    await open({ oneTimePasswordLength: 6 }, ['ExternalOtp', 'Alias=79135552233']);
    await confirm('654321');
    const ConfirmData = items('ExternalOtp', 'IncorrectOtpValue');
    await stage.result({ invalidDynamicPassword: true, ConfirmData });
    expect(stage.text).toContain('Введен неверный код. Закройте окно');
    expect(stage.text).not.toContain('Проверьте код');
  });

  it('tells a failure under a summary, too', async () => {
    await open({ transferType: 'TransferVisa' }, ['PayeeBankId', 'CustomerConfirmationState']);
    await stage.tap('Подтвердить');
    await stage.refuse('AuthenticationError');
    expect(stage.text).toContain('Банк против');
  });

  it('hands a code to a caller that checks it itself only after a real confirm', async () => {
    const openOwn = () =>
      open({ cancelDefaultCheck: true }, codeItems, (model) => model.gatherOtp());
    const givenUp = await openOwn();
    await stage.type('12');
    goBack();
    await stage.pass(300);
    const confirmed = await openOwn();
    await confirm();
    expect([givenUp, confirmed]).toEqual([['end'], ['1234', 'end']]);
  });

  it('takes a code from messages, the latest one, but never over one that is typed or being sent', async () => {
    await open();
    const after = async (receive: () => void) => {
      receive();
      await stage.pass();
      return stage.code;
    };
    expect(await after(() => stage.sms.next('Скидка по промокоду 111111'))).toBe('1111');
    expect(await after(() => stage.sms.next('Код 2222'))).toBe('2222');
    expect(await after(() => stage.sms.next('Скидка по промокоду 111111'))).toBe('2222');
    await stage.type('5555');
    expect(await after(() => stage.sms.next('Код 2222'))).toBe('5555');
    expect(await after(() => stage.push.next({ message: 'Код 3333' }))).toBe('3333');
    await stage.tap('Подтвердить');
    stage.push.next({ message: 'Код 4444' });
    await stage.refuse('InvalidDynamicPassword');
    expect(stage.code).toBe('3333');
  });

  it('lets a digit be corrected in place, and closes the gap of an erased one', async () => {
    await open();
    await stage.type('1234');
    await stage.type('9', 1);
    expect(stage.code).toBe('1934');
    await stage.type('', 1);
    expect(stage.code).toBe('134');
    expect(stage.button('Подтвердить')?.disabled).toBe(true);
  });

  it('answers from the stored code word without showing itself', async () => {
    codeWord = 'Ромашка';
    const seen = await open({ autoConfirm: true, notOpenFirstModal: true }, ['?SecretWord3']);
    expect(modals.IsOpenModal).toBe(false);
    await stage.approve();
    expect(stage.answers).toEqual([{ thisTranId: 'T1', refinements: { SecretWord3: 'м' } }]);
    expect(seen).toEqual(['approved 77', 'end']);
  });

  it('gives a second letter of the stored code word, too', async () => {
    codeWord = 'Ромашка';
    const seen = await open({ autoConfirm: true, notOpenFirstModal: true }, ['?SecretWord3']);
    await stage.ask('SecretWord', '?SecretWord5');
    await stage.approve();
    expect(stage.answers).toEqual([
      { thisTranId: 'T1', refinements: { SecretWord3: 'м' } },
      { thisTranId: 'T2', refinements: { SecretWord5: 'ш' } },
    ]);
    expect([seen, codeWord]).toEqual([['approved 77', 'end'], 'Ромашка']);
  });

  it.each<[string, (() => Promise<void>)[]]>([
    ['refuses', [() => stage.refuse('AuthenticationError')]],
    ['asks for the same letter', [() => stage.ask('SecretWord', '?SecretWord3')]],
    [
      'asks for one letter after another',
      [
        () => stage.ask('SecretWord', '?SecretWord5'),
        () => stage.ask('SecretWord', '?SecretWord1'),
      ],
    ],
  ])('forgets a code word that was changed elsewhere when the bank %s', async (_, replies) => {
    codeWord = 'Ромашка';
    await open({ autoConfirm: true, notOpenFirstModal: true }, ['?SecretWord3']);
    for (const reply of replies) await reply();
    // Nothing more is on its way: the client is asked.
    stage.network.verify();
    expect([modals.IsOpenModal, codeWord]).toEqual([true, undefined]);
  });

  it.each(['Ро', undefined])('shows itself when the stored code word is %s', async (word) => {
    codeWord = word;
    await open({ notOpenFirstModal: true }, ['?SecretWord3']);
    expect(modals.IsOpenModal).toBe(true);
    TestBed.inject(OtpConfirmationManagerService).otpConfirmationViewModel?.setFormValue(
      'SecretWord3',
      'м',
    );
    await stage.pass();
    await stage.tap('Подтвердить');
    await stage.approve();
  });
});

import { TestBed } from '@angular/core/testing';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { ConfirmationViewModel } from '../older-confirmation/confirmation-view-model';
import { OtpConfirmationViewModel } from '../otp/otp-confirmation-view-model';
import { items, request } from '../testing/stage';
import { OtpCodeService } from './otp-code.service';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe.each([
  [
    'the code flow',
    (asked: ConfirmationRequest, transferType?: string) =>
      new OtpConfirmationViewModel(asked, { transferType }),
  ],
  [
    'the older flow',
    (asked: ConfirmationRequest, transferType?: string) =>
      new ConfirmationViewModel(asked, transferType),
  ],
])('a step of %s', (_, step) => {
  it.each<[string[], Record<string, string>, object]>([
    [['CustomerConfirmationText=Да?'], {}, {}],
    [['?SecretWord3'], { SecretWord3: ' м ' }, { SecretWord3: 'м' }],
    [['?NewPassword'], { NewPassword: ' a1 ' }, { type: 'ChangePassword', NewPassword: ' a1 ' }],
    [
      ['ExternalOtp', 'Alias=79'],
      { OTP0: '5', Alias: '5' },
      { type: 'NeedExternalOtp', Alias: '79', ExternalOtp: '5' },
    ],
    [
      ['ExternalOtp', 'Alias=79', 'HostTranId=H'],
      { OTP0: '5', Alias: '5' },
      { type: 'NeedExternalOtp', Alias: '79', HostTranId: 'H', ExternalOtp: '5' },
    ],
  ])('answers %j', (lines, values, answer) => {
    const model = step(request(...lines));
    for (const [name, value] of Object.entries(values)) model.setFormValue(name, value);
    expect(JSON.stringify(model.toDto())).toBe(JSON.stringify(answer));
  });

  it.each([true, false])('has an address chosen only when one is the default: %s', (Default) => {
    const OTPAddressList = [
      { Pid: { Address: 'mail' }, Properties: { Title: 'Почта' } },
      { Pid: { Address: 'sms' }, Properties: { Title: 'СМС', Default } },
    ];
    const item = {
      Pid: { Id: 'OTPAddress' },
      Properties: { FieldType: 'Input', Property: { OTPAddressList } },
    };
    const model = step(new ConfirmationRequest('T', [item]));
    expect(model.Valid).toBe(Default);
    if (Default) expect(model.toDto()).toEqual({ type: 'OTPAddress', address: 'sms' });
  });

  it('offers the only address, which comes without a list', () => {
    const OTPAddressList = { Pid: { Address: 'sms' }, Properties: { Title: 'СМС', Default: true } };
    const item = { Pid: { Id: 'OTPAddress' }, Properties: { Property: { OTPAddressList } } };
    const model = step(new ConfirmationRequest('T', [item]));
    expect(model.toDto()).toEqual({ type: 'OTPAddress', address: 'sms' });
  });

  it.each([
    [['TriesLeft=3', 'LifeTime=120'], { triesOff: false, timer: { timeOut: 120, IsLive: true } }],
    [['LifeTime='], { triesOff: false, timer: { timeOut: 180, IsLive: true } }],
    [['TriesLeft=0'], { triesOff: true, timer: { timeOut: 0, IsLive: false } }],
  ])('reads the limits %j', (lines, expected) => {
    const { triesOff, timer } = step(request('?OTP', ...lines));
    expect({ triesOff, timer: { timeOut: timer.timeOut, IsLive: timer.IsLive } }).toEqual(expected);
  });

  const transfer = [
    'Amount=100=Сумма',
    'PayeeBankId=1',
    'IssuerFee=0',
    'Currency=810',
    'Text=-=Описание',
    'PayeeName==Кому',
    '?Extra',
  ];
  const bySystem = ['Сумма: 100 руб', 'Комиссия: 0 руб', 'Кому: -', ': -'];
  it.each([
    ['FastPaymentSystem', ['CustomerConfirmationText=Да?', ...transfer], bySystem],
    ['FastPaymentSystem', transfer, bySystem],
    [
      'FastPaymentSystem',
      ['PayeeBankId=1', 'Alias=79165552940=Кому'],
      ['Кому: +7 (916) 555-29-40'],
    ],
    ['TransferVisa', transfer, ['Сумма: 100 руб', 'Кому: -', 'Комиссия: 0 руб']],
  ])('sums up a %s transfer without losing a row', (type, lines, rows) => {
    const model = step(request(...lines), type);
    const texts = model.TextList.map(({ Name, Value }) => `${Name}: ${Value || '-'}`);
    expect(texts).toEqual(['Источник списания: -', ...rows]);
    expect(model.Controls).toEqual([]);
  });

  it('sums up a transfer without a fee, for which the bank writes null', () => {
    const fee = { Pid: { Id: 'IssuerFee' }, Properties: { FieldLabel: null, Value: null } };
    const asked = new ConfirmationRequest('T', [...items('PayeeBankId=1', 'Amount=100'), fee]);
    const { TextList } = step(asked, 'FastPaymentSystem');
    expect(TextList.at(-1)).toEqual({ Name: 'Комиссия', Value: '-' });
  });
});

it('shows an outside code that was wrong as six locked fields', () => {
  const model = new OtpConfirmationViewModel(request('ExternalOtp', 'IncorrectOtpValue'));
  expect(model.digits.map(({ Readonly }) => Readonly)).toEqual(Array(6).fill(true));
  expect(model.showInvalidDynamicPasswordText()).toBe(true);
});

it.each([
  ['Код 0417 для перевода 2500 ₽', '0417'],
  ['26.12.2026 перевод. Ваш КОД: 9051', '9051'],
  ['Счёт 4417. Одноразовый пароль 7730', '7730'],
  ['Код для перевода 2500,00 руб с карты *4417: 8812', '8812'],
  ['5566 — ваш код', '5566'],
  ['5566 — ваш код. Действует до 30.12.2026', '5566'],
  ['Банк: 5566 — ваш код. Действует до 30.12.2026', '5566'],
  ['5566 — код для перевода на счёт 4417', '5566'],
  ['4417: списание 500 ₽. Код 8812', '8812'],
  ['Промокоду 2026 год. Ваш код 5566', '5566'],
  ['12, затем 345678', '3456'],
  ['Покупка 1500 ₽, карта *4417', ''],
  [undefined, ''],
])('finds the code in "%s"', (text, code) => {
  expect(TestBed.inject(OtpCodeService).parseMessage(text)).toBe(code);
});

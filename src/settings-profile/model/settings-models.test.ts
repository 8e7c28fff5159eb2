/*
 * Checks the settings models on their own, without a server or a screen: texts, validation, and
 * the way from the bank's records to form values and back. The tables put an input next to its
 * expected outcome. The recipients' cases share the channels and schemes built at the top of their
 * block.
 */
import { ClientReclameInfoFormModel } from './client-reclame-info-form-model';
import { NewCodewordFormModel } from './codeword-form-models';
import { ExtraAuthFormModel } from './extra-auth-form-model';
import {
  MessagingChannelModel,
  NotificationAbonentModel,
  NotificationSchemeModel,
} from './notification-models';
import { NotificationParametersModel } from './notification-parameters-model';
import { readSmsPacket, smsPacketStateText } from './sms-packet-info';

describe('an SMS package', () => {
  it.each([
    ['0', 2, 2, 'Выключено'],
    ['', 0, 0, 'Выключено'],
    [1, 0, 0, 'Активно'],
    [1, 0, 3, 'Активно'],
    ['1', '2', '10', 'Активно для 2 из 10 карт'],
    [1, 3, 3, 'Активно для всех карт'],
  ])(
    'with the flag %j and %j of %j cards reads "%s"',
    (SMS_ACTIVE, SMS_CARD_COUNT, ALL_CARD_COUNT, text) => {
      // The counts '2' and '10' have to become numbers first: compared as texts, '2' is not below
      // '10', and the result would be 'Активно для всех карт'. Likewise the flag '0' is a
      // non-empty text, yet must read as off.
      const packet = readSmsPacket({ ACCOUNTNO: '1', SMS_ACTIVE, SMS_CARD_COUNT, ALL_CARD_COUNT });
      expect(smsPacketStateText(packet)).toBe(text);
    },
  );
});

it('sets a code word without the blank that a keyboard has put behind it once', () => {
  vi.useFakeTimers();
  const form = new NewCodewordFormModel();
  form.NewCodeword.setValue('ромашка7 ');
  form.RepeatNewCodeword.setValue('ромашка7');
  // Moves the fake clock on by a second, so that whatever the form puts off for less than that has
  // run before it is judged.
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect([form.Valid, form.equalCodewords]).toEqual([true, true]);
  expect(form.toModel()).toEqual({ NewCodeword: 'ромашка7' });
});

// Without its blank 'ёж ' is left with 2 letters, and the other text with none.
it.each(['   ', 'ёж '])('takes no "%s" for a code word: blanks around it do not count', (text) => {
  const form = new NewCodewordFormModel();
  form.NewCodeword.setValue(text);
  expect(form.Valid).toBe(false);
});

describe('the recipients of notices', () => {
  // 'pager' is in this list but not in the protocol table, while 'gone' in the cases below is in
  // neither; both end up with the label 'Адрес'.
  const channels = ['sms.smpp', 'email', 'pager'].map(
    (Protocol) => new MessagingChannelModel({ Pid: { Id: Protocol }, Properties: { Protocol } }),
  );
  const schemes = ['Card', 'NotDynamic', 'DynamicClient'].map(
    (Id) => new NotificationSchemeModel({ Pid: { Id } }),
  );

  it.each([
    ['sms.smpp', '79135551234', 'Номер телефона', '9135551234'],
    ['email', 'a@example.com', 'E-mail', 'a@example.com'],
    ['pager', 'abonent-17', 'Адрес', 'abonent-17'],
    ['gone', '12345', 'Адрес', '12345'],
  ])('on the channel %s send "%s" back whole', (ChannelId, Address, label, shown) => {
    const recipient = new NotificationAbonentModel({
      Pid: { Id: '5' },
      Properties: { Address, ChannelId, SchemeId: 'Card' },
    });
    const [row] = new NotificationParametersModel('hash', [recipient], channels, schemes).schemes[0]
      .abonents;
    expect([row.getControl('address').Label, row.getFormValue('address')]).toEqual([label, shown]);
    // The phone row shows 9135551234 without the leading 7, and the way back must restore it to
    // give 79135551234.
    expect(row.draft().toModel().toDto('card')).toMatchObject({
      Id: '5',
      Address,
      ChannelId,
      TokenId: 'hash',
    });
  });

  it('show a number of another country as it is, and let it be replaced by a Russian one', () => {
    const recipient = new NotificationAbonentModel({
      Properties: { Address: '375291234567', ChannelId: 'sms.smpp', SchemeId: 'Card' },
    });
    const [row] = new NotificationParametersModel('hash', [recipient], channels, schemes).schemes[0]
      .abonents;
    expect(row.getFormValue('address')).toBe('+375291234567');
    const draft = row.draft();
    // The draft starts empty rather than with the foreign number; the ten digits set next gain the
    // leading 7.
    expect(draft.getFormValue('address')).toBeFalsy();
    draft.setFormValue('address', '9135551234');
    expect(draft.toModel().Address).toBe('79135551234');
  });

  it.each([
    ['hash', ['Card', 'NotDynamic']],
    [undefined, ['DynamicClient']],
  ])('of the owner %s may join the schemes %j', (tokenId, ids) => {
    const { addableSchemes } = new NotificationParametersModel(tokenId, [], channels, schemes);
    // An owner without a token is offered 'DynamicClient' alone; one with a token gets the other
    // two.
    expect(addableSchemes.map(({ Id }) => Id)).toEqual(ids);
  });
});

describe('the e-mail form', () => {
  it.each([
    ['почта@пример.рф', true],
    ['"any thing"@example.com', true],
    ['', true],
    ['a..b@example.com', false],
    ['a@example.c', false],
    ['a@example.😀', false],
    ['a b@example.com', false],
    ['old@example.com', false],
  ])('can send "%s" in place of a confirmed address: %s', (typed, canBeSent) => {
    const form = new ClientReclameInfoFormModel({
      email: 'old@example.com',
      emailStatus: 1,
      advertAgree: 1,
      opdAgree: 1,
      errorCode: 0,
    });
    form.setFormValue('email', typed);
    expect(form.canBeSent).toBe(canBeSent);
  });
});

it('the classes of operations that need a code keep the order of their form', () => {
  const form = new ExtraAuthFormModel();
  expect(form.toModel()).toEqual([]);
  // Given in the reverse of the form's order, so the expected result shows that the form's order
  // wins.
  form.fromModel(['financial_transactions', 'logon']);
  expect(form.toModel()).toEqual(['logon', 'financial_transactions']);
});

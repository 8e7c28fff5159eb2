/*
 * Checks the forms by which a client is recognised or registered, from typed values to the record
 * that is sent. The values are typed with stray blanks, dots and letters, so the tests cover the
 * tidying of input as well as the validity of the fields. The questionnaire cases run from the
 * bank's record through the form and its model to the final data, mainly to settle which address
 * goes where.
 */
import { IdentifierType } from './access-models';
import { CardRegistrationFormModel } from './card-registration-form-model';
import { LoginType } from './login-model';
import { RecoveryFormModel } from './recovery-form-model';
import { RegistrationFormModel } from './registration-form-model';
import { UbsQuestionnaireFormModel } from './ubs-questionnaire-form-model';
import { UbsQuestionnaireModel } from './ubs-questionnaire-model';

const CARD = '2200004444424417';

describe('the proof of a client', () => {
  it('names a forgetful client by phone or login, and always by card', () => {
    const form = new RecoveryFormModel();
    form.changeLoginType(LoginType.phone);
    form.Phone.setValue('9135551234');
    form.CardNumber.setValue(CARD);
    // Phone and card are filled in, but `KeyWord` is still empty.
    expect(form.submitEnabled).toBe(false);
    form.KeyWord.setValue('слово ');
    expect(form.submitEnabled).toBe(true);
    // `keyWord` is expected without the blank that was typed behind it.
    const proof = { tokenType: 'card', tokenId: CARD, keyWord: 'слово' };
    expect(form.toModel().toDto()).toEqual({
      loginType: 'phone',
      loginId: '9135551234',
      ...proof,
    });

    // The phone typed before stays valid, yet it no longer counts: the empty `Login` now holds the
    // form back until it is filled.
    form.changeLoginType(LoginType.login);
    expect(form.submitEnabled).toBe(false);
    form.Login.setValue('de mo');
    expect(form.submitEnabled).toBe(true);
    expect(form.toModel().toDto()).toEqual({ loginType: 'login', loginId: 'demo', ...proof });
  });

  it('asks a new client for the number of the chosen kind, and keeps the other one', () => {
    const form = new RegistrationFormModel();
    form.Phone.setValue('9165552079');
    form.KeyWord.setValue('слово');
    // Without the dots this is 23 digits; the field keeps the first 20, so the last "000" is
    // dropped.
    form.AccNumber.setValue('40817.810.0.0017.4091266.000');
    expect(form.Valid).toBe(true);
    expect(form.toModel().tokenId).toBe('40817810000174091266');
    form.TokenType.setValue(IdentifierType.card);
    // The account number is still good, but the card is now the chosen kind and its number is
    // empty.
    expect(form.Valid).toBe(false);
    form.CardNumber.setValue(CARD);
    expect(form.Valid).toBe(true);
    expect(form.toModel()).toMatchObject({ tokenType: 'card', tokenId: CARD });
    // Switching the kind must not wipe the number typed for the other one.
    expect(form.AccNumber.getValue()).toBe('40817810000174091266');
  });
});

describe('registration by card and PIN', () => {
  it.each([true, false])('writes its record (phone: %s)', (isMobile) => {
    const form = new CardRegistrationFormModel(isMobile);
    // Next year keeps the card's term in the future whenever the test runs.
    const year = String(new Date().getFullYear() + 1);
    // Several values need tidying: "mar ia" loses its blank, the phone gains a leading 7, and
    // "44a175" loses its letter and is cut to the four digits "4417".
    const values = {
      UserName: 'mar ia',
      Phone: '9135551234',
      Birthday: new Date(1991, 3, 17),
      AgreeRules: true,
      CardPan: '2200 0044 4442 4417',
      CardPin: '44a175',
      NewPin: '1379',
      NewPinConfirm: '1378',
      CardExpMonth: '08',
      CardExpYear: year,
    };
    // The values are set in the order written, so `NewPinConfirm` "1378" meets a `NewPin` of
    // "1379" and gets the `equals` error.
    for (const [name, value] of Object.entries(values)) form.setFormValue(name, value);
    expect(form.getControl('NewPinConfirm')?.errors).toHaveProperty('equals');
    // Only `NewPin` changes here, so the error of `NewPinConfirm` has to be worked out again when
    // the other field changes.
    form.setFormValue('NewPin', '1378');
    expect(form.getControl('NewPinConfirm')?.errors).toBeNull();
    expect(form.toModel()).toMatchObject({
      UserName: 'maria',
      Phone: '79135551234',
      CardPin: '4417',
      NewPin: '1378',
      CardExpMonth: '08',
      CardExpYear: year,
    });
  });
});

describe('the questionnaire', () => {
  const home = { type: 1, address: 'ул Лесная, д 9' };
  const post = { type: 2, address: 'а/я 7' };
  const picked = { type: '1', address: 'ул Баумана, д 12' };
  const temporary = { type: '3', address: 'ул Речная, д 4' };
  // Takes an address list the whole way: record, form, model, data to send. `addrList` is a plain
  // object type because one case passes a single address without an array.
  const dto = (addrList: object, dadata = {}) => {
    const data = UbsQuestionnaireModel.prepareData({ idClient: 7, addrList });
    return new UbsQuestionnaireFormModel(data).toModel().toDto('secret', dadata);
  };

  // Each row holds a title, the addresses the bank knows, those picked by the client, and the
  // expected list. The list runs temporary, residence, post. With `home` alone, post falls back to
  // the same address and keeps its type, so "1" appears twice; the number 1 becomes text on the
  // way.
  it.each([
    [
      'one address for everything',
      [home],
      {},
      [
        { ...home, type: '1' },
        { ...home, type: '1' },
      ],
    ],
    [
      'one that has come without its list',
      home,
      {},
      [
        { ...home, type: '1' },
        { ...home, type: '1' },
      ],
    ],
    [
      'an own one for post',
      [home, post],
      {},
      [
        { ...home, type: '1' },
        { ...post, type: '2' },
      ],
    ],
    [
      'post to a picked residence',
      [home, post],
      { ResidenceAddress: picked },
      [picked, { ...picked, type: '2' }],
    ],
    [
      'a temporary one first',
      [home],
      { TemporaryRegistrationAddress: temporary },
      [temporary, { ...home, type: '1' }, { ...home, type: '1' }],
    ],
  ])('sends %s', (_, known, dadata, addr) => {
    // The length and order of `addr` are compared too, so an extra or swapped address fails the
    // case.
    expect(dto(known, dadata)).toMatchObject({ idClient: '7', res_secret: 'secret', addr });
  });

  it('takes an address of e-mail with the blank that a keyboard has put behind it', () => {
    const form = new UbsQuestionnaireFormModel(UbsQuestionnaireModel.prepareData({}));
    form.setFormValue('Email', 'maria@example.com ');
    expect(form.getControl('Email')?.errors).toBeNull();
    expect(form.getFormValue('Email')).toBe('maria@example.com');
  });

  it('chooses the code word without the blank that a keyboard has put behind it', () => {
    const form = new UbsQuestionnaireFormModel(UbsQuestionnaireModel.prepareData({}));
    form.setFormValue('Code', 'ромашка7 ');
    expect(form.toModel().Code).toBe('ромашка7');
  });

  // The first word is exactly eight characters long. The hyphen in the second splits it into runs
  // of five and three, too short each. The third passes because the run may stand anywhere among
  // other characters.
  it.each([
    ['ромашка7', true],
    ['ромаш-ка7', false],
    ['! ромашка7 !', true],
  ])('takes the code word "%s": %s', (word, isGood) => {
    const form = new UbsQuestionnaireFormModel(UbsQuestionnaireModel.prepareData({}));
    form.setFormValue('Code', word);
    expect(!form.getControl('Code')?.errors).toBe(isGood);
  });
});

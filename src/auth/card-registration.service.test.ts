import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { CardRegistrationService } from './card-registration.service';
import { PinStage } from './testing/pin-stage';
import { actionReply } from './testing/scripted-bank';

describe('registration by card and PIN', () => {
  const year = new Date().getFullYear();
  const register = async (reply?: object, taps = 1) => {
    const stage = new PinStage({ Pin: '1111' });
    if (reply) stage.bank.replies['doRegistration'] = reply;
    await stage.open();
    const service = TestBed.inject(CardRegistrationService);
    const form = service.createForm(true);
    const values = {
      UserName: 'maria',
      Phone: '9135551234',
      Birthday: new Date(1991, 3, 17),
      AgreeRules: true,
      CardPan: '2200004444414417',
      CardPin: '4417',
      NewPin: '1379',
      NewPinConfirm: '1379',
      CardExpMonth: '08',
      CardExpYear: String(year + 1),
    };
    service.register(form);
    for (const [name, value] of Object.entries(values)) form.setFormValue(name, value);
    for (let tap = 0; tap < taps; tap++) service.register(form);
    await stage.pass(1000);
    return stage;
  };

  it('sends one complete form, and leads to the sign-in with nothing of a former client', async () => {
    const stage = await register(undefined, 2);
    expect(stage.bank.sent('doRegistration')).toHaveLength(1);
    expect(stage.text).toContain('Регистрация прошла успешно');
    expect([...stage.secure.values()].filter((kept) => kept !== 'null')).toEqual(['false']);
    await stage.tap('Войти в интернет-банк');
    expect(stage.url).toBe('/account');
  });

  it.each([
    [
      'a refusal in the words of the bank',
      actionReply({ Result: 'Declined', Value: { ERRORCODE: 1, ERRORMESSAGE: 'Не та карта' } }),
      'Не та карта',
    ],
    [
      'what to do when the answer is lost',
      throwError(() => new HttpErrorResponse({ status: 0 })),
      'Попробуйте войти с новым логином и паролем.',
    ],
  ])('tells %s', async (_, reply, text) => {
    const stage = await register(reply);
    expect(stage.text).toContain(text);
    expect(stage.text).not.toContain('успешно');
  });

  it('finds a card of this year that has expired', () => {
    vi.useFakeTimers({ now: new Date(2026, 5, 10) });
    onTestFinished(() => void vi.useRealTimers());
    new PinStage({});
    const form = TestBed.inject(CardRegistrationService).createForm(true);
    form.setFormValue('CardExpYear', '2026');
    form.setFormValue('CardExpMonth', '05');
    expect(form.getControl('CardExpMonth')?.errors).toHaveProperty('invalidExpData');
    form.setFormValue('CardExpYear', '2027');
    expect(form.getControl('CardExpMonth')?.errors).toBeNull();
  });
});

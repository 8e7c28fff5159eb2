import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, of, Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { OtpConfirmationManagerService } from '@bank/operations/otp/otp-confirmation-manager.service';
import { LoginService } from '../../login.service';
import { SignInSequence } from '../../sign-in-sequence.service';
import { SignedInService } from '../../signed-in.service';
import { PinStage } from '../../testing/pin-stage';
import { infoReply } from '../../testing/scripted-bank';
import { PinCodeLoginModalComponent } from '../../widgets/pin-code-login/pin-code-login-modal';
import { PinCodeLoginPageComponent } from './pin-login-page';

const BIOMETRIC_KEY = 'Войти по биометрии';
const dismissed = { code: -108, message: 'Dismissed' };
const notEnrolled = { code: -106, message: '' };
const lockedOut = { code: -111, message: '' };

describe('signing in by PIN', () => {
  let stage: PinStage;

  const open = () => stage.open(PinCodeLoginPageComponent);
  const logons = () => stage.bank.sent('doLogon').length;

  beforeEach(() => (stage = new PinStage({ Pin: '2580', PinLength: 4, CodeWord: 'слово' })));

  it('takes as many digits as the stored PIN has, and no slip that was erased in time', async () => {
    stage.secure.set(
      'USER_CREDENTIALS_STORE_KEY',
      JSON.stringify({ ...stage.record, Pin: '25801', PinLength: 5 }),
    );
    await open();
    await stage.enter('2580');
    await stage.tap('9', 'Стереть');
    await stage.pass(1000);
    expect([logons(), stage.record?.PinCodeAttempsRemaining]).toEqual([0, undefined]);
    await stage.enter('17');
    expect([logons(), stage.url]).toEqual([1, '/cabinet']);
  });

  it('checks a PIN typed during the pause when that is over, and gives the attempts back', async () => {
    await open();
    await stage.enter('1111');
    expect(stage.text).toMatch(/Неверный код доступа.*попыток: 2/);
    await stage.enter('2580');
    expect(logons()).toBe(0);
    await stage.pass(700);
    expect([logons(), stage.record?.PinCodeAttempsRemaining]).toEqual([1, 3]);
  });

  it('gives no second guess where the first could not be counted', async () => {
    await open();
    stage.refuseWrites();
    await stage.enter('1111');
    expect(stage.record).toBeNull();
  });

  it('takes from a hardware keyboard no held key, no shortcut and nothing behind a dialog', async () => {
    await open();
    const press = (more: KeyboardEventInit = {}) =>
      document.dispatchEvent(new KeyboardEvent('keydown', { key: '2', ...more }));
    press();
    press({ repeat: true });
    press({ ctrlKey: true });
    press({ key: 'F2' });
    document.querySelector('pin-code-login')?.parentElement?.setAttribute('inert', '');
    press();
    await stage.pass();
    expect(stage.text).toContain('Введено цифр: 1 из 4');
  });

  it.each([
    ['the bank names no client', 'getInfo', infoReply({})],
    ['a request is cut', 'doLogon', EMPTY],
  ])('stays shut and takes the PIN again when %s', async (_, action, reply) => {
    const { [action]: usual } = stage.bank.replies;
    stage.bank.replies[action] = reply;
    await open();
    await stage.enter('2580');
    expect([TestBed.inject(SignedInService).isSignedIn, stage.url]).toEqual([false, '/page']);

    stage.bank.replies[action] = usual;
    await stage.enter('2580');
    expect(stage.url).toBe('/cabinet');
  });

  it.each([
    [['SecretWord'], true],
    [['SecretWord', 'OTP'], false],
  ] as const)(
    'asked for %j, hides the dialog behind the stored code word: %s',
    async (asked, isHidden) => {
      const answer = new HttpError();
      for (const kind of asked) answer[kind] = new ConfirmationRequest('1', []);
      vi.spyOn(TestBed.inject(LoginService), 'login').mockReturnValue(of(answer));
      const confirm = vi.spyOn(TestBed.inject(SignInSequence), 'confirm').mockReturnValue(EMPTY);
      await open();
      await stage.enter('2580');
      expect(confirm.mock.calls[0][2].notOpenFirstModal).toBe(isHidden);
    },
  );

  it('repeats from now on the password that replaced an expired one at the sign-in', async () => {
    vi.useRealTimers();
    const codes = { openOtpConfirm: () => of({ Success: true, newPassword: 'Spring-2027' }) };
    TestBed.configureTestingModule({
      providers: [{ provide: OtpConfirmationManagerService, useValue: codes }],
    });
    const question = new HttpError();
    question.OTP = new ConfirmationRequest('1', []);
    await firstValueFrom(TestBed.inject(SignInSequence).confirm('demo', question, {}));
    expect(stage.record).toMatchObject({ Login: 'demo', Password: 'Spring-2027', Pin: '2580' });
  });

  it('lets an iPhone look for no face once its client has closed the question for a code', async () => {
    const iPhone = { isPhone: true, platform: 'ios' };
    TestBed.configureTestingModule({ providers: [{ provide: DeviceFacts, useValue: iPhone }] });
    TestBed.inject(AppPreferencesService).TouchIdEnabled = true;
    const question = new HttpError();
    question.OTP = new ConfirmationRequest('1', []);
    const asked = new Subject<never>();
    vi.spyOn(TestBed.inject(LoginService), 'login').mockReturnValue(of(question));
    vi.spyOn(TestBed.inject(SignInSequence), 'confirm').mockReturnValue(asked);
    await open();
    stage.prompts[0].pass();
    await stage.pass(100);
    expect(stage.text).not.toContain('Введите код доступа');
    asked.complete();
    await stage.pass(100);
    expect(stage.text).toContain('Введите код доступа');
    expect([stage.prompts.length, !!stage.button(BIOMETRIC_KEY)]).toEqual([1, true]);
  });

  it.each([
    ['submit', ['2', '5', '8', '0']],
    ['cancel', ['Выход', 'Да']],
  ] as const)('in a modal, answers by %s', async (stream, keys) => {
    await stage.open();
    const container = TestBed.inject(ModalService).showModal(PinCodeLoginModalComponent);
    const answered = vi.fn();
    container?.InnerComponent?.instance[stream].subscribe(answered);
    void container?.open();
    await stage.pass(500);
    await stage.tap(...keys);
    await stage.pass(350);
    expect(answered).toHaveBeenCalledOnce();
  });

  describe('with biometrics switched on', () => {
    const comeBack = async () => {
      stage.app.pause$.next();
      stage.app.resume$.next();
      await stage.pass();
    };

    beforeEach(() => void (TestBed.inject(AppPreferencesService).TouchIdEnabled = true));

    it('drops digits while the prompt is open, and gives the attempts back when it is passed', async () => {
      await open();
      await stage.enter('1111');
      expect(stage.record?.PinCodeAttempsRemaining).toBeUndefined();
      stage.prompts[0].fail(dismissed);
      await stage.pass();
      await stage.enter('1111');
      await stage.tap(BIOMETRIC_KEY, BIOMETRIC_KEY);
      stage.prompts[1].pass();
      await stage.pass(100);
      expect([stage.prompts.length, logons(), stage.record?.PinCodeAttempsRemaining]).toEqual([
        2, 1, 3,
      ]);
    });

    it('takes the PIN while the error texts load, and lets no late prompt break into it', async () => {
      stage.errorTexts.initialized = false;
      await open();
      await stage.tap('2', '5');
      stage.errorTexts.dictionaryInited$.next();
      await stage.enter('80');
      expect([stage.prompts.length, logons()]).toEqual([0, 1]);
    });

    it('asks again on a return, but not on the one from its own prompt or the first after a lock-out', async () => {
      await open();
      stage.app.pause$.next();
      stage.prompts[0].fail(dismissed);
      await stage.pass();
      stage.app.resume$.next();
      await stage.pass();
      expect(stage.prompts).toHaveLength(1);

      await comeBack();
      stage.prompts[1].fail(lockedOut);
      await stage.pass();
      await comeBack();
      expect(stage.prompts).toHaveLength(2);
      await comeBack();
      expect(stage.prompts).toHaveLength(3);
    });

    it('takes the question about a reset away when a finger is given over it', async () => {
      await open();
      stage.prompts[0].fail(dismissed);
      await stage.pass();
      await stage.tap('Выход');
      expect(stage.text).toContain('Вы хотите сбросить код приложения');
      await comeBack();
      stage.prompts[1].pass();
      await stage.pass(100);
      expect(stage.text).not.toContain('Вы хотите сбросить код приложения');
    });

    it('asks once, and only in sight, when the session has ended in the background', async () => {
      const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
      await open();
      expect(stage.prompts).toHaveLength(0);

      stage.app.resume$.next();
      hidden.mockRestore();
      document.dispatchEvent(new Event('visibilitychange'));
      await stage.pass();
      stage.app.pause$.next();
      stage.prompts[0].fail(dismissed);
      await stage.pass();
      stage.app.resume$.next();
      await stage.pass();
      expect(stage.prompts).toHaveLength(1);
    });

    it.each([
      ['nothing is enrolled', notEnrolled, false],
      ['it is locked out for now', lockedOut, true],
    ])('takes the PIN when %s at the start', async (_, failure, staysOn) => {
      stage.unavailable = failure;
      await open();
      expect(!!stage.button(BIOMETRIC_KEY)).toBe(staysOn);
      expect(TestBed.inject(AppPreferencesService).TouchIdEnabled).toBe(staysOn);
      await stage.enter('2580');
      expect(logons()).toBe(1);
    });

    it.each([
      [notEnrolled, true],
      [{ code: -104, message: 'No hardware' }, false],
    ])('keeps the key after %j only with advice', async (failure, isKept) => {
      await open();
      stage.prompts[0].fail(dismissed);
      await stage.pass();
      stage.unavailable = failure;
      await stage.tap(BIOMETRIC_KEY);
      await stage.pass();
      expect(!!stage.button(BIOMETRIC_KEY)).toBe(isKept);
      expect(stage.text.includes('У вас нет зарегистрированных биометрических данных')).toBe(
        isKept,
      );
    });
  });
});

import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, throwError } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { DeviceAuthType, PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { AccountRecoveryService } from './account-recovery.service';
import { AccessRecoveryModel } from './model/access-models';
import { provideAuth } from './provide-auth';
import { RecoverySignIn } from './recovery-sign-in.service';
import { actionReply, providePhone, refusal, ScriptedBank } from './testing/scripted-bank';
import { UserService } from './user.service';

const client = Object.assign(new AccessRecoveryModel(), {
  loginId: '9135551234',
  tokenId: '2200',
  keyWord: 'слово',
});

describe('the sign-in with the shared password', () => {
  let bank: ScriptedBank;
  const enter = () =>
    firstValueFrom(TestBed.inject(RecoverySignIn).enter('maria', client, 'Восстановление пароля'));

  beforeEach(() => {
    bank = new ScriptedBank();
    TestBed.configureTestingModule({
      providers: [
        bank.providers,
        provideUiKit(),
        provideAuth(),
        {
          provide: ErrorDictionaryService,
          useValue: {
            initialize: () => undefined,
            explained: (error: unknown) => throwError(() => error),
          },
        },
      ],
    });
    SettingsLoader.Instance = { stubs: { reset: '7305', recovery: '#bm#NzMwNQ==#em#' } };
  });

  it('identifies and resets in the form that the bank reads, with nothing left of the last client', async () => {
    const user = TestBed.inject(UserService);
    await firstValueFrom(user.setUserCredentials({ Login: 'former' }));
    bank.replies['ClientIndent'] = { data: { response: { ERRORCODE: 0, TOKEN: 'token' } } };
    bank.replies['ResetPassword'] = { data: { response: { telebankId: 'maria' } } };
    const known = await firstValueFrom(TestBed.inject(RecoverySignIn).identify(client));
    const login = await firstValueFrom(TestBed.inject(AccountRecoveryService).resetPassword(known));
    expect([login, await firstValueFrom(user.getUserCredentials())]).toEqual(['maria', null]);
    const [indent, reset] = [...bank.sent('ClientIndent'), ...bank.sent('ResetPassword')];
    const sessionId = 'session';
    expect(indent).toEqual({
      module: 'models/lyvAuthService',
      action: 'server/ClientIndent',
      sessionId,
      language: 'RU',
      data: {
        loginType: 'phone',
        loginId: '9135551234',
        tokenType: 'account',
        tokenId: '2200',
        sessionId,
        keyword: 'слово',
      },
    });
    expect(reset).not.toHaveProperty('dataType');
    expect(reset.data).toEqual({ token: 'token', sessionId });
  });

  it('takes no silence for an answer about the client', async () => {
    bank.replies['ClientIndent'] = { data: { response: {} } };
    const identified = firstValueFrom(TestBed.inject(RecoverySignIn).identify(client));
    await expect(identified).rejects.toHaveProperty('ErrorText');
  });

  it('asks the bank for nothing when the settings have no such password', async () => {
    SettingsLoader.Instance = { stubs: { reset: '', recovery: '' } };
    const identified = firstValueFrom(TestBed.inject(RecoverySignIn).identify(client));
    await expect(identified).rejects.toMatchObject({
      ErrorText: expect.stringMatching(/не получены/),
    });
    expect(bank.received).toEqual([]);
  });

  it.each([
    ['an approval', actionReply({ Result: 'Approved' })],
    ['a plain answer', actionReply({ DeviceId: 'phone-1' })],
    ['the question for a password', refusal('UndefinedSecretCode')],
  ])('lets the client choose a password after %s', async (_, reply) => {
    bank.replies['doLogon'] = reply;
    await expect(enter()).resolves.toBe(true);
    expect(bank.sent('doLogon')[0].data).toMatchObject({
      login: 'maria',
      password: '#bm#NzMwNQ==#em#',
    });
  });

  it('counts as one by password, whatever the client has tried on the phone before', async () => {
    TestBed.configureTestingModule({ providers: [providePhone()] });
    TestBed.inject(PlatformMobileService).DeviceAuthTypes = DeviceAuthType.MobilePIN;
    await enter();
    expect(bank.sent('doLogon')[0].data).toMatchObject({
      deviceData: { deviceInfo: expect.stringContaining(';AuthType=Login;') },
    });
  });

  it.each([
    ['a refusal', refusal('AuthenticationError')],
    ['a no in a good reply', actionReply({ Result: 'Declined' })],
    ['an error code in a good reply', actionReply({ Result: 'Approved', Value: { ERRORCODE: 1 } })],
    ['an empty reply', {}],
    ['an error that asks nothing', throwError(() => new HttpErrorResponse({ status: 400 }))],
  ])('lets nobody go on after %s', async (_, reply) => {
    bank.replies['doLogon'] = reply;
    await expect(enter()).rejects.toHaveProperty('ErrorText');
  });
});

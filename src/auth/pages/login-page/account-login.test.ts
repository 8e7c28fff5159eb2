import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { EMPTY, of, Subject, throwError } from 'rxjs';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { OTP_CONFIRMATION_MODULE_OPTIONS } from '@bank/operations/otp/otp-confirmation-options';
import { LoginService } from '../../login.service';
import { PasswordSignIn } from '../../password-sign-in.service';
import { PinStage } from '../../testing/pin-stage';
import { AccountLoginComponent } from './account-login';
import { AccountLoginPageComponent } from './login-page';

describe('signing in by password', () => {
  it('says so in plain words when the dialog for the code cannot be fetched', async () => {
    const stage = new PinStage({});
    const missing = new TypeError('Failed to fetch dynamically imported module: chunk.js');
    vi.spyOn(TestBed.inject(PasswordSignIn), 'signIn').mockReturnValue(throwError(() => missing));
    vi.spyOn(TestBed.inject(BankInfoService), 'getBankInfo').mockReturnValue(EMPTY);
    TestBed.inject(AppPreferencesService).lastLogin = { login: 'demo', type: 'login' };
    await stage.open(AccountLoginComponent);
    const [, password] = stage.all<HTMLInputElement>('account-login-form input');
    password.value = 'secret';
    stage.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }));
    await vi.waitFor(
      () => expect(stage.text).toContain('Проверьте подключение к интернету и попробуйте ещё раз'),
      { timeout: 10_000 },
    );
  });

  it('sends the name that a keychain has put into the field without telling anybody', async () => {
    const stage = new PinStage({});
    const signIn = vi.spyOn(TestBed.inject(PasswordSignIn), 'signIn').mockReturnValue(EMPTY);
    vi.spyOn(TestBed.inject(BankInfoService), 'getBankInfo').mockReturnValue(EMPTY);
    TestBed.inject(AppPreferencesService).lastLogin = { login: '9115550101', type: 'phone' };
    await stage.open(AccountLoginComponent);
    const [phone, password] = stage.all<HTMLInputElement>('account-login-form input');
    phone.value = '+7 (921) 555-44-18';
    password.value = 'secret';
    password.dispatchEvent(new Event('input', { bubbles: true }));
    await stage.pass(150);
    // A tap into the field would otherwise bring the former name back.
    expect(phone.value).toBe('+7 (921) 555-44-18');
    stage.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }));
    await vi.waitFor(() => expect(signIn).toHaveBeenCalled(), { timeout: 10_000 });
    expect(signIn.mock.calls[0][0]).toMatchObject({ login: '9215554418', password: 'secret' });
  });

  it('shows that it goes on until the next page has come, or has been refused', async () => {
    const stage = new PinStage({});
    vi.spyOn(TestBed.inject(PasswordSignIn), 'signIn').mockReturnValue(of('admitted'));
    vi.spyOn(TestBed.inject(BankInfoService), 'getBankInfo').mockReturnValue(EMPTY);
    TestBed.inject(AppPreferencesService).lastLogin = { login: 'demo', type: 'login' };
    await stage.open(AccountLoginPageComponent);
    const router = TestBed.inject(Router);
    const admits = new Subject<boolean>();
    const next = { path: 'account/pincode', canActivate: [() => admits], children: [] };
    router.resetConfig([next, ...router.config]);
    const [, password] = stage.all<HTMLInputElement>('account-login-form input');
    password.value = 'secret';
    stage.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }));
    await vi.waitFor(() => expect(password.value).toBe(''), { timeout: 10_000 });
    await stage.pass(1000);
    expect(stage.all('loader [role=status]')).toHaveLength(1);
    admits.next(false);
    await stage.pass();
    expect(stage.all('loader [role=status]')).toHaveLength(0);
  });

  it('shows that it goes on while the dialog for the code is being fetched', async () => {
    const stage = new PinStage({});
    const question = Object.assign(new HttpError(), { OTP: new ConfirmationRequest('1', []) });
    vi.spyOn(TestBed.inject(LoginService), 'login').mockReturnValue(of(question));
    vi.spyOn(TestBed.inject(BankInfoService), 'getBankInfo').mockReturnValue(EMPTY);
    const dialogs = TestBed.inject(OTP_CONFIRMATION_MODULE_OPTIONS);
    const fetched = vi.spyOn(dialogs, 'Component').mockReturnValue(new Promise(() => undefined));
    TestBed.inject(AppPreferencesService).lastLogin = { login: 'demo', type: 'login' };
    await stage.open(AccountLoginComponent);
    const [, password] = stage.all<HTMLInputElement>('account-login-form input');
    password.value = 'secret';
    stage.all('form')[0].dispatchEvent(new Event('submit', { cancelable: true }));
    await vi.waitFor(() => expect(fetched).toHaveBeenCalled(), { timeout: 10_000 });
    await stage.pass(1000);
    expect(stage.all('account-login > loader [role=status]')).toHaveLength(1);
  });
});

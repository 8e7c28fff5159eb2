import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER, Subject, throwError } from 'rxjs';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { CardRegistrationModel } from './model/access-models';
import { UserInfoModel } from './model/user-info-model';
import { actionReply, infoReply, providePhone, refusal } from './testing/scripted-bank';
import { ScriptedBank } from './testing/scripted-bank';
import { UserService } from './user.service';

describe('UserService', () => {
  let bank: ScriptedBank;
  let user: UserService;
  let secure: Map<string, string>;

  async function signIn(login = 'second'): Promise<void> {
    user.resetUser();
    await firstValueFrom(user.createSession());
    await firstValueFrom(user.setUserCredentials({ Login: login, Password: 'old' }));
    await firstValueFrom(user.login({ login, password: 'old' }));
  }
  const stored = () => firstValueFrom(user.getUserCredentials());
  const valueReply = (Value: object) => actionReply({ Result: 'Approved', Value });
  const pause = () => new Promise((done) => setTimeout(done, 40));

  beforeEach(async () => {
    localStorage.clear();
    bank = new ScriptedBank();
    secure = new Map();
    TestBed.configureTestingModule({ providers: [bank.providers, providePhone(secure)] });
    user = TestBed.inject(UserService);
    await signIn();
  });
  afterEach(() => vi.restoreAllMocks());

  it('keeps the new session though the store was still being cleared', async () => {
    await pause();
    expect(secure.get('CUSTOMER_ID_STORAGE_KEY')).toBe('"7"');
    expect(bank.sent('getInfo')).toMatchObject([{ sessionId: 'session' }]);
    expect(new UserInfoModel(user.userInfo$.value)).toMatchObject({
      FirstName: 'Пётр',
      CustomerId: '7',
      AvatarSrc: '',
    });
  });

  it('tells the bank the offset east of Greenwich', async () => {
    vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-300);
    await firstValueFrom(user.createSession());
    expect(bank.sent('createSession')[1]).not.toHaveProperty('sessionId');
    expect(bank.sent('saveClientTimeOffset')[1]['clientTimeOffsetInMinutes']).toBe(300);
  });

  it.each<[string, object]>([
    ['says nothing', NEVER],
    ['breaks down', throwError(() => new HttpErrorResponse({ status: 500, error: null }))],
    ['refuses', refusal('PLATFORM_INTERNAL_ERROR')],
    ['answers with an error code', actionReply({ Value: { ERRORCODE: -20005 } })],
  ])('opens a session also when the bank %s at the offset', async (_, reply) => {
    bank.replies['saveClientTimeOffset'] = reply;
    vi.useFakeTimers();
    const opened = firstValueFrom(user.createSession());
    await vi.waitFor(() => expect(bank.sent('saveClientTimeOffset')).toHaveLength(2));
    await vi.advanceTimersByTimeAsync(5000);
    vi.useRealTimers();
    expect(await opened).toBe('session');
  });

  it('starts a password sign-in from nothing of the former client, late answers included', async () => {
    const late = new Subject<object>();
    bank.replies['CB_GETCLIENTRECLAMEINFO'] = valueReply({ EMAIL: 'former@bank.test' });
    bank.replies['CB_GETCLIENT_BASE'] = late;
    await firstValueFrom(user.getClientReclameInfoCB());
    user.fetchClientBaseInfoState();
    user.clientFPSPhone = '79135551234';

    bank.replies['getInfo'] = infoReply({ CustomerId: '8' });
    await signIn('novice');
    late.next(valueReply({ PHONENO: '9215554418' }));

    expect(user.getClientBaseInfoState()).toEqual({});
    expect(user.loadClientBaseInfo).toBe(false);
    expect([user.clientReclameInfo$.value, user.clientFPSPhone]).toEqual([null, '']);
    expect((await firstValueFrom(user.getUserInfo())).CustomerId).toBe('8');
    user.getLastTransfer();
    expect(bank.sent('SN_GETLASTTRANSFERS')[0].data?.['token']).toBe('8');
  });

  it('lets nobody in whom the bank does not name', async () => {
    bank.replies['getInfo'] = infoReply({ Name: 'Без номера' });
    await expect(signIn()).rejects.toMatchObject({
      ErrorText: expect.stringContaining('не удалось получить информацию'),
    });
    await expect(firstValueFrom(user.getClientBaseInfo())).rejects.toBeInstanceOf(HttpError);
    expect(bank.sent('CB_GETCLIENT_BASE')).toEqual([]);
  });

  it('lets in also a client whose picture leaves no room for the copy', async () => {
    const Avatar = { Properties: { AvatarData: 'A'.repeat(6_000_000), AvatarInfo: 'image/jpeg' } };
    bank.replies['getInfo'] = infoReply({ CustomerId: '7', Avatar });
    await signIn();
    expect(user.userInfo$.value?.CustomerId).toBe('7');
  });

  it('signs out at the bank, and forgets without waiting for it', async () => {
    const reply = new Subject<object>();
    bank.replies['doLogout'] = reply;
    user.logout();
    expect(user.userInfo$.value).toBeNull();
    await pause();
    expect(bank.sent('doLogout')).toMatchObject([{ sessionId: 'session' }]);
    expect(reply.observed).toBe(true);
    expect([...secure.values()].join()).not.toMatch(/second|session|7/);
  });

  it('ends the session before it cuts what is on its way, so that an order knows why', () => {
    const happened: string[] = [];
    bank.replies['getPermissionList'] = NEVER;
    TestBed.inject(SessionEnds).register('session', () => happened.push('end'));
    user.getUserPermissionList().subscribe({ complete: () => happened.push('cut') });
    user.logout();
    expect(happened).toEqual(['end', 'cut']);
  });

  it('fetches the base data once for all who follow them', async () => {
    const reply = new Subject<object>();
    bank.replies['CB_GETCLIENT_BASE'] = reply;
    const phones: unknown[] = [];
    for (let screen = 0; screen < 2; screen++) {
      user.getClientBaseInfoChange().subscribe(({ phoneno }) => phoneno && phones.push(phoneno));
    }
    reply.next(valueReply({ PHONENO: '921', ACCOUNTSFORSMS: ['408'], ISDKBOCONNECTED: true }));
    expect(new Set(phones)).toEqual(new Set(['921']));
    expect(bank.sent('CB_GETCLIENT_BASE')).toHaveLength(1);
    expect(bank.sent('CB_GETCLIENT_BASE')[0].data).not.toHaveProperty('infoType');
    expect(user.getClientBaseInfoState()?.canAddNotification?.('408')).toBe(false);
  });

  describe('the stored sign-in', () => {
    it('follows a changed password, also when its screen has gone', async () => {
      user.setUserPassword('old', 'new');
      await pause();
      expect(await stored()).toEqual({ Login: 'second', Password: 'new' });
    });

    it.each([
      ['session', 'new'],
      ['client', undefined],
    ] as const)('after the end of the %s has the password %s', async (end, password) => {
      const reply = (bank.replies['setPassword'] = new Subject<object>());
      const heard = vi.fn();
      user.setUserPassword('old', 'new').subscribe(heard);
      TestBed.inject(SessionEnds).end(end);
      reply.next(actionReply({ Result: 'Approved' }));
      await pause();
      expect((await stored())?.Password).toBe(password);
      expect(heard).not.toHaveBeenCalled();
    });

    it('of the next client has their own password, whatever the former one has changed', async () => {
      const reply = (bank.replies['setPassword'] = new Subject<object>());
      user.setUserPassword('old', 'new');
      bank.replies['getInfo'] = infoReply({ CustomerId: '8' });
      await signIn('novice');
      reply.next(actionReply({ Result: 'Approved' }));
      await pause();
      expect(await stored()).toEqual({ Login: 'novice', Password: 'old' });
    });

    it.each([actionReply({ Result: 'Declined' }), {}])(
      'stays after the reply %j',
      async (reply) => {
        bank.replies['setPassword'] = bank.replies['setAlias'] = reply;
        for (const change of [user.setUserPassword('old', 'new'), user.setUserAlias('petr')]) {
          await expect(firstValueFrom(change)).rejects.toBeInstanceOf(HttpError);
        }
        expect(await stored()).toEqual({ Login: 'second', Password: 'old' });
      },
    );

    it.each([
      [undefined, 'Новый пароль должен отличаться от старого'],
      ['PasswordsMustNotMatch', 'Новый пароль должен отличаться от старого'],
      ['Такой пароль уже был', 'Такой пароль уже был'],
    ])('stays after a change refused with %j', async (name, text) => {
      bank.replies['setPassword'] = refusal('PasswordsMustNotMatch', name);
      await expect(firstValueFrom(user.setUserPassword('old', 'same'))).rejects.toMatchObject({
        ErrorText: text,
      });
      expect((await stored())?.Password).toBe('old');
    });

    it.each([
      ['second', 'login', ['petr', null], 'petr'],
      ['second', 'login', [null, '77'], 'second'],
      ['55', 'login', ['petr', '77'], '77'],
      ['9215554418', 'phone', ['petr', '77'], '9215554418'],
    ])('of %s by %s follows the aliases %j', async (login, type, [text, numeric], expected) => {
      const preferences = TestBed.inject(AppPreferencesService);
      await signIn(login);
      preferences.lastLogin = { login, type };
      await firstValueFrom(preferences.setDeviceIdByLogin(login, 'device'));
      await firstValueFrom(user.setUserAlias(text, numeric));
      expect((await stored())?.Login).toBe(expected);
      expect(preferences.lastLogin?.login).toBe(expected);
      expect(await firstValueFrom(preferences.getDeviceIdByLogin(expected))).toBe('device');
    });

    it('takes a code word only once the bank has accepted it', async () => {
      bank.replies['CB_GETCLIENTCODEWORD'] = valueReply({ ERRORCODE: 1 });
      await expect(firstValueFrom(user.getClientCodeWord('нет'))).rejects.toBeInstanceOf(HttpError);
      expect(await stored()).not.toHaveProperty('CodeWord');
      bank.replies['CB_GETCLIENTCODEWORD'] = valueReply({ ERRORCODE: 0 });
      await firstValueFrom(user.getClientCodeWord(' слово '));
      expect((await stored())?.CodeWord).toBe('слово');
    });
  });

  it("reads the platform's verdict beside a code word operation's value", async () => {
    bank.replies['CB_DELETECODEWORD'] = valueReply({ TRYING: 1, LifeTime: 180 });
    const reply = await firstValueFrom(user.deleteCodeword());
    expect(reply).toMatchObject({ result: 'Approved', trying: 1, lifeTime: 180 });
  });

  it('registers a card as valid through the last second of its month, its PINs wrapped', () => {
    bank.replies['doRegistration'] = NEVER;
    const card = Object.assign(new CardRegistrationModel(), {
      CardPin: '1234',
      CardExpMonth: '02',
      CardExpYear: '2028',
      Birthday: new Date(1990, 4, 17, 15),
    });
    user.register(card.toDto());
    expect(bank.sent('doRegistration')[0].data).toMatchObject({
      cardPin: '#bm#MTIzNA==#em#',
      cardValidThru: '2028-02-29T23:59:59',
      birthday: '1990-05-17T00:00:00',
    });
  });
});

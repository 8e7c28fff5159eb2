import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CanActivateFn, provideRouter, Router } from '@angular/router';
import { NEVER } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { AppBackgroundService } from '@bank/core/platform/app-background.service';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { AuthenticatorGuardService } from './authenticator-guard.service';
import { SignedInService } from './signed-in.service';
import { infoReply, providePhone, refusal, ScriptedBank } from './testing/scripted-bank';
import { UserService } from './user.service';

const RECORD = 'USER_CREDENTIALS_STORE_KEY';

describe("the cabinet's guard", () => {
  let bank: ScriptedBank;
  let router: Router;

  function start(secure?: Map<string, string>): void {
    sessionStorage.clear();
    bank = new ScriptedBank();
    const guard: CanActivateFn = (route, state) =>
      inject(AuthenticatorGuardService).canActivate(route, state);
    const pages = [{ path: '**', children: [] }];
    TestBed.configureTestingModule({
      providers: [
        bank.providers,
        provideUiKit(),
        secure ? providePhone(secure) : [],
        provideRouter([{ path: 'cabinet', canActivate: [guard], children: pages }, ...pages]),
        { provide: AppBackgroundService, useValue: {} },
        { provide: ErrorDictionaryService, useValue: { initialize: () => undefined } },
      ],
    });
    router = TestBed.inject(Router);
    TestBed.inject(AuthenticatorGuardService);
  }
  const go = async (url: string): Promise<string> => {
    await router.navigateByUrl(url);
    return router.url;
  };
  const arrivesAt = (url: string) => vi.waitFor(() => expect(router.url).toBe(url));

  describe('in a browser', () => {
    beforeEach(() => {
      start();
      TestBed.inject(SessionIdStoreService).setSessionId('session');
    });

    it('lets in a living session that names a client', async () => {
      expect(await go('/cabinet/payment')).toBe('/cabinet/payment');
    });

    it.each([
      ['updateSession', { code: '0' }],
      ['updateSession', refusal('ServiceUnavailable')],
      ['getInfo', refusal('ServiceUnavailable')],
    ])('sends to the sign-in when %s goes wrong', async (action, reply) => {
      bank.replies[action] = reply;
      expect(await go('/cabinet')).toBe('/account');
    });

    it('signs out a session without a client', async () => {
      bank.replies['getInfo'] = infoReply({});
      await go('/cabinet');
      await arrivesAt('/account');
      expect(bank.sent('doLogout')).toHaveLength(1);
    });
  });

  describe('on a phone', () => {
    let secure: Map<string, string>;
    let signedIn: SignedInService;

    beforeEach(() => {
      secure = new Map([[RECORD, JSON.stringify({ Login: 'demo', Pin: '2580' })]]);
      start(secure);
      signedIn = TestBed.inject(SignedInService);
    });

    it.each(['/pincode/login', '/pincode/exit', '/account/pincode'])(
      'takes standing on %s for no proof',
      async (url) => {
        await go(url);
        expect(await go('/cabinet')).toMatch(/^\/pincode\//);
      },
    );

    it('keeps a message tapped on the lock screen for after the sign-in', async () => {
      signedIn.complete();
      expect(await go('/cabinet')).toBe('/cabinet');
      await go('/pincode/exit');
      expect(await go('/cabinet/chats?id=1')).toBe('/pincode/exit');
      await go('/cabinet');

      signedIn.complete();
      await signedIn.openCabinet();
      expect(router.url).toBe('/cabinet/chats?id=1');
    });

    it('wants a PIN chosen after the password', async () => {
      secure.set(RECORD, JSON.stringify({ Login: 'demo' }));
      expect(await go('/cabinet')).toBe('/account');
      signedIn.complete();
      expect(await go('/cabinet')).toBe('/account/pincode');
    });

    it('keeps PIN and biometrics over a lost session, but not over a sign-out', async () => {
      const preferences = TestBed.inject(AppPreferencesService);
      preferences.TouchIdEnabled = true;
      signedIn.complete();
      await go('/cabinet');
      TestBed.inject(GlobalEventService).unknownSessionEvent();
      await arrivesAt('/pincode/login');
      expect(await go('/cabinet/chats')).toBe('/pincode/login');
      expect([secure.has(RECORD), preferences.TouchIdEnabled]).toEqual([true, true]);

      bank.replies['doLogout'] = NEVER;
      TestBed.inject(UserService).logout();
      await arrivesAt('/account');
      expect([secure.has(RECORD), preferences.TouchIdEnabled]).toEqual([false, false]);
    });
  });
});

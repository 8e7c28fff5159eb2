import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CanActivateFn, NavigationEnd, provideRouter, Router } from '@angular/router';
import { NEVER, throwError } from 'rxjs';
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
  /** Stands for the loading of the PIN pages. */
  let pinPages: () => Promise<boolean>;

  function start(secure?: Map<string, string>): void {
    sessionStorage.clear();
    bank = new ScriptedBank();
    pinPages = async () => true;
    const guard: CanActivateFn = (route, state) =>
      inject(AuthenticatorGuardService).canActivate(route, state);
    const pages = [{ path: '**', children: [] }];
    TestBed.configureTestingModule({
      providers: [
        bank.providers,
        provideUiKit(),
        secure ? providePhone(secure) : [],
        provideRouter([
          {
            path: 'cabinet',
            canActivate: [guard],
            canActivateChild: [() => inject(AuthenticatorGuardService).canActivateChild()],
            children: pages,
          },
          { path: 'pincode', canActivate: [() => pinPages()], children: pages },
          ...pages,
        ]),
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
      ['updateSession', NEVER],
      ['getInfo', refusal('ServiceUnavailable')],
      ['getInfo', NEVER],
    ])('sends to the sign-in when %s goes wrong', async (action, reply) => {
      vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
      bank.replies[action] = reply;
      const arrived = go('/cabinet');
      await vi.waitFor(() => expect(bank.sent(action)).toHaveLength(1));
      vi.advanceTimersByTime(30_000);
      expect(await arrived).toBe('/account');
      vi.useRealTimers();
    });

    it('signs nobody out when a file for the check could not be fetched', async () => {
      const missing = new TypeError('Failed to fetch dynamically imported module: chunk.js');
      vi.spyOn(TestBed.inject(UserService), 'getUserInfo').mockReturnValue(
        throwError(() => missing),
      );
      await expect(go('/cabinet')).rejects.toBe(missing);
      expect([router.url, bank.sent('doLogout')]).toEqual(['/', []]);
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
      secure.set('SESSION_ID_STORAGE_KEY', '"of the last run"');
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

    it('leads back to a product within the frame, which alone follows links', async () => {
      await go('/cabinet/mainpage/card/7/history');
      signedIn.complete();
      await signedIn.openCabinet();
      expect(router.url).toBe('/cabinet/main/card/7/history');
    });

    it.each(['/cabinet/payment', '/cabinet/main'])(
      'shuts the cabinet though a tap on %s overtakes the way out',
      async (url) => {
        signedIn.complete();
        await go('/cabinet/main');
        const shown: string[] = [];
        router.events.subscribe((event) => event instanceof NavigationEnd && shown.push(event.url));
        const slow = vi.fn(pinPages).mockReturnValueOnce(new Promise(() => undefined));
        pinPages = slow;
        TestBed.inject(GlobalEventService).unknownSessionEvent();
        await vi.waitFor(() => expect(slow).toHaveBeenCalled());
        await go(url);
        await arrivesAt('/pincode/login');
        expect(shown).toEqual(['/pincode/login']);
      },
    );

    it('shuts the cabinet though the PIN page cannot be opened', async () => {
      signedIn.complete();
      await go('/cabinet/main');
      pinPages = () => Promise.reject(new Error('Not loaded'));
      TestBed.inject(GlobalEventService).unknownSessionEvent();
      await arrivesAt('/account');
    });

    it('ends at the bank, on a sign-out before the PIN, the session of the last run', async () => {
      await go('/cabinet');
      // The last wrong PIN empties the store before it signs out.
      secure.clear();
      TestBed.inject(UserService).logout();
      await arrivesAt('/account');
      expect(bank.sent('doLogout')).toMatchObject([{ sessionId: 'of the last run' }]);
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

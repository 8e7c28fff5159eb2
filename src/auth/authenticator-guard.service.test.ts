import { TestBed } from '@angular/core/testing';
import { NEVER, throwError } from 'rxjs';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { SignedInService } from './signed-in.service';
import { CabinetDoor, RECORD } from './testing/cabinet-door';
import { infoReply, refusal } from './testing/scripted-bank';
import { UserService } from './user.service';

describe("the cabinet's guard", () => {
  let door: CabinetDoor;

  describe('in a browser', () => {
    beforeEach(() => {
      door = new CabinetDoor('browser');
      TestBed.inject(SessionIdStoreService).setSessionId('session');
    });

    it('lets in a living session that names a client', async () => {
      expect(await door.go('/cabinet/payment')).toBe('/cabinet/payment');
    });

    it.each([
      ['updateSession', { code: '0' }],
      ['updateSession', refusal('ServiceUnavailable')],
      ['updateSession', NEVER],
      ['getInfo', refusal('ServiceUnavailable')],
      ['getInfo', NEVER],
    ])('sends to the sign-in when %s goes wrong', async (action, reply) => {
      vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
      door.bank.replies[action] = reply;
      const arrived = door.go('/cabinet');
      await vi.waitFor(() => expect(door.bank.sent(action)).toHaveLength(1));
      vi.advanceTimersByTime(30_000);
      expect(await arrived).toBe('/account');
      vi.useRealTimers();
    });

    it('signs nobody out when a file for the check could not be fetched', async () => {
      const missing = new TypeError('Failed to fetch dynamically imported module: chunk.js');
      vi.spyOn(TestBed.inject(UserService), 'getUserInfo').mockReturnValue(
        throwError(() => missing),
      );
      await expect(door.go('/cabinet')).rejects.toBe(missing);
      expect([door.router.url, door.bank.sent('doLogout')]).toEqual(['/', []]);
    });

    it('signs out a session without a client', async () => {
      door.bank.replies['getInfo'] = infoReply({});
      await door.go('/cabinet');
      await door.arrivesAt('/account');
      expect(door.bank.sent('doLogout')).toHaveLength(1);
    });
  });

  describe('on a phone', () => {
    let signedIn: SignedInService;

    beforeEach(() => {
      door = new CabinetDoor('phone');
      signedIn = TestBed.inject(SignedInService);
    });

    it.each(['/pincode/login', '/pincode/exit', '/account/pincode'])(
      'takes standing on %s for no proof',
      async (url) => {
        await door.go(url);
        expect(await door.go('/cabinet')).toMatch(/^\/pincode\//);
      },
    );

    it('keeps a message tapped on the lock screen for after the sign-in', async () => {
      signedIn.complete();
      expect(await door.go('/cabinet')).toBe('/cabinet');
      await door.go('/pincode/exit');
      expect(await door.go('/cabinet/chats?id=1')).toBe('/pincode/exit');
      await door.go('/cabinet');

      signedIn.complete();
      await signedIn.openCabinet();
      expect(door.router.url).toBe('/cabinet/chats?id=1');
    });

    it('leads back to a product within the frame, which alone follows links', async () => {
      await door.go('/cabinet/mainpage/card/7/history');
      signedIn.complete();
      await signedIn.openCabinet();
      expect(door.router.url).toBe('/cabinet/main/card/7/history');
    });

    it('wants a PIN chosen after the password', async () => {
      door.secure.set(RECORD, JSON.stringify({ Login: 'demo' }));
      expect(await door.go('/cabinet')).toBe('/account');
      signedIn.complete();
      expect(await door.go('/cabinet')).toBe('/account/pincode');
    });
  });
});

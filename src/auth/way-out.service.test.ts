import { TestBed } from '@angular/core/testing';
import { NavigationEnd } from '@angular/router';
import { NEVER } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { SignedInService } from './signed-in.service';
import { CabinetDoor, RECORD } from './testing/cabinet-door';
import { UserService } from './user.service';

describe('the way out of the cabinet, on a phone', () => {
  let door: CabinetDoor;
  let signedIn: SignedInService;

  beforeEach(() => {
    door = new CabinetDoor('phone');
    signedIn = TestBed.inject(SignedInService);
  });

  it.each(['/cabinet/payment', '/cabinet/main', '/cabinet/main?id=1'])(
    'shuts the cabinet though a tap on %s overtakes the way out',
    async (url) => {
      signedIn.complete();
      await door.go('/cabinet/main');
      const shown: string[] = [];
      door.router.events.subscribe(
        (event) => event instanceof NavigationEnd && shown.push(event.url),
      );
      const slow = vi.fn(door.pinPages).mockReturnValueOnce(new Promise(() => undefined));
      door.pinPages = slow;
      TestBed.inject(GlobalEventService).unknownSessionEvent();
      await vi.waitFor(() => expect(slow).toHaveBeenCalled());
      await door.go(url);
      await door.arrivesAt('/pincode/login');
      expect(shown).toEqual(['/pincode/login']);
    },
  );

  it('shuts the cabinet though the PIN page cannot be opened', async () => {
    signedIn.complete();
    await door.go('/cabinet/main');
    door.pinPages = () => Promise.reject(new Error('Not loaded'));
    TestBed.inject(GlobalEventService).unknownSessionEvent();
    await door.arrivesAt('/account');
  });

  it('ends at the bank, on a sign-out before the PIN, the session of the last run', async () => {
    await door.go('/cabinet');
    // The last wrong PIN empties the store before it signs out.
    door.secure.clear();
    TestBed.inject(UserService).logout();
    await door.arrivesAt('/account');
    expect(door.bank.sent('doLogout')).toMatchObject([{ sessionId: 'of the last run' }]);
  });

  it('keeps PIN and biometrics over a lost session, but not over a sign-out', async () => {
    const preferences = TestBed.inject(AppPreferencesService);
    preferences.TouchIdEnabled = true;
    signedIn.complete();
    await door.go('/cabinet');
    TestBed.inject(GlobalEventService).unknownSessionEvent();
    await door.arrivesAt('/pincode/login');
    expect(await door.go('/cabinet/chats')).toBe('/pincode/login');
    expect([door.secure.has(RECORD), preferences.TouchIdEnabled]).toEqual([true, true]);

    door.bank.replies['doLogout'] = NEVER;
    TestBed.inject(UserService).logout();
    await door.arrivesAt('/account');
    expect([door.secure.has(RECORD), preferences.TouchIdEnabled]).toEqual([false, false]);
  });
});

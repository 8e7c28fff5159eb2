/*
 * Runs the push service on a made-up phone, with a bank and a provider that answer as the test
 * wishes. `onPhone` builds these fakes around one mutable `world`, which they read at the time of
 * a call, so a test can change the client, the answer or the connection midway. `launch` plays the
 * start of the main page, and `SessionEnds` closes a session. The checks look at what was sent and
 * in which order, at the keys left in the store, and at the messages left on the screen.
 */
import { HttpHeaders } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { EMPTY, lastValueFrom, NEVER, Observable, of, ReplaySubject, Subject } from 'rxjs';
import { take, throwError, toArray } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { RequestService } from '@bank/core/requests/request.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { PushMessages } from '@bank/device/push-messages';
import { PushNotificationService } from './push-notification.service';
import { ShownMessages } from './shown-messages';

/**
 * `isAllowed` says no to both 'refused' and 'will allow'. They part at `register`, which throws
 * for the first and turns the second into 'allowed'.
 */
type Permission = 'allowed' | 'refused' | 'will allow';

/**
 * Configures the test module, so a second phone within one test needs
 * `TestBed.resetTestingModule()` first. `stored` is what an earlier run has left in the phone's
 * store.
 */
function onPhone(platform: string, permission: Permission, stored: Record<string, string> = {}) {
  const store = new Map(Object.entries(stored));
  // Also provided as the `RequestService`, which is why it has a `SessionId`.
  const world = {
    store,
    message$: new Subject<object>(),
    toFeeds: vi.fn((..._fields: unknown[]) => EMPTY),
    baseInfo$: of({ phoneno: '9135551234' }) as Observable<object>,
    provider$: of({ Data: { error: 0 } }) as Observable<object>,
    toBank: vi.fn((..._fields: unknown[]) => of({ tokenSD: 'bearer', appIdSD: 'app' })),
    toProvider: vi.fn((..._fields: unknown[]): Observable<object> => world.provider$),
    showConfirm: vi.fn(() => null),
    isCovered: false,
    SessionId: 'session',
    isOffline: false,
    isRegistered: false,
    unregister: vi.fn(async () => void (world.isRegistered &&= world.isOffline)),
    shown: ['push-7'],
  };
  // Unlike `world.isRegistered` it stays true after `unregister`: an iPhone that has registered
  // once goes on listing its messages.
  let wasRegistered = false;
  // An iPhone's refusals until then are logged.
  vi.spyOn(console, 'warn').mockReturnValue();
  const register = async () => {
    if (permission === 'refused') throw new Error('Refused');
    permission = 'allowed';
    wasRegistered = world.isRegistered = true;
    return 'token';
  };
  const stands = new Map<unknown, object>([
    [DeviceFacts, { isPhone: true, platform }],
    [
      PhonePreferences,
      {
        get: async (key: string) => store.get(key) ?? null,
        set: async (key: string, value: string) => void store.set(key, value),
        remove: async (key: string) => void store.delete(key),
      },
    ],
    [
      PushMessages,
      {
        message$: world.message$,
        register,
        unregister: world.unregister,
        isAllowed: async () => permission === 'allowed',
        // Hands out a copy, so that a message a test adds later does not slip into a list that was
        // read before.
        shown: async () => {
          if (platform === 'ios' && !wasRegistered) throw new Error('Not registered');
          return [...world.shown];
        },
        removeShown: async (ids: readonly string[]) => {
          world.shown = world.shown.filter((id) => !ids.includes(id));
        },
      },
    ],
    [
      UserService,
      {
        getClientBaseInfoState: () => null,
        getClientBaseInfo: () => world.baseInfo$,
        initPushToken: world.toBank,
      },
    ],
    [AnonymousRequestService, { post: world.toProvider }],
    [
      ModalService,
      {
        showConfirm: world.showConfirm,
        // A getter, because tests set `isCovered` after the fakes have been built.
        get IsOpenModal() {
          return world.isCovered;
        },
      },
    ],
    [RequestService, world],
    [BankCalls, { action: world.toFeeds }],
  ]);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      [...stands].map(([provide, useValue]) => ({ provide, useValue })),
    ],
  });
  // Created here and not at the launch: one test sends a message without launching, and the
  // service must be listening by then.
  const push = TestBed.inject(PushNotificationService);
  // Gives the number of signals, for which the stream has to complete. The timeout then lets
  // promises that nobody awaits run on. It is a real one, so tests switch to fake timers after the
  // launch, not before.
  const launch = async () => {
    const signals = await lastValueFrom(push.enablePushMessagesOnLaunch().pipe(toArray()));
    await new Promise((settled) => setTimeout(settled));
    return signals.length;
  };
  return { world, push, launch };
}

const switchedOff = { PUSH_ENABLED: 'false', PUSH_REQUESTED: 'true' };
const switchedOn = { PUSH_ENABLED: 'true', PUSH_REQUESTED: 'true' };

describe('push messages', () => {
  // The last three columns are expectations: the stored PUSH_ENABLED, the tokens sent to the bank,
  // and the number of dialogs. In the first row nothing is stored and the phone allows messages,
  // so 'token' goes to the bank, the provider is called once and the flag becomes 'true'. A
  // refusing Android phone shows the dialog in the last row, where nothing is stored, but not in
  // the third, where PUSH_REQUESTED is 'true'.
  it.each([
    ['android', 'allowed', {}, 'true', ['token'], 0],
    ['android', 'allowed', switchedOff, 'false', [''], 0],
    ['android', 'refused', switchedOn, 'false', [''], 0],
    ['ios', 'will allow', {}, 'true', ['token'], 0],
    ['ios', 'refused', {}, undefined, [''], 0],
    ['android', 'refused', {}, undefined, [], 1],
  ] as const)(
    'start on %s, %s, with %o',
    async (platform, permission, stored, flag, tokens, dialogs) => {
      const { world, launch } = onPhone(platform, permission, stored);
      // One signal in every row, also after a refusal: whoever waits for the launch must be able
      // to go on.
      expect(await launch()).toBe(1);
      expect(world.store.get('PUSH_ENABLED')).toBe(flag);
      expect(world.toBank.mock.calls.map(([token]) => token)).toEqual(tokens);
      expect(world.toProvider).toHaveBeenCalledTimes(flag === 'true' ? 1 : 0);
      expect(world.showConfirm).toHaveBeenCalledTimes(dialogs);
      // The extension on iOS reads this key from the store, so Android does not get it.
      expect(world.store.has('SESSION_ID')).toBe(platform === 'ios' && flag === 'true');
    },
  );

  it('are not asked about in the place of what the client has open', async () => {
    const { world, launch } = onPhone('android', 'refused');
    // The sole difference from the table's last row, which does show the dialog.
    world.isCovered = true;
    expect(await launch()).toBe(1);
    expect(world.showConfirm).not.toHaveBeenCalled();
  });

  it('bring the feeds up to date without ever interrupting the client', () => {
    const { world } = onPhone('android', 'allowed');
    // The client is at a payment, away from the chats, when the message arrives.
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/cabinet/payment');
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    world.message$.next({});
    // The feeds need not be asked for at once, but within a second.
    vi.advanceTimersByTime(1000);
    expect(world.toFeeds.mock.lastCall?.at(-1)).toEqual({ isOptional: true });
  });

  it('signal their start when the base data fail', async () => {
    const { world, launch } = onPhone('ios', 'allowed');
    // Works after the service has been built, since the fake reads `baseInfo$` anew at each call.
    world.baseInfo$ = throwError(() => new Error());
    expect(await launch()).toBe(1);
  });

  it('are registered under the phone of the client who is here now', async () => {
    const { world, launch } = onPhone('android', 'allowed');
    await launch();
    // The service lives on into the next session, so it must not keep the phone number it has read
    // in this one.
    TestBed.inject(SessionEnds).end('session');
    world.baseInfo$ = of({ phoneno: '9215554418' });
    await launch();
    // The base data hold ten digits, 9215554418; the number is sent with a 7 in front.
    expect(world.toBank.mock.lastCall?.[1]).toBe('79215554418');
  });

  it("show the next client none of the former one's feeds", () => {
    const { push } = onPhone('android', 'allowed');
    push.chatsNotifications.next({ pushHistory: [] });
    TestBed.inject(SessionEnds).end('session');
    expect(push.chatsNotifications.value).toBeNull();
  });

  it('stay registered when the provider refuses the switch, but not at sign-out', async () => {
    const { world, push, launch } = onPhone('ios', 'allowed');
    await launch();
    world.provider$ = of({ Data: { error: 1 } });
    // After a refused switch-off the provider still has the registration, so the flag has to stay
    // 'true' to match it.
    await expect(lastValueFrom(push.sdpPushDelete())).rejects.toBeDefined();
    expect(world.store.get('PUSH_ENABLED')).toBe('true');

    // The same refusal does not hold up a sign-out: the phone is unregistered, the keys go, and
    // the registration is noted for a later removal.
    await push.signOut();
    expect(world.toProvider.mock.lastCall?.[1]).toEqual({
      appId: 'app',
      msisdn: '79135551234',
      token: 'token',
    });
    expect(world.isRegistered).toBe(false);
    // A `Map` lists its keys in the order of insertion. PUSH_REQUESTED is not among the
    // `REGISTRATION_KEYS` and outlives the client; the note on the former registration is written
    // last.
    expect([...world.store.keys()]).toEqual(['PUSH_REQUESTED', 'FORMER_REGISTRATIONS']);
  });

  describe('of a client who has left while the provider was out of reach', () => {
    // -6 is below 400, so `FormerRegistrations` takes it for no answer, and its `remove` fails. An
    // error of the provider's own has no status, counts as 400 and is a refusal, after which
    // `remove` ends normally.
    const lost$ = throwError(() => Object.assign(new HttpError(), { StatusCode: -6 }));
    const refused$ = of({ Data: { error: 7 } });
    const formerPhone = '79135551234';

    /** The next client, on the same phone, after a new start of the application. */
    const nextClient = async () => {
      const former = onPhone('ios', 'allowed');
      await former.launch();
      former.world.provider$ = lost$;
      await former.push.signOut();
      // Drops all services, as the end of the application would. The store alone is carried over
      // to the next phone.
      TestBed.resetTestingModule();
      const next = onPhone('ios', 'allowed', Object.fromEntries(former.world.store));
      next.world.baseInfo$ = of({ phoneno: '9215554418' });
      // Another bearer than the former client's, so that the headers show whose keys a call was
      // made with.
      next.world.toBank.mockReturnValue(of({ tokenSD: 'newer bearer', appIdSD: 'app' }));
      // Lists the calls as pairs of phone and bearer. A removal names the phone in `msisdn`, a
      // registration in `auth`, which is marked with a plus here. The 7 characters cut off are
      // 'Bearer '.
      const sent = () =>
        next.world.toProvider.mock.calls.map(([, body, options]) => {
          const { msisdn, auth } = body as { msisdn?: string; auth?: [{ id: string }] };
          const { headers } = options as { headers: HttpHeaders };
          return [msisdn ?? `+${auth?.[0].id}`, headers.get('Authorization')?.slice(7)];
        });
      return { ...next, sent };
    };

    it('are called off at the next chance, before anybody else is registered', async () => {
      const { world, push, launch, sent } = await nextClient();
      world.provider$ = lost$;
      // Two chances in a row, a return and a launch, and neither gets an answer. The old removal
      // could still arrive, and would take a newer registration of the same token along, so nobody
      // may be registered yet.
      push.removeFormer();
      await launch();
      expect(world.isRegistered).toBe(false);
      await expect(lastValueFrom(push.enablePushMessages())).rejects.toBeDefined();
      // A set, because the number of tries does not matter, just that the new client's phone is in
      // none of them.
      expect(new Set(sent().map(([phone]) => phone))).toEqual(new Set([formerPhone]));

      world.provider$ = of({ Data: { error: 0 } });
      // Forgets the failed tries, so that the list below holds the calls of this one switch-on.
      world.toProvider.mockClear();
      await lastValueFrom(push.enablePushMessages());
      // The order is the point: first the removal with the former client's bearer, then the
      // registration with the new one.
      expect(sent()).toEqual([
        [formerPhone, 'bearer'],
        ['+79215554418', 'newer bearer'],
      ]);
      expect(world.store.has('FORMER_REGISTRATIONS')).toBe(false);
      expect(world.isRegistered).toBe(true);
    });

    it('reach nobody though the provider refuses for good, and hold up no registration', async () => {
      const { world, push, launch, sent } = await nextClient();
      world.provider$ = refused$;
      await launch();
      expect(world.isRegistered).toBe(false);
      // `remove` prefers the keys it is given to the stored ones, so the former phone goes out
      // with the new client's bearer.
      expect(sent()).toEqual([[formerPhone, 'newer bearer']]);

      // A refusal is an answer: no removal is under way that could hit the new registration.
      // Switching on therefore goes through, and the old note is dropped.
      await lastValueFrom(push.enablePushMessages());
      expect(sent().at(-1)).toEqual(['+79215554418', 'newer bearer']);
      expect(world.isRegistered).toBe(true);
      expect(world.store.has('FORMER_REGISTRATIONS')).toBe(false);
    });
  });

  describe('when a registration is still on its way to the provider', () => {
    /** Whose messages reach the phone, as the provider has it once all has arrived, each later call the sooner. */
    const onSlowWay = async (stored = {}) => {
      // Later calls overtake earlier ones here: the first arrives after 20 ms, the second after
      // about 7, the third after about 2. A removal sent right behind a registration would arrive
      // before it and leave the phone registered, so the service has to wait for one before it
      // sends the other.
      const { world, push, launch } = onPhone('ios', 'allowed', stored);
      const phones = new Map<string, string>();
      let lateness = 60;
      world.toProvider.mockImplementation((address, body) => {
        const { token, auth } = body as { token: string; auth?: [{ id: string }] };
        const answer$ = new ReplaySubject<object>();
        // What has been sent arrives, whether or not anybody still waits for the answer.
        setTimeout(
          () => {
            // Keyed by the token, which both clients of the phone share: the last call to arrive
            // decides.
            if (auth) phones.set(token, auth[0].id);
            else phones.delete(token);
            answer$.next({ Data: { error: 0 } });
          },
          (lateness /= 3),
        );
        return answer$.pipe(take(1));
      });
      await launch();
      // The launch has signalled while this call is still on its way.
      expect(world.toProvider).toHaveBeenCalledOnce();
      const settled = async () => {
        // Longer than all delays together, which stay below 30 ms even when the calls follow one
        // another.
        await new Promise((done) => setTimeout(done, 150));
        return phones.get('token');
      };
      return { world, push, launch, settled };
    };

    it('reach nobody after a sign-out', async () => {
      const { world, push, settled } = await onSlowWay();
      TestBed.inject(SessionEnds).end('client');
      // Not awaited, so that the phone can be looked at before the provider has answered.
      void push.signOut();
      await new Promise((done) => setTimeout(done));
      // The phone does not wait for the provider.
      expect([world.isRegistered, world.shown]).toEqual([false, []]);
      expect(await settled()).toBeUndefined();
      expect([...world.store.keys()]).toEqual(['PUSH_REQUESTED']);
    });

    it('reach the next client alone', async () => {
      const { world, push, launch, settled } = await onSlowWay();
      TestBed.inject(SessionEnds).end('client');
      void push.signOut();
      world.store.delete('PUSH_REQUESTED');
      world.baseInfo$ = of({ phoneno: '9215554418' });
      await launch();
      // A removal of the former client that came late would delete this entry too, as it names the
      // same token.
      expect(await settled()).toBe('79215554418');
    });

    it('stay off once they are switched off, also when the main page is shown again', async () => {
      const { world, push, launch, settled } = await onSlowWay();
      // The flag is saved after the provider has confirmed. The first launch below starts before
      // that and must not register the phone again; the second finds the flag saved.
      const off = lastValueFrom(push.sdpPushDelete()).then(() => push.savePushParams(false));
      await launch();
      await off;
      await launch();
      expect(await settled()).toBeUndefined();
      expect(world.store.get('PUSH_ENABLED')).toBe('false');
    });

    // Four wishes at once, with nothing awaited in between. Sent together they would arrive out of
    // order; the last one, to switch on, has to win.
    it('follow the last wish', async () => {
      const { push, settled } = await onSlowWay();
      push.sdpPushDelete().subscribe();
      push.enablePushMessages().subscribe();
      push.sdpPushDelete().subscribe();
      push.enablePushMessages().subscribe();
      expect(await settled()).toBe('79135551234');
    });
  });

  it('are registered once a session, and anew in the next', async () => {
    const { world, launch } = onPhone('ios', 'allowed');
    await launch();
    await launch();
    // The second launch of the same session leaves the bank alone; the session's end clears the
    // way for another call.
    expect(world.toBank).toHaveBeenCalledOnce();
    TestBed.inject(SessionEnds).end('session');
    await launch();
    expect(world.toBank).toHaveBeenCalledTimes(2);
  });

  it('hold nobody up after a sign-out that the provider never answers', async () => {
    const { world, push, launch } = onPhone('android', 'allowed');
    await launch();
    // Set after the launch, so that the registration has been answered and the removal is the
    // first call to hang.
    world.provider$ = NEVER;
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const signedOut = vi.fn();
    void push.signOut().then(signedOut);
    for (let returns = 3; returns > 0; returns--) push.removeFormer();
    // The sign-out has to give up waiting within half a minute, though the provider stays silent.
    await vi.advanceTimersByTimeAsync(30_000);
    expect(signedOut).toHaveBeenCalledOnce();
    // Five more minutes, in which further tries would show in the count.
    await vi.advanceTimersByTimeAsync(300_000);
    // The registration, its removal, and one more try for all three returns.
    expect(world.toProvider).toHaveBeenCalledTimes(3);
  });

  it('leave the sign-in page once the connection is back, though the provider says nothing', async () => {
    const { world, push, launch } = onPhone('android', 'allowed');
    await launch();
    world.provider$ = NEVER;
    world.SessionId = '';
    // Android tells its push service, and hears nothing of a failure.
    world.isOffline = true;
    void push.signOut();
    await new Promise((done) => setTimeout(done));
    // The stored keys are gone although the phone is still registered: the unregistering ended
    // without an error, so the service cannot tell from it that the connection was missing.
    expect([world.isRegistered, world.store.has('PUSH_ENABLED')]).toEqual([true, false]);

    world.isOffline = false;
    // A message that has reached the still registered phone after the sign-out.
    world.shown = ['push-8'];
    // Has to unregister the phone and clear the screen without waiting for the provider, which
    // does not answer here either.
    push.removeFormer();
    await new Promise((done) => setTimeout(done));
    expect([world.isRegistered, world.shown]).toEqual([false, []]);
  });

  it.each([
    ['ios', 'allowed', []],
    ['android', 'allowed', []],
    ['ios', 'will allow', ['push-7']],
  ] as const)(
    'leave the screen of %s, %s, at a sign-out right after its start',
    async (platform, permission, left) => {
      // There is no launch: the stored token is all that tells of an earlier registration. An
      // iPhone lists its messages after a `register`, which can be done unasked where permission
      // has been given. With 'will allow' it has not, so 'push-7' stays.
      const { world, push } = onPhone(platform, permission, { PUSH_NOTIFICATION_TOKEN: 'token' });
      await push.signOut();
      expect(world.shown).toEqual(left);
      expect(world.isRegistered).toBe(false);
    },
  );

  it('count as unread from the start of an iPhone, which names them once it is registered', async () => {
    const { launch } = onPhone('ios', 'allowed');
    await launch();
    // The ids are read after the launch has signalled, hence the waiting.
    await vi.waitFor(() => expect(TestBed.inject(ShownMessages).ids()).toEqual(['push-7']));
  });

  it('count as unread also where the phone lists them only after it has told of them', async () => {
    const { world, launch } = onPhone('ios', 'allowed');
    await launch();
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    world.message$.next({});
    // The phone tells of the message at 0 ms but lists it from 500 ms on. One look at the start
    // would miss 'push-8'; by 1000 ms it has to be counted.
    await vi.advanceTimersByTimeAsync(500);
    world.shown.push('push-8');
    await vi.advanceTimersByTimeAsync(500);
    expect(TestBed.inject(ShownMessages).ids()).toEqual(['push-7', 'push-8']);
  });
});

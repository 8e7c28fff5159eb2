/*
 * Checks what reaches the application from outside at its start: links, tapped messages, an update
 * check and an advertisement's path. Each test puts plain objects or subjects in place of the
 * device's services, so that it decides itself when a link or a message comes. The outcome is read
 * from the router's current navigation, from recorded calls or from what has been stored.
 */
import { provideLocationMocks } from '@angular/common/testing';
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BehaviorSubject, NEVER, ReplaySubject, Subject } from 'rxjs';
import { SignedInService } from '@bank/auth/signed-in.service';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { keepAdPath } from '@bank/core/links/ad-path';
import { ModalService } from '@bank/core/modal/modal.service';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { DeepLink, deepLink, DeepLinks } from '@bank/device/deep-links';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { PushMessages } from '@bank/device/push-messages';
import { OtpCodeService } from '@bank/operations/confirmation/otp-code.service';
import { AppUpdateService } from '@bank/updates/app-update.service';
import { setUpDevice } from './set-up-device';
import { followTaps } from './tapped-messages';
import { limitUpdateCheck } from './update-check-limit';

// Only the first address meets all three conditions for opening outside. The next two lack the
// token, the fourth has it on another path, and the intent address has both but is no web address.
describe.each(['at a cold start', 'while the application runs'])('a link %s', (when) => {
  it.each([
    ['https://bank.example/verify/email?token=1', 'opens outside'],
    ['https://bank.example/verify/email', 'waits'],
    ['https://bank.example/verify/email?code=1', 'waits'],
    ['https://bank.example/pay?token=1', 'waits'],
    ['intent://verify/email?token=1', 'waits'],
    ['bank://qr/AS1000?sum=100', 'waits'],
  ])('%s %s', async (url, outcome) => {
    // Replays a link that came before anybody subscribed, as one does at a cold start.
    const links$ = new ReplaySubject<DeepLink>();
    const open = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: DeepLinks, useValue: { links$ } },
        { provide: InAppBrowser, useValue: { open } },
        { provide: GoBackEventService, useValue: {} },
      ],
    });
    const link = deepLink(url);
    if (when === 'at a cold start') links$.next(link);
    TestBed.runInInjectionContext(setUpDevice);
    // The links are subscribed to only once the platform is ready, which takes a while after the
    // call. In the running case the link must not be sent sooner, or it would be just another cold
    // start.
    await vi.waitUntil(() => links$.observed, { interval: 1 });
    if (when !== 'at a cold start') links$.next(link);

    const { matchLink } = TestBed.inject(DeeplinkService);
    expect(open.mock.calls).toEqual(outcome === 'waits' ? [] : [[url, '_system']]);
    expect(matchLink).toEqual(outcome === 'waits' ? link : null);
    // The waiting link equals the one that came but must not share its $link object.
    expect(matchLink?.$link).not.toBe(link.$link);
  });
});

// The page on the way decides, and the shown one only when no navigation is running: from the
// pincode page towards the cabinet the chats open at once, from the settings towards the exit they
// wait.
describe('a message that a signed-in client taps', () => {
  it.each([
    ['/cabinet/main', null, 'opens'],
    ['/account/pincode', null, 'waits'],
    ['/account/pincode', '/cabinet', 'opens'],
    ['/cabinet/main/settings', '/pincode/exit', 'waits'],
  ])('on %s, on the way to %s, %s', async (shown, coming, outcome) => {
    const message$ = new Subject<unknown>();
    const openLater = vi.fn();
    // A guard that never answers keeps the navigation under way for as long as the test needs it.
    // Route paths have no leading slash, hence the slice.
    const neverArrives = coming
      ? [{ path: coming.slice(1), canMatch: [() => NEVER], children: [] }]
      : [];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([...neverArrives, { path: '**', children: [] }]),
        provideLocationMocks(),
        { provide: PushMessages, useValue: { message$ } },
        { provide: SignedInService, useValue: { isSignedIn: true, openLater } },
      ],
    });
    const router = TestBed.inject(Router);
    followTaps(TestBed.inject(Injector));
    await router.navigateByUrl(shown);
    // Not awaited: this navigation cannot finish, and the test would hang here.
    if (coming) void router.navigateByUrl(coming);
    message$.next({ additionalData: { tap: true } });

    // Read straight after the message, while a navigation to the chats would still be running.
    // Where the message waits, the earlier navigation must go on undisturbed, or there must be
    // none.
    const heading = router.currentNavigation()?.extractedUrl.toString() ?? null;
    expect(heading).toBe(outcome === 'opens' ? '/cabinet/chats' : coming);
    expect(openLater.mock.calls).toEqual(outcome === 'waits' ? [['/cabinet/chats']] : []);
  });

  it('waits for the sign-in when the return shows that the session has run out', async () => {
    const message$ = new Subject<unknown>();
    const openLater = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        provideLocationMocks(),
        { provide: PushMessages, useValue: { message$ } },
        { provide: SignedInService, useValue: { isSignedIn: true, openLater } },
      ],
    });
    followTaps(TestBed.inject(Injector));
    await TestBed.inject(Router).navigateByUrl('/cabinet/main');
    const findSessionLost = () =>
      TestBed.inject(GlobalEventService).triggerEvent({
        type: GlobalEventType.UnknownSessionEvent,
      });
    // Without a tap before it, a lost session has nothing to keep for later.
    findSessionLost();
    expect(openLater).not.toHaveBeenCalled();

    message$.next({ additionalData: { tap: true } });
    // The loss comes twice after the tap, yet the address may be handed over only once.
    findSessionLost();
    findSessionLost();
    expect(openLater.mock.calls).toEqual([['/cabinet/chats']]);
  });

  it('leaves the page beneath a code dialog alone when it brings the code', async () => {
    const message$ = new Subject<unknown>();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        provideLocationMocks(),
        { provide: PushMessages, useValue: { message$ } },
        { provide: SignedInService, useValue: { isSignedIn: true } },
      ],
    });
    const router = TestBed.inject(Router);
    followTaps(TestBed.inject(Injector));
    await router.navigateByUrl('/cabinet/payment');
    const tapCode = () => message$.next({ message: 'Код 4417', additionalData: { tap: true } });

    const codes: string[] = [];
    const code$ = TestBed.inject(OtpCodeService).getCode();
    // The subscription stands for the open dialog. While it lasts, the message gives up its code
    // and starts no navigation; once it has ended, the same message leads to the chats.
    const dialog = code$.subscribe(({ code }) => codes.push(code));
    tapCode();
    expect([codes, router.currentNavigation()]).toEqual([['4417'], null]);
    dialog.unsubscribe();
    tapCode();
    expect(router.currentNavigation()?.extractedUrl.toString()).toBe('/cabinet/chats');
  });
});

it('goes on without an update check that stays silent, but not over an open question', () => {
  vi.useFakeTimers();
  // Registered at once, so that the real clock comes back even when an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const serviceInitialized$ = new BehaviorSubject<boolean | null>(null);
  // The service gets this very object, so the change of IsOpenModal further down reaches it in the
  // middle of the test.
  const modals = { IsOpenModal: true };
  TestBed.configureTestingModule({
    providers: [
      { provide: AppUpdateService, useValue: { serviceInitialized$ } },
      { provide: ModalService, useValue: modals },
    ],
  });
  limitUpdateCheck(TestBed.inject(Injector));
  vi.advanceTimersByTime(30_000);
  // Still null, that is undecided: half a minute has passed, but a modal was open. With it closed,
  // the next half minute must end in false.
  expect(serviceInitialized$.value).toBeNull();

  modals.IsOpenModal = false;
  vi.advanceTimersByTime(30_000);
  expect(serviceInitialized$.value).toBe(false);
});

// The last adPath counts, and its value ends at the next "=". Decoding turns %20 into a space but
// leaves %2F, which decodeURI does not touch. A broken escape gives nothing, and neither do
// addresses of another host or scheme: /%5C becomes "/\", which a browser reads like "//".
describe("an advertisement's path", () => {
  it.each([
    ['?a=1&adPath=promo%20a&b=2', 'promo a'],
    ['?adPath=first&adPath=%2Flast=x', '%2Flast'],
    ['?adPath=%E0%A4%A', null],
    ['?adPath=/cabinet/payment', '/cabinet/payment'],
    ['?adPath=//other.test', null],
    ['?adPath=/%5Cother.test', null],
    ['?adPath=https://other.test', null],
    ['?adPath=JavaScript:alert(1)', null],
    ['?a=1', null],
  ])('in %s is %s', (query, path) => {
    // A path kept by an earlier row would otherwise still be there where null is expected.
    localStorage.removeItem('adPath');
    TestBed.runInInjectionContext(() => keepAdPath(query));
    expect(localStorage.getItem('adPath')).toBe(path);
  });
});

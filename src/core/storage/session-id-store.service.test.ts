/*
 * Runs the store of identifiers against the real storage of the test browser and records in `told`
 * what it announces. The first tests follow an identifier from a write through its announcement to
 * the end of the client; later ones cover the answer for a signed-in client and the messages
 * between tabs. State is shared through web storage, so it is emptied before the service is made.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '../events/global-event.service';
import { SessionEnds } from '../reactive/session-end';
import { SecureStorageService } from './secure-storage.service';
import { SessionIdStoreService, SessionRecord } from './session-id-store.service';

describe('SessionIdStoreService', () => {
  let store: SessionIdStoreService;
  let told: (SessionRecord | null)[];

  beforeEach(() => {
    sessionStorage.clear();
    localStorage.clear();
    store = TestBed.inject(SessionIdStoreService);
    told = [];
    // `OnSession` replays nothing, so the listener has to be there before the first change.
    store.OnSession.subscribe((session) => told.push(session));
  });

  it('announces each identifier and forgets both with the client', async () => {
    store.setSessionId('s-1');
    await firstValueFrom(store.setCustomerId('c-1'));
    // The store listens for the end of the client only, so this end adds no entry to `told` and
    // leaves the stored text alone.
    TestBed.inject(SessionEnds).end('session');
    expect(told).toEqual([
      { SessionId: 's-1', CustomerId: null },
      { SessionId: 's-1', CustomerId: 'c-1' },
    ]);
    expect(sessionStorage.getItem('myApp_storage__SESSION_ID_STORAGE_KEY')).toBe('"s-1"');

    TestBed.inject(SessionEnds).end('client');
    expect(told.at(-1)).toBeNull();
    // Clearing writes null over the value instead of removing the key, which leaves the JSON text
    // "null".
    expect(sessionStorage.getItem('myApp_storage__SESSION_ID_STORAGE_KEY')).toBe('null');
    expect(await firstValueFrom(store.getSession())).toBeNull();
  });

  it('forgets the client also while the store does not answer', async () => {
    await firstValueFrom(store.setCustomerId('c-1'));
    // Replaced only after the identifier is stored, since that write needs an answer. `clear`
    // announces null before it calls `set`, so a silent store can't hold it up.
    vi.spyOn(TestBed.inject(SecureStorageService), 'set').mockReturnValue(NEVER);
    store.clear();
    expect(told.at(-1)).toBeNull();
  });

  it('knows a signed-in client and reports when there is none', async () => {
    // Running the timers before each check lets a delayed report arrive, so that "not called"
    // can't pass merely by being early.
    vi.useFakeTimers();
    const reported = vi.fn();
    TestBed.inject(GlobalEventService)
      .listenEvent(GlobalEventType.Unauthorization)
      .subscribe(reported);
    expect(await firstValueFrom(store.isAnonymous(false))).toBe(false);
    vi.runAllTimers();
    expect(reported).not.toHaveBeenCalled();
    expect(await firstValueFrom(store.isAnonymous())).toBeNull();
    vi.runAllTimers();
    expect(reported).toHaveBeenCalledOnce();

    await firstValueFrom(store.setCustomerId('c-1'));
    // True stands for a client who is there, and the customer identifier alone is enough for it.
    expect(await firstValueFrom(store.isAnonymous())).toBe(true);
    vi.useRealTimers();
  });

  it('tells a second tab that another one holds the application', () => {
    const reports: boolean[] = [];
    /** What the browser tells this tab about a write of another one. */
    const otherTabWrites = (key: string, newValue: string | null): void => {
      // A browser sends this event only to other tabs, so the test has to send it itself.
      window.dispatchEvent(new StorageEvent('storage', { key, newValue }));
    };

    store.checkMultiTab().subscribe((isSecond) => reports.push(isSecond));
    expect(localStorage.getItem('tabSession')).toMatch(/^\d{1,6}$/);

    // A newer tab starts: it gets its own marker back as an answer.
    otherTabWrites('tabSession', '77');
    expect(localStorage.getItem('multitab')).toBe('77');
    // The newer tab has removed the answer; a null value is reported as false and changes nothing.
    otherTabWrites('multitab', null);

    // An older tab answers this one.
    otherTabWrites('multitab', '55');
    expect(localStorage.getItem('tabSession')).toBe('55');
    expect(localStorage.getItem('multitab')).toBeNull();
    // The stream completed with its first true, so this write adds no fourth report.
    otherTabWrites('tabSession', '99');
    expect(reports).toEqual([false, false, true]);
  });
});

/*
 * Drives the cache with requests that the cases answer by hand, so that each can decide what
 * happens between a question and its answer. Nearly all go through one helper, which asks for the
 * same personal key and records values and errors. The number of subjects created shows how many
 * requests were really sent. Cases about time use fake timers and go back to real ones at the end.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '../events/global-event.service';
import { GIVE_UP_AFTER } from '../reactive/patience';
import { SessionEnds } from '../reactive/session-end';
import { CacheType, DataService } from './data.service';

describe('DataService', () => {
  const cards = { type: CacheType.Personal, key: 'CARDS' };
  let data: DataService;
  // One subject for each request sent through ask, in order: requests[1] exists only if the cache
  // asked a second time.
  let requests: Subject<string>[];

  beforeEach(() => {
    data = TestBed.inject(DataService);
    requests = [];
  });

  /** Asks for the cards and notes what arrives. */
  const ask = (key = cards): unknown[] => {
    const seen: unknown[] = [];
    const request = (): Observable<string> => {
      requests.push(new Subject());
      return requests[requests.length - 1];
    };
    data.runCached(key, request).subscribe({
      next: (value) => seen.push(value),
      error: (error: unknown) => seen.push(['error', error]),
    });
    return seen;
  };

  it('sends one request for all who ask, and none while the answer is kept', () => {
    const seen = [ask(), ask()];
    // Both early askers wait for requests[0]. This answer reaches them and is kept, so the third
    // asker gets it at once and no second request is made.
    requests[0].next('');
    seen.push(ask());
    expect(seen).toEqual([[''], [''], ['']]);
    expect(requests).toHaveLength(1);
  });

  it('drops a silent request after a change only when nobody waits for it', () => {
    const silent = new Subject<string>();
    data
      .runCached(cards, () => silent)
      .subscribe()
      .unsubscribe();
    // The only subscriber has left, so the change drops the request. At the second change somebody
    // waits for requests[0]: it is forgotten as a running task but stays subscribed.
    data.dataChange(cards.key);
    ask();
    data.dataChange(cards.key);
    expect([silent.observed, requests[0].observed]).toEqual([false, true]);
  });

  it('asks again after a long silence', () => {
    vi.useFakeTimers();
    const silent = new Subject<string>();
    data
      .runCached(cards, () => silent)
      .subscribe()
      .unsubscribe();
    // Fake timers move Date.now() too. The wait is now exactly GIVE_UP_AFTER, and only a shorter
    // one may still be joined, so this is the earliest moment for a new request.
    vi.advanceTimersByTime(GIVE_UP_AFTER);
    const seen = ask();
    vi.useRealTimers();
    requests[0].next('new');
    expect([silent.observed, ...seen]).toEqual([false, 'new']);
  });

  it('asks again after a failure', () => {
    const seen = ask();
    requests[0].error('no');
    expect(seen).toEqual([['error', 'no']]);
    ask();
    expect(requests).toHaveLength(2);
  });

  it.each([
    ['the session ends', () => TestBed.inject(SessionEnds).end('session')],
    [
      'nobody is signed in any more',
      () =>
        TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.Unauthorization }),
    ],
    ['the data have changed', () => data.dataChange('CARDS')],
    ['all of the kind is removed', () => data.removeType(CacheType.Personal)],
  ])('does not keep an answer that arrives after %s', (_, happens) => {
    const former = ask();
    happens();
    const next = ask();
    // The former request answers while the next one is running. It is no longer the task under
    // this key, so its answer goes to its own asker, is not kept and leaves the newer task in
    // place. That is why the third asker joins requests[1].
    requests[0].next('former');
    const joined = ask();
    requests[1].next('next');
    expect([former, next, joined]).toEqual([['former'], ['next'], ['next']]);
    expect(requests).toHaveLength(2);
  });

  it("keeps each client's answers apart", () => {
    data.changePersonalKey('1');
    // Kept under CARDS_1, while the public value below stands under plain BANK. With the personal
    // key 2 the cache looks for CARDS_2 and finds nothing, but BANK is still found.
    data.setCached(cards, 'first');
    data.setCached({ type: CacheType.Public, key: 'BANK' }, 'bank');
    data.changePersonalKey('2');
    expect(data.getCached(CacheType.Personal, 'CARDS')).toBeUndefined();
    expect(data.getCached(CacheType.Public, 'BANK')).toBe('bank');

    // The present client is 2, yet CARDS_1 goes as well, because the entry remembers each storage
    // key it has used.
    data.removeType(CacheType.Personal);
    data.changePersonalKey('1');
    expect(data.getCached(CacheType.Personal, 'CARDS')).toBeUndefined();
  });

  it('tells of changes once a burst, to listeners of key and tag', () => {
    vi.useFakeTimers();
    const ended = vi.fn();
    data.onDataChange('CARDS').subscribe({ complete: ended });
    // Nothing has used CARDS yet, so the stream completes at once instead of waiting for a key
    // that may never come.
    expect(ended).toHaveBeenCalled();

    // This must be the first use of the key, since that fixes its tags, and must precede the
    // listeners, which look up their entries when they are created.
    data.setCached({ ...cards, tags: [DataService.BALANCE_TAG] }, 'kept');
    const told = vi.fn();
    data.onDataChange(['CARDS', 'UNKNOWN']).subscribe(told);
    data.onDataChangeTag(DataService.BALANCE_TAG).subscribe(told);
    data.dataChange('CARDS');
    data.dataChangeTag(DataService.BALANCE_TAG);
    vi.advanceTimersByTime(99);
    expect(told).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    // Two changes for two listeners make four signals. Each listener waits for 100 ms of quiet and
    // is told once, which gives two calls.
    expect(told).toHaveBeenCalledTimes(2);
    vi.useRealTimers();
  });
});

/*
 * Exercises the shared fetch, the `busy` mark and the listeners that forget a client's data. In
 * the first group each fetch pushes a new Subject to `requests`, so a test answers a request by
 * its index and counts the calls by the length. Replies are lists of numbers, models their sums,
 * and `record` shows what a reader got.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { busy } from './busy';
import { FetchOnce, fetchOnce } from './fetch-once';
import { GIVE_UP_AFTER } from './patience';
import { SessionEnds } from './session-end';

/** Notes what a stream does, in order. */
function record(stream: Observable<unknown>): unknown[] {
  const seen: unknown[] = [];
  stream.subscribe({
    next: (value) => seen.push(value),
    error: (error: unknown) => seen.push(['error', error]),
    complete: () => seen.push('end'),
  });
  // Handed out while the stream may still run: later events go into the same array, so a test
  // subscribes first and compares after the reply.
  return seen;
}

describe('fetchOnce', () => {
  let requests: Subject<number[]>[];
  let cards: FetchOnce<{ sum: number }>;

  beforeEach(() => {
    requests = [];
    // `fetchOnce` registers its `drop` through `inject`, so it needs an injection context.
    cards = TestBed.runInInjectionContext(() =>
      fetchOnce(
        () => {
          const request = new Subject<number[]>();
          requests.push(request);
          return request;
        },
        (reply) => ({ sum: reply.reduce((a, b) => a + b, 0) }),
      ),
    );
  });

  afterEach(() => vi.useRealTimers());

  it('asks once for all readers, also when the first one leaves', () => {
    const first = cards.read().subscribe();
    const second = record(cards.read());
    first.unsubscribe();
    // The Subject stays open; `take(1)` ends the fetch after this value, and that gives the
    // readers their 'end'. The sum is 1 + 2 = 3.
    requests[0].next([1, 2]);
    expect(second).toEqual([{ sum: 3 }, 'end']);
    expect(record(cards.read())).toEqual([{ sum: 3 }, 'end']);
    expect(requests).toHaveLength(1);
  });

  it.each([
    ['an error', (request: Subject<number[]>) => request.error('no'), [['error', 'no']]],
    ['a bare end', (request: Subject<number[]>) => request.complete(), ['end']],
  ])('wakes every reader on %s and asks again next time', (_, end, seen) => {
    const readers = [record(cards.read()), record(cards.read())];
    end(requests[0]);
    expect(readers).toEqual([seen, seen]);
    cards.read().subscribe();
    expect(requests).toHaveLength(2);
  });

  it('builds new models from the kept reply when forced', () => {
    cards.read().subscribe();
    requests[0].next([4]);
    const [before] = record(cards.read());
    const [after] = record(cards.read(true));
    expect(after).toEqual(before);
    // Equal content, another object: `force` runs the build function again and sends no request.
    expect(after).not.toBe(before);
    expect(requests).toHaveLength(1);
  });

  it('keeps the reply when a renewal fails', () => {
    cards.read().subscribe();
    requests[0].next([4]);
    const renewal = record(cards.renew());
    // A failure leaves `kept` untouched, so the next read still gives 4 without a request, and the
    // second renewal has index 2.
    requests[1].error('no');
    expect(renewal).toEqual([['error', 'no']]);
    expect(record(cards.read())).toEqual([{ sum: 4 }, 'end']);
    cards.renew().subscribe();
    requests[2].next([5]);
    expect(record(cards.read())).toEqual([{ sum: 5 }, 'end']);
  });

  it('gives a waiting reader the answer asked for after a change, not the one before', () => {
    const reader = record(cards.read());
    cards.forget();
    // `forget` swaps the request under the waiting reader: the first is unsubscribed, a second
    // sent at once, and the ReplaySubject stays.
    expect(requests[0].observed).toBe(false);
    requests[1].next([9]);
    expect(reader).toEqual([{ sum: 9 }, 'end']);
  });

  it('asks anew for whoever comes after a long silence, and wakes all who wait', () => {
    vi.useFakeTimers();
    const readers = [record(cards.read())];
    vi.advanceTimersByTime(GIVE_UP_AFTER);
    // Exactly the limit is enough, as the comparison is `>=`. The second reader has the bank asked
    // anew, which sets `askedAt` again, so the third just joins: two requests for three readers.
    readers.push(record(cards.read()), record(cards.read()));
    expect([requests.length, requests[0].observed]).toEqual([2, false]);
    requests[1].next([9]);
    expect(readers).toEqual(Array(3).fill([{ sum: 9 }, 'end']));
  });

  it('forgets with the session, an answer on its way included', () => {
    const reader = record(cards.read());
    TestBed.inject(SessionEnds).end('session');
    requests[0].next([1]);
    expect(reader).toEqual(['end']);
    const next = record(cards.read());
    requests[1].next([2]);
    expect(next).toEqual([{ sum: 2 }, 'end']);
  });
});

describe('busy', () => {
  it.each([
    ['a value and its end', (s: Subject<number>) => (s.next(1), s.complete())],
    ['an error', (s: Subject<number>) => s.error('no')],
    ['a bare end', (s: Subject<number>) => s.complete()],
  ])('falls after %s', (_, end) => {
    const mark = busy();
    const stream = new Subject<number>();
    const other = new Subject<number>();
    stream.pipe(mark.during()).subscribe({ error: () => undefined });
    const dropped = other.pipe(mark.during()).subscribe();
    // `other` still runs, so the count goes from 2 to 1 and the mark stays up until that one is
    // dropped.
    end(stream);
    expect(mark()).toBe(true);
    dropped.unsubscribe();
    expect(mark()).toBe(false);
  });
});

describe('the end of a session', () => {
  it('forgets what belongs to each end, and goes on after a failing listener', () => {
    const ends = TestBed.inject(SessionEnds);
    const forgotten: string[] = [];
    ends.register('client', () => forgotten.push('credentials'));
    ends.register('session', () => {
      throw new Error('broken');
    });
    ends.register('session', () => forgotten.push('cards'));
    expect(() => ends.end('session')).toThrow(AggregateError);
    expect(forgotten).toEqual(['cards']);
    expect(() => ends.end('client')).toThrow();
    // The end of a client runs the session's listeners first, so 'cards' comes a second time
    // before 'credentials'.
    expect(forgotten).toEqual(['cards', 'cards', 'credentials']);
  });
});

/*
 * Drives ListLoad with hand-fed answers and fake time: each load takes a new Subject, so
 * `answers[n]` belongs to load n, and `beforeEach` has already started load 0.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { GIVE_UP_AFTER, ListLoad, WAIT_TOGETHER } from './list-load';

describe('a list of a screen', () => {
  let answers: Subject<string[]>[];
  let list: ListLoad<string>;
  const seen = () => [list.state(), ...list.items()];

  beforeEach(() => {
    // Must come before `load()`, which starts its timers at once.
    vi.useFakeTimers();
    answers = [];
    // `push` returns the new length, so length minus one is the Subject just added.
    list = TestBed.runInInjectionContext(
      () => new ListLoad(() => answers[answers.push(new Subject()) - 1]),
    );
    list.load();
  });
  afterEach(() => vi.useRealTimers());

  it('is late, then failed, when the bank stays silent, and recovers with the next load', () => {
    vi.advanceTimersByTime(WAIT_TOGETHER);
    expect(seen()).toEqual(['late']);
    vi.advanceTimersByTime(GIVE_UP_AFTER);
    expect(seen()).toEqual(['failed']);
    list.load();
    answers[1].next(['a']);
    // Outlasts both timers of the second load: had the answer left them running, the state would
    // turn late again.
    vi.advanceTimersByTime(GIVE_UP_AFTER);
    expect(seen()).toEqual(['ready', 'a']);
  });

  it('does not take an end without an answer for an empty list', () => {
    answers[0].complete();
    expect([list.hasFailed, list.isNone]).toEqual([true, false]);
  });

  it('keeps its items while it is read again, and is emptied by an empty answer', () => {
    answers[0].next(['a']);
    list.load();
    expect([...seen(), list.needsPlaceholder]).toEqual(['loading', 'a', false]);
    answers[1].next([]);
    expect(list.isNone).toBe(true);
  });

  it('ignores the answer to an earlier load', () => {
    list.load();
    // The second `load()` has unsubscribed from this Subject, so the value reaches nobody.
    answers[0].next(['old']);
    expect(seen()).toEqual(['loading']);
  });
});

/*
 * Checks that a completion after the session's end brings no substitute: `defaultIfEmpty` offers
 * one, but the counter of ended sessions has moved, so `takeWhile` just completes.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { orElse } from './or-else';
import { SessionEnds } from './session-end';

it('puts nothing in the place of an answer that the end of its session has cut off', () => {
  const answer$ = new Subject<string>();
  const [next, complete] = [vi.fn(), vi.fn()];
  answer$.pipe(orElse('')).subscribe({ next, complete });
  TestBed.inject(SessionEnds).end('session');
  answer$.complete();
  expect([next.mock.calls, complete.mock.calls]).toEqual([[], [[]]]);
});

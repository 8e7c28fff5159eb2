/*
 * Checks when requests are given up: after a silence whose length depends on the kind of request,
 * and at a sign-out on a phone. Both tests send through `AnonymousRequestService` and look at the
 * `cancelled` flag of the captured request, which shows whether the HTTP call itself was dropped.
 */
import { HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { DeviceFacts } from '@bank/device/device-facts';
import { GlobalEventService, GlobalEventType } from '../events/global-event.service';
import { AnonymousRequestService } from './anonymous-request.service';
import { RequestOptions } from './request-types';

describe('a request that gets no answer', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each<[string, RequestOptions, number]>([
    ['read', {}, 30],
    ['document', { isDocument: true }, 60],
    ['order', { isOrder: true }, Infinity],
  ])('ends in time: a %s', (_, options, seconds) => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    const failed = vi.fn();
    TestBed.inject(AnonymousRequestService).post('x', {}, options).subscribe({ error: failed });
    const request = TestBed.inject(HttpTestingController).expectOne('x');
    vi.advanceTimersByTime(20_000);
    // What is still coming in is no silence.
    request.event({ type: HttpEventType.DownloadProgress, loaded: 1 });
    // The limit counts from the progress event, not from the start: a read sent at 0 with progress
    // at 20 s fails at 50 s. `Infinity` is capped at 600 s to give the clock a finite step.
    vi.advanceTimersByTime(Math.min(seconds, 600) * 1000 - 1);
    expect(failed).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect([failed.mock.calls.length, request.cancelled]).toEqual(
      seconds === Infinity ? [0, false] : [1, true],
    );
  });
});

it('cuts what a phone still asks at a sign-out, except what is to survive it', () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DeviceFacts, useValue: { isPhone: true } },
    ],
  });
  const requests = TestBed.inject(AnonymousRequestService);
  // Nothing subscribes here, yet the request is expected to go out: `post` has to send by itself.
  requests.post('https://push.test/list', {});
  requests.post('https://push.test/forget', {}, { survivesSignOut: true });
  // Taken before the sign-out, in the order of sending, so the flags below can be compared by
  // position.
  const sent = TestBed.inject(HttpTestingController).match(() => true);
  TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.Unauthorization });
  expect(sent.map(({ cancelled }) => cancelled)).toEqual([true, false]);
});

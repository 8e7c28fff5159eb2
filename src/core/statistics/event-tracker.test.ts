/*
 * Checks on a fake clock that a repeated event is dropped for three seconds, and what the sent
 * address holds.
 */
import { TestBed } from '@angular/core/testing';
import { EndpointConfig } from '../requests/endpoint-config';
import { EventTrackerService } from './event-tracker.service';
import { Tracker } from './tracker';

beforeEach(() => EndpointConfig.setOptions({ apiEndpoint: 'https://bank.test/api/' }));

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it("tells the statistics of an event once in three seconds, by the page's pattern", () => {
  vi.useFakeTimers();
  const told: string[] = [];
  vi.stubGlobal('fetch', async (address: string) => told.push(address));
  TestBed.inject(Tracker).page = '/cabinet/account/:id';
  const tell = () => TestBed.inject(EventTrackerService).trackEventWithThrottle('a', 'b', '', 0);
  tell();
  // The repeat at 2999 ms is still dropped; one millisecond later the key is forgotten and the
  // event goes out again.
  vi.advanceTimersByTime(2999);
  tell();
  expect(told).toHaveLength(1);
  vi.advanceTimersByTime(1);
  tell();

  expect(told).toHaveLength(2);
  // The empty name leaves nothing between action and value, while the value 0 is still sent.
  expect(told[0]).toMatch(/%2Fcabinet%2Faccount%2F%3Aid&e_c=a&e_a=b&e_v=0$/);
});

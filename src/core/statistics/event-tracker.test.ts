import { TestBed } from '@angular/core/testing';
import { EndpointConfig } from '../requests/endpoint-config';
import { EventTrackerService } from './event-tracker.service';

beforeEach(() => EndpointConfig.setOptions({ apiEndpoint: 'https://bank.test/api/' }));

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  history.replaceState(null, '', '/');
});

it("tells the statistics of an event once in three seconds, without the page's query", () => {
  vi.useFakeTimers();
  const told: string[] = [];
  vi.stubGlobal('fetch', async (address: string) => told.push(address));
  history.replaceState(null, '', '/cabinet?tokenIntentId=secret');
  const tell = () => TestBed.inject(EventTrackerService).trackEventWithThrottle('a', 'b', '', 0);
  tell();
  vi.advanceTimersByTime(2999);
  tell();
  expect(told).toHaveLength(1);
  vi.advanceTimersByTime(1);
  tell();

  expect(told).toHaveLength(2);
  expect(told[0]).toMatch(/%2Fcabinet&e_c=a&e_a=b&e_v=0$/);
});

import { TestBed } from '@angular/core/testing';
import { onSessionEnd } from '../reactive/session-end';
import { GlobalEventService, GlobalEventType } from './global-event.service';
import { watchSessionEnd } from './watch-session-end';

describe('GlobalEventService', () => {
  let events: GlobalEventService;

  beforeEach(() => {
    vi.useFakeTimers();
    events = TestBed.inject(GlobalEventService);
  });
  afterEach(() => vi.useRealTimers());

  it('tells thinned listeners of one lost session once', () => {
    const [thinned, every] = [vi.fn(), vi.fn()];
    events.onUnknownSession().subscribe(thinned);
    events.listenEvent(GlobalEventType.UnknownSessionEvent).subscribe(every);
    events.unknownSessionEvent();
    expect(every).not.toHaveBeenCalled();
    vi.advanceTimersByTime(100);
    events.unknownSessionEvent();
    vi.advanceTimersByTime(100);
    expect(every).toHaveBeenCalledTimes(2);
    expect(thinned).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(500);
    events.unknownSessionEvent();
    vi.advanceTimersByTime(100);
    expect(thinned).toHaveBeenCalledTimes(2);
  });

  it('has a value of its own for every type', () => {
    const values = Object.values(GlobalEventType).filter((value) => typeof value === 'number');
    expect(new Set(values).size).toBe(Object.keys(GlobalEventType).length / 2);
  });

  it('makes forgotten what a lost session and a sign-out each end', () => {
    const forgotten: string[] = [];
    TestBed.runInInjectionContext(() => {
      watchSessionEnd();
      onSessionEnd(() => forgotten.push('cards'));
      onSessionEnd(() => forgotten.push('credentials'), 'client');
    });
    events.triggerEvent({ type: GlobalEventType.UnknownSessionEvent });
    expect(forgotten).toEqual(['cards']);
    events.triggerEvent({ type: GlobalEventType.Unauthorization });
    expect(forgotten).toEqual(['cards', 'cards', 'credentials']);
  });
});

/*
 * Plays one phone session against the service on fake timers: start, going to the background with
 * a request open, the answer arriving, and the return. The device and the transport are stubs,
 * which the test drives through a signal, two subjects and the flag `isActive`.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { AppLife } from '@bank/device/app-life';
import { BackgroundMode } from '@bank/device/background-mode';
import { DeviceFacts } from '@bank/device/device-facts';
import { AppBackgroundService } from './app-background.service';
import { HttpTransport } from './http-transport';

describe('AppBackgroundService', () => {
  afterEach(() => vi.useRealTimers());

  it('keeps a phone working until the last request has its answer, and again after each return', () => {
    vi.useFakeTimers();
    const inFlight = signal(true);
    const resume$ = new Subject<void>();
    const activate$ = new Subject<void>();
    // `enable` and `disable` flip `isEnabled` on the stub itself, because the service reads that
    // flag on resume to decide whether to enable again.
    const mode = {
      isEnabled: false,
      isActive: false,
      activate$,
      enable: vi.fn(() => (mode.isEnabled = true)),
      disable: vi.fn(() => (mode.isEnabled = false)),
      setSilent: vi.fn(),
      disableWebViewOptimizations: vi.fn(),
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceFacts, useValue: { isPhone: true, platform: 'android' } },
        { provide: AppLife, useValue: { resume$, pause$: NEVER } },
        { provide: BackgroundMode, useValue: mode },
        { provide: HttpTransport, useValue: { inFlight } },
      ],
    });
    TestBed.inject(AppBackgroundService);
    expect(mode.isEnabled).toBe(true);

    mode.isActive = true;
    activate$.next();
    // Checks fall at 5 s and 10 s; both find the request open, so the interval keeps running.
    vi.advanceTimersByTime(10_000);
    expect(mode.isEnabled).toBe(true);
    inFlight.set(false);
    // The check at 15 s sees no request: it clears the interval, then disables the mode.
    vi.advanceTimersByTime(5_000);
    expect(mode.isEnabled).toBe(false);
    expect(vi.getTimerCount()).toBe(0);

    mode.isActive = false;
    resume$.next();
    expect(mode.isEnabled).toBe(true);
  });
});

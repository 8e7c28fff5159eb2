/*
 * Runs the countdowns on a fake clock and checks what they show, when they end and how they treat
 * a clock that jumps. `advanceTimersByTime` fires ticks, while `setSystemTime` moves the clock
 * without firing any, which imitates a page in the background. The last test drives a model
 * through `TimerComponent`.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CircleTimer } from './circle-timer';
import { Countdown } from './countdown';
import { CountdownTimer } from './countdown-timer';
import { TimerComponent } from './timer';
import { TimerModel } from './timer-model';

/** Notes the seconds at which a countdown ends, counted from now. */
function ends(model: Countdown): number[] {
  const start = Date.now();
  const seen: number[] = [];
  // A list also reveals a missing or a repeated end, which a single number would hide.
  model.OnEnd.subscribe(() => seen.push((Date.now() - start) / 1000));
  return seen;
}

describe('countdowns', () => {
  beforeEach(() => {
    vi.useFakeTimers();
  });
  afterEach(() => {
    vi.useRealTimers();
  });

  // The first two tick at once, so 60 becomes 59 immediately and the end comes at 59 seconds.
  // `CircleTimer` waits a second for its first tick and ends at 60.
  it.each([
    ['TimerModel', TimerModel, 59, 59],
    ['CountdownTimer', CountdownTimer, 59, 59],
    ['CircleTimer', CircleTimer, 60, 60],
  ])('%s of 60 seconds shows %s first and ends after %i', (_, type, first, end) => {
    // Created outside an injection context, so no `DestroyRef` stops it.
    const model = new type();
    const seen = ends(model);
    model.setTimeOut(60);
    vi.advanceTimersByTime(0);
    expect(model.Timer).toBe(String(first));
    vi.advanceTimersByTime(first * 1000 - 9000);
    expect([model.Timer, model.IsLive]).toEqual(['09', true]);
    vi.advanceTimersByTime(60_000);
    expect([model.Timer, model.IsLive, seen]).toEqual(['00', false, [end]]);
  });

  it('take what is left from the clock after a time in the background', () => {
    const model = new TimerModel();
    const seen = ends(model);
    model.setTimeOut(60);
    vi.advanceTimersByTime(1000);
    vi.setSystemTime(Date.now() + 30_000);
    vi.advanceTimersByTime(1000);
    // The ticks at 0 and 1 second leave 58. The next one finds 31 more seconds gone, 32 in all: 60
    // - 1 - 32 = 27.
    expect(model.timer).toBe(27);
    vi.setSystemTime(Date.now() + 600_000);
    vi.advanceTimersByTime(1000);
    expect([model.timer, seen.length]).toEqual([0, 1]);
  });

  it('count the ticks that piled up before a busy page only once', () => {
    const ticks = new Subject<void>();
    const model = new (class extends CircleTimer {
      protected override ticks = () => ticks;
    })();
    model.setTimeOut(60);
    vi.advanceTimersByTime(20_000);
    for (let tick = 0; tick < 20; tick++) ticks.next();
    // The first tick adds all 20 seconds to the initial -1, which gives 60 - 1 - 19 = 40; the
    // other 19 find no time passed and add nothing.
    expect(model.timer).toBe(40);
  });

  it('go on when the clock is set back', () => {
    const model = new TimerModel();
    model.setTimeOut(60);
    vi.advanceTimersByTime(1000);
    vi.setSystemTime(Date.now() - 3_600_000);
    vi.advanceTimersByTime(2000);
    // The first tick after the jump counts as one second and takes the new time as its base, the
    // second measures normally: 58, 57, 56.
    expect(model.timer).toBe(56);
  });

  it('start anew with a single tick source and can be dropped', () => {
    const model = new CountdownTimer();
    const seen = ends(model);
    const resets: boolean[] = [];
    model.OnReset.subscribe((value) => resets.push(value));
    model.setTimeOut(60);
    vi.advanceTimersByTime(5000);
    model.setTimeOut(30);
    vi.advanceTimersByTime(2000);
    // Counted from the second start: 30 - 1 - 2 = 27.
    expect(model.timer).toBe(27);
    model.reset();
    model.dropTimer();
    model.reset();
    vi.advanceTimersByTime(60_000);
    // The drop comes at 5 + 2 = 7 seconds, and no later end follows. Only the second `reset`
    // emits, as the first met a running countdown.
    expect([seen, resets]).toEqual([[7], [false]]);
  });

  it('measure the ring of what is left', () => {
    const model = new CircleTimer();
    model.setTimeOut(60);
    const ring = 2 * Math.PI * 9;
    expect(model.StyleDasharray).toBe(`${ring} 0`);
    vi.advanceTimersByTime(1000);
    // The dash pattern rounds what has passed: a ring of about 56.5 loses 0.94 in a second, which
    // becomes 1. `StyleAngle` stays unrounded.
    expect(model.StyleDasharray).toBe(`${ring - 1} 1`);
    expect(model.StyleAngle).toBeCloseTo((ring * 59) / 60);
  });
});

@Component({ imports: [TimerComponent], template: `<tv-timer />` })
class Screen {
  readonly timer = viewChild.required(TimerComponent);
}

it('tv-timer offers another code when the time is up, and stops with its screen', async () => {
  // Fake time moves along with real time here, so `whenStable` can settle without an advance by
  // hand.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const model = fixture.componentInstance.timer().model();
  const asked = vi.fn();
  model.OnReset.subscribe(asked);
  const link: HTMLButtonElement = fixture.nativeElement.querySelector('.timer__repeat-link');

  model.setTimeOut(75);
  vi.advanceTimersByTime(0);
  await fixture.whenStable();
  // The first tick comes at once, so 75 seconds show as 74.
  expect(fixture.nativeElement.querySelector('.timer__counter').textContent).toBe('01:14');
  link.click();
  expect(asked).not.toHaveBeenCalled();

  vi.advanceTimersByTime(75_000);
  await fixture.whenStable();
  link.click();
  expect(asked).toHaveBeenCalledTimes(1);

  model.setTimeOut(75);
  fixture.destroy();
  // The default model was created with the component, so destroying the fixture stops it in
  // mid-run.
  expect(model.IsLive).toBe(false);
  vi.useRealTimers();
});

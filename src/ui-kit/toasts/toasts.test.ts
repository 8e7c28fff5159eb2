/*
 * Tests the toasts and the swipe with fake timers, so that seconds of waiting and animation frames
 * pass at once. The first group publishes through the service and reads what the component has
 * drawn; the second sends pointer events to the swipe alone and watches its output. Both put the
 * real clock back after each test.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ToastsComponent } from './toasts';
import { ToastsService } from './toasts.service';
import { ToastsSwipeComponent } from './toasts-swipe';

describe('toasts', () => {
  let service: ToastsService;
  let fixture: ComponentFixture<ToastsComponent>;

  // Change detection runs before the clock moves, so that fresh toasts are drawn, and again after
  // it, so that what the timers changed is drawn too.
  const pass = async (time = 0): Promise<void> => {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
  };
  // Leaves out toasts that are still in the document only for their leaving animation.
  const shown = (): string[] =>
    Array.from(
      fixture.nativeElement.querySelectorAll('.toast:not(.toast_leaving) .toast__text'),
      (text: Element) => text.textContent ?? '',
    );

  beforeEach(async () => {
    vi.useFakeTimers();
    service = TestBed.inject(ToastsService);
    fixture = TestBed.createComponent(ToastsComponent);
    await pass();
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  it('shows one at a time, each for its own three seconds', async () => {
    service.showToast('Первое');
    await pass(1000);
    service.showToast('Второе');
    // This ends 3900 ms after the first toast: its timer, had it survived, would have closed the
    // second one at 3000.
    await pass(2900);
    expect(shown()).toEqual(['Второе']);
    await pass(200);
    expect(shown()).toEqual([]);
  });

  it('puts a text up anew that comes again, so that a screen reader says it again', async () => {
    const current = () => fixture.nativeElement.querySelector('.toast:not(.toast_leaving)');
    service.showToast('Скопировано');
    await pass(1000);
    const first = current();
    service.showToast('Скопировано');
    await pass(1000);
    expect(shown()).toEqual(['Скопировано']);
    // The text is the same but the toast is a new object, and the template tracks by object, so
    // the element is another one.
    expect(current()).not.toBe(first);
  });

  it('keeps an attention toast until it is closed, and drops what comes meanwhile', async () => {
    service.showToast('Обычное');
    await pass(1000);
    service.showAttentionToast('Важное');
    service.showToast('Потерянное');
    await pass(10_000);
    expect(shown()).toEqual(['Важное']);
    // The outcome toast empties the list first; otherwise the attention toast still standing would
    // cause it to be dropped.
    service.showOutcomeToast('Операция не выполнена');
    await pass();
    expect(shown()).toEqual(['Операция не выполнена']);
    service.closeAll();
    await pass();
    expect(shown()).toEqual([]);
    service.showToast('Новое');
    await pass();
    expect(shown()).toEqual(['Новое']);
  });
});

describe('pushing a toast away', () => {
  const width = 360;

  beforeEach(() => {
    vi.useFakeTimers();
    // The swipe reads the width once, when it is created, so the stub must be in place before.
    // Half of it is 180 px, the limit that the first two cases test.
    vi.stubGlobal('innerWidth', width);
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it.each([
    ['half of the way', [[180, 0]], true],
    ['a pixel less', [[179, 0]], false],
    ['the whole way', [[358, 0]], true],
    ['to the left', [[-300, 0]], false],
    [
      'first down and then to the right',
      [
        [0, 12],
        [90, 12],
      ],
      false,
    ],
  ])('%s', async (_what, ways, isGone) => {
    const fixture = TestBed.createComponent(ToastsSwipeComponent);
    const deleted = vi.fn();
    fixture.componentInstance.deleteToast.subscribe(deleted);
    TestBed.tick();
    const toast: HTMLElement = fixture.nativeElement.firstElementChild;
    const send = (type: string, [x, y]: number[]): void => {
      const event = new MouseEvent(type, { clientX: 10 + x, clientY: 20 + y });
      // A MouseEvent lacks these two fields, and start ignores a pointer that isn't primary.
      toast.dispatchEvent(Object.assign(event, { isPrimary: true, pointerId: 1 }));
      TestBed.tick();
    };
    send('pointerdown', [0, 0]);
    for (const way of ways) send('pointermove', way);
    send('pointerup', ways.at(-1) ?? [0, 0]);
    // Longer than the 15 frames that a slide from the middle takes.
    await vi.advanceTimersByTimeAsync(1000);
    TestBed.tick();
    expect(deleted).toHaveBeenCalledTimes(isGone ? 1 : 0);
    if (!isGone) expect(toast.style.transform).toBe('');
  });
});

import { TestBed } from '@angular/core/testing';
import { BrowserService } from '../platform/browser.service';
import { EdgeSwipeBackService } from './edge-swipe-back.service';

describe('a swipe in a page that takes the edges', () => {
  function start(isSafari: boolean): { swipe(from: number, to: number, down?: number): string } {
    TestBed.overrideProvider(BrowserService, { useValue: { isSafari: () => isSafari } });
    const back = vi.fn();
    TestBed.inject(EdgeSwipeBackService).start(back);
    const touch = (name: string, clientX: number, clientY: number): boolean => {
      const touches = [{ identifier: 4, clientX, clientY }];
      const event = new Event(name, { cancelable: true });
      return window.dispatchEvent(Object.assign(event, { touches, changedTouches: touches }));
    };
    return {
      swipe(from, to, down = 0) {
        // A tap is the browser's wherever it lies.
        expect(touch('touchstart', from, 0)).toBe(true);
        const isLeftToBrowser = touch('touchmove', from + Math.sign(to - from) * 5, down);
        touch('touchmove', to, down);
        touch('touchend', to, down);
        if (back.mock.calls.length) return 'goes back';
        return isLeftToBrowser ? "is the browser's" : 'does nothing';
      },
    };
  }

  afterEach(() => TestBed.inject(EdgeSwipeBackService).stop());

  it.each([
    [10, 50, true, 'goes back'],
    [innerWidth - 20, innerWidth - 60, true, 'goes back'],
    [10, 40, true, 'does nothing'],
    [100, 200, true, "is the browser's"],
    [10, 50, false, "is the browser's"],
  ])('from %i to %i (Safari: %s) %s', (from, to, isSafari, outcome) => {
    expect(start(isSafari).swipe(from, to)).toBe(outcome);
  });

  it("is the browser's along the edge, where it scrolls", () => {
    expect(start(true).swipe(10, 50, 60)).toBe("is the browser's");
  });

  it("is the browser's again when the page has gone", () => {
    const page = start(true);
    TestBed.inject(EdgeSwipeBackService).stop();
    expect(page.swipe(10, 50)).toBe("is the browser's");
  });
});

import type { Page } from '@playwright/test';

interface Shift extends PerformanceEntry {
  value: number;
}

/** How far the content has jumped since the given moment of the page's clock, as the browser scores it. */
export function layoutShiftSince(page: Page, moment: number): Promise<number> {
  return page.evaluate(async (since) => {
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
    const observer = new PerformanceObserver(() => undefined);
    observer.observe({ type: 'layout-shift', buffered: true });
    const shifts = observer.takeRecords() as Shift[];
    observer.disconnect();
    return shifts
      .filter(({ startTime }) => startTime >= since)
      .reduce((sum, { value }) => sum + value, 0);
  }, moment);
}

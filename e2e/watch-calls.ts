import type { Page, Request } from '@playwright/test';

/** From now on, keeps the calls that the bank has not answered yet. */
export function watchCalls(page: Page): Set<Request> {
  const underWay = new Set<Request>();
  page.on('request', (call) => call.url().includes('/api/') && underWay.add(call));
  page.on('requestfinished', (call) => underWay.delete(call));
  page.on('requestfailed', (call) => underWay.delete(call));
  return underWay;
}

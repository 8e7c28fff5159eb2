import { test as base, expect } from '@playwright/test';
import { startBank, type RunningBank } from '../sandbox/server.ts';
import { BankDesk } from './bank.ts';

export interface JourneyOptions {
  /** Opens the application on an emulated phone of this kind; a plain browser when absent. */
  phone: 'android' | 'ios' | undefined;
}

interface JourneyFixtures {
  /** The stand-in bank behind this test, its books as at start. */
  bank: BankDesk;
  /** Opens an address of the application. */
  open(path?: string): Promise<void>;
  /** Errors in the browser's console fail a test, except those that it has announced here. */
  expectError(text: RegExp): void;
}

export interface JourneyWorkerOptions {
  runningBank: RunningBank;
}

export const test = base.extend<JourneyOptions & JourneyFixtures, JourneyWorkerOptions>({
  phone: [undefined, { option: true }],

  runningBank: [
    // Playwright reads from the braces which fixtures are needed: none.
    async ({}, use) => {
      const bank = await startBank({ port: 0, pages: 'dist/demo', quiet: true });
      await use(bank);
      await bank.close();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ runningBank }, use) => use(runningBank.url),

  bank: [
    async ({ runningBank }, use) => {
      const desk = new BankDesk(runningBank.url);
      await desk.reset();
      await use(desk);
    },
    { auto: true },
  ],

  open: ({ page, phone }, use) =>
    use(async (path = '/') => {
      const query = phone ? `${path.includes('?') ? '&' : '?'}phone=${phone}` : '';
      await page.goto(path + query);
    }),

  expectError: [
    async ({ context }, use) => {
      const expected: RegExp[] = [];
      const errors: string[] = [];
      context.on('weberror', (event) => errors.push(event.error().stack ?? String(event.error())));
      context.on('console', (message) => {
        if (message.type() === 'error')
          errors.push(`${message.text()} (${message.location().url})`);
      });
      await use((text) => expected.push(text));
      const surprises = errors.filter((error) => !expected.some((text) => text.test(error)));
      expect(surprises, 'errors in the browser that the test has not announced').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };

import { defineConfig } from '@playwright/test';
import type { JourneyOptions } from './e2e/journey.ts';
import { timezoneId } from './sandbox/test-day.ts';
import { browserLaunch } from './scripts/tools/browser.ts';

export default defineConfig<JourneyOptions>({
  testDir: 'e2e',
  testMatch: '**/*.test.ts',
  // Taps everything there is, and takes as long as all other journeys: `npm run walk`.
  testIgnore: process.env['WALK'] ? [] : '**/walk.test.ts',
  globalSetup: './e2e/setup.ts',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Each has a browser of several processes and a bank of its own.
  workers: '75%',
  reporter: 'list',
  timeout: 120_000,
  expect: { timeout: 10_000 },
  use: {
    launchOptions: await browserLaunch(),
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'ru-RU',
    timezoneId,
    screenshot: 'only-on-failure',
    // No traces unless asked for with `--trace on`: recording them slows every journey down.
  },
});

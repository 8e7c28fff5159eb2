import { devices, expect, test as base } from '@playwright/test';
import { type RunningBank, startBank } from '../sandbox/server.ts';
import { clockAhead, shiftClock } from '../sandbox/test-day.ts';
import { BankDesk } from './bank.ts';
import { reportMissingIcons } from './missing-icons.ts';
import { allowPrompts, type Prompts } from './prompts.ts';
import { enterCabinet } from './sign-in.ts';

export interface JourneyOptions {
  /** Opens the application on an emulated phone of this kind; a plain browser when absent. */
  phone: 'android' | 'ios' | undefined;
  /** The prompts of the main page that the journey meets; none unless it asks. */
  prompts: Prompts;
}

interface JourneyFixtures {
  /** One for each test: a late call of the test before must not reach it. */
  runningBank: RunningBank;
  /** The stand-in bank behind this test, its books as at start. */
  bank: BankDesk;
  /** Opens an address of the application. */
  open(path?: string): Promise<void>;
  /** Signs a demo client in by the shortest way, and opens an address: the main page unless named. */
  enter(login: string, path?: string): Promise<void>;
  /** Errors in the browser's console fail a test, except those that it has announced here. */
  expectError(text: RegExp): void;
}

/**
 * For finding races: `LAG=300` answers every request up to 300 ms late, `SLOW=4` makes the
 * browser's processor four times slower, `MOTION=1` animates pages as on a client's phone. A journey
 * holds under each of them, and on any day that `DAYS=34` leads to.
 */
const lag = Number(process.env['LAG'] ?? 0);
const slowdown = Number(process.env['SLOW'] ?? 1);
const hasMotion = !!process.env['MOTION'];
/** `IPHONE=1`: the browser gives itself out for an iPhone's, of a version without `window.navigation`. */
const isIPhone = !!process.env['IPHONE'];
export const iPhone = devices['iPhone 15'].userAgent;

/**
 * For a moment of each page change both pages are in the document. A client does not look for a
 * button on the one that leaves or has yet to be drawn, and no more does a search by role. A finger
 * that leads the change may yet call the page back.
 */
function overlookUnseenPages(): void {
  let isFingerDown = false;
  for (const event of ['pointerdown', 'pointerup', 'pointercancel'])
    addEventListener(event, () => (isFingerDown = event === 'pointerdown'), true);
  addEventListener(
    'ionViewWillLeave',
    ({ target }) => {
      if (!isFingerDown) (target as Element).setAttribute('aria-hidden', 'true');
    },
    true,
  );
  const undrawn = new Set<Node>();
  new MutationObserver((changes) => {
    for (const { target } of changes) {
      const page = target as Element;
      if (page.classList.contains('ion-page-invisible')) {
        undrawn.add(page);
        if (!page.ariaHidden) page.ariaHidden = 'true';
      } else if (undrawn.delete(page)) page.ariaHidden = null;
    }
  }).observe(document, { subtree: true, attributeFilter: ['class', 'aria-hidden'] });
}

export const test = base.extend<JourneyOptions & JourneyFixtures>({
  phone: [undefined, { option: true }],
  prompts: ['none', { option: true }],
  // Page changes take no time then. A journey about pages and their stack opts out.
  reducedMotion: hasMotion ? 'no-preference' : 'reduce',

  // Playwright reads from the braces which fixtures are needed: none.
  runningBank: async ({}, use) => {
    const bank = await startBank({ port: 0, pages: 'dist/demo', quiet: true, lag });
    await use(bank);
    await bank.close();
    expect(bank.disagreements(), "the bank's books after the journey").toEqual([]);
    expect(bank.untaken(), 'instructions that no call has met').toEqual([]);
  },

  baseURL: ({ runningBank }, use) => use(runningBank.url),

  userAgent: ({ userAgent }, use) => use(isIPhone ? iPhone : userAgent),

  page: async ({ page, context, prompts }, use) => {
    if (isIPhone) await context.addInitScript(() => Reflect.deleteProperty(window, 'navigation'));
    await context.addInitScript(shiftClock, clockAhead);
    await allowPrompts(context, prompts);
    await context.addInitScript(overlookUnseenPages);
    if (slowdown > 1) {
      const browser = await context.newCDPSession(page);
      await browser.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    }
    await use(page);
  },

  bank: ({ runningBank }, use) => use(new BankDesk(runningBank.url)),

  open: ({ page, phone }, use) =>
    use(async (path = '/') => {
      const query = phone ? `${path.includes('?') ? '&' : '?'}phone=${phone}` : '';
      await page.goto(path + query);
    }),

  enter: ({ page, runningBank, phone }, use) =>
    use((login, path) => enterCabinet(page, runningBank, login, path, phone)),

  expectError: [
    async ({ context }, use) => {
      await reportMissingIcons(context);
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

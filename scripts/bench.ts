import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { type CDPSession, chromium, devices, expect, type Page } from '@playwright/test';
import { layoutShiftSince } from '../e2e/layout-shift.ts';
import { allowPrompts } from '../e2e/prompts.ts';
import { signIn } from '../e2e/sign-in.ts';
import { swipeRow } from '../e2e/swipe-row.ts';
import { type RunningBank, startBank } from '../sandbox/server.ts';
import { buildApp } from './tools/app-build.ts';
import { browserLaunch } from './tools/browser.ts';
import { longChat } from './tools/long-chat.ts';
import { longStatement } from './tools/long-statement.ts';
import { paymentsTab } from './tools/payments-tab.ts';
import { giveUp } from './tools/project.ts';

/**
 * `--against FOLDER` measures the start of this release and of another built one in turn, so that
 * both meet the same machine. `--runs` says how often.
 */
const { values: options } = parseArgs({
  options: { against: { type: 'string' }, runs: { type: 'string', default: '5' } },
});
const runs = Number(options.runs);
const visits = 50;

/** One run's measurements, by the keys of the rows. */
type Figures = Record<string, number | undefined>;

/** Units, and how exactly they are shown. */
const digits = { s: 2, ms: 0, kB: 1, MB: 1, '': 3 };

interface Row {
  figure: string;
  key: string;
  goal: number;
  unit: keyof typeof digits;
}

const rows: Row[] = [
  { figure: 'something of the application painted', key: 'painted', goal: 1, unit: 's' },
  { figure: 'sign-in page drawn and taking input', key: 'ready', goal: 2.8, unit: 's' },
  { figure: 'transferred until then, compressed', key: 'transferred', goal: 205, unit: 'kB' },
  { figure: 'from signed in to the main page with balances', key: 'main', goal: 1.5, unit: 's' },
  { figure: 'layout shift of the main page', key: 'shift', goal: 0.05, unit: '' },
  {
    figure: "from a tap to an account's plate with its balance",
    key: 'plate',
    goal: 0.7,
    unit: 's',
  },
  { figure: '19 of 20 frames while cards are swiped', key: 'swipeFrame', goal: 20, unit: 'ms' },
  { figure: `heap growth over ${visits} visits of a page`, key: 'heap', goal: 5, unit: 'MB' },
  { figure: '19 of 20 frames while 120 months scroll by', key: 'frame', goal: 20, unit: 'ms' },
  { figure: 'the longest of those frames', key: 'longestFrame', goal: 100, unit: 'ms' },
  { figure: 'from the tap to the first page of a receipt', key: 'receipt', goal: 1.5, unit: 's' },
  {
    figure: 'from the tap to the payments tab with its groups',
    key: 'payments',
    goal: 1,
    unit: 's',
  },
  {
    figure: 'from the last answer to the results of a search',
    key: 'search',
    goal: 100,
    unit: 'ms',
  },
  {
    figure: '19 of 20 frames over 2,000 operations',
    key: 'rowFrame',
    goal: 20,
    unit: 'ms',
  },
  {
    figure: 'cost of their last pages against the first',
    key: 'pageGrowth',
    goal: 1.5,
    unit: '',
  },
  { figure: '19 of 20 frames over 1,000 chat messages', key: 'chatFrame', goal: 20, unit: 'ms' },
  { figure: '19 of 20 frames while typing below them', key: 'typingFrame', goal: 20, unit: 'ms' },
];

const serve = (pages: string) => startBank({ port: 0, pages, quiet: true });
const release = await serve(await buildApp('production').catch(giveUp));
// The period picker and the sample receipt stand on pages of the showcase that a release leaves out.
const other = await serve(
  options.against ? resolve(options.against) : await buildApp('demo').catch(giveUp),
);
const browser = await chromium.launch(await browserLaunch());
try {
  await (options.against ? compare() : measureAll());
} finally {
  await browser.close();
  await release.close();
  await other.close();
}

async function measureAll(): Promise<void> {
  const figures: Figures[] = [];
  // The bank packs a file when it is first asked for: no client waits for that.
  await onPhone(release, mainPage);
  for (let run = 0; run < runs; run++) {
    figures.push(await onPhone(release, firstVisit));
    figures.push(await onPhone(release, mainPage));
    figures.push(await onPhone(other, monthScroll));
    figures.push(await onPhone(other, receipt));
    figures.push(await onPhone(release, (page) => paymentsTab(page, release)));
    figures.push(await onPhone(release, accountPage));
    figures.push(await onPhone(other, cardSwipe));
  }
  figures.push(await onPhone(release, heapGrowth));
  figures.push(await onPhone(release, (page, phone) => longStatement(page, phone, release)));
  figures.push(await onPhone(release, (page) => longChat(page, release)));
  print(figures);
}

async function compare(): Promise<void> {
  const sides = [other, release].map((bank) => ({ bank, figures: [] as Figures[] }));
  for (const { bank } of sides) await onPhone(bank, mainPage);
  for (let run = 0; run < runs; run++) {
    for (const measure of [firstVisit, mainPage]) {
      for (const { bank, figures } of run % 2 ? sides.toReversed() : sides) {
        figures.push(await onPhone(bank, measure));
      }
    }
  }
  console.log(
    `${`medians of ${runs} runs`.padEnd(48)}${'other'.padStart(14)}${'this'.padStart(14)}`,
  );
  for (const row of rows) {
    const [before, now] = sides.map(({ figures }) => median(figures, row));
    if (Number.isNaN(now)) continue;
    const change = before ? `${((now / before - 1) * 100).toFixed(1)} %` : '';
    console.log(row.figure.padEnd(48) + shown(before, row) + shown(now, row) + change.padStart(10));
  }
}

/** A new visitor on a mid-range phone: a processor four times slower and a slow mobile network. */
async function onPhone(
  bank: RunningBank,
  measure: (page: Page, phone: CDPSession) => Promise<Figures>,
): Promise<Figures> {
  const context = await browser.newContext({
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    baseURL: bank.url,
  });
  await allowPrompts(context, 'none');
  const page = await context.newPage();
  const phone = await context.newCDPSession(page);
  const throughput = (1.6 * 1_000_000) / 8;
  await phone.send('Network.enable');
  await phone.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: throughput,
    uploadThroughput: throughput,
  });
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  try {
    return await measure(page, phone);
  } finally {
    await context.close();
  }
}

async function firstVisit(page: Page, phone: CDPSession): Promise<Figures> {
  const requests = new Map<string, { sent: number; bytes?: number }>();
  phone.on('Network.requestWillBeSent', ({ requestId, request, wallTime }) => {
    if (request.url.startsWith('http')) requests.set(requestId, { sent: wallTime * 1000 });
  });
  phone.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const request = requests.get(requestId);
    if (request) request.bytes = encodedDataLength;
  });
  // A reader who has the answer lets go of the request, sometimes before the browser calls it done.
  const received = new Map<string, number>();
  const receive = (id: string, bytes: number) => received.set(id, (received.get(id) ?? 0) + bytes);
  phone.on('Network.responseReceived', ({ requestId, response }) =>
    receive(requestId, response.encodedDataLength),
  );
  phone.on('Network.dataReceived', ({ requestId, encodedDataLength }) =>
    receive(requestId, encodedDataLength),
  );
  phone.on('Network.loadingFailed', ({ requestId }) => {
    const request = requests.get(requestId);
    if (request) request.bytes = received.get(requestId) ?? 0;
  });
  await page.addInitScript(noteFirstField);
  await page.goto('/', { waitUntil: 'commit' });
  const ready = await page.evaluate<number>('window.firstField');
  const field = page.getByRole('textbox').first();
  await field.press('1');
  await expect(field).toHaveValue(/1/);
  // The page costs all that was asked for until then, also where it arrives later.
  const moment = ready + (await page.evaluate(() => performance.timeOrigin));
  const sizes = () =>
    [...requests.values()].filter(({ sent }) => sent <= moment).map(({ bytes }) => bytes);
  await expect.poll(sizes).not.toContain(undefined);
  const painted = await page.evaluate(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? NaN,
  );
  const bytes = sizes().reduce((sum: number, size = 0) => sum + size, 0);
  return { transferred: bytes / 1000, ready: ready / 1000, painted: painted / 1000 };
}

/**
 * The page tells the moment itself, since looking from outside takes the slowed processor's time:
 * a frame with the field has been drawn, nothing covers it, and the page is free for the next task.
 */
function noteFirstField(): void {
  const firstField = new Promise<number>((tell) => {
    const look = () => {
      const field = document.querySelector('input');
      const { x = 0, y = 0 } = field?.getBoundingClientRect() ?? {};
      if (field && document.elementFromPoint(x + 20, y + 40) === field) {
        setTimeout(() => tell(performance.now()));
      } else requestAnimationFrame(look);
    };
    look();
  });
  Object.assign(window, { firstField });
}

/** "Signed in" is the moment when the bank has accepted the password. */
async function mainPage(page: Page): Promise<Figures> {
  await page.goto('/');
  const accepted = page
    .waitForResponse((reply) => !!reply.request().postData()?.includes('doLogon'))
    .then((reply) => {
      const { startTime, responseStart } = reply.request().timing();
      return startTime + responseStart;
    });
  // The page tells the moment itself: looking from outside would add the time between two looks.
  const shown = page.waitForFunction(
    () => document.querySelector('account-card-item')?.textContent.includes('₽') && Date.now(),
    null,
    { timeout: 60_000 },
  );
  await signIn(page, 'second');
  const [from, to] = [await accepted, Number(await (await shown).jsonValue())];
  await page.getByRole('button', { name: /Мои кредиты/ }).waitFor();
  const origin = await page.evaluate(() => performance.timeOrigin);
  return { main: (to - from) / 1000, shift: await layoutShiftSince(page, from - origin) };
}

/** Opens the loans and deposits from the main page and comes back, again and again. */
async function heapGrowth(page: Page, phone: CDPSession): Promise<Figures> {
  await page.goto('/');
  await signIn(page, 'demo');
  const visit = async () => {
    await page.getByRole('button', { name: /Мои кредиты/ }).click();
    const deposit = page.locator('deposit-dashboard-item-new').getByText('₽').first();
    await deposit.waitFor();
    await page.goBack();
    await deposit.waitFor({ state: 'detached' });
  };
  const heap = async () => {
    await phone.send('HeapProfiler.collectGarbage');
    return (await phone.send('Runtime.getHeapUsage')).usedSize / 1_000_000;
  };
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  // The first visits load code and fill caches that stay.
  for (let i = 0; i < 3; i++) await visit();
  const before = await heap();
  for (let i = 0; i < visits; i++) await visit();
  return { heap: (await heap()) - before };
}

/** Runs through the period picker's ten years at the pace of a hard fling, 4000 px a second. */
async function monthScroll(page: Page): Promise<Figures> {
  await page.goto('/dev-tools/dates');
  await page.getByRole('combobox', { name: 'Период выписки' }).tap();
  const months = page.locator('#monthId');
  const oldest = months.locator('calendar-month').nth(-120);
  await oldest.waitFor();
  // Waits until the sheet stands still.
  await months.tap({ trial: true });
  const frames = await months.evaluate(async (list) => {
    const nextFrame = () => new Promise<number>(requestAnimationFrame);
    const start = await nextFrame();
    const times = [start];
    while (list.clientHeight - list.scrollTop < list.scrollHeight - 1) {
      const now = await nextFrame();
      list.scrollTop = -4 * (now - start);
      times.push(now);
    }
    return times.slice(1).map((time, index) => time - times[index]);
  });
  await oldest.getByRole('grid').waitFor();
  frames.sort((a, b) => a - b);
  return { frame: frames[Math.floor(frames.length * 0.95)], longestFrame: frames.at(-1) };
}

/** Builder and reader are in the browser's cache, but neither is running yet. */
async function receipt(page: Page): Promise<Figures> {
  const show = async () => {
    await page.goto('/dev-tools/documents', { waitUntil: 'networkidle' });
    // The first touch fetches the cabinet, which a client with a receipt has long had.
    await page.dispatchEvent('body', 'pointerdown');
    await page.waitForTimeout(2000);
    const button = page.getByRole('button', { name: 'Чек', exact: true });
    const tapped = await button.evaluateHandle((element) => {
      const tap = { at: 0 };
      element.addEventListener('pointerdown', () => (tap.at = performance.now()));
      return tap;
    });
    await button.tap();
    const taken = await page.waitForFunction(
      (tap) => document.querySelector('pdf-page canvas') && performance.now() - tap.at,
      tapped,
      { timeout: 120_000 },
    );
    return Number(await taken.jsonValue()) / 1000;
  };
  await show();
  return { receipt: await show() };
}

/** Not a number for a figure that was not measured. */
function median(figures: Figures[], { key }: Row): number {
  const values = figures.flatMap((run) => run[key] ?? []).sort((a, b) => a - b);
  return values[Math.floor(values.length / 2)] ?? NaN;
}

function shown(value: number, { unit }: Row): string {
  return `${value.toFixed(digits[unit])} ${unit}`.padStart(14);
}

/** The first visit fetches the code; the second is measured. */
async function accountPage(page: Page): Promise<Figures> {
  await page.goto('/');
  await signIn(page, 'demo');
  const tile = page.locator('account-card-item .product-dashboard-item__open').first();
  const balance = page.locator('account-plates-item plate-amount').getByText('₽');
  await tile.tap({ position: { x: 24, y: 24 } });
  await balance.waitFor();
  await page.goBack();
  await balance.waitFor({ state: 'detached' });
  const plate = await tile.evaluate(async (button: HTMLElement) => {
    const start = performance.now();
    button.click();
    const shown =
      '.ion-page:not(.ion-page-invisible) > ion-content account-plates-item plate-amount';
    do await new Promise(requestAnimationFrame);
    while (!document.querySelector(shown)?.textContent.includes('₽'));
    return (performance.now() - start) / 1000;
  });
  return { plate };
}

/** Swipes through the showcase's row of cards and back. */
async function cardSwipe(page: Page): Promise<Figures> {
  await page.goto('/dev-tools/plates');
  const row = page.locator('product-plates .product-slider');
  await row.getByText('₽').first().waitFor();
  const watch = await page.evaluateHandle(() => {
    const times: number[] = [];
    const note = (time: number) => times.push(time) && requestAnimationFrame(note);
    requestAnimationFrame(note);
    return times;
  });
  for (const way of [1, 1, 1, -1, -1, -1] as const) await swipeRow(row, way);
  const times = await watch.jsonValue();
  const frames = times
    .slice(1)
    .map((time, index) => time - times[index])
    .sort((a, b) => a - b);
  return { swipeFrame: frames[Math.floor(frames.length * 0.95)] };
}

function print(figures: Figures[]): void {
  for (const row of rows) {
    const { figure, goal, unit } = row;
    const value = median(figures, row);
    const verdict = value < goal ? 'good' : 'MISSED';
    console.log(
      `${figure.padEnd(52)}${shown(value, row)}   under ${`${goal} ${unit}`.padEnd(8)}${verdict}`,
    );
    if (verdict === 'MISSED') process.exitCode = 1;
  }
}

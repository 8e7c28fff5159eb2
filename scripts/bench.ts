import { type Browser, type CDPSession, chromium, devices, type Page } from '@playwright/test';
import { layoutShiftSince } from '../e2e/layout-shift.ts';
import { signIn } from '../e2e/sign-in.ts';
import { startBank } from '../sandbox/server.ts';
import { buildApp } from './tools/app-build.ts';
import { browserLaunch } from './tools/browser.ts';
import { giveUp } from './tools/project.ts';

const runs = 5;
const visits = 50;

/** One run's measurements, by the keys of the rows. */
type Figures = Record<string, number | undefined>;

/** Units, and how exactly they are shown. */
const digits = { s: 2, ms: 0, kB: 0, MB: 1, '': 3 };

interface Row {
  figure: string;
  key: string;
  goal: number;
  unit: keyof typeof digits;
}

const rows: Row[] = [
  { figure: 'something of the application painted', key: 'painted', goal: 1, unit: 's' },
  { figure: 'sign-in page drawn and taking input', key: 'ready', goal: 2.8, unit: 's' },
  { figure: 'transferred until then, compressed', key: 'transferred', goal: 230, unit: 'kB' },
  { figure: 'from signed in to the main page with balances', key: 'main', goal: 1.5, unit: 's' },
  { figure: 'layout shift of the main page', key: 'shift', goal: 0.05, unit: '' },
  { figure: `heap growth over ${visits} visits of a page`, key: 'heap', goal: 5, unit: 'MB' },
  { figure: '19 of 20 frames while 120 months scroll by', key: 'frame', goal: 20, unit: 'ms' },
  { figure: 'the longest of those frames', key: 'longestFrame', goal: 100, unit: 'ms' },
  { figure: 'from the tap to the first page of a receipt', key: 'receipt', goal: 1.5, unit: 's' },
];

const pages = await buildApp('production').catch(giveUp);
const bank = await startBank({ port: 0, pages, quiet: true });
const browser = await chromium.launch(await browserLaunch());
try {
  const start: Figures[] = [];
  const signedIn: Figures[] = [];
  for (let run = 0; run < runs; run++) {
    start.push(await onPhone(browser, firstVisit));
    signedIn.push(await onPhone(browser, mainPage));
    start.push(await onPhone(browser, monthScroll));
    start.push(await onPhone(browser, receipt));
  }
  signedIn.push(await onPhone(browser, heapGrowth));
  print([...start, ...signedIn]);
} finally {
  await browser.close();
  await bank.close();
}

/** A new visitor on a mid-range phone: a processor four times slower and a slow mobile network. */
async function onPhone(
  browser: Browser,
  measure: (page: Page, phone: CDPSession) => Promise<Figures>,
): Promise<Figures> {
  const context = await browser.newContext({
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    baseURL: bank.url,
  });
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
  let bytes = 0;
  phone.on('Network.loadingFinished', (event) => (bytes += event.encodedDataLength));
  await page.goto('/', { waitUntil: 'commit' });
  await page.getByRole('heading', { name: 'Вход' }).waitFor();
  const field = page.getByRole('textbox').first();
  if (await field.isVisible()) await field.press('1');
  return page.evaluate(
    (transferred) => ({
      transferred,
      ready: performance.now() / 1000,
      painted: (performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? NaN) / 1000,
    }),
    bytes / 1000,
  );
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

function print(figures: Figures[]): void {
  for (const { figure, key, goal, unit } of rows) {
    const values = figures
      .map((run) => run[key])
      .filter((value) => value !== undefined)
      .sort((a, b) => a - b);
    const median = values[Math.floor(values.length / 2)];
    const shown = `${median.toFixed(digits[unit])} ${unit}`;
    const verdict = median < goal ? 'good' : 'MISSED';
    console.log(
      `${figure.padEnd(48)}${shown.padStart(14)}   under ${`${goal} ${unit}`.padEnd(8)}${verdict}`,
    );
    if (verdict === 'MISSED') process.exitCode = 1;
  }
}

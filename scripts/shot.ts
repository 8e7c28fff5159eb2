// Saves pictures of screens as a signed-in client sees them.
import { mkdir, readFile } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium, type Page } from '@playwright/test';
import { BankDesk } from '../e2e/bank.ts';
import { allowPrompts } from '../e2e/prompts.ts';
import { enterCabinet } from '../e2e/sign-in.ts';
import { startBank } from '../sandbox/server.ts';
import { clockAhead, shiftClock, timezoneId } from '../sandbox/test-day.ts';
import { buildApp } from './tools/app-build.ts';
import { browserLaunch } from './tools/browser.ts';
import { giveUp } from './tools/project.ts';

const USAGE = `npm run shot -- [options] ADDRESS…

  ADDRESS may go on with taps, each picture taken after the last: '/cabinet/main > Мои кредиты'
  --client LOGIN   demo; "nobody" stays outside
  --phone KIND     android or ios; a browser unless named
  --width PX       390
  --height PX      844
  --fail CALL      the first call of this service code, "module action" or path is refused
  --prompts        the main page greets the client with its prompts
  --out FOLDER     dist/shots
  --sheet FILE     lays the pictures side by side into one`;

const { values: options, positionals: ways } = parseArgs({
  allowPositionals: true,
  options: {
    client: { type: 'string', default: 'demo' },
    phone: { type: 'string' },
    width: { type: 'string', default: '390' },
    height: { type: 'string', default: '844' },
    fail: { type: 'string', multiple: true, default: [] },
    prompts: { type: 'boolean' },
    out: { type: 'string', default: 'dist/shots' },
    sheet: { type: 'string' },
  },
});
if (!ways.length) giveUp(USAGE);

const pages = await buildApp('demo').catch(giveUp);
const browser = await chromium.launch(await browserLaunch());
await mkdir(options.out, { recursive: true });
try {
  const pictures: string[] = [];
  // One after another, so the pictures on the sheet stand in the order of the command line.
  for (const way of ways) pictures.push(await shoot(way));
  if (options.sheet) await layOut(pictures, options.sheet);
} finally {
  await browser.close();
}

/**
 * '/cabinet/main > Мои кредиты' gives the address '/cabinet/main' and one tap on 'Мои кредиты'.
 */
async function shoot(way: string): Promise<string> {
  const [address, ...taps] = way.split('>').map((step) => step.trim());
  // Every picture gets its own bank on a free port, so neither refusals nor changed data carry
  // over to the next.
  const bank = await startBank({ port: 0, pages, quiet: true });
  const page = await browser.newPage({
    viewport: { width: Number(options.width), height: Number(options.height) },
    hasTouch: true,
    isMobile: true,
    locale: 'ru-RU',
    timezoneId,
    reducedMotion: 'reduce',
  });
  // The bank's day, or the pages would ask for operations that it doesn't have yet.
  await page.addInitScript(shiftClock, clockAhead);
  await allowPrompts(page.context(), options.prompts ? 'all' : 'none');
  page.on('pageerror', (error) => console.error(`${address}: ${error.message}`));
  // Has to listen before the first navigation, or requests already under way would be missing from
  // the count.
  const atRest = watchRequests(page);
  try {
    // Arranged before the page opens, so that even a call made during sign-in can be the one
    // refused.
    for (const match of options.fail) await new BankDesk(bank.url).next({ match, answer: 'fail' });
    if (options.client === 'nobody') await page.goto(bank.url + address);
    else await enterCabinet(page, bank, options.client, address, options.phone);
    await atRest();
    for (const name of taps) {
      const target = page.getByText(name).or(page.getByLabel(name)).filter({ visible: true });
      // Where several visible elements carry the name, the one latest in the document is tapped.
      await target.last().click({ timeout: 10_000 });
      await atRest();
    }
    // Only letters and digits of any script remain: the way '/cabinet/main > Мои кредиты' at width
    // 390 becomes cabinet-main-Мои-кредиты-390.png. Height, client and phone are not in the name,
    // so pictures that differ only in these replace each other.
    const name = [way, options.width, ...options.fail].join(' ').match(/[\p{L}\d]+/gu) ?? [];
    const path = resolve(join(options.out, `${name.join('-')}.png`));
    await page.screenshot({ path });
    console.log(path);
    return path;
  } finally {
    await page.close();
    await bank.close();
  }
}

async function layOut(pictures: string[], file: string): Promise<void> {
  // 300 px a picture is exact: three take 3 × 280 for the images, 2 × 20 for the gaps and 2 × 10
  // for the padding, 900 in all. The height is only a start, as the full-page screenshot takes in
  // whatever reaches below it.
  const page = await browser.newPage({ viewport: { width: 300 * pictures.length, height: 100 } });
  const images = await Promise.all(pictures.map((picture) => readFile(picture, 'base64')));
  await page.setContent(
    `<style>
      body { display: flex; align-items: start; gap: 20px; margin: 0; padding: 10px; background: white }
      img { width: 280px; border: 1px solid #cdd5da; border-radius: 18px; box-sizing: border-box }
    </style>${images.map((image) => `<img src="data:image/png;base64,${image}">`).join('')}`,
  );
  await page.screenshot({ path: file, fullPage: true });
  console.log(resolve(file));
}

/** Gives a wait that ends when the page has had no request under way for a moment. */
function watchRequests(page: Page): () => Promise<void> {
  const QUIET_MS = 800;
  let open = 0;
  let last = 0;
  const count = (change: number) => () => {
    open += change;
    last = Date.now();
  };
  // A request ends either as finished or as failed, so each one that was counted up is counted
  // down once.
  page.on('request', count(1)).on('requestfinished', count(-1)).on('requestfailed', count(-1));
  return async () => {
    // Quiet is counted anew from the call, so a request that a tap sets off a little later is
    // still waited for. If requests end 2 s after the call, the wait ends at about 2.8 s. After 15
    // s it ends without an error, and the picture is taken as the page stands.
    const limit = (last = Date.now()) + 15_000;
    while ((open > 0 || Date.now() - last < QUIET_MS) && Date.now() < limit) {
      await page.waitForTimeout(100);
    }
  };
}

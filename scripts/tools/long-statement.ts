import type { CDPSession, Page } from '@playwright/test';
import { enterCabinet } from '../../e2e/sign-in.ts';
import { accounts } from '../../sandbox/books/seed/products.ts';
import type { RunningBank } from '../../sandbox/server.ts';

const OPERATIONS = 2000;
/** So many pages at either end are compared. */
const SAMPLE = 7;

const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];

/** Loads two years of the demo client's account page by page, and runs through them at 4000 px a second. */
export async function longStatement(page: Page, phone: CDPSession, bank: RunningBank) {
  await enterCabinet(
    page,
    bank,
    'demo',
    `/cabinet/main/account/${accounts.current.number}/history`,
  );
  await page.locator('.filter-options__period').tap();
  const reloaded = page.waitForResponse((reply) =>
    /CB_GETSTATEMENT.*2020-01-01/.test(reply.request().postData() ?? ''),
  );
  await page.locator('range-inputs input').first().fill('01.01.20');
  await page.getByRole('button', { name: 'Выбрать', exact: true }).tap();
  await reloaded;
  await page.locator('statement-item').first().waitFor();

  await phone.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async () => {
    const { metrics } = await phone.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? NaN;
  };
  const costs: number[] = [];
  for (let rows = 0; rows < OPERATIONS;) {
    const before = await worked();
    rows = await page.evaluate(addPage);
    costs.push((await worked()) - before);
  }

  const frames = await page
    .locator('ion-content:has(product-statement) .inner-scroll')
    .evaluate(async (list) => {
      const nextFrame = () => new Promise<number>(requestAnimationFrame);
      const start = await nextFrame();
      const [top, times] = [list.scrollTop, [start]];
      while (list.scrollTop > 0) {
        const now = await nextFrame();
        list.scrollTop = top - 4 * (now - start);
        times.push(now);
      }
      return times.slice(1).map((time, index) => time - times[index]);
    });
  frames.sort((a, b) => a - b);
  return {
    rowFrame: frames[Math.floor(frames.length * 0.95)],
    pageGrowth: median(costs.slice(-SAMPLE)) / median(costs.slice(0, SAMPLE)),
  };
}

/** Runs inside the page: looking for a button from outside would itself cost more with every row. */
async function addPage(): Promise<number> {
  const rows = document.getElementsByTagName('statement-item');
  const list = document.querySelector('statement-group');
  const more = list?.nextElementSibling?.querySelector('button');
  if (!list || !more) throw new Error(`The statement ends after ${rows.length} operations`);
  more.scrollIntoView({ block: 'end' });
  const before = rows.length;
  await new Promise<void>((added, failed) => {
    // A page that fails or comes empty adds no row, and nothing else would end this wait.
    const limit = setTimeout(
      () => failed(new Error(`No page came after ${before} operations`)),
      35_000,
    );
    const watch = new MutationObserver(() => {
      if (rows.length === before) return;
      clearTimeout(limit);
      watch.disconnect();
      added();
    });
    watch.observe(list, { childList: true, subtree: true });
    more.click();
  });
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn, 100)));
  return rows.length;
}

import type { Page } from '@playwright/test';
import { stillScreen } from './accessibility.ts';

/** What is wrong with the page, or the dialog above it, whatever it shows. */
export async function pageFaults(page: Page): Promise<string[]> {
  // What it shows comes first: an empty page has nothing that a checker could read.
  const seen = await lasting(page, 10_000, () => visibleFaults(page));
  return [...seen, ...(await lasting(page, 2000, () => violations(page)))];
}

/** What a client would see at this moment. */
export const visibleFaults = (page: Page): Promise<string[]> => page.evaluate(lookAround);

/** Faults that stay for so long: a page may still be drawing what has just come. */
async function lasting(page: Page, ms: number, look: () => Promise<string[]>): Promise<string[]> {
  let found = await look();
  // Counted from here: on a slow machine the first look alone can take as long.
  const end = Date.now() + ms;
  while (found.length && Date.now() < end) {
    await page.waitForTimeout(250);
    const again = await look();
    found = found.filter((fault) => again.includes(fault));
  }
  return found;
}

async function violations(page: Page): Promise<string[]> {
  const found = await (await stillScreen(page)).analyze();
  return found.violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html }) => `${id}: ${html.slice(0, 200)}`),
  );
}

function lookAround(): string[] {
  const faults: string[] = [];
  const isSeen = (one: HTMLElement) => one.checkVisibility({ visibilityProperty: true });
  const shown = [
    ...document.querySelectorAll<HTMLElement>('.ion-page:not(.ion-page-hidden), [role=dialog]'),
  ]
    .filter(isSeen)
    .at(-1);
  const content = shown?.querySelector<HTMLElement>('ion-content') ?? shown;
  if (!content) faults.push('shows nothing');
  else if (!content.innerText.trim() && !content.querySelector('input, video, img, canvas, svg'))
    faults.push('is blank');
  const awaited = '.loader, tv-load-placeholder, [load-placeholder]';
  if ([...(shown?.querySelectorAll<HTMLElement>(awaited) ?? [])].some(isSeen))
    faults.push('is still loading');
  const isTab = /^\/cabinet\/(main|payment|chats|other)$/.test(location.pathname);
  const wayBack = /^(Назад|Закрыть|Отмена|Отменить|Готово|Понятно|На главную|Вернуться)/;
  const ways = [...(shown?.querySelectorAll<HTMLElement>('button, a, [role=button]') ?? [])];
  if (
    !isTab &&
    !ways.some((one) => wayBack.test(one.ariaLabel ?? one.innerText.trim()) && isSeen(one))
  )
    faults.push('has no way back');
  for (const one of document.images) {
    if (one.complete && !one.naturalWidth) faults.push(`has a broken picture: ${one.src}`);
  }
  return faults;
}

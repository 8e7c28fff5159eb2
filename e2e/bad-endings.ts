import type { Locator, Page } from '@playwright/test';
import type { Instruction } from '../sandbox/controls/instructions.ts';
import type { BankDesk } from './bank.ts';
import { doubleTap } from './double-tap.ts';
import { expect, test } from './journey.ts';
import { type Books, expectTilesMatch, tileSums } from './main-page.ts';
import { goTo } from './sign-in.ts';

/** The call that carries an order out when the bank has asked for its code. */
export const CODE_ANSWER = 'system/refinements server/processRefinement';
/** The bank's words in the usual refusal. */
export const REFUSAL = 'Операция запрещена правилами банка';

type Answer = Omit<Instruction, 'match'>;

export interface OrderUnderTest {
  /** "demo" unless said. */
  client?: string;
  /** The call that carries the order out: a service code, a "module action", a path or `CODE_ANSWER`. */
  call: string;
  /**
   * Leads from the main page to the last tap, a code included, and gives its button. Where there is
   * none, as when a code's last digit sends it, it gives what the client does instead.
   */
  prepare(page: Page, bank: BankDesk): Promise<Locator | (() => Promise<unknown>)>;
  /** A figure at the bank that the order changes: a balance, the length of a list. */
  measure(books: Books, bank: BankDesk): number | Promise<number>;
  /** It is about a card or a deposit, and so can't be done while their lists are missing. */
  needsLists?: boolean;
  /** By how much one order changes it; 1 unless said. */
  change?: number;
  /** As its guard is told; an order of which `change` is known moves money unless said. */
  movesMoney?: boolean;
  /** Sent again it changes nothing more, or its form begins anew: the button may stay. */
  isRepeatable?: boolean;
  /** What the screen says of a success, and of nothing else. */
  done: string | RegExp;
  /** For a service that says no in a way of its own: its answer, and the screen's words if not `REFUSAL`. */
  refusal?: Answer & { shown?: string | RegExp };
  /** False for a service whose good status is its yes: an empty reply is a success then. */
  isEmptyUnknown?: boolean;
  /**
   * What the screen says of a success to a client who has gone to another tab meanwhile, if not
   * `done`. Null where she can't go: the order's page, or what lies over it, stays until it has ended.
   */
  doneElsewhere?: string | RegExp | null;
  /** Holds the area's own lists against the books, once the client is back on the main page. */
  expectScreen?(page: Page, books: Books): Promise<void>;
}

interface Ending {
  answer: Answer;
  /** The page is opened anew while the order is on its way. */
  isCutOff?: boolean;
  /** The client goes back and to another tab while the order is on its way. */
  isLeft?: boolean;
  /** The browser sends the order again by itself. */
  isRepeated?: boolean;
  shown: string | RegExp;
  isCarriedOut: boolean;
}

const LISTS = /CB_GETCLIENTCARDLIST_V2|CB_GETDEPOSIT_BASE/;
const UNKNOWN = /результат (операции )?неизвестен/i;
const CUT_OFF = 'Страница обновилась во время операции';
const ANOTHER_TAB = '/cabinet/chats';
const CALLED_FAILED = /не удалась|отклонена|отменена|не подтверждена/i;

/**
 * Declares the journeys of an order's bad endings: a double tap, a refusal, an empty reply, a lost
 * one, where money moves a reload and a connection that breaks, and where she can go, the client on
 * another tab. After each the order has been sent once, the screen says what is known and no more, the client is where she went,
 * and the main page shows the books as they are now. Where money moves, it also does so while the
 * bank refuses the lists of cards and deposits.
 */
export function badEndings(name: string, order: OrderUnderTest): void {
  const { shown = REFUSAL, ...refusal } = order.refusal ?? { answer: 'declined' };
  const endings: Record<string, Ending> = {
    // Late, so that the second tap finds the first order on its way.
    'a double tap': { answer: { answer: 'late', ms: 300 }, shown: order.done, isCarriedOut: true },
    'a refusal': { answer: { errorText: REFUSAL, ...refusal }, shown, isCarriedOut: false },
    'an empty reply': {
      answer: { answer: 'empty' },
      shown: order.isEmptyUnknown === false ? order.done : UNKNOWN,
      isCarriedOut: true,
    },
    'a lost reply': { answer: { answer: 'lose-reply' }, shown: UNKNOWN, isCarriedOut: true },
  };
  const movesMoney = order.movesMoney ?? order.change !== undefined;
  if (movesMoney) {
    const answer: Answer = { answer: 'late', ms: 2000 };
    endings['a reload'] = { answer, shown: CUT_OFF, isCarriedOut: true, isCutOff: true };
    endings['a broken connection'] = {
      answer: { answer: 'hang-up' },
      shown: order.done,
      isCarriedOut: true,
      isRepeated: true,
    };
  }
  if (order.doneElsewhere !== null) {
    const answer: Answer = { answer: 'held' };
    const shown = order.doneElsewhere ?? order.done;
    endings['a way to another tab'] = { answer, shown, isCarriedOut: true, isLeft: true };
  }
  test.describe(name, () => {
    for (const [title, ending] of Object.entries(endings)) {
      test(`ends soundly after ${title}`, async ({ page, bank, enter, expectError }) => {
        expectError(/net::ERR_|status of [45]\d\d/);
        await enter(order.client ?? 'demo');
        await runToEnding(order, ending, page, bank);
      });
    }
    if (!movesMoney || order.needsLists) return;
    test('needs neither cards nor deposits', async ({ page, bank, enter, expectError }) => {
      expectError(/status of 500/);
      await page.route('**/http-json', (route) =>
        LISTS.test(route.request().postData() ?? '')
          ? route.fulfill({ status: 500 })
          : route.fallback(),
      );
      const client = order.client ?? 'demo';
      const measure = async () => order.measure(await bank.books<Books>(client), bank);
      await enter(client);
      const last = await order.prepare(page, bank);
      const before = await measure();
      await (typeof last === 'function' ? last() : last.click());
      await expect(page.getByText(order.done).filter({ visible: true }).first()).toBeVisible();
      expect(await measure(), "the bank's books").toBe(before + (order.change ?? 1));
    });
  });
}

async function runToEnding(
  order: OrderUnderTest,
  { answer, shown, isCarriedOut, isCutOff, isLeft, isRepeated }: Ending,
  page: Page,
  bank: BankDesk,
): Promise<void> {
  const books = () => bank.books<Books>(order.client ?? 'demo');
  const measure = async () => order.measure(await books(), bank);
  const text = (words: string | RegExp) => page.getByText(words).filter({ visible: true });

  // A cold start takes as long as the machine needs.
  if (tileSums(await books()).length) {
    await page.locator('account-card-item .content-sum').first().waitFor();
  }
  // The application now keeps balances that the order will make stale.
  await expectTilesMatch(page, await books());
  const last = await order.prepare(page, bank);
  const [before, sentBefore] = [await measure(), (await bank.calls(order.call)).length];
  await bank.next({ match: order.call, ...answer });
  if (typeof last === 'function') {
    await last();
  } else {
    await last.click({ trial: true });
    await doubleTap(last);
  }
  if (isCutOff || isLeft) {
    await expect.poll(async () => (await bank.calls(order.call)).length).toBe(sentBefore + 1);
    if (isCutOff) await page.reload();
    else await goToAnotherTab(page);
    await bank.release();
  }

  await expect(text(shown).first()).toBeVisible();
  if (shown !== order.done) await expect(text(order.done)).toHaveCount(0);
  if (shown === UNKNOWN) await expect(text(CALLED_FAILED)).toHaveCount(0);

  const message = page.getByRole('dialog').filter({ hasText: shown });
  if (shown === UNKNOWN && !order.isRepeatable && typeof last !== 'function') {
    const again = 'the button that would order it again';
    // Beside the message it would only go along with that.
    await expect(message.getByRole('button').and(last), again).toBeHidden();
    await dismiss(message);
    await expect(last, again).toBeHidden();
  }
  await dismiss(message);
  if (isLeft) {
    // Whatever leads on does so at once, or when the result closes.
    await page.waitForTimeout(300);
    await expect(page).toHaveURL(ANOTHER_TAB);
  }
  await backToMainPage(page);
  await expectTilesMatch(page, await books());
  await order.expectScreen?.(page, await books());
  const sent = isRepeated ? 2 : 1;
  expect(await bank.calls(order.call), 'orders sent').toHaveLength(sentBefore + sent);
  const change = isCarriedOut ? (order.change ?? 1) : 0;
  expect(await measure(), "the bank's books").toBe(before + change);
}

/** The way of a client who won't wait: back to the nearest page with the tab bar. */
async function goToAnotherTab(page: Page): Promise<void> {
  await dismiss(page.getByRole('dialog'));
  while (new URL(page.url()).pathname.split('/').length > 3) {
    const address = page.url();
    await page.goBack();
    await expect(page).not.toHaveURL(address);
  }
  await page.getByRole('navigation', { name: 'Разделы' }).getByText('Чаты').click();
  await expect(page).toHaveURL(ANOTHER_TAB);
}

/** A dialog listens once it stands still. */
async function dismiss(dialog: Locator): Promise<void> {
  await expect(async () => {
    if (await dialog.count()) await dialog.page().keyboard.press('Escape');
    await expect(dialog).toHaveCount(0, { timeout: 1000 });
  }).toPass({ timeout: 10_000 });
}

/** Within the running application: a new start would forget what it wrongly keeps. */
async function backToMainPage(page: Page): Promise<void> {
  if (new URL(page.url()).pathname !== '/cabinet/main') await goTo(page, '/cabinet/main');
  await expect(page.locator('dashboard-fast-buttons')).toBeVisible();
}

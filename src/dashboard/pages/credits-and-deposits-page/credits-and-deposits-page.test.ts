import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { CardService } from '@bank/cards/card.service';
import { addDays } from '@bank/core/dates/calendar';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { ProductCache } from '@bank/products/product-cache';
import { Cabinet } from '@bank/shell/testing/cabinet';

interface Books {
  accounts: { number: string }[];
  loans: unknown[];
}

const PAGE = '/cabinet/main/credits-and-deposits';

describe('the page of loans and deposits', () => {
  const cabinet = new Cabinet();

  it('keeps the loans on show when the deposits fail, and brings those at a retry', async () => {
    const { deposits } = await cabinet.bank.look<{ deposits: unknown[] }>('books/demo');
    await cabinet.bank.next({ match: 'CB_GETDEPOSIT_BASE', answer: 'fail' });
    await cabinet.enter('demo', PAGE);

    await cabinet.sees('Повторить');
    await cabinet.until(() => expect(cabinet.has('credit-dashboard-item-new')).toBe(true));
    expect(cabinet.has('deposit-dashboard-item-new')).toBe(false);

    await cabinet.tap('Повторить');
    await cabinet.until(() =>
      expect(cabinet.all('deposit-dashboard-item-new')).toHaveLength(deposits.length),
    );
  });

  it('shows what there is once money has moved on a page above it', async () => {
    const { accounts, deposits } = await cabinet.bank.look<{
      accounts: { number: string }[];
      deposits: { shortNumber: string }[];
    }>('books/demo');
    const shown = (count: number) =>
      cabinet.until(() => expect(cabinet.all('deposit-dashboard-item-new')).toHaveLength(count));
    await cabinet.enter('demo', PAGE);
    await shown(deposits.length);

    const service = TestBed.inject(DepositService);
    await firstValueFrom(service.closeDeposit(accounts[0].number, deposits[0].shortNumber));
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.TransactionComplete });
    await shown(deposits.length - 1);
  });

  it('shows a paid-out loan once, with its money, and no debt after its end', async () => {
    const { loans, accounts } = await cabinet.bank.look<Books>('books/demo');
    const tiles = () => cabinet.texts('credit-dashboard-item-new');
    const balance = async () => {
      const cache = TestBed.inject(ProductCache);
      const answer = await firstValueFrom(cache.getBalanceInfo(accounts[0].number, '810'));
      return typeof answer === 'object' ? answer.AvailableBalance : answer;
    };
    await cabinet.enter('demo', '/cabinet/main');
    const before = Number(await balance());
    const application = { client: 'demo', program: '1101', sum: 450_000, months: 36 };
    await cabinet.bank.tell('credit-application', application);
    await cabinet.bank.tell('credit-case', { client: 'demo', status: 'ОФОРМЛЕН' });

    await cabinet.open(PAGE);
    await cabinet.until(() => expect(tiles()).toHaveLength(loans.length + 1));
    expect(cabinet.has('credit-case-dashboard-item-new')).toBe(false);
    expect(Number(await balance()) - before).toBe(450_000);

    // On another day that is no news.
    vi.setSystemTime(addDays(new Date(), 2));
    TestBed.inject(SessionEnds).end('session');
    await cabinet.open('/cabinet/main');
    const read = await cabinet.bank.received('CB_GETCREDITINFO_BASE');
    await cabinet.open(PAGE);
    await cabinet.until(() => expect(tiles()).toHaveLength(loans.length + 1));
    await new Promise((resolve) => setTimeout(resolve, 300));
    vi.useRealTimers();
    expect(await cabinet.bank.received('CB_GETCREDITINFO_BASE')).toBe(read + 1);
  });

  it('brings the card of an application among the cards', async () => {
    await cabinet.enter('demo', '/cabinet/main');
    const count = async () => (await firstValueFrom(TestBed.inject(CardService).getCards())).length;
    const before = await count();
    const application = { client: 'demo', program: '1301', sum: 100_000, months: 36 };
    await cabinet.bank.tell('credit-application', application);
    await cabinet.bank.tell('credit-case', { client: 'demo', status: 'ОФОРМЛЕН' });

    await cabinet.open(PAGE);
    await cabinet.until(async () => expect(await count()).toBe(before + 1));
  });
});

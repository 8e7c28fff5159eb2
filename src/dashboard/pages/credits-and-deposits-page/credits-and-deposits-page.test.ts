import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { Cabinet } from '@bank/shell/testing/cabinet';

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
});

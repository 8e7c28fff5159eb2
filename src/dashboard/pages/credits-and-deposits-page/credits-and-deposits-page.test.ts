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
});

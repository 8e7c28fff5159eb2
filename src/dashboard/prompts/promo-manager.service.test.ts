import { TestBed } from '@angular/core/testing';
import { DashboardRefreshService } from '@bank/products/dashboard-refresh.service';
import { Cabinet } from '@bank/shell/testing/cabinet';

const PROMO = 'models/lyvPromoService server/getResponse';
const REFUSED = 'Участие в акции не подтверждено. Попробуйте позже';

describe('the campaign on the main page', () => {
  const cabinet = new Cabinet({ prompts: true });
  const answers = async () =>
    (await cabinet.bank.look<{ fields?: { isAgree?: string } }[]>('calls')).flatMap(
      ({ fields }) => fields?.isAgree ?? [],
    );

  beforeEach(async () => {
    await cabinet.enter('second', '/cabinet/main');
    await cabinet.sees('Месяц двойных бонусов');
  });

  it.each([
    ['fail', REFUSED],
    ['empty', 'Результат операции неизвестен'],
  ])('tells a yes that ends as "%s", and shows no success', async (answer, text) => {
    await cabinet.bank.next({ match: PROMO, answer });
    await cabinet.tap('Участвовать');
    await cabinet.sees(text);
    await cabinet.until(() => expect(cabinet.has('promo-info-modal')).toBe(false));
    expect(await answers()).toEqual(['Y']);
  });

  it('closes at once with a no, whatever the bank makes of it', async () => {
    await cabinet.bank.next({ match: PROMO, answer: 'fail' });
    cabinet.back();
    await cabinet.until(() => expect(cabinet.has('promo-info-modal')).toBe(false));
    await cabinet.until(async () => expect(await answers()).toEqual(['N']));
    expect(cabinet.text).not.toContain(REFUSED);
  });

  it('sends one answer through a pull, a double tap and a close on the way, and still shows its success', async () => {
    TestBed.inject(DashboardRefreshService).askBankAgain();
    await cabinet.bank.next({ match: PROMO, answer: 'late', ms: 800 });
    await cabinet.tap('Участвовать');
    cabinet.button('Участвовать')?.click();
    cabinet.back();
    await cabinet.tap('Отлично');
    await cabinet.until(() => expect(cabinet.has('promo-info-modal')).toBe(false));
    expect(await answers()).toEqual(['Y']);
  });
});

describe('the prompts of the main page', () => {
  const cabinet = new Cabinet({ prompts: true });

  it('come also when a balance does not', async () => {
    await cabinet.enter('second', '/cabinet/other');
    const match = 'models/accounts server/getBalanceInfo';
    await cabinet.bank.next({ match, answer: 'late', ms: 60_000 });
    await cabinet.open('/cabinet/main');
    await cabinet.sees('Месяц двойных бонусов');
  });
});

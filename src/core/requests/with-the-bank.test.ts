import { TestBed } from '@angular/core/testing';
import { firstValueFrom, forkJoin } from 'rxjs';
import { BankCalls } from './bank-calls';
import { HttpError } from './http-error';
import { StandInBank } from './testing/stand-in-bank';

/** The request layer against the stand-in bank, over a real network. */
describe('with the bank', () => {
  const server = new StandInBank();
  let bank: BankCalls;

  beforeEach(async () => {
    await server.signIn('second');
    bank = TestBed.inject(BankCalls);
  });

  it('answers each question once, however many ask it at the same time', async () => {
    const [first, second, third, cards] = await firstValueFrom(
      forkJoin([
        bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
        bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
        bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
        bank.call<object>('CB_GETCLIENTCARDLIST_V2'),
      ]),
    );
    expect(first.ACCOUNTLIST).toHaveLength(1);
    // Identity, not equality: the three callers hold the very same object, so a change made by one
    // would show for the others.
    expect(second).toBe(first);
    expect(third).toBe(first);
    expect(cards).not.toHaveProperty('ACCOUNTLIST');
    expect(await server.received('CB_GETCHECKINGACCOUNT')).toBe(1);
  });

  it('says no inside a good reply, in its own words', async () => {
    const refusal = { errorCode: 17, errorText: 'Счёт закрыт' };
    await server.next({ match: 'CB_GETCHECKINGACCOUNT', answer: 'fail', ...refusal });
    // The catch turns the rejection into a value. Had the call succeeded, its reply would land
    // here and fail the next check.
    const error = await firstValueFrom(bank.call('CB_GETCHECKINGACCOUNT')).catch(
      (reason: unknown) => reason,
    );
    expect(error).toBeInstanceOf(HttpError);
    // The code goes in as the number 17 and comes out as text.
    expect(error).toMatchObject({ ErrorCode: '17', ErrorText: 'Счёт закрыт' });
  });

  it('carries an order out once though its answer is lost, and the client hears of it', async () => {
    await server.next({ match: 'CB_GETCHECKINACCOUNTS', answer: 'lose-reply' });
    const error = await firstValueFrom(bank.order('CB_GETCHECKINACCOUNTS')).catch(
      (reason: unknown) => reason,
    );
    expect(error).toMatchObject({ OutcomeUnknown: true });
    expect(await server.received('CB_GETCHECKINACCOUNTS')).toBe(1);
    const { ACCOUNTLIST } = await firstValueFrom(
      bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
    );
    // The same question finds one account in the first test, so two here show that the order took
    // effect.
    expect(ACCOUNTLIST).toHaveLength(2);
  });
});

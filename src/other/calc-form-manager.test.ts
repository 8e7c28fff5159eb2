/*
 * Runs the calculator's manager and its form model against a stubbed rate service under a fake
 * clock. Amounts and currencies are set as a client would set them, the clock is moved past the
 * manager's pause, and then the texts of both amounts are read back. The cases cover the
 * arithmetic in both directions, pairs without the rouble, equal currencies, failed rates and
 * answers that come too late.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Observable, of, Subject, throwError } from 'rxjs';
import { CalcFormManager } from './calc-form-manager';
import { CurrencyRateItem } from './model/currency-rates';
import { RateService } from './rate.service';

type Rate = Partial<CurrencyRateItem>;
type Amount = 'amountFrom' | 'amountTo';

/**
 * The clock is faked before the manager is created, so that its pause runs on fake time. `choose`
 * and `type` move on by 200 ms, the length of that pause; with less, nothing would be computed
 * yet.
 */
function calculator(ask: (paid: string, bought: string) => Observable<Rate>) {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const getCurrencyExchange = vi.fn(ask);
  TestBed.configureTestingModule({
    providers: [CalcFormManager, { provide: RateService, useValue: { getCurrencyExchange } }],
  });
  const manager = TestBed.inject(CalcFormManager);
  const { model } = manager;
  return {
    manager,
    getCurrencyExchange,
    choose(field: 'curFrom' | 'curTo', name: string) {
      model[field].setValue(model.Currency.find(({ Name }) => Name === name));
      vi.advanceTimersByTime(200);
    },
    type(field: Amount, text: string) {
      model[field].setInputValue(text);
      vi.advanceTimersByTime(200);
    },
    /** What is paid, and what is bought. */
    look: () => [model.amountFrom.getInputValue(), model.amountTo.getInputValue()],
  };
}

/**
 * Keyed by the codes of what is paid and what is bought. The manager reads `FromAmount` when
 * roubles are paid and `ToAmount` otherwise: 1 000 / 80 = 12.5, and 100 * 75.5 = 7 550.
 */
const rates: Record<string, Rate> = {
  '810-840': { FromAmount: 80, ToAmount: 1 },
  '810-978': { FromAmount: 99.15, ToAmount: 1 },
  '840-810': { FromAmount: 1, ToAmount: 75.5 },
};

describe('the currency calculator', () => {
  it.each<[string, string, Amount, string, string[]]>([
    ['RUB', 'USD', 'amountFrom', '1 000', ['1 000', '12,5000']],
    ['RUB', 'USD', 'amountTo', '100', ['8 000,0000', '100']],
    ['USD', 'RUB', 'amountFrom', '100', ['100', '7 550,0000']],
    ['USD', 'RUB', 'amountTo', '151', ['2,0000', '151']],
    // 0.00125: a half, which the binary number lies below.
    ['RUB', 'USD', 'amountFrom', '0,1', ['0,1', '0,0013']],
    ['RUB', 'EUR', 'amountTo', '9 999 999,99', ['991 499 999,0085', '9 999 999,99']],
  ])('%s for %s: %s %s gives %j', (paid, bought, field, text, expected) => {
    const { choose, type, look } = calculator((from, to) => of(rates[`${from}-${to}`]));
    // The other way round would lock the fields on the way.
    if (bought === 'RUB') choose('curTo', bought);
    choose('curFrom', paid);
    // For a pair that buys roubles this repeats the first choice, which the model's
    // `distinctUntilChanged` drops.
    choose('curTo', bought);
    type(field, text);
    expect(look()).toEqual(expected);
  });

  it('locks the amounts unless one currency is the rouble, and asks nothing', () => {
    const { manager, choose, type, look, getCurrencyExchange } = calculator(() =>
      of(rates['810-840']),
    );
    type('amountFrom', '1000');
    // The typing above has asked for a rate already; only later questions count here.
    getCurrencyExchange.mockClear();
    choose('curFrom', 'EUR');
    expect([look(), manager.showMessage()]).toEqual([['0,00', '0,00'], true]);
    expect(manager.model.amountFrom.isLocked).toBe(true);
    // Dollars for dollars stay locked too: the manager looks for the rouble before it compares the
    // two currencies.
    choose('curFrom', 'USD');
    expect(manager.showMessage()).toBe(true);
    expect(getCurrencyExchange).not.toHaveBeenCalled();

    choose('curTo', 'RUB');
    expect([manager.showMessage(), manager.model.amountTo.isLocked]).toEqual([false, false]);
  });

  it('copies roubles for roubles', () => {
    const { choose, type, look } = calculator(() => of(rates['810-840']));
    choose('curTo', 'RUB');
    // The stub would answer with 80, so equal amounts show that no rate was applied.
    type('amountTo', '12,34');
    expect(look()).toEqual(['12,34', '12,34']);
  });

  it.each<[string, () => Observable<Rate>]>([
    ['fails', () => throwError(() => new Error())],
    ['is 0', () => of({ FromAmount: 0, ToAmount: 1 })],
    ['does not come', () => EMPTY],
  ])('empties the amount of the former pair when the rate %s, and asks again', (_, euro) => {
    const { manager, choose, type, look, getCurrencyExchange } = calculator((_from, to) =>
      to === '978' ? euro() : of(rates['810-840']),
    );
    type('amountFrom', '1000');
    type('amountTo', '100');
    // A change of `curTo` computes backwards: the 100 stays, and the 8 000 computed for dollars
    // has to go.
    choose('curTo', 'EUR');
    expect([look(), manager.model.RateError]).toEqual([['', '100'], true]);
    const asked = getCurrencyExchange.mock.calls.length;
    choose('curTo', 'USD');
    expect([look(), manager.model.RateError]).toEqual([['8 000,0000', '100'], false]);
    // The dollar rate was fetched before, yet returning to that pair asks once more.
    expect(getCurrencyExchange).toHaveBeenCalledTimes(asked + 1);
  });

  it('gives no late rate a say once the client has gone on', () => {
    const slow = new Subject<Rate>();
    const { manager, choose, type, look } = calculator((_from, to) =>
      to === '840' ? slow : of(rates['810-978']),
    );
    type('amountFrom', '9915');
    expect(manager.model.Loading).toBe(true);
    // Set without moving the clock: the change alone must drop the pending question, before its
    // own pause is over.
    manager.model.amountTo.setInputValue('3');
    slow.next(rates['810-840']);
    expect(look()).toEqual(['9 915', '3']);
    choose('curTo', 'EUR');
    // Computed from the 3 that was typed last: 3 * 99.15 = 297.45.
    expect([look(), manager.model.Loading]).toEqual([['297,4500', '3'], false]);
  });
});

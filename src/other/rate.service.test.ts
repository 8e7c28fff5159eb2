/*
 * Checks how long exchange rates are kept, by counting the calls that reach a simulated bank.
 * Answers must survive repeated questions and the loss of the memory cache, but not a new sign-in,
 * and an unusable rate must not be kept at all.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import { RateGroupType } from './model/currency-rates';
import { RateService } from './rate.service';

describe('the exchange rates', () => {
  const bank = new StandInBank();

  it('are kept by everything that was asked, until the session ends', async () => {
    await bank.signIn('demo');
    const rates = TestBed.inject(RateService);
    const { LUV } = RateGroupType;
    const asked = async () => {
      const calls = await bank.look<{ action?: string }[]>('calls');
      return calls.filter(({ action }) => action === 'server/getCurrencyRateList').length;
    };
    // Three different questions, from all rates to a single pair; each has a key of its own.
    const counts = async () => {
      const all = await firstValueFrom(rates.getCurrencyRateList());
      const group = await firstValueFrom(rates.getCurrencyRateList(LUV));
      const pair = await firstValueFrom(rates.getCurrencyRateList(LUV, '810', '840'));
      return [all.length, group.length, pair.length];
    };
    expect(await counts()).toEqual([12, 4, 1]);
    expect(await counts()).toEqual([12, 4, 1]);
    // A reload leaves nothing in memory.
    TestBed.inject(DataService).removeType(CacheType.Public);
    expect(await counts()).toEqual([12, 4, 1]);
    // Nine questions so far but three calls: one for each key.
    expect(await asked()).toBe(3);

    await bank.signIn('second');
    await counts();
    // The second client's session starts with nothing stored, so the same three questions are sent
    // again: 3 + 3 = 6.
    expect(await asked()).toBe(6);
  });

  // The 0 stands on the side that matters for the direction: FromAmount when 810 is given,
  // ToAmount when it is received.
  it.each([
    ['810', '840', { FromAmount: 0, ToAmount: 1 }, 91.4, 1],
    ['840', '810', { FromAmount: 1, ToAmount: 0 }, 1, 88.2],
  ])('from %s to %s are asked for again after a 0', async (from, to, Properties, paid, brought) => {
    await bank.signIn('demo');
    const ask = () => firstValueFrom(TestBed.inject(RateService).getCurrencyExchange(from, to));
    const SelectRs = { CurrencyRateList: [{ Properties }] };
    // Applies to the next call only. The second `ask()` gets the usual rates, provided that the
    // failure hasn't been kept.
    await bank.next({
      match: 'models/Services server/getCurrencyRateList',
      answer: 'body',
      body: { data: { response: { mcp: { Body: { SelectRs } } } } },
    });
    await expect(ask()).rejects.toMatchObject({ ErrorText: 'Ошибка запроса курсов валют.' });
    expect(await ask()).toMatchObject({ FromAmount: paid, ToAmount: brought });
  });
});

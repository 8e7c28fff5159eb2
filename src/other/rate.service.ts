/*
 * Gets exchange rates from the bank and keeps the answers under keys built from the question. A
 * question first looks into the stored replies, then into the memory cache, which runs the request
 * if needed, and the answer is written to the store on its way back. Lists and single pairs share
 * this path but not their keys, because a pair is also checked for a usable rate. The client's
 * individual rates bypass it and are not kept.
 */
import { inject, Service } from '@angular/core';
import { map, Observable, of, tap } from 'rxjs';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { CurrencyCodeType } from '@bank/core/money/currency-code-type';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCallOptions, BankCalls, SelectReply } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import { StoredReplies } from '@bank/products/stored-replies';
import { CurrencyRateItem, IndividualRateItem, RateGroupType } from './model/currency-rates';
import { isRate } from './model/rate-arithmetic';

type RateListReply = SelectReply<{
  CurrencyRateList?: Rows<{ Properties?: CurrencyRateItem }>;
}>;

interface RateQuestion {
  rateGroupId?: RateGroupType | string;
  fromCurrency?: string;
  toCurrency?: string;
}

/** The bank's exchange rates. What it has once answered holds until the session ends, also after a reload. */
@Service()
export class RateService {
  static readonly RATE_CURRENCY_LIST = 'RATE_CURRENCY_LIST';
  static readonly RATE_CURRENCY_EXCHANGE = 'RATE_CURRENCY_EXCHANGE';

  private readonly _bank = inject(BankCalls);
  private readonly _running = inject(DataService);
  private readonly _stored = inject(StoredReplies);

  /** The client's own rates of a day. */
  getRate(date = new Date()): Observable<IndividualRateItem[]> {
    // A reply without a value or without RATES is passed to `rowsOf` as undefined.
    return this._bank
      .call<{ RATES?: Rows<IndividualRateItem> } | undefined>(
        'CB_GETINDIVIDUALEXCHRATE',
        { DATE: toIsoDateLocal(date) },
        { payload: { infoType: undefined } },
      )
      .pipe(map((value) => rowsOf(value?.RATES)));
  }

  /** Whatever is not given is not asked about: without arguments, the rates of all groups as they are now. */
  getCurrencyRateList(
    rateGroupId?: RateGroupType,
    fromCurrency?: string,
    toCurrency?: string,
    exchangeDate?: string,
  ): Observable<CurrencyRateItem[]> {
    const question = [fromCurrency, toCurrency, exchangeDate];
    // No arguments give "RATE_CURRENCY_LIST_all". With a group, 810 and 840, the key ends in
    // "_810_840_", since `join` turns the missing date into an empty part. The empty parts keep
    // the positions apart: 810 as the first currency differs from 810 as the second.
    const key = [
      RateService.RATE_CURRENCY_LIST,
      rateGroupId ?? 'all',
      ...(question.some(Boolean) ? question : []),
    ];
    return this._keep(key.join('_'), () => {
      // Taken only when a request is really made, and not part of the key, or each second would
      // have its own. The cut to 19 characters drops the milliseconds and the "Z".
      const utcNow = new Date().toISOString().slice(0, 19);
      return this._ask(
        { rateGroupId, fromCurrency, toCurrency },
        { envelope: { exchangeDate: exchangeDate ?? utcNow } },
      );
    });
  }

  /** The rate between accounts; fails when the bank has none for this pair. */
  getCurrencyExchange(fromCurrency: string, toCurrency: string): Observable<CurrencyRateItem> {
    const key = `${RateService.RATE_CURRENCY_EXCHANGE}_from_${fromCurrency}_to_${toCurrency}`;
    const rateGroupId = String(RateGroupType.LUV);
    return this._keep(key, () =>
      this._ask({ rateGroupId, fromCurrency, toCurrency }).pipe(
        map(([rate]) => {
          // The amount in roubles carries the price. From 810 to 840 a reply may hold FromAmount
          // 91.4 and ToAmount 1, so FromAmount is checked; from 840 to 810, with 1 and 88.2, it is
          // ToAmount.
          const isSold = Number(fromCurrency) === CurrencyCodeType.RUR;
          // Thrown in here, so that it is not kept: the next change asks again.
          if (!rate || !isRate(isSold ? rate.FromAmount : rate.ToAmount)) {
            throw HttpError.create('Ошибка запроса курсов валют.');
          }
          return rate;
        }),
      ),
    );
  }

  private _keep<Answer>(key: string, ask: () => Observable<Answer>): Observable<Answer> {
    const stored = this._stored.get<Answer>(key);
    // An empty list is truthy, so it counts as an answer and isn't asked for again.
    if (stored) return of(stored);
    // `tap` sees answers only: an error passes through to the caller and nothing is stored.
    return this._running
      .runCached({ type: CacheType.Public, key }, ask)
      .pipe(tap((answer) => this._stored.set(key, answer)));
  }

  private _ask(question: RateQuestion, options?: BankCallOptions): Observable<CurrencyRateItem[]> {
    // Unwraps the rows of the reply; a row without Properties is left out instead of becoming an
    // undefined item.
    return this._bank
      .action<RateListReply>(
        ApiModule.Services,
        ApiAction.GetCurrencyRateList,
        { ...question },
        options,
      )
      .pipe(
        map(({ mcp }) =>
          rowsOf(mcp.Body.SelectRs.CurrencyRateList).flatMap(({ Properties }) => Properties ?? []),
        ),
      );
  }
}

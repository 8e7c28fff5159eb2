import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { addMonths } from '@bank/core/dates/calendar';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { FetchOnce, fetchOnce } from '@bank/core/reactive/fetch-once';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { WithoutInfoType } from '@bank/products/product-request-base';
import { UpcomingEventGroup } from './model/upcoming-events';
import { UpcomingEventsModel, UpcomingEventsRecord } from './model/upcoming-events-model';

const MONTHS_AROUND = 3;

/** What falls due for the client, by days; kept for the session, each period apart. */
@Service()
export class UpcomingEventsService {
  private readonly _bank = inject(BankCalls);
  private readonly _injector = inject(Injector);
  private readonly _byPeriod = new Map<string, FetchOnce<UpcomingEventGroup[]>>();

  /** Without a period: three months before and after today. */
  getEventList(period?: DateRange, refresh = false): Observable<UpcomingEventGroup[]> {
    const BEGINDATE = toIsoDateLocal(period?.From ?? addMonths(new Date(), -MONTHS_AROUND));
    const ENDDATE = toIsoDateLocal(period?.To ?? addMonths(new Date(), MONTHS_AROUND));
    const key = `${BEGINDATE} ${ENDDATE}`;
    const days = this._byPeriod.get(key) ?? this._daysOf(BEGINDATE, ENDDATE);
    this._byPeriod.set(key, days);
    if (refresh) days.expire();
    return days.read();
  }

  /** Lets go of all that is kept. */
  init(): void {
    for (const days of this._byPeriod.values()) days.expire();
  }

  private _daysOf(BEGINDATE: string, ENDDATE: string): FetchOnce<UpcomingEventGroup[]> {
    const ask = () =>
      this._bank.call<UpcomingEventsRecord | undefined>(
        'CB_GETEVENTLIST',
        { BEGINDATE, ENDDATE, LANG: 'RU' },
        WithoutInfoType,
      );
    return runInInjectionContext(this._injector, () =>
      fetchOnce(ask, (reply) => {
        if (!reply) throw HttpError.create(EmptyErrorText);
        return new UpcomingEventsModel(reply).Group;
      }),
    );
  }
}

import { inject, Service } from '@angular/core';
import { EMPTY, map, Observable, of } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { bankAddress } from '@bank/core/requests/bank-address';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import {
  InsertionMessagesStorage,
  readTeaser,
  TeaserModel,
  TeaserRecord,
} from './model/teaser-model';

/** Marks of the session: the teasers have been read; the client has closed one. */
const TEASER_STATUS_INIT = 'TEASER_STATUS_INIT';
const TEASER_STATUS_SHOW = 'TEASER_STATUS_SHOW';

/** Teasers take turns: the same one until it is closed, then none, and the next one in the next session. */
@Service()
export class TeaserService {
  private readonly _requests = inject(AnonymousRequestService);
  private readonly _storage = new InsertionMessagesStorage();

  constructor() {
    onSessionEnd(() => this.resetOnSessionShown());
  }

  /** Delivers when the stored teasers are ready. */
  getInsertionMessages(): Observable<void> {
    if (sessionStorage.getItem(TEASER_STATUS_INIT)) return of(undefined);
    return this._requests
      .getLocked<{ reset?: string | number; banners?: Rows<TeaserRecord> }>(
        bankAddress('resources/AdvertisingInserts/MessageInsertion.json'),
        { isOptional: true },
      )
      .pipe(
        map(({ Data }) => {
          this._storage.initTeasers(rowsOf(Data.banners).map(readTeaser), Data.reset);
          sessionStorage.setItem(TEASER_STATUS_INIT, 'true');
        }),
      );
  }

  teaserToShow(): Observable<TeaserModel | undefined> {
    if (sessionStorage.getItem(TEASER_STATUS_SHOW)) return EMPTY;
    return of(this._storage.getTeasers().find(({ NextShowing, Show }) => NextShowing && Show));
  }

  closeTeaser(id: TeaserModel['Id']): void {
    sessionStorage.setItem(TEASER_STATUS_SHOW, 'true');
    const teasers = this._storage.getTeasers();
    const place = teasers.findIndex(({ Id }) => Id === id);
    if (place < 0) return;
    teasers[place].NextShowing = false;
    teasers[(place + 1) % teasers.length].NextShowing = true;
    this._storage.setTeasers(teasers);
  }

  resetOnSessionShown(): void {
    sessionStorage.removeItem(TEASER_STATUS_INIT);
    sessionStorage.removeItem(TEASER_STATUS_SHOW);
  }
}

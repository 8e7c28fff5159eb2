import { inject, Service } from '@angular/core';
import { BehaviorSubject, catchError, EMPTY, ignoreElements, map, Observable, of, tap } from 'rxjs';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { RequestManagementService } from '@bank/core/settings/request-management.service';
import { WithoutInfoType } from '@bank/products/product-request-base';
import { PersonalOfferModel, PersonalOfferRecord } from './model/personal-offer-model';

const GET_OFFERS = 'CB_GETPERSONALOFFERS';

type OfferId = PersonalOfferModel['offerId'];

/** The client's personal loan offers, asked for once a session. Nothing here ever fails. */
@Service()
export class PersonalOfferService {
  /** Null until the session's load has ended; empty when it has failed. */
  readonly personalOffers$ = new BehaviorSubject<PersonalOfferModel[] | null>(null);

  private readonly _bank = inject(BankCalls);
  private readonly _management = inject(RequestManagementService);
  private readonly _loading = fetchOnce(() =>
    this._ask().pipe(tap((offers) => this.personalOffers$.next(offers))),
  );

  constructor() {
    onSessionEnd(() => this.clearStoredData());
  }

  getPersonalOffers(): Observable<PersonalOfferModel[]> {
    return this._loading.read().pipe(map(() => this.personalOffers$.value ?? []));
  }

  /** An identifier that has been through an address is a text: both are compared as such. */
  removeOffer(offerId: OfferId): void {
    const offers = this.personalOffers$.value;
    if (offers)
      this.personalOffers$.next(offers.filter((one) => String(one.offerId) !== String(offerId)));
  }

  /** Tells the bank of the application that was made from an offer, which is used up by that. */
  signalizeCreditCaseCreation(offerId: OfferId, creditCaseId: string | number): Observable<never> {
    this.removeOffer(offerId);
    return this._tell('CB_CASEBYPERSONALOFFER', {
      OFFER_ID: Number(offerId),
      CREDITCASE_ID: creditCaseId,
    });
  }

  signalizePersonalOfferClosure(offerId: OfferId): Observable<never> {
    return this._tell('CB_CLOSEPERSONALOFFER', { OFFER_ID: offerId });
  }

  clearStoredData(): void {
    this._loading.drop();
    this.personalOffers$.next(null);
  }

  private _ask(): Observable<PersonalOfferModel[]> {
    if (this._management.managedRequestsConfig?.[GET_OFFERS]) return of([]);
    return this._bank
      .call<{ PERSONALOFFERS?: Rows<PersonalOfferRecord> } | undefined>(
        GET_OFFERS,
        {},
        { ...WithoutInfoType, isOptional: true },
      )
      .pipe(
        map((reply) => rowsOf(reply?.PERSONALOFFERS).map((row) => new PersonalOfferModel(row))),
        catchError(() => of([])),
      );
  }

  private _tell(service: string, fields: Fields): Observable<never> {
    return this._bank.order(service, fields, WithoutInfoType).pipe(
      ignoreElements(),
      catchError(() => EMPTY),
    );
  }
}

/*
 * Reads published banner lists through one private request and keeps the answers in two maps. The
 * login, cabinet and card lists go through `_list`; product pages have a path of their own,
 * because their file name depends on the kind of page.
 */
import { inject, Service } from '@angular/core';
import { catchError, EMPTY, map, Observable, of, tap } from 'rxjs';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { bankAddress } from '@bank/core/requests/bank-address';
import { BannerModel, BannerRecord } from './model/banner-model';

const PAGE_KINDS = ['account', 'card', 'deposit', 'credit', 'cabinet'];

/** The banner lists that are the same for all, kept while the application runs. A failed read just ends. */
@Service()
export class BannerSliderService {
  private readonly _requests = inject(AnonymousRequestService);
  /**
   * A key with the value undefined means the list was read and had no banners, so `_list` asks
   * `has`, not `get`.
   */
  private readonly _lists = new Map<string, BannerModel[] | undefined>();
  private readonly _pageLists = new Map<string, BannerModel[]>();

  getLoginSlider(): Observable<BannerModel[] | undefined> {
    return this._list('banner');
  }

  getCabinetBanner(): Observable<BannerModel[] | undefined> {
    return this._list('cabinetBanner');
  }

  getCardSlider(): Observable<BannerModel[] | undefined> {
    return this._list('cardBanner');
  }

  /** An empty list is not kept, so the next call reads it again. */
  getProductPageOfferSlider(kind: string, isMobile: boolean): Observable<BannerModel[]> {
    const page = kind === 'credit-card' ? 'credit' : kind;
    // A kind outside PAGE_KINDS gets an empty list at once, without a request.
    const kept = PAGE_KINDS.includes(page) ? this._pageLists.get(page) : [];
    if (kept) return of(kept);
    return this._read(`${page}Banner${isMobile ? '_mobile' : ''}`).pipe(
      tap((banners) => banners && this._pageLists.set(page, banners)),
      map((banners) => banners ?? []),
    );
  }

  private _list(name: string): Observable<BannerModel[] | undefined> {
    if (this._lists.has(name)) return of(this._lists.get(name));
    return this._read(name).pipe(tap((banners) => this._lists.set(name, banners)));
  }

  /**
   * Takes a bare array or an object with `banners`. A failure completes without a value, so the
   * callers' `tap` stores nothing and the next call reads again.
   */
  private _read(name: string): Observable<BannerModel[] | undefined> {
    return this._requests
      .getLocked<BannerRecord[] | { banners?: BannerRecord[] }>(
        bankAddress(`resources/Banners/${name}.json`),
        { isOptional: true },
      )
      .pipe(
        map(({ Data }) => BannerModel.prepareData(Array.isArray(Data) ? Data : Data.banners)),
        catchError(() => EMPTY),
      );
  }
}

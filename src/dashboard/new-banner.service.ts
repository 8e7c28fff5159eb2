import { inject, InjectionToken, Service } from '@angular/core';
import { BehaviorSubject, map, Observable } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { StorageService } from '@bank/core/storage/storage.service';
import {
  BannerPlatformType,
  ClientBanner,
  ClientBannerDto,
  readClientBanner,
} from './model/client-banner';
import { readUpdateTime } from './model/update-time';

export const BannerPlatformToken = new InjectionToken('BannerPlatformToken', {
  factory: () => BannerPlatformType.Mobile,
});

const NewBannerStorageKey = { mobile: 'BANNERS_MOBILE', desktop: 'BANNERS_DESKTOP' };

interface Edition {
  updateTime?: number;
  banners: ClientBanner[];
}

/** The banners that the bank has chosen for this client. They end with the session. */
@Service()
export class NewBannerService {
  /** Those not closed yet; null until the session's first answer. */
  readonly currentNewBannerList$ = new BehaviorSubject<ClientBanner[] | null>(null);

  private readonly _bank = inject(BankCalls);
  private readonly _platform = inject(BannerPlatformToken);
  /** Like the session, it outlives a reload and no more: another client must not find it. */
  private readonly _storage = new StorageService();
  private _edition = this._storage.getValue<Edition>(NewBannerStorageKey[this._platform]);

  constructor() {
    onSessionEnd(() => this._keep(null));
  }

  /** Asks the bank. Within a session, closed banners stay closed until the list has a new date. */
  initBanners(): Observable<void> {
    return this._bank
      .call<{ UPDATEDATE?: string; BANNERLIST?: Rows<ClientBannerDto> } | undefined>(
        'CB_GETCLIENTBANNERLIST',
        { IDCLIENT: String(this._bank.CustomerId) },
        { isOptional: true },
      )
      .pipe(
        map((reply) => {
          if (!reply) throw HttpError.create(EmptyErrorText);
          const updateTime = readUpdateTime(reply.UPDATEDATE);
          if (updateTime !== undefined && updateTime === this._edition?.updateTime) {
            // After a reload nobody has been told yet.
            if (!this.currentNewBannerList$.value) this._keep(this._edition);
            return;
          }
          const banners = rowsOf(reply.BANNERLIST).map((row) =>
            readClientBanner(row, this._platform),
          );
          this._keep({ updateTime, banners });
        }),
      );
  }

  bannerToShow(): ClientBanner[] {
    return this._edition?.banners.filter(({ Shown }) => !Shown) ?? [];
  }

  closeBanner(id: ClientBanner['Id']): void {
    if (!this._edition) return;
    const banners = this._edition.banners.map((banner) =>
      String(banner.Id) === String(id) ? { ...banner, Shown: true } : banner,
    );
    this._keep({ ...this._edition, banners });
  }

  private _keep(edition: Edition | null): void {
    this._edition = edition;
    this._storage.setValue(NewBannerStorageKey[this._platform], edition);
    this.currentNewBannerList$.next(edition ? this.bannerToShow() : null);
  }
}

/*
 * Reads the partners' balance, banner, categories and offers through one store each, where the
 * reply is turned into models on its way in. The list of offers, the offers of a category and the
 * groups for the search share a single store, so renewing one of them renews the source of the
 * others. Lists pass through a helper that does not let an empty answer stay; the details of an
 * offer bypass the stores and are requested by id.
 */
import { inject, Service } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { parseAmount } from '@bank/core/money/kopecks';
import { FetchOnce, fetchOnce } from '@bank/core/reactive/fetch-once';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { inPlainWords, LoyaltyCalls, readKept } from './loyalty-calls';
import { byOrder } from './model/help-topics';
import {
  PartnerBalanceRecord,
  PartnerBalanceStatement,
  PartnerBannerModel,
  PartnerBannerRecord,
  PartnerBonusModel,
  PartnerCategoryModel,
  PartnerCategoryRecord,
  PartnerOfferDetailModel,
  PartnerOfferDetailRecord,
  PartnerOfferGroup,
  PartnerOfferModel,
  PartnerOfferRecord,
  prepareOffersToView,
} from './model/partner-models';

/**
 * What shops outside the bank offer, and the bonuses that they have brought. All but the details of
 * an offer is kept for the session; an empty list is asked for anew. Its calls fail with a plain text.
 */
@Service()
export class PartnerService {
  private readonly _calls = inject(LoyaltyCalls);
  /**
   * The first function makes the call, the second turns its reply into the statement. The sum is
   * parsed here, so pages get the amount in its converted form.
   */
  private readonly _balance = fetchOnce(
    () => this._calls.read<PartnerBalanceRecord>('partner', 'get_partner_bonus'),
    (reply): PartnerBalanceStatement => ({
      balance: parseAmount(reply.totalSum),
      transactions: rowsOf(reply.partnerBonusList).map((bonus) => new PartnerBonusModel(bonus)),
    }),
  );
  private readonly _banner = fetchOnce(
    () => this._calls.read<{ partnerBanners: PartnerBannerRecord }>('partner', 'get_banners'),
    (reply) => new PartnerBannerModel(reply.partnerBanners),
  );
  /**
   * Sorting is part of the conversion, so readers of the store find the categories in order and
   * need not sort again. The list may be absent from the reply; rowsOf takes that as well.
   */
  private readonly _categories = fetchOnce(
    () =>
      this._calls.read<{ partnerCategoryList?: Rows<PartnerCategoryRecord> }>(
        'partner',
        'get_partner_categories',
      ),
    (reply) =>
      byOrder(
        rowsOf(reply.partnerCategoryList).map((category) => new PartnerCategoryModel(category)),
        ({ orderNo }) => orderNo,
      ),
  );
  private readonly _offers = fetchOnce(
    () =>
      this._calls.read<{ partnerOfferList?: Rows<PartnerOfferRecord> }>(
        'partner',
        'get_partner_offers',
      ),
    (reply) =>
      byOrder(
        rowsOf(reply.partnerOfferList).map((offer) => new PartnerOfferModel(offer)),
        ({ orderNo }) => orderNo,
      ),
  );

  /**
   * Not a list, so it goes straight to readKept: a statement without transactions is still an
   * answer worth keeping.
   */
  getBonusBalanceAndAccruals(refresh = false): Observable<PartnerBalanceStatement> {
    return readKept(this._balance, refresh);
  }

  getPartnerBannerList(refresh = false): Observable<PartnerBannerModel> {
    return readKept(this._banner, refresh);
  }

  /** In the bank's order. */
  getListOfCategories(refresh = false): Observable<PartnerCategoryModel[]> {
    return listOf(this._categories, refresh);
  }

  /** In the bank's order. */
  getPartnerOffersList(refresh = false): Observable<PartnerOfferModel[]> {
    return listOf(this._offers, refresh);
  }

  /** `categoryId` as the category has it, never as text from an address. */
  getPartnerByCategoryId(
    categoryId: PartnerCategoryModel['id'],
    refresh = false,
  ): Observable<PartnerOfferModel[]> {
    // Works on the shared offers and makes no call of its own. The comparison is strict: were an
    // id the number 7, the text '7' would match nothing and give an empty list, not an error.
    // filter makes a new array and leaves the source as it was.
    return this.getPartnerOffersList(refresh).pipe(
      map((offers) => offers.filter((offer) => offer.categoryId === categoryId)),
    );
  }

  getPartnersForSearch(refresh = false): Observable<PartnerOfferGroup[]> {
    // The grouping runs on the answer of the shared store, so the search and the partners' page
    // rest on the same offers.
    return this.getPartnerOffersList(refresh).pipe(map(prepareOffersToView));
  }

  getPartnerById(offerId: PartnerOfferModel['id']): Observable<PartnerOfferDetailModel> {
    interface Reply {
      partnerOfferDetail: PartnerOfferDetailRecord;
    }
    // This call does not go through readKept, so the errors are put into plain words here. The
    // operator stands last to cover a failure while the model is built, not just one of the
    // request.
    return this._calls.read<Reply>('partner', 'get_partner_offer_detail', { offerId }).pipe(
      map((reply) => new PartnerOfferDetailModel(reply.partnerOfferDetail)),
      inPlainWords(),
    );
  }
}

/**
 * A length of 0 is falsy, so expire runs and the next reader asks the bank again; with three rows
 * the expression stops at the length and the store is left alone. The caller receives the empty
 * list in either case of refresh, as tap does not alter what passes through.
 */
function listOf<Model>(store: FetchOnce<Model[]>, refresh: boolean): Observable<Model[]> {
  return readKept(store, refresh).pipe(tap((list) => list.length || store.expire()));
}

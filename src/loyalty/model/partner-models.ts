import { parseDate } from '@bank/core/dates/read-date';
import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

type Identifier = string | number;

export interface PartnerBonusRecord {
  /** The address of a picture. */
  logoLink?: string;
  name?: string;
  bonus?: number;
}

export interface PartnerBalanceRecord {
  totalSum?: number;
  partnerBonusList?: Rows<PartnerBonusRecord>;
}

export interface PartnerBannerRecord {
  bannerText?: string;
  partnerList?: Rows<{ logoBase64?: string }>;
}

export interface PartnerCategoryRecord {
  id: Identifier;
  name?: string;
  logoBase64?: string;
  orderNo?: number;
}

export interface PartnerOfferRecord {
  id: Identifier;
  endDate?: string;
  orderNo?: number;
  payoutType?: string;
  payoutValue?: number | string;
  partner: { name?: string; logoBase64?: string; category?: { id?: Identifier } };
  isDailyOffer?: boolean;
  dailyTitle?: string;
  isFavorite?: boolean;
  isConst?: boolean;
}

export interface PartnerRecord {
  name?: string;
  logoBase64?: string;
  shortDescr?: string;
  /** Markup. */
  descr?: string;
  /** The partner's site. */
  link?: string;
}

export interface PartnerOfferDetailRecord extends Omit<PartnerOfferRecord, 'partner' | 'orderNo'> {
  partner: PartnerRecord;
  link?: string;
  descr?: string;
  promoCode?: string;
}

/** Bonuses that a partner has brought. */
export class PartnerBonusModel {
  readonly logoLink?: string;
  readonly name: string;
  readonly bonus: number;

  constructor(record: PartnerBonusRecord) {
    this.logoLink = record.logoLink;
    this.name = record.name ?? '';
    this.bonus = parseAmount(record.bonus);
  }
}

export interface PartnerBalanceStatement {
  balance: number;
  transactions: PartnerBonusModel[];
}

export class PartnerBannerModel {
  readonly bannerText: string;
  /** Addresses of the partners' logos. */
  readonly bannerIcons: string[];

  constructor(record: PartnerBannerRecord) {
    this.bannerText = record.bannerText ?? '';
    this.bannerIcons = rowsOf(record.partnerList).flatMap(({ logoBase64 }) => logoBase64 ?? []);
  }
}

export class PartnerCategoryModel {
  readonly id: Identifier;
  readonly name: string;
  readonly icon?: string;
  readonly orderNo?: number;

  constructor(record: PartnerCategoryRecord) {
    this.id = record.id;
    this.name = record.name ?? '';
    this.icon = record.logoBase64;
    this.orderNo = record.orderNo;
  }
}

/** An offer as lists show it. */
export class PartnerOfferModel {
  readonly id: Identifier;
  readonly expiresDate: Date | null;
  readonly orderNo?: number;
  /** A `PartnerPayoutType`. */
  readonly rewardType?: string;
  readonly rewardValue?: number | string;
  readonly icon?: string;
  /** The partner's name. */
  readonly label?: string;
  readonly isDailyOffer: boolean;
  /** Popular. */
  readonly isFavorite: boolean;
  /** Of the offer of the day. */
  readonly favoriteTitle?: string;
  readonly categoryId?: Identifier;
  /** The reward is the most that can be had. */
  readonly isConst: boolean;

  constructor(record: PartnerOfferRecord) {
    this.id = record.id;
    this.expiresDate = parseDate(record.endDate);
    this.orderNo = record.orderNo;
    this.rewardType = record.payoutType;
    this.rewardValue = record.payoutValue;
    this.icon = record.partner.logoBase64;
    this.label = record.partner.name;
    this.isDailyOffer = !!record.isDailyOffer;
    this.isFavorite = !!record.isFavorite;
    this.favoriteTitle = record.isDailyOffer ? record.dailyTitle : undefined;
    this.categoryId = record.partner.category?.id;
    this.isConst = !!record.isConst;
  }
}

/** An offer with all that its own page tells. */
export class PartnerOfferDetailModel {
  readonly id: Identifier;
  readonly payoutType?: string;
  readonly payoutValue?: number | string;
  readonly partner: PartnerRecord;
  readonly isDailyOffer: boolean;
  readonly favoriteTitle?: string;
  readonly isFavorite: boolean;
  readonly endDate: Date | null;
  /** The partner's shop. */
  readonly link?: string;
  /** Markup. */
  readonly descr?: string;
  readonly isConst: boolean;
  readonly promoCode?: string;

  constructor(record: PartnerOfferDetailRecord) {
    this.id = record.id;
    this.payoutType = record.payoutType;
    this.payoutValue = record.payoutValue;
    this.partner = record.partner;
    this.isDailyOffer = !!record.isDailyOffer;
    this.favoriteTitle = record.isDailyOffer ? record.dailyTitle : undefined;
    this.isFavorite = !!record.isFavorite;
    this.endDate = parseDate(record.endDate);
    this.link = record.link;
    this.descr = record.descr;
    this.isConst = !!record.isConst;
    this.promoCode = record.promoCode;
  }
}

/** The offers whose partners' names begin with one letter. */
export interface PartnerOfferGroup {
  sign: string;
  list: PartnerOfferModel[];
}

/** By letter, then by name, then by the end; an offer without a name has no place in it. */
export function prepareOffersToView(offers: readonly PartnerOfferModel[]): PartnerOfferGroup[] {
  const groups = new Map<string, PartnerOfferModel[]>();
  for (const offer of offers) {
    const [first] = offer.label ?? '';
    if (!first) continue;
    const sign = first.toUpperCase();
    const list = groups.get(sign);
    if (list) list.push(offer);
    else groups.set(sign, [offer]);
  }
  const endOf = ({ expiresDate }: PartnerOfferModel) => expiresDate?.getTime() ?? Infinity;
  return [...groups]
    .map(([sign, list]) => ({
      sign,
      list: list.sort(
        (one, other) =>
          (one.label ?? '').localeCompare(other.label ?? '') ||
          (endOf(one) < endOf(other) ? -1 : Number(endOf(one) > endOf(other))),
      ),
    }))
    .sort((one, other) => one.sign.localeCompare(other.sign));
}

/** Kinds and units of a reward. */
export enum PartnerPayoutType {
  CashbackRubles = 'cashback-rubles',
  CashBackPercent = 'cashback-percent',
  DiscountRubles = 'discount-rubles',
  DiscountPercent = 'discount-percent',
  PromoRubles = 'promo-rubles',
  PromoPercent = 'promo-percent',
}

/** Filters by the kind of reward; also tabs, and a part of the search page's address. */
export enum PartnerPayoutFilter {
  Cashback = 'cashback',
  Discount = 'discount',
  Promo = 'promo',
  All = 'all',
}

export type PayoutKind = Exclude<PartnerPayoutFilter, PartnerPayoutFilter.All>;

/** What lists and tabs call the kinds. */
export const kindWords: Record<PartnerPayoutFilter, string> = {
  [PartnerPayoutFilter.Cashback]: 'Кешбэк',
  [PartnerPayoutFilter.Discount]: 'Скидка',
  [PartnerPayoutFilter.Promo]: 'Промокод',
  [PartnerPayoutFilter.All]: 'Все',
};

const kinds: Partial<Record<string, PayoutKind>> = {
  [PartnerPayoutType.CashbackRubles]: PartnerPayoutFilter.Cashback,
  [PartnerPayoutType.CashBackPercent]: PartnerPayoutFilter.Cashback,
  [PartnerPayoutType.DiscountRubles]: PartnerPayoutFilter.Discount,
  [PartnerPayoutType.DiscountPercent]: PartnerPayoutFilter.Discount,
  [PartnerPayoutType.PromoRubles]: PartnerPayoutFilter.Promo,
  [PartnerPayoutType.PromoPercent]: PartnerPayoutFilter.Promo,
};

/** Nothing for a reward of a type that is not known. */
export function kindOf(type: string | undefined): PayoutKind | undefined {
  return kinds[type ?? ''];
}

/** The kind's word; nothing for a type of no kind. */
export function printLiteralTypeReward(type: string | undefined): string {
  const kind = kindOf(type);
  return kind ? kindWords[kind] : '';
}

interface Rewarded {
  rewardType?: string;
}

export function countPayoutKinds(offers: readonly Rewarded[]): Record<PayoutKind, number> {
  const counts = { cashback: 0, discount: 0, promo: 0 };
  for (const { rewardType } of offers) {
    const kind = kindOf(rewardType);
    if (kind) counts[kind]++;
  }
  return counts;
}

/** The offers of a kind in their order; everything but a kind shows them all. */
export function ofKind<Offer extends Rewarded>(
  offers: readonly Offer[],
  filter: string | undefined,
): readonly Offer[] {
  const isKind = filter !== PartnerPayoutFilter.All && !!kindWords[filter as PayoutKind];
  return isKind ? offers.filter(({ rewardType }) => kindOf(rewardType) === filter) : offers;
}

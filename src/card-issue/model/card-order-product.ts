import { Rows } from '@bank/core/requests/reply-rows';

/** A look that a card can have. */
export interface CardDesignRecord {
  ID?: string | number;
  NAME?: string;
  /** Roubles; absent or 0 when free. */
  FEE?: string | number;
  /** A path on the bank's server. */
  PICTURE?: string;
}

export interface CardLimitRecord {
  /** "DAY" or "MONTH". */
  PERIOD?: string;
  TITLE?: string;
  /** Roubles. */
  VALUE?: string | number;
}

/** A card that the client can order, as the bank describes it. */
export interface CardOrderProduct {
  CARD_PRODUCT_CODE: string;
  CARD_PRODUCT_NAME?: string;
  /** "plastic" or "virtual". */
  CARD_TYPE?: string;
  /** "true" for a card that is ordered for a pupil. */
  IS_SCHOOL_CARD?: string;
  DESIGNS?: Rows<CardDesignRecord>;
  /** A whole address. */
  LOGO_URL?: string;
  SHORTREMARK?: string;
  CASHBACKCATEGORY?: string;
  CASHBACK?: string;
  ADVANTAGES?: string;
  /** Roubles, "0" for free. */
  FEE_ISSUE?: string;
  /** Roubles a month, "0" for free. */
  FEE_SERVICE?: string;
  /** These two follow a fee that is not free. */
  ISSUE_TARIF?: string;
  SERVICE_TARIF?: string;
  /** For how long the card is good. */
  RELEASE?: string;
  LIMITS?: Rows<CardLimitRecord>;
  /** The loyalty programme and the address of its page. */
  GRANT_PROG?: string;
  LOAL_PROG?: string;
  /** The address of the tariffs. */
  TARIF_URL?: string;
  /** The payment system. */
  PS?: string;
  /** The codes of the currencies that the card's account may have, joined by commas. */
  CURRENCY?: string;
}

export const isSchoolCard = (product: CardOrderProduct): boolean =>
  product.IS_SCHOOL_CARD === 'true';

export const isVirtual = (product: CardOrderProduct): boolean => product.CARD_TYPE === 'virtual';

/** `tariff` is the remark that the bank puts behind a fee; an empty one leaves its blank. */
export function feeText(fee: string | number, tariff?: string): string {
  if (String(fee) === '0') return 'Бесплатно';
  const price = `${fee} ₽`;
  return tariff === undefined ? price : `${price} ${tariff}`;
}

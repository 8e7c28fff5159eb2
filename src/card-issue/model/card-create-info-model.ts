/*
 * Makes the short list of terms for a card's first step, keeping the fixed order below and leaving
 * out each term for which the bank sent nothing.
 */
import { CardOrderProduct, feeText } from './card-order-product';

export interface CardTerm {
  name: string;
  value: string;
  /** A name in the icon sprite. */
  icon: string;
}

/** What the first step tells of a card. */
export class CardCreateInfoModel {
  readonly name?: string;
  readonly cardLogoUrl?: string;
  readonly items: readonly CardTerm[];

  constructor(product: CardOrderProduct) {
    const { ADVANTAGES, CASHBACK, FEE_ISSUE, ISSUE_TARIF, FEE_SERVICE, SERVICE_TARIF } = product;
    this.name = product.CARD_PRODUCT_NAME;
    this.cardLogoUrl = product.LOGO_URL;
    // A fee of "0" is a non-empty string and so stays, as "Бесплатно"; an empty fee is dropped at
    // the end. An empty remark becomes undefined, since `feeText` would otherwise leave a blank
    // behind the price.
    this.items = [
      { name: 'Преимущества', value: ADVANTAGES, icon: 'advantages' },
      {
        name: 'Выпуск карты',
        value: FEE_ISSUE && feeText(FEE_ISSUE, ISSUE_TARIF || undefined),
        icon: 'fee_issue',
      },
      { name: 'Кешбэк', value: CASHBACK, icon: 'exchange_32' },
      {
        name: 'Обслуживание',
        value: FEE_SERVICE && feeText(FEE_SERVICE, SERVICE_TARIF || undefined),
        icon: 'fee_service',
      },
    ].flatMap(({ value, ...term }) => (value ? [{ ...term, value }] : []));
  }
}

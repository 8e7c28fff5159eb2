/*
 * Turns one product record into the rows and addresses that a conditions view can print as they
 * stand. The work is done once, in the constructor, and the result is read-only. Rows of `items`
 * without a value are dropped, so a view needs no check for them.
 */
import { checkLink } from '@bank/core/links/check-link';
import { groupDigits } from '@bank/core/money/amount-text';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { CardOrderProduct, feeText } from './card-order-product';

export interface NamedValue {
  name: string;
  value: string;
}

const CardTypeTitles: Readonly<Record<string, string | undefined>> = {
  virtual: 'Виртуальная',
  plastic: 'Пластиковая',
};

/** The full conditions of a card. */
export class CardProductDetailModel {
  readonly items: readonly NamedValue[];
  readonly limits: readonly NamedValue[];
  /** Without a good address the programme's name is plain text. */
  readonly loyality?: NamedValue & { url?: string };
  readonly cardTariffUrl?: string;

  constructor(product: CardOrderProduct) {
    const { FEE_ISSUE, ISSUE_TARIF, FEE_SERVICE, SERVICE_TARIF, GRANT_PROG } = product;
    // An empty fee skips `feeText` and stays empty; the `flatMap` below then drops its row, as it
    // does for a CARD_TYPE without a title.
    this.items = [
      { name: 'Срок действия', value: product.RELEASE },
      { name: 'Тип карты', value: CardTypeTitles[product.CARD_TYPE ?? ''] },
      { name: 'Выпуск карты', value: FEE_ISSUE && feeText(FEE_ISSUE, ISSUE_TARIF || undefined) },
      {
        name: 'Обслуживание карты в месяц',
        value: FEE_SERVICE && feeText(FEE_SERVICE, SERVICE_TARIF || undefined),
      },
    ].flatMap(({ name, value }) => (value ? [{ name, value }] : []));
    // Daily limits come before monthly ones whatever the reply's order, and rows of another PERIOD
    // are left out.
    this.limits = ['DAY', 'MONTH'].flatMap((period) =>
      rowsOf(product.LIMITS)
        .filter(({ PERIOD }) => PERIOD === period)
        .map(({ TITLE = '', VALUE }) => ({ name: TITLE, value: grouped(VALUE) })),
    );
    this.loyality = GRANT_PROG
      ? { name: 'Программа лояльности', value: GRANT_PROG, url: siteAddress(product.LOAL_PROG) }
      : undefined;
    this.cardTariffUrl = siteAddress(product.TARIF_URL);
  }
}

const siteAddress = (text: string | undefined) => checkLink(text)?.webAddress;

/** The fraction, if any, stays as the bank writes it. */
function grouped(sum: string | number = ''): string {
  // "150000.50" splits into "150000" and "50", and only the first part is grouped. Without a point
  // there is no second part, so the join adds none.
  const [whole, ...fraction] = String(sum).split('.');
  return [groupDigits(whole), ...fraction].join('.');
}

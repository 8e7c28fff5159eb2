/*
 * Turns a product and the client's choices into the pairs of name and value that sum up an order.
 * The constructor lists the possible rows in the order of display, drops those that have nothing
 * to show, and gets the wording of the rest from the functions above it and from `feeText`. Those
 * functions need no model and can be called alone.
 */
import { BranchRecord } from '@bank/cards/model/card-records';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { CardAccountRecord } from './card-accounts';
import { hasFee } from './card-choices';
import { CardDesignRecord, CardOrderProduct, feeText } from './card-order-product';
import { NamedValue } from './card-product-detail-model';

const currencies: Readonly<Record<string, string | undefined>> = {
  '810': 'Рубли',
  '840': 'Доллары',
  '978': 'Евро',
};

/** The currency's name; none for other codes, and for several of them. */
export function makeCurrency(code: string | undefined): string {
  return currencies[code ?? ''] ?? '';
}

/**
 * Whatever is not exactly "plastic" reads as virtual, a missing type too, but the summary leaves
 * the row out when there is no type.
 */
export const cardTypeName = ({ CARD_TYPE }: CardOrderProduct): string =>
  CARD_TYPE === 'plastic' ? 'Пластиковая' : 'Виртуальная';

export function designFee({ DESIGNS }: CardOrderProduct, design?: CardDesignRecord): string {
  return rowsOf(DESIGNS).length && hasFee(design?.FEE) ? `${design?.FEE} ₽` : 'Бесплатно';
}

/** What the client has chosen on the way to the last step. */
export interface CardChoices {
  account?: CardAccountRecord;
  bankBranch?: BranchRecord;
  designCard?: CardDesignRecord;
}

/** An order, summed up before it is sent. */
export class CardCreateConfirmModel {
  readonly items: readonly NamedValue[];

  constructor(
    product: CardOrderProduct,
    { account, bankBranch, designCard }: CardChoices,
    readonly releaseTime?: string,
  ) {
    const { CARD_TYPE, FEE_ISSUE, FEE_SERVICE, PS } = product;
    const hasDesigns = CARD_TYPE === 'plastic' && rowsOf(product.DESIGNS).length > 0;
    // The second entry decides by its truthiness whether the row stays, and the third runs only
    // for rows that stay. A fee of "0" is a non-empty string, so its row is kept and reads
    // "Бесплатно", while an empty fee drops the row.
    const rows: [name: string, isShown: unknown, value: () => string | undefined][] = [
      ['Отделение', bankBranch?.NAME, () => bankBranch?.NAME],
      ['Тип карты', CARD_TYPE, () => cardTypeName(product)],
      ['Платежная система', PS, () => PS],
      ['Выпуск карты', FEE_ISSUE, () => feeText(FEE_ISSUE ?? '', '')],
      ['Обслуживание карты', FEE_SERVICE, () => feeText(FEE_SERVICE ?? '', '')],
      ['Стоимость дизайна карты', hasDesigns, () => designFee(product, designCard)],
      ['Валюта', account?.CURRENCY, () => makeCurrency(account?.CURRENCY)],
      ['Счет', account?.NAME, () => account?.NAME],
    ];
    this.items = rows.flatMap(([name, isShown, value]) =>
      isShown ? [{ name, value: value() ?? '' }] : [],
    );
  }
}

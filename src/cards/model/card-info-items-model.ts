/*
 * Turns a card's view model and its balances into the labelled rows of its details page. All the
 * rows are first written out in the order of display, then those without a value are dropped, so a
 * builder of a row needn't check whether its data is there.
 */
import { formatDate, formatDateDots } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { CardCategoryType } from '@bank/core/products/product-enums';
import { BalanceInfo } from '@bank/products/model/balance-info';
import { CardInfoViewModel } from './card-info-view-model';

export interface CardInfoRow {
  /** The label. */
  text: string;
  /** The row's key. */
  title: string;
  value?: string | number;
  /** The value is an amount in the card's currency. */
  currency?: boolean;
  link?: string;
  /** Offers the secret details. */
  isDetails?: boolean;
}

/** The processing centre ends the name with a word that is not on the card. */
export function nameOnCard({ NameOnCard = '' }: Pick<CardInfoViewModel, 'NameOnCard'>): string {
  // Cuts at the last space: "ANNA MARIA X" becomes "ANNA MARIA". A single word has no space, so
  // lastIndexOf gives -1; Math.max turns that into 0 and the result is empty, where slice(0, -1)
  // would have left the word short of one letter.
  return NameOnCard.slice(0, Math.max(0, NameOnCard.lastIndexOf(' ')));
}

/** The rows of "О карте": those that have a value. A balance of 0 is none. */
export class CardInfoItemsModel {
  readonly items: CardInfoRow[];

  constructor(card: CardInfoViewModel, balance: BalanceInfo = {}) {
    const { Credit, PrimaryAccountNumber: account, IsVirtual } = card;
    const lastAccess = parseDate(card.LastAccess);
    // Links are composed even when the credit or the account is missing; such a row has no value
    // either, so the filter below removes it together with its link.
    const rows: CardInfoRow[] = [
      {
        text: 'Кредитный договор',
        title: 'ContractNO',
        value: Credit?.Model.ContractNo,
        link: `/cabinet/mainpage/credit/${Credit?.Id}`,
      },
      {
        text: 'Доступный баланс счета карты',
        title: 'AvailableBalance',
        value: balance.AvailableBalance,
        currency: true,
      },
      {
        text: 'Общий баланс счета карты',
        title: 'LedgerBalance',
        value: balance.LedgerBalance,
        currency: true,
      },
      {
        text: IsVirtual ? 'Номер карты и CVV2' : 'Номер карты',
        title: 'CardNumber',
        value: card.MaskedPAN,
        isDetails: IsVirtual,
      },
      {
        text: 'Номер счета',
        title: 'AccountNumber',
        value: account,
        link:
          card.Type === CardCategoryType.credit
            ? undefined
            : `/cabinet/mainpage/account/${account}`,
      },
      { text: 'Название карты', title: 'CardTitle', value: card.Title },
      { text: 'Статус', title: 'Status', value: card.Cause },
      { text: 'Тип', title: 'CardType', value: card.TypeTitle },
      { text: 'Имя на карте', title: 'NameOnCard', value: nameOnCard(card) },
      { text: 'Дата открытия', title: 'CreateDate', value: formatDateDots(card.CreateDate) },
      { text: 'Срок действия', title: 'ExpDate', value: card.ExpDateString },
      {
        text: 'Время последнего использования',
        title: 'LastAccess',
        value: lastAccess ? formatDate(lastAccess, 'HH:mm:ss DD.MM.YYYY') : '',
      },
    ];
    // Truthiness decides: undefined, null, '' and 0 go, while a negative balance such as -150
    // keeps its row.
    this.items = rows.filter(({ value }) => value);
  }
}

import { nameAmong } from '@bank/core/products/name-among';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { RadioButtonItemModel } from '@bank/forms/model/radio-button-control-model';
import { CardChoice } from './card-choices';
import { CardOrderProduct, isVirtual } from './card-order-product';

/** An account to which a new card can be tied. */
export interface CardAccountRecord {
  /** Empty for an account that is opened together with the card. */
  ACCOUNT_NO: string;
  NAME?: string;
  ACCOUNT_TYPE?: string;
  /** Codes joined by commas. */
  CURRENCY?: string;
  /** The balance, as the bank writes it. */
  REMAIN?: string | number;
  /** The balance with its currency's sign. */
  SUMM?: string;
}

/** A kind of account that a card of the product can have. */
export interface CardAccountKindRecord {
  CURRENCY?: string;
  ACCOUNT_TYPE?: string;
  /** "true" when one can be opened for the card. */
  IS_NEW_ACC?: string;
}

export interface CardAccountsReply {
  CLIENT_ACCOUNTS?: Rows<CardAccountRecord>;
  CARD_ACCOUNTS?: Rows<CardAccountKindRecord>;
  /** The agreement under which the client may open accounts is in force. */
  ISDKBOCONNECTED?: boolean;
}

/** Always in roubles, whatever the product's currencies. */
export const newAccount: CardAccountRecord = {
  ACCOUNT_NO: '',
  NAME: 'Новый счет для выпуска карты',
  CURRENCY: '810',
};

/** With so many accounts of their own, a client opens no further one for a plastic card. */
const ENOUGH_ACCOUNTS = 3;

const signs: Readonly<Record<string, string | undefined>> = { '810': '₽', '840': '$', '978': '€' };

const codesOf = (currency: string | null | undefined): string[] => (currency ?? '').split(',');

/** The accounts that this card can be tied to, a new one at the end; none when the bank has no kind of account for it. */
export function accountsForCard(
  { CLIENT_ACCOUNTS, CARD_ACCOUNTS, ISDKBOCONNECTED }: CardAccountsReply,
  product: CardOrderProduct,
): CardAccountRecord[] {
  const wanted = codesOf(product.CURRENCY);
  const firstCommon = ({ CURRENCY }: { CURRENCY?: string }) =>
    codesOf(CURRENCY).find((code) => wanted.includes(code));
  const kinds = rowsOf(CARD_ACCOUNTS).filter((kind) => firstCommon(kind) !== undefined);
  if (!kinds.length) return [];

  const names = rowsOf(CLIENT_ACCOUNTS).map(({ NAME }) => NAME);
  const accounts = rowsOf(CLIENT_ACCOUNTS).flatMap((account) => {
    const code = firstCommon(account);
    if (code === undefined) return [];
    const sign = signs[code];
    const remain = String(account.REMAIN ?? '');
    const NAME = nameAmong(names, account.NAME, account.ACCOUNT_NO);
    return [{ ...account, NAME, SUMM: sign && remain && `${remain} ${sign}` }];
  });
  const toOpen = kinds.findLast(({ IS_NEW_ACC }) => IS_NEW_ACC === 'true');
  const isMissing = isVirtual(product)
    ? accounts.every(({ ACCOUNT_TYPE }) => ACCOUNT_TYPE !== toOpen?.ACCOUNT_TYPE)
    : accounts.length < ENOUGH_ACCOUNTS;
  return ISDKBOCONNECTED === true && toOpen && isMissing ? [...accounts, newAccount] : accounts;
}

export function accountTile(account: CardAccountRecord): RadioButtonItemModel<CardChoice> {
  const { ACCOUNT_NO: id, NAME: name = '', SUMM } = account;
  return account === newAccount
    ? new RadioButtonItemModel('Открыть новый счет и привязать к нему карту', { id, name })
    : new RadioButtonItemModel(name, { id, name }, SUMM);
}

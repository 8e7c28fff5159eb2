import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { AccountInfoViewModel } from './account-info-view-model';

export interface AccountInfoRow {
  /** The label. */
  text: string;
  /** The row's key; that of a balance row names its amount in the bank's answer. */
  title:
    | 'AccountNumber'
    | 'AccountType'
    | 'Status'
    | 'AvailableBalance'
    | 'LedgerBalance'
    | 'CreateDate';
  value?: string;
  /** A balance row: its amount comes apart from the list. */
  currency?: boolean;
  copyString?: string;
}

/** The rows of an account's details; those without anything to say are left out. */
export class AccountInfoItemsModel {
  readonly Items: AccountInfoRow[];

  constructor(account: AccountInfoViewModel) {
    const rows: AccountInfoRow[] = [
      {
        text: 'Номер счета',
        title: 'AccountNumber',
        value: account.Number,
        copyString: account.Number,
      },
      { text: 'Тип счета', title: 'AccountType', value: account.TypeTitle },
      { text: 'Статус', title: 'Status', value: account.statusTitle },
      { text: 'Доступный остаток', title: 'AvailableBalance', currency: true },
      { text: 'Полный остаток', title: 'LedgerBalance', currency: true },
      {
        text: 'Дата открытия',
        title: 'CreateDate',
        value: formatDateDots(account.AccountRequisites.CreateDate),
      },
    ];
    this.Items = rows.filter(({ value, currency }) => value || currency);
  }
}

/*
 * Shapes a card's details from two sources: the names, number and expiry come from the bank's row,
 * the balances and currency from the card's model. Either may be absent, which leaves the matching
 * fields undefined or null. The first account of the row becomes the only linked account.
 */
import { rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';
import { CardRecord } from './card-records';

export interface CardLinkedAccountProperties {
  AvailableBalance?: string | null;
  LedgerBalance?: number | null;
  Currency?: number;
  Number?: string;
  Status?: string;
  Title?: string;
  Type?: string;
}

export class CardLinkedAccountModel implements CardLinkedAccountProperties {
  readonly Id?: string;
  readonly AvailableBalance?: string | null;
  readonly LedgerBalance?: number | null;
  readonly Currency?: number;
  readonly Number?: string;
  readonly Status?: string;
  readonly Title?: string;
  readonly Type?: string;

  constructor(record: { Pid?: { Number?: string }; Properties?: CardLinkedAccountProperties }) {
    // Id comes last, so it wins over an Id among the properties. Without properties nothing is
    // copied, not even the number.
    if (record.Properties) Object.assign(this, record.Properties, { Id: record.Pid?.Number });
  }
}

/** What the details take from the card's model. */
interface CardMoney {
  Currency: string;
  Balance?: number | null;
  LedgerBalance?: number | null;
}

/** A card's details, from its row in the bank's list. */
export class CardInfoModel {
  readonly CustomerName?: string;
  readonly NameOnCard?: string;
  /** The hashed number. */
  readonly PAN?: string;
  readonly ExpDateText?: string;
  /** Without its kopecks; the linked account has them. */
  readonly LedgerBalance: number | null;
  readonly LinkedAccounts?: CardLinkedAccountModel[];

  constructor(record?: CardRecord, card?: CardMoney) {
    const ledger = card?.LedgerBalance ?? null;
    this.CustomerName = this.NameOnCard = record?.NAMEONCARD ?? undefined;
    this.PAN = record?.HASH_PAN;
    this.ExpDateText = record?.EXPDATE;
    // Cuts towards zero: 1520.75 gives 1520 and -10.75 gives -10. An unknown balance stays null,
    // apart from a real 0.
    this.LedgerBalance = ledger === null ? null : Math.trunc(ledger);

    const account = rowsOf(record?.ACCOUNT)[0]?.ACCOUNTNO;
    // Without an account number LinkedAccounts stays undefined, not an empty list.
    if (!account) return;
    // A balance of 0 becomes "0" and only a missing one null. A currency that is absent, empty or
    // not numeric falls back to 810.
    const Properties = {
      LedgerBalance: ledger,
      AvailableBalance: isNil(card?.Balance) ? null : String(card.Balance),
      Currency: Number(card?.Currency) || 810,
      Number: '',
      Status: '',
      Title: '',
      Type: '',
    };
    this.LinkedAccounts = [new CardLinkedAccountModel({ Pid: { Number: account }, Properties })];
  }
}

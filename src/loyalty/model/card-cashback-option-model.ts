import { parseDate } from '@bank/core/dates/read-date';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface CardCashbackOptionRecord {
  option_title?: string;
  segment?: string | number | null;
  acct_no?: string;
  acct_name?: string;
  cards?: Rows<{ card_logo?: string }>;
  option_logo?: string;
  option_logo_new?: string;
  current_category_end_date?: string;
  option_rate?: number;
  is_changeable?: boolean;
  card_pan_hash?: string;
}

/** The cashback of one account. */
export class CardCashbackOptionModel {
  /** Markup. */
  readonly Title?: string;
  readonly Segment?: string;
  readonly AccountNo?: string;
  readonly AccountName?: string;
  readonly Cards: { card_logo?: string }[];
  readonly OptionLogo?: string;
  /** Of the category chosen for the next month. */
  readonly OptionLogoNewMonth?: string;
  readonly CategoryDateThrough: Date | null;
  /** In percent. */
  readonly OptionRate?: number;
  /** A category can be chosen. */
  readonly IsChangeable: boolean;
  /** Only where the account has a single card. */
  readonly SingleCardHashPanForAccount?: string;

  constructor(record: CardCashbackOptionRecord) {
    this.Title = record.option_title;
    this.Segment = record.segment?.toString();
    this.AccountNo = record.acct_no;
    this.AccountName = record.acct_name;
    this.Cards = rowsOf(record.cards);
    this.OptionLogo = record.option_logo;
    this.OptionLogoNewMonth = record.option_logo_new;
    this.CategoryDateThrough = parseDate(record.current_category_end_date);
    this.OptionRate = record.option_rate;
    this.IsChangeable = !!record.is_changeable;
    this.SingleCardHashPanForAccount = record.card_pan_hash;
  }

  /** Nothing for a list that is missing or empty. */
  static prepareData(list: Rows<CardCashbackOptionRecord>): CardCashbackOptionModel[] | undefined {
    const records = rowsOf(list);
    return records.length
      ? records.map((record) => new CardCashbackOptionModel(record))
      : undefined;
  }
}

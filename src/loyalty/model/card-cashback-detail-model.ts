/*
 * Turns the bank's record of one account's cashback into a read-only model with the names the
 * pages use. The three lists pass through `rowsOf`, so a list that is missing in the record
 * becomes an empty one. Two small helpers convert the parts that the lists have in common, and the
 * constructor adds to each entry what is particular to its list.
 */
import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

interface OptionRecord {
  option_title?: string;
  option_logo?: string;
  rate?: number;
}

/**
 * The part shared by the cards in `bonuses` and in `expenses`.
 */
interface CardRecord {
  card?: string;
  card_logo?: string;
  card_pan_hash?: string;
}

export interface CardCashbackDetailRecord {
  options?: Rows<OptionRecord & { month: number; is_changeable?: boolean }>;
  bonuses?: Rows<CardRecord & { bonus?: number; bonus_limit?: number }>;
  expenses?: Rows<CardRecord & { expense_sum?: number }>;
  acct_name?: string;
  default_option?: OptionRecord;
}

export interface CashbackOption {
  OptionTitle?: string;
  OptionLogo?: string;
  /** In percent. */
  OptionRate?: number;
}

export interface MonthOption extends CashbackOption {
  /** From 1 for January. */
  Month: number;
  IsChangeable: boolean;
}

export interface CashbackCard {
  CardNo?: string;
  CardLogo?: string;
  /**
   * Passed back as `hashPan` when the details are asked for this card alone.
   */
  HashPan?: string;
}

/** The cashback of one account in detail: its categories by month, and its cards. */
export class CardCashbackDetailModel {
  readonly Options: MonthOption[];
  /** The cards that earn bonuses. */
  readonly BonusesCards: (CashbackCard & { BonusAmount: number; BonusLimit: number })[];
  /** The cards that earn none until so much more is spent. */
  readonly ExpensesCards: (CashbackCard & { ExpenseSum: number })[];
  readonly AccountName?: string;
  readonly BaseOption: CashbackOption;

  constructor(record: CardCashbackDetailRecord) {
    // A month that arrives as the text "3" becomes the number 3, and a missing `is_changeable`
    // becomes `false`.
    this.Options = rowsOf(record.options).map((option) => ({
      ...optionOf(option),
      Month: Number(option.month),
      IsChangeable: !!option.is_changeable,
    }));
    this.BonusesCards = rowsOf(record.bonuses).map((card) => ({
      ...cardOf(card),
      BonusAmount: parseAmount(card.bonus),
      BonusLimit: parseAmount(card.bonus_limit),
    }));
    this.ExpensesCards = rowsOf(record.expenses).map((card) => ({
      ...cardOf(card),
      ExpenseSum: parseAmount(card.expense_sum),
    }));
    this.AccountName = record.acct_name;
    // Without a default option this is still an object, with its fields undefined, so a reader
    // need not check for its presence.
    this.BaseOption = optionOf(record.default_option ?? {});
  }
}

/**
 * Picks its fields by name, so `month` and `is_changeable` do not slip into the spread result
 * under the bank's names.
 */
function optionOf({ option_title, option_logo, rate }: OptionRecord): CashbackOption {
  return { OptionTitle: option_title, OptionLogo: option_logo, OptionRate: rate };
}

function cardOf({ card, card_logo, card_pan_hash }: CardRecord): CashbackCard {
  return { CardNo: card, CardLogo: card_logo, HashPan: card_pan_hash };
}

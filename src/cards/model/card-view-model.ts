/*
 * Takes a snapshot of a `CardModel` for display, working out titles, the short expiry date, both
 * spellings of the contract and the picture addresses once, in the constructor. The status flags
 * are plain readonly copies: a later `setStatuses` on the model doesn't reach a view model already
 * made, so a new one has to be built. Of the fields declared here, only `CreditDebtBalance` is
 * observable and meant to be filled in afterwards.
 */
import { AccountRequisitesModel } from '@bank/accounts-deposits/model/account-requisites-model';
import { formatMonthYearShort } from '@bank/core/dates/date-format-utils';
import { capitalize } from '@bank/core/money/text-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { tariffAddress } from '@bank/products/model/product-resources';
import { ProductViewModel } from '@bank/products/model/product-view-model';
import { CardModel, defaultCardPicture } from './card-model';

/**
 * The keys are in lower case because `CardModel` lowers both the type and the host type before
 * they are looked up.
 */
const categoryWords: Record<string, string | undefined> = {
  credit: 'кредитная',
  debit: 'дебетовая',
  school: 'школьная',
};

const hostTypeWords: Record<string, string | undefined> = {
  plastic: 'пластиковая',
  virtual: 'виртуальная',
  external: 'сторонняя',
};

/** A card as lists, tiles and pickers show it. */
export class CardViewModel extends ProductViewModel<CardModel> {
  readonly ExpDate?: Date;
  /** MM/YY, or empty. */
  readonly ExpDateShort: string;
  /** A member of `CardCategoryType`. */
  readonly Type?: string;
  /** "Дебетовая / Пластиковая" */
  readonly TypeTitle: string;
  readonly MaskedPAN?: string;
  PrimaryAccountNumber?: string;
  FormattedNumber?: string;
  readonly PcState: string;
  readonly AccountRequisites: AccountRequisitesModel | null;
  readonly Open: boolean;
  readonly Blocked: boolean;
  readonly Closed: boolean;
  readonly Ordered: boolean;
  readonly Cause: string;
  readonly Loyalty?: unknown;
  readonly ReissueBranch?: string;
  readonly ReissueBranchTime?: string;
  readonly ReissueReady: string;
  readonly ReissueRemark?: string;
  readonly NotificationsStatus?: number;
  readonly CashbackProgId?: string | number;
  readonly Brand: string;
  /**
   * Comes from the shared product resources, not from the model's own `UrlTariff`.
   */
  readonly UrlTariff = tariffAddress();
  /** The identifier of a credit card's loan, with "+" for "plus". */
  readonly Contract?: string;
  /** The same as it stands in addresses. */
  readonly ContractDigits?: string;
  /** What is owed on a credit card; a screen puts it here. */
  @tracked accessor CreditDebtBalance: number | null | undefined;

  constructor(model: CardModel) {
    super(model);
    this.ExpDate = model.ExpDate;
    this.ExpDateShort = formatMonthYearShort(model.ExpDate);
    this.Type = model.Type;
    // "debit" with "virtual" gives "Дебетовая / Виртуальная". A type without a word becomes an
    // empty array, which `flatMap` removes, so "other" with "plastic" gives just "Пластиковая"
    // with no stray slash, and two unknown types give an empty title.
    this.TypeTitle = [categoryWords[model.Type ?? ''], hostTypeWords[model.HostDataType ?? '']]
      .flatMap((word) => capitalize(word) ?? [])
      .join(' / ');
    this.MaskedPAN = model.MaskedPAN;
    this.PrimaryAccountNumber = model.PrimaryAccountNumber;
    this.FormattedNumber = model.FormattedNumber;
    this.PcState = model.PcState;
    this.AccountRequisites = model.AccountRequisites;
    this.Open = model.Open;
    this.Blocked = model.Blocked;
    this.Closed = model.Closed;
    this.Ordered = model.Ordered;
    this.Cause = model.Cause;
    this.Loyalty = model.Loyalty;
    this.ReissueBranch = model.ReissueBranch;
    this.ReissueBranchTime = model.ReissueBranchTime;
    this.ReissueReady = model.ReissueReady;
    this.ReissueRemark = model.ReissueRemark;
    this.NotificationsStatus = model.NotificationsStatus;
    this.CashbackProgId = model.CashbackProgId;
    this.Brand = model.Brand?.toLowerCase() ?? '';
    // The replacement runs before the lower-casing and touches only the first "plus" in lower
    // case: "A1plus2" becomes "a1+2", but "A1PLUS2" becomes "a1plus2".
    this.Contract = model.Contract?.replace('plus', '+').toLowerCase();
    this.ContractDigits = model.Contract?.toLowerCase();

    const builtIn = defaultCardPicture();
    // The built-in picture belongs to the application, not to the bank's server, so it is used as
    // it stands. Other paths are resolved by `bankAddress`, and the built-in picture steps in
    // where that yields no address.
    this.ImageSrc = model.Image === builtIn ? builtIn : (bankAddress(model.Image) ?? builtIn);
    this.ImageSrcDefault = bankAddress(model.ImageDefault) ?? builtIn;
    // The small picture has no fallback here and may be without an address; only its default below
    // ends in the built-in one.
    this.ImageSmallSrc = bankAddress(model.Image_S);
    this.ImageSmallSrcDefault = bankAddress(model.ImageDefault_S) ?? builtIn;
  }

  /**
   * The first overload promises a list for a list, so only callers whose models may be missing
   * have to deal with undefined.
   */
  static override prepareData(models: readonly CardModel[]): CardViewModel[];
  static override prepareData(models?: readonly CardModel[] | null): CardViewModel[] | undefined;
  static override prepareData(models?: readonly CardModel[] | null) {
    return models?.map((model) => new CardViewModel(model));
  }
}

/*
 * Turns the bank's record of a card into the product model that `CardViewModel` is later built
 * from. The constructor fills the base product first, then maps the processing centre's state code
 * to a status, and derives the flags and their wording from that status. The other fields are
 * copied or parsed once from the same record. Details of the card come in a second step, through
 * `AddCardInfoModel`, which attaches them and marks the card as full.
 */
import { AccountRequisitesModel } from '@bank/accounts-deposits/model/account-requisites-model';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { ProductGroup, ProductStatus } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { defaultPicture } from '@bank/products/model/product-resources';
import { CardInfoModel } from './card-info-model';
import { CardAccountRecord, CardRecord, ReissueReasonRecord } from './card-records';

/**
 * Looked up by the text of the code. No code here leads to `closed`, `expired`, `declared` or
 * `referral`, although `statusDictionary` has words for them and `setStatuses` sorts the first
 * three into flags.
 */
const statusOfState: Record<string, ProductStatus | undefined> = {
  0: ProductStatus.inactive,
  1: ProductStatus.open,
  2: ProductStatus.lost,
  3: ProductStatus.stolen,
  4: ProductStatus.restricted,
  5: ProductStatus.vip,
  6: ProductStatus.domestic,
  8: ProductStatus.compromised,
  C: ProductStatus.ordered,
};

/** The application's own picture of a card, the same for every brand. */
export function defaultCardPicture(): string {
  return defaultPicture('card-default.png');
}

export class CardModel extends ProductModel {
  /**
   * Keyed by the value of the status, not by the bank's state code. A status without a word here
   * is shown as it stands.
   */
  static readonly statusDictionary: Readonly<Record<string, string | undefined>> = {
    inactive: 'Неактивна',
    open: 'Открыта',
    lost: 'Потеряна',
    stolen: 'Украдена',
    restricted: 'Ограничена',
    vip: 'VIP',
    domestic: 'Open Domestic',
    compromised: 'Скомпрометирована',
    closed: 'Закрыта',
    referral: 'Заблокирована до выяснения причин',
    declared: 'Не издана',
    expired: 'Истек срок действия',
    ordered: 'Заказана',
  };

  /**
   * `declare` narrows the type without creating a field, so what the base constructor stored isn't
   * reset to undefined once `super` returns.
   */
  declare Id: string;
  /**
   * Assigned only after `super` has returned, so the base constructor can't see this value.
   */
  override GroupName = 'card';
  /** The hashed number, as `Id`. */
  readonly PAN: string;
  readonly MaskedPAN?: string;
  readonly ExpDate?: Date;
  readonly Brand?: string;
  /** The account that holds its money. */
  readonly PrimaryAccountNumber?: string;
  /** Of a credit card: the identifier of its loan. */
  readonly Contract?: string;
  /**
   * The four flags are written together by `setStatuses`. Their lists don't overlap, so it raises
   * at most one of them; `referral` raises none.
   */
  @tracked accessor Open = false;
  @tracked accessor Blocked = false;
  @tracked accessor Closed = false;
  @tracked accessor Ordered = false;
  /** The status in words. */
  @tracked accessor Cause = '';
  /** "plastic", "virtual" or "external". */
  readonly HostDataType?: string;
  readonly Reason: unknown[];
  readonly UrlTariff?: string;
  IsBlocked: boolean | null = null;
  readonly PcState: string;
  readonly AccountRequisites: AccountRequisitesModel | null;
  readonly CreateDate: Date | null;
  Name?: string;
  readonly CashbackProgId?: string | number;
  readonly MBR?: string | number;
  readonly Loyalty?: unknown;
  readonly ReasonReissue: ReissueReasonRecord[];
  readonly ReissueOption?: string | number;
  readonly ReissueTime?: string;
  readonly ReissueBranch?: string;
  readonly ReissueBranchTime?: string;
  /** DD.MM.YYYY, or empty. */
  readonly ReissueReady: string;
  readonly ReissueRemark?: string;
  readonly NotificationsStatus?: number;

  CardInfo?: CardInfoModel;
  /** Carries `CardInfo`. */
  Full?: boolean;
  @tracked accessor LedgerBalance: number | null | undefined;
  VirtualCardCvv?: string;

  constructor(record: CardRecord) {
    // The currency is that of the first account alone. Without one, `parseInt` gives NaN and `||
    // 810` steps in, while "643" stays 643. The picture also falls back with `||`, so an empty
    // address is replaced by the built-in card just as a missing one is.
    super({
      id: record.HASH_PAN,
      number: record.PAN,
      formattedNumber: record.PAN,
      balance: null,
      currency: Number.parseInt(String(rowsOf(record.ACCOUNT)[0]?.REQUSITS?.CURRENCY), 10) || 810,
      status: record.PCSTATE?.DESCR,
      type: record.TYPE?.toLowerCase() ?? '',
      title: record.NAME,
      info: record.NAME,
      group: ProductGroup.card,
      imageUrl: record.IMAGE?.URL || defaultCardPicture(),
      imageUrlDefault: record.IMAGE?.URL_DEFAULT ?? '',
      imageSmallUrl: record.IMAGE_S?.URL ?? '',
      imageSmallUrlDefault: record.IMAGE_S?.URL_DEFAULT ?? '',
    });
    // The base was given the bank's description as its status. The mapped status replaces it here,
    // and has to be in place before `setStatuses` reads it.
    this.Status = this.getStatus(record.PCSTATE?.STATUS);
    this.setStatuses();
    this.PAN = record.HASH_PAN;
    this.MaskedPAN = record.PAN;
    // The day as the bank wrote it, in whatever time zone the client is.
    this.ExpDate = parseDate(record.EXPDATE?.slice(0, 10)) ?? undefined;
    this.Brand = record.BRAND;
    this.PrimaryAccountNumber = record.PRIMARYACCOUNTNUMBER;
    this.Contract = record.CONTRACT;
    this.HostDataType = record.CARDTYPE?.toLowerCase();
    this.Reason = record.REASON ?? [];
    this.UrlTariff = record.URL_TARIF;
    this.PcState = record.PCSTATE?.DESCR ?? '';
    this.AccountRequisites = this.getAccountInfo(record.ACCOUNT);
    // The whole text goes to the parser, along with any time it holds, unlike `ExpDate`, which
    // keeps the first ten characters.
    this.CreateDate = parseDate(record.CREATEDATE);
    this.Name = record.NAME;
    this.CashbackProgId = record.CASHBACK?.PROGID;
    this.MBR = record.MBR;
    this.Loyalty = record.LOYALTY;
    this.ReasonReissue = rowsOf(record.REASON_REISSUE);
    this.ReissueOption = record.REISSUE_OPTION;
    this.ReissueTime = record.REISSUE_TIME;
    this.ReissueBranch = record.REISSUE_BRANCH;
    this.ReissueBranchTime = record.REISSUE_BRANCHTIME;
    this.ReissueReady = formatDateDots(parseDate(record.REISSUE_READY));
    this.ReissueRemark = record.REISSUE_REMARK;
    this.NotificationsStatus = record.SMS_PACKAGE;
  }

  static prepareData(records: Rows<CardRecord>): CardModel[] {
    return rowsOf(records).map((record) => new CardModel(record));
  }

  /** The status of a state in the processing centre; a state that is not known counts as open. */
  getStatus(state?: string): ProductStatus {
    return statusOfState[state ?? ''] ?? ProductStatus.open;
  }

  /** Brings the flags and `Cause` in line with `Status`. */
  setStatuses(): void {
    // The flags don't follow `Status` by themselves: whoever changes it has to call this method
    // again. State "2", for example, became `lost`, so `Blocked` is true and `Cause` reads
    // "Потеряна". Note that `restricted` counts as open and `inactive` as blocked.
    const status = this.Status ?? '';
    this.Open = ['open', 'compromised', 'domestic', 'vip', 'restricted'].includes(status);
    this.Blocked = ['lost', 'stolen', 'inactive', 'declared'].includes(status);
    this.Closed = ['closed', 'expired'].includes(status);
    this.Ordered = status === 'ordered';
    this.Cause = CardModel.statusDictionary[status] ?? status;
  }

  /**
   * Doesn't check that the details belong to this card; the caller has to pass the matching ones.
   */
  AddCardInfoModel(info: CardInfoModel): void {
    this.CardInfo = info;
    this.Full = true;
  }

  /**
   * Takes the first account and ignores the rest; without accounts the result is null. `REQUSITS`
   * is spread last, so an `ACCOUNTNO` inside it would win over the account's own, and a missing
   * `REQUSITS` adds nothing.
   */
  getAccountInfo(accounts: Rows<CardAccountRecord>): AccountRequisitesModel | null {
    const [first] = rowsOf(accounts);
    return first
      ? new AccountRequisitesModel({ ACCOUNTNO: first.ACCOUNTNO, ...first.REQUSITS })
      : null;
  }
}

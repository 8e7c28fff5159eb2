/*
 * Turns a row of the bank's account list into the product model that the rest of the code works
 * with. The constructor fills what the list knows and leaves the balances null, to be set later by
 * those who ask for them. Linking cards is a second step: `linkCards` needs the client's cards,
 * and until it runs `LinkedCards` and `HasBlockCard` stay undefined.
 */
import { CardModel } from '@bank/cards/model/card-model';
import { ProductGroup, ProductStatus, ProductType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import {
  TransactionTypeModel,
  TransactionTypeRecord,
} from '@bank/core/products/transaction-type-model';
import { tracked } from '@bank/core/reactive/tracked';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { defaultPicture } from '@bank/products/model/product-resources';
import { AccountInfoModel } from './account-info-model';
import { AccountRequisitesModel, AccountRequisitesRecord } from './account-requisites-model';

export interface AccountRecord {
  ACCOUNTNO: string;
  /** Absent for roubles. */
  CURRENCY?: string | number;
  TYPE?: string;
  TITLE?: string;
  STATUS?: string;
  TRANSACTONTYPE?: TransactionTypeRecord;
  URL_TARIF?: string;
  REQUSITS?: AccountRequisitesRecord | null;
  SMS_PACKAGE?: number;
  CARD?: Rows<{ HASH_PAN?: string }>;
}

/** A dictionary of the platform: titles by their codes. */
export type CodeTitles = Readonly<Record<string, string>>;

/**
 * Only these two texts become a `ProductStatus`; other texts pass through unchanged.
 */
const statuses: Record<string, ProductStatus | undefined> = {
  'Первичный открытый': ProductStatus.openPrimary,
  Открытый: ProductStatus.open,
};

/** A current account. Its balance is not part of the list: `ProductCache` asks for it. */
export class AccountModel extends ProductModel {
  /**
   * `declare` narrows the type without creating a field, which could otherwise overwrite the value
   * set by the base constructor.
   */
  declare Id: string;
  override GroupName = 'account';
  override TransactonType: TransactionTypeModel;
  @tracked accessor LedgerBalance: number | null | undefined = null;
  FullTitleForSelects?: string;
  /**
   * Null, not an empty array, when the record names no card.
   */
  readonly LinkedCardsId: string[] | null;
  readonly UrlTariff?: string;
  Requisites: AccountRequisitesModel;
  readonly NotificationsStatus?: number;
  HasHostData?: boolean;

  /** Those of its cards that the client can see. */
  LinkedCards?: CardModel[];
  HasBlockCard?: boolean;
  AccountInfo?: AccountInfoModel;
  /** Carries `AccountInfo` and the dictionaries. */
  Full?: boolean;
  typeDictionary?: CodeTitles;
  statusDictionary?: CodeTitles;

  constructor(record: AccountRecord) {
    // A missing currency parses to NaN and falls back to 810, while "840" gives 840.
    super({
      id: record.ACCOUNTNO,
      number: record.ACCOUNTNO,
      formattedNumber: record.ACCOUNTNO,
      balance: null,
      currency: Number.parseInt(String(record.CURRENCY), 10) || 810,
      title: record.TITLE,
      info: record.TITLE,
      type: record.TYPE === 'Расчетный' ? ProductType.checking : record.TYPE,
      status: ProductStatus.open,
      group: ProductGroup.account,
      imageUrl: defaultPicture('account-default.png'),
    });
    // Entries without a `HASH_PAN` are dropped, so a `CARD` of `[{}]` counts as no cards.
    const cards = rowsOf(record.CARD).flatMap((card) => card.HASH_PAN || []);
    this.AvailableBalance = null;
    this.FullTitleForSelects = record.TITLE;
    this.LinkedCardsId = cards.length ? cards : null;
    this.TransactonType = new TransactionTypeModel(record.TRANSACTONTYPE ?? {});
    this.UrlTariff = record.URL_TARIF;
    this.Requisites = new AccountRequisitesModel(record.REQUSITS ?? undefined);
    // Replaces the open status given to `super`: "Арестован" stays as it is, and a missing status
    // becomes undefined.
    this.Status = statuses[record.STATUS ?? ''] ?? record.STATUS;
    this.NotificationsStatus = record.SMS_PACKAGE;
  }

  static prepareData(records: Rows<AccountRecord>): AccountModel[] {
    return rowsOf(records).map((record) => new AccountModel(record));
  }

  /** Picks its own out of all the client's cards. */
  linkCards(cards: readonly CardModel[]): void {
    if (!this.LinkedCardsId) return;
    // Keeps the order of `LinkedCardsId`; an id without a visible card yields nothing.
    this.LinkedCards = this.LinkedCardsId.flatMap(
      (id) => cards.find((card) => card.Id === id && card.Visible) ?? [],
    );
    // With three ids and two visible cards, 2 < 3 marks the account as having a card that the
    // client can't see.
    this.HasBlockCard = this.LinkedCards.length < this.LinkedCardsId.length;
  }
}

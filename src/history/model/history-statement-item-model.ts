/*
 * Builds the rows of a list from two sources, the items of the history and the operations of a
 * statement. An item first gets its menus and then its fields, its transfer type and, at the end,
 * its search words. A statement's operation comes with its texts ready and gets neither menus nor
 * search words. `HistoryFilterModel` later reads `Type`, `TransferType`, `DocDate` and
 * `searchKeywordGroup`, so a change in how these are filled changes what a filter lets through.
 */
import { isValidDate } from '@bank/core/dates/calendar';
import { transferKind } from '@bank/operations/transfer-kinds';
import { ActionButtonEntry } from '@bank/ui-kit/result/action-button-entry';
import { withoutEmpty } from './details-table-row';
import { HistoryItemModel } from './history-item-model';
import { HistoryTokenType } from './history-token-type';
import { OperationActionMenuItemModel } from './operation-action-menu-item-model';
import { documentMenu, swipeMenu } from './operation-menus';
import { StatementOperationModel } from './statement-operation-model';

type ByName<Value> = Readonly<Partial<Record<string, Value>>>;

/**
 * Partial on purpose of the lookup: a token type without an entry gives undefined, which
 * `getStringTokenType` turns into an empty text.
 */
const kindNames: ByName<string> = {
  [HistoryTokenType.payment]: 'Платеж вендору',
  [HistoryTokenType.vendorPayment]: 'Платеж вендору',
  [HistoryTokenType.transfer]: 'Перевод',
  [HistoryTokenType.paymentOrder]: 'Перевод по реквизитам',
  [HistoryTokenType.transfernspk]: 'Перевод по номеру телефона',
};

export interface HistoryRowRecord {
  Id?: string;
  DocDate?: Date;
  Comment?: string;
  Status?: { Status?: string };
}

/** An operation of the history as a row of a list; receipts take their rows' values from it, too. */
export class HistoryStatementItemModel {
  Id?: string;
  Title?: string;
  Description?: string;
  Amount?: number;
  Currency?: string;
  DocDate?: Date | null;
  ExecutionDateTime?: Date | null;
  /** The token type; of a statement's operation, its category. */
  Type?: string;
  Status?: string;
  TransferType?: string;
  PrintableTransferType?: string;
  ImageType?: string;
  SourceAccount?: string;
  VendorAccount?: string;
  Comment?: string;
  PANMasked?: string;
  IS_BUDGET_PAYMENT?: boolean | string;
  Alias?: string;
  AliasType?: string;
  PayeeName?: string;
  PayeeBankTitle?: string;
  ExternalTranId?: string;
  TransactionType?: string | number;
  MCC?: string;
  MCCTitle?: string;
  Location?: string;
  TransactionAmount?: number;
  TransactionCurrency?: string;
  ApprovalCode?: string;
  /** The texts in which a search looks. */
  searchKeywordGroup: string[] = [];
  Actions: ActionButtonEntry[] = [];
  additionalActions?: OperationActionMenuItemModel[];

  /**
   * Both `prepare` methods call it without a record and fill the row afterwards. With a record,
   * the comment serves as the title.
   */
  constructor(record?: HistoryRowRecord) {
    if (!record) return;
    this.Id = record.Id;
    this.DocDate = record.DocDate;
    this.Title = record.Comment;
    this.Status = record.Status?.Status;
  }

  /**
   * The overloads spare a caller with a certain list the check for undefined; a null or absent
   * list gives undefined, not an empty array.
   */
  static prepareDtoTransaction(items: readonly HistoryItemModel[]): HistoryStatementItemModel[];
  static prepareDtoTransaction(
    items?: readonly HistoryItemModel[] | null,
  ): HistoryStatementItemModel[] | undefined;
  static prepareDtoTransaction(
    items?: readonly HistoryItemModel[] | null,
  ): HistoryStatementItemModel[] | undefined {
    return items?.map((item) => {
      const row = new HistoryStatementItemModel();
      row.setActions(item);
      row.fromDtoTransaction(item);
      return row;
    });
  }

  static prepareDataStatement(
    operations?: readonly StatementOperationModel[] | null,
  ): HistoryStatementItemModel[] | undefined {
    return operations?.map((operation) => {
      const row = new HistoryStatementItemModel();
      row.fromDtoStatement(operation);
      return row;
    });
  }

  fromDtoTransaction(item: HistoryItemModel): void {
    this.Id = item.Id;
    // An empty comment gets the placeholder too. `Comment` below keeps the original, so a search
    // doesn't find rows by the placeholder.
    this.Title = item.Comment || 'Без описания';
    this.Amount = item.Amount;
    this.setTransferType(item);
    // Plain transfers alone name their direction: "Перевод" and "на карту" make "Перевод на
    // карту". The name of a transfer by phone number already tells how it was made.
    const isTransfer = item.TokenType === HistoryTokenType.transfer;
    const direction = isTransfer ? this.getStringTransferTyp(item.TransferType) : '';
    this.Description = `${this.getStringTokenType(item.TokenType)} ${direction}`;
    // An operation whose execution date is missing or invalid is dated by its initiation, so that
    // a filter by period can still pass it. `ExecutionDateTime` is copied below unchanged.
    this.DocDate = isValidDate(item.ExecutionDateTime)
      ? item.ExecutionDateTime
      : item.InitiatorDateTime;
    this.Currency = item.Currency;
    this.Status = item.Status;
    this.SourceAccount = item.SourceAccount;
    this.VendorAccount = item.VendorAccount;
    this.Comment = item.Comment;
    this.PANMasked = item.PANMasked;
    this.ExecutionDateTime = item.ExecutionDateTime;
    this.IS_BUDGET_PAYMENT = item.IS_BUDGET_PAYMENT;
    this.Alias = item.Alias;
    this.AliasType = item.AliasType;
    this.PayeeName = item.PayeeName;
    this.PayeeBankTitle = item.PayeeBankTitle;
    this.ExternalTranId = item.ExternalTranId;
    this.TransactionType = item.TransactionType;
    this.Type = item.TokenType;
    // Has to come last, as it reads `Type`, `Comment` and `VendorAccount` set above.
    this.setSearchKeywords();
  }

  /**
   * `searchKeywordGroup` stays empty here, so any search text in `HistoryFilterModel` leaves such
   * a row out.
   */
  fromDtoStatement(operation: StatementOperationModel): void {
    this.Id = operation.Id;
    this.Amount = operation.Amount;
    this.Description = operation.Description;
    this.Title = operation.Title;
    this.DocDate = operation.ExecutionDateTime;
    this.Currency = operation.Currency;
    this.Type = operation.MCCTitle;
    this.Status = operation.Status;
    this.Comment = operation.Comment;
    this.MCC = withoutEmpty(operation.MCC);
    this.MCCTitle = withoutEmpty(operation.MCCTitle);
    this.Location = operation.Location;
    this.PANMasked = operation.PANMasked;
    this.TransactionAmount = operation.TransactionAmount;
    this.TransactionCurrency = operation.TransactionCurrency;
    this.ApprovalCode = operation.ApprovalCode;
  }

  /**
   * A payment order alone passes true to `documentMenu`, and a transfer by phone number alone
   * passes false to `swipeMenu`, which leaves it with "Повторить" and no template.
   */
  setActions({ TokenType }: HistoryItemModel): void {
    this.Actions = documentMenu(TokenType === HistoryTokenType.paymentOrder);
    this.additionalActions = swipeMenu(TokenType !== HistoryTokenType.transfernspk);
  }

  /**
   * The raw type is kept even when `transferKind` doesn't know it, since the filter compares it;
   * the printable name is then empty and there is no image.
   */
  setTransferType(item: HistoryItemModel): void {
    const kind = transferKind(item.TransferType);
    this.TransferType = item.TransferType;
    this.PrintableTransferType = kind?.name ?? '';
    this.ImageType = kind?.image;
  }

  /**
   * A payment can be found by its comment or its vendor account, the other listed kinds by their
   * comment. Any other type gets no words. Absent and empty texts are dropped, so a payment
   * without a comment keeps just its account.
   */
  setSearchKeywords(): void {
    const { payment, transfer, transfernspk, paymentOrder } = HistoryTokenType;
    const words: ByName<(string | undefined)[]> = {
      [payment]: [this.Comment, this.VendorAccount],
      [transfer]: [this.Comment],
      [transfernspk]: [this.Comment],
      [paymentOrder]: [this.Comment],
    };
    this.searchKeywordGroup = (words[this.Type ?? ''] ?? []).filter(Boolean).map(String);
  }

  getStringTokenType(tokenType: string | undefined): string {
    return kindNames[tokenType ?? ''] ?? '';
  }

  getStringTransferTyp(transferType: string | undefined): string {
    return transferKind(transferType)?.direction ?? '';
  }
}

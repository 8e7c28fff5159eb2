/*
 * Flattens the raw elements of the platform's history into operations that the row models read.
 * The constructor parses the dates, turns the sign of the amount and merges the two names of a
 * vendor payment, while `transferTypeOf` settles the kind of transfer. `prepareData` does this for
 * a whole reply.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { TransferType } from '@bank/operations/transfer-type';
import { HistoryElement, HistoryProperties } from './history-records';
import { HistoryTokenType } from './history-token-type';

/** One operation of a list of the platform's history. */
export class HistoryItemModel {
  Id?: string;
  /** With its sign reversed: what the client has paid is below zero. */
  Amount?: number;
  Comment?: string;
  Currency?: string;
  ExecutionDateTime?: Date | null;
  InitiatorDateTime?: Date | null;
  Status?: string;
  TransactionType?: string | number;
  TokenType?: string;
  TransferType?: string;
  SourceAccount?: string;
  Alias?: string;
  AliasType?: string;
  PayeeName?: string;
  PayeeBankId?: string;
  PayeeBankTitle?: string;
  ExternalTranId?: string;
  VendorAccount?: string;
  PANMasked?: string;
  IS_BUDGET_PAYMENT?: boolean | string;
  MessageToPayee?: string;

  constructor(element?: HistoryElement | null, defaultTransferType?: string) {
    const from = element?.Properties;
    // An element without properties gives an empty operation instead of an error.
    if (!from) return;
    this.Id = from.Id;
    // 150 becomes -150. Subtracting from zero keeps a zero amount at 0, where a unary minus would
    // make it -0.
    this.Amount = 0 - parseAmount(from.Amount);
    this.Comment = from.Comment;
    this.Currency = from.Currency;
    this.ExecutionDateTime = parseDate(from.ExecutionDateTime);
    this.InitiatorDateTime = parseDate(from.InitiatorDateTime);
    this.Status = from.Status;
    this.TransactionType = from.TransactionType;
    // From here on the rows and the filter meet one name for vendor payments, "payment".
    this.TokenType =
      from.TokenType === HistoryTokenType.vendorPayment ? HistoryTokenType.payment : from.TokenType;
    this.TransferType = transferTypeOf(from, defaultTransferType);
    this.SourceAccount = from.SourceAccount;
    this.Alias = from.Alias;
    this.AliasType = from.AliasType;
    this.PayeeName = from.PayeeName;
    this.PayeeBankId = from.PayeeBankId;
    this.PayeeBankTitle = from.PayeeBankTitle;
    this.ExternalTranId = from.ExternalTranId;
    this.VendorAccount = from.VendorAccount;
    this.PANMasked = from.MaskedPAN;
    this.IS_BUDGET_PAYMENT = from.IS_BUDGET_PAYMENT;
    this.MessageToPayee = from.MessageToPayee;
  }

  static prepareData(list: Rows<HistoryElement>, defaultTransferType?: string): HistoryItemModel[] {
    return rowsOf(list).map((element) => new HistoryItemModel(element, defaultTransferType));
  }
}

/**
 * The order matters: a transfer by phone number is recognised by its token first, so it becomes
 * TransferNspk even if the record says "ToCard". Otherwise the record's own type wins, then the
 * caller's default, and a plain transfer with neither counts as one to a card. An empty text
 * counts as missing.
 */
function transferTypeOf(from: HistoryProperties, byDefault?: string): string | undefined {
  if (from.TokenType === HistoryTokenType.transfernspk) return TransferType.TransferNspk;
  const isTransfer = from.TokenType === HistoryTokenType.transfer;
  return from.TransferType || byDefault || (isTransfer ? TransferType.ToCard : undefined);
}

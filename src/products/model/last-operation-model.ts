/*
 * Turns an operation into the texts and picture key that a product's tile shows. A record of the
 * history is read by the constructor; a deposit's operation is read by a separate method, called
 * on a model made without a record. Both paths replace a missing amount with 0 and a missing
 * currency with '810'.
 */
import { formatTimeDate } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { operationIconKind } from '@bank/core/utils/operation-icon';

/** What a tile reads of an operation of the history. */
export interface LastOperationRecord {
  Title?: string;
  Description?: string;
  MCCTitle?: string;
  Amount?: number;
  Currency?: string;
  ExecutionDateTime?: Date | string | null;
  DocDate?: Date | string | null;
  InitiatorDateTime?: Date | string | null;
  OperCode?: number;
  Status?: string;
  Statustitle?: string;
  SourceTokenType?: string;
  SourceTokenId?: string;
  CardPANMasked?: string;
}

export interface LastDepositOperation {
  Title?: string;
  Amount?: number;
  Date?: Date | null;
  Currency?: number | string;
}

/** The picture of an operation of which only the amount is known. */
export function directionImage(amount = 0): 'incoming-operation' | 'expense-operation' {
  // Zero and a missing amount count as an expense.
  return amount > 0 ? 'incoming-operation' : 'expense-operation';
}

/** A product's last operation as its tile shows it. */
export class LastOperationModel {
  Title?: string;
  Description?: string;
  Amount?: number;
  Date?: string;
  Currency?: string;
  OperCode?: number;
  ImageType?: string;
  Status?: string;
  Type?: string;
  InitiatorDateTime?: string;
  StatusTitle?: string;
  /** The account, or the card's last digits. */
  OperationSource?: string;

  constructor(record?: LastOperationRecord) {
    // Leaves all fields unset, ready to be filled from a deposit's operation.
    if (!record) return;
    this.Title = record.Title;
    // An empty description also gives way to the category's title, hence the "or" rather than a
    // check for null.
    this.Description = record.Description || record.MCCTitle;
    this.Amount = record.Amount ?? 0;
    // The time of execution wins; the document's date stands in while there is none.
    this.Date = formatTimeDate(parseDate(record.ExecutionDateTime || record.DocDate));
    this.Currency = record.Currency || '810';
    this.OperCode = record.OperCode;
    this.ImageType = operationIconKind(record.OperCode);
    this.Status = record.Status;
    this.Type = record.MCCTitle;
    this.InitiatorDateTime = formatTimeDate(parseDate(record.InitiatorDateTime)) || undefined;
    this.StatusTitle = record.Statustitle;
    this.OperationSource = sourceOf(record);
  }

  fromDepositOperation(operation: LastDepositOperation): this {
    this.Title = operation.Title;
    this.Amount = operation.Amount ?? 0;
    this.Date = formatTimeDate(operation.Date);
    this.Currency = String(operation.Currency || '810');
    // A deposit's operation has no operation code to choose a picture by, so the sign of the
    // amount decides.
    this.ImageType = directionImage(this.Amount);
    return this;
  }
}

function sourceOf(record: LastOperationRecord): string | undefined {
  const { SourceTokenType, SourceTokenId, CardPANMasked } = record;
  if (SourceTokenType === 'account' && SourceTokenId) return SourceTokenId;
  // A masked number ending in 1234 gives "*1234". A card without a masked number, or another type
  // of source, gives undefined.
  return SourceTokenType === 'card' && CardPANMasked ? `*${CardPANMasked.slice(-4)}` : undefined;
}

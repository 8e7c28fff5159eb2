/*
 * Turns a transfer's record into a template: the base class takes the common fields, and this one
 * adds the card's data and a short recipient label.
 */
import { TransferType } from '@bank/operations/transfer-type';
import { TemplateModel, TemplateRecord } from './template-model';

export interface TransferTemplateRecord extends TemplateRecord {
  PAN?: string;
  MaskedPAN?: string;
  AdditionalAttributes?: unknown;
}

/** A transfer's template with its details. */
export class TransferTemplateModel extends TemplateModel {
  PAN?: string;
  MaskedPAN?: string;
  AdditionalAttributes?: unknown;

  constructor(record: TransferTemplateRecord) {
    super(record);
    // A type that the base constructor has set stays.
    this.Type ??= 'transfer';
    this.PAN = record.PAN;
    this.MaskedPAN = record.MaskedPAN;
    this.TransferType = record.TransferType as TransferType | undefined;
    this.AdditionalAttributes = record.AdditionalAttributes;
    this.MainAttribute = recipientOf(record);
  }

  override isDetailedModel(): boolean {
    return true;
  }
}

/** "Карта *1234" or "Счёт *5678". */
export function recipientOf(record: TransferTemplateRecord): string | undefined {
  // Every type but `ToCard`, an unset one too, shows the account. "12345678" gives "Счёт *5678";
  // without a number there is no label.
  const [word, number] =
    record.TransferType === TransferType.ToCard
      ? ['Карта', record.MaskedPAN]
      : ['Счёт', record.AccountNumber];
  return number ? `${word} *${number.slice(-4)}` : undefined;
}

/*
 * Turns a receipt record into the object that the section displays and shares. The constructor
 * parses the times once and derives the short date and the cancellation mark from them. The
 * client's name and number stay unset until `setClient` is called, which also builds the buyer's
 * text out of the fields filled before.
 */
import { formatDateTimeShort } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { SelfEmployedReceiptRecord, SelfEmployedServiceLine } from './records';
import { SelfEmployedUserBankStatusModel } from './user-bank-status-model';

/** One income receipt. */
export class SelfEmployedReceiptModel {
  readonly currency = '810';
  readonly link?: string;
  readonly statementId?: string;
  readonly totalAmount: number;
  readonly receiptId: string;
  readonly operationTime: Date | null;
  /** 09.03.24 14:05 */
  readonly smzCheckDate: string;
  readonly cancelationTime: Date | null;
  /** Also set after a cancellation whose reply does not bring the receipt. */
  @tracked accessor isCancelation = false;
  readonly services: SelfEmployedServiceLine[];
  /** Lists group receipts by it. */
  readonly Date: Date | null;

  clientInfoFio?: string;
  clientInfoInn?: string;
  /** What the buyer is sent. */
  shareInfo = '';

  constructor(record: SelfEmployedReceiptRecord) {
    this.link = record.link;
    this.statementId = record.statementId;
    this.totalAmount = record.totalAmount;
    this.receiptId = record.receiptId;
    this.operationTime = this.Date = parseDate(record.operationTime);
    this.smzCheckDate = formatDateTimeShort(this.operationTime);
    this.cancelationTime = parseDate(record.cancelationTime);
    // Follows from the parsed time alone: when `parseDate` gives null, the receipt counts as not
    // cancelled until the mark is set from outside.
    this.isCancelation = !!this.cancelationTime;
    // Each line is copied, so the model shares no line objects with the record; a record without
    // services gives an empty list.
    this.services = (record.services ?? []).map(({ name, amount, quantity }) => ({
      name,
      amount,
      quantity,
    }));
  }

  /** Names the sender, and writes the text for the buyer anew. */
  setClient({ fio, inn }: SelfEmployedUserBankStatusModel): void {
    this.clientInfoFio = fio;
    this.clientInfoInn = inn;
    // The sum is that of the whole receipt, not of one line.
    const sum = formatMoneyText(this.totalAmount, this.currency);
    this.shareInfo = `Ваш чек от ${this.smzCheckDate}, отправитель: ${fio}, сумма ${sum}, №${this.receiptId}, ${this.link ?? ''}`;
  }
}

/** The operations that the bank allows on an account or deposit: 1 stands for yes. */
export interface TransactionTypeRecord {
  INCOMING?: number;
  OUTGOING?: number;
  PAYMENT?: number;
  INTRABANK?: number;
}

export class TransactionTypeModel {
  readonly Incoming: boolean;
  /** Money may go out to other accounts. */
  readonly Outgoing: boolean;
  /** Payments may be made from it. */
  readonly Payment: boolean;
  readonly Intrabank?: boolean;

  constructor(record: TransactionTypeRecord) {
    this.Incoming = record.INCOMING === 1;
    this.Outgoing = record.OUTGOING === 1;
    this.Payment = record.PAYMENT === 1;
    if (record.INTRABANK) this.Intrabank = record.INTRABANK === 1;
  }
}

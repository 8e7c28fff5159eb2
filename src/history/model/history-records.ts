/** The fields of a payment order, numbered as on the Bank of Russia's form. */
export const PaymentOrderFields = [
  'FIELD_14',
  'FIELD_60',
  'FIELD_104',
  'FIELD_103',
  'NDS_AMOUNT',
  'FIELD_105',
  'FIELD_17',
  'FIELD_15',
  'FIELD_13',
  'FIELD_22',
  'FIELD_109',
  'FIELD_24',
  'FIELD_61',
  'FIELD_16',
  'FIELD_108',
  'FIELD_108_ROLE',
  'FIELD_106',
  'FIELD_101',
  'FIELD_107',
  'FIELD_107_ROLE',
  'NDS_PERCENTAGE',
  'RECIPIENT_TYPE',
  'PAYMENT_DIRECTION',
  'FIELD_482',
] as const;

export type PaymentOrderProperties = Partial<Record<(typeof PaymentOrderFields)[number], string>>;

/** What the platform's history says of an operation in its lists and in its details alike. */
export interface HistoryProperties {
  Id?: string;
  Amount?: number;
  Comment?: string;
  Currency?: string;
  ExecutionDateTime?: string | Date;
  InitiatorDateTime?: string | Date;
  Status?: string;
  TokenType?: string;
  TransactionType?: string | number;
  TransferType?: string;
  SourceAccount?: string;
  /** The payee's phone number of a transfer through the Faster Payments System. */
  Alias?: string;
  AliasType?: string;
  PayeeName?: string;
  PayeeBankId?: string;
  PayeeBankTitle?: string;
  /** The operation's identifier outside the bank. */
  ExternalTranId?: string;
  VendorAccount?: string;
  /** Of a transfer to a card: the card credited. */
  MaskedPAN?: string;
  IS_BUDGET_PAYMENT?: boolean | string;
  MessageToPayee?: string;
}

export interface HistoryElement {
  Pid?: { Id?: string };
  Properties?: HistoryProperties;
}

export interface OperationProperties extends HistoryProperties, PaymentOrderProperties {
  /** The fee of the receiving side. */
  AcquirerFee?: number;
  AcquirerFeeCurrency?: string;
  /** The bank's own fee; `Amount` is without it. */
  IssuerFee?: number;
  IssuerFeeCurrency?: string;
  ApprovalCode?: string;
  BusinessDateTime?: string | Date;
  PAN?: string;
  /** Of a transfer to an account: the account credited. */
  AccountNumber?: string;
  VendorAttributes?: Record<string, string>;
}

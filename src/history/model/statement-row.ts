import { Rows } from '@bank/core/requests/reply-rows';

export interface PaymentRequisite {
  REQUISITNAME?: string;
  REQUISITVALUE?: string;
}

/** One operation of the bank's own statement. */
export interface StatementRow {
  ACCT20?: string;
  ACCTDESCR?: string;
  ACCTFROM?: string;
  ACCTFROMDESCR?: string;
  ACCTTO?: string;
  ACCTTODESCR?: string;
  ACCNO_IN?: string;
  ACCNO_OUT?: string;
  /** With its sign. */
  AMOUNT?: number | string;
  /** The identifier in the vendor-payments service. */
  ANYWAYID?: string;
  APPROVAL?: string;
  /** The identifiers in the bank's back office and in its platform. */
  BACKID?: string | number;
  FRONTID?: string | number;
  VALUEDATE?: string;
  PAN?: string;
  CURRENCY?: string | number;
  NOMINATION?: string;
  IBTRANSACTIONTYPE?: string;
  /** Begins with a slash. */
  ICONURL?: string;
  IS_BUDGET_PAYMENT?: boolean;
  ISREPEAT?: boolean | number | string;
  FEE?: number | string;
  LEGALNAME?: string;
  TERMLOCATION?: string;
  MCC?: string;
  MCCDESCR?: string;
  /** The category shown under the title. */
  ADDINFO?: string;
  MESSAGE?: string;
  OPERTYPE?: string;
  PANFROM?: string;
  PANTO?: string;
  RECIPIENTBANKID?: string;
  RECIPIENTBANKTITLE?: string;
  RECIPIENTFIO?: string;
  RECIPIENTPHONE?: string;
  PAYERBANKTITLE?: string;
  PAYERNAME?: string;
  PAYERINN?: string;
  PAYERFIO?: string;
  PAYERPHONE?: string;
  PAYMENTREQUISITS?: Rows<PaymentRequisite>;
  SIGN?: string;
  STATUS?: string;
  STATUSRU?: string;
  TERMOWNER?: string;
  TITLE?: string;
  TRANID?: string;
  REPEATTYPE?: string;
}

export interface StatementPage {
  operations: StatementRow[];
  hasNext: boolean;
}

/** How far the client's registration has come at the bank. Its "new" is written otherwise than the tax service's. */
export enum SelfEmployedBankStatus {
  new = 'new',
  success = 'success',
}

/** The same at the tax service. */
export enum SelfEmployedFnsStatus {
  New = 'New',
  progress = 'progress',
  error = 'error',
  success = 'success',
}

/** One line of a receipt. */
export interface SelfEmployedServiceLine {
  name: string;
  /** The price of one unit, in roubles. */
  amount: number;
  quantity: number;
}

/** An income receipt. Amounts are in roubles everywhere in these records. */
export interface SelfEmployedReceiptRecord {
  /** Where the buyer finds it. */
  link?: string;
  /** The key of the bank operation that it was made from, as `selfEmployedCheckId` writes it. */
  statementId?: string;
  totalAmount: number;
  receiptId: string;
  /** The time of the sale. */
  operationTime?: string;
  /** Of a cancelled receipt only. */
  cancelationTime?: string;
  services?: SelfEmployedServiceLine[];
}

/** A tax to pay for one month. */
export interface SelfEmployedTaxChargeRecord {
  id: string;
  amount: number;
  dueDate: string;
  taxPeriodId?: string;
  oktmo?: string;
  kbk?: string;
  paidAmount?: number;
  createTime?: string;
  /** The bank's transaction that pays it, once one has been reported. */
  statementId?: string;
}

/** An overdue tax or a penalty. */
export interface SelfEmployedKrsbRecord {
  id: string;
  debt?: number;
  penalty?: number;
  overpayment?: number;
  oktmo?: string;
  kbk?: string;
  updateTime?: string;
  /** As in a charge. */
  statementId?: string;
}

export interface SelfEmployedAccrualsAndDebtsRecord {
  inn?: string;
  taxChargeList: SelfEmployedTaxChargeRecord[];
  krsbList: SelfEmployedKrsbRecord[];
}

/** What one month has brought. */
export interface SelfEmployedIncomeForPeriodRecord {
  totalAmount: number;
  tax: number;
  canceledTotalAmount: number;
}

export interface SelfEmployedActivity {
  name: string;
  id: string;
}

export interface SelfEmployedRegion {
  name: string;
  oktmo: string;
}

/** The standing order that pays the tax. */
export interface SelfEmployedAutopayment {
  /** What it debits. */
  accountNumber: string;
  /** As the bank gave it: so it must be named again. */
  id: string | number;
}

/** A reference of the tax service. */
export interface SelfEmployedReference {
  /** The PDF file as Base64. */
  data: string;
  fileName: string;
}

/** Why the tax service turns somebody down. */
export interface SelfEmployedRejectionReasons {
  codes?: { code: string; description: string }[];
}

export interface SelfEmployedRestrictions {
  /** "ALLOW" when the client may be registered. */
  requestResult?: string;
  rejectionCode?: string;
}

/** The body of a registration. */
export interface SelfEmployedRegistrationDto {
  inn: string;
  /** Ten digits. */
  phone: string;
  oktmo: string;
  activities: string[];
  customerId: string;
  firstName?: string;
  secondName?: string;
  birthDate?: string;
}

export enum SelfEmployedIncomeType {
  Individual = 'FROM_INDIVIDUAL',
  LegalEntity = 'FROM_LEGAL_ENTITY',
  ForeignAgency = 'FROM_FOREIGN_AGENCY',
}

/** The body of a new receipt. */
export interface SelfEmployedIncomeDto {
  inn: string;
  statementId?: string;
  customerInn: string | null;
  customerOrganization: string | null;
  incomeType: SelfEmployedIncomeType;
  operationTime: string;
  services: SelfEmployedServiceLine[];
}

export type SelfEmployedCancelReason = 'REGISTRATION_MISTAKE' | 'REFUND';

export interface SelfEmployedCancelReceiptRequest {
  inn: string;
  receiptId: string;
  reasonCode: SelfEmployedCancelReason | null;
}

/** The period of a list of receipts. */
export interface SelfEmployedIncomeRequest {
  inn: string;
  from: string;
  to: string;
}

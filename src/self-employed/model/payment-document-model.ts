import { formatMonthYear } from '@bank/core/dates/date-format-utils';
import { parseBankMoment, parseDate } from '@bank/core/dates/read-date';

/** What a payment document of the tax service is for. Corrections are paid by nobody here. */
export enum SelfEmployedPaymentDocumentType {
  TAX = 'TAX',
  CORRECTION = 'CORRECTION',
  DEBT = 'DEBT',
  PENALTY = 'PENALTY',
}

const titles: Partial<Record<SelfEmployedPaymentDocumentType, string>> = {
  [SelfEmployedPaymentDocumentType.TAX]: 'Налог',
  [SelfEmployedPaymentDocumentType.DEBT]: 'Задолженность',
  [SelfEmployedPaymentDocumentType.PENALTY]: 'Пени',
};

/** A payment document as the tax service sends it. */
export interface SelfEmployedPaymentDocumentRecord {
  type: SelfEmployedPaymentDocumentType;
  /** Its number, under which the budget knows the payment. */
  documentIndex: string;
  /** The payer. */
  fullName?: string;
  address?: string;
  inn: string;
  amount: number;
  recipientBankName: string;
  recipientBankBik: string;
  /** The correspondent account of the recipient's bank. */
  recipientBankAccountNumber: string;
  recipient: string;
  recipientAccountNumber: string;
  recipientInn: string;
  recipientKpp: string;
  kbk: string;
  oktmo: string;
  /** The requisites of a budget payment that have these numbers. */
  code101: string;
  code106: string;
  code107: string;
  code110?: string;
  dueDate?: string;
  createTime?: string;
  /** The `id` of the charge or debt that it pays. */
  sourceId: string;
}

/** A tax, debt or penalty to pay. It can be handed to the budget payment order as it is. */
export class SelfEmployedPaymentDocumentModel {
  readonly currency = '810';
  readonly type: SelfEmployedPaymentDocumentType;
  readonly title?: string;
  readonly documentIndex: string;
  readonly fullName?: string;
  readonly address?: string;
  readonly inn: string;
  readonly amount: number;
  readonly recipientBankName: string;
  readonly recipientBankBik: string;
  readonly recipientBankAccountNumber: string;
  readonly recipient: string;
  readonly recipientAccountNumber: string;
  readonly recipientInn: string;
  readonly recipientKpp: string;
  readonly kbk: string;
  readonly oktmo: string;
  readonly code101: string;
  readonly code106: string;
  readonly code107: string;
  readonly code110?: string;
  readonly dueDate?: string;
  /** As the tax service's clock showed it, to be read. */
  readonly createTime?: Date;
  /** That very moment, wherever the phone is. */
  readonly createdAt?: Date;
  /** Март 2024 */
  readonly dateTitle: string;
  readonly sourceId: string;
  /** The bank's transaction that pays it; set by whoever knows of one, and then it can't be paid again. */
  statementId?: string;

  constructor(record: SelfEmployedPaymentDocumentRecord) {
    this.type = record.type;
    this.title = titles[record.type];
    this.documentIndex = record.documentIndex;
    this.fullName = record.fullName;
    this.address = record.address;
    this.inn = record.inn;
    this.amount = record.amount;
    this.recipientBankName = record.recipientBankName;
    this.recipientBankBik = record.recipientBankBik;
    this.recipientBankAccountNumber = record.recipientBankAccountNumber;
    this.recipient = record.recipient;
    this.recipientAccountNumber = record.recipientAccountNumber;
    this.recipientInn = record.recipientInn;
    this.recipientKpp = record.recipientKpp;
    this.kbk = record.kbk;
    this.oktmo = record.oktmo;
    this.code101 = record.code101;
    this.code106 = record.code106;
    this.code107 = record.code107;
    this.code110 = record.code110;
    this.dueDate = record.dueDate;
    this.createTime = parseDate(record.createTime) ?? undefined;
    this.createdAt = parseBankMoment(record.createTime) ?? this.createTime;
    this.dateTitle = formatMonthYear(this.createTime);
    this.sourceId = record.sourceId;
  }
}

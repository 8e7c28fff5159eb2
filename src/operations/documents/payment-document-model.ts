import { parseAmount } from '@bank/core/money/kopecks';
import { isNil } from '@bank/core/utils/values';
import { DocumentType } from './document-enums';
import { DocumentModel } from './document-model';
import { Amount, BankPaymentDocumentRecord, PaymentDocumentRecord } from './document-records';

/** An amount that the bank did not send stays absent: it must not go back as 0. */
export function amountOf(amount: Amount | undefined): number | undefined {
  return isNil(amount) ? undefined : parseAmount(amount);
}

/** A document that moves money. "Corr" is the other side. */
export class PaymentDocumentModel extends DocumentModel {
  declare Amount?: number;
  declare AccId?: string;
  declare AccNumber?: string;
  declare Description?: string;
  declare AmountAll?: number;
  declare AmountInWords?: string;
  declare ComissionAmount?: number;
  declare CorrAccCurr?: string;
  declare CorrAccCurrIso?: string;
  declare CorrAccNumber?: string;
  declare CorrAccId?: string;
  declare CorrBankBik?: string;
  declare CorrBankCorrAccount?: string;
  declare CorrBankName?: string;
  declare BankName?: string;
  declare CorrBankPlace?: string;
  declare CorrFullname?: string;
  declare CorrInn?: string;
  declare CorrKpp?: string;
  declare CurrCode?: string;
  declare CurrCodeIso?: string;
  declare OriginTemplateId?: string;

  /** A model for each record; none without records. */
  static prepareData(
    documentType: DocumentType,
    records: PaymentDocumentRecord | PaymentDocumentRecord[] | null | undefined,
  ): PaymentDocumentModel[] | undefined {
    if (!records) return undefined;
    return [records].flat().map((record) => new PaymentDocumentModel(documentType, record));
  }

  override fromDto(record: PaymentDocumentRecord): void {
    super.fromDto(record);
    this.Amount = amountOf(record.amount);
    this.AccId = record.accId;
    this.AccNumber = record.accNumber;
    this.Description = record.description;
    this.AmountAll = amountOf(record.amountAll);
    this.AmountInWords = record.amountInWords;
    this.ComissionAmount = amountOf(record.comissionAmount);
    this.CorrAccCurr = record.corrAccCurr;
    this.CorrAccCurrIso = record.corrAccCurrIso;
    this.CorrAccNumber = record.corrAccNumber;
    this.CorrAccId = record.corrAccId;
    this.CorrBankBik = record.corrBankBik;
    this.CorrBankCorrAccount = record.corrBankCorrAccount;
    this.CorrBankName = record.corrBankName;
    this.BankName = record.bankName;
    this.CorrBankPlace = record.corrBankPlace;
    this.CorrFullname = record.corrFullname;
    this.CorrInn = record.corrInn;
    this.CorrKpp = record.corrKpp;
    this.CurrCode = record.currCode;
    this.CurrCodeIso = record.currCodeIso;
    this.OriginTemplateId = record.originTemplateId;
  }

  override toDto(): PaymentDocumentRecord {
    return {
      ...super.toDto(),
      amount: this.Amount,
      accId: this.AccId,
      accNumber: this.AccNumber,
      description: this.Description,
    };
  }
}

/** A payment from an account of the bank. */
export class BankPaymentDocumentModel extends PaymentDocumentModel {
  declare AccConto?: string;
  declare AccCurr?: string;
  declare AccCurrIso?: string;
  declare BankBik?: string;
  declare BankCorrAccount?: string;
  declare BankPlace?: string;
  declare BranchId?: string;
  declare CorrCardNumber?: string;
  declare TemplateId?: string;
  /** Set by the caller, to be saved with the document. */
  declare Template?: { toDto(): unknown };

  override fromDto(record: BankPaymentDocumentRecord): void {
    super.fromDto(record);
    this.AccConto = record.accConto;
    this.AccCurr = record.accCurr;
    this.AccCurrIso = record.accCurrIso;
    this.AgreeRules = record.agreeRules;
    this.BankBik = record.bankBik;
    this.BankCorrAccount = record.bankCorrAccount;
    this.BankPlace = record.bankPlace;
    this.BranchId = record.branchId;
    this.CorrCardNumber = record.corrCardNumber;
    this.TemplateId = record.originTemplateId;
  }

  override toDto(): BankPaymentDocumentRecord {
    return {
      ...super.toDto(),
      originTemplateId: this.TemplateId,
      template: this.Template?.toDto(),
    };
  }
}

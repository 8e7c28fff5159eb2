/*
 * Describes documents as the bank's JSON carries them: dates and states as text, amounts as number
 * or text. `DocumentRecord` is the common base, `PaymentDocumentRecord` and
 * `BankPaymentDocumentRecord` widen it in turn, and the records of single types build on those
 * two. These are types alone and check nothing at run time, so the models that read them must cope
 * with missing fields and unfamiliar values.
 */
import { DocumentAction } from './document-enums';

/** A number, or a text with a point or a comma. */
export type Amount = number | string;

/** An entry of a list of documents. */
export interface DocumentInfoRecord {
  /**
   * Required here, unlike in `DocumentRecord`, because the document itself is later asked for by
   * it.
   */
  id: string;
  name?: string;
  docModule?: string;
  /**
   * The name of a type; one that is missing or unfamiliar is read as `unknown`.
   */
  docType?: string;
  description?: string;
}

/**
 * Serves both directions, and so its fields are optional: a document that is not yet saved has no
 * id, and `toDto` fills only what is sent.
 */
export interface DocumentRecord {
  id?: string;
  status?: string;
  statusCaption?: string;
  signStatus?: string | number;
  signStatusCaption?: string;
  /** YYYY-MM-DD. */
  docDate?: string;
  docNumber?: string;
  clientId?: string;
  clientRef?: string;
  fullname?: string;
  inn?: string;
  kpp?: string;
  registerStamp?: string;
  executeStamp?: string;
  declineStamp?: string;
  declineInfo?: string;
  /**
   * The template type admits the enumeration's plain string values, so parsed JSON fits without a
   * cast.
   */
  actions?: `${DocumentAction}`[];
  agreeRules?: boolean | string;
  ignoreWarnings?: boolean;
}

export interface PaymentDocumentRecord extends DocumentRecord {
  /**
   * Has to be read as a number before any sum, since adding two texts would join them.
   */
  amount?: Amount;
  accId?: string;
  accNumber?: string;
  description?: string;
  amountAll?: Amount;
  amountInWords?: string;
  comissionAmount?: Amount;
  corrAccCurr?: string;
  corrAccCurrIso?: string;
  corrAccNumber?: string;
  corrAccId?: string;
  corrBankBik?: string;
  corrBankCorrAccount?: string;
  corrBankName?: string;
  bankName?: string;
  corrBankPlace?: string;
  corrFullname?: string;
  corrInn?: string;
  corrKpp?: string;
  currCode?: string;
  currCodeIso?: string;
  originTemplateId?: string;
}

export interface BankPaymentDocumentRecord extends PaymentDocumentRecord {
  accConto?: string;
  accCurr?: string;
  accCurrIso?: string;
  bankBik?: string;
  bankCorrAccount?: string;
  bankPlace?: string;
  branchId?: string;
  corrCardNumber?: string;
  /**
   * Must be narrowed before use, as nothing is promised about its shape.
   */
  template?: unknown;
}

export interface InvoiceDocumentRecord extends PaymentDocumentRecord {
  amountOriginal?: Amount;
  cis?: string;
  corrDirection?: string | number;
  invoiceDate?: string;
  invoiceIdentifier?: string;
  invoiceLinkId?: string;
  payerIdentifier?: string;
  sourceType?: string;
  treasury?: string;
  uin?: string;
}

export interface PayTransferRurDocumentRecord extends BankPaymentDocumentRecord {
  sendtype?: string;
  corrPhone?: string;
  /**
   * Comes by name, such as "AnotherBank", or by number, so a reader has to accept both.
   */
  corrDirection?: string | number;
  corrType?: string;
  uin?: string;
  gisGmpDoccode?: string;
  gisGmpDocnum?: string;
  stat?: string;
  kbk?: string;
  okato?: string;
  cis?: string;
  ground?: string;
  tax1?: string;
  tax2?: string;
  tax3?: string;
  taxdocdate?: string;
  taxdocnum?: string;
  taxtype?: string;
  corrFirstname?: string;
  corrSecondname?: string;
  corrLastname?: string;
}

export interface TransferDocumentRecord extends BankPaymentDocumentRecord {
  countryId?: string;
  countryIsoCode?: string;
  regionCode?: string;
  pointCode?: string;
  docname?: string;
  docnum?: string;
  docorgan?: string;
  docplace?: string;
  docser?: string;
  firstname?: string;
  secondname?: string;
  lastname?: string;
  transFirstname?: string;
  transSecondname?: string;
  transLastname?: string;
  transferId?: string;
}

export interface SelfFreeDocumentRecord extends BankPaymentDocumentRecord {
  /**
   * The model of this type sends it rounded to two places and leaves out a zero: "1 100,456" goes
   * out as 1100.46.
   */
  payAmount?: Amount;
}

export interface ServiceDocumentRecord extends BankPaymentDocumentRecord {
  ground?: string;
  groundInfo?: string;
  number?: string;
  payAmount?: Amount;
  providerName?: string;
  serviceName?: string;
}

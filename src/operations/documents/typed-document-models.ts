import { parseDate } from '@bank/core/dates/read-date';
import { roundAmount } from '@bank/core/money/kopecks';
import { CorrDirection, DocumentType, keptMember, Member } from './document-enums';
import { DocumentModel } from './document-model';
import {
  DocumentRecord,
  InvoiceDocumentRecord,
  SelfFreeDocumentRecord,
  ServiceDocumentRecord,
  TransferDocumentRecord,
} from './document-records';
import { PayTransferRurDocumentModel } from './pay-transfer-rur-document-model';
import { amountOf, BankPaymentDocumentModel, PaymentDocumentModel } from './payment-document-model';

export class InvoiceDocumentModel extends PaymentDocumentModel {
  declare AmountOriginal?: number;
  declare Cis?: string;
  declare CorrDirection?: Member<typeof CorrDirection>;
  declare InvoiceDate?: Date | null;
  declare InvoiceIdentifier?: string;
  declare InvoiceLinkId?: string;
  declare PayerIdentifier?: string;
  declare SourceType?: string;
  declare Treasury?: string;
  declare Uin?: string;

  constructor(record?: InvoiceDocumentRecord) {
    super(DocumentType.doc_invoice, record);
  }

  override fromDto(record: InvoiceDocumentRecord): void {
    super.fromDto(record);
    this.AmountOriginal = amountOf(record.amountOriginal);
    this.Cis = record.cis;
    this.CorrDirection = keptMember(CorrDirection, record.corrDirection);
    this.InvoiceDate = parseDate(record.invoiceDate);
    this.InvoiceIdentifier = record.invoiceIdentifier;
    this.InvoiceLinkId = record.invoiceLinkId;
    this.PayerIdentifier = record.payerIdentifier;
    this.SourceType = record.sourceType;
    this.Treasury = record.treasury;
    this.Uin = record.uin;
  }
}

/** A transfer to a person by name and identity document. */
export class TransferDocumentModel extends BankPaymentDocumentModel {
  declare CountryId?: string;
  declare CountryIsoCode?: string;
  declare RegionCode?: string;
  declare PointCode?: string;
  declare Docname?: string;
  declare Docnum?: string;
  declare Docorgan?: string;
  declare Docplace?: string;
  declare Docser?: string;
  declare Firstname?: string;
  declare Secondname?: string;
  declare Lastname?: string;
  declare TransFirstname?: string;
  declare TransSecondname?: string;
  declare TransLastname?: string;
  declare TransferId?: string;

  constructor(record?: TransferDocumentRecord) {
    super(DocumentType.doc_transfer, record);
  }

  override fromDto(record: TransferDocumentRecord): void {
    super.fromDto(record);
    this.CountryId = record.countryId;
    this.CountryIsoCode = record.countryIsoCode;
    this.RegionCode = record.regionCode;
    this.PointCode = record.pointCode;
    this.Docname = record.docname;
    this.Docnum = record.docnum;
    this.Docorgan = record.docorgan;
    this.Docplace = record.docplace;
    this.Docser = record.docser;
    this.Firstname = record.firstname;
    this.Secondname = record.secondname;
    this.Lastname = record.lastname;
    this.TransFirstname = record.transFirstname;
    this.TransSecondname = record.transSecondname;
    this.TransLastname = record.transLastname;
    this.TransferId = record.transferId;
  }
}

/** A transfer between the client's own accounts. */
export class SelfFreeDocumentModel extends BankPaymentDocumentModel {
  declare PayAmount?: number;

  constructor(record?: SelfFreeDocumentRecord) {
    super(DocumentType.doc_pay_selffree, record);
  }

  override fromDto(record: SelfFreeDocumentRecord): void {
    super.fromDto(record);
    this.PayAmount = amountOf(record.payAmount);
  }

  override toDto(): SelfFreeDocumentRecord {
    return {
      ...super.toDto(),
      payAmount: this.PayAmount ? roundAmount(this.PayAmount) : undefined,
      corrAccId: this.CorrAccId,
      agreeRules: true,
      currCode: '810',
    };
  }
}

/** A payment to a provider of services. */
export class ServiceDocumentModel extends BankPaymentDocumentModel {
  declare Ground?: string;
  declare GroundInfo?: string;
  declare Number?: string;
  declare PayAmount?: number;
  declare ProviderName?: string;
  declare ServiceName?: string;

  constructor(record?: ServiceDocumentRecord) {
    super(DocumentType.doc_service, record);
  }

  override fromDto(record: ServiceDocumentRecord): void {
    super.fromDto(record);
    this.Ground = record.ground;
    this.GroundInfo = record.groundInfo;
    this.Number = record.number;
    this.PayAmount = amountOf(record.payAmount);
    this.ProviderName = record.providerName;
    this.ServiceName = record.serviceName;
  }
}

export class OpenAccountRequestDocumentModel extends DocumentModel {
  constructor(record?: DocumentRecord) {
    super(DocumentType.request_open_acc, record);
  }
}

const models: Partial<Record<DocumentType, new (record?: DocumentRecord) => DocumentModel>> = {
  [DocumentType.doc_invoice]: InvoiceDocumentModel,
  [DocumentType.doc_pay_selffree]: SelfFreeDocumentModel,
  [DocumentType.doc_pay_transfer_rur]: PayTransferRurDocumentModel,
  [DocumentType.doc_service]: ServiceDocumentModel,
  [DocumentType.request_open_acc]: OpenAccountRequestDocumentModel,
  [DocumentType.doc_transfer]: TransferDocumentModel,
};

export function createDocumentModel(
  documentType: DocumentType,
  record?: DocumentRecord,
): DocumentModel {
  const Model = models[documentType];
  return Model ? new Model(record) : new DocumentModel(documentType, record);
}

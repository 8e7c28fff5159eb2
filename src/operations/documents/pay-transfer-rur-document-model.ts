import { CorrDirection, DocumentType, keptMember, Member } from './document-enums';
import { PayTransferRurDocumentRecord } from './document-records';
import { BankPaymentDocumentModel } from './payment-document-model';

/** A transfer in roubles by requisites, to the budget too. */
export class PayTransferRurDocumentModel extends BankPaymentDocumentModel {
  declare SendType?: string;
  declare CorrPhone?: string;
  declare CorrDirection?: Member<typeof CorrDirection>;
  declare CorrType?: string;
  declare Uin?: string;
  declare GisGmpDoccode?: string;
  declare GisGmpDocnum?: string;
  declare Stat?: string;
  declare Kbk?: string;
  declare Okato?: string;
  /** Read from the same field as `CorrFullname`; this one is written. */
  declare CorrFullName?: string;
  declare Cis?: string;
  declare Ground?: string;
  declare Tax1?: string;
  declare Tax2?: string;
  declare Tax3?: string;
  declare TaxDocDate?: string;
  declare TaxDocNum?: string;
  declare TaxType?: string;
  declare CorrFirstName?: string;
  declare CorrSecondName?: string;
  declare CorrLastName?: string;

  constructor(record?: PayTransferRurDocumentRecord) {
    super(DocumentType.doc_pay_transfer_rur, record);
  }

  override fromDto(record: PayTransferRurDocumentRecord): void {
    super.fromDto(record);
    this.SendType = record.sendtype;
    this.CorrPhone = record.corrPhone;
    this.CorrDirection = keptMember(CorrDirection, record.corrDirection);
    this.CorrType = record.corrType;
    this.Uin = record.uin;
    this.GisGmpDoccode = record.gisGmpDoccode;
    this.GisGmpDocnum = record.gisGmpDocnum;
    this.Stat = record.stat;
    this.Kbk = record.kbk;
    this.Okato = record.okato;
    this.CorrFullName = record.corrFullname;
    this.Cis = record.cis;
    this.Ground = record.ground;
    this.Tax1 = record.tax1;
    this.Tax2 = record.tax2;
    this.Tax3 = record.tax3;
    this.TaxDocDate = record.taxdocdate;
    this.TaxDocNum = record.taxdocnum;
    this.TaxType = record.taxtype;
    this.CorrFirstName = record.corrFirstname;
    this.CorrSecondName = record.corrSecondname;
    this.CorrLastName = record.corrLastname;
  }

  override toDto(): PayTransferRurDocumentRecord {
    return {
      ...super.toDto(),
      sendtype: this.SendType,
      corrAccNumber: this.CorrAccNumber,
      corrBankBik: this.CorrBankBik,
      corrCardNumber: this.CorrCardNumber,
      corrPhone: this.CorrPhone,
      corrDirection: this.CorrDirection,
      corrType: this.CorrType,
      inn: this.Inn,
      uin: this.Uin,
      gisGmpDoccode: this.GisGmpDoccode,
      gisGmpDocnum: this.GisGmpDocnum,
      stat: this.Stat,
      kbk: this.Kbk,
      okato: this.Okato,
      corrFullname: this.CorrFullName,
      corrInn: this.CorrInn,
      corrKpp: this.CorrKpp,
      cis: this.Cis,
      ground: this.Ground,
      tax1: this.Tax1,
      tax2: this.Tax2,
      tax3: this.Tax3,
      taxdocdate: this.TaxDocDate,
      taxdocnum: this.TaxDocNum,
      taxtype: this.TaxType,
      corrFirstname: this.CorrFirstName,
      corrSecondname: this.CorrSecondName,
      corrLastname: this.CorrLastName,
    };
  }
}

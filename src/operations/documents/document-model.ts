/*
 * Holds the fields that documents share as dates and enumeration members, and translates them from
 * and to the bank's records. A record given to the constructor goes straight to `fromDto`, which
 * subclasses may extend; `toDto` writes back a few fields only, so a model is no full copy of its
 * record.
 */
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import {
  DocumentAction,
  DocumentModule,
  DocumentSignStatus,
  DocumentStatus,
  DocumentType,
  keptMember,
  Member,
  numberOf,
} from './document-enums';
import { DocumentRecord } from './document-records';

/**
 * What every document has. The constructor reads the record before a subclass has its own fields,
 * so a subclass only declares its members: a real field would empty what was read.
 */
export class DocumentModel {
  readonly DocumentModule = DocumentModule.ibankfl;
  Id?: string;
  Status?: DocumentStatus;
  StatusName?: string;
  StatusCaption?: string;
  SignStatus?: Member<typeof DocumentSignStatus>;
  SignStatusCaption?: string;
  DocDate?: Date | null;
  DocNumber?: string;
  ClientId?: string;
  ClientRef?: string;
  Fullname?: string;
  Inn?: string;
  Kpp?: string;
  RegisterStamp?: Date | null;
  ExecuteStamp?: Date | null;
  DeclineStamp?: Date | null;
  DeclineInfo?: string;
  Actions: `${DocumentAction}`[] = [];
  AgreeRules?: boolean | string;
  /** Set by the caller. */
  IgnoreWarnings?: boolean;

  constructor(
    readonly DocumentType: DocumentType,
    record?: DocumentRecord,
  ) {
    // Field initialisers and `DocumentType` are set before this call, so the empty `Actions`
    // cannot wipe out what is read here.
    if (record) this.fromDto(record);
  }

  fromDto(record: DocumentRecord): void {
    this.Id = record.id;
    // A name outside the enumeration leaves `Status` undefined while `StatusName` keeps the text;
    // "end" gives 3 and "end".
    this.Status = numberOf(DocumentStatus, record.status);
    this.StatusName = record.status;
    this.StatusCaption = record.statusCaption;
    // Kept in the form in which it came, "signed" or 0, so a comparison has to allow for both.
    this.SignStatus = keptMember(DocumentSignStatus, record.signStatus);
    this.SignStatusCaption = record.signStatusCaption;
    this.DocDate = parseDate(record.docDate);
    this.DocNumber = record.docNumber;
    this.ClientId = record.clientId;
    this.ClientRef = record.clientRef;
    this.Fullname = record.fullname;
    this.Inn = record.inn;
    this.Kpp = record.kpp;
    this.RegisterStamp = parseDate(record.registerStamp);
    this.ExecuteStamp = parseDate(record.executeStamp);
    this.DeclineStamp = parseDate(record.declineStamp);
    this.DeclineInfo = record.declineInfo;
    // Replaced, not merged: a record without actions empties the list.
    this.Actions = record.actions ?? [];
  }

  /**
   * Fields left undefined here disappear when the record is written as JSON.
   */
  toDto(): DocumentRecord {
    return {
      id: this.Id,
      docDate: this.DocDate ? toIsoDateLocal(this.DocDate) : undefined,
      agreeRules: this.AgreeRules,
      ignoreWarnings: this.IgnoreWarnings,
    };
  }

  getDocumentInfo(): { id?: string; docModule: string; docType: string } {
    return {
      id: this.Id,
      docModule: DocumentModule[this.DocumentModule],
      docType: DocumentType[this.DocumentType],
    };
  }
}

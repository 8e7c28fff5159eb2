import { tracked } from '@bank/core/reactive/tracked';
import { DocumentModule, DocumentType, numberOf } from './document-enums';
import { DocumentModel } from './document-model';
import { DocumentInfoRecord } from './document-records';

/** An entry of a list of documents; the document itself is read later. */
export class DocumentInfoModel {
  readonly Id: string;
  Name?: string;
  readonly DocModule?: DocumentModule;
  readonly DocType: DocumentType;
  Description?: string;
  @tracked accessor DocumentDetail: DocumentModel | undefined;

  constructor(record: DocumentInfoRecord) {
    this.Id = record.id;
    this.Name = record.name;
    this.DocModule = numberOf(DocumentModule, record.docModule);
    this.DocType = numberOf(DocumentType, record.docType) ?? DocumentType.unknown;
    this.Description = record.description;
  }

  get DetailsInitialized(): boolean {
    return !!this.DocumentDetail;
  }

  /** For subclasses, which read their own fields here; the constructor has read the common ones. */
  fromDto(_record: DocumentInfoRecord): void {}

  setDocumentDetail(document: DocumentModel): void {
    this.DocumentDetail = document;
  }
}

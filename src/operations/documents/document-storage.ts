import { Subject } from 'rxjs';
import { DocumentType } from './document-enums';
import { DocumentModel } from './document-model';
import { DocumentRecord } from './document-records';
import { createDocumentModel } from './typed-document-models';

/** The documents read in this session, in the order in which they came. */
export class DocumentStorage {
  private readonly _byId = new Map<string | undefined, DocumentModel>();
  private readonly _changes = new Subject<DocumentModel[]>();
  /** The whole list, after every change but those of `createItem` and `updateCollection`. */
  readonly Storage = this._changes.asObservable();

  get StorageRaw(): DocumentModel[] {
    return [...this._byId.values()];
  }

  getById(id: string): DocumentModel | undefined {
    return this._byId.get(id);
  }

  initialize(documents: readonly DocumentModel[]): void {
    this._byId.clear();
    this.updateCollection(documents);
    this.notifyChanged();
  }

  /** Builds a record's model and keeps it, in place of a former one. */
  createItem(
    id: string | undefined,
    documentType: DocumentType,
    record: DocumentRecord,
  ): DocumentModel {
    const document = createDocumentModel(documentType, record);
    document.Id ??= id;
    this.updateCollection(document);
    return document;
  }

  updateCollection(documents: DocumentModel | readonly DocumentModel[]): void {
    for (const document of [documents].flat()) this._byId.set(document.Id, document);
  }

  addItem(document: DocumentModel): void {
    this.updateCollection(document);
    this.notifyChanged();
  }

  updateItem(document: DocumentModel): void {
    if (this._byId.has(document.Id)) this.updateCollection(document);
    this.notifyChanged();
  }

  deleteItem(id: string): void {
    this._byId.delete(id);
    this.notifyChanged();
  }

  notifyChanged(): void {
    this._changes.next(this.StorageRaw);
  }
}

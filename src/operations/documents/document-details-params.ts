/*
 * Turns a wish for documents of one type into the query that is sent, and finds those documents
 * again in the reply. The constructor settles the ids and the type; `getParams` writes them as
 * text and `unwrapResponse` picks the reply's field by the same type, so the object that asked
 * should also read the answer.
 */
import { DocumentModule, DocumentType, numberOf } from './document-enums';
import { DocumentInfoRecord, DocumentRecord } from './document-records';

export interface DocumentQuery {
  ids: string | readonly string[];
  /** The type's number or name. */
  docType: DocumentType | string | undefined;
  docModule?: DocumentModule;
  update?: boolean;
}

export type DocumentsReply = Record<string, DocumentRecord | DocumentRecord[] | undefined>;

/** Where the reply holds the documents of a type. */
const lists: Partial<Record<DocumentType, string>> = {
  [DocumentType.doc_invoice]: 'invoiceDoc',
  [DocumentType.doc_pay_selffree]: 'selfFreeDocument',
  [DocumentType.doc_service]: 'paymentServiceDocument',
  [DocumentType.doc_pay_transfer_rur]: 'payTransferRurDocument',
};

/** A question for documents of one type. */
export class DocumentDetailsParams {
  readonly Ids: readonly string[];
  readonly DocumentType: DocumentType;
  readonly DocModule: DocumentModule;
  readonly Update: boolean;

  constructor({ ids, docType, docModule, update }: DocumentQuery) {
    this.Ids = [ids].flat();
    // A type that is no member becomes `unknown`, which has no entry in `lists`, so its reply
    // unwraps to an empty list.
    this.DocumentType = numberOf(DocumentType, docType) ?? DocumentType.unknown;
    this.DocModule = docModule ?? DocumentModule.ibankfl;
    this.Update = !!update;
  }

  /** One question for each type, in the order in which the types first appear. */
  static fromDocInfo(entries: readonly DocumentInfoRecord[]): DocumentDetailsParams[] {
    // A Set keeps the order of insertion: invoice 1, service 2, invoice 3 gives a question for
    // invoices 1 and 3, then one for service 2.
    return [...new Set(entries.map(({ docType }) => docType))].map((docType) => {
      const ids = entries.filter((entry) => entry.docType === docType).map(({ id }) => id);
      return new DocumentDetailsParams({ ids, docType });
    });
  }

  /**
   * A caller may pass fewer ids than the question holds, such as those not yet read.
   */
  getParams(ids = this.Ids): Record<string, string> {
    return {
      doc_module: DocumentModule[this.DocModule],
      doc_type: DocumentType[this.DocumentType],
      doc_ids: ids.join(';'),
    };
  }

  unwrapResponse(data: DocumentsReply | null | undefined): DocumentRecord[] {
    const list = lists[this.DocumentType];
    // A lone record, a list and a missing field all come out as an array.
    return [(list && data?.[list]) || []].flat();
  }
}

/*
 * Reads, creates and prices documents through the bank's calls, and keeps those read or created in
 * `Storage` for as long as the session lasts. A read looks there first and asks the bank only for
 * what is missing. Creating a document stores the bank's reply and hands back a
 * `DocumentConfirmation` for the next step. Requests whose replies are stored stop delivering at
 * the end of the session, because a late reply would otherwise refill the emptied storage.
 */
import { inject, Service } from '@angular/core';
import { forkJoin, map, Observable, of, tap } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { yesByField } from '@bank/core/requests/order-tests';
import { ConfirmationService } from '../older-confirmation/confirmation.service';
import { DocumentConfirmation } from './document-confirmation';
import { DocumentDetailsParams, DocumentsReply } from './document-details-params';
import { DocumentType } from './document-enums';
import { DocumentInfoModel } from './document-info-model';
import { DocumentModel } from './document-model';
import { DocumentRecord } from './document-records';
import {
  AffordableProductsModel,
  AffordableProductsRecord,
  CommissionRecord,
  CommissionResult,
  RateRecord,
  RateResult,
} from './document-results';
import { DocumentStorage } from './document-storage';

/**
 * The type only promises the id; the test in `saveDocument` is what enforces it at run time.
 */
type SavedRecord = DocumentRecord & { id: string };

/**
 * Only types whose word in the address differs from their name need an entry.
 */
const pathWords: Partial<Record<DocumentType, string>> = {
  [DocumentType.doc_pay_selffree]: 'selffree',
  [DocumentType.doc_pay_transfer_rur]: 'pay_transfer_rur',
};

/** The payment documents of the bank's REST interface. */
@Service()
export class DocumentService {
  readonly Storage = new DocumentStorage();
  private readonly _bank = inject(BankCalls);
  private readonly _confirmations = inject(ConfirmationService);
  private readonly _untilSessionEnds = untilSessionEnds();

  constructor() {
    // Emptied in place, so those who listen to `Storage.Storage` keep their stream and receive an
    // empty list.
    onSessionEnd(() => this.Storage.initialize([]));
  }

  /** The documents read before come first; `force` asks for all of them anew. */
  getDocumentByIds(params: DocumentDetailsParams, force = false): Observable<DocumentModel[]> {
    const stored = force ? [] : params.Ids.flatMap((id) => this.Storage.getById(id) ?? []);
    // With ids 1 and 2 asked and only 2 stored, 1 is missing and the result comes as 2, 1: the
    // order asked is not kept.
    const missing = params.Ids.filter((id) => !stored.some(({ Id }) => Id === id));
    // Also answers an empty list of ids without a call.
    if (!missing.length) return of(stored);
    return this._get<DocumentsReply>(
      EndpointConfig.GetDocumentDetails,
      params.getParams(missing),
    ).pipe(
      map((reply) => [
        ...stored,
        ...params
          .unwrapResponse(reply)
          .map((record) => this.Storage.createItem(record.id, params.DocumentType, record)),
      ]),
    );
  }

  /**
   * Gives undefined when the reply holds no document, and also when the type has no entry in
   * `lists` and the document is not stored yet.
   */
  getDocumentById(id: string, docType: DocumentType): Observable<DocumentModel | undefined> {
    return this.getDocumentByIds(new DocumentDetailsParams({ ids: id, docType })).pipe(
      map(([document]) => document),
    );
  }

  /** Gives each template the document behind it, and delivers the replies; false when nothing had to be asked. */
  loadDetailsForTemplates(
    templates: readonly DocumentInfoModel[],
    force = false,
  ): Observable<DocumentRecord[] | false> {
    // Stored documents are handed over at once, before anyone subscribes; only the other templates
    // add a request.
    const replies = templates.flatMap((template) => {
      const stored = force ? undefined : this.Storage.getById(template.Id);
      if (!stored) return [this._loadDetail(template)];
      template.setDocumentDetail(stored);
      return [];
    });
    // `forkJoin` of an empty list completes without a value, hence the explicit false. Otherwise
    // it waits for all replies, and one failure fails the whole.
    return replies.length ? forkJoin(replies) : of(false);
  }

  createDocument(document: DocumentModel): Observable<DocumentConfirmation> {
    // The session guard stands before the step that stores, so a reply after the end of the
    // session creates no entry.
    return this.saveDocument(document.DocumentType, document.toDto()).pipe(
      this._untilSessionEnds(),
      map((record) => {
        // The stored model is built from the reply; the document passed in stays as it was,
        // without the new id.
        this.Storage.createItem(record.id, document.DocumentType, record);
        return new DocumentConfirmation(record.id, this._confirmations);
      }),
    );
  }

  /** An order: sent once, however many listen. */
  saveDocument(documentType: DocumentType, record: DocumentRecord): Observable<SavedRecord> {
    // A reply without an id comes out as an error, so callers never store or confirm a document
    // that was not created.
    return this._bank.orderPath<SavedRecord>(this._address(documentType), record, {
      test: yesByField('id'),
    });
  }

  getCommission(document: DocumentModel): Observable<CommissionResult> {
    // The id is blanked, so the question does not name a saved document.
    const record = { ...document.toDto(), id: undefined };
    return this._ask<CommissionRecord>(document.DocumentType, 'commission', record).pipe(
      map((reply) => new CommissionResult(reply ?? {})),
    );
  }

  getRate(document: DocumentModel): Observable<RateResult> {
    // The amount is left out of the question; the result takes both sums from the reply, with 0
    // for one that is missing.
    const record = { ...document.toDto(), amount: undefined };
    return this._ask<RateRecord>(document.DocumentType, 'rate', record).pipe(
      map((reply) => new RateResult(reply ?? {})),
    );
  }

  /** The caller names the model of a list of products, which this room may not know. */
  getAffordableProducts<Rows, List>(
    documentType: DocumentType,
    ListModel: new (rows?: Rows) => List,
  ): Observable<AffordableProductsModel<Rows, List>> {
    return this._ask<AffordableProductsRecord<Rows>>(documentType, 'products', {}).pipe(
      map((reply) => new AffordableProductsModel(reply, ListModel)),
    );
  }

  getDocTypeString(documentType: DocumentType): string {
    // An invoice has no entry and falls back to "doc_invoice".
    return pathWords[documentType] ?? DocumentType[documentType];
  }

  /**
   * The raw record is delivered, while the model built from it goes to the storage and the
   * template. A record without an id takes that of the template.
   */
  private _loadDetail(template: DocumentInfoModel): Observable<DocumentRecord> {
    const { Id, DocType } = template;
    return this._get<DocumentRecord>(EndpointConfig.TemplateGetById, { template_id: Id }).pipe(
      tap((record) => template.setDocumentDetail(this.Storage.createItem(Id, DocType, record))),
    );
  }

  /**
   * Both reads that fill the storage pass through here and so share the session guard.
   */
  private _get<Reply>(address: string, query: Record<string, string>): Observable<Reply> {
    return HttpError.handleOperationError(this._bank.getPath<Reply>(address, query)).pipe(
      this._untilSessionEnds(),
    );
  }

  /** With a mode, the address that creates a document only answers a question about it. */
  private _ask<Reply>(type: DocumentType, mode: string, record: object): Observable<Reply | null> {
    // These replies are not stored, so no session guard is needed here.
    return HttpError.handleOperationError(
      this._bank.readPath<Reply | null>(this._address(type), record, { params: { mode } }),
    );
  }

  private _address(documentType: DocumentType): string {
    return EndpointConfig.CreateDocument + this.getDocTypeString(documentType);
  }
}

import { inject, Service } from '@angular/core';
import { forkJoin, map, Observable, of, tap } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { yesByField } from '@bank/core/requests/order-tests';
import { ConfirmationDescription } from '@bank/operations/documents/confirmation-type-models';
import { DocumentService } from '@bank/operations/documents/document.service';
import {
  ConfirmationResult,
  DocumentConfirmationModel,
} from '@bank/operations/documents/document-confirmation-model';
import { DocumentModel } from '@bank/operations/documents/document-model';
import { DocumentRecord } from '@bank/operations/documents/document-records';
import { ObservableStorage } from '@bank/operations/documents/observable-storage';
import {
  DocumentTemplateModel,
  PlanCancelResult,
  TemplateDescriptionModel,
} from './model/document-template-model';
import { ScheduleRecord } from './model/template-plan-model';

export class DocumentTemplateStorage extends ObservableStorage<DocumentTemplateModel[]> {
  constructor() {
    super([]);
  }

  getById(id: string | undefined): DocumentTemplateModel | undefined {
    return this.StorageRaw.find(({ Id }) => Id === id);
  }

  addOrUpdateItem(template: DocumentTemplateModel): void {
    this.init(
      this.getById(template.Id)
        ? this.StorageRaw.map((stored) => (stored.Id === template.Id ? template : stored))
        : [...this.StorageRaw, template],
    );
  }

  deleteItem(id: string): void {
    this.init(this.StorageRaw.filter(({ Id }) => Id !== id));
  }

  updateDescription(description: TemplateDescriptionModel): DocumentTemplateModel | undefined {
    const template = this.getById(description.Id);
    template?.updateDescription(description);
    return template;
  }
}

/** Templates made from documents of the bank's REST interface, and their schedules. No screen uses them. */
@Service()
export class DocumentTemplateService {
  readonly Storage = new DocumentTemplateStorage();
  private readonly _bank = inject(BankCalls);
  private readonly _documents = inject(DocumentService);

  constructor() {
    onSessionEnd(() => this.Storage.reset());
  }

  createTemplate(
    document: DocumentModel,
    description: TemplateDescriptionModel,
  ): Observable<DocumentTemplateModel> {
    const template = DocumentTemplateModel.fromDocument(document, description);
    return this._bank
      .orderPath<{ id: string }>(EndpointConfig.TemplateCreate, description.toDto(), {
        params: template.toCreateQueryParams(),
        test: yesByField('id'),
      })
      .pipe(
        map(({ id }) => {
          template.setTemplateId(id);
          this.Storage.addOrUpdateItem(template);
          return template;
        }),
      );
  }

  updateTemplate(document: DocumentModel): Observable<DocumentRecord> {
    return this._documents.saveDocument(document.DocumentType, document.toDto()).pipe(
      tap(() => {
        const template = this.Storage.getById(document.Id);
        if (!template) return;
        template.setDocumentDetail(document);
        this.Storage.addOrUpdateItem(template);
      }),
    );
  }

  createRegularTemplate(request: { templateId: string }): Observable<DocumentConfirmationModel> {
    return this._bank
      .orderPath<{
        docId: string;
        confirmData: ConfirmationDescription;
      }>(EndpointConfig.TemplateCreateRegular, request, { test: yesByField('confirmData') })
      .pipe(
        map(({ docId, confirmData }) => new DocumentConfirmationModel(docId).fromDto(confirmData)),
      );
  }

  confirmRegularTemplate(confirmation: DocumentConfirmationModel): Observable<boolean> {
    if (!confirmation.ConfirmationParamsValid) return of(false);
    return this._bank
      .orderPath<{ confirmResult: ConfirmationResult }>(
        EndpointConfig.TemplateConfirmRegular,
        undefined,
        { params: { ...confirmation.toDto() }, test: yesByField('confirmResult') },
      )
      .pipe(
        map(({ confirmResult }) => {
          confirmation.updateFromResult(confirmResult);
          return confirmation.ConfirmationSucceeded;
        }),
      );
  }

  getTemplatePlan(template: DocumentTemplateModel): Observable<ScheduleRecord> {
    return this._bank
      .getPath<ScheduleRecord>(EndpointConfig.TemplateGetPlan, { template_id: template.Id })
      .pipe(tap((plan) => template.Plan.fromDto(plan)));
  }

  loadTemplatesPlan(templates: readonly DocumentTemplateModel[]): Observable<ScheduleRecord[]> {
    return templates.length ? forkJoin(templates.map((one) => this.getTemplatePlan(one))) : of([]);
  }

  /** The schedule goes only when the bank has cancelled it. */
  deleteRegularTemplate(id: string): Observable<PlanCancelResult> {
    return this._bank
      .orderPath<{ result?: string }>(EndpointConfig.TemplateDeletePlan, undefined, {
        params: { template_id: id },
        test: yesByField('result'),
      })
      .pipe(
        map((reply) => new PlanCancelResult(reply)),
        tap(({ Result }) => Result && this.Storage.getById(id)?.Plan.deletePlan()),
      );
  }
}
